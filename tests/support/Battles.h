// Battles without a scene, for tests and benchmarks: a match of plain fighters, a small place with one thing of every
// kind, and a player who tries out all of them.
#pragma once

#include <random>

#include "game/battle/LocalMatch.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/rules/Reach.h"
#include "game/battle/world/BattleWorld.h"

namespace game {

// ArenaPlan is the text of a battle's plan: a cell's column is its x; the last row is z = 0. The mode says whether the
// zone is a circle or a line.
std::string ArenaPlan(GameSceneID mode, bool withMonsters = false);

// MatchPlaces returns the places of matches with other players.
std::vector<GameSceneID> MatchPlaces();

// FillMatch adds humans with the actor numbers 1, 3, 5…, bare-handed, with 100 health and 100 breath.
void FillMatch(RelayInfo& match, GameSceneID place, int players, int localActor, int seed = 7);
// MakeRobot turns a fighter into a robot as strong as a hero of the first level.
void MakeRobot(RelayRoleNet& role);
void PutPlayer(PlayerEntity& player, FPVec3 position);
void StartWithoutMonsters(BattleWorld& world);
void LoadArena(BattleWorld& world, bool withMonsters = false);

// Rambler walks up to things, monsters and other players and does what is possible there, and now and then something
// pointless. The same seed plays alike on every machine.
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
