#include "game/data/outings/DungeonFinishData.h"

#include "game/Common.h"
#include "game/data/rules/Worth.h"
#include "game/data/tables/StaticData.h"

namespace game {
namespace {

constexpr int kFirstCurrency = 1001;
constexpr int DungeonFinishData::*kCurrencies[] = {&DungeonFinishData::food, &DungeonFinishData::water,
                                                   &DungeonFinishData::fuel, &DungeonFinishData::score,
                                                   &DungeonFinishData::pb};

// TurnIntoResource adds what the items are worth to `haul`; false if they stay items.
bool TurnIntoResource(const Item_Fix& item, int count, DungeonFinishData& haul) {
  const ItemInfo each = rules::TurnsInto(item);
  const int amount = each.itemCount * count;
  if (amount == 0) return false;
  if (each.itemType == ItemType::Renown)
    haul.requtation += amount;
  else if (each.itemType == ItemType::Gas)
    haul.gasoline += float(amount);
  else
    haul.*kCurrencies[size_t(each.itemID - kFirstCurrency)] += amount;
  return true;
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
