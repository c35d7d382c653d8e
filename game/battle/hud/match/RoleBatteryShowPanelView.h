// RoleBatteryShowPanelView is a match's clock, with the lighthouse's batteries under it, and the red plate that warns
// before the zone moves.
#pragma once

#include "engine/fixed/FP.h"
#include "game/battle/hud/HudPanel.h"

namespace game {

class RoleBatteryShowPanelView : public HudPanel {
 public:
  int maxBattery = -1;  // the first count that was posted, which is the full number
  bool isPVP = false;   // the place has a clock
  float gameTime = 0;   // seconds left of the match
  bool isStart = false;
  bool isWarningStart = false;
  float warningTime = 6, warningTimeCache = 0;
  FIELDS(RoleBatteryShowPanelView, maxBattery, isPVP, gameTime, isStart, isWarningStart, warningTime, warningTimeCache)

  void OnCreated() override;
  void Initial() override;
  void Hide() override;
  void OnLate() override;

  void ShowWarning(int secondsLeft);  // below 0: the zone has begun to move

 private:
  void SetBattery(int count);
  void SetGameTime(FP seconds);
  void SetWarning(bool begins);
  void HideWarning();
};

}  // namespace game
