// MiniMapPanelView is what a match with a safe zone adds to the radar: the way to the zone's middle, and the whole map
// at a click.
#pragma once

#include "game/battle/hud/HudPanel.h"

namespace game {

class MiniMapPanelView : public HudPanel {
 public:
  Ref<Object> roleTrans;
  bool isInitTarget = false;
  Vec3 targetPos;
  float angle = 0;  // the angle of the arrow in degrees, anticlockwise
  int dis = 0;
  FIELDS(MiniMapPanelView, roleTrans, isInitTarget, targetPos, angle, dis)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void OnLate() override;

  void OpenMap();
  void CloseMap();
  void SetPosition();
  void SetTxtContent();

 private:
  void SetTargetPos(Vec3 target);
  void SetRoleTransform(Object* hero);
  bool IsMapOpen() const;
  void ShowWay();
  void ShowLargeMap();
  void Teach();
};

}  // namespace game
