#include "game/data/rules/BuildingRules.h"

#include <algorithm>
#include <climits>
#include <cmath>

namespace game::rules {
namespace {

constexpr auto kCratePercent = Config(100073), kKitPoints = Config(100064);

int RoundUp(double value) {
  return int(std::clamp<double>(std::ceil(value), INT_MIN, INT_MAX));
}

// LevelsBelow returns the levels before this one, from the nearest down. It also ends if the table's chain runs in a
// circle.
std::vector<const BuildingLvFix*> LevelsBelow(const BuildingLvFix& level, const Table<BuildingLvFix>& levels) {
  std::vector<const BuildingLvFix*> below;
  const BuildingLvFix* lower = levels.Get(level.PreBuildingLvID).get();
  for (; lower && below.size() + 1 < levels.Size(); lower = levels.Get(lower->PreBuildingLvID).get())
    below.push_back(lower);
  return below;
}

void AddMaterials(std::vector<ItemInfo>& items, const std::array<ItemInfo, 4>& materials) {
  for (const ItemInfo& more : materials) {
    const auto known = std::find_if(items.begin(), items.end(), [&](const ItemInfo& item) {
      return item.itemType == more.itemType && item.itemID == more.itemID;
    });
    if (known != items.end())
      known->itemCount += more.itemCount;
    else if (more.itemID != 0)
      items.push_back(more);
  }
}

void DropRarest(std::vector<ItemInfo>& items) {
  int fewest = INT_MAX;
  for (const ItemInfo& item : items) fewest = std::min(fewest, item.itemCount);
  std::erase_if(items, [&](const ItemInfo& item) { return item.itemCount == fewest; });
}

}  // namespace

EmblemType CraftOf(BuildType workshop, ArmWeaponType made) {
  switch (workshop) {
    case BuildType::None:
      return EmblemType::Build_BuildAbility;
    case BuildType::CraftsmanTable:
    case BuildType::CrushMachine:
      return EmblemType::Build_MakeItem;
    case BuildType::Training:
      return EmblemType::Build_Treatment;
    case BuildType::Cook:
      return EmblemType::Build_Cook;
    case BuildType::BiochemicalTable:
      return EmblemType::Build_MakeMedicine;
    case BuildType::WeaponFactory:
      if (made == ArmWeaponType::Weapon) return EmblemType::Build_MakeWeapon;
      return made == ArmWeaponType::Defense ? EmblemType::Build_MakeArm : EmblemType::None;
    default:
      return EmblemType::None;
  }
}

Refusal LevelCap(const BuildingLvFix& level, int towerLevel) {
  if (level.NextBuildingLvID == 0) return Refusal::HighestLevel;
  const bool isTower = BuildType(level.BuildingId) == BuildType::SignalTower;
  return isTower || level.BuildingLv < towerLevel ? Refusal::None : Refusal::TowerTooLow;
}

Refusal MayRise(const BuildingLvFix& level, int towerLevel, int buildPoints) {
  if (const Refusal cap = LevelCap(level, towerLevel); cap != Refusal::None) return cap;
  return buildPoints < level.NeedBuildPoint ? Refusal::TooFewBuildPoints : Refusal::None;
}

int WorkTime(double workPoints, double pointsAMinute) {
  return pointsAMinute > 0 ? RoundUp(workPoints / pointsAMinute * 60) : 0;
}

int WaterFor(double workPoints, const Table<ConfigFix>& config, int savedPercent) {
  const float water =
      float(workPoints) * ValueIn<float>(config, Config::CostWaterRate) * float(100 - savedPercent) / 100;
  return RoundUp(water);
}

int FuelFor(const BuildingFix& type, float seconds) {
  return RoundUp(float(type.FuelConsume) * seconds / 60);
}

int BuildPointsOf(const BuildingLvFix& level, const Table<BuildingLvFix>& levels) {
  int points = level.BuildPointPlus;
  for (const BuildingLvFix* lower : LevelsBelow(level, levels)) points += lower->BuildPointPlus;
  return points;
}

int HitPointsFrom(int itemID, int count, const BuildingLvFix& level, const Table<ConfigFix>& config) {
  if (itemID == kRepairKit) return ValueIn(config, kKitPoints, 100) * count;
  return itemID == kRepairCrate ? ValueIn(config, kCratePercent, 20) * count * level.HP / 100 : 0;
}

int HitPointsOfASet(const BuildingLvFix& level) {
  return level.FixMat1Hp + level.FixMat2Hp + level.FixMat3Hp + level.FixMat4Hp;
}

int SetsToMend(const BuildingLvFix& level, int hitPoints) {
  const int perSet = HitPointsOfASet(level);
  return perSet > 0 ? (std::max(0, level.HP - hitPoints) + perSet - 1) / perSet : 0;
}

std::array<ItemInfo, 4> RepairSets(const BuildingLvFix& level, int sets) {
  return {{{ItemType(level.FixMat1Type), level.FixMat1, sets},
           {ItemType(level.FixMat2Type), level.FixMat2, sets},
           {ItemType(level.FixMat3Type), level.FixMat3, sets},
           {ItemType(level.FixMat4Type), level.FixMat4, sets}}};
}

std::vector<ItemInfo> RefundOf(const BuildingFix& type, const BuildingLvFix& level, int hitPoints,
                               const Table<BuildingLvFix>& levels) {
  std::vector<ItemInfo> items;
  AddMaterials(items, type.BuildMaterials());
  if (BuildType(type.BuildingID) == BuildType::RadiationMachine) DropRarest(items);
  for (const BuildingLvFix* lower : LevelsBelow(level, levels)) AddMaterials(items, lower->LevelUpMaterials());

  const float share = float(hitPoints) / float(std::max(1, level.HP));
  for (ItemInfo& item : items) item.itemCount = int(std::ceil(float(item.itemCount) * share));
  return items;
}

}  // namespace game::rules
