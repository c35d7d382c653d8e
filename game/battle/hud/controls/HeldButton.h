// HeldButton holds a logical button down for as long as a finger is on its object. It lets go when the object is hidden
// under the finger, and never before the frame after the press, so that the press is always seen.
#pragma once

#include "engine/ui/events/Event.h"
#include "game/Common.h"
#include "game/input/KeyInput.h"

namespace game {

class HeldButton : public Component, public ui::EventHandler {
 public:
  KeyBtn key{};
  FIELDS(HeldButton, key)

  bool Handles(ui::EventKind kind) const override;
  void OnEvent(ui::EventKind kind, const ui::Event& event) override;
  void OnLate() override;
  void OnDisabled() override;

 private:
  std::optional<int64_t> heldSince_;  // the number of the frame of the press
  bool touched_ = false;
};

}  // namespace game
