// A match's clock with the lighthouse's batteries under it, and the red plate that warns before the zone moves.
#pragma once

#include "game/battle/hud/HudPanel.h"

namespace game {

class RoleBatteryShowPanelView : public HudPanel {
 public:
  int maxBattery = -1;  // the first count that was posted
  bool isPVP = false;   // the place has a clock
  bool isWarningStart = false;
  float warningTime = 6, warningTimeCache = 0;
  FIELDS(RoleBatteryShowPanelView, maxBattery, isPVP, isWarningStart, warningTime, warningTimeCache)

  void OnCreated() override;
  void Initial() override;
  void OnLate() override;

  void ShowWarning(int secondsLeft);  // below 0: it has begun
  std::string IntToString(int number) const;

 private:
  void SetBattery(int count);
  void SetWarning(bool begins);
  void HideWarning();
};

}  // namespace game
