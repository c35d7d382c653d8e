// The day clock: led by the client, left to itself, and sped up.
#include "tests/services/ServicesTest.h"
#include "services/motel/DayClock.h"

namespace services {
namespace {

using DayTest = ServicesTest;

TEST_F(DayTest, TheClientLeadsThroughANight) {
  Enter();
  const Account evening = Stored();
  const Building door = BuildingOf(BuildType::DefenseDoor), tower = BuildingOf(BuildType::SignalTower);
  EXPECT_EQ(CodeOf(Ask("logic.nightHandler.startNight")), Code::NotNow);
  EXPECT_EQ(CodeOf(Ask("logic.nightHandler.skip")), Code::NotNow);

  servers->SkipTime(evening.day.leftTime);
  const json::object dusk = PushNamed(client->TakePushes(), "OnUpdateDay");
  EXPECT_EQ(IntAt(dusk, "/day/leftTime"), 0);
  EXPECT_EQ(IntAt(dusk, "/day/pause"), 1);
  const json::object night = Ask("logic.nightHandler.startNight", {{"method", 0}});
  EXPECT_EQ(IntAt(night, "/day/dayOrNight"), int(game::DayType::Night));
  EXPECT_EQ(IntAt(night, "/resource/food"), evening.resource.food - IntAt(dusk, "/needFood"));

  const json::array damage{json::object{{"buildingGUID", door.buildingGUID}, {"curHp", 0}},
                           json::object{{"buildingGUID", tower.buildingGUID}, {"curHp", 999'999}}};
  const json::object result = Ask("logic.nightHandler.result", {{"usedFuel", -50}, {"buildings", damage}});
  EXPECT_EQ(IntAt(result, "/nightResult/gateDestroyed"), 1);
  EXPECT_EQ(IntAt(result, "/nightResult/buildings/0/status"), int(BuildState::Broken));
  EXPECT_EQ(IntAt(result, "/nightResult/buildings/1/curHp"), tower.curHp);
  EXPECT_EQ(IntAt(result, "/nightResult/resource/fuel"), evening.resource.fuel);

  for (const int isChange : {1, 0}) {
    const json::object morning = Ask("logic.nightHandler.startDay");
    EXPECT_EQ(IntAt(morning, "/day/dayCount"), 2);
    EXPECT_EQ(IntAt(morning, "/day/isChange"), isChange);
  }
}

TEST_F(DayTest, WithoutFoodTheNightCostsHope) {
  Edit([](Player& player) { player.account.resource.food = 0; });
  Enter();
  const Account evening = Stored();
  servers->SkipTime(evening.day.leftTime);
  EXPECT_EQ(CodeOf(Ask("logic.nightHandler.startNight", {{"method", 2}})), Code::NotEnoughFood);
  EXPECT_LT(IntAt(Ask("logic.nightHandler.startNight"), "/resource/hope"), evening.resource.hope);
}

TEST_F(DayTest, TheClockIsHeldAtDuskAndDawnAndTheNightEndsInSilence) {
  Edit([](Player& player) {
    player.present = true;
    AdvanceDay(player, 100'000);
    AdvanceDay(player, 100'000);
    EXPECT_FALSE(IsNight(player));
    BeginNight(player, Supper::Nothing);
    player.pushes.clear();
    AdvanceDay(player, 100'000);
    AdvanceDay(player, 100'000);
    EXPECT_TRUE(IsNight(player) && player.account.day.pause);
    EXPECT_TRUE(player.pushes.empty());
  });
}

TEST_F(DayTest, TheDayWaitsForAPlayerWhoIsAway) {
  const int left = Stored().day.leftTime;
  Enter();
  servers->SkipTime(7);
  Restart();
  servers->SkipTime(100'000);
  Enter();
  EXPECT_EQ(IntAt(Ask("logic.commHandler.day"), "/leftTime"), left - 7);
}

TEST_F(DayTest, AtSpeedAWeekPassesByItselfInSeconds) {
  Restart(20'000);
  Enter();
  ASSERT_TRUE(WaitUntil([&] { return Stored().day.dayCount > 8; }));
  const json::object day = Ask("logic.commHandler.day");
  EXPECT_EQ(IntAt(day, "/day"), (IntAt(day, "/dayCount") - 1) % 7 + 1);
  EXPECT_THAT(NamesOf(client->TakePushes()), testing::Contains("OnUpdateDay"));
}

}  // namespace
}  // namespace services
