// UIBaseModel is the state of a script-side window, and UIBaseCtrl the control that carries its actions.
#pragma once

#include "game/core/MessageCenter.h"
#include "game/scriptframe/Owned.h"

namespace game::scriptframe {

class UIWindow;

// UIListener is what models and views share: they remember their listeners on the window manager, and remove them all
// at their end.
class UIListener {
 public:
  void AddUIListener(const std::string& msg_name, const Callable& callback);
  // Without a callback, RemoveUIListener removes all of this object's listeners for that name.
  void RemoveUIListener(const std::string& msg_name, const Callable& callback = {});

  // These three work on any keeper, for scripts that have one of their own.
  void AddCallback(CallbackKeeper& keeper, const std::string& msg_name, const Callable& callback) const;
  Callable GetCallback(const CallbackKeeper& keeper, const std::string& msg_name) const;  // the latest
  void RemoveCallback(CallbackKeeper& keeper, const std::string& msg_name, const Callable& callback = {}) const;

 protected:
  void RemoveUIListeners();

 private:
  CallbackKeeper __ui_callback;
};

class UIBaseModel : public Entry, public UIListener, public IDelete {
 public:
  FIELDS(UIBaseModel, __ui_name)

  void __init(const std::string& ui_name);  // ends with OnCreate
  void Delete() override;

  virtual void OnCreate() {}
  virtual void OnEnable(const Values& /*args*/) {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}
  virtual void OnAddListener() {}
  virtual void OnRemoveListener() {}

  void Activate(const Values& args);
  void Deactivate();

  void UIBroadcast(const std::string& msg_name, const Values& args) const;
  void AddDataListener(const std::string& msg_name, const Callable& callback);
  void RemoveDataListener(const std::string& msg_name, const Callable& callback = {});

 protected:
  std::string __ui_name;

 private:
  CallbackKeeper __data_callback;
};

// UIBaseRecordModel remembers the windows of the normal layer that were opened over its own, and reopens them when its
// own is shown again.
class UIBaseRecordModel : public UIBaseModel {
 public:
  FIELDS(UIBaseRecordModel, __window_stack, __enable_record)

  void OnCreate() override;
  void OnEnable(const Values& args) override;
  void OnDisable() override { __enable_record = false; }
  void OnDestroy() override { ClearWindowStack(); }
  void OnAddListener() override;
  void OnRemoveListener() override;

  const std::vector<std::string>& GetWindowStack() const { return __window_stack; }
  void ClearWindowStack() { __window_stack.clear(); }
  void OnWindowOpen(UIWindow* window);
  void OnWindowClose(UIWindow* window);

 private:
  bool Records(const UIWindow& window) const;

  std::vector<std::string> __window_stack;
  bool __enable_record = false;
};

class UIBaseCtrl : public Entry, public IDelete {
 public:
  Ref<UIBaseModel> model;
  FIELDS(UIBaseCtrl, model)

  void __init(UIBaseModel* windowModel) { model = windowModel; }
  void __delete() { model = nullptr; }
  void Delete() override { __delete(); }
};

}  // namespace game::scriptframe
