// What the steps of the building lesson share.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/framework/Face.h"

namespace game {

struct Teach_PveModel : IModel {
  std::shared_ptr<BuildingNet> building;  // the one that the player has placed
  FIELDS(Teach_PveModel, building)
};

}  // namespace game
