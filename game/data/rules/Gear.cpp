#include "game/data/rules/Gear.h"

#include <map>

namespace game::rules {
namespace {

// kParts is in the order of the parts' types, which start at 1. The items' descriptions name the same effects.
constexpr FittingEffect kParts[] = {{HeroPROP::ATTACK_SPPED, 3},
                                    {HeroPROP::CRITICAL, 1},
                                    {HeroPROP::ATTACK, 1},  // bat and knife
                                    {HeroPROP::ENERGY_RECOVER, 1},
                                    {HeroPROP::ENERGY, 4},
                                    {HeroPROP::HP, 4},  // mask
                                    {HeroPROP::DEFENCE, 1},
                                    {HeroPROP::HP, 5},
                                    {HeroPROP::ATTACK, 1},  // jacket
                                    {HeroPROP::DEFENCE, 1},
                                    {HeroPROP::ATTACK_SPPED, 2},
                                    {HeroPROP::MOVE_SPEED, 1},  // gloves
                                    {HeroPROP::MOVE_SPEED, 1},
                                    {HeroPROP::LOAD, 1000},
                                    {HeroPROP::ENERGY, 4},  // trousers
                                    {HeroPROP::HP, 4},
                                    {HeroPROP::TREAT, 4},
                                    {HeroPROP::TREAT, 3},  // medical kit
                                    {HeroPROP::EXPLORE, 4},
                                    {HeroPROP::EXPLORE, 3},
                                    {HeroPROP::EXPLORE, 3}};  // shovel
constexpr FittingEffect kSuits[] = {{HeroPROP::HP, 3},           {HeroPROP::ATTACK, 1}, {HeroPROP::DEFENCE, 1},
                                    {HeroPROP::MOVE_SPEED, 1},   {HeroPROP::TREAT, 3},  {HeroPROP::CRITICAL, 1},
                                    {HeroPROP::ATTACK_SPPED, 2}, {HeroPROP::ATTACK, 1}, {HeroPROP::ATTACK, 1},
                                    {HeroPROP::ENERGY, 3}};

template <size_t kCount>
const FittingEffect* EffectIn(const FittingEffect (&effects)[kCount], int type) {
  return type < 1 || type > int(kCount) ? nullptr : &effects[type - 1];
}

}  // namespace

const FittingEffect* EffectOfPart(int partType) {
  return EffectIn(kParts, partType);
}

const FittingEffect* EffectOfSuit(int suitType) {
  return EffectIn(kSuits, suitType);
}

void PutOn(Attributes& attributes, const std::vector<FittedPiece>& pieces, bool man) {
  struct Suit {
    int emblems = 0, levels = 0;
  };
  std::map<int, Suit> suits;
  for (const FittedPiece& piece : pieces) {
    if (!IsFor(EquipmentBaseType(piece.row->type), man)) continue;
    Raise(attributes, HeroPROP(piece.row->propType), float(piece.row->baseValue + piece.value));
    for (const auto* part : piece.parts) {
      if (const FittingEffect* effect = EffectOfPart(part->armPartsType))
        Raise(attributes, effect->attribute, effect->points * float(part->armPartsLv));
    }
    for (const auto* emblem : piece.emblems) {
      Suit& suit = suits[emblem->emblemType];
      ++suit.emblems;
      suit.levels += emblem->emblemLv;
    }
  }
  for (const auto& [type, suit] : suits) {
    const int times = suit.emblems >= SizeOfSuit(type) ? 2 : 1;
    if (const FittingEffect* effect = EffectOfSuit(type))
      Raise(attributes, effect->attribute, effect->points * float(suit.levels * times));
  }
}

}  // namespace game::rules
