// PVPScene is the scene of a match, in any of its modes: the shrinking circle, the line, fuel, the duel.
#pragma once

#include "game/battle/scene/LockstepScene.h"

namespace game {

class PVPScene : public LockstepScene {
 public:
  int simpleMaxRole = 0;  // the number of participants of the sample; 0 for as many as the place is made for
  int roomID = 0;         // the room whose camera is in use; below 1 is outdoors
  FIELDS(PVPScene, simpleMaxRole, roomID)

  void OnStarted() override;  // plays the sample if there is no match
  void BackScene() override;  // asks whether to give up
  void ExitScene() override;
  Doing Now() const override;

  void SyncFrame() override;
  void CameraClose(int room) override;
  void CameraOpen(int room) override;
  void PlayerDead(PlayerEntity& player) override;
  void MonsterDead(MonsterEntity& monster) override;

 private:
  void SimpleModel() override;
  void InitServices() override;
  void InitScene_Start() override;
  void InitScene_Finish() override;
  void ClearServices() override;

  // InitPharos, InitZPharos, InitFuel and InitPlumbum each ready the windows of a mode.
  void InitPharos();
  void InitZPharos();
  void InitFuel();
  void InitPlumbum();
  void InitFOV();

  void TellOfOpenExits();

  bool toldOfOpenExits_ = false;
};

}  // namespace game
