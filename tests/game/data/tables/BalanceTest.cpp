// What the tables must offer to the player. Whole months are played in tests/services/campaign.
#include <map>
#include <set>

#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "game/Common.h"
#include "game/data/depot/ItemNet.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/Care.h"
#include "game/data/rules/Gear.h"
#include "game/data/rules/Matches.h"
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

// Throws with the table's name and the key, so a gap in the data fails one test with a readable
// message instead of ending the run on a null pointer.
template <class Row>
const Row& Get(int key) {
  const Row* row = StaticData::Current().StaticFix<Row>(key);
  if (!row) throw std::runtime_error(fmt::format("{} has no row {}", Row::kName, key));
  return *row;
}

using Balance = WorldTest;

constexpr int kFindsOfTheDog = 3000;  // plus the area: rows of loot

TEST_F(Balance, MonstersGoForTheDoorThenForTheTowerAndThenForAnythingButHeaps) {
  // Looks at the row BuildingLvID points to, the first level of the building.
  const auto eagerness = [](BuildType type) {
    return Get<BuildingLvFix>(Get<BuildingFix>(int(type)).BuildingLvID).EagerPoint;
  };
  EXPECT_GT(eagerness(BuildType::DefenseDoor), eagerness(BuildType::SignalTower));
  for (const auto& [id, type] : All<BuildingFix>()) {
    if (BuildType(id) == BuildType::DefenseDoor || BuildType(id) == BuildType::SignalTower) continue;
    EXPECT_LT(eagerness(BuildType(id)), eagerness(BuildType::SignalTower)) << type->BuildingName;
    // Works in both directions: what can be destroyed must attract monsters, and what cannot must
    // have no pull at all.
    EXPECT_EQ(eagerness(BuildType(id)) > 0, type->CanDestory == 1) << type->BuildingName;
  }
}

// The hit points of the door and the fuel are left unset in the first reckoning of each night,
// which makes it the case of the fallen door. Then both are filled in and the same night is
// reckoned again, to show that a whole door with a fuelled turret keeps the yard unharmed.
TEST_F(Balance, WhatAFallenDoorLetsInBreaksTwoBuildingsANightAndIsAMorningsMending) {
  const auto& config = All<ConfigFix>();
  const int kit = ValueIn<int>(config, Config(100064)), kitsADay = 30;
  std::set<std::string> everHurt;
  for (int day = 1; day <= 30; ++day) {
    // The player is assumed to rise one level every six days: day 5 gives level 1, day 6 level 2,
    // and from day 24 on it stays at 5.
    const int level = std::min(5, 1 + day / 6);
    // The levels of a building lie in consecutive rows, so level 3 is the first row plus 2.
    const auto& door = Get<BuildingLvFix>(Get<BuildingFix>(int(BuildType::DefenseDoor)).BuildingLvID + level - 1);
    rules::NightSides sides{.monsters = Get<MonsterLevelFix>(rules::kMonsterLevelRows + level),
                            .waves = Get<MonsterWavesFix>(day),
                            .door = door,
                            .turret = Get<DefenseGateFix>(door.BuildingLvID),
                            .day = day};
    // Buildings that can be destroyed have grown with the player, the others stay at their first
    // row. The door is told apart by the address of its row, since it is already a side of its
    // own.
    for (const auto& [id, type] : All<BuildingFix>())
      if (const auto& row = Get<BuildingLvFix>(type->BuildingLvID + (type->CanDestory ? level - 1 : 0)); &row != &door)
        sides.yard.push_back({type->BuildingName, &row, row.HP});
    const std::vector<rules::YardDamage> damage = rules::ReckonNight(sides, config).yard;
    ASSERT_EQ(damage.size(), 2u) << day;
    int hitPoints = 0;
    for (const rules::YardDamage& hurt : damage) {
      everHurt.insert(hurt.guid);
      hitPoints += hurt.hitPoints;
      const auto& building = *std::ranges::find(sides.yard, hurt.guid, &rules::YardBuilding::guid);
      // Each building hit must need mending and yet still stand: its remaining points are below
      // what counts as sound but above zero.
      EXPECT_FALSE(rules::IsSound(building.hitPoints - hurt.hitPoints, *building.level)) << hurt.guid;
      EXPECT_GT(building.hitPoints, hurt.hitPoints) << hurt.guid << " is destroyed";
    }
    // Points divided by what one kit mends give the kits needed, up to 30 a day and up to 60 at
    // level 5.
    EXPECT_LE(hitPoints / kit, level < 5 ? kitsADay : 2 * kitsADay) << day;
    sides.doorHitPoints = door.HP;
    sides.fuel = sides.turret.totalConsume;
    EXPECT_TRUE(rules::ReckonNight(sides, config).yard.empty()) << day;
  }
  // At least thirteen different buildings have to be hit in the course of the thirty nights.
  EXPECT_GT(everHurt.size(), 12u) << "it is always the same ones";
}

// With the player on watch the door keeps more: tests/game/night plays that.
TEST_F(Balance, ADoorAsHighAsTheTowerKeepsMoreThanHalfOfItselfThroughAnyNightAsleep) {
  const int firstDoor = Get<BuildingFix>(int(BuildType::DefenseDoor)).BuildingLvID;
  // Pairs each night with each level of monsters, also those that a player would hardly meet
  // together, so the rule does not depend on how fast somebody advances.
  for (const auto& [day, waves] : All<MonsterWavesFix>()) {
    for (const auto& [id, monsters] : All<MonsterLevelFix>()) {
      // The door is put on the level of the tower that these monsters belong to.
      const auto& door = Get<BuildingLvFix>(firstDoor + monsters->TowerLevel - 1);
      const auto& turret = Get<DefenseGateFix>(door.BuildingLvID);
      const rules::NightSides sides{*monsters, *waves, door, turret, door.HP, turret.totalConsume};
      // The same night without fuel must cost the door more, otherwise filling the turret would be
      // pointless.
      rules::NightSides withoutFuel = sides;
      withoutFuel.fuel = 0;
      const int lost = rules::ReckonNight(sides, All<ConfigFix>()).doorDamage;
      EXPECT_LT(lost, door.HP / 2) << "night " << day << ", level " << door.BuildingLv;
      EXPECT_GT(rules::ReckonNight(withoutFuel, All<ConfigFix>()).doorDamage, lost) << "night " << day;
    }
  }
}

// Otherwise the player could decide once, on the first of these nights, how to spend all of them.
TEST_F(Balance, FromTheSecondWeekOnNoTwoNightsInARowCostTheSame) {
  // The first night is compared with 0, so it has to cost at least 3 percent by itself.
  int before = 0;
  for (int day = 8; day <= 30; ++day) {
    const int level = day <= 20 ? 4 : 5;
    const auto& door = Get<BuildingLvFix>(Get<BuildingFix>(int(BuildType::DefenseDoor)).BuildingLvID + level - 1);
    const auto& turret = Get<DefenseGateFix>(door.BuildingLvID);
    const rules::NightSides sides{Get<MonsterLevelFix>(rules::kMonsterLevelRows + level),
                                  Get<MonsterWavesFix>(day),
                                  door,
                                  turret,
                                  door.HP,
                                  turret.totalConsume};
    // Measured in whole percent of the door, so that nights on both sides of the step from level 4
    // to 5 can be compared.
    const int percent = rules::ReckonNight(sides, All<ConfigFix>()).doorDamage * 100 / door.HP;
    // The exchange stores tonight's percentage and hands back last night's. After 20 percent, 22
    // would fail and 23 would pass.
    EXPECT_GE(std::abs(percent - std::exchange(before, percent)), 3) << "night " << day;
  }
}

// Supply is what a player with that level of tower and workshops can bring home again and again, and make of it. The
// mixer makes nothing, because it cannot be built.
class Supply {
 public:
  // First collects what can be bought or found, then refines it until nothing new appears. The
  // order matters only for the end: Refine works on what is already there, so the finds have to
  // come before it.
  explicit Supply(int level = 5) : level_(level) {
    for (const auto& [id, trade] : All<ShopItemFix>()) Add({ItemType(trade->GetItemType), trade->GetItemID});
    // Area 2, for example, has its finds in loot row 3002.
    for (const auto& [id, area] : All<MarchAreaFix>()) AddBox(kFindsOfTheDog + id);
    for (const auto& [id, stop] : All<OffLineSceneFix>()) AddPlace(id);
    for (const auto& [id, mission] : All<MarchMissionFix>())
      if (mission->IsOpen && mission->DangerValue <= level) {
        // Some missions lead to a match, whose scene then replaces the one in the mission's own
        // row.
        const MatchPlace* match = FindMatchPlaceOf(id);
        AddPlace(match ? int(match->scene) : mission->SceneID);
      }
    AddFinds<Thing_4PiFix>();
    AddFinds<Thing_1PhFix>();
    // Products can be the material of other products, so one pass is not enough. The old size is
    // compared with the present one, and the loop ends after a pass that added nothing. It must
    // end, because the set only grows and the tables are finite.
    for (size_t known = 0; std::exchange(known, items_.size()) != items_.size();) Refine();
  }

  // Item ID 0 means that a row asks for nothing, so it is always at hand. An empty list of
  // materials is therefore fulfilled too.
  bool Has(const ItemInfo& item) const { return item.itemID == 0 || items_.contains({item.itemType, item.itemID}); }
  bool HasAll(const auto& items) const {
    return std::all_of(items.begin(), items.end(), [&](const ItemInfo& item) { return Has(item); });
  }

 private:
  // Goods that are used up or turned into something else on the way home are no supply, whatever
  // their source.
  void Add(const ItemInfo& item) {
    if (!rules::StaysOnTheRoad(item.itemType, item.itemID)) items_.insert({item.itemType, item.itemID});
  }

  // Rare finds count like certain ones, since the player can go again and again. A row number
  // without loot adds nothing.
  void AddBox(int row) {
    if (const auto* loot = boxes_.Find(row))
      for (const auto* list : {&(*loot)->safeList, &(*loot)->randomList})
        for (const BonusConfigData& entry : *list) Add({entry.type, entry.id});
  }

  // The file is keyed by scene and then by loot row, both as text. How many boxes there are makes
  // no difference here, and a scene without boxes is skipped.
  void AddPlace(int scene) {
    if (const json::value* boxes = places_.as_object().if_contains(std::to_string(scene)))
      for (const auto& [row, count] : boxes->as_object()) AddBox(std::stoi(std::string(row)));
  }

  template <class Thing>
  void AddFinds() {
    // Each thing must point to an existing reward row, as the result is used without a check.
    for (const auto& [id, thing] : All<Thing>())
      for (const auto& entry : StaticData::Current().GetBounsFixData_Items().Get(thing->thingBonusID)->items)
        Add({entry.itemType, entry.itemID});
  }

  // The ID of a recipe's row is also the ID of what it makes. The optional member pointer names
  // the field with the level needed; without it the recipe is open at each level.
  template <class Row>
  void Craft(int Row::*levelOf = nullptr) {
    for (const auto& [id, row] : All<Row>())
      if ((!levelOf || (*row).*levelOf <= level_) && HasAll(row->Materials())) Add({row->itemType, id});
  }

  // Covers crushing, sowing and the recipes. An item is added only if its source is already in the
  // set, and a source that turns up later in the pass is caught by the constructor's next round.
  void Refine() {
    for (const auto& [id, rubbish] : All<Item_14RuFix>())
      for (const ItemInfo& item : Get<BonusCrushFix>(rubbish->CrushBonusID).Yield())
        if (Has({rubbish->itemType, id})) Add(item);
    for (const auto& [id, seed] : All<Item_18SeFix>())
      if (Has({seed->itemType, id})) Add({ItemType(seed->FieldBonusType), seed->FieldBonusID});
    Craft<Item_17CoFix>();
    Craft(&Item_20CoFoFix::needLevel);
    Craft(&Item_22DIYPiFix::NeedBioLevel);
  }

  const Table<BonusConfigFix>& boxes_ = StaticData::Current().GetBonusConfigFixData();
  // Initialised here, like the loot table above it, because the constructor's body already reads
  // both.
  const json::value places_ = ParseJson(Files::ReadText(Files::Package() / "Services/Containers.json").value());
  int level_ = 0;
  std::set<std::pair<ItemType, int>> items_;
};

TEST_F(Balance, WhateverIsAskedForCanBeBroughtHomeBefore) {
  for (int level = 1; level <= 5; ++level) {
    // A new supply for each level, so that materials of a higher level cannot leak into the check
    // of a lower one.
    const Supply supply(level);
    const auto expectSource = [&](const std::string& what, int needed, const auto& materials) {
      // Each row is checked once, at the level it belongs to. A level 3 dish, for example, has to
      // be possible with the supply of level 3 and is passed over in the other four rounds.
      if (needed != level) return;
      for (const ItemInfo& material : materials)
        EXPECT_TRUE(supply.Has(material))
            << what << " at level " << level << " takes " << int(material.itemType) << "-" << material.itemID;
    };
    // New buildings are held to the strictest case, a player at level 1.
    for (const auto& [id, row] : All<BuildingFix>())
      if (row->IsNotNeedBuild == 0) expectSource(row->BuildingName, 1, row->BuildMaterials());
    for (const auto& [id, row] : All<BuildingLvFix>())
      expectSource(row->BuildingLvName, row->BuildingLv, row->LevelUpMaterials());
    for (const auto& [id, row] : All<Item_20CoFoFix>()) expectSource(row->itemName, row->needLevel, row->Materials());
    for (const auto& [id, row] : All<Item_22DIYPiFix>())
      expectSource(row->itemName, row->NeedBioLevel, row->Materials());
    for (const auto& [id, row] : All<WeaponFactoryFixedData>())
      expectSource(row->Name, row->EquipLevel, row->Materials());
    for (const auto& [id, part] : All<CarAdaptFixedData>())
      expectSource(part->name, part->necTowerLevel, std::array{ItemInfo{ItemType(part->itemType), part->itemID}});
    // For these goals it is the pill itself, not its materials, that must be within reach at level
    // 1.
    for (const auto& [id, goal] : All<AchievementFixData>())
      if (goal->counts == "PillTaken")
        expectSource(goal->content, 1, std::array{ItemInfo{ItemType::DIYPill, goal->countsID}});
  }
}

// IsOfUseByItself is true if the player can eat, swallow, sow, read, crush, fit or sell the item. Recipes and prices
// that ask for it do not count.
bool IsOfUseByItself(const Item_Fix& item) {
  // The kinds with a use of their own are settled one by one, and each returns at once. A pill
  // without an effect is thus of no use even if it could be sold; the value at home is asked only
  // for kinds not named here.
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
  // These two get their use from the rules and not from a field in their row, so nothing in the
  // tables would show it.
  constexpr ItemInfo kNamedInTheCode[] = {{ItemType::Other, rules::kRepairKit}, {ItemType::Other, rules::kRepairCrate}};
  const bool isNamed = std::ranges::any_of(kNamedInTheCode, [&](const ItemInfo& known) {
    return known.itemType == item.itemType && known.itemID == item.itemID;
  });
  return isNamed || item.itemType == ItemType::Resource || item.itemType == ItemType::Material_Rubbish ||
         rules::WorthAtHome(item).itemCount > 0;
}

TEST_F(Balance, EveryItemHasASourceAndAUse) {
  // Gathers all that recipes, buildings, the car, arms and missions demand. An item in it has a
  // use even if the player can do nothing with it directly.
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

  // Tickets are in demand only while some mission checks for them, and the rule for scripts below
  // depends on this, so the missions have to be read first.
  constexpr std::pair kTicket{ItemType::Other, 3001};
  for (const auto& [id, mission] : All<MarchMissionFix>())
    if (mission->UseTicketCheck) asked.insert(kTicket);

  // Discs and badges are for scripts only, so no player may get one. The same holds for tickets while no place takes
  // them.
  const auto isForScripts = [&](ItemType kind, int id) {
    return kind == ItemType::CD || kind == ItemType::Badage ||
           (std::pair(kind, id) == kTicket && !asked.contains(kTicket));
  };
  // Rewards are searched directly as well, because the supply takes in only those that belong to
  // the things it looks through.
  for (const auto& [id, reward] : StaticData::Current().GetBounsFixData_Items())
    for (const auto& entry : reward->items) EXPECT_FALSE(isForScripts(entry.itemType, entry.itemID)) << "reward " << id;
  // At the default level 5, the highest, since a source at any level will do here.
  const Supply supply;
  for (const auto& [kind, items] : StaticData::Current().GetItemFixData()) {
    for (const auto& [id, item] : items) {
      if (rules::StaysOnTheRoad(kind, id)) continue;
      // The equality cuts both ways: an ordinary item must have a source, and one for scripts must
      // have none. Resources pass without a source in the supply. The next check does the same for
      // uses.
      EXPECT_EQ(kind == ItemType::Resource || supply.Has({kind, id}), !isForScripts(kind, id)) << item->itemName;
      EXPECT_EQ(IsOfUseByItself(*item) || asked.contains({kind, id}), !isForScripts(kind, id)) << item->itemName;
    }
  }
}

// From their second level on, the weapon works make arms that only a hero of that bio level can carry.
TEST_F(Balance, TheGoalsLeadToTheSerumBeforeTheWeaponWorksAreRaised) {
  // The earliest goal of each sort is sought, so both start at the largest number. If no goal
  // asked for the pill, serum would stay there and the comparison would fail.
  int serum = INT_MAX, works = INT_MAX;
  for (const auto& [id, goal] : All<AchievementFixData>()) {
    if (goal->counts == "PillTaken") serum = std::min(serum, goal->order);
    // A count of 1 is the first level, which needs no serum and is left out.
    if (goal->counts == "Level" && BuildType(goal->countsID) == BuildType::WeaponFactory && goal->achieveCount > 1)
      works = std::min(works, goal->order);
  }
  EXPECT_LT(serum, works);
}

// Goals behind this one stay hidden until it is reached, so it would hide them all afternoon.
TEST_F(Balance, TheGoalOfTheFirstNightComesAfterWhatCanBeDoneBefore) {
  std::map<std::string, int> first;
  // Keeps the lowest place for each deed: try_emplace stores the first one met and returns the
  // stored one afterwards, so places 9 and then 4 leave 4.
  for (const auto& [id, goal] : All<AchievementFixData>())
    first[goal->counts] = std::min(first.try_emplace(goal->counts, goal->order).first->second, goal->order);
  for (const char* deed : {"DogFed", "HiredOut", "CameHome", "Refuelled"}) {
    // Needed before the comparison, because the brackets would add a missing deed with place 0,
    // which would then seem to come first.
    ASSERT_TRUE(first.contains(deed)) << deed;
    EXPECT_LT(first[deed], first["DayBegan"]) << deed;
  }
}

TEST_F(Balance, GoalsThatOnlyWaitHideNoneThatCanBeDone) {
  // The last goal the player can work on has to be known before the waiting ones are compared with
  // it, hence two passes.
  int lastToDo = 0;
  for (const auto& [id, goal] : All<AchievementFixData>())
    if (goal->way != GoalWay::Wait) lastToDo = std::max(lastToDo, goal->order);
  // Goals to wait for that need just one count are exempt; they may stand among the others.
  for (const auto& [id, goal] : All<AchievementFixData>())
    if (goal->way == GoalWay::Wait && goal->achieveCount > 1) {
      EXPECT_GT(goal->order, lastToDo) << goal->desc;
    }
}

// A tower that has outgrown its door makes the nights two or three times as dear.
TEST_F(Balance, AfterEachLevelOfTheTowerTheNextGoalIsTheDoor) {
  std::map<int, int> tower, door;  // the places of the goals for each level
  for (const auto& [id, goal] : All<AchievementFixData>()) {
    // One is added to the tower's place, so that equal maps mean that the door's goal follows
    // directly. If the tower's goal for level 3 is at 10, the door's goal for level 3 has to be at
    // 11.
    if (goal->way == GoalWay::Raise && BuildType(goal->place) == BuildType::SignalTower)
      tower[goal->achieveCount] = goal->order + 1;
    if (goal->way == GoalWay::Raise && BuildType(goal->place) == BuildType::DefenseDoor)
      door[goal->achieveCount] = goal->order;
  }
  EXPECT_EQ(tower.size(), 4u);
  // Fails as well if one of the two has a goal for a level that the other lacks.
  EXPECT_EQ(door, tower);
}

TEST_F(Balance, EveryGoalHasAPlaceToShow) {
  for (const auto& [id, goal] : All<AchievementFixData>()) {
    const bool isElsewhere =
        goal->way == GoalWay::GoOut || goal->way == GoalWay::FeedDog || goal->way == GoalWay::RaiseEmblems;
    const bool isAtABuilding = StaticData::Current().StaticFix<BuildingFix>(goal->place) != nullptr;
    // Adds up the four ways to show a goal. A sum of 0 would leave the player without a hint, and
    // 2 would mean that two places compete.
    EXPECT_EQ(goal->hasPos + (goal->hasUIPos == 1) + isElsewhere + isAtABuilding, 1) << goal->desc;
  }
}

// Arms are ordered one at a time, so a saving that is rounded away would never be noticed.
TEST_F(Balance, TheFirstEmblemForArmsMakesNearlyAllOfThemCheaper) {
  int cheaper = 0;
  const auto& arms = All<WeaponFactoryFixedData>();
  for (const auto& [number, arm] : arms) {
    // The kind of emblem depends on the kind of arm, so each arm is measured only against the
    // emblem that applies to it.
    const EmblemType craft = rules::CraftOf(BuildType::WeaponFactory, ArmWeaponType(arm->ArmType));
    for (const auto& [id, emblem] : All<EmblemFix>()) {
      if (emblem->EmblemType != craft || int(emblem->EmblemLevel) != 1) continue;
      // One material that gets cheaper is enough. A need of 1 cannot shrink if the result is
      // rounded up, so arms made of single pieces would gain nothing.
      cheaper += std::ranges::any_of(arm->Materials(), [saved = emblem->PassiveSkillValue](const ItemInfo& material) {
        return rules::UsedOf(material.itemCount, saved) < material.itemCount;
      });
    }
  }
  // One arm may remain at its full price.
  EXPECT_GE(cheaper, int(arms.Size()) - 1);
}

TEST_F(Balance, EveryLevelOfAWorkshopBringsARecipe) {
  std::set<int> dishes, pills, arms;
  for (const auto& [id, row] : All<Item_20CoFoFix>()) dishes.insert(row->needLevel);
  for (const auto& [id, row] : All<Item_22DIYPiFix>()) pills.insert(row->NeedBioLevel);
  for (const auto& [id, row] : All<WeaponFactoryFixedData>()) arms.insert(row->EquipLevel);
  // Comparing whole sets finds a level without a recipe and also a recipe for a level outside 1 to
  // 5.
  for (const std::set<int>& levels : {dishes, pills, arms}) EXPECT_EQ(levels, (std::set{1, 2, 3, 4, 5}));
}

}  // namespace
}  // namespace game
