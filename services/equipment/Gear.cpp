// The squad's equipment: strengthened with shims, upgraded with rivets, and fitted with parts and emblems. It serves
// all heroes, so each change is answered with their new figures.
#include "services/motel/Gear.h"

#include "game/net/requests/ArmRequests.h"
#include "services/equipment/Happened.h"
#include "services/motel/Feature.h"
#include "services/motel/Heroes.h"

namespace services {
namespace {

using PieceRow = game::ArmEquipFixedData;

constexpr int kMostAtOnce = 100;
constexpr Code kNoSuchPiece{17803}, kPieceIsFull{17804}, kSlotIsShut{17805}, kSlotIsFilled{17806}, kSlotIsEmpty{17807},
    kDoesNotFit{17808};

GearPiece* FindPiece(const Player& player, const std::string& guid) {
  return FindIn(player.State<Gear>().pieces, [&](const GearPiece& piece) { return piece.armGUID == guid; });
}

const PieceRow& RowOf(const Player& player, const GearPiece& piece) {
  return player.design.Get<PieceRow>(piece.armID);
}

// TakenBy returns the kind of item that fits a slot. It is in the row of the level that opened the slot.
ItemType TakenBy(const Player& player, const GearPiece& piece, int slot) {
  return ItemType(player.design.Get<PieceRow>(piece.armID - RowOf(player, piece).level + slot).slotType);
}

bool IsOpen(const Player& player, const GearPiece& piece, int slot) {
  return slot >= 1 && slot <= std::min(RowOf(player, piece).level, game::rules::kGearSlots);
}

Answer Changed(Player& player, const GearPiece& piece, const char* what) {
  player.Report({.what = what, .id = piece.armType, .amount = RowOf(player, piece).level});
  player.Push("OnUpdateHeros", {{"heros", HeroRecords(player)}});
  return player.WithStock({{"arm", WriteNested(piece)}});
}

Answer Strengthen(Player& player, const game::ArmEquipEnhanceRequest& request) {
  GearPiece* piece = FindPiece(player, request.armGUID);
  if (!piece) return kNoSuchPiece;
  if (request.times < 1 || request.times > kMostAtOnce) return Code::BadRequest;
  const PieceRow& row = RowOf(player, *piece);
  for (int time = 0; time < request.times; ++time) {
    if (piece->value >= row.maxValue) return kPieceIsFull;
    const ItemInfo price{ItemType(row.enhanceItemType), row.enhanceItemID, row.enhanceItemCount};
    if (const Code code = player.Pay(price); code != Code::Ok) return code;
    piece->value = std::min(row.maxValue, piece->value + row.enhanceValue);
  }
  return Changed(player, *piece, happened::kGearStrengthened);
}

Answer Upgrade(Player& player, const game::ArmEquipUpgradeRequest& request) {
  GearPiece* piece = FindPiece(player, request.armGUID);
  if (!piece) return kNoSuchPiece;
  const PieceRow& row = RowOf(player, *piece);
  if (row.canUpgrade != 1) return Code::HighestLevel;
  if (row.level >= player.TowerLevel()) return Code::TowerLevelTooLow;
  const ItemInfo price{ItemType(row.upgradeItemType), row.upgradeItemID, row.upgradeItemCount};
  if (const Code code = player.Pay(price); code != Code::Ok) return code;
  ++piece->armID;
  return Changed(player, *piece, happened::kGearUpgraded);
}

Answer Fit(Player& player, const game::ArmEquipUsePartRequest& request) {
  GearPiece* piece = FindPiece(player, request.armGUID);
  if (!piece) return kNoSuchPiece;
  if (!IsOpen(player, *piece, request.slotID)) return kSlotIsShut;
  int& slot = GearSlot(*piece, request.slotID);
  if (slot) return kSlotIsFilled;
  const ItemType kind = TakenBy(player, *piece, request.slotID);
  if (ItemType(request.item.itemType) != kind || !player.design.HasItem(int(kind), request.item.itemID))
    return kDoesNotFit;
  if (kind == ItemType::ArmParts) {
    const auto* part = player.design.Find<game::Item_31ArmParts_FixedData>(request.item.itemID);
    if (!part || !game::rules::FitsPiece(part->armPartsType, game::EquipmentBaseType(piece->armType)))
      return kDoesNotFit;
  }
  if (const Code code = player.Pay({kind, request.item.itemID, 1}); code != Code::Ok) return code;
  slot = request.item.itemID;
  return Changed(player, *piece, happened::kPartFitted);
}

Answer Remove(Player& player, const game::ArmEquipRemovePartRequest& request) {
  GearPiece* piece = FindPiece(player, request.armGUID);
  if (!piece) return kNoSuchPiece;
  if (!IsOpen(player, *piece, request.slotID)) return kSlotIsShut;
  int& slot = GearSlot(*piece, request.slotID);
  if (!slot) return kSlotIsEmpty;
  player.Give({TakenBy(player, *piece, request.slotID), slot, 1});
  slot = 0;
  return Changed(player, *piece, happened::kPartRemoved);
}

// HandOut gives every player one piece of each kind, on the first day.
void HandOut(Player& player) {
  for (const auto& [id, row] : player.design.All<PieceRow>()) {
    if (row->level == 1)
      player.State<Gear>().pieces.push_back({.armGUID = player.NewGuid('e'), .armID = id, .armType = row->type});
  }
}

// MendGear replaces a piece whose level is no longer in the table by a new one of the first level.
bool MendGear(Player& player) {
  bool mended = false;
  for (GearPiece& piece : player.State<Gear>().pieces) {
    if (player.design.Find<PieceRow>(piece.armID)) continue;
    const auto* first =
        player.design.Last<PieceRow>([&](const auto& row) { return row.type == piece.armType && row.level == 1; });
    piece = {.armGUID = piece.armGUID, .armID = first ? first->id : piece.armID, .armType = piece.armType};
    mended = true;
  }
  return mended;
}

void PushGear(Player& player) {
  player.Push("OnUpdateArms", {{"arms", WriteNested(player.State<Gear>().pieces)}});
}

}  // namespace

FEATURE(Gear) {
  feature.Keeps<Gear>(HandOut);
  feature.Serves(Strengthen);
  feature.Serves(Upgrade);
  feature.Serves(Fit);
  feature.Serves(Remove);
  feature.Mends(MendGear);
  feature.AtLogin(PushGear, Burst::Stock);
}

}  // namespace services
