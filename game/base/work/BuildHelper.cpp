// The formulas of building work. Keep their mix of float and double, because it decides how results are rounded.
#include "game/base/work/BuildHelper.h"

#include <fmt/ranges.h>

#include "game/Common.h"
#include "game/base/work/BuildCI.h"
#include "game/base/work/BuildingCheck.h"
#include "game/base/work/HeroFacts.h"
#include "game/base/yard/BuildingKind.h"
#include "game/base/yard/Yard.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/buildings/DispelInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/data/tables/rows/Items.h"
#include "game/data/tables/rows/Recipes.h"

namespace game {
namespace {

// RoundUp returns 0 for a division by zero, which comes from an empty list of heroes or a missing table row.
int RoundUp(double value) {
  return std::isfinite(value) ? int(std::clamp<double>(std::ceil(value), INT32_MIN, INT32_MAX)) : 0;
}

float WorkSum(const HeroIds& heroes, EmblemType type) {
  float sum = 0;
  for (const int id : heroes) {
    if (const HeroAttribute* hero = model::Heroes().Find(id))
      sum += rules::PointsAMinute(hero->heroAttributePoint.Get(HeroPROP::WORK_VAL), heroes::EmblemPercent(id, type));
  }
  return sum;
}

template <class Row>
int UnitWork(const ItemInfo& item, bool crushed) {
  const Row* row = StaticData::Current().StaticFix<Row>(item.itemID);
  return !row ? 0 : crushed ? row->CrushPoint : row->WorkPoint;
}

double WorkOf(const ItemInfo& item, bool crushed) {
  const double count = item.itemCount;
  switch (item.itemType) {
    case ItemType::Material_Rubbish:
      return count * UnitWork<Item_14RuFix>(item, crushed);
    case ItemType::RawMaterial:
      return count * UnitWork<Item_16RaMaFix>(item, crushed);
    case ItemType::Components:
      return count * UnitWork<Item_17CoFix>(item, crushed);
    case ItemType::DIYPill:
      return count * UnitWork<Item_22DIYPiFix>(item, crushed);
    case ItemType::CookFood:
      return count * UnitWork<Item_20CoFoFix>(item, false);
    case ItemType::Other:
      return count * UnitWork<Item_50OtherFixData>(item, false);
    default:
      return 0;
  }
}

}  // namespace

HeroIds BuildHelper::GetPersonRoleIdList(const std::vector<std::string>& guids) {
  HOOK(&BuildHelper::GetPersonRoleIdList, guids);
  HeroIds heroes;
  for (const std::string& guid : guids) {
    if (const HeroAttribute* hero = model::Heroes().FindByGUID(guid)) heroes.push_back(hero->heroId);
  }
  return heroes;
}

std::vector<std::string> BuildHelper::GetPersonRoleGUIDList(const HeroIds& heroes) {
  HOOK(&BuildHelper::GetPersonRoleGUIDList, heroes);
  std::vector<std::string> guids;
  for (const int id : heroes) {
    if (const HeroAttribute* hero = model::Heroes().Find(id)) guids.push_back(hero->heroGUID);
  }
  return guids;
}

int BuildHelper::GetPersonNeedTime(const HeroIds& heroes, const WeaponFactoryFixedData& recipe,
                                   const BuildingNet& building) {
  HOOK(script::overload<int(const HeroIds&, const WeaponFactoryFixedData&, const BuildingNet&)>(
           &BuildHelper::GetPersonNeedTime),
       heroes, recipe, building);
  const auto emblem = EnumConversion::BuildTypeToEmblemType(BuildType::WeaponFactory, ArmWeaponType(recipe.ArmType));
  if (emblem == EmblemType::None) return 0;
  const float speed = float(ColumnOf(building.Level(), &BuildingLvFix::ProductSpeed));
  return RoundUp(float(recipe.EquipPoint) / WorkSum(heroes, emblem) * 60 / speed);
}

int BuildHelper::GetPersonNeedTime(BuildFunc action, const BuildingNet& building, const HeroIds& heroes,
                                   const ChosenItems& items) {
  HOOK(script::overload<int(BuildFunc, const BuildingNet&, const HeroIds&, const ChosenItems&)>(
           &BuildHelper::GetPersonNeedTime),
       action, building, heroes, items);
  const double work = WorkSum(heroes, EmblemType::Build_BuildAbility);
  switch (action) {
    case BuildFunc::Build:
      if (const Yard* scene = Yard::Current(); scene && IDExtensions::IsTeachMainBuild(scene->GSID()))
        return scene->sceneData->teachBuildTime;
      return rules::WorkTime(BuildCI::GetMaxHp(building), work);
    case BuildFunc::Repair:
      return BuildingCheck::Instance().GetMakeTime(building, heroes, items, EmblemType::Build_BuildAbility);
    case BuildFunc::LevelUp:
      return rules::WorkTime(ColumnOf(building.Level(), &BuildingLvFix::HPPlus), work);
    case BuildFunc::TakeDown:
      return rules::WorkTime(building.curHp, work);
    case BuildFunc::Make:
      if (building.Kind() == BuildType::WaterPump) return GetWaterPumpLeftTime(building, true);
      if (items.Empty()) return 0;
      return BuildingCheck::Instance().GetMakeTime(
          building, heroes, items, EnumConversion::BuildTypeToEmblemType(building.Kind(), ArmWeaponType::None));
    default:
      return 0;
  }
}

int BuildingCheck::GetMakeTime(const BuildingNet& building, const HeroIds& heroes, const ChosenItems& items,
                               EmblemType emblem) {
  HOOK(&BuildingCheck::GetMakeTime, this, building, heroes, items, emblem);
  double work = 0;
  for (const auto& [number, item] : items) work += WorkOf(item, building.Kind() == BuildType::CrushMachine);
  const BuildingLvFix* level = BuildCI::LevelOf(building);
  return level ? RoundUp(float(work / WorkSum(heroes, emblem) * 60 / level->ProductSpeed)) : 0;
}

int BuildHelper::GetWaterPumpLeftTime(const BuildingNet& building, bool remaining) {
  HOOK(&BuildHelper::GetWaterPumpLeftTime, building, remaining);
  const auto* pump = StaticData::Current().StaticFix<BuildingLvSpecialFix>(building.buildingLvID);
  if (!pump) return 0;
  const DispelNet* tank = remaining ? model::Dispel().allDispel.Find(building.buildingGUID) : nullptr;
  const double fuel = tank ? tank->fuel : pump->MaxFuel;
  return RoundUp(fuel / pump->ProductWaterConsumeFuel) * pump->ProductWaterTimeInterval;
}

int BuildHelper::GetWaterConsume(BuildFunc action, const BuildingNet& building, const ChosenItems& items) {
  HOOK(&BuildHelper::GetWaterConsume, action, building, items);
  double work = 0;
  if (action == BuildFunc::LevelUp || action == BuildFunc::TakeDown) {
    work = ColumnOf(building.Level(), &BuildingLvFix::WorkPoint);
  } else if (action == BuildFunc::Repair || action == BuildFunc::Make) {
    for (const auto& [number, item] : items) work += item.itemType == ItemType::RawMaterial ? 0 : WorkOf(item, false);
  }
  const int saved = action == BuildFunc::Make ? heroes::SavedBy(rules::CraftOf(building.Kind())) : 0;
  return rules::WaterFor(work, StaticData::Current().AllStaticFix<ConfigFix>(), saved);
}

int BuildHelper::GetPersonWaterConsume(const HeroIds& heroes, int time) {
  HOOK(&BuildHelper::GetPersonWaterConsume, heroes, time);
  return 0;
}

int BuildHelper::GetPersonFoodConsume(const HeroIds& heroes, int time) {
  HOOK(&BuildHelper::GetPersonFoodConsume, heroes, time);
  int perMinute = 0;
  for (const int id : heroes) {
    if (const auto* role = StaticData::Current().StaticFix<RoleFix>(id)) perMinute += role->consumeFoodPoint;
  }
  return RoundUp(float(time) * float(perMinute) / 60);
}

int BuildHelper::GetPersonEnergyConsume(const BuildingNet& building, float time) {
  HOOK(&BuildHelper::GetPersonEnergyConsume, building, time);
  const auto* type = StaticData::Current().StaticFix<BuildingFix>(building.buildingID);
  return type ? rules::FuelFor(*type, time) : 0;
}

int BuildHelper::GetMakeCanSelectMaxCount(BuildType type) {
  HOOK(&BuildHelper::GetMakeCanSelectMaxCount, type);
  const Config limit = BuildingKind::Of(type).mostAtOnce;
  return limit == Config{} ? 0 : ConfigExtensions::Value<int>(limit);
}

int BuildHelper::GetSingalTowerHope() {
  HOOK(&BuildHelper::GetSingalTowerHope);
  const auto towers = model::Buildings().GetFinishBuilding(BuildType::SignalTower);
  return towers.empty() ? 0 : ColumnOf(towers.front()->Level(), &BuildingLvFix::Hope);
}

int BuildHelper::GetBuildPoint() {
  HOOK(&BuildHelper::GetBuildPoint);
  const Table<BuildingLvFix>& levels = StaticData::Current().AllStaticFix<BuildingLvFix>();
  int points = 0;
  for (const auto& [guid, building] : model::Buildings().allBuildings) {
    const BuildingLvFix* level = building->IsFinished() ? building->Level() : nullptr;
    if (level) points += rules::BuildPointsOf(*level, levels);
  }
  return points;
}

std::string NamesOf(const std::vector<std::string>& buildings) {
  constexpr TxT kComma{10519};
  std::vector<std::string> names;
  for (const std::string& guid : buildings) {
    const auto building = model::Buildings().Find(guid);
    const auto* type = building ? StaticData::Current().StaticFix<BuildingFix>(building->buildingID) : nullptr;
    if (type && std::ranges::count(names, type->BuildingName) == 0) names.push_back(type->BuildingName);
  }
  return fmt::format("{}", fmt::join(names, TxTExtensions::txt(kComma)));
}

EmblemType EnumConversion::BuildTypeToEmblemType(BuildType type, ArmWeaponType weaponType) {
  HOOK(&EnumConversion::BuildTypeToEmblemType, type, weaponType);
  return rules::CraftOf(type, weaponType);
}

TYPES(BuildHelper, BuildingCheck, EnumConversion);

}  // namespace game
