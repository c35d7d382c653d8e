// The loot tables, with their cells and columns turned into lists.
#include "game/Common.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Loot.h"
#include "game/data/tables/rows/ParsedCells.h"

namespace game {

const Table<BonusConfigFix>& StaticData::GetBonusConfigFixData() {
  HOOK(&StaticData::GetBonusConfigFixData, this);
  const Table<BonusConfigFix>& table = AllStaticFix<BonusConfigFix>();
  for (const auto& [id, row] : table) ParseCells(*row);
  return table;
}

const Table<BounsDataFix>& StaticData::GetBounsFixData() {
  HOOK(&StaticData::GetBounsFixData, this);
  return AllStaticFix<BounsDataFix>();
}

const Table<BounsDataFix_Items>& StaticData::GetBounsFixData_Items() {
  HOOK(&StaticData::GetBounsFixData_Items, this);
  return BuildOnce(bounsData_ItemsDic, &StaticData::InitBounsItems);
}

void StaticData::InitBounsItems() {
  Table<BounsDataFix_Items> lists;
  for (const auto& [id, row] : GetBounsFixData()) {
    BounsDataFix_Items list{row->bonusID, row->bonusDesc};
    for (const BounsDataFix_Item& slot : row->Slots()) {
      if (slot.itemID == 0) break;
      list.items.push_back(slot);
    }
    lists.Add(id, std::make_shared<BounsDataFix_Items>(std::move(list)));
  }
  Keep(bounsData_ItemsDic, std::move(lists));
}

const Table<BonusCrushFix>& StaticData::GetBonusCrushFixData() {
  HOOK(&StaticData::GetBonusCrushFixData, this);
  return AllStaticFix<BonusCrushFix>();
}

}  // namespace game
