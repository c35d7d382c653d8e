// UIBaseComponent is a plain object that wraps one scene object of a script-side window. Its OnCreate, OnEnable,
// OnDisable and OnDestroy are called by the window manager and by its container, never by the engine.
#pragma once

#include "engine/ui/Rectangle.h"
#include "game/core/MessageCenter.h"
#include "game/scriptframe/Owned.h"
#include "game/scriptframe/UpdateManager.h"

namespace game::scriptframe {

class UIBaseContainer;
class UIBaseView;

// An IHolder can hold components: a container, a layer, the window manager.
class IHolder {
 public:
  Ref<IHolder> holder;
  Ref<Object> gameObject;
  FIELDS(IHolder, holder, gameObject)

  virtual ~IHolder() = default;
  Object* Transform() const { return gameObject.Get(); }  // an Object is its own transform
};

class UIBaseComponent : public Updatable, public IHolder, public IDelete {
 public:
  Ref<ui::Rectangle> rectTransform;
  FIELDS(UIBaseComponent, rectTransform, __name, __bind_data)

  // `var_arg` locates the object: a path below the holder ("" is the holder's own object), the index of a child, or an
  // object.
  virtual void __init(IHolder* parent, const Value& var_arg);
  void __delete() override { OnDestroy(); }
  void Delete() override { __delete(); }

  // If no object is found, the component stays without object and name, and does nothing.
  virtual void OnCreate(const Values& args);
  virtual void OnEnable() { EnableUpdate(true); }
  virtual void OnDisable() { EnableUpdate(false); }
  virtual void OnDestroy();

  UIBaseView* View() const;
  const std::string& ClassName() const { return className_; }

  const std::string& GetName() const { return __name; }
  void SetName(const std::string& name, bool toEngine);
  const Value& GetBindData() const { return __bind_data; }
  void SetBindData(const Value& data) { __bind_data = data; }
  bool GetActive() const { return gameObject && gameObject->IsActiveSelf(); }
  void SetActive(bool active);

  Routine WaitForCreated();

 protected:
  // Argument returns an entry of an argument list, or nil if the list is shorter.
  static Value Argument(const Values& args, size_t index) { return index < args.size() ? args[index] : Value(); }

  // BaseOrder is the first sorting order of the component's window, or 0 outside a window.
  int BaseOrder() const;

 private:
  friend class UIBaseContainer;

  UIBaseContainer* Container() const;
  Object* Locate() const;
  UIBaseComponent* FindView();
  void Rename(const std::string& name, bool toEngine);

  Ref<UIBaseComponent> view_;
  std::string className_;
  std::string __name;
  Value __bind_data;
  Value __var_arg;
};

}  // namespace game::scriptframe
