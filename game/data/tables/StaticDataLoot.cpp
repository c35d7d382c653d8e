// The loot tables, with their cells and columns turned into lists.
#include "game/Common.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Loot.h"

namespace game {
namespace {

BonusConfigData ReadSafeEntry(cells::Entry& entry) {
  return {.type = ItemType(entry.Int()), .id = entry.Int(), .minNum = entry.Int(), .maxNum = entry.Int()};
}

BonusConfigData ReadRandomEntry(cells::Entry& entry) {
  BonusConfigData draw{.isEmpty = true};
  if (entry.Head() == "EMPTY")
    entry.Skip();
  else
    draw = ReadSafeEntry(entry);
  draw.weight = entry.Int();
  return draw;
}

std::vector<BonusConfigData> ReadList(std::string_view cell, BonusConfigData (*read)(cells::Entry&),
                                      std::string_view complaint, int bonusId) {
  std::vector<BonusConfigData> list;
  for (std::string_view text : cells::Split(cell, cells::kEventSplit)) {
    cells::Entry entry(text);
    if (entry.Head() == "NULL" || entry.Head() == "X") break;
    const BonusConfigData data = read(entry);
    if (entry.IsSound())
      list.push_back(data);
    else
      Log::Info("{0}:ID:{1}", complaint, bonusId);
  }
  return list;
}

}  // namespace

const Table<BonusConfigFix>& StaticData::GetBonusConfigFixData() {
  HOOK(&StaticData::GetBonusConfigFixData, this);
  const Table<BonusConfigFix>& table = AllStaticFix<BonusConfigFix>();
  for (const auto& [id, row] : table) {
    if (row->RandomMax < row->RandomMin) Log::Info("RandomDataErro:{}", id);
    row->safeList = ReadList(row->SafeBonus, ReadSafeEntry, "SafeListErro", id);
    row->randomList = ReadList(row->RandomBonus, ReadRandomEntry, "RandomErro", id);
  }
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
