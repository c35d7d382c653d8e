// The eight pieces of equipment that the squad shares, and what may be fitted to them. Their points stand on every
// hero's sheet.
#pragma once

#include "game/data/rules/Fighting.h"
#include "game/data/tables/rows/Items.h"

namespace game::rules {

inline constexpr int kGearSlots = 5;

// Both for each level of the part or the emblem.
struct FittingEffect {
  HeroPROP attribute{};
  float points = 0;
};
const FittingEffect* EffectOfPart(int partType);
const FittingEffect* EffectOfSuit(int suitType);
// So many emblems of one suit are a set, which counts twice.
constexpr int SizeOfSuit(int suitType) {
  return suitType <= 5 ? 4 : 6;
}

// Three types of parts for each piece; bat and knife share theirs.
constexpr bool FitsPiece(int partType, EquipmentBaseType piece) {
  if (piece < EquipmentBaseType::Bat || piece > EquipmentBaseType::Shovel) return true;
  return (partType - 1) / 3 == std::max(int(piece) - 2, 0);
}

// Men fight with the bat and women with the knife; all else is everybody's.
constexpr bool IsFor(EquipmentBaseType piece, bool man) {
  return piece != (man ? EquipmentBaseType::Knife : EquipmentBaseType::Bat);
}

struct FittedPiece {
  const ArmEquipFixedData* row = nullptr;
  int value = 0;  // what strengthening has added
  std::vector<const Item_31ArmParts_FixedData*> parts{};
  std::vector<const Item_30ArmEmblem_FixedData*> emblems{};
};
void PutOn(Attributes& attributes, const std::vector<FittedPiece>& pieces, bool man);

}  // namespace game::rules
