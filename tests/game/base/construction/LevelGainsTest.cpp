#include "game/base/work/LevelGains.h"

#include "engine/assets/Resources.h"
#include "engine/core/EnumMembers.h"
#include "engine/core/Files.h"
#include "engine/core/Format.h"
#include "game/Common.h"
#include "game/data/buildings/BuildingNet.h"
#include "game/data/rules/Production.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/Items.h"
#include "game/data/tables/rows/Recipes.h"
#include "services/motel/Feature.h"
#include "services/motel/NewAccount.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

using LevelGainsTest = WorldTest;

// Proof is a motel with plenty of everything, on which only the server's rules act.
class Proof {
 public:
  explicit Proof(BuildType type, int level) {
    services::FoundMotel(player_, "GrownMotel");
    account_.day.dayCount = 1;
    for (services::Building& building : account_.buildings)
      if (building.Is(BuildType::SignalTower)) RaiseTo(building, 5);
    account_.buildings.push_back(services::NewBuilding(player_, design_.Get<BuildingFix>(int(type))));
    guid_ = account_.buildings.back().buildingGUID;
    std::erase_if(account_.buildings,
                  [&](const services::Building& other) { return other.Is(type) && other.buildingGUID != guid_; });
    RaiseTo(Tried(), level);
    for (const ItemType kind : MembersOf<ItemType>())
      for (const int id : {1001, 1002, 1003, 1004, 1005, 1006, 2001, 3001, 4001})
        if (design_.HasItem(int(kind), id)) player_.Give({kind, id, 1000});
    for (const auto& goods : {services::Water(10000), services::Fuel(10000), services::Pb(10000)}) player_.Give(goods);
    rich_ = account_;
  }

  services::Building& Tried() { return *player_.FindBuilding(guid_); }

  services::Answer Ask(const std::string& route, json::object body = {}) {
    body["buildingGUID"] = guid_;
    body["heroGUID"] = account_.heroes.at(0).heroGUID;
    return services::Features::All().routes.at("logic." + route)(player_, body);
  }
  bool Grants(const std::string& route, const json::object& body) {
    const bool granted = Ask(route, body).code == services::Code::Ok;
    StartAnew();
    return granted;
  }
  void StartAnew() { account_ = rich_; }
  void Pass(int seconds) { services::PassTime(player_, seconds); }

  const services::Design& Tables() const { return design_; }
  services::Player& Owner() { return player_; }

 private:
  void RaiseTo(services::Building& building, int level) {
    while (player_.LevelOf(building).BuildingLv < level)
      building.buildingLvID = player_.LevelOf(building).NextBuildingLvID;
    player_.Mend(building, player_.LevelOf(building).HP);
  }

  const Files::Path home_ = Files::MakeTemporaryFolder();
  services::Design design_{Files::Package()};
  services::AccountStore accounts_{home_ / "accounts.jsonl"};
  services::Account account_{.userID = "1", .name = "Ada"}, rich_;
  services::Player player_{account_, design_, accounts_};
  std::string guid_;
};

template <class Row>
int CountGranted(Proof& proof, const std::string& route, ItemType kind) {
  int granted = 0;
  for (const auto& [id, row] : proof.Tables().All<Row>()) {
    const json::object item{{"itemType", int(kind)}, {"itemID", id}, {"count", 1}};
    granted += proof.Grants(route, {{"items", json::array{item}}, {"weaponID", id}, {"randomQualityID", 1001}});
  }
  return granted;
}

// PercentOfTime rounds down, because the server has rounded the time itself up.
int PercentOfTime(Proof& proof, const std::string& route, const json::object& course, int listed) {
  const services::Answer answer = proof.Ask(route, course);
  return 100 * FromJson<int>(json::value(answer.body).at_pointer("/process/buildLeftTime")) / listed;
}

// MeasuredAt returns what the building does at this level, in the unit of its text; none for buildings whose text
// promises no effect.
std::optional<int> MeasuredAt(BuildType type, int level) {
  Proof proof(type, level);
  services::Player& owner = proof.Owner();
  switch (type) {
    case BuildType::WaterPump: {
      const int fuel = owner.Count(services::Fuel(0)), water = owner.Count(services::Water(0));
      proof.Ask("workHandler.addFuel");
      proof.Pass(10000);
      return (owner.Count(services::Water(0)) - water) / (fuel - owner.Count(services::Fuel(0)));
    }
    case BuildType::Cook:
      return CountGranted<Item_20CoFoFix>(proof, "workHandler.cook", ItemType::CookFood);
    case BuildType::BiochemicalTable:
      return CountGranted<Item_22DIYPiFix>(proof, "workHandler.produceDrug", ItemType::DIYPill);
    case BuildType::WeaponFactory:
      return CountGranted<WeaponFactoryFixedData>(proof, "workHandler.makeWeapon", ItemType::None);
    case BuildType::Training:
      return PercentOfTime(proof, "trainHandler.train", {{"trainID", 1001}}, proof.Tables().Get<TrainFix>(1001).Time);
    case BuildType::Desk:
      return PercentOfTime(proof, "readHandler.read", {{"bookID", 1001}},
                           proof.Tables().Get<Item_25BookFix>(1001).Time);
    case BuildType::VegetationPool:
      for (;;) {
        proof.Tried().enhance = 10000;
        if (proof.Ask("buildHandler.enhanceUpgrade").code != services::Code::Ok) return proof.Tried().enhanceLevel;
      }
    case BuildType::Fence:
    case BuildType::DefenseDoor:
      return proof.Tried().curHp;
    default:
      return std::nullopt;
  }
}

TEST_F(LevelGainsTest, EveryLevelBringsAnotherFigure) {
  for (const auto& [id, level] : StaticData::Current().AllStaticFix<BuildingLvFix>()) {
    const auto* next = StaticData::Current().StaticFix<BuildingLvFix>(level->NextBuildingLvID);
    if (!next) continue;
    const std::string words = WhatRisingBrings(*level);
    EXPECT_FALSE(words.empty() || words.find('{') != std::string::npos) << id << words;
    EXPECT_NE(words, WhatRisingBrings(*next)) << id;
  }
}

TEST_F(LevelGainsTest, WhatIsPromisedIsWhatTheServerDoes) {
  std::set<BuildType> tried;
  for (const auto& [id, level] : StaticData::Current().AllStaticFix<BuildingLvFix>()) {
    const BuildType type{level->BuildingId};
    const std::optional<int> now = level->NextBuildingLvID ? MeasuredAt(type, level->BuildingLv) : std::nullopt;
    if (!now) continue;
    tried.insert(type);
    const int then = *MeasuredAt(type, level->BuildingLv + 1);
    EXPECT_TRUE(WhatRisingBrings(*level).starts_with(Format(level->LevelUpIntroduce, *now, then)))
        << level->BuildingLvName << ": " << WhatRisingBrings(*level);
  }
  EXPECT_EQ(tried.size(), 9u);
}

TEST_F(LevelGainsTest, AStrengthenedPumpPromisesWhatItBringsUpItself) {
  constexpr int kGrade = 3, kFuel = 20;
  Proof proof(BuildType::WaterPump, 1);
  proof.Tried().enhanceLevel = kGrade;
  const int water = proof.Owner().Count(services::Water(0));
  proof.Ask("workHandler.addFuel");
  proof.Pass(10000);
  const float now = float(proof.Owner().Count(services::Water(0)) - water) / kFuel;

  BuildingNet pump;
  pump.buildingID = int(BuildType::WaterPump);
  pump.enhanceLevel = kGrade;
  const auto& level = *StaticData::Current().StaticFix<BuildingLvFix>(proof.Tried().buildingLvID);
  EXPECT_NE(WhatRisingBrings(level, &pump).find(Format("instead of {0},", now)), std::string::npos)
      << WhatRisingBrings(level, &pump) << " It is " << now;
}

// An agent's shift is short. If a better workshop does not let the agent finish one more order in it, it earns nothing
// more.
TEST_F(LevelGainsTest, EachLevelOfAWorkshopEarnsItsAgentMore) {
  const auto earns = [](BuildType type, int level, int heroLevel) {
    Proof proof(type, level);
    services::Player& owner = proof.Owner();
    const OemMissionFixed& mission =
        *proof.Tables().Last<OemMissionFixed>([&](const OemMissionFixed& row) { return row.buildingID == int(type); });
    services::Hero& agent = *std::ranges::find(owner.account.heroes, mission.characterID, &services::Hero::heroID);
    agent.level = heroLevel;
    const int pb = owner.Count(services::Pb(0));
    EXPECT_EQ(services::Features::All().routes.at("logic.oemHandler.start")(owner, {{"heroGUID", agent.heroGUID}}).code,
              services::Code::Ok);
    proof.Pass(mission.timeLimit);
    return owner.Count(services::Pb(0)) - pb;
  };
  for (const BuildType type : {BuildType::CraftsmanTable, BuildType::CrushMachine})
    for (int heroLevel = 1; heroLevel <= 5; ++heroLevel)
      for (int level = 1; level < 5; ++level)
        EXPECT_LT(earns(type, level, heroLevel), earns(type, level + 1, heroLevel))
            << EnumName(type) << " " << level << ", agent " << heroLevel;
}

TEST_F(LevelGainsTest, TheTowerPromisesFuelOnlyWhereItDeliversMore) {
  const auto fuelAt = [](int level) {
    return rules::FuelADay(*StaticData::Current().StaticFix<TowerFixedData>(level));
  };
  int promises = 0;
  for (const auto& [id, row] : StaticData::Current().AllStaticFix<BuildingLvFix>()) {
    if (BuildType(row->BuildingId) != BuildType::SignalTower || row->NextBuildingLvID == 0) continue;
    const bool promised = WhatRisingBrings(*row).find("more fuel") != std::string::npos;
    EXPECT_EQ(promised, fuelAt(row->BuildingLv + 1) > fuelAt(row->BuildingLv)) << id;
    promises += promised;
  }
  EXPECT_GT(promises, 0);
}

}  // namespace
}  // namespace game
