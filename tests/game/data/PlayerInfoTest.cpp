// The player's countdowns with the clock sped up, and the model's lifetime.
#include "game/data/player/PlayerInfo.h"

#include "engine/core/Device.h"
#include "game/data/Countdowns.h"
#include "game/data/GameData.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/tables/StaticData.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

class PlayerInfoTest : public WorldTest {
 protected:
  // The countdowns are driven by this timer object, so it has to be in the world before a test
  // lets time pass.
  PlayerInfoTest() { Object::Create("Timer").Add<CenterTimer>(); }
};

TEST_F(PlayerInfoTest, TheDayClockTicksThroughAWholeDayOnAFastClock) {
  PlayerInfo& player = model::Player();
  RunSeconds(5);
  EXPECT_EQ(player.leftTime, 2500) << "it stands still until the server has named the time";

  player.Analysis_Day(JsonObject::Parse(
      R"({"day": {"dayCount": 3, "dayOrNight": 1001, "totalTime": 1800, "leftTime": 1500}, "needFood": "8"})"));
  // The record gives only the total and the rest; the time passed is 1800 - 1500.
  EXPECT_EQ(player.currTime, 300);
  // The server may send a number as text, here "8".
  EXPECT_EQ(player.needFood, 8);
  player.recordTime = true;

  // Four quarters make 1.0, and a tick needs more than that. The fifth frame brings 1.25, which
  // gives one tick and keeps 0.25 for the next.
  RunFrames(4, 0.25);
  EXPECT_EQ(player.currTime, 300) << "exactly one second is not yet above one";
  RunFrames(1, 0.25);
  EXPECT_EQ(player.currTime, 301);
  // Since the quarter is carried over, four frames are now enough for each tick: 301 + 1499 =
  // 1800. A sum reset to zero would need five frames each time and fall behind.
  RunFrames(4 * 1499, 0.25);
  EXPECT_EQ(player.currTime, 1800);
  EXPECT_EQ(player.leftTime, 0);

  // A single frame of nine seconds must yield nine ticks, and the rest of the day may go below
  // zero.
  RunFrames(1, 9);
  EXPECT_EQ(player.leftTime, -9) << "the servers' day goes on while the game stands still";

  Clock::SetTimeScale(0);
  RunSeconds(10);
  EXPECT_EQ(player.leftTime, -9) << "it runs in game time";
}

TEST_F(PlayerInfoTest, RealTimeCountdownsCatchUpAfterAPauseAndStopAtZero) {
  PlayerInfo& player = model::Player();
  player.UpdateStamina({.leftTime = 100});
  player.UpdateSalvationTime({.eventGUID = "relief", .leftTime = 10});
  player.UpdateGasTime(50);
  player.hungerLeftTime = 100;

  // One long frame stands for the pause. It holds 30 whole seconds, so 100 becomes 70 and 50
  // becomes 20, while the 10 stop at 0 and count only 10 as used.
  RunFrames(1, 30.5);
  EXPECT_EQ(player.stamina->leftTime, 70);
  EXPECT_EQ(player.salvationTimeLimit->leftTime, 0);
  EXPECT_EQ(player.salvationTimeLimit->usedTime, 10);
  EXPECT_TRUE(player.isSalvation) << "only the server ends it";
  EXPECT_EQ(player.gasNextTimeLeft, 20);
  EXPECT_EQ(player.hungerLeftTime, 100) << "hunger counts game time, which a pause does not advance";
}

TEST_F(PlayerInfoTest, EndingOneOverdraftLeavesTheOtherRunning) {
  PlayerInfo& player = model::Player();
  player.UpdatePBOverdraft({.eventGUID = "a", .leftTime = 20});
  player.UpdatePBOverdraft({.eventGUID = "b", .leftTime = 20});
  player.SubPBOverdraft("a");
  // The extra half second keeps the test away from the edge where a tick is just due; five ticks
  // turn 20 into 15.
  RunSeconds(5.5);
  EXPECT_EQ(player.pbOverdraft["b"].leftTime, 15);
  // The flag covers both overdrafts, so it may fall only when the last one has been taken away.
  player.SubPBOverdraft("b");
  EXPECT_FALSE(player.isPbOverdraft);
}

TEST_F(PlayerInfoTest, ResourcesChangeOnlyWhereNamedAndABadOneStopsTheRest) {
  PlayerInfo& player = model::Player();
  player.UpdateAssestsData(JsonObject::Parse(R"({"food": 5, "fuel": "7", "pb": 2, "gas": 1.5, "gasbonus": 1})"));
  EXPECT_EQ(player.gasState, PlayerInfo::kGasBonusHeld);
  // The fields are read one after another: food is already 6 when the fraction in water throws,
  // and fuel is not reached, so Energy keeps the 7 of the first record. What was set before the
  // error is not rolled back.
  EXPECT_THROW(player.UpdateAssestsData(JsonObject::Parse(R"({"food": 6, "water": 1.5, "fuel": 9})")), std::exception);
  EXPECT_EQ(player.currAssestsData[IdentityValueType::Food], 6);
  EXPECT_EQ(player.currAssestsData[IdentityValueType::Energy], 7);
  EXPECT_EQ(player.gas, 1.5f);
  // The points reported are added to the configured ones.
  EXPECT_EQ(player.GetAbsolutelyPbPoint(), player.configPbPoint + 2);
}

TEST_F(PlayerInfoTest, ADroppedModelLeavesTheTimerEvenInTheMiddleOfARound) {
  // Attached before the building and the player's model are made, this action drops the model from
  // inside the timer's own round, while other actions are still attached.
  CenterTimer::AttachTimerAction(TimerAction::OneSecondRealtime, [] { GameData::Clear(false); });
  auto building = std::make_shared<BuildingNet>();
  building->UpdateProgress({.buildLeftTime = 10, .processID = 1, .status = BuildingProcessNet::kRunning});
  model::Buildings().AddBuilding(building);
  model::Player().nickName = "Ada";
  const Ref<StaticData> tables = &GameData::Static();

  RunSeconds(3);
  // The test's own pointer keeps the building alive after the model is gone. Its job is running,
  // yet it has lost no second in three rounds.
  EXPECT_EQ(building->FindProgress(1)->buildLeftTime, 10);
  EXPECT_EQ(model::Player().nickName, "");
  // Clear(false) drops the player's model and keeps the tables; Clear(true) below drops these too,
  // which empties the reference.
  EXPECT_TRUE(tables);
  GameData::Clear(true);
  EXPECT_FALSE(tables);
}

TEST_F(PlayerInfoTest, RecordsThatComeAndGoLeaveNothingOnTheTimer) {
  const auto memoryAfter = [](int records) {
    // The TimerActions object is a temporary that ends with the statement, so each action is
    // attached and released at once.
    for (; records > 0; --records) TimerActions().Attach(TimerAction::OneSecond, [] {});
    return Device::AllocatedMemory();
  };
  // The first ten rounds let the containers reach their usual size, so that only real growth is
  // measured afterwards.
  const size_t before = memoryAfter(10);
  // A thousand rounds may add less than 10 KB, about ten bytes each, which is too little for even
  // one small record per round.
  EXPECT_LT(memoryAfter(1000), before + 10 * 1024);
}

}  // namespace
}  // namespace game
