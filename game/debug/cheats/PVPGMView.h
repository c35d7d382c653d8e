// PVPGMView has keypad keys that change the local player of a match, against the rules and without telling the other
// clients. Use it only in matches against robots: in any other match the client would fall out of step.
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
