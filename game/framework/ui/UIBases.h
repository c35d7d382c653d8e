// UIBases is the base of panels: it binds the children by name, keeps pools of list rows and adds listeners in one
// line.
//   A name ending in "_c" is a row to be cloned; the panel does not look inside it.
//   A name ending in "_n" is not bound, but its children are. Inactive objects are not bound either.
#pragma once

#include <string>

#include "game/Common.h"
#include "game/framework/EventTrigger.h"
#include "game/framework/MsgProcess.h"
#include "game/framework/ui/Listen.h"
#include "game/framework/ui/PanelTables.h"
#include "game/framework/ui/SubPools.h"

namespace game {

class UIBases : public MsgProcess {
 public:
  FIELDS(UIBases, panelName)

  // InitialBases binds the children, then applies the tables. If the tables name a child that the template lacks, a
  // warning is logged and the field gets a widget that is never seen.
  void InitialBases();
  virtual PanelTables Tables() { return {}; }

  Object* GetGameObject(const std::string& objName) const;

  // These forms are for scripts, which pass the name of the class.
  Component* GetGOComponent(const std::string& objName, std::string_view className) const;
  Component* AddGOComponent(const std::string& objName, std::string_view className);
  using GetByName = Component* (UIBases::*)(const std::string&, std::string_view) const;
  using AddByName = Component* (UIBases::*)(const std::string&, std::string_view);

  template <class T>
  T* GetGOComponent(const std::string& objName) const {
    HOOK_BY_CLASS(GetByName(&UIBases::GetGOComponent), T, this, objName);
    Object* child = GetGameObject(objName);
    return child ? child->Get<T>() : nullptr;
  }

  template <class T>
  T* AddGOComponent(const std::string& objName) {
    HOOK_BY_CLASS(AddByName(&UIBases::AddGOComponent), T, this, objName);
    Object* child = GetGameObject(objName);
    return child ? &child->Add<T>() : nullptr;
  }

  // Rows. An empty name means all pools.
  UISubManager* GetSubManager(const std::string& objName) const;
  Object* GetSubGameObject(const std::string& objName) const;
  void AddSubMember(Object* object);
  UISubManager* GetSubClone(const std::string& objName);
  int GetSubCount(const std::string& objName) const;
  void CacheSubClone(UISubManager* clone);  // the clone stays visible
  void CacheAllSubClones(const std::string& objName = {});
  void ClearAllSubClones(const std::string& objName = {});

  // SetClips keeps the first action for a kind.
  static void SetClips(SoundClip_UI clip, const Action<>& action);
  static bool TryGetClipsAct(SoundClip_UI clip, Action<>& action);

  // Listeners. These do nothing if the child or its widget is missing.
  void AddButtonLisenter(const std::string& objName, const Action<>& action,
                         SoundClip_UI clip = SoundClip_UI::Normal_btn_c1);
  void AddButtonLisenter(const std::string& objName, const Action<Object*>& action,
                         SoundClip_UI clip = SoundClip_UI::Normal_btn_c1);
  void AddPointerDownLisenter(const std::string& objName, const EventAction& action);
  void AddPointerUpLisenter(const std::string& objName, const EventAction& action);
  void AddDragLisenter(const std::string& objName, const EventAction& action);
  void AddSliderLisenter(const std::string& objName, const Action<float>& action);
  void AddInputChangedLisenter(const std::string& objName, const TextAction& action);
  void AddInputEndEditLisenter(const std::string& objName, const TextAction& action);
  void AddInputSubmitEnterLisenter(const std::string& objName, const TextAction& action);
  void AddToggleLisenter(const std::string& objName, const Action<bool>& action);
  void AddPressLisenter(const std::string& objName, const Action<bool>& action);  // every frame, pressed or not

  void OnDestroyed() override;

 protected:
  void UnregisterNames();

  std::string panelName;

 private:
  void AddBehaviours(Object* node);
  void AddSubManager(Object* object);
  void Apply(const PanelTables& tables);
  Object& Expect(const char* childName, const ComponentClass* component);

  SubPools rows_;
};

// UICloseTool switches its object off when it is created, for parts of a template that start hidden.
class UICloseTool : public Component {
 public:
  FIELDS(UICloseTool)

  void OnCreated() override;
};

}  // namespace game
