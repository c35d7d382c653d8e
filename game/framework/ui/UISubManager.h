// UISubManager is the helper on every list row, slot or card (an object whose name ends in "_c"). Windows fill the row
// through it: children by name, listeners, and keyed values that say what the row shows. Rows may contain rows.
#pragma once

#include <string>

#include "engine/script/Value.h"
#include "engine/ui/Sprite.h"
#include "game/framework/EventTrigger.h"
#include "game/framework/ui/Listen.h"
#include "game/framework/ui/SubPools.h"

namespace game {

class UISubManager : public Component {
 public:
  bool NeedInit = false;  // set by every registration; the code that adds the row's listeners clears it
  FIELDS(UISubManager, NeedInit)

  // RegistChildGameObject finds all objects below the row, inactive or not, and forgets the keyed values.
  void RegistChildGameObject();
  UISubManager* GetSub(const std::string& name) const;
  Object* GetChildGameObject(const std::string& name) const;

  Component* GetChildGOComponent(const std::string& name, std::string_view className) const;  // for scripts
  using GetByName = Component* (UISubManager::*)(const std::string&, std::string_view) const;

  template <class T>
  T* GetChildGOComponent(const std::string& name) const {
    HOOK_BY_CLASS(GetByName(&UISubManager::GetChildGOComponent), T, this, name);
    Object* child = GetChildGameObject(name);
    return child ? child->Get<T>() : nullptr;
  }

  void SetHash(const std::string& key, const script::Value& value);
  script::Value GetHash(const std::string& key) const;

  // GetHash returns V() if the key is absent. It throws if the value has another type.
  template <class V>
  V GetHash(const std::string& key) const {
    return GetHash(key).As<V>();
  }

  UISubManager* GetSubClone();            // a copy of this row, beside it
  UISubManager* GetSubClone(int number);  // the panel's "<name>_<number>_c", copied from this row if it is missing

  // The pools of the rows inside this row. An empty name means all.
  UISubManager* GetSubClone(const std::string& templateName);
  int GetSubCount(const std::string& templateName) const;
  void CacheSubClone(UISubManager* clone);  // the clone stays visible
  void CacheAllSubClones(const std::string& templateName = {});
  void ClearAllSubClones(const std::string& templateName = {});

  // OnUpdate and OneSecond replace the earlier callback.
  void OnUpdate(const Action<UISubManager*>& callback);
  void OneSecond(const Action<UISubManager*>& callback);

  // Listeners on a child, or on the row itself if the name is empty.
  void AddButtonListener(const std::string& name, const Action<>& action,
                         SoundClip_UI clip = SoundClip_UI::Normal_btn_c1);
  void AddButtonListener(const std::string& name, const Action<Object*>& action,
                         SoundClip_UI clip = SoundClip_UI::Normal_btn_c1);
  void AddEvent(const std::string& name, ui::EventKind type, const EventAction& action);
  void AddPointerDownLisenter(const std::string& name, const EventAction& action);
  void AddPointerUpLisenter(const std::string& name, const EventAction& action);
  void AddDragLisenter(const std::string& name, const EventAction& action);
  void AddSliderListener(const std::string& name, const Action<float>& action);
  void AddInputChangedLisenter(const std::string& name, const TextAction& action);
  void AddInputEndEditLisenter(const std::string& name, const TextAction& action);
  void AddToggleListener(const std::string& name, const Action<bool>& action);

  void ChangeTextContent(const std::string& name, const std::string& text, std::optional<Color> color = {});
  void ChangeImageContent(const std::string& name, ui::SpritePtr sprite);

  void OnCreated() override { SetEnabled(bool(onUpdate)); }  // few rows need a frame callback
  void OnFrame() override;

 private:
  void Index(const Object& node);
  Object* Target(const std::string& name) const;
  void SecondPassed() { onSecond(this); }

  Dictionary<std::string, script::Value> table;
  Dictionary<std::string, Ref<Object>> sonMember;
  SubPools rows_;
  Action<UISubManager*> onUpdate;
  Action<UISubManager*> onSecond;
};

}  // namespace game
