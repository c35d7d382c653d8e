// The rule book of building actions: whether one may be asked for, what it costs and what it gives back. The server
// repeats every check; these answers spare the player the wait. A tip is the id of the text that says why not, or 0.
#pragma once

#include "game/base/work/BuildHelper.h"

namespace game {

using ItemsByKind = Dictionary<ItemType, Dictionary<int, int>>;  // counts by item id

class BuildingCheck : public Hookable {
 public:
  FIELDS(BuildingCheck, m_meterialItem, m_makeItem, takeDownMeterialDict)

  static BuildingCheck& Instance() {
    HOOK_INLINE(&BuildingCheck::Instance);
    return PerWorld<BuildingCheck>();
  }

  // Tips.
  int IsCanExecute(BuildFunc action, const BuildingNet& building, const ChosenItems& items = {});
  int IsCanLevelUpCheck(const BuildingNet& building);
  int IsCanMakeCheck(const BuildingNet& building, const ChosenItems& items);
  int IsLevelCheck(const BuildingNet& building);
  int IsIdleCheck(const BuildingNet& building);  // of work by a hero: whoever is on his way counts, too
  int IsResumeCheck(const BuildingNet& building);
  int WhatBarsUse(const BuildingNet& building);  // of whatever is put into it
  int CheckFinishTime(BuildFunc action, const BuildingNet& building, const HeroIds& heroes, const ChosenItems& items);
  int CheckResource(ItemType type, int itemID, int count);

  bool IsBuildPoint(const BuildingNet& building);
  bool IsLevelUpMeterialEnough(int buildingLvID);
  bool IsMeterialEnough(BuildType type);
  bool isMakeMeterialEngough(const BuildingNet& building, const ChosenItems& items);
  bool IsNumLimit(BuildType type);
  bool CheckWater(BuildFunc action, const BuildingNet& building, const ChosenItems& items);
  bool CheckEnergy(BuildFunc action, const BuildingNet& building, const HeroIds& heroes, const ChosenItems& items);
  bool CheckSignalTowerState(const BuildingNet& building);
  bool IsHpCheck(const BuildingNet& building);
  bool IsNeedRepair(const BuildingNet& building);
  bool PlayerItemCheck(const ItemInfo& item);

  // Costs: BuildingCosts.cpp. Slots count from 1, and so do the keys of the lists.
  std::vector<ItemInfo> PriceOf(BuildFunc action, const BuildingNet& building, const ChosenItems& items = {});
  ItemInfo GetData_NeedItem(BuildType type, int index);
  ItemInfo GetLevelUpData_NeedItem(int buildingLvID, int index);
  ChosenItems GetNeedMeterial(BuildType type, const ChosenItems& items);  // at the crusher: what it yields
  ChosenItems GetNeedMeterial(BuildType type, const WeaponFactoryFixedData& recipe);
  ChosenItems GetMakeMeterial(BuildType type, const ChosenItems& items);
  ChosenItems GetTmpDict(const ItemsByKind& items);
  void AddMeterialItem(ItemType type, int itemID, int count);
  void AddMakeItem(ItemType type, int itemID, int count);

  // Repair materials go in sets: "curWasteGroupNum" of them mend it all, "realCanUseNum" can be paid for.
  static constexpr const char *kSetsNeeded = "curWasteGroupNum", *kSetsAffordable = "realCanUseNum";
  int GetRepairHp(int buildingLvID, int index);
  std::optional<Dictionary<std::string, int>> GetRepairNum(const BuildingNet& building);
  int GetCanRepairMaxHP(const BuildingNet& building);
  int GetRepairFuel(const BuildingNet& building);

  // The refund is good until the next call.
  const ItemsByKind& GetTakeDownCount(const BuildingNet& building);
  void AddItem(ItemType type, int itemID, int count);
  void AttachPercent(float share);

  int GetMakeTime(const BuildingNet& building, const HeroIds& heroes, const ChosenItems& items, EmblemType emblem);

  // For scripts to fill.
  void LevelUp(BuildType type);
  void Make(const BuildingNet& building);
  void Repair(const BuildingNet& building);
  void TakeDown(const BuildingNet& building);

 private:
  void AddIngredients(std::span<const ItemInfo> slots, int times);

  ItemsByKind m_meterialItem, m_makeItem, takeDownMeterialDict;
};

}  // namespace game
