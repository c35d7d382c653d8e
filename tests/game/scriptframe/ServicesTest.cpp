// Timers, the pool, effects, the data broadcaster and the file helpers.
#include "engine/core/Files.h"
#include "game/core/DataManager.h"
#include "game/framework/scripted/DataUtils.h"
#include "game/framework/tools/GameUtility.h"
#include "game/scriptframe/BaseEffect.h"
#include "game/scriptframe/GameObjectPool.h"
#include "tests/game/scriptframe/FrameTest.h"

namespace game::scriptframe {
namespace {

class ScriptTimerTest : public FrameTest {
 protected:
  Timer& Started(float delay, bool oneShot, bool useFrame = false, bool unscaled = false) {
    Timer& timer = TimerManager::Instance().GetTimer(
        delay, [this](const Value&) { ++fired; }, {}, oneShot, useFrame, unscaled);
    timer.Start();
    return timer;
  }

  int fired = 0;
};

TEST_F(ScriptTimerTest, AOneShotFiresOnceAndItsObjectServesTheNextRequest) {
  Timer& timer = Started(0.5f, true);
  RunFrames(2, 0.2);
  timer.Pause();
  RunFrames(5, 0.2);
  timer.Resume();
  EXPECT_EQ(fired, 0);
  RunFrames(1, 0.2);
  EXPECT_EQ(fired, 1);

  timer.Start();
  EXPECT_THAT(TakeReports(), ElementsAre(HasSubstr("overed timer")));
  EXPECT_EQ(&Started(9, true), &timer);
}

TEST_F(ScriptTimerTest, ARepeatingTimerCatchesUpOncePerTick) {
  const Timer& timer = Started(0.1f, false);
  RunFrames(1, 0.25);
  EXPECT_EQ(fired, 1);
  EXPECT_NEAR(timer.left, -0.05f, 1e-5f);
  RunFrames(2, 0.001);
  EXPECT_EQ(fired, 2);
}

TEST_F(ScriptTimerTest, OnlyScaledTimersStandStillWithTheGame) {
  Clock::SetTimeScale(0);
  Started(0.01f, true);
  Started(3, false, true);
  Started(0.01f, true, false, true);
  RunFrames(7);
  EXPECT_EQ(fired, 2 + 1);
}

TEST_F(ScriptTimerTest, AFailingCallbackStopsItsTimerAlone) {
  Lua("TimerManager.Instance():GetTimer(0, function(why) error(why) end, 'tired', false, false, false):Start()");
  Started(0, false);
  RunFrames(3);
  EXPECT_EQ(fired, 3);
  EXPECT_THAT(TakeReports(), ElementsAre(HasSubstr("tired")));
}

class ScriptPoolTest : public FrameTest {
 protected:
  static constexpr const char* kSpark = "Test/Spark.prefab";

  ScriptPoolTest() { AddContent("Test/Spark.json", "{}"); }

  void Get(const std::string& path) {
    pool.GetGameObjectAsync(path, [this](Object* go) { got.push_back(go); });
  }
  int Waiting() { return world.FindByName("Cache")->ChildCount(); }

  GameObjectPool& pool = GameObjectPool::Instance();
  std::vector<Object*> got;
};

TEST_F(ScriptPoolTest, CopiesComeAtOnceWhenAtHandAndTheLastInIsFirstOut) {
  Get(kSpark);
  EXPECT_THAT(got, IsEmpty());
  RunFrames(2);
  Get(kSpark);
  ASSERT_EQ(got.size(), 2u);
  for (Object* go : {got[0], got[1], got[1]}) pool.RecycleGameObject(kSpark, go);
  for (int i = 0; i < 3; ++i) Get(kSpark);
  EXPECT_EQ(got[2], got[1]);
  EXPECT_EQ(got[3], got[0]);
  EXPECT_THAT(got[4], testing::Not(testing::AnyOf(got[0], got[1])));
  EXPECT_TRUE(got[2]->IsActive());

  pool.Cleanup(false);
  EXPECT_TRUE(pool.CheckHasCached(kSpark));
  pool.Cleanup(true);
  EXPECT_FALSE(pool.CheckHasCached(kSpark));
}

TEST_F(ScriptPoolTest, WhatCannotBeLoadedIsReportedAndAnsweredWithNone) {
  Get("Test/Missing.prefab");
  RunFrames(2);
  EXPECT_THAT(got, ElementsAre(nullptr));
  EXPECT_THAT(TakeReports(), ElementsAre(HasSubstr("No assetbundle at asset path :Test/Missing.prefab")));
  EXPECT_EQ(pool.TryGetFromCache("Test/Spark.json"), nullptr);
  EXPECT_THAT(TakeReports(), ElementsAre("GameObject must be prefab : Test/Spark.json"));
}

TEST_F(ScriptPoolTest, AnEffectGoesBackOnceAtItsEndOrWhenDeletedEarly) {
  Object& lamp = Object::Create("Lamp");
  const auto config = std::make_shared<EffectConfig::Config>(
      EffectConfig::Config{.EffectPath = kSpark, .IsLoop = false, .LiveTime = 1});
  BaseEffect early;
  early.__init(&lamp, config, [](Object*) { ADD_FAILURE(); });
  early.Delete();
  RunFrames(2);
  EXPECT_EQ(Waiting(), 1);

  BaseEffect effect;
  effect.__init(&lamp, config, nullptr);
  EXPECT_EQ(lamp.ChildCount(), 1);
  RunSeconds(1.1);
  EXPECT_EQ(Waiting(), 1);

  // The timer of the effect's first run is over. It must not end the second run.
  config->IsLoop = true;
  effect.__init(&lamp, config, nullptr);
  RunSeconds(3);
  EXPECT_EQ(lamp.ChildCount(), 1);
}

using ScriptHelpersTest = FrameTest;

TEST_F(ScriptHelpersTest, ABroadcastNeedsTheRightNumberOfArgumentsAndEndsAtAnError) {
  DataManager& data = DataManager::Instance();
  int sum = 0;
  const Callable add = [&](int count) { sum += count; };
  data.AddListener("gas", add);
  Lua("DataManager.Instance():AddListener('gas', function(count) assert(count < 10, 'too much') end)");
  data.AddListener("gas", add);
  data.Broadcast("gas", {1});
  data.Broadcast("gas", {1, 2});
  data.Broadcast("gas", {10});
  data.RemoveListener("gas", add);
  Lua("DataManager.Instance():Broadcast('gas', 3)");
  Lua("DataManager.Instance():AddListener('gas', function() end)");
  data.Broadcast("gas", {4});
  EXPECT_EQ(sum, 2 + 10 + 3 + 4);
  EXPECT_THAT(TakeReports(), ElementsAre(" args error!", HasSubstr("too much"), " args error!"));
}

TEST_F(ScriptHelpersTest, FileHelpersAnswerTruthfullyAndNeverThrow) {
  const std::string folder = Files::Cache() / "notes";
  const std::string first = folder + "/deep/a.TXT";
  const std::string second = folder + "/b.json";
  EXPECT_EQ(GameUtility::SafeReadAllText(first), std::nullopt);
  EXPECT_TRUE(GameUtility::SafeWriteAllLines(first, {"one", "", "two"}));
  EXPECT_TRUE(GameUtility::SafeWriteAllText(second, "old"));
  EXPECT_THAT(*GameUtility::GetSpecifyFilesInFolder(folder, {{".txt"}}, true), ElementsAre(second));
  EXPECT_THAT(*GameUtility::GetSpecifyFilesInFolder(folder, "a.*"), ElementsAre(first));

  EXPECT_FALSE(GameUtility::SafeRenameFile(folder + "/missing", second));
  EXPECT_TRUE(GameUtility::SafeCopyFile(second, second));
  EXPECT_EQ(GameUtility::SafeReadAllText(second), "old");
  EXPECT_TRUE(GameUtility::SafeRenameFile(first, second));
  EXPECT_THAT(*GameUtility::SafeReadAllLines(second), ElementsAre("one", "", "two"));
  EXPECT_THAT(TakeReports(), IsEmpty());

  EXPECT_FALSE(GameUtility::SafeWriteAllText(second + "/below", ""));
  EXPECT_THAT(TakeReports(), ElementsAre(HasSubstr("SafeWriteAllText failed! path = " + second)));
  EXPECT_TRUE(GameUtility::SafeClearDir(folder));
  EXPECT_THAT(GameUtility::GetAllDirsInFolder(folder), IsEmpty());
}

TEST_F(ScriptHelpersTest, AQueryKeepsTheFirstOfEachKey) {
  const auto info = DataUtils::HttpGetInfo("a=1&b=2=x&a=3&c");
  EXPECT_THAT(info->Keys(), ElementsAre("a", "b"));
  EXPECT_THAT(info->Values(), ElementsAre("1", "2"));
}

}  // namespace
}  // namespace game::scriptframe
