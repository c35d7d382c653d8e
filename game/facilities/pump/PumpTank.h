// PumpTank is a water pump's tank, as the pump's windows show it.
#pragma once

#include "game/data/buildings/BuildingNet.h"

namespace game {

struct PumpTank {
  int fuel = 0, capacity = 0;
  float waterPerFuel = 0;

  // Of returns zeros for any other building. A pump without a record from the server counts as full.
  static PumpTank Of(const BuildingNet* pump);
  int WaterFrom(int someFuel) const { return int(float(someFuel) * waterPerFuel); }
};

// Refuel fills the pump's tank, and locks the button until the server has answered. It returns false if the pump cannot
// be filled now or the player has too little fuel, and tells the player so.
bool Refuel(Object* button, const BuildingNet& pump);

}  // namespace game
