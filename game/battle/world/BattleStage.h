// BattleStage is what a battle tells the scene that shows it, including the relay's words. A LockstepScene is one such
// stage. This plain one serves a battle without a scene: it keeps the clocks, the zones and the shops going, and
// ignores the rest.
#pragma once

#include "game/battle/lockstep/OutputFrame.h"
#include "game/core/GameSceneID.h"

namespace game {

class MonsterEntity;
class PlayerEntity;

class BattleStage {
 public:
  virtual ~BattleStage() = default;

  // An override of SyncFrame, SyncSystem or SyncSystem_BuyItem must call the base's, because these three are part of
  // the simulation.
  virtual void SyncFrame();  // at the start of every true frame: the steps of the place's mode
  virtual void SyncSystem(const SystemInputs& infos);
  virtual void SyncSystem_BuyItem(const BuyItemInfo& info);

  // CameraClose comes from the prediction, when the local player steps into a door; CameraOpen comes from the truth,
  // when the player comes out in the room `roomID`. A room below 1 is outdoors.
  virtual void CameraClose(int /*roomID*/) {}
  virtual void CameraOpen(int /*roomID*/) {}
  virtual void FovTarget(Object* /*figure*/) {}  // the local player's figure has been made
  virtual void PlayerDead(PlayerEntity&) {}
  virtual void MonsterDead(MonsterEntity&) {}
  virtual void Attack_PlayerToPlayer(PlayerEntity& /*sender*/, PlayerEntity& /*reciver*/) {}

  // The relay's word on a player's death, and on the end of the match.
  virtual void OnNetPlayerDead(int /*deadNr*/, int /*deadRe*/) {}
  virtual void OnNetGameOver() {}

  virtual void LeaveFor(GameSceneID) {}  // comes at the end of a lesson
  virtual void DirectBackScene() {}      // comes when the island's boat is out of fuel
};

// PlayerEndReport says how one player's match ended. Every client reports it.
struct PlayerEndReport {
  enum Reason { kKilled = 1, kLeft = 2, kEscaped = 3 };

  int actorNr = 0, reason = 0, killer = 0, liveTime = 0, resource = 0, kill = 0, score = 0, rank = 0;
  std::vector<int> items{};  // kind, id, count, kind, …
  int water = 0, food = 0, fuel = 0, radiation = 0, frameNum = 0, pb = 0, renown = 0, gas = 0;
  FIELDS(PlayerEndReport, actorNr, reason, killer, liveTime, resource, kill, score, rank, items, water, food, fuel,
         radiation, frameNum, pb, renown, gas)

  bool operator==(const PlayerEndReport&) const = default;
};

// The relay's transport listens to these signals of a battle.
struct MatchReports {
  Signal<const PlayerEndReport&> OnLocalPlayerDead;
  Signal<int> OnLocalTimeOver;     // its value is the frame; the survivors' `scoreData` are filled in
  Signal<int> SetPlayerRadiation;  // of the local player, whenever its whole part changes
};

}  // namespace game
