/*
 * Copies a holder's settings from its table row and gives out its loot. TakeRow comes first, then
 * Fill stores the list; the other methods read, take from or correct that list, and find nothing
 * while it is null.
 */
#include "game/data/loot/BonusUtil.h"
#include "game/offline/Offline.h"

namespace game::offline {

bool LootHolder::TakeRow(int id) {
  // An unknown id leaves the holder as it was.
  const auto row = StaticData::Current().AllStaticFix<Thing_OffLineFix>().Get(id);
  if (!row) return false;
  fix = row;
  thingName = row->name;
  isDesWhenEmpty = row->needHideBeenSearch;
  // The row counts in hundredths: 250 becomes 2.5.
  searchSpeed = float(row->searchSpeed) / 100;
  stopDis = float(row->distanceToAction) / 100;
  searchType = row->type;
  return true;
}

void LootHolder::Fill(std::optional<LootList> loot) {
  itemDic = loot ? std::make_shared<LootList>(std::move(*loot)) : nullptr;
  // Judged when the loot is stored; taking items later does not change it here.
  isEmpty = !itemDic || itemDic->Empty();
}

std::optional<SearchListData> LootHolder::GetPoolItem(ItemType type, int id) {
  HOOK(&LootHolder::GetPoolItem, this, type, id);
  return itemDic ? loot::Take(*itemDic, type, id) : std::nullopt;
}

void LootHolder::SetPoolItem(ItemType type, int id, int num) {
  HOOK(&LootHolder::SetPoolItem, this, type, id, num);
  if (SearchListData* stack = itemDic ? loot::Find(*itemDic, type, id) : nullptr) stack->SetNum(num);
}

std::vector<SearchListData> LootHolder::GetAllAndClearPoolItem() {
  HOOK(&LootHolder::GetAllAndClearPoolItem, this);
  if (!itemDic) return {};
  std::vector<SearchListData> stacks = loot::TakeAll(*itemDic);
  loot::SortBestFirst(stacks);
  return stacks;
}

std::vector<SearchListData> LootHolder::GetAllAndItem() {
  HOOK(&LootHolder::GetAllAndItem, this);
  return itemDic ? loot::Remaining(*itemDic) : std::vector<SearchListData>();
}

bool LootHolder::HoldsSomething() const {
  // Asks for what remains, not whether the list has entries, because taken stacks stay in it with
  // a count of 0.
  return itemDic && !loot::Remaining(*itemDic).empty();
}

std::vector<RoleItemListPanelSetItemData> LootHolder::Rows() {
  std::vector<RoleItemListPanelSetItemData> rows;
  for (const SearchListData& stack : GetAllAndItem()) rows.push_back({stack.itemId, stack.itemType, stack.itemNum});
  return rows;
}

}  // namespace game::offline
