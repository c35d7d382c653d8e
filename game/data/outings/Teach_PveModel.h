// Teach_PveModel is what the steps of the tutorial share, and the server does not keep.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/data/depot/ItemBag.h"
#include "game/framework/Face.h"

namespace game {

struct Teach_PveModel : IModel {
  static constexpr int kEnough = 10;  // of fuel, food and water

  std::string player{};                   // LoginInfo::UserID
  std::shared_ptr<BuildingNet> building;  // the building that the player has placed

  int selectRoleId = 0;  // the hero who goes to the battle
  // What the player has found in the two battles, and the most that a lesson's counters show.
  ItemBag currItemBag;
  int energy = 0, Food = 0, Water = 0;
  int PB = 0, Score = 0, SearchPoint = 0;
  int maxFood = 0, maxWater = 0, maxEnergy = 0;
  std::string toldAtHome{};  // how the hero came back from the last battle; empty if on foot
  FIELDS(Teach_PveModel, player, building, selectRoleId, currItemBag, energy, Food, Water, PB, Score, SearchPoint,
         maxFood, maxWater, maxEnergy, toldAtHome)
};

}  // namespace game
