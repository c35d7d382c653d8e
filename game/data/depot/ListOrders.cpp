/*
 * Builds the lists of items and arms that windows show, and defines their order. Each Compare
 * turns its two entries into tuples and leaves the result to OrderOfKeys, so the position of a
 * field in the tuple is its priority. StacksOf filters the item table by count, while OwnedArms
 * joins owned arms to their rows and sorts them.
 */
#include "game/data/depot/ListOrders.h"

#include "game/data/Model.h"
#include "game/data/tables/StaticData.h"

namespace game {
namespace {

template <class Key>
int OrderOfKeys(const Key& x, const Key& y) {
  // The second comparison yields 1 or 0 as an int, so equal keys give 0.
  return x < y ? -1 : y < x;
}

EquipDepotShow SlotOfArm(const ArmCommonFix& row) {
  const auto* gear = dynamic_cast<const EquipCommonFix*>(&row);
  if (!gear) return EquipDepotShow::Weapon;
  const bool worn = gear->EquipType >= EquipmentType::Shoes && gear->EquipType <= EquipmentType::Hand;
  // The cast relies on each worn type being numbered one below its EquipDepotShow member. Other
  // gear falls under All, which sorts before Weapon.
  return worn ? EquipDepotShow(int(gear->EquipType) + 1) : EquipDepotShow::All;
}

}  // namespace

int DepotSort::Compare(const DepotDataBase& x, const DepotDataBase& y) {
  HOOK(&DepotSort::Compare, x, y);
  // Quality is negated to put high values first in an ascending order: 3 becomes -3 and precedes
  // -1.
  const auto key = [](const Item_Fix& item) { return std::tuple(-item.itemQuality, item.itemID, item.itemType); };
  return OrderOfKeys(key(*x.dataBase), key(*y.dataBase));
}

std::vector<DepotDataBase> StacksOf(ItemType kind) {
  std::vector<DepotDataBase> stacks;
  const Table<Item_Fix>* rows = StaticData::Current().GetItemFixData().Find(kind);
  if (!rows) return stacks;
  for (const auto& [id, row] : *rows) {
    if (const int count = DepotDataHelper::GetItemCount(kind, id); count > 0) stacks.push_back({row, count});
  }
  return stacks;
}

int EquipDepotSort::Compare(const EquipListData& x, const EquipListData& y) {
  HOOK(&EquipDepotSort::Compare, x, y);
  const auto key = [](const EquipListData& entry) {
    const auto* weapon = dynamic_cast<const WeaponCommonFix*>(entry.data.get());
    const ArmData& arm = entry.netData;
    // The last two fields work together: when armValue1 is equal, the sum is decided by armValue2,
    // so 10 and 8 come before 10 and 5.
    return std::tuple(entry.type, weapon ? -int(weapon->WeaponType) : 0, -int(entry.data->Level), -int(arm.armRare),
                      -arm.armValue1, -(arm.armValue1 + arm.armValue2));
  };
  return OrderOfKeys(key(x), key(y));
}

std::vector<EquipListData> OwnedArms() {
  std::vector<EquipListData> list;
  for (const auto& [kind, arms] : model::Arms().armDataDic) {
    const Table<ArmCommonFix>* rows = StaticData::Current().GetArmFix().Find(kind);
    for (const auto& [guid, arm] : arms) {
      // The entry holds a copy of the arm, so later wear does not show in a list already made.
      if (const auto row = rows ? rows->Get(arm.armID) : nullptr) list.push_back({row, arm, SlotOfArm(*row)});
    }
  }
  // Arms that compare equal keep the order in which armDataDic yields them.
  std::ranges::stable_sort(list, [](const auto& x, const auto& y) { return EquipDepotSort::Compare(x, y) < 0; });
  return list;
}

TYPES(DepotSort, EquipDepotShow, EquipListData, EquipDepotSort);

}  // namespace game
