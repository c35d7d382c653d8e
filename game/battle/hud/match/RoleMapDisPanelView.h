// RoleMapDisPanelView shows the race against the radiation on one bar. The radiation creeps in from the left, the
// hero's face slides towards safety at the right, and beside them stands the time until the zone moves next.
#pragma once

#include "engine/fixed/FPVector.h"
#include "game/battle/hud/HudPanel.h"

namespace game {

class RoleMapDisPanelView : public HudPanel {
 public:
  Vec3 radioRealPosition;  // the zone's middle, or where its line begins
  float maxDis = 0;
  bool isInit = false;
  Ref<Object> roleTrans;
  float nextTime = 0;
  bool isInHome = false;      // the hero is in a room, and the face stays where the door is
  bool isShowWarning = true;  // this stage's warning is still to come
  bool isZ = false;           // the zone is a line
  FIELDS(RoleMapDisPanelView, radioRealPosition, maxDis, isInit, roleTrans, nextTime, isInHome, isShowWarning, isZ)

  void OnCreated() override;
  void Initial() override;
  void OnLate() override;

  void UpRadioPointPosition(FP share);
  void MapDisFixedUpdate();
  void NextTimeFixedUpdate();
  void SetNextTime(FP seconds);

 private:
  void SetMaxDis(FP metres);
  void SetMiddle(Vec3 middle);
  void SetWhichRole(int heroId);
  void Follow(Object* hero);
  void EnterRoom(FPVec3 door);
  void LeaveRoom();
  void ShowHeroAt(Vec3 place);
  void PutOnBar(const char* icon, float share);
};

}  // namespace game
