/*
 * Sends orders to the motel's buildings as a game would, and checks the codes, the stock and the
 * timers that result. The fixture prepares Ada's account and signs in; then At adds the GUID of a
 * building to a body, and Items writes the usual body with one stack. The tests change the account
 * through Edit, let time pass with SkipTime, and read back with Stored, Owned and BuildingOf.
 * Amounts are compared with what the account held before, so the order of snapshot, request and
 * check matters.
 */
#include "game/data/buildings/BuildingRecords.h"
#include "game/data/rules/BuildingRules.h"
#include "services/motel/Heroes.h"
#include "services/motel/NewAccount.h"
#include "tests/services/ServicesTest.h"

namespace services {
namespace {

class ProductionTest : public ServicesTest {
 protected:
  // The buildings are added before Enter, so the session begins with them in place. They come from
  // the design's records by type, and later tests find them by type through BuildingOf.
  ProductionTest() {
    Edit([](Player& player) {
      for (const BuildType type : {BuildType::BiochemicalTable, BuildType::WeaponFactory, BuildType::MixMachine})
        player.account.buildings.push_back(NewBuilding(player, player.design.Get<game::BuildingFix>(int(type))));
    });
    Enter();
  }

  // The body is parsed before the GUID is added, so it has to be a JSON object, "{}" at the least.
  // A buildingGUID in the body would be overwritten.
  json::object At(BuildType type, const std::string& route, const std::string& body) {
    json::object request = engine::ParseJson(body).as_object();
    request["buildingGUID"] = BuildingOf(type).buildingGUID;
    return Ask("logic." + route, request);
  }

  // The doubled braces are how fmt writes a single one. Negative and enormous counts go through
  // unchanged, which the refusals below rely on.
  static std::string Items(int type, int id, int count) {
    return fmt::format(R"({{"items": [{{"itemType": {}, "itemID": {}, "count": {}}}]}})", type, id, count);
  }
};

TEST_F(ProductionTest, WhatIsRefusedCostsNothing) {
  using enum BuildType;
  // The codes also tell which check speaks. Counts of -1 and INT_MAX are both a BadRequest, so an
  // enormous order is turned away as such and not as NotEnoughItems, which is the answer to four
  // pieces of 1004.
  const std::tuple<BuildType, const char*, std::string, Code> cases[] = {
      {CraftsmanTable, "workHandler.produce", Items(17, 1004, 4), Code::NotEnoughItems},
      {CraftsmanTable, "workHandler.produce", Items(17, 1002, -1), Code::BadRequest},
      {CraftsmanTable, "workHandler.produce", Items(17, 1002, INT_MAX), Code::BadRequest},
      {CraftsmanTable, "workHandler.produce", Items(15, 1002, 1), Code::BadRequest},
      {Cook, "workHandler.produce", Items(17, 1002, 1), Code::NotForThisBuilding},
      {Cook, "workHandler.cook", Items(20, 1004, 1), Code::LevelTooLow},
      {BiochemicalTable, "workHandler.produceDrug", Items(22, 1012, 1), Code::LevelTooLow},
      {CrushMachine, "workHandler.decompose", Items(14, 1001, 5), Code::NotEnoughItems},
      {WeaponFactory, "workHandler.makeWeapon", R"({"weaponID": 1002, "randomQualityID": 1001})", Code::LevelTooLow},
      {WeaponFactory, "workHandler.makeWeapon", R"({"weaponID": 1001, "randomQualityID": 7})", Code::BadRequest},
      {Cook, "itemHandler.del", Items(15, 1001, -5), Code::BadRequest},
      {Cook, "itemHandler.del", Items(23, 1005, 5), Code{13802}},
      {Cook, "itemHandler.tradeRepair", Items(15, 1001, 4), Code::NoSuchBuilding},
      {Cook, "towerHandler.use", R"({"item": {"itemType": 33, "itemID": 1001, "count": 1}})", Code::NotEnoughItems},
      {Cook, "workHandler.addFuel", "{}", Code::NotForThisBuilding},
      {VegetationPool, "plantHandler.add", R"({"seeds": [1001, 1001]})", Code::BadRequest},
      {VegetationPool, "plantHandler.start", "{}", Code{2234}},
      {VegetationPool, "plantHandler.planting", R"({"plants": [{"processID": 17, "itemID": 1001}]})", Code::BadRequest},
      {VegetationPool, "plantHandler.planting",
       R"({"plants": [{"processID": 2, "itemID": 1001}, {"processID": 2, "itemID": 1001}]})", Code{6015}}};
  // One snapshot serves all cases. The whole account is compared after each, so a refusal that
  // changed something fails at its own row, and at the later rows too as long as the change
  // remains.
  const Account before = Stored();
  for (const auto& [building, route, body, code] : cases) {
    EXPECT_EQ(CodeOf(At(building, route, body)), code) << route << body;
    EXPECT_TRUE(Stored() == before) << route << body;
  }
}

TEST_F(ProductionTest, WhatIsTooDamagedIsRepairedBeforeItWorks) {
  Edit([](Player& player) {
    // Mending by the negative of curHp takes away all that a building has: 80 points and -80 leave
    // 0.
    for (Building& building : player.account.buildings) player.Mend(building, -building.curHp);
  });
  // The snapshot follows the damage, or the comparison at the end would find the lost hit points
  // and not what a refused request had changed.
  const Account before = Stored();
  const std::string hero = fmt::format(R"({{"heroGUID": "{}"}})", before.heroes[0].heroGUID);
  const std::tuple<BuildType, const char*, std::string> cases[] = {
      {BuildType::CraftsmanTable, "workHandler.produce", Items(17, 1002, 1)},
      {BuildType::VegetationPool, "plantHandler.add", R"({"seeds": [1001]})"},
      {BuildType::VegetationPool, "plantHandler.planting", R"({"plants": [{"processID": 1, "itemID": 1001}]})"},
      {BuildType::WaterPump, "workHandler.addFuel", "{}"},
      {BuildType::Training, "trainHandler.start", hero}};
  for (const auto& [building, route, body] : cases)
    EXPECT_EQ(CodeOf(At(building, route, body)), Code::TooDamagedToWorkIn) << route;
  EXPECT_TRUE(Stored() == before);
}

// Both buildings are set to work, then damaged through the result of a night. For 100 seconds
// nothing may move; after the repair both must go on by themselves, with no new order.
TEST_F(ProductionTest, ABrokenPumpAndABrokenPlotStandStillUntilTheyAreMended) {
  using enum BuildType;
  // Two repairs of 20 kits each follow, so 40 is just enough.
  Edit([](Player& player) { player.Give({ItemType::Other, game::rules::kRepairKit, 40}); });
  // The work starts five seconds before the day is over, so that it is still under way when the
  // night begins.
  servers->SkipTime(Stored().day.leftTime - 5);
  At(VegetationPool, "plantHandler.add", R"({"seeds": [1001]})");
  At(VegetationPool, "plantHandler.start", "{}");
  At(WaterPump, "workHandler.addFuel", "{}");
  servers->SkipTime(5);
  Ask("logic.nightHandler.startNight");
  // The client reports the hit points that the night has left. With 1 point the buildings still
  // stand, but are too damaged to go on.
  json::array damage;
  for (const BuildType type : {VegetationPool, WaterPump})
    damage.push_back(json::object{{"buildingGUID", BuildingOf(type).buildingGUID}, {"curHp", 1}});
  // Earlier pushes are dropped, so the OnUpdateBuildingProcesses that is found next belongs to the
  // result of the night.
  client->TakePushes();
  Ask("logic.nightHandler.result", {{"buildings", damage}});
  const json::object told = PushNamed(client->TakePushes(), "OnUpdateBuildingProcesses");
  EXPECT_EQ(IntAt(told, "/buildingProcesses/0/status"), game::BuildingProcessNet::kPaused);

  // The timers are copied into a named vector because the iterator that find returns must still
  // point into it when usedTime is read. A timer of the kind "Growing" has to exist, which
  // plantHandler.start has seen to.
  const auto grown = [this] {
    const std::vector<Timer> timers = Stored().timers;
    return std::ranges::find(timers, "Growing", &Timer::kind)->usedTime;
  };
  const int water = Owned(Water(0)), seconds = grown();
  servers->SkipTime(100);
  EXPECT_EQ(Owned(Water(0)), water);
  EXPECT_EQ(grown(), seconds);
  for (const BuildType type : {VegetationPool, WaterPump}) {
    EXPECT_EQ(CodeOf(At(type, "buildHandler.repaire", Items(50, game::rules::kRepairKit, 20))), Code::Ok);
    EXPECT_EQ(BuildingOf(type).status, BuildState::Making);
  }
  // Water is counted anew after the repairs, so that the 30 seconds which follow have to bring
  // some of their own.
  const int afterRepair = Owned(Water(0));
  servers->SkipTime(30);
  EXPECT_GT(Owned(Water(0)), afterRepair);
  EXPECT_GT(grown(), seconds);
}

// The scrap of both kinds is added up, and what is left over counts towards the next trade. First
// 2 * price + 1 pieces give two kits and leave 1; then 2 * price - 1 pieces and that 1 make two
// more and leave 0.
TEST_F(ProductionTest, ScrapIsTradedForKitsOnceAndTheRestIsKeptForTheNext) {
  const int price = design.Value(Config::RepairToolCostMaterialCount);
  Edit([&](Player& player) {
    player.account.buildings.push_back(
        NewBuilding(player, player.design.Get<game::BuildingFix>(int(BuildType::RepairToolShop))));
    // Each trade takes price + 1 or price - 1 of the first material and price of the second, so
    // both need 2 * price in all.
    for (const int material : {1001, 1002}) player.Give({ItemType::Material_Chip, material, 2 * price + 1});
  });
  const ItemInfo kit{ItemType::Other, game::rules::kRepairKit, 1};
  const int before = Owned(kit);
  const auto trade = [&](int one, int other) {
    return IntAt(Ask("logic.itemHandler.tradeRepair", {{"items",
                                                        {{{"itemType", 15}, {"itemID", 1001}, {"count", one}},
                                                         {{"itemType", 15}, {"itemID", 1002}, {"count", other}}}}}),
                 "/progress");
  };
  EXPECT_EQ(trade(price + 1, price), 1);
  EXPECT_EQ(Owned(kit), before + 2);
  EXPECT_EQ(trade(price - 1, price), 0);
  EXPECT_EQ(Owned(kit), before + 4);
}

// The two pieces need 2.5 + 3.5 = 6 water together. Rounding each piece by itself would take 3 + 4
// = 7 if rounded up, or 2 + 3 = 5 if rounded down.
TEST_F(ProductionTest, WaterIsRoundedOnceForTheWholeOrder) {
  const auto reply = At(BuildType::CraftsmanTable, "workHandler.produce", R"({"items": [
      {"itemType": 17, "itemID": 1001, "count": 1}, {"itemType": 17, "itemID": 1003, "count": 1}]})");
  EXPECT_EQ(IntAt(reply, "/resource/water"), 80 - 6) << "two and a half, and three and a half";
  EXPECT_EQ(IntAt(At(BuildType::MixMachine, "workHandler.compose", Items(16, 1002, 3)), "/delta/0/count"), 3);
}

// At level 10 the craft halves what an order takes: 9 wood instead of 18, 3 iron instead of 6. Six
// pieces at 2.5 water make 15, and half of that, 7.5, is charged as 7. The second hero has the
// craft, though the request names no hero.
TEST_F(ProductionTest, AHeroWhoKnowsTheCraftUsesLessMaterialButCrushesAllRubbish) {
  Edit([](Player& player) {
    const int craft = int(game::EmblemType::Build_MakeItem);
    TrainingOf(player, player.account.heroes[1], game::TrainType::EmblemUpdate, craft).level = 10;
  });
  const ItemInfo wood{ItemType::Material_Chip, 1001}, iron{ItemType::Material_Chip, 1002};
  const ItemInfo furniture{ItemType::Material_Rubbish, 1001};
  const int woodBefore = Owned(wood), ironBefore = Owned(iron);
  const auto reply = At(BuildType::CraftsmanTable, "workHandler.produce", Items(17, 1001, 6));
  EXPECT_EQ(woodBefore - Owned(wood), 9) << "of eighteen";
  EXPECT_EQ(ironBefore - Owned(iron), 3) << "of six";
  EXPECT_EQ(IntAt(reply, "/resource/water"), 80 - 7) << "of fifteen";
  // Crushing must take all four pieces that were ordered. If the craft counted here too, some of
  // them would be left.
  At(BuildType::CrushMachine, "workHandler.decompose", Items(14, 1001, 4));
  EXPECT_EQ(Owned(furniture), 0);
}

// Collecting early and collecting twice have codes of their own: 14800 while the plant still
// grows, 2234 once nothing is left there. The 300 seconds pass before the restart, so the ripe
// plant has to come back from what was stored.
TEST_F(ProductionTest, ARipePositionWaitsThroughARestartAndIsCollectedOnce) {
  const auto collect = [this] {
    return At(BuildType::VegetationPool, "plantHandler.collect", R"({"processes": [3]})");
  };
  At(BuildType::VegetationPool, "plantHandler.planting", R"({"plants": [{"processID": 3, "itemID": 1001}]})");
  EXPECT_EQ(CodeOf(collect()), Code{14800});
  servers->SkipTime(300);
  Restart();
  Enter();
  EXPECT_EQ(IntAt(collect(), "/delta/0/count"), 7);
  EXPECT_EQ(CodeOf(collect()), Code{2234});
  EXPECT_EQ(BuildingOf(BuildType::VegetationPool).status, BuildState::Normal);
}

}  // namespace
}  // namespace services
