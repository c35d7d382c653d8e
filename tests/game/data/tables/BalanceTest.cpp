// The first ten days on paper: a new account's motel, run by the tables' figures. A failure prints the ledger.
#include <cmath>
#include <set>

#include "engine/assets/Resources.h"
#include "game/Common.h"
#include "game/data/depot/ItemNet.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/rows/AllRows.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

constexpr int kDays = 10;
constexpr int kHoursADay = 24;  // the tower states its output by the hour
constexpr int kLowWater = 40;   // below it, the pump is filled

struct NewAccount {
  struct Stock {
    int food = 0, water = 0, fuel = 0, pb = 0;
    FIELDS(Stock, food, water, fuel, pb)
  };

  Stock resource{};
  std::vector<ItemNet> items{};
  FIELDS(NewAccount, resource, items)
};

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

int Up(float number) {
  return int(std::ceil(number));
}

// A motel that lives on potatoes and on half of its rooms. Where it is tended, its levels follow the intended curve;
// what raising them costs comes from beyond the fence.
class Ledger {
 public:
  struct Day {
    NewAccount::Stock stock{};
    int doorPercent = 0;  // at dawn
  };

  std::vector<Day> Run(bool tended) {
    std::vector<Day> days;
    for (int day = 1; day <= kDays; ++day) {
      if (tended && (day == 3 || day == 7)) Raise();
      Collect();
      if (tended) Mend();
      while (tended && stock_.food < 2 * Supper()) FarmAndCook();
      Night(day);
      days.push_back({stock_, doorHp_ * 100 / Door().HP});
      text += fmt::format("day {:2}: food {:4} water {:4} fuel {:4} PB {:4} door {:3}%\n", day, stock_.food,
                          stock_.water, stock_.fuel, stock_.pb, days.back().doorPercent);
    }
    return days;
  }

  std::string text = "\n";

 private:
  const BuildingLvFix& Level(BuildType type) const {
    return Get<BuildingLvFix>(Get<BuildingFix>(int(type)).BuildingLvID + level_ - 1);
  }

  const BuildingLvFix& Door() const { return Level(BuildType::DefenseDoor); }

  void Raise() {
    doorHp_ += Door().HPPlus;
    ++level_;
  }

  int Supper() const { return int(All<RoleFix>().Size()) * hero_.FoodConsume; }

  void Collect() {
    const BuildingLvFix& tower = Level(BuildType::SignalTower);
    stock_.fuel += Get<TowerFixedData>(tower.BuildingLv).BasicOutput / 100 * kHoursADay;
    const BuildingLvFix& pump = Level(BuildType::WaterPump);
    const int tank = Get<BuildingLvSpecialFix>(pump.BuildingLvID).MaxFuel;
    if (stock_.water < kLowWater) {
      stock_.fuel -= tank;
      stock_.water += tank * pump.ProductSpeed;
    }
    for (const auto& [grade, fee] : All<GuestFeeFix>()) {
      if (fee->hp < doorHp_ * 100 / Door().HP) continue;
      stock_.pb += Get<BuildingLvSpecialFix>(tower.BuildingLvID).RoomCount / 2 * fee->rate * fee->hour;
      break;
    }
  }

  void Buy(ItemType type, int id, int count) {
    for (const auto& [tradeId, trade] : All<ShopItemFix>()) {
      if (ItemType(trade->GetItemType) != type || trade->GetItemID != id) continue;
      stock_.pb -= Up(float(count * trade->YitemCount) / float(trade->GetItemCount));
      return;
    }
    throw std::runtime_error("no shop sells item " + std::to_string(id));
  }

  void Work(const BuildingLvFix& place, int points) {
    const float minutes = float(points) / float(hero_.Wrk * place.ProductSpeed);
    stock_.water -= Up(float(points) * ConfigExtensions::Value<float>(Config::CostWaterRate));
    stock_.fuel -= Up(minutes * float(Get<BuildingFix>(place.BuildingId).FuelConsume));
    stock_.food -= Up(minutes * float(Get<RoleFix>(1001).consumeFoodPoint));
  }

  void Mend() {
    const int kits = Up(float(Door().HP - doorHp_) / float(Door().FixMat1Hp));
    Buy(ItemType(Door().FixMat1Type), Door().FixMat1, kits);
    Work(Door(), kits * Get<Item_50OtherFixData>(Door().FixMat1).WorkPoint);
    doorHp_ = Door().HP;
  }

  // One seed, whose yield is stated in thousandths for each step of its growth.
  void FarmAndCook() {
    const auto& seed = Get<Item_18SeFix>(1001);
    const auto& dish = Get<Item_20CoFoFix>(1001);
    const int dishes =
        seed.FieldBonusAmount / 1000 * Up(float(seed.GrowTime) / float(seed.GrowInterval)) / dish.Mat1Count;
    const int before = stock_.food;
    Buy(ItemType::Seed, seed.itemID, 1);
    Work(Level(BuildType::Cook), dishes * dish.WorkPoint);
    stock_.food += dishes * dish.FoodPlus;
    if (stock_.food <= before) throw std::runtime_error("a harvest feeds nobody");
  }

  // Every monster makes for the door, and hits it until the turret's blasts have killed it.
  void Night(int day) {
    const auto& waves = Get<MonsterWavesFix>(std::min(day, ConfigExtensions::Value<int>(Config::NightMonsterMaxDays)));
    const auto& monster = Get<MonsterLevelFix>(1000 + Level(BuildType::SignalTower).BuildingLv);
    const auto& turret = Get<DefenseGateFix>(Door().BuildingLvID);
    const int lifetime = Up(float(monster.BasicHP * waves.HP / 100) / float(turret.Atk)) * turret.SPD;
    const int blows = Up(float(lifetime) / (float(monster.BasicSPD / 100 * waves.SPD) / 100));
    const int damage = waves.WaveNum * waves.GroupNum * blows * (monster.BasicATK * waves.ATK / 100);
    doorHp_ = std::max(0, doorHp_ - damage / ConfigExtensions::Value<int>(Config::NightDefenseDoorHPMagnification));
    stock_.fuel -= turret.totalConsume;
    stock_.food -= Supper();
  }

  const NewAccount start_ = *engine::Resources::Load<NewAccount>("Services/NewAccount");
  const BioLevelFix& hero_ = Get<BioLevelFix>(1);
  int level_ = 1;
  NewAccount::Stock stock_ = start_.resource;
  int doorHp_ = Door().HP;
};

using Balance = WorldTest;

TEST_F(Balance, ATendedMotelLastsTenDaysAndTheLastNightIsFelt) {
  Ledger ledger;
  const auto days = ledger.Run(true);
  SCOPED_TRACE(ledger.text);
  RecordProperty("ledger", ledger.text);
  for (const auto& [stock, doorPercent] : days) {
    ASSERT_GE(std::min({stock.food, stock.water, stock.fuel, stock.pb}), 0);
    ASSERT_GT(doorPercent, 20) << "the door is broken";
  }
  EXPECT_GE(days.front().doorPercent, 90);
  EXPECT_LE(days.back().doorPercent, 60);
}

TEST_F(Balance, ANeglectedMotelHasTwoDaysOfGraceAndDoesNotLast) {
  Ledger ledger;
  const auto days = ledger.Run(false);
  SCOPED_TRACE(ledger.text);
  EXPECT_GE(days[1].stock.food, 0);
  EXPECT_LT(days[4].stock.food, 0);
  EXPECT_EQ(days[6].doorPercent, 0);
}

TEST_F(Balance, MonstersGoForTheDoorWhereTheTurretIs) {
  const int door = Get<BuildingLvFix>(Get<BuildingFix>(int(BuildType::DefenseDoor)).BuildingLvID).EagerPoint;
  for (const auto& [id, level] : All<BuildingLvFix>())
    EXPECT_TRUE(BuildType(level->BuildingId) == BuildType::DefenseDoor || level->EagerPoint < door) << id;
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

// Some kinds are their own use: they are taken, read, sown, fitted, or bring score or a resource on the way home.
bool IsOfUseByItself(const Item_Fix& item) {
  using enum ItemType;
  constexpr ItemType kUsed[] = {Pills,    DIYPill, CookFood, Seed,      Material_Rubbish, Book,      CD,
                                Resource, Other,   Badage,   ArmEmblen, ArmParts,         TowerCore, EnhanceParts};
  const bool turnsIntoSomething = item.ChangeRule != ItemChangeRule::None && item.ChangeRule != ItemChangeRule::Spoils;
  return turnsIntoSomething || std::ranges::count(kUsed, item.itemType) > 0;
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

  const Supply supply;
  for (const auto& [kind, items] : StaticData::Current().GetItemFixData()) {
    for (const auto& [id, item] : items) {
      EXPECT_TRUE(kind == ItemType::Resource || supply.Has({kind, id})) << item->itemName << " cannot be had";
      EXPECT_TRUE(IsOfUseByItself(*item) || asked.contains({kind, id})) << item->itemName << " is of no use";
    }
  }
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
