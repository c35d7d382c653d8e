/*
 * Keeps the warehouse's count of each item by kind and id. UpdateDicData lays out all the keys
 * with 0, UpdateItemDic overwrites counts under existing keys, and DepotDataHelper reads them
 * through the shared model.
 */
#include "game/data/depot/DepotInfo.h"

#include "engine/core/EnumMembers.h"
#include "game/Common.h"
#include "game/data/GameData.h"
#include "game/data/Model.h"
#include "game/data/depot/BuildMakeItemListData.h"
#include "game/data/tables/StaticData.h"

namespace game {

DepotInfo::DepotInfo() {
  HOOK_NEW();
  UpdateDicData();
}

void DepotInfo::ClearFields() {
  HOOK(&DepotInfo::ClearFields, this);
}

void DepotInfo::UpdateDicData() {
  HOOK(&DepotInfo::UpdateDicData, this);
  // A second call must not go further, and so the counts already received stay.
  if (!depotItemDic.Empty()) return;
  for (ItemType type : MembersOf<ItemType>()) depotItemDic.Add(type, {});
  for (const auto& [type, items] : GameData::Static().GetItemFixData())
    for (const auto& [id, row] : items) depotItemDic[type].Add(id, 0);
}

void DepotInfo::UpdateItemDic(const ItemNet& stack) {
  HOOK(&DepotInfo::UpdateItemDic, this, stack);
  auto* counts = depotItemDic.Find(static_cast<ItemType>(stack.itemType));
  // The count is replaced, not added: 5 followed by a stack of 3 leaves 3. A caller that has only
  // a gain must work out the total first.
  if (int* count = counts ? counts->Find(stack.itemID) : nullptr) *count = stack.count;
}

int DepotDataHelper::GetItemCount(ItemType type, int itemID) {
  HOOK(&DepotDataHelper::GetItemCount, type, itemID);
  const auto* counts = model::Depot().depotItemDic.Find(type);
  // An unknown kind or id gives 0, just like an item the player has none of; only the log tells
  // them apart.
  if (!counts) {
    Log::Info("DepotDataHelper.getItemCount没有此ItemType");
    return 0;
  }
  const int* count = counts->Find(itemID);
  if (!count) Log::Info("DepotDataHelper.getItemCount没有此itemID{}{}", EnumName(type), itemID);
  return count ? *count : 0;
}

TYPES(DepotInfo, DepotDataBase, DepotDataHelper, BuildMakeItemListData, BuildMakeItemListType);

}  // namespace game
