// Battles without a scene, for tests and benchmarks: a match of plain fighters, a small place with one of everything,
// and a player who does a bit of everything.
#pragma once

#include <random>

#include "game/battle/LocalMatch.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/rules/Reach.h"
#include "game/battle/world/BattleWorld.h"

namespace game {

// A cell's column is its x; the last row is z = 0. The zone is read as a circle or as a line, by the mode.
std::string ArenaPlan(GameSceneID mode, bool withMonsters = false);

// Where heroes go to meet others.
std::vector<GameSceneID> MatchPlaces();

// Humans with the actor numbers 1, 3, 5…, bare-handed, with 100 health and 100 breath.
void FillMatch(RelayInfo& match, GameSceneID place, int players, int localActor, int seed = 7);
// As strong as a hero of the first level.
void MakeRobot(RelayRoleNet& role);
void PutPlayer(PlayerEntity& player, FPVec3 position);
void StartWithoutMonsters(BattleWorld& world);
void LoadArena(BattleWorld& world, bool withMonsters = false);

// Walks up to things, monsters and other players and does what fits there, and now and then something pointless.
// The same seed plays alike on every machine.
class Rambler {
 public:
  explicit Rambler(uint32_t seed) : chance_(seed) {}
  void Play(PlayerEntity& player, FPVec3 position, InputCmd& cmd);

 private:
  int Below(int limit) { return int(chance_() % uint32_t(limit)); }
  void ChooseErrand(PlayerEntity& player, FPVec3 position);
  void Fiddle(PlayerEntity& player, InputCmd& cmd);

  std::mt19937 chance_;
  int patience_ = 0, gait_ = 0;
  Ref<ThingStatePVP> thing_;
  Ref<PlayerEntity> foe_;
  FPVec3 aim_;
};

}  // namespace game
