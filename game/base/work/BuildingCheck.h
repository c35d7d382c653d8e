// BuildingCheck has the rules of building actions: whether the player may ask for one, what it costs and what it gives
// back. The server repeats every check; the client's checks save the player the wait. A tip is the id of the text that
// says why an action is not allowed, or 0 if it is.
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

  // These functions return a tip.
  int IsCanExecute(BuildFunc action, const BuildingNet& building, const ChosenItems& items = {});
  int IsCanLevelUpCheck(const BuildingNet& building);
  int IsCanMakeCheck(const BuildingNet& building, const ChosenItems& items);
  int IsLevelCheck(const BuildingNet& building);
  // For a hero's work at the building; a hero on the way there also counts as working.
  int IsIdleCheck(const BuildingNet& building);
  int IsResumeCheck(const BuildingNet& building);
  int WhatBarsUse(const BuildingNet& building);     // for putting something into the building
  int WhatBarsHiring(const BuildingNet& workshop);  // the hero who can work for hire there
  static constexpr int kHandsFull = 913;            // the hero is busy elsewhere
  int CheckFinishTime(BuildFunc action, const BuildingNet& building, const HeroIds& heroes, const ChosenItems& items);
  int CheckResource(ItemType type, int itemID, int count);

  bool MayBeMoved(const BuildingNet& building);
  int PointsMissing(const BuildingNet& building);  // of the build points that the next level needs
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

  // Costs, in BuildingCosts.cpp. Slots and the keys of the lists count from 1.
  std::vector<ItemInfo> PriceOf(BuildFunc action, const BuildingNet& building, const ChosenItems& items = {});
  ItemInfo GetData_NeedItem(BuildType type, int index);
  ItemInfo GetLevelUpData_NeedItem(int buildingLvID, int index);
  ChosenItems GetNeedMeterial(BuildType type, const ChosenItems& items);  // for the crusher: what it yields
  ChosenItems GetNeedMeterial(BuildType type, const WeaponFactoryFixedData& recipe);
  ChosenItems GetMakeMeterial(BuildType type, const ChosenItems& items);
  ChosenItems GetTmpDict(const ItemsByKind& items);
  void AddMeterialItem(ItemType type, int itemID, int count);
  void AddMakeItem(ItemType type, int itemID, int count);

  // Materials for a repair are used in sets. GetRepairNum returns two numbers of sets by these keys: "curWasteGroupNum"
  // sets repair the building completely, and the player can pay for "realCanUseNum" sets.
  static constexpr const char *kSetsNeeded = "curWasteGroupNum", *kSetsAffordable = "realCanUseNum";
  int GetRepairHp(int buildingLvID, int index);
  std::optional<Dictionary<std::string, int>> GetRepairNum(const BuildingNet& building);
  int GetCanRepairMaxHP(const BuildingNet& building);
  int GetRepairFuel(const BuildingNet& building);

  // The returned list is valid until the next call.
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
