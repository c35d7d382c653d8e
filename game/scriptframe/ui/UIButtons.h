// UIButtons.h has buttons, and the groups in which one button is checked or one page is shown. A callback is set with
// fixed arguments, and gets them first, before the event's own arguments.
#pragma once

#include "engine/ui/controls/Button.h"
#include "game/scriptframe/ui/UIBaseContainer.h"

namespace game::scriptframe {

struct BoundCallback {
  Callable func{};
  Values args{};

  void operator()(const Values& more) const;
};

// A UIButton may be created with a path from its object to the button.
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

// A UIToggleButton cannot be pressed while it is checked.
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

// UIGroup is what both groups share: one current member, and the name of the member to begin with.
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

// A UIButtonGroup is created with the class of its members, the original name, and the members' arguments. Every child
// is a member.
class UIButtonGroup : public UIGroup {
 public:
  FIELDS(UIButtonGroup)

  void OnCreate(const Values& args) override;
  void OnDestroy() override;
  UIBaseComponent* AddComponent(const std::string& component_target, const Value& var_arg, const Values& args) override;

  // ClickOn unchecks the current member, then checks the target, which is a member or its name. It returns true if a
  // member is checked now.
  bool ClickOn(const Value& cmp_target);
  bool ClickOnBindData(const Value& data);  // compares by identity; always returns false
  void ResetToBeginning();
  UIToggleButton* GetCurrent() const { return static_cast<UIToggleButton*>(current.Get()); }

  // `func` gets the member and whether it is checked, at every change.
  void SetOnClick(const Callable& func, const Values& args = {}) { __onclick = {func, args}; }
  void OnCheckCallback(UIToggleButton* cmp, bool check) { __onclick({cmp, check}); }

 private:
  BoundCallback __onclick;
};

// A UITabGroup may be created with the original name. Every child is a page; creation shows and hides none.
class UITabGroup : public UIGroup {
 public:
  FIELDS(UITabGroup)

  void OnCreate(const Values& args) override;
  bool Activate(const std::string& cmp_name);  // an unknown name hides the old page all the same
  void ResetToBeginning();
  UIBaseComponent* GetCurrent() const { return current.Get(); }
};

}  // namespace game::scriptframe
