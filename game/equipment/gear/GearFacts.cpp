/*
 * Turns the server's records of the squad's pieces into the facts that the windows show. SlotsOf
 * is the base: it joins a record with the table rows, and AllParts and TotalsFor walk its slots
 * for the pieces the player has. SuitsFor then counts emblems in a list such as AllParts returns,
 * and FittingItems searches the depot for one slot. Nothing is kept between calls, so a caller has
 * to ask again after a record changes.
 */
#include "game/equipment/gear/GearFacts.h"

#include "engine/core/EnumMembers.h"
#include "game/data/Model.h"
#include "game/data/depot/ListOrders.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Items.h"

namespace game {
namespace gear {

const ArmEquipFixedData* RowOf(const ArmEquipDataNet& piece) {
  return StaticData::Current().StaticFix<ArmEquipFixedData>(piece.armID);
}

std::vector<EquipDescSlotState> SlotsOf(const ArmEquipDataNet& piece) {
  const ArmEquipFixedData* row = RowOf(piece);
  if (!row) return {};
  std::vector<EquipDescSlotState> slots;
  for (const int itemId : piece.SlotList()) {
    EquipDescSlotState& slot = slots.emplace_back();
    slot.id = int(slots.size());
    // Relies on the rows of a piece's levels having consecutive ids. With id 1203 at level 3, slot
    // 1 reads row 1201 and slot 5 reads row 1205, so slots that are still locked get their kind
    // too.
    const auto* opening = StaticData::Current().StaticFix<ArmEquipFixedData>(row->id - row->level + slot.id);
    if (opening) slot.kind = ItemType(opening->slotType);
    if (const Table<Item_Fix>* items = StaticData::Current().GetItemFixData().Find(slot.kind))
      slot.item = items->Get(itemId);
    // The lock is tested first: at level 3, slot 4 is Lock whatever the record holds for it.
    slot.state = slot.id > row->level ? PartsState::Lock : slot.item ? PartsState::Active : PartsState::Null;
  }
  return slots;
}

std::vector<EquipDataParts> AllParts() {
  std::vector<EquipDataParts> parts;
  for (const auto& [type, piece] : model::Player().armInfo.armequipDic) {
    // Items in the bat serve men only and items in the knife women only; None means both.
    const EmblemGender gender = type == EquipmentBaseType::Bat     ? EmblemGender::Man
                                : type == EquipmentBaseType::Knife ? EmblemGender::Woman
                                                                   : EmblemGender::None;
    for (const EquipDescSlotState& slot : SlotsOf(piece))
      if (slot.state == PartsState::Active) parts.push_back({slot.item, gender});
  }
  return parts;
}

rules::Attributes TotalsFor(EmblemGender wearer) {
  std::vector<rules::FittedPiece> pieces;
  for (const auto& [type, piece] : model::Player().armInfo.armequipDic) {
    const ArmEquipFixedData* row = RowOf(piece);
    if (!row) continue;
    // The reference is valid only until the next emplace_back, so the slots must be read within
    // this pass.
    rules::FittedPiece& fitted = pieces.emplace_back(rules::FittedPiece{.row = row, .value = piece.value});
    for (const EquipDescSlotState& slot : SlotsOf(piece)) {
      // An empty slot holds a null item, which fails both casts and adds nothing.
      if (const auto* part = dynamic_cast<const Item_31ArmParts_FixedData*>(slot.item.get()))
        fitted.parts.push_back(part);
      if (const auto* emblem = dynamic_cast<const Item_30ArmEmblem_FixedData*>(slot.item.get()))
        fitted.emblems.push_back(emblem);
    }
  }
  rules::Attributes totals;
  rules::PutOn(totals, pieces, wearer == EmblemGender::Man);
  return totals;
}

Dictionary<SuitType, int> SuitsFor(const std::vector<EquipDataParts>& parts, EmblemGender wearer) {
  Dictionary<SuitType, int> counts;
  // Suits without an emblem stay in the result with a count of 0, so the window can list them too.
  for (SuitType suit : MembersOf<SuitType>()) counts.Add(suit, 0);
  const EmblemGender others = wearer == EmblemGender::Man ? EmblemGender::Woman : EmblemGender::Man;
  for (const EquipDataParts& part : parts) {
    const auto* emblem = dynamic_cast<const Item_30ArmEmblem_FixedData*>(part.item.get());
    // For a man, emblems marked Woman are left out, while those marked Man or None count.
    if (emblem && part.gender != others)
      if (int* count = counts.Find(SuitType(emblem->emblemType))) ++*count;
  }
  return counts;
}

std::vector<std::shared_ptr<Item_Fix>> FittingItems(const ArmEquipDataNet& piece, const EquipDescSlotState& slot) {
  std::vector<std::shared_ptr<Item_Fix>> items;
  for (const DepotDataBase& stack : StacksOf(slot.kind)) {
    const auto* part = dynamic_cast<const Item_31ArmParts_FixedData*>(stack.dataBase.get());
    // Only arm parts are matched against the type of piece. Other items of the slot's kind, such
    // as emblems, go into any piece.
    if (!part || rules::FitsPiece(part->armPartsType, EquipmentBaseType(piece.armType)))
      items.push_back(stack.dataBase);
  }
  return items;
}

}  // namespace gear

TYPES(EmblemGender, SuitType, ArmPartType, PartsState, EquipDescSlotState, EquipDataParts);

}  // namespace game
