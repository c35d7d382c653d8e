/*
 * Turns the squad's stored pieces into table rows with their fitted parts and emblems, and has the
 * shared rules put them on the given attributes.
 */
#include "services/motel/Gear.h"

#include "game/data/tables/rows/Heroes.h"

namespace services {
namespace {

game::rules::FittedPiece Fitted(const Design& design, GearPiece piece) {
  game::rules::FittedPiece fitted{.row = &design.Get<game::ArmEquipFixedData>(piece.armID), .value = piece.value};
  for (int number = 1; number <= game::rules::kGearSlots; ++number) {
    const int item = GearSlot(piece, number);
    // The rows of a piece are numbered by level. For armID 105 at level 5, slot 2 takes its kind
    // from row 105 - 5 + 2 = 102. A slot that holds 0 is empty and skipped.
    const auto* slot = item ? design.Find<game::ArmEquipFixedData>(piece.armID - fitted.row->level + number) : nullptr;
    if (!slot) continue;
    if (ItemType(slot->slotType) == ItemType::ArmParts) {
      if (const auto* part = design.Find<game::Item_31ArmParts_FixedData>(item)) fitted.parts.push_back(part);
    } else if (const auto* emblem = design.Find<game::Item_30ArmEmblem_FixedData>(item)) {
      fitted.emblems.push_back(emblem);
    }
  }
  return fitted;
}

}  // namespace

void WearGear(const Player& player, const Hero& hero, game::rules::Attributes& attributes) {
  std::vector<game::rules::FittedPiece> pieces;
  for (const GearPiece& piece : player.State<Gear>().pieces) pieces.push_back(Fitted(player.design, piece));
  game::rules::PutOn(attributes, pieces, !player.design.Get<game::RoleFix>(hero.heroID).IsWoman());
}

}  // namespace services
