// Keypad keys that change the local player of a match, past all rules and other clients. So it is for matches against
// robots: in any other, the client falls out of step.
#pragma once

#include "game/framework/ui/UIPanel.h"

namespace game {

class PVPGMView : public UIPanel {
 public:
  FIELDS(PVPGMView)

  void Initial() override;
  void OnFrame() override;
};

}  // namespace game
