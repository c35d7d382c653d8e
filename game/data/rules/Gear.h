// The eight pieces of equipment that all heroes share, and what may be fitted to them. Their points are included in
// every hero's attributes.
#pragma once

#include "game/data/rules/Fighting.h"
#include "game/data/tables/rows/Items.h"

namespace game::rules {

inline constexpr int kGearSlots = 5;

// FittingEffect is what each level of a part or an emblem adds.
struct FittingEffect {
  HeroPROP attribute{};
  float points = 0;
};
const FittingEffect* EffectOfPart(int partType);
const FittingEffect* EffectOfSuit(int suitType);
// SizeOfSuit returns how many emblems of one suit make a set. The effect of a set counts twice.
constexpr int SizeOfSuit(int suitType) {
  return suitType <= 5 ? 4 : 6;
}

// FitsPiece: each piece has three types of parts; bat and knife have the same ones.
constexpr bool FitsPiece(int partType, EquipmentBaseType piece) {
  if (piece < EquipmentBaseType::Bat || piece > EquipmentBaseType::Shovel) return true;
  return (partType - 1) / 3 == std::max(int(piece) - 2, 0);
}

// IsFor says whether men, or women, use a piece. Men fight with the bat and women with the knife; all other pieces are
// for both.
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
