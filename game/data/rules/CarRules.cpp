#include "game/data/rules/CarRules.h"

namespace game::rules {

int LeastPetrol(const Table<ConfigFix>& config) {
  constexpr Config kLeastPetrol{10104};
  return ValueIn(config, kLeastPetrol, 12);
}

Refusal MayDrive(bool isInPieces, bool isAWreck, float petrol, const Table<ConfigFix>& config) {
  if (isInPieces) return Refusal::CarIsInPieces;
  if (isAWreck) return Refusal::CarIsAWreck;
  return IsPetrolEnough(petrol, float(LeastPetrol(config))) ? Refusal::None : Refusal::TooLittlePetrol;
}

}  // namespace game::rules
