// The care of heroes: what each hero may do in a day, and what it brings.
#include "game/data/buildings/BuildingRecords.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/rows/BuildType.h"
#include "services/motel/Heroes.h"
#include "services/motel/NewAccount.h"
#include "tests/services/ServicesTest.h"

namespace services {
namespace {

class CareTest : public ServicesTest {
 protected:
  CareTest() { Enter(); }

  json::object At(BuildType type, int hero, json::object body = {}) {
    body["buildingGUID"] = BuildingOf(type).buildingGUID;
    body["heroGUID"] = Stored().heroes.at(hero).heroGUID;
    return body;
  }

  int Try(const std::string& route, const json::object& body) { return int(CodeOf(Ask("logic." + route, body))); }

  float VitalityOf(int hero) {
    float points = 0;
    Edit([&](Player& player) { points = AttributeOf(player, player.account.heroes.at(hero), game::HeroPROP::ENERGY); });
    return points;
  }
};

constexpr int kGranted = int(Code::Ok);

TEST_F(CareTest, APausedSessionKeepsItsPlaceAndItsTimeAndPaysOnlyAtItsEnd) {
  const json::object first = At(BuildType::Training, 0), second = At(BuildType::Training, 1);
  const float before = VitalityOf(0);
  const int seconds = IntAt(Ask("logic.trainHandler.start", first), "/process/buildLeftTime");
  servers->SkipTime(50);
  EXPECT_NE(Try("trainHandler.start", At(BuildType::TreatMent, 0)), kGranted) << "in two places at once";
  EXPECT_NE(Try("trainHandler.pause", second), kGranted) << "another hero's session";
  EXPECT_EQ(Try("trainHandler.pause", first), kGranted);
  EXPECT_EQ(Try("trainHandler.start", second), 6034) << "another hero is using it";
  EXPECT_EQ(Try("trainHandler.start", first), 12803) << "the hero's own session is not over";

  servers->SkipTime(seconds);
  Restart();
  Enter();
  EXPECT_EQ(VitalityOf(0), before);
  EXPECT_EQ(IntAt(Ask("logic.trainHandler.resume", first), "/process/buildLeftTime"), seconds - 50);
  servers->SkipTime(seconds - 50);
  EXPECT_EQ(VitalityOf(0), before + 1);
  const json::object log = PushNamed(client->TakePushes(), "OnUpdateMessage");
  EXPECT_EQ(log.at("messages").at(0).at("data"), "[1001,1018,100,20,1]") << "what it has brought, in hundredths";
  EXPECT_EQ(Try("trainHandler.start", first), 6032);
  EXPECT_EQ(Try("trainHandler.train", At(BuildType::Training, 0, {{"trainID", 1001}})), 6032);
  EXPECT_EQ(Try("trainHandler.start", second), kGranted);
}

TEST_F(CareTest, ASessionInABrokenBuildingWaitsForTheRepairUnlessItsHeroHasBegunSomethingElse) {
  const json::object atPool = At(BuildType::Training, 0), inTreatment = At(BuildType::TreatMent, 0);
  const json::object repair{{"buildingGUID", atPool.at("buildingGUID")},
                            {"items", json::array{WriteNested(Stack{int(ItemType::Other), 1001, 5})}}};
  const int seconds = IntAt(Ask("logic.trainHandler.start", atPool), "/process/buildLeftTime");
  const auto session = [this] {
    const json::value told = PushNamed(client->TakePushes(), "OnUpdateBuildingProcesses").at("buildingProcesses").at(0);
    return std::pair(IntAt(told.as_object(), "/buildLeftTime"), IntAt(told.as_object(), "/status"));
  };
  const auto breakPool = [this] {
    Edit([](Player& player) {
      Building& pool = *player.FindFinished(BuildType::Training);
      player.Give({ItemType::Other, 1001, 5});
      player.Mend(pool, -pool.curHp);
      player.Report(happened::kBroken, pool);
    });
  };
  const int running = game::BuildingProcessNet::kRunning, paused = game::BuildingProcessNet::kPaused;

  breakPool();
  EXPECT_EQ(session(), std::pair(seconds, paused));
  servers->SkipTime(2 * seconds);
  Restart();
  Enter();
  EXPECT_EQ(Try("buildHandler.repaire", repair), kGranted);
  EXPECT_EQ(session(), std::pair(seconds, running));

  breakPool();
  EXPECT_EQ(Try("trainHandler.start", inTreatment), kGranted);
  EXPECT_EQ(Try("buildHandler.repaire", repair), kGranted);
  EXPECT_EQ(session(), std::pair(seconds, paused)) << "the hero is elsewhere";
  EXPECT_NE(Try("trainHandler.resume", atPool), kGranted);
  servers->SkipTime(seconds);
  breakPool();
  EXPECT_EQ(Try("trainHandler.resume", atPool), int(Code::TooDamagedToWorkIn));
  EXPECT_EQ(Try("buildHandler.repaire", repair), kGranted);
  EXPECT_EQ(Try("trainHandler.resume", atPool), kGranted);
}

TEST_F(CareTest, ATreatmentTellsWhatItHasWashedOffAndWhatElseItHasBrought) {
  Edit([](Player& player) { GrowthOf(player, player.account.heroes.at(0)).radiation = 10; });
  for (const int hero : {0, 1}) {
    const json::object started = Ask("logic.trainHandler.start", At(BuildType::TreatMent, hero));
    servers->SkipTime(IntAt(started, "/process/buildLeftTime"));
  }
  std::vector<std::string> told;
  for (const auto& [name, push] : client->TakePushes()) {
    if (name != "OnUpdateMessage") continue;
    for (const json::value& message : push.at("messages").as_array()) told.emplace_back(message.at("data").as_string());
  }
  EXPECT_EQ(told, (std::vector<std::string>{"[1001,10,1]", "[1001,1023,10,100,1]", "[1002,1023,10,100,1]"}))
      << "there was nothing to wash off the second";
}

TEST_F(CareTest, WhatIsRefusedCostsNeitherGoodsNorTheDaysAllowance) {
  const auto pill = [this](int id) {
    return At(BuildType::TreatMent, 0, {{"item", {{"itemType", 22}, {"itemID", id}, {"count", 1}}}});
  };
  Edit([](Player& player) {
    for (const int id : {1001, 1011, 1012}) player.Give({ItemType::DIYPill, id, 1});
    player.Give({ItemType::Book, 1002, 1});
    player.account.buildings.push_back(NewBuilding(player, player.design.Get<game::BuildingFix>(int(BuildType::Desk))));
  });
  const std::tuple<const char*, json::object, int> refusals[] = {
      {"trainHandler.train", At(BuildType::Training, 0, {{"trainID", 1004}}), 1941},
      {"trainHandler.train", At(BuildType::TreatMent, 0, {{"trainID", 1001}}), int(Code::NotForThisBuilding)},
      {"trainHandler.start", At(BuildType::Cook, 0), int(Code::NotForThisBuilding)},
      {"readHandler.read", At(BuildType::Desk, 0, {{"bookID", 1001}}), int(Code::NotEnoughItems)},
      {"shopHandler.buy", {{"item", {{"itemType", 25}, {"itemID", 1002}, {"count", 1}}}}, 12804},
      {"workHandler.treat", At(BuildType::TreatMent, 0, {{"treatmentID", 1001}}), 1462},
      {"itemHandler.use", pill(1001), 1462},
      {"itemHandler.use", pill(1012), 1941},
      {"emblemHandler.upgrade", At(BuildType::Training, 0, {{"emblemType", 1}}), 12802}};
  const json::value before = WriteNested(Stored().items);
  for (const auto& [route, body, code] : refusals) EXPECT_EQ(Try(route, body), code) << route << " " << body;
  EXPECT_EQ(WriteNested(Stored().items), before);
  EXPECT_EQ(Try("itemHandler.use", pill(1011)), kGranted);
  EXPECT_EQ(Try("trainHandler.train", At(BuildType::Training, 0, {{"trainID", 1001}})), kGranted);
}

TEST_F(CareTest, APausedCourseIsPaidBackWhenItsBuildingIsTornDown) {
  Edit([](Player& player) { GrowthOf(player, player.account.heroes.at(0)).radiation = 50; });
  const std::tuple<BuildType, const char*, json::object> courses[] = {
      {BuildType::Training, "trainHandler.train", {{"trainID", 1001}}},
      {BuildType::TreatMent, "workHandler.treat", {{"treatmentID", 1001}}}};
  const auto stores = [this] { return std::pair(Stored().resource.water, Stored().resource.fuel); };
  for (const auto& [type, route, choice] : courses) {
    const json::object body = At(type, 0, choice);
    int toil = 0;  // the water that tearing down takes
    Edit([&, at = type](Player& player) {
      toil = game::rules::WaterFor(player.LevelOf(*player.FindFinished(at)).WorkPoint,
                                   player.design.All<game::ConfigFix>());
    });
    const auto [water, fuel] = stores();
    ASSERT_EQ(Try(route, body), kGranted);
    EXPECT_NE(stores(), std::pair(water, fuel)) << route;
    servers->SkipTime(10);
    ASSERT_EQ(Try("trainHandler.pause", body), kGranted);
    ASSERT_EQ(Try("buildHandler.tear", body), kGranted);
    EXPECT_EQ(stores(), std::pair(water - toil, fuel)) << route;
  }
}

}  // namespace
}  // namespace services
