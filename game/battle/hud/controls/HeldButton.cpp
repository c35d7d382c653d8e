#include "game/battle/hud/controls/HeldButton.h"

#include "engine/ui/controls/Control.h"

namespace game {

bool HeldButton::Handles(ui::EventKind kind) const {
  return kind == ui::EventKind::Down || kind == ui::EventKind::Up || kind == ui::EventKind::Exit;
}

void HeldButton::OnEvent(ui::EventKind kind, const ui::Event&) {
  const auto* control = Owner().Get<ui::Control>();
  touched_ = kind == ui::EventKind::Down && (!control || control->IsInteractable());
  if (!touched_) return;
  heldSince_ = Clock::FrameNumber();
  KeyInput::SetButton(key, true);
}

void HeldButton::OnLate() {
  HOOK_OVER(&HeldButton::OnLate, Component::OnLate, this);
  if (!touched_ && heldSince_ && Clock::FrameNumber() > *heldSince_) OnDisabled();
}

void HeldButton::OnDisabled() {
  HOOK_OVER(&HeldButton::OnDisabled, Component::OnDisabled, this);
  touched_ = false;
  if (std::exchange(heldSince_, std::nullopt)) KeyInput::SetButton(key, false);
}

TYPES(HeldButton);

}  // namespace game
