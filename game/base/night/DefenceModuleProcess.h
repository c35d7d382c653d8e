// Carries one night from the first wave to the morning: it arms the door, notices its fall, and when the fight is over
// has the result sent, asks for the day and gives the motel its look back. Then it removes itself.
#pragma once

#include "game/Common.h"

namespace game {

class BuildingUnit;

// The door's two looks, for whoever leads through a night.
class NightDoorKeeper : public Component {
 public:
  Ref<Object> door;  // the armed one
  bool doorDestroyed = false;
  FIELDS(NightDoorKeeper, door, doorDestroyed)

  void LoadNightDefenseDoor();
  static Object* NightDoorOf(const BuildingUnit& unit);  // a new one, on the unit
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
