#include "game/data/expeditions/DungeonFinishData.h"

#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Items.h"
#include "game/Common.h"

namespace game {
namespace {

// False if the item is not of the kind that its rule asks for.
template <class Row, class Number>
bool AddTo(Number& total, const Item_Fix& item, int count, int Row::*each) {
  const auto* row = dynamic_cast<const Row*>(&item);
  if (row) total += Number(count * row->*each);
  return row != nullptr;
}

bool TurnIntoResource(const Item_Fix& item, int count, DungeonFinishData& haul) {
  using enum ItemChangeRule;
  const auto is = [&](ItemChangeRule live, ItemChangeRule plain) {
    return item.ChangeRule == live || item.ChangeRule == plain;
  };
  if (is(Live_Water, Water)) return AddTo(haul.water, item, count, &Item_7WaFix::RestoreWater);
  if (is(Live_Fuel, Fuel)) return AddTo(haul.fuel, item, count, &Item_12FuFix::RestoreFuel);
  if (is(Live_Food, Food)) return AddTo(haul.food, item, count, &Item_6FoFix::RestoreFood);
  if (is(Live_Pb, Pb)) return AddTo(haul.pb, item, count, &Item_26PbFix::RestorePB);
  if (is(Live_Renown, Renown)) return AddTo(haul.requtation, item, count, &Item_27RenownFix::RestoreRenown);
  if (is(Live_Score, Score)) return AddTo(haul.score, item, count, &Item_28ScoreFix::RestoreScore);
  if (is(Live_Gasoline, Gasoline)) return AddTo(haul.gasoline, item, count, &Item_29GasolineFix::RestoreGasoline);
  return false;
}

void Appraise(ItemNumData& stack, DungeonFinishData& haul) {
  const Item_Fix* item = StaticData::Current().FindItem(stack.itemType, stack.itemId);
  if (!item || item->GoodsValue < 1 || stack.itemNum < 1) return;
  const bool usedUp = TurnIntoResource(*item, stack.itemNum, haul);
  const bool staysAnItem = item->ChangeRule >= ItemChangeRule::None && item->ChangeRule <= ItemChangeRule::Spoils;
  if (usedUp || staysAnItem) haul.score += stack.itemNum * item->ScoreValue;
  if (usedUp) stack.ReplaceNum(0);
}

}  // namespace

DungeonFinishData ItemUtil::SetPlayerScore(ItemBag& carTrunkItems, DungeonFinishData haul) {
  HOOK(&ItemUtil::SetPlayerScore, carTrunkItems, haul);
  for (auto& [type, stacks] : carTrunkItems)
    for (auto& [id, stack] : stacks) Appraise(stack, haul);
  haul.items = ItemsOf(carTrunkItems);
  return haul;
}

bool ItemUtil::ItemWeightCheck(float curr, float max, float weight) {
  HOOK(script::overload<bool(float, float, float)>(&ItemUtil::ItemWeightCheck), curr, max, weight);
  return curr + weight > max;
}

bool ItemUtil::ItemWeightCheck(float curr, float max, ItemType type, int id, int count) {
  HOOK(script::overload<bool(float, float, ItemType, int, int)>(&ItemUtil::ItemWeightCheck), curr, max, type, id,
       count);
  const Item_Fix* item = StaticData::Current().FindItem(type, id);
  return item && ItemWeightCheck(curr, max, float(int64_t(count) * item->itemWeight));
}

TYPES(DungeonFinishData, PVEFinishStatus, ItemUtil);

}  // namespace game
