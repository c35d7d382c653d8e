// The orders in which windows list items and arms. Compare is negative where x comes first.
#pragma once

#include "game/data/depot/ArmInfo.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/tables/rows/Arms.h"

namespace game {

// DepotSort puts the better quality first, then sorts by id and kind.
struct DepotSort {
  static int Compare(const DepotDataBase& x, const DepotDataBase& y);
  FIELDS(DepotSort)
};

// StacksOf returns the stacks of one kind that are not empty, in the tables' order.
std::vector<DepotDataBase> StacksOf(ItemType kind);

enum class EquipDepotShow { All, Weapon, Shoes, Body, Hand };
ENUM(EquipDepotShow, All, Weapon, Shoes, Body, Hand)

// An owned arm in a list.
struct EquipListData {
  std::shared_ptr<ArmCommonFix> data{};
  ArmData netData{};
  EquipDepotShow type = EquipDepotShow::All;
  bool onEquip = false, onSelect = false;
  FIELDS(EquipListData, data, netData, type, onEquip, onSelect)
};

// EquipDepotSort sorts by slot, and within a slot puts the strongest first.
struct EquipDepotSort {
  static int Compare(const EquipListData& x, const EquipListData& y);
  FIELDS(EquipDepotSort)
};

// OwnedArms returns all owned arms that the tables know, in the order of EquipDepotSort.
std::vector<EquipListData> OwnedArms();

}  // namespace game
