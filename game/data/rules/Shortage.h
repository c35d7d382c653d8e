// ShortageOf returns the refusal for a player who cannot pay. The texts of these refusals also say where to get more of
// what is missing.
#pragma once

#include "game/data/rules/Refusal.h"
#include "game/data/tables/rows/IdentityValueType.h"
#include "game/data/tables/rows/ItemType.h"

namespace game::rules {

constexpr Refusal ShortageOf(ItemType type, int id) {
  if (type == ItemType::PB) return Refusal::TooLittlePb;
  if (type == ItemType::Score) return Refusal::TooLittleScore;
  if (type == ItemType::Gas) return Refusal::TooLittlePetrol;
  if (type != ItemType::Resource) return Refusal::TooFewItems;
  switch (RESOURCE(id)) {
    case RESOURCE::FOOD:
      return Refusal::TooLittleFood;
    case RESOURCE::WATER:
      return Refusal::TooLittleWater;
    case RESOURCE::FUEL:
      return Refusal::TooLittleFuel;
    case RESOURCE::SCORE:
      return Refusal::TooLittleScore;
    case RESOURCE::PB:
      return Refusal::TooLittlePb;
    case RESOURCE::GAS:
      return Refusal::TooLittlePetrol;
    default:
      return Refusal::TooFewItems;
  }
}

}  // namespace game::rules
