// How far the car goes, and what makes it better.
#pragma once

#include <cmath>

#include "game/data/rules/Refusal.h"
#include "game/data/tables/rows/Config.h"
#include "game/data/tables/rows/Expeditions.h"

namespace game::rules {

inline constexpr int kFurtherAtEachStop = 2;  // kilometres that each stop of a trip lies further off than the last

// Litres for so many kilometres. `consumption` is for a hundred.
constexpr float PetrolFor(int kilometres, int consumption) {
  return float(consumption) * float(kilometres) / 100;
}

// Whether that much is held. Both are shown to a tenth of a litre, and what looks enough is enough.
inline bool IsPetrolEnough(float held, float needed) {
  return std::lround(double(held) * 10) >= std::lround(double(needed) * 10);
}

// Below so many litres nobody sets out.
int LeastPetrol(const Table<ConfigFix>& config);

// Whether somebody may set out with it.
Refusal MayDrive(bool isInPieces, bool isAWreck, float petrol, const Table<ConfigFix>& config);

// Whether a part may be improved from this level. Material and water are paid after that.
inline Refusal MayImprove(const CarAdaptFixedData& part, int towerLevel) {
  if (part.nextID == 0) return Refusal::HighestLevel;
  return towerLevel < part.necTowerLevel ? Refusal::TowerTooLow : Refusal::None;
}

// Meanwhile nobody drives.
inline int SecondsToImprove(const CarAdaptFixedData& part) {
  constexpr int kSecondsALevel = 40;
  return kSecondsALevel * part.level;
}

}  // namespace game::rules
