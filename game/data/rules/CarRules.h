// How far the car goes.
#pragma once

#include "game/data/tables/rows/Config.h"

namespace game::rules {

inline constexpr int kFurtherAtEachStop = 2;  // kilometres that each stop of a trip lies further off than the last

// Litres for so many kilometres. `consumption` is for a hundred.
constexpr float PetrolFor(int kilometres, int consumption) {
  return float(consumption) * float(kilometres) / 100;
}

// Below so many litres nobody sets out.
int LeastPetrol(const Table<ConfigFix>& config);

}  // namespace game::rules
