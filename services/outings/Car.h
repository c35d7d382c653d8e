// The car: a tank, a boot and an engine, each of which can be made better.
#pragma once

#include "services/motel/Player.h"

namespace services {

// The car's levels, each a row of the car's table. The client reads this record too, with the car's GUID added.
struct Car {
  int tankLv = 1001, trunkLv = 2001, consumptionLv = 3001;
  FIELDS(Car, tankLv, trunkLv, consumptionLv)

  int Holds(const Design& design) const;    // litres
  int Carries(const Design& design) const;  // grams
  int Burns(const Design& design) const;    // litres for 100 km
};

const Car& CarOf(const Player& player);

}  // namespace services
