/*
 * Rolls loot and moves it into players' bags. Finds, the belongings of the dead and the contents
 * of containers all pass through Grant, which offers each stack to ItemService and returns the
 * refused ones. The caller decides what becomes of those: a find keeps them, a container gets them
 * back, and the other callers store them nowhere. DoInit fetches the table that both
 * InitSearchList variants read, so it has to run before them.
 */
#include "game/battle/goods/BonusService.h"

#include "game/battle/goods/SceneGoods.h"
#include "game/battle/rules/EquipService.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/rules/RandomService.h"
#include "game/data/depot/RolePickItemData.h"
#include "game/data/loot/BonusUtil.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BattleGear.h"
#include "game/framework/MessageIds.h"

namespace game {
namespace {

// Sends what is left in the container, and fills the panel before showing it.
void ShowContents(const PlayerEntity& player, const ThingStatePVPSearchList& container) {
  std::vector<RoleItemListPanelSetItemData> rows;
  for (const SearchListData& stack : container.GetAllAndItem())
    rows.push_back({stack.itemId, stack.itemType, stack.itemNum});
  Tell(player, PvP_RoleItemListPanel::UpdateData, rows, container.goods.SID);
  Tell(player, PvP_RoleItemListPanel::Show);
}

}  // namespace

using script::overload;

void BonusService::DoInit(const ServiceTable& table) {
  HOOK(&BonusService::DoInit, this, table);
  bonusConfigFix = StaticData::Current().GetBonusConfigFixData();
}

// No value means that no roll took place, because the row or the player's UniqueDataComponent is
// missing. An empty list means that the roll was made and won nothing, which the player is told.
std::optional<BonusService::Stacks> BonusService::RollFind(PlayerEntity& player, int bonusId) {
  const BounsDataFix* row = StaticData::Current().StaticFix<BounsDataFix>(bonusId);
  if (!row || !player.Has<UniqueDataComponent>()) return std::nullopt;
  const Stacks won = loot::Remaining(loot::RollSlots(*row, [&](const BounsDataFix_Item& slot) {
    const auto* kind = player.role().currItemBag.Find(slot.itemType);
    // A slot can win only if the player's bag already has an entry for that item. The random draw
    // comes last, so a slot without an entry uses up no number; moving it forward would shift the
    // later draws of the goods stream.
    return kind && kind->Contains(slot.itemID) && Service<RandomService>().goods.Bool(Hundredths(slot.itemRatio));
  }));
  if (won.empty()) TellLine(player, TxT::GetNoing);
  return won;
}

BonusService::Stacks BonusService::Grant(PlayerEntity& player, Stacks stacks, bool checkBattery) {
  Stacks refused;
  // A refusal does not end the loop, so a later stack can still fit. The player gets one message,
  // however many stacks were refused.
  for (const SearchListData& stack : stacks)
    if (!Service<ItemService>().SetItem(player, stack.itemType, stack.itemId, stack.itemNum, checkBattery))
      refused.push_back(stack);
  if (!refused.empty()) TellLine(player, TxT::BagHaveNoRoom);
  return refused;
}

bool BonusService::SendBonusItem(PlayerEntity& player, int bonusId, bool checkBattery) {
  HOOK(overload<bool(PlayerEntity&, int, bool)>(&BonusService::SendBonusItem), this, player, bonusId, checkBattery);
  const std::optional<Stacks> won = RollFind(player, bonusId);
  // A roll that won nothing counts as success, since nothing was refused; a roll that could not be
  // made returns false.
  return won && Grant(player, *won, checkBattery).empty();
}

bool BonusService::SendBonusItem(PlayerEntity& player, ThingStatePVPFind& find) {
  HOOK(overload<bool(PlayerEntity&, ThingStatePVPFind&)>(&BonusService::SendBonusItem), this, player, find);
  // Leftovers are offered again without a new roll: if one of three stacks was refused, the next
  // call offers just that one. An empty list stands both for a find not yet rolled and for one
  // fully taken, so the caller has to act on a result of true, or another call rolls anew.
  const std::optional<Stacks> won = find.leftOver.empty() ? RollFind(player, find.thingBonusID) : find.leftOver;
  if (!won) return false;
  find.leftOver = Grant(player, *won);
  return find.leftOver.empty();
}

void BonusService::SendDeadDropBonus(PlayerEntity& looter, PlayerEntity& dead) {
  HOOK(&BonusService::SendDeadDropBonus, this, looter, dead);
  LootList bag = InitDeadList(dead);
  // This edits the list that InitDeadList has built, not the dead player's own bag.
  bag.Remove(ItemType::Material_Rubbish);
  Grant(looter, loot::Remaining(bag));
}

void BonusService::SendBonusEquip(PlayerEntity& player, int equipId, FP hp) {
  HOOK(&BonusService::SendBonusEquip, this, player, equipId, hp);
  const auto* row = StaticData::Current().StaticFix<EquipFix>(equipId);
  // ChangeEquip runs first, so the equipment changes even without a row, which only supplies the
  // text of the message.
  if (Service<EquipService>().ChangeEquip(player, equipId, hp) && row)
    Tell(player, PVP_RolePickItemInfoPanel::ShowItemData, RolePickItemData{row->EquibName, 1, row->EquibLevel, true});
}

void BonusService::SendBonusArms(PlayerEntity& player, int weaponId) {
  HOOK(&BonusService::SendBonusArms, this, player, weaponId);
  if (StaticData::Current().StaticFix<WeaponRangedFix>(weaponId))
    Service<ItemService>().SetArms(player, 1, player.role().maxStoneNum);
}

// Both ways of rolling share the row lookup, the item table and the random source. The parameter
// takes its type from RollCapped, so RollWeighted must keep the same signature.
std::optional<LootList> BonusService::Roll(decltype(loot::RollCapped)* roll, int bonusId) {
  const auto row = bonusConfigFix.Get(bonusId);
  if (!row) return std::nullopt;
  return roll(*row, loot::TableItems(),
              [](int least, int end) { return Service<RandomService>().goods.Int(least, end); });
}

std::optional<LootList> BonusService::InitSearchList(int bonusId) {
  HOOK(&BonusService::InitSearchList, this, bonusId);
  return Roll(loot::RollWeighted, bonusId);
}

std::optional<LootList> BonusService::InitSearchList_NewMethod(int bonusId) {
  HOOK(&BonusService::InitSearchList_NewMethod, this, bonusId);
  return Roll(loot::RollCapped, bonusId);
}

LootList BonusService::InitDeadList(PlayerEntity& dead) {
  HOOK(&BonusService::InitDeadList, this, dead);
  LootList list;
  for (const auto& [type, kind] : dead.role().currItemBag) {
    for (const auto& [id, stack] : kind)
      if (stack.itemNum > 0) loot::Add(list, {type, id, stack.itemNum});
  }
  return list;
}

// The caller has already claimed the stacks from the container, so each refused one must be put
// back here or it would be lost.
bool BonusService::TakeFrom(PlayerEntity& player, ThingStatePVPSearchList& container, Stacks taken) {
  const Stacks refused = Grant(player, std::move(taken));
  for (const SearchListData& stack : refused) container.SetPoolItem(stack.itemType, stack.itemId, stack.itemNum);
  return refused.empty();
}

void BonusService::GetPoolItem(PlayerEntity& player, int sid, ItemType type, int id) {
  HOOK(&BonusService::GetPoolItem, this, player, sid, type, id);
  auto* container = SceneGoods::goods()->Find<ThingStatePVPSearchList>(sid);
  const std::optional<SearchListData> stack = container ? container->GetPoolItem(type, id) : std::nullopt;
  // After a refusal the stack is back in the container, so the panel is not sent again.
  if (stack && TakeFrom(player, *container, {*stack})) ShowContents(player, *container);
}

void BonusService::GetAllPoolItem(PlayerEntity& player, int sid) {
  HOOK(&BonusService::GetAllPoolItem, this, player, sid);
  auto* container = SceneGoods::goods()->Find<ThingStatePVPSearchList>(sid);
  if (!container) return;
  TakeFrom(player, *container, container->GetAllAndClearPoolItem());
  // This is sent even after refusals, because some of the stacks may have moved.
  ShowContents(player, *container);
}

LIVE_FIELDS(BonusService, bonusConfigFix);
TYPES(BonusService);

}  // namespace game
