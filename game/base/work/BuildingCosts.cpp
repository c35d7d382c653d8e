// BuildingCheck's lists: what an action takes and what it gives back.
#include "game/base/work/BuildCI.h"
#include "game/base/work/BuildingCheck.h"
#include "game/data/depot/Stock.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Items.h"
#include "game/data/tables/rows/Loot.h"
#include "game/data/tables/rows/Recipes.h"

namespace game {
namespace {

template <class T>
T SlotAt(const std::array<T, 4>& slots, int index) {
  return index >= 1 && index <= 4 ? slots[index - 1] : T{};
}

template <class Row>
std::vector<ItemInfo> MaterialsOf(int itemID) {
  const Row* row = StaticData::Current().StaticFix<Row>(itemID);
  if (!row) return {};
  const auto slots = row->Materials();
  return {slots.begin(), slots.end()};
}

std::vector<ItemInfo> CrushYieldOf(const ItemInfo& item) {
  const Item_Fix* row = StaticData::Current().FindItem(item.itemType, item.itemID);
  const auto* yield = row ? StaticData::Current().StaticFix<BonusCrushFix>(row->CrushBonusID) : nullptr;
  if (!yield) return {};
  const auto slots = yield->Yield();
  return {slots.begin(), slots.end()};
}

std::vector<ItemInfo> IngredientsAt(BuildType workshop, const ItemInfo& product) {
  switch (workshop) {
    case BuildType::CraftsmanTable:
      return MaterialsOf<Item_17CoFix>(product.itemID);
    case BuildType::MixMachine:
      return MaterialsOf<Item_16RaMaFix>(product.itemID);
    case BuildType::Cook:
      return MaterialsOf<Item_20CoFoFix>(product.itemID);
    case BuildType::CrushMachine:
      return CrushYieldOf(product);
    default:
      return {};
  }
}

}  // namespace

ItemInfo BuildingCheck::GetData_NeedItem(BuildType type, int index) {
  HOOK(&BuildingCheck::GetData_NeedItem, this, type, index);
  const auto* row = StaticData::Current().StaticFix<BuildingFix>(int(type));
  return row ? SlotAt(row->BuildMaterials(), index) : ItemInfo{};
}

ItemInfo BuildingCheck::GetLevelUpData_NeedItem(int buildingLvID, int index) {
  HOOK(&BuildingCheck::GetLevelUpData_NeedItem, this, buildingLvID, index);
  const auto* level = StaticData::Current().StaticFix<BuildingLvFix>(buildingLvID);
  return level ? SlotAt(level->LevelUpMaterials(), index) : ItemInfo{};
}

ChosenItems BuildingCheck::GetNeedMeterial(BuildType type, const ChosenItems& items) {
  HOOK(script::overload<ChosenItems(BuildType, const ChosenItems&)>(&BuildingCheck::GetNeedMeterial), this, type,
       items);
  m_meterialItem.Clear();
  for (const auto& [key, product] : items) AddIngredients(IngredientsAt(type, product), product.itemCount);
  return GetTmpDict(m_meterialItem);
}

ChosenItems BuildingCheck::GetNeedMeterial(BuildType type, const WeaponFactoryFixedData& recipe) {
  HOOK(script::overload<ChosenItems(BuildType, const WeaponFactoryFixedData&)>(&BuildingCheck::GetNeedMeterial), this,
       type, recipe);
  m_meterialItem.Clear();
  if (type == BuildType::WeaponFactory || type == BuildType::CraftsmanTable) AddIngredients(recipe.Materials(), 1);
  return GetTmpDict(m_meterialItem);
}

void BuildingCheck::AddIngredients(std::span<const ItemInfo> slots, int times) {
  for (const ItemInfo& slot : slots)
    if (slot.itemType != ItemType::None && slot.itemID != 0)
      AddMeterialItem(slot.itemType, slot.itemID, slot.itemCount * times);
}

ChosenItems BuildingCheck::GetMakeMeterial(BuildType type, const ChosenItems& items) {
  HOOK(&BuildingCheck::GetMakeMeterial, this, type, items);
  m_makeItem.Clear();
  for (const auto& [key, item] : items) AddMakeItem(item.itemType, item.itemID, item.itemCount);
  return GetTmpDict(m_makeItem);
}

ChosenItems BuildingCheck::GetTmpDict(const ItemsByKind& items) {
  HOOK(&BuildingCheck::GetTmpDict, this, items);
  ChosenItems numbered;
  for (const auto& [type, counts] : items)
    for (const auto& [itemID, count] : counts) numbered.Add(int(numbered.Size()) + 1, ItemInfo{type, itemID, count});
  return numbered;
}

void BuildingCheck::AddMeterialItem(ItemType type, int itemID, int count) {
  HOOK(&BuildingCheck::AddMeterialItem, this, type, itemID, count);
  m_meterialItem[type][itemID] += count;
}

void BuildingCheck::AddMakeItem(ItemType type, int itemID, int count) {
  HOOK(&BuildingCheck::AddMakeItem, this, type, itemID, count);
  m_makeItem[type][itemID] += count;
}

int BuildingCheck::GetRepairHp(int buildingLvID, int index) {
  HOOK(&BuildingCheck::GetRepairHp, this, buildingLvID, index);
  const auto* level = StaticData::Current().StaticFix<BuildingLvFix>(buildingLvID);
  return level ? SlotAt<int>({level->FixMat1Hp, level->FixMat2Hp, level->FixMat3Hp, level->FixMat4Hp}, index) : 0;
}

std::optional<Dictionary<std::string, int>> BuildingCheck::GetRepairNum(const BuildingNet& building) {
  HOOK(&BuildingCheck::GetRepairNum, this, building);
  const BuildingLvFix* level = BuildCI::LevelOf(building);
  if (!level || !IsNeedRepair(building)) return std::nullopt;
  const int needed = rules::SetsToMend(*level, building.curHp);
  int affordable = needed;
  for (const ItemInfo& material : rules::RepairSets(*level, 1))
    if (material.itemType != ItemType::None)
      affordable = std::min(affordable, Stock::Count(material.itemType, material.itemID));
  Dictionary<std::string, int> sets;
  sets.Add(kSetsNeeded, needed);
  sets.Add(kSetsAffordable, affordable);
  return sets;
}

int BuildingCheck::GetCanRepairMaxHP(const BuildingNet& building) {
  HOOK(&BuildingCheck::GetCanRepairMaxHP, this, building);
  const auto sets = GetRepairNum(building);
  const BuildingLvFix* level = BuildCI::LevelOf(building);
  return sets && level ? rules::HitPointsOfASet(*level) * sets->Get(kSetsAffordable) : 0;
}

// A building that burns fuel keeps its fuel in curHp.
int BuildingCheck::GetRepairFuel(const BuildingNet& building) {
  HOOK(&BuildingCheck::GetRepairFuel, this, building);
  constexpr int kFuelItem = 1001;
  const auto* fuel = StaticData::Current().StaticFix<Item_12FuFix>(kFuelItem);
  const auto* tank = StaticData::Current().StaticFix<BuildingLvSpecialFix>(building.buildingLvID);
  if (!fuel || !tank || fuel->RestoreFuel <= 0) return 0;
  const int units = (std::max(0, tank->MaxFuel - building.curHp) + fuel->RestoreFuel - 1) / fuel->RestoreFuel;
  return fuel->RestoreFuel * std::min(units, Stock::Count(IdentityValueType::Energy));
}

// PriceOf is the price of an action that a hero carries out: a level-up, a repair with `items`, or a tearing down.
std::vector<ItemInfo> BuildingCheck::PriceOf(BuildFunc action, const BuildingNet& building, const ChosenItems& items) {
  HOOK(&BuildingCheck::PriceOf, this, action, building, items);
  std::vector<ItemInfo> price = items.Values();
  price.push_back(Stock::Of(IdentityValueType::Water, BuildHelper::GetWaterConsume(action, building, items)));
  const BuildingLvFix* level = action == BuildFunc::LevelUp ? BuildCI::LevelOf(building) : nullptr;
  if (level) std::ranges::copy(level->LevelUpMaterials(), std::back_inserter(price));
  return price;
}

const ItemsByKind& BuildingCheck::GetTakeDownCount(const BuildingNet& building) {
  HOOK(&BuildingCheck::GetTakeDownCount, this, building);
  takeDownMeterialDict.Clear();
  const auto* type = StaticData::Current().StaticFix<BuildingFix>(building.buildingID);
  const BuildingLvFix* level = BuildCI::LevelOf(building);
  if (!type || !level) return takeDownMeterialDict;
  const Table<BuildingLvFix>& levels = StaticData::Current().AllStaticFix<BuildingLvFix>();
  for (const ItemInfo& item : rules::RefundOf(*type, *level, building.curHp, levels))
    AddItem(item.itemType, item.itemID, item.itemCount);
  return takeDownMeterialDict;
}

void BuildingCheck::AddItem(ItemType type, int itemID, int count) {
  HOOK(&BuildingCheck::AddItem, this, type, itemID, count);
  if (type != ItemType::None && itemID != 0) takeDownMeterialDict[type][itemID] += count;
}

void BuildingCheck::AttachPercent(float share) {
  HOOK(&BuildingCheck::AttachPercent, this, share);
  for (auto& [type, counts] : takeDownMeterialDict)
    for (auto& [itemID, count] : counts) count = int(std::ceil(float(count) * share));
}

}  // namespace game
