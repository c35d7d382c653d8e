// Whole stories in the motel, through keys, the stick and what the screen says.
#include <malloc.h>

#include "engine/render/Camera.h"
#include "engine/render/Daylight.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/ui/UIWindows.h"
#include "tests/support/MotelTest.h"
#include "tests/support/PostedMessages.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

using ui::Player;

const BuildingFix& TypeOf(const BuildingNet& building) {
  return *StaticData::Current().StaticFix<BuildingFix>(building.buildingID);
}

// The middle of the front edge of its footprint, a step away from it.
Vec3 Doorstep(const BuildCell& cell) {
  return cell.Owner().Position() + Vec3{0, 0, float(cell.depth.x) - 0.8f};
}

TEST_F(MotelTest, ANewPlayerStandsAmongHisBuildingsAndHeroes) {
  RunSeconds(1);
  for (const auto& [guid, building] : model::Buildings().allBuildings) EXPECT_TRUE(BuildCell::Of(*building)) << guid;
  EXPECT_EQ(Motel().npcMgr->currActiveNpc.Size(), 4u);
  EXPECT_EQ(world.FindByName("PortalObj")->ChildCount(), 1);
  EXPECT_NEAR(OldMan().Position().y, 0, 0.03);
  EXPECT_TRUE(Player::Sees("Day 1"));
  EXPECT_NE(Camera::Main()->cullingMask, 0u);

  const Vec3 onScreen = Camera::Main()->WorldToScreen(OldMan().Position());
  EXPECT_LT(Distance(Vec2{onScreen.x, onScreen.y}, Camera::Main()->PixelRect().Center()), 100);
  EXPECT_EQ(TakeErrors(), std::vector<std::string>());
}

TEST_F(MotelTest, KeysWalkHimAsTheyPointOnTheScreen) {
  const struct {
    Key key, with;
    Vec3 way;
  } cases[] = {{Key::W, Key::W, {0, 0, 1}},
               {Key::A, Key::S, Vec3{-1, 0, -1}.Normalized()},
               {Key::RightArrow, Key::RightArrow, {1, 0, 0}}};
  for (const auto& c : cases) {
    RunSeconds(1);
    const Vec3 from = OldMan().Position();
    for (const Key key : {c.key, c.with}) Player::Hold(key, true);
    RunSeconds(0.6);
    const Vec3 walked = OldMan().Position() - from;
    for (const Key key : {c.key, c.with}) Player::Hold(key, false);
    EXPECT_LT(Angle(walked, Quat::Euler({0, Motel().sceneData->cameraRotation.y, 0}) * c.way), 5) << EnumName(c.key);
    EXPECT_NEAR(walked.Length(), 2.5 * 0.6, 0.15) << EnumName(c.key);
  }
}

TEST_F(MotelTest, NoKeyLeadsOutOfTheYard) {
  const Bounds yard{{21, -0.1f, 30}, {79, 0.5f, 70}};
  for (const Key key : {Key::S, Key::D, Key::W, Key::A, Key::S, Key::D, Key::W}) {
    Player::Hold(key, true);
    EXPECT_FALSE(RunUntil([&] { return !yard.Contains(OldMan().Position()); }, 30)) << EnumName(key);
    Player::Hold(key, false);
  }
}

TEST_F(MotelTest, HeWalksAroundEverythingToEveryBuildingAndEachOffersItself) {
  Motel().npcMgr->NpcToSleep();  // the walking grid does not know who stands about
  for (const auto& [guid, building] : model::Buildings().allBuildings) {
    const BuildCell& cell = *BuildCell::Of(*building);
    const std::string& name = TypeOf(*building).BuildingName;
    ASSERT_TRUE(WalkByStick(Doorstep(cell))) << name;
    OldMan().LookAt(cell.Owner().Position());
    RunSeconds(0.5);
    EXPECT_EQ(Player::Read("txt_Name"), name);
    EXPECT_TRUE(Player::Sees(TypeOf(*building).InteractingDesc)) << name;
    EXPECT_TRUE(Player::Find("Touch_Btn")) << name;
  }
  ASSERT_TRUE(WalkByStick({47.5f, 0, 50.5f}));
  EXPECT_FALSE(Player::Find("Touch_Btn"));
  EXPECT_FALSE(Player::Find("InteractTarget"));
  EXPECT_EQ(TakeErrors(), std::vector<std::string>());
}

TEST_F(MotelTest, TheKeyETakesTheOfferAndOnlyThat) {
  const std::string description = TypeOf(*Building(BuildType::WaterPump)).Desc;
  Player::Press(Key::E);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::MsgTip));
  OldMan().SetPosition(Doorstep(CellOf(BuildType::WaterPump)));
  RunSeconds(0.2);
  Player::Press(Key::E);
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Sees(description));
  Player::Press(Key::Return);
  RunSeconds(0.5);
  EXPECT_FALSE(Player::Sees(description));
}

TEST_F(MotelTest, TheLightFollowsTheServersClockIntoTheNight) {
  const Daylight& light = *world.FindByType<Daylight>();
  EXPECT_NEAR(light.Hour(), 10, 1);
  ASSERT_TRUE(WaitUntil([&] {
    if (model::Player().dayType == DayType::Day) servers->SkipTime(10);
    return model::Player().dayType == DayType::Night;
  }));
  RunSeconds(5);
  EXPECT_GT(PerWorld<Lighting>().sky.lamps, 0.5f);
  EXPECT_TRUE(Player::Sees("Night 1"));
}

// The loading is spread over frames, so their number is its length at the full frame rate.
TEST_F(MotelTest, EnteringTakesFewerFramesThanOneAndThreeQuarterSeconds) {
  LevelScene::scene()->ToScene(GameSceneID::MainMotel_Empty);
  WaitForScene(GameSceneID::MainMotel_Empty);
  LevelScene::scene()->ToScene(GameSceneID::Main_Motel);
  EXPECT_TRUE(RunUntil([] { return model::Player().loadIsDone; }, 1.75));
}

TEST_F(MotelTest, BuildingsThatNeverArriveEndInANewSignInAfterNineSeconds) {
  LevelScene::scene()->ToScene(GameSceneID::MainMotel_Empty);
  WaitForScene(GameSceneID::MainMotel_Empty);
  model::Buildings().allBuildingsLoaded = false;
  LevelScene::scene()->ToScene(GameSceneID::Main_Motel);
  RunSeconds(9);
  EXPECT_EQ(GameScene::CurrentGSID(), GameSceneID::Main_Motel);
  EXPECT_TRUE(RunUntil([] { return GameScene::CurrentGSID() == GameSceneID::Login; }, 3));
  EXPECT_EQ(TakeErrors().at(0), "waiting-timeout! [all buildings loaded]");
}

TEST_F(MotelTest, AHundredLeavingsAndEnteringsLeaveNothingBehind) {
  const auto leaveAndEnter = [this] {
    LevelScene::scene()->ToScene(GameSceneID::MainMotel_Empty);
    WaitForScene(GameSceneID::MainMotel_Empty);
    LevelScene::scene()->ToScene(GameSceneID::Main_Motel);
    WaitForScene(GameSceneID::Main_Motel);
    RunSeconds(2);
  };
  const auto census = [this] {
    Lua("collectgarbage()");
    size_t listeners = 0;
    for (int id = 0; id <= UINT16_MAX; ++id) listeners += Face::facade().ReceiverCount(MsgId(id));
    return std::tuple(world.LivingObjects(), slots.generation.size() - slots.freed.size(), listeners);
  };
  for (int round = 0; round < 3; ++round) leaveAndEnter();  // caches fill
  const auto before = census();
  const size_t heap = mallinfo2().uordblks;

  for (int round = 0; round < 100; ++round) leaveAndEnter();
  EXPECT_EQ(census(), before);
  EXPECT_LT(mallinfo2().uordblks, heap + 100 * 1024);
  EXPECT_EQ(TakeErrors(), std::vector<std::string>());
}

}  // namespace
}  // namespace game
