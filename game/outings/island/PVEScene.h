// Outings in the simulation of game/battle without other players: the island, and the two matches of the tutorial.
#pragma once

#include "game/battle/places/BattlePlace.h"
#include "game/battle/rules/SafeZones.h"
#include "game/battle/scene/LockstepScene.h"
#include "game/outings/island/PVE_IslandModel.h"

namespace game {

class ThingStatePVPPortal;
class TSColliderQuad;
class TSPVP_Trigger;

class PVEScene : public LockstepScene {
 public:
  // How the outing ends. A hero who has died brings nothing home.
  static constexpr int kLeft = 1, kDied = 2, kReachedTheExit = 3;

  std::vector<std::string> islandSpawns;             // "NAME-GROUP-…": monsters in addition to those of the plan
  std::vector<std::string> line;                     // the islands in the order in which they are crossed
  Dictionary<std::string, std::vector<int>> spawns;  // groups of monsters, by island
  Dictionary<std::string, Ref<ThingStatePVPPortal>> portals;  // the way off each island but the last
  std::string exitName;
  Ref<PlayerEntity> player;
  FIELDS(PVEScene, islandSpawns, line, spawns, portals, exitName, player)

  void OnStarted() override;
  void OnStep() override;
  void OnQuitting() override;
  void BackScene() override;
  void ExitScene() override;
  void DirectBackScene() override;
  Doing Now() const override;
  void CloseScene();

  void Heartbeat(bool invoke);
  void HeartbeatInvoke();

  void SyncFrame() override;
  void CameraClose(int room) override;
  void CameraOpen(int room) override;
  void PlayerDead(PlayerEntity& dead) override;
  void MonsterDead(MonsterEntity& monster) override;
  void Attack_PlayerToPlayer(PlayerEntity& sender, PlayerEntity& reciver) override;

 private:
  void SimpleModel() override;
  void InitServices() override;
  void InitScene_Start() override;
  void OnThingReady() override;
  void InitScene_Finish() override;
  void ClearServices() override;
  TxT WhatTheStepDoes(size_t exit) const override;

  void InitPharos();
  void InitIsland();
  void InitSpawns();
  void InitFOV();
  void InitFuel();
  void LineIslands();
  void CreateLinePortal();
  void TriggerExit(TSColliderQuad& collider, TSPVP_Trigger& trigger);
  Routine CameraGray();
  Routine WatchTheBag();
  void KeepFinds();
  Routine Beat();
  Routine Report(std::vector<int> haul);

  // IsIsland also works while the scene is being left, when GSID() names no scene any more.
  bool IsIsland() const { return IDExtensions::IsBeachPVE(GameSceneID(sceneID)); }
  void TellItIsTheLast() const;
  bool End(int method);  // false if the outing has ended before
  std::string WhatItMeansToGo() const;
  const BattlePlace::Island& IslandOf(const std::string& name) const;

  int ended_ = 0;
  bool closed_ = false;
  RoutineHandle heartbeat_;
};

}  // namespace game
