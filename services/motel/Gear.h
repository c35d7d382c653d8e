// The equipment that the whole squad shares, and what it adds to a hero. services/equipment has its routes.
#pragma once

#include "game/data/rules/Gear.h"
#include "services/motel/Player.h"

namespace services {

using GearPiece = game::ArmEquipDataNet;

struct Gear {
  std::vector<GearPiece> pieces{};  // one of each kind
  FIELDS(Gear, pieces)
};

inline int& GearSlot(GearPiece& piece, int number) {
  int* const slots[] = {&piece.slot1, &piece.slot2, &piece.slot3, &piece.slot4, &piece.slot5};
  return *slots[number - 1];
}

void WearGear(const Player& player, const Hero& hero, game::rules::Attributes& attributes);

}  // namespace services
