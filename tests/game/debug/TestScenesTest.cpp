// The testers' scenes start by themselves, as ./play --scene shows them, and run.
#include <gmock/gmock.h>

#include <set>

#include "engine/scene/Scenes.h"
#include "engine/scene/TypeTable.h"
#include "game/battle/net/RelayLineTest.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/rules/PlayerService.h"
#include "game/bundles/BundleSource.h"
#include "game/data/tables/StaticData.h"
#include "game/debug/buffs/BattleBuffScene.h"
#include "game/debug/rolls/BonusTest.h"
#include "game/debug/scenes/SmallTests.h"
#include "game/debug/scenes/StoryTestScene.h"
#include "game/framework/ui/UIWindows.h"
#include "game/offline/scene/OffLineSceneChoose.h"
#include "tests/support/GameTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

// One fixture serves both kinds of test: the TEST_P case takes its scene from GetParam, while the
// TEST_F cases have no parameter and must name their scene to Open.
class TestScene : public GameTest, public testing::WithParamInterface<const char*> {
 protected:
  // An ASSERT in a helper ends only the helper. If the scene does not load, the failure is
  // recorded and the three seconds are skipped, but the calling test goes on.
  void Open(const char* name) {
    MountShippedBundles();
    ASSERT_TRUE(Scenes::Load(name));
    RunSeconds(3, 0.05);
  }
};

TEST_P(TestScene, RunsWithoutAnError) {
  Open(GetParam());
  KeepShot(GetParam());
}

// The last argument makes the scene's name the end of the test's name, so each entry must be
// unique and made of letters, digits or underscores.
INSTANTIATE_TEST_SUITE_P(TestersTools, TestScene,
                         testing::Values("BonusTest", "BuffTest", "FightTest", "LaunchTest", "LobbyTest", "MoveTest",
                                         "StoryTest", "DriveTest"),
                         [](const auto& info) { return std::string(info.param); });

TEST_F(TestScene, LootIsCountedByItemAndNothingThatIsCertainIsMissing) {
  Open("BonusTest");
  // This refers to the live page, so its lists change with each click; a figure to be compared
  // later has to be copied, as `first` is.
  const auto& page = *world.FindByType<BonusTest>();
  const auto total = [](const std::vector<BonusTestData>& list) {
    int sum = 0;
    for (const BonusTestData& entry : list) sum += entry.num;
    return sum;
  };
  Player::Click("GO");
  ASSERT_EQ(page.safeList.size(), 1u);
  EXPECT_GE(page.safeList[0].num, 100);
  EXPECT_LE(page.safeList[0].num, 200);
  std::set<int> found;
  // Type and id make one key, as type 15 with id 1001 gives 151001. Items stay apart while ids are
  // below 10000, and equal sizes then mean that no item is listed twice.
  for (const BonusTestData& entry : page.randomList) found.insert(int(entry.type) * 10000 + entry.id);
  EXPECT_EQ(page.randomList.size(), found.size());
  EXPECT_GE(found.size(), 3u);
  EXPECT_EQ(Player::Read("Status"), "RandomCount:" + std::to_string(page.random));
  const int first = total(page.randomList);
  KeepShot("BonusTest_rolled");

  Player::Click("GO");
  EXPECT_NE(total(page.randomList), first) << "the stream goes on";
  Player::Click("GO_New");
  EXPECT_EQ(page.baodiList.size(), 1u);
  // No bonus has the id 7. The page must say so and also empty its three lists, or the loot of the
  // click before would look like the answer.
  Player::Type("Bonus", "7");
  Player::Click("GO");
  EXPECT_EQ(Player::Read("Status"), "没有这个奖励Id");
  EXPECT_TRUE(page.safeList.empty() && page.randomList.empty() && page.baodiList.empty());
  Player::Type("Times", "");
  Player::Click("GO");
  EXPECT_THAT(TakeErrors(), testing::ElementsAre("输入不合法"));
}

TEST_F(TestScene, ASignInLeadsStraightToTheLobby) {
  Open("LobbyTest");
  Player::Type("InputUsername", "Ada");
  Player::Click("Login_Dev_c");
  EXPECT_TRUE(WaitUntil([] { return UIWindows::IsVisible(WindowID::Lobby); }));
  RunSeconds(1, 0.1);
  KeepShot("LobbyTest_entered");

  Player::Click("1002_Hero");
  Player::Type("RoomName", "15");
  Player::Type("PlayerCount", "1");
  Player::Click("JoinButton");
  // Instance() is null until the chart exists, so this must be asserted before the next wait
  // dereferences it.
  ASSERT_TRUE(WaitUntil([] { return RelayLineTest::Instance(); }, 60)) << "the match has the testers' figures";
  ASSERT_TRUE(WaitUntil([] { return RelayLineTest::Instance()->datas[0].back().yValue > 0; }));
  KeepShot("LobbyTest_match");
  EXPECT_TRUE(Player::Sees("Lag"));
}

TEST_F(TestScene, KeysWorkAndBreakNothing) {
  for (const char* scene : {"MoveTest", "FightTest", "BuffTest", "StoryTest"}) {
    Open(scene);
    for (const Key key :
         {Key::C, Key::R, Key::F, Key::H, Key::J, Key::P, Key::F1, Key::Keypad1, Key::Keypad2, Key::B}) {
      Player::Press(key);
      RunSeconds(0.3, 0.05);
    }
    EXPECT_THAT(TakeErrors(), testing::IsEmpty()) << scene;
  }
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::WarehousePanel));
}

TEST_F(TestScene, TheStoryTalksAndGoesOn) {
  Open("StoryTest");
  ASSERT_TRUE(RunUntil([] { return Player::Sees("Can you hear me?"); }, 20));
  KeepShot("StoryTest_talk");
  EXPECT_EQ(world.FindByType<StoryTestSceneView>()->questId, 3);
  // The words may be on the screen before the button takes clicks, so that is waited for
  // separately.
  ASSERT_TRUE(RunUntil([] { return Player::CanPress("TouchCheck"); }, 5));
  Player::Click("TouchCheck");
  RunSeconds(1, 0.05);
  EXPECT_GT(world.FindByType<StoryTestSceneView>()->questId, 3);
}

TEST_F(TestScene, KeysForWindowsShowSomething) {
  Open("StoryTest");
  Player::Press(Key::C);
  RunSeconds(1, 0.1);
  EXPECT_TRUE(Player::Sees("Badges"));
  KeepShot("StoryTest_hero");
  Player::Press(Key::C);
  RunSeconds(1, 0.1);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::RoleInfoPanel_NEW));

  Open("MoveTest");
  Player::Press(Key::J);
  RunSeconds(1, 0.1);
  KeepShot("MoveTest_told");
  EXPECT_TRUE(Player::Sees("Window 1142 is known by its number only."));
}

TEST_F(TestScene, NewsOfMonstersIsShownForThreeSeconds) {
  Open("MoveTest");
  auto& news = Object::Create("News").Add<GenerateFinishShowUITest>();
  RunFrames();
  for (const std::string& path : {news.beginPath, news.endPath}) {
    news.LoadShowUI(path, 60);
    // One second in, the news is still up; after 2.5 more, 3.5 in all, it must be gone before the
    // second path is tried.
    RunSeconds(1, 0.1);
    EXPECT_TRUE(Player::Sees("monsters")) << path;
    RunSeconds(2.5, 0.1);
    EXPECT_FALSE(Player::Sees("monsters")) << path;
  }
}

TEST_F(TestScene, TheKeypadCheatsInAMatch) {
  Open("FightTest");
  const auto& players = *GameServices::sharedInstance()->GetService<PlayerService>();
  PlayerEntity& own = *players.mainPlayer;
  const int health = own.truth().currHp.ToInt();
  Player::Press(Key::Keypad8);
  EXPECT_EQ(CountInBag(own, ItemType::Material_Battle, 1002), 1);
  Player::Press(Key::Keypad3);
  EXPECT_GE(own.Value(Prop_PVP::RADIATION).ToInt(), 50);
  EXPECT_LT(own.truth().currHp.ToInt(), health);
  Player::Press(Key::P);
  EXPECT_TRUE(Player::Sees("None")) << "predictions of other players are unknown";
}

TEST_F(TestScene, ADriveHasFiveStops) {
  Open("DriveTest");
  Player::Click("Draw");
  const auto& stops = offline::OffLineSceneChoose::singleton().sceneDataList;
  ASSERT_EQ(stops.size(), 5u);
  // The names on the screen count from one and the lists from zero: MapNode_5 shows stops[4], and
  // DisValue_4 its disList[3].
  EXPECT_EQ(Player::Read("MapNode_5/Name"), stops[4].sceneName);
  EXPECT_EQ(Player::Read("MapNode_5/DisValue_4"), std::to_string(stops[4].disList[3]));
}

TEST_F(TestScene, ABuffTakesBackWhatItAddedUnlessItHeals) {
  Open("BuffTest");
  RoleData& role = *world.FindByType<BattleBuffScene>()->roleData;
  // Queues the buff and calls Update at once, so that its effect can be checked in the next line
  // without running a frame.
  const auto give = [&role](auto* buff, float amount) {
    buff->activeValue = amount;
    role.needAddList.emplace_back(buff);
    role.Update();
  };
  const float attack = role.Value(RoleValueType::Atk);
  give(new AddAtk_BB(&role, 1001), 20);  // for four seconds, in which a second one has no effect
  EXPECT_EQ(role.Value(RoleValueType::Atk), attack + 20);
  give(new AddAtk_BB(&role, 1001), 20);
  EXPECT_EQ(role.Value(RoleValueType::Atk), attack + 20);
  give(new AddHp_BB(&role, 3001), 400);
  // The part of the health under key 3 is read apart and added to the expected 15400, so harm done
  // to the role meanwhile does not upset the comparison.
  const float wounds = role.valueData.Find(RoleValueType::Hp)->GetValueWithKey({3});
  EXPECT_EQ(role.Value(RoleValueType::Hp), 15400 + wounds);
  // Five seconds outlast the four of the attack buff. Attack falls back to its first value, while
  // the health under the healing buff's id, 3001, still counts towards the 15400.
  RunSeconds(5, 0.1);
  EXPECT_TRUE(role.activeList.empty());
  EXPECT_EQ(role.Value(RoleValueType::Atk), attack);
  EXPECT_EQ(role.valueData.Find(RoleValueType::Hp)->GetValueWithKey({0, 1, 3001}), 15400);
}

TEST_F(TestScene, AScriptSaysWhatBuffsDo) {
  Start({.script = (content / "scripts/Testers/FloatBuffs.lua").string()});
  ASSERT_TRUE(WaitUntil([] { return Scenes::ActiveName() == "BuffTest"; }));
  RunSeconds(4, 0.05);
  EXPECT_TRUE(Player::Sees("生效"));
  KeepShot("BuffTest_scripted");
}

TEST_F(TestScene, TheChartShowsTheLastFramesOfFourPlayers) {
  auto& chart = Object::Create("Chart").Add<RelayLineTest>();
  // Player 0 has a true value in all 25 frames, the others only in frame 24. So for player 3 the
  // 0.1 at index 20 is the last frame, and the 0 at index 19 the one before. Players 4 and 5 show
  // that the chart puts up with more players than it is asked about below.
  for (int frame = 0; frame < 25; ++frame)
    for (int player = 0; player < 6; ++player) RelayLineTest::Instance()->AddValue(player, frame == 24 || player == 0);
  EXPECT_FLOAT_EQ(chart.datas[0].front().yValue, 0.1f);
  EXPECT_FLOAT_EQ(chart.datas[3][19].yValue, 0);
  EXPECT_FLOAT_EQ(chart.LineChart->Series()[3][20].y, 0.1f);
  DestroyNow(&chart.Owner());
  // The destroyed chart must clear the shared pointer, or later callers of Instance() would reach
  // a dead object.
  EXPECT_EQ(RelayLineTest::Instance(), nullptr);
}

}  // namespace
}  // namespace game
