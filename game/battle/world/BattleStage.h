// What a battle tells the place where it is shown, and the relay. The scene is one stage; a battle that nobody watches
// has this plain one, which keeps the clocks, the zones and the shops going and ignores the rest.
#pragma once

#include "game/battle/lockstep/OutputFrame.h"
#include "game/core/GameSceneID.h"

namespace game {

class MonsterEntity;
class PlayerEntity;

class BattleStage {
 public:
  virtual ~BattleStage() = default;

  // These three belong to the simulation: whoever overrides them calls them.
  virtual void SyncFrame();  // at the start of every true frame: the steps of the place's mode
  virtual void SyncSystem(const SystemInputs& infos);
  virtual void SyncSystem_BuyItem(const BuyItemInfo& info);

  // The local player steps into a door, as predicted, and comes out in a room, in truth. Below 1 is outdoors.
  virtual void CameraClose(int /*roomID*/) {}
  virtual void CameraOpen(int /*roomID*/) {}
  virtual void FovTarget(Object* /*figure*/) {}  // the local player's has been made
  virtual void PlayerDead(PlayerEntity&) {}
  virtual void MonsterDead(MonsterEntity&) {}
  virtual void Attack_PlayerToPlayer(PlayerEntity& /*sender*/, PlayerEntity& /*reciver*/) {}

  // The relay's word on a player's end, and on that of the match.
  virtual void OnNetPlayerDead(int /*deadNr*/, int /*deadRe*/) {}
  virtual void OnNetGameOver() {}

  virtual void LeaveFor(GameSceneID) {}  // a lesson is over
  virtual void DirectBackScene() {}      // the island's boat is out of fuel
};

// How one player's match ended, as every client reports it.
struct PlayerEndReport {
  enum Reason { kKilled = 1, kLeft = 2, kEscaped = 3 };

  int actorNr = 0, reason = 0, killer = 0, liveTime = 0, resource = 0, kill = 0, score = 0, rank = 0;
  std::vector<int> items{};  // kind, id, count, kind, …
  int water = 0, food = 0, fuel = 0, radiation = 0, frameNum = 0, pb = 0, renown = 0, gas = 0;
  FIELDS(PlayerEndReport, actorNr, reason, killer, liveTime, resource, kill, score, rank, items, water, food, fuel,
         radiation, frameNum, pb, renown, gas)

  bool operator==(const PlayerEndReport&) const = default;
};

// The relay's transport listens to these.
struct MatchReports {
  Signal<const PlayerEndReport&> OnLocalPlayerDead;
  Signal<int> OnLocalTimeOver;     // the frame; the survivors' `scoreData` are filled in
  Signal<int> SetPlayerRadiation;  // the local player's, whenever its whole part changes
};

}  // namespace game
