// ScriptedWindow.h has the model, the control and the view of a window that a script defines. Each passes its callbacks
// on to the functions of the same names in the script's table, with itself as first argument; the table need not have
// them all. Scripts find all other entries of the table as members.
#pragma once

#include "game/scriptframe/ui/UIBaseView.h"

namespace game::scriptframe {

class ScriptedModel : public UIBaseModel {
 public:
  Value data;  // belongs to the script
  FIELDS(ScriptedModel, data)

  explicit ScriptedModel(Value callbacks) : callbacks_(std::move(callbacks)) {}
  Value ScriptMember(std::string_view name) const;

  void OnCreate() override { Call("OnCreate"); }
  void OnEnable(const Values& args) override { Call("OnEnable", args); }
  void OnDisable() override { Call("OnDisable"); }
  void OnDestroy() override { Call("OnDestroy"); }
  void OnAddListener() override { Call("OnAddListener"); }
  void OnRemoveListener() override { Call("OnRemoveListener"); }

 private:
  void Call(std::string_view name, Values args = {});

  Value callbacks_;
};

class ScriptedCtrl : public UIBaseCtrl {
 public:
  Value data;  // belongs to the script
  FIELDS(ScriptedCtrl, data)

  explicit ScriptedCtrl(Value callbacks) : callbacks_(std::move(callbacks)) {}
  Value ScriptMember(std::string_view name) const;

  void Delete() override;

 private:
  Value callbacks_;
};

class ScriptedView : public UIBaseView {
 public:
  Value data;  // belongs to the script
  FIELDS(ScriptedView, data)

  explicit ScriptedView(Value callbacks) : callbacks_(std::move(callbacks)) {}
  Value ScriptMember(std::string_view name) const;

  void OnCreate(const Values& args) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void OnAddListener() override { Call("OnAddListener"); }
  void OnRemoveListener() override { Call("OnRemoveListener"); }

 protected:
  UpdateHandles UpdateMethods() override;

 private:
  void Call(std::string_view name);

  Value callbacks_;
  Dictionary<std::string, std::string> failures_;  // the last failures of the callbacks of every frame
};

}  // namespace game::scriptframe
