// A water pump's tank, as its windows state it.
#pragma once

#include "game/data/buildings/BuildingNet.h"

namespace game {

struct PumpTank {
  int fuel = 0, capacity = 0;
  float waterPerFuel = 0;

  // All zeros for any other building. A pump that the server has said nothing of is full.
  static PumpTank Of(const BuildingNet* pump);
  int WaterFrom(int someFuel) const { return int(float(someFuel) * waterPerFuel); }
};

// Locks the button until the answer. False, and the player is told, if he has too little fuel.
bool Refuel(Object* button, const BuildingNet& pump);

}  // namespace game
