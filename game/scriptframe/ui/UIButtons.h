// Buttons, and the groups in which one button is checked or one page is shown. A callback is given with fixed
// arguments, and gets them first, before what the event itself has to tell.
#pragma once

#include "engine/ui/controls/Button.h"
#include "game/scriptframe/ui/UIBaseContainer.h"

namespace game::scriptframe {

struct BoundCallback {
  Callable func{};
  Values args{};

  void operator()(const Values& more) const;
};

// May be created with a path from its object to the button.
class UIButton : public UIBaseContainer {
 public:
  Ref<ui::Button> engine_uibutton;
  FIELDS(UIButton, engine_uibutton)

  void OnCreate(const Values& args) override;
  void OnDestroy() override;
  void SetOnClick(const Callable& func, const Values& args = {});  // each call adds a listener
  void Click() const { __onclick({}); }                            // runs the latest one only

 private:
  BoundCallback __onclick;
  std::vector<Subscription> listeners_;
};

// While it is checked it cannot be pressed.
class UIToggleButton : public UIButton {
 public:
  FIELDS(UIToggleButton)

  void OnCreate(const Values& /*args*/) override { UIButton::OnCreate({}); }
  void OnDestroy() override;
  void SetOnCheck(const Callable& func, const Values& args = {}) { __oncheck = {func, args}; }
  void SetCheck(bool check);

 private:
  BoundCallback __oncheck;
};

// What both groups share: one current member, and the name of the one to begin with.
class UIGroup : public UIBaseContainer {
 public:
  std::optional<std::string> original_name;
  FIELDS(UIGroup, original_name)

  void SetOriginal(const std::optional<std::string>& name) { original_name = name; }
  void OnComponentDestroy(UIBaseComponent* component) override;
  void OnDestroy() override;

 protected:
  Ref<UIBaseComponent> current;
};

// Created with the class of its members, the original name, and the members' arguments. Every child is a member.
class UIButtonGroup : public UIGroup {
 public:
  FIELDS(UIButtonGroup)

  void OnCreate(const Values& args) override;
  void OnDestroy() override;
  UIBaseComponent* AddComponent(const std::string& component_target, const Value& var_arg, const Values& args) override;

  // Unchecks the current member, then checks this one, given itself or by name. True if one is checked now.
  bool ClickOn(const Value& cmp_target);
  bool ClickOnBindData(const Value& data);  // by identity; it always answers false
  void ResetToBeginning();
  UIToggleButton* GetCurrent() const { return static_cast<UIToggleButton*>(current.Get()); }

  // Hears the member and whether it is checked, at every change.
  void SetOnClick(const Callable& func, const Values& args = {}) { __onclick = {func, args}; }
  void OnCheckCallback(UIToggleButton* cmp, bool check) { __onclick({cmp, check}); }

 private:
  BoundCallback __onclick;
};

// May be created with the original name. Every child is a page; creation shows and hides none.
class UITabGroup : public UIGroup {
 public:
  FIELDS(UITabGroup)

  void OnCreate(const Values& args) override;
  bool Activate(const std::string& cmp_name);  // an unknown name hides the old page all the same
  void ResetToBeginning();
  UIBaseComponent* GetCurrent() const { return current.Get(); }
};

}  // namespace game::scriptframe
