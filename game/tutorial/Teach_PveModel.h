// What the steps of the tutorial share.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/data/depot/ItemBag.h"
#include "game/framework/Face.h"

namespace game {

struct Teach_PveModel : IModel {
  std::shared_ptr<BuildingNet> building;  // the one that the player has placed

  // What the player has found in the two battles.
  ItemBag currItemBag;
  int energy = 0, Food = 0, Water = 0;
  FIELDS(Teach_PveModel, building, currItemBag, energy, Food, Water)
};

}  // namespace game
