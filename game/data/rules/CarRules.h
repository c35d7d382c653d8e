// How far the car goes, and what its improvements need.
#pragma once

#include <array>
#include <cmath>

#include "game/data/rules/Refusal.h"
#include "game/data/tables/rows/Config.h"
#include "game/data/tables/rows/IdentityValueType.h"
#include "game/data/tables/rows/ItemType.h"
#include "game/data/tables/rows/Outings.h"

namespace game::rules {

inline constexpr int kFurtherAtEachStop = 2;  // kilometres by which each stop of a drive is further away than the last

// PetrolFor returns litres. `consumption` is in litres for a hundred kilometres.
constexpr float PetrolFor(int kilometres, int consumption) {
  return float(consumption) * float(kilometres) / 100;
}

// IsPetrolEnough compares tenths of a litre, as the windows show them, so that what looks enough is enough.
inline bool IsPetrolEnough(float held, float needed) {
  return std::lround(double(held) * 10) >= std::lround(double(needed) * 10);
}

// LeastPetrol returns the litres that the car must have to set out.
int LeastPetrol(const Table<ConfigFix>& config);

// MayDrive says whether a hero may set out with the car.
Refusal MayDrive(bool isInPieces, bool isAWreck, float petrol, const Table<ConfigFix>& config);

// MayImprove says whether a part may be improved from this level. Material and water are checked after that.
inline Refusal MayImprove(const CarAdaptFixedData& part, int towerLevel) {
  if (part.nextID == 0) return Refusal::HighestLevel;
  return towerLevel < part.necTowerLevel ? Refusal::TowerTooLow : Refusal::None;
}

// PriceOf returns the material and the water for the step to the part's next level.
inline std::array<ItemInfo, 2> PriceOf(const CarAdaptFixedData& part) {
  return {{{ItemType(part.itemType), part.itemID, part.itemCount},
           {ItemType::Resource, int(RESOURCE::WATER), part.necWorkPoint}}};
}

// The car cannot be used while a part is being improved.
inline int SecondsToImprove(const CarAdaptFixedData& part) {
  constexpr int kSecondsALevel = 40;
  return kSecondsALevel * part.level;
}

}  // namespace game::rules
