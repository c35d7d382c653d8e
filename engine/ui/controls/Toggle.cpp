/*
 * Switches toggles and keeps their groups in order. SetOn asks the group whether a toggle may go
 * off, and switches its peers off when it goes on. Membership is worked out on demand through
 * FindGroup, so there is no list to update.
 */
#include "engine/ui/controls/Toggle.h"

#include "engine/core/PerWorld.h"
#include "engine/scene/TypeTable.h"
#include "engine/ui/controls/TogglePresses.h"

namespace engine::ui {

ToggleGroup* Toggle::FindGroup() const {
  if (group) return group.Get();
  return Owner().Parent() ? Owner().Parent()->Get<ToggleGroup>() : nullptr;
}

void Toggle::SetOn(bool value) {
  if (on == value) return;
  ToggleGroup* peers = FindGroup();
  on = value;
  // The toggle is already off here, so Chosen finds only another one. When a peer takes over, it
  // is on by now, and this one may go off; otherwise it goes back on without a signal.
  if (peers && !value && !peers->allowsNone && !peers->Chosen() && IsRunning()) {
    on = true;
    return;
  }
  Show();
  if (peers && value) {
    for (Toggle* other : peers->Members()) {
      if (other != this) other->SetOn(false);
    }
  }
  changed.Raise(value);
}

void Toggle::OnEnabled() {
  Show();
}

void Toggle::React(EventKind kind, const Event& /*event*/) {
  if (kind != EventKind::Click && kind != EventKind::Submit) return;
  // Raised for the press itself, even if the group then refuses the change.
  PerWorld<TogglePresses>().pressed.Raise();
  SetOn(!on);
}

void Toggle::Show() {
  if (mark) mark->SetActive(on);
}

Toggle* ToggleGroup::Chosen() const {
  for (Toggle* toggle : Members()) {
    if (toggle->IsOn()) return toggle;
  }
  return nullptr;
}

void ToggleGroup::SwitchAllOff() {
  // Lifted for the loop, or the last toggle would switch itself back on.
  const bool allowed = std::exchange(allowsNone, true);
  for (Toggle* toggle : Members()) toggle->SetOn(false);
  allowsNone = allowed;
}

// Members searches below the group's object. It is called only when a toggle changes, so a search is cheaper than a
// list that must be kept right.
std::vector<Toggle*> ToggleGroup::Members() const {
  std::vector<Toggle*> members = Owner().GetAllBelow<Toggle>(Inactive::Include);
  // A toggle below this object may name another group or have a nearer one.
  std::erase_if(members, [this](const Toggle* toggle) { return toggle->FindGroup() != this; });
  return members;
}

TYPES(Toggle, ToggleGroup);

}  // namespace engine::ui
