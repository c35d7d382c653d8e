// RoleCollectBarPanelView is the bar over the hero's head that fills while the hero searches, picks something up or is
// bandaged.
#pragma once

#include "game/battle/hud/HudActions.h"
#include "game/battle/hud/HudPanel.h"

namespace game {

class RoleCollectBarPanelView : public HudPanel {
 public:
  float showTime = 0, showTimeCache = 0;  // seconds: the whole time, and what has passed
  bool isShowTime = false;
  float offsetY = kBarOverHead;
  Vec3 barPosition;
  bool isCavans = false;  // barPosition is a point on the canvas
  FIELDS(RoleCollectBarPanelView, showTime, showTimeCache, isShowTime, offsetY, barPosition, isCavans)

  void OnCreated() override;
  void OnLate() override;

 private:
  void Stop();
  void StandOver(Vec3 world);
  void StandAt(Vec3 anchored, bool);
  void Start(float seconds);
  void ShowProgress();
};

}  // namespace game
