// RoleKillsLivesPanelView shows two numbers, to the left and the right of the clock: how many players are alive, and
// how many the hero has killed.
#pragma once

#include "game/battle/hud/HudPanel.h"

namespace game {

class RoleKillsLivesPanelView : public HudPanel {
 public:
  int lives = 0, kills = 0;
  FIELDS(RoleKillsLivesPanelView, lives, kills)

  void OnCreated() override;
  void Initial() override;

 private:
  void SetLive(int count);
  void SetKill(int count);
  void ShowCounts();
};

}  // namespace game
