// The base of everything the player operates. The plates at and below it show its state.
#pragma once
#include "engine/core/Signal.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"
#include "engine/ui/events/Event.h"

namespace engine::ui {

class Control : public Widget, public EventHandler {
 public:
  // If not, it looks disabled and swallows its events. A control that is switched off lets them pass instead.
  bool interactable = true;
  bool selected = false;             // Wears the selected look: the chosen row of a list.
  std::optional<ControlState> pose;  // Shows this state whatever the pointer does.
  FIELDS(Control, interactable, selected, pose)

  // Also asks the groups above it.
  bool IsInteractable() const;

  ControlState State() const;
  virtual bool LooksSelected() const { return selected; }

  // Whether a press gives it the keys, as what is typed into or steered. A button must not go on answering to Enter.
  virtual bool TakesKeys() const { return false; }

  bool Handles(EventKind kind) const override;
  void OnEvent(EventKind kind, const Event& event) final;
  void OnDisabled() override { held_ = false; }

 protected:
  // The events of the left button and the keys, while it is interactable.
  virtual void React(EventKind kind, const Event& event) = 0;

 private:
  bool held_ = false;
};

}  // namespace engine::ui
