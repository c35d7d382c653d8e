// DefenceModuleProcess carries one night from the first wave to the morning: it arms the door, notices its fall, and
// after the fight it has the result sent, asks for the day and gives the motel its daytime look back. Then it removes
// itself.
#pragma once

#include "game/Common.h"

namespace game {

class BuildingUnit;

// NightDoorKeeper switches between the door's looks by day and by night. The classes that lead through a night derive
// from it.
class NightDoorKeeper : public Component {
 public:
  Ref<Object> door;  // the armed door
  bool doorDestroyed = false;
  FIELDS(NightDoorKeeper, door, doorDestroyed)

  void LoadNightDefenseDoor();
  static Object* NightDoorOf(const BuildingUnit& unit);  // makes an armed door on the unit
  void LoadDayDefenseDoor();
  void DoorDestroyedJudgment();
  void DMDoorDestroyedDispose();
  void AStarUpdataBuildScene();

  void CleanBuildUnitHPBar();
  void StartCameraGestureCtrl();
  void EndCameraGestureCtrl();
};

class DefenceModuleProcess : public NightDoorKeeper {
 public:
  FIELDS(DefenceModuleProcess)

  void OnSecondJudgmentLogic();

  void OnCreated() override;
  void OnStarted() override;
  void OnDestroyed() override;

 private:
  void EndNight();
};

}  // namespace game
