// A Toggle is a switch, a tab or a row that is on or off. In a group at most one is on.
#pragma once
#include "engine/ui/controls/Control.h"

namespace engine::ui {

class ToggleGroup;

class Toggle final : public Control {
 public:
  Signal<bool> changed;    // Raised inside the call, on a real change only.
  Ref<ToggleGroup> group;  // If absent, a group on its parent counts.
  Ref<Object> mark;        // Active while the toggle is on.
  FIELDS(Toggle, on, group, mark)

  bool IsOn() const { return on; }
  void SetOn(bool value);
  ToggleGroup* FindGroup() const;

  bool LooksSelected() const override { return on; }
  void OnEnabled() override;

 private:
  void React(EventKind kind, const Event& event) override;
  void Show();

  bool on = false;
};

class ToggleGroup final : public Component {
 public:
  bool allowsNone = false;  // Otherwise a click on the toggle that is on does not switch it off.
  FIELDS(ToggleGroup, allowsNone)

  Toggle* Chosen() const;
  void SwitchAllOff();

 private:
  friend class Toggle;
  std::vector<Toggle*> Members() const;
};

}  // namespace engine::ui
