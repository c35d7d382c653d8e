// Whole stories in the motel, played by keys, by the stick and by what the screen shows.

#include <random>

#include "engine/core/Device.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Daylight.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "tests/support/NightTest.h"
#include "tests/support/PostedMessages.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

using ui::Player;

constexpr Int2 kField{46, 11};  // far from all that stands after ClearTheYard

const BuildingFix& TypeOf(const BuildingNet& building) {
  return *StaticData::Current().StaticFix<BuildingFix>(building.buildingID);
}

// WayOf returns the direction on the ground in which the key leads, as the camera shows it.
Vec3 WayOf(Key key) {
  const Vec3 onScreen{float(key == Key::D) - float(key == Key::A), 0, float(key == Key::W) - float(key == Key::S)};
  return Quat::Euler({0, Camera::Main()->Owner().Rotation().EulerAngles().y, 0}) * onScreen;
}

testing::AssertionResult StandsFreeInTheYard(const Object& figure) {
  const Bounds yard{{21, -0.1f, 30}, {79, 0.4f, 70}};
  const Vec3 feet = figure.Position();
  const auto touched = Physics::OverlapSphere(feet + Vec3::Up() * 0.6f, 0.2f, {.triggers = false, .movers = false});
  if (yard.Contains(feet) && touched.empty()) return testing::AssertionSuccess();
  return testing::AssertionFailure() << fmt::format("the avatar is at {} {} {}, in {} things", feet.x, feet.y, feet.z,
                                                    touched.size());
}

TEST_F(MotelTest, TheAvatarOfANewPlayerStandsAmongTheBuildingsAndHeroes) {
  RunSeconds(1);
  for (const auto& [guid, building] : model::Buildings().allBuildings) EXPECT_TRUE(BuildCell::Of(*building)) << guid;
  EXPECT_EQ(Motel().npcMgr->currActiveNpc.Size(), 4u);
  EXPECT_EQ(world.FindByName("PortalObj")->ChildCount(), 1);
  EXPECT_NEAR(OldMan().Position().y, 0, 0.03);
  EXPECT_EQ(Player::Read("DatCountText"), "1");
  EXPECT_NE(Camera::Main()->cullingMask, 0u);

  const Vec3 onScreen = Camera::Main()->WorldToScreen(OldMan().Position());
  EXPECT_LT(Distance(Vec2{onScreen.x, onScreen.y}, Camera::Main()->PixelRect().Center()), 100);
  EXPECT_TRUE(InStep());
  EXPECT_EQ(TakeErrors(), std::vector<std::string>());
}

TEST_F(MotelTest, KeysWalkTheAvatarAsTheyPointOnTheScreen) {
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
    const Vec3 stopped = OldMan().Position();
    RunSeconds(0.5);
    EXPECT_LT(Distance(OldMan().Position(), stopped), 0.05f) << EnumName(c.key);
  }
}

TEST_F(MotelTest, TwentyMinutesOfRandomKeysLeadNeitherOutOfTheYardNorIntoAnything) {
  std::mt19937 chance(1);
  for (int leg = 0; leg < 150; ++leg) {
    for (const Key key : {Key::W, Key::A, Key::S, Key::D}) Player::Hold(key, chance() % 2);
    for (int look = 0; look < 32; ++look) {
      RunFrames(5, 0.05);
      ASSERT_TRUE(StandsFreeInTheYard(OldMan())) << leg;
    }
  }
}

TEST_F(MotelTest, TheAvatarWalksAroundObstaclesToEveryBuildingAndEachOffersItself) {
  Motel().npcMgr->NpcToSleep();  // the walking grid does not contain the heroes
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

TEST_F(MotelTest, EveryTypeOffersItselfFromAllSides) {
  ClearTheYard();
  int turns = 0;
  for (const auto& [id, type] : StaticData::Current().AllStaticFix<BuildingFix>()) {
    SCOPED_TRACE(type->BuildingName);
    BuildCell& cell = Conjure(BuildType(id), kField, BuildState::Normal, turns++ % 4);
    const Vec3 middle = cell.Owner().Position();
    for (const Key key : {Key::W, Key::A, Key::S, Key::D}) {
      OldMan().SetPosition(middle - WayOf(key) * 7);
      RunSeconds(0.1);
      EXPECT_FALSE(Player::Find("Touch_Btn")) << EnumName(key);
      Player::Hold(key, true);
      EXPECT_TRUE(RunUntil([] { return Player::Find("Touch_Btn") != nullptr; }, 3)) << EnumName(key);
      RunSeconds(1.2);
      Player::Hold(key, false);
      EXPECT_TRUE(StandsFreeInTheYard(OldMan())) << EnumName(key);
    }
    cell.RemoveFromBase();
    EXPECT_TRUE(RunUntil([] { return !Player::Find("Touch_Btn"); }, 1));
  }
  EXPECT_GT(turns, 0);
  EXPECT_EQ(TakeErrors(), std::vector<std::string>());
}

TEST_F(MotelTest, TheAvatarStepsAsideForEveryBuildingThatIsPlacedOverIt) {
  ClearTheYard();
  for (const Int2 place : {kField, Int2{30, 0}}) {  // the second place is at the fence
    for (const auto& [id, type] : StaticData::Current().AllStaticFix<BuildingFix>()) {
      OldMan().SetPosition(Motel().buildMap->GetNodeGrid(place)->nodePosition + Vec3{0.1f, 0, 0.1f});
      RunFrames(3);
      BuildCell& cell = Conjure(BuildType(id), place);
      RunSeconds(0.3);
      EXPECT_TRUE(StandsFreeInTheYard(OldMan())) << type->BuildingName;
      cell.RemoveFromBase();
      RunFrames();
    }
  }
}

TEST_F(NightTest, TheLightFollowsTheServersClockIntoTheNight) {
  const Daylight& light = *world.FindByType<Daylight>();
  const Sky& sky = PerWorld<Lighting>().sky;
  EXPECT_NEAR(light.Hour(), 10, 1);
  EXPECT_GT(sky.sun.strength, 1);
  BeginFight();
  RunSeconds(5, kLongFrame);
  EXPECT_GT(sky.lamps, 0.9f);
  EXPECT_LT(sky.sun.strength, 0.4f);
}

// The loading is spread over frames, so their number is its length at the full frame rate.
TEST_F(MotelTest, EnteringTakesFewerFramesThanOneAndThreeQuarterSeconds) {
  LevelScene::scene()->ToScene(GameSceneID::MainBuild_OffLineMap);
  WaitForScene(GameSceneID::MainBuild_OffLineMap);
  LevelScene::scene()->ToScene(GameSceneID::Main_Motel);
  EXPECT_TRUE(RunUntil([] { return model::Player().loadIsDone; }, 1.75));
}

TEST_F(MotelTest, BuildingsThatNeverArriveEndInANewSignInAfterNineSeconds) {
  LevelScene::scene()->ToScene(GameSceneID::MainBuild_OffLineMap);
  WaitForScene(GameSceneID::MainBuild_OffLineMap);
  model::Buildings().allBuildingsLoaded = false;
  LevelScene::scene()->ToScene(GameSceneID::Main_Motel);
  RunSeconds(9);
  EXPECT_EQ(GameScene::CurrentGSID(), GameSceneID::Main_Motel);
  EXPECT_TRUE(RunUntil([] { return GameScene::CurrentGSID() == GameSceneID::Login; }, 3));
  EXPECT_EQ(TakeErrors().at(0), "waiting-timeout! [all buildings loaded]");
}

TEST_F(MotelTest, AHundredLeavingsAndEnteringsLeaveNothingBehind) {
  const auto leaveAndEnter = [this] {
    OldMan().SetPosition(Doorstep(CellOf(BuildType::WaterPump)));  // leaves in the middle of some actions
    RunSeconds(0.1);
    Player::Press(Key::E);
    MsgCenter::SendMsgEasy(CharacterBuilding::BuildConstruction, int(BuildType::Desk));
    LevelScene::scene()->ToScene(GameSceneID::MainBuild_OffLineMap);
    WaitForScene(GameSceneID::MainBuild_OffLineMap);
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
  const auto memory = [this] {
    // In every 600th frame, the game drops the large pictures that were not seen since the last time.
    RunFrames(1200, 1e-6);
    return Device::AllocatedMemory();
  };
  for (int round = 0; round < 3; ++round) leaveAndEnter();  // fills the caches
  const auto before = census();
  const size_t heap = memory();

  for (int round = 0; round < 100; ++round) leaveAndEnter();
  EXPECT_EQ(census(), before);
  EXPECT_TRUE(PerWorld<Lighting>().fog);
  EXPECT_LT(memory(), heap + 100 * 1024);
  EXPECT_EQ(TakeErrors(), std::vector<std::string>());
}

}  // namespace
}  // namespace game
