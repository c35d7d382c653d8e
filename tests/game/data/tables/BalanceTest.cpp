// What the tables must offer whoever plays by them. Whether a month goes as it should is played in
// tests/services/campaign.
#include <set>

#include "engine/assets/Resources.h"
#include "game/Common.h"
#include "game/data/depot/ItemNet.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/Care.h"
#include "game/data/rules/Gear.h"
#include "game/data/rules/NightRules.h"
#include "game/data/rules/Production.h"
#include "game/data/rules/Worth.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/rows/AllRows.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

template <class Row>
const Table<Row>& All() {
  return StaticData::Current().AllStaticFix<Row>();
}

template <class Row>
const Row& Get(int key) {
  const Row* row = StaticData::Current().StaticFix<Row>(key);
  if (!row) throw std::runtime_error(fmt::format("{} has no row {}", Row::kName, key));
  return *row;
}

using Balance = WorldTest;

// Whoever sleeps loses no other building, so nobody may lose one on watch.
TEST_F(Balance, MonstersGoForTheDoorWhereTheTurretIsAndThenForTheTower) {
  const int door = Get<BuildingLvFix>(Get<BuildingFix>(int(BuildType::DefenseDoor)).BuildingLvID).EagerPoint;
  for (const auto& [id, level] : All<BuildingLvFix>()) {
    if (BuildType(level->BuildingId) == BuildType::DefenseDoor) continue;
    EXPECT_LT(level->EagerPoint, door) << id;
    EXPECT_EQ(level->EagerPoint > 0, BuildType(level->BuildingId) == BuildType::SignalTower) << id;
  }
}

// On watch it keeps more: tests/game/night plays that.
TEST_F(Balance, ADoorAsHighAsTheTowerKeepsMoreThanHalfOfItselfThroughAnyNightAsleep) {
  const int firstDoor = Get<BuildingFix>(int(BuildType::DefenseDoor)).BuildingLvID;
  for (const auto& [day, waves] : All<MonsterWavesFix>()) {
    for (const auto& [id, monsters] : All<MonsterLevelFix>()) {
      const auto& door = Get<BuildingLvFix>(firstDoor + monsters->TowerLevel - 1);
      const auto& turret = Get<DefenseGateFix>(door.BuildingLvID);
      const rules::NightSides sides{*monsters, *waves, door, turret, door.HP, turret.totalConsume};
      rules::NightSides withoutFuel = sides;
      withoutFuel.fuel = 0;
      const int lost = rules::ReckonNight(sides, All<ConfigFix>()).doorDamage;
      EXPECT_LT(lost, door.HP / 2) << "night " << day << ", level " << door.BuildingLv;
      EXPECT_GT(rules::ReckonNight(withoutFuel, All<ConfigFix>()).doorDamage, lost) << "night " << day;
    }
  }
}

// What can be had again and again: from shops and containers, and from whatever can be made of that. The mixer makes
// nothing, for it cannot be built.
class Supply {
 public:
  Supply() {
    for (const auto& [id, trade] : All<ShopItemFix>()) Add({ItemType(trade->GetItemType), trade->GetItemID});
    for (const auto& [id, pool] : StaticData::Current().GetBonusConfigFixData())
      for (const auto* list : {&pool->safeList, &pool->randomList})
        for (const BonusConfigData& entry : *list) Add({entry.type, entry.id});
    AddFinds<Thing_4PiFix>();
    AddFinds<Thing_1PhFix>();
    for (size_t known = 0; std::exchange(known, items_.size()) != items_.size();) Refine();
  }

  bool Has(const ItemInfo& item) const { return item.itemID == 0 || items_.contains({item.itemType, item.itemID}); }
  bool HasAll(const auto& items) const {
    return std::all_of(items.begin(), items.end(), [&](const ItemInfo& item) { return Has(item); });
  }

 private:
  void Add(const ItemInfo& item) { items_.insert({item.itemType, item.itemID}); }

  template <class Thing>
  void AddFinds() {
    for (const auto& [id, thing] : All<Thing>())
      for (const auto& entry : StaticData::Current().GetBounsFixData_Items().Get(thing->thingBonusID)->items)
        Add({entry.itemType, entry.itemID});
  }

  template <class Row>
  void Craft() {
    for (const auto& [id, row] : All<Row>())
      if (HasAll(row->Materials())) Add({row->itemType, id});
  }

  void Refine() {
    for (const auto& [id, rubbish] : All<Item_14RuFix>())
      for (const ItemInfo& item : Get<BonusCrushFix>(rubbish->CrushBonusID).Yield())
        if (Has({rubbish->itemType, id})) Add(item);
    for (const auto& [id, seed] : All<Item_18SeFix>())
      if (Has({seed->itemType, id})) Add({ItemType(seed->FieldBonusType), seed->FieldBonusID});
    Craft<Item_17CoFix>();
    Craft<Item_20CoFoFix>();
    Craft<Item_22DIYPiFix>();
  }

  std::set<std::pair<ItemType, int>> items_;
};

TEST_F(Balance, NothingAsksForAMaterialThatCannotBeHad) {
  const Supply supply;
  for (const auto& [id, row] : All<BuildingFix>())
    EXPECT_TRUE(row->IsNotNeedBuild != 0 || supply.HasAll(row->BuildMaterials())) << row->BuildingName;
  for (const auto& [id, row] : All<BuildingLvFix>())
    EXPECT_TRUE(supply.HasAll(row->LevelUpMaterials())) << "level " << id;
  for (const auto& [id, row] : All<Item_20CoFoFix>()) EXPECT_TRUE(supply.HasAll(row->Materials())) << row->itemName;
  for (const auto& [id, row] : All<Item_22DIYPiFix>()) EXPECT_TRUE(supply.HasAll(row->Materials())) << row->itemName;
  for (const auto& [id, row] : All<WeaponFactoryFixedData>()) EXPECT_TRUE(supply.HasAll(row->Materials())) << row->Name;
}

// What a player can do with it, besides what asks for it: eat, swallow, sow, read, crush, fit or sell it.
bool IsOfUseByItself(const Item_Fix& item) {
  if (const auto* pill = dynamic_cast<const Item_22DIYPiFix*>(&item)) {
    const auto* effect = StaticData::Current().StaticFix<PillEffectFixedData>(pill->EffectID);
    return rules::EffectOf(nullptr, effect) != rules::PillEffect::None;
  }
  if (const auto* dish = dynamic_cast<const Item_20CoFoFix*>(&item)) return dish->FoodPlus > 0;
  if (const auto* seed = dynamic_cast<const Item_18SeFix*>(&item)) return seed->FieldBonusAmount > 0;
  if (const auto* book = dynamic_cast<const Item_25BookFix*>(&item)) return book->AddEnergy > 0;
  if (const auto* core = dynamic_cast<const Item_33TowerCore_FixedData*>(&item)) return core->PowerMin > 0;
  if (const auto* part = dynamic_cast<const Item_31ArmParts_FixedData*>(&item))
    return rules::EffectOfPart(part->armPartsType) != nullptr;
  if (const auto* emblem = dynamic_cast<const Item_30ArmEmblem_FixedData*>(&item))
    return rules::EffectOfSuit(emblem->emblemType) != nullptr;
  constexpr ItemInfo kNamedInTheCode[] = {
      {ItemType::Other, rules::kRepairKit}, {ItemType::Other, rules::kRepairCrate}, {ItemType::Other, 3001}};
  const bool isNamed = std::ranges::any_of(kNamedInTheCode, [&](const ItemInfo& known) {
    return known.itemType == item.itemType && known.itemID == item.itemID;
  });
  return isNamed || item.itemType == ItemType::Resource || item.itemType == ItemType::Material_Rubbish ||
         rules::WorthAtHome(item).itemCount > 0;
}

TEST_F(Balance, EveryItemHasASourceAndAUse) {
  std::set<std::pair<ItemType, int>> asked;
  const auto ask = [&asked](const auto& materials) {
    for (const ItemInfo& material : materials) asked.insert({material.itemType, material.itemID});
  };
  for (const auto& [id, row] : All<BuildingFix>()) ask(row->BuildMaterials());
  for (const auto& [id, row] : All<BuildingLvFix>()) ask(row->LevelUpMaterials());
  for (const auto& [id, row] : All<Item_17CoFix>()) ask(row->Materials());
  for (const auto& [id, row] : All<Item_20CoFoFix>()) ask(row->Materials());
  for (const auto& [id, row] : All<Item_22DIYPiFix>()) ask(row->Materials());
  for (const auto& [id, row] : All<WeaponFactoryFixedData>()) ask(row->Materials());
  for (const auto& [id, row] : All<CarAdaptFixedData>()) asked.insert({ItemType(row->itemType), row->itemID});
  for (const auto& [id, row] : All<ArmEquipFixedData>()) {
    asked.insert({ItemType(row->enhanceItemType), row->enhanceItemID});
    asked.insert({ItemType(row->upgradeItemType), row->upgradeItemID});
  }

  // Only scripts play such a disc or wear such a badge, so nobody may come by one.
  const auto isForScripts = [](ItemType kind) { return kind == ItemType::CD || kind == ItemType::Badage; };
  for (const auto& [id, reward] : StaticData::Current().GetBounsFixData_Items())
    for (const auto& entry : reward->items) EXPECT_FALSE(isForScripts(entry.itemType)) << "reward " << id;
  const Supply supply;
  for (const auto& [kind, items] : StaticData::Current().GetItemFixData()) {
    for (const auto& [id, item] : items) {
      EXPECT_EQ(kind == ItemType::Resource || supply.Has({kind, id}), !isForScripts(kind)) << item->itemName;
      EXPECT_EQ(IsOfUseByItself(*item) || asked.contains({kind, id}), !isForScripts(kind)) << item->itemName;
    }
  }
}

// From its second level on, the works make arms that only a hero of that bio level can carry.
TEST_F(Balance, TheGoalsLeadToTheSerumBeforeTheWeaponWorks) {
  int serum = 0, works = 0;
  for (const auto& [id, goal] : All<AchievementFixData>()) {
    if (goal->counts == "PillTaken") serum = goal->order;
    if (goal->counts == "Level" && BuildType(goal->countsID) == BuildType::WeaponFactory) works = goal->order;
  }
  EXPECT_GT(serum, 0);
  EXPECT_LT(serum, works);
}

// Not every building that a goal is about stands already.
TEST_F(Balance, EveryGoalHasAPlaceToShow) {
  for (const auto& [id, goal] : All<AchievementFixData>()) {
    const auto* building = StaticData::Current().StaticFix<BuildingFix>(goal->place);
    EXPECT_TRUE(goal->hasPos || goal->hasUIPos == 1 || (building && building->IsNotNeedBuild == 1)) << goal->desc;
  }
}

// Arms are ordered one at a time, so a saving that is rounded away is never felt.
TEST_F(Balance, TheFirstEmblemForArmsMakesNearlyAllOfThemCheaper) {
  int cheaper = 0;
  const auto& arms = All<WeaponFactoryFixedData>();
  for (const auto& [number, arm] : arms) {
    const EmblemType craft = rules::CraftOf(BuildType::WeaponFactory, ArmWeaponType(arm->ArmType));
    for (const auto& [id, emblem] : All<EmblemFix>()) {
      if (emblem->EmblemType != craft || int(emblem->EmblemLevel) != 1) continue;
      cheaper += std::ranges::any_of(arm->Materials(), [saved = emblem->PassiveSkillValue](const ItemInfo& material) {
        return rules::UsedOf(material.itemCount, saved) < material.itemCount;
      });
    }
  }
  EXPECT_GE(cheaper, int(arms.Size()) - 1);
}

TEST_F(Balance, EveryLevelOfAWorkshopBringsARecipe) {
  std::set<int> dishes, pills, arms;
  for (const auto& [id, row] : All<Item_20CoFoFix>()) dishes.insert(row->needLevel);
  for (const auto& [id, row] : All<Item_22DIYPiFix>()) pills.insert(row->NeedBioLevel);
  for (const auto& [id, row] : All<WeaponFactoryFixedData>()) arms.insert(row->EquipLevel);
  for (const std::set<int>& levels : {dishes, pills, arms}) EXPECT_EQ(levels, (std::set{1, 2, 3, 4, 5}));
}

}  // namespace
}  // namespace game
