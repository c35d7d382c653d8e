// Control is the base of everything the player operates. The plates at and below it show its state.
#pragma once
#include "engine/core/Signal.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"
#include "engine/ui/events/Event.h"

namespace engine::ui {

class Control : public Widget, public EventHandler {
 public:
  // A control that is not interactable looks disabled and swallows its events. A control that is switched off lets them
  // pass instead.
  bool interactable = true;
  bool selected = false;             // Wears the selected look: the chosen row of a list.
  std::optional<ControlState> pose;  // The control shows this state whatever the pointer does.
  FIELDS(Control, interactable, selected, pose)

  // IsInteractable also asks the groups above the control.
  bool IsInteractable() const;

  ControlState State() const;
  virtual bool LooksSelected() const { return selected; }

  // TakesKeys tells whether the control gets the keys when it is pressed, as a text field or a stick does. A button
  // must not, or it would go on answering to Enter.
  virtual bool TakesKeys() const { return false; }

  bool Handles(EventKind kind) const override;
  void OnEvent(EventKind kind, const Event& event) final;
  void OnDisabled() override { held_ = false; }

 protected:
  // React gets the events of the left button and the keys, while the control is interactable.
  virtual void React(EventKind kind, const Event& event) = 0;

 private:
  bool held_ = false;
};

}  // namespace engine::ui
