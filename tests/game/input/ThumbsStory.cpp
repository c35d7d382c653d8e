// A day's play on a phone, by fingers alone: a building, a watch, and a fight on the road.
#include <gmock/gmock.h>

#include "engine/core/Device.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/events/EventSystem.h"
#include "game/base/night/SweepingRobots.h"
#include "game/base/yard/BuildSceneMapGaEv.h"
#include "game/core/GlobalConfig.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/ui/UIPanel.h"
#include "game/input/camera/ViewHeading.h"
#include "tests/support/Inspection.h"
#include "tests/support/NightTest.h"
#include "tests/support/StopTest.h"
#include "tests/support/engine/Shots.h"
#include "tests/support/engine/Thumb.h"

namespace game {
namespace {

using ui::Player;
using ui::Thumb;

class ThumbsStory : public NightTest {
 protected:
  ThumbsStory() {
    Quit();
    GlobalConfig::Current().platform = Platform::MOBILE;
    Launch();
    SignIn();
  }

  static const BuildCell& Placing() { return *Ref<BuildCell>(Motel().buildMap->build->currentConstruction); }
};

TEST_F(ThumbsStory, TheLargePrintStaysOnItsPlates) {
  model::Player().propBuild = 100000;
  MsgCenter::SendMsgEasy(UIMainPanel::UpdateBuildAndHope);
  MsgCenter::SendMsgEasy(BuildMessageLog::ShowString, "Goal reached: Quiet, please. Its reward is under Goals.");
  RunSeconds(1);
  KeepShot("large-print");
  for (const WindowID window : {WindowID::MainPanel, WindowID::MessageLogPanel})
    EXPECT_THAT(Inspect(dynamic_cast<UIPanel&>(*UIWindows::Loaded(window)).Owner(), false), testing::IsEmpty());
}

TEST_F(ThumbsStory, ABuildingIsPlacedByHoldingAnArrowAndByDraggingIt) {
  OldMan().SetPosition(Motel().buildMap->GetNodeGrid(kOpenGround)->nodePosition - OldMan().Forward() * 3);
  Thumb::Tap("BaseBuildBtn");
  for (int page = 0; page < 9 && !Player::Sees("Reading desk"); ++page) Thumb::Tap("RightBtn");
  Thumb::Tap("'Reading desk'/BuildBtn");
  RunSeconds(2);
  const Int2 first = Placing().node;
  Thumb thumb;
  thumb.Press("LeftArrow");
  RunSeconds(1);
  thumb.Lift();
  const Int2 second = Placing().node;
  EXPECT_LT(second.x, first.x - 5);
  Thumb::Tap("RightArrow");
  EXPECT_EQ(Placing().node, (second + Int2{1, 0}));
  RunSeconds(2);

  const Vec2 middle = ui::ScreenSize() / 2, aside = middle + Vec2{250, 150};
  thumb.Press(middle);
  thumb.SlideTo(aside);
  KeepShot("thumbs_drag");
  EXPECT_GT(Placing().node.x, second.x + 3);
  EXPECT_GT(Placing().node.y, second.y + 1);
  thumb.SlideTo(middle);
  thumb.Lift();
  EXPECT_EQ(Placing().node, (second + Int2{1, 0})) << "it does not stay under the finger";

  for (int step = 0; step < 10 && !Player::CanPress("Ensure"); ++step) Thumb::Tap("RightArrow");
  Thumb::Tap("Ensure");
  ASSERT_TRUE(WaitUntil([] { return !model::Buildings().GetBuildingsWithType(BuildType::Desk).empty(); }));
  EXPECT_TRUE(InStep());
}

TEST_F(ThumbsStory, ARobotThatIsCancelledDuringAWatchCostsNothing) {
  ReachDusk();
  Thumb::Tap("CostFood");
  AwaitWindow(WindowID::NightDefenceModelPanel);
  Thumb::Tap("StartOKButton");
  Await("a monster", [] { return !Units().monsterUnit.Empty(); });
  const int pb = Owned(IdentityValueType::PB);
  Thumb::Tap("ActiveAttackButton");
  EXPECT_TRUE(Player::Sees("Pick a monster"));
  RunSeconds(0.3);
  KeepShot("thumbs_watch");
  Thumb::Tap("CancelActiveAtkButton");
  const Vec3 chest =
      Camera::Main()->WorldToScreen(Units().monsterUnit.begin()->second->Owner().Position() + Vec3::Up() * 1.5f);
  Thumb thumb;
  thumb.Press({chest.x, chest.y});
  thumb.Lift();
  RunSeconds(1);  // not until the result, because the guests may have paid by then
  EXPECT_FALSE(world.FindByType<SweepingRobotAI>());
  EXPECT_EQ(Owned(IdentityValueType::PB), pb);
  AwaitResult();
  Thumb::Tap("EndOKButton");
  Await("the day", [] { return Units().stage == NightStage::Day; });
  AttendTheMeeting();
  EXPECT_TRUE(InStep());
}

TEST_F(ThumbsStory, TheMotelsWindowOffersNoKeys) {
  MsgCenter::SendMsgEasy(UIHotelProfile::Show);
  RunSeconds(0.5);
  KeepShot("thumbs_motel");
  EXPECT_TRUE(Player::Sees("Credit"));
  EXPECT_FALSE(Player::Sees("Keys"));
}

}  // namespace

namespace offline {
namespace {

using ui::Player;
using ui::Thumb;

using ThumbsStoryOnTheRoad = StopTest;

TEST_F(ThumbsStoryOnTheRoad, OneThumbWalksWhileTheOtherStrikes) {
  GlobalConfig::Current().platform = Platform::MOBILE;
  Enter("PVE024");
  SendAway("warden");
  NPCOfflineView& warden = *People().at(0);
  warden.Numbers().hp = warden.Numbers().maxHp = 1000;
  Hero().Numbers().hp = Hero().Numbers().maxHp = 1000;
  PutHero(warden.Position() - Vec3{3, 0, 0});

  const Vec2 stick = Player::MiddleOf("JoystickBack");
  Thumb left(0), right(1);
  left.Press(stick);
  const auto isNear = [&] {
    const Vec3 way = ViewHeading().Inverse() * (warden.Position() - Hero().Position()).Flat().Normalized() * 100;
    left.SlideTo(stick + Vec2{way.x, way.z});
    return GroundDistance(warden.Position(), Hero().Position()) < 1.2f;
  };
  ASSERT_TRUE(RunUntil(isNear, 10));
  right.Press("FistAtkBtn");
  ASSERT_TRUE(RunUntil([&] { return isNear(), warden.HpRate() < 1; }, 3));
  right.Lift();
  left.Lift();
}

TEST_F(ThumbsStoryOnTheRoad, WhatIsTappedDuringABlowComesAfterIt) {
  GlobalConfig::Current().platform = Platform::MOBILE;
  Enter("PVE021");
  SendAway();
  PutHero(world.FindByType<SearchDoorObj>()->Owner().Position());
  ItemUtil::SetItem(&Hero(), ItemType::Pills, PlayerOffLineMethodCtrl::BandageId(), 1, false);
  Hero().Numbers().stoneNum = 1;
  MsgCenter::SendMsgEasy(PvP_RoleSkillPanel::SetStoneNum, 1);
  RunSeconds(0.5);
  constexpr std::pair<const char*, Behaviour> kButtons[] = {{"OpenDoorBtn", Behaviour::OpenDoor},
                                                            {"Mobile_Badage", Behaviour::Treat},
                                                            {"BrickBtn", Behaviour::Throw},
                                                            {"BackOriginPosBtn", Behaviour::Move}};
  for (const auto& [button, wanted] : kButtons) {
    Thumb::Tap("FistAtkBtn");
    ASSERT_EQ(Hero().Doing(), Behaviour::Atk_Normal) << button;
    Thumb::Tap(button);
    ASSERT_EQ(Hero().Doing(), Behaviour::Atk_Normal) << button;
    EXPECT_TRUE(RunUntil([&, wanted = wanted] { return Hero().Doing() == wanted; }, 1.5)) << button;
    RunSeconds(1);
  }
}

TEST_F(ThumbsStoryOnTheRoad, WhatOneThumbStillHoldsUndoesNothingThatTheOtherAsksFor) {
  GlobalConfig::Current().platform = Platform::MOBILE;
  Enter("PVE021");
  SendAway();
  ItemUtil::SetItem(&Hero(), ItemType::Pills, PlayerOffLineMethodCtrl::BandageId(), 1, false);
  const Vec2 stick = Player::MiddleOf("JoystickBtn");
  Thumb left(1);
  left.Press(stick);
  left.SlideTo(stick + Vec2{0, 100});
  RunSeconds(2);
  Thumb::Tap("Mobile_Badage");
  RunSeconds(1);
  EXPECT_EQ(Hero().Doing(), Behaviour::Treat);
  ASSERT_TRUE(RunUntil([] { return Hero().Doing() != Behaviour::Treat; }, 10));

  RunSeconds(0.5);
  Vec3 place = Hero().Position();
  Thumb::Tap("BackOriginPosBtn");
  RunSeconds(1);
  EXPECT_LT(Dot(Hero().Position() - place, ViewHeading() * Vec3{0, 0, 1}), 0);
  left.Lift();
  left.Press(stick);
  RunSeconds(0.3);
  place = Hero().Position();
  RunSeconds(0.5);
  EXPECT_EQ(Hero().Position(), place) << "the hero stops where a thumb takes the stick";
  left.Lift();
}

TEST_F(ThumbsStoryOnTheRoad, ANoticeOfALostLineLeavesTheThumbItsStick) {
  GlobalConfig::Current().platform = Platform::MOBILE;
  Enter("PVE021");
  UIWindows::ReadyWindow(WindowID::MsgTip);
  MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowOK, "The line is down.", Action<>{});
  RunSeconds(0.5);
  ASSERT_TRUE(Player::Sees("The line is down."));
  const Vec3 place = Hero().Position();
  Thumb thumb;
  thumb.Press("JoystickBack");
  thumb.SlideTo(Player::MiddleOf("JoystickBack") + Vec2{0, 100});
  RunSeconds(1);
  thumb.Lift();
  EXPECT_GT(GroundDistance(Hero().Position(), place), 1);
}

TEST_F(ThumbsStoryOnTheRoad, AQuarterTurnOfTheStickLeavesTheCar) {
  GlobalConfig::Current().platform = Platform::MOBILE;
  Enter("PVE021");
  SendAway();
  const Vec2 stick = Player::MiddleOf("JoystickBtn");
  Thumb left(1);
  left.Press(stick);
  left.SlideTo(stick + Vec2{-100, 0});
  Thumb::Tap("DepotBtn");
  left.SlideTo(stick + Vec2{-80, 60});
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Find("DepotPanel")) << "a thumb is never quite still";
  left.SlideTo(stick + Vec2{-10, 100});
  RunSeconds(0.5);
  EXPECT_FALSE(Player::Find("DepotPanel"));
  left.Lift();
}

TEST_F(ThumbsStoryOnTheRoad, WalkingOnOrStrikingLeavesAnOpenBox) {
  GlobalConfig::Current().platform = Platform::MOBILE;
  Enter("PVE025");
  SendAway();
  PutHero(Box("Cargo").Point() - Vec3{1.2f, 0, 0});
  for (const bool walks : {true, false}) {
    Thumb::Tap("Mobile_Touch");
    ASSERT_TRUE(RunUntil([] { return Hero().Doing() == Behaviour::SearchList; }, 5));
    RunSeconds(0.5);
    Thumb thumb;
    thumb.Press(walks ? "JoystickBack" : "FistAtkBtn");
    if (walks) thumb.SlideTo(Player::MiddleOf("JoystickBack") + Vec2{-100, 0});
    const Behaviour wanted = walks ? Behaviour::Move : Behaviour::Atk_Normal;
    EXPECT_TRUE(RunUntil([&] { return Hero().Doing() == wanted; }, 1)) << walks;
    EXPECT_FALSE(UIWindows::IsVisible(WindowID::RoleItemListPanel)) << walks;
    thumb.Lift();
    RunSeconds(1);
    PutHero(Box("Cargo").Point() - Vec3{1.2f, 0, 0});
    RunSeconds(0.5);
  }
}

TEST_F(ThumbsStoryOnTheRoad, TheBandsOfALongScreenLieOverWhatHangsInTheScene) {
  Device::SetScreenSize(2340, 1080);
  Enter("PVE024");
  const Ref<Object> top = PerWorld<ui::EventSystem>().HitAt({60, 540}).object;
  ASSERT_TRUE(top);
  EXPECT_EQ(top->Parent()->name, "EdgeMask");
}

TEST_F(ThumbsStoryOnTheRoad, AHouseIsSearchedByTapsBesideItsSigns) {
  GlobalConfig::Current().platform = Platform::MOBILE;
  Enter("PVE021");
  SendAway();
  PutHero(world.FindByType<SearchDoorObj>()->Owner().Position());
  RunSeconds(0.5);
  KeepShot("thumbs_door");
  Thumb::Tap("OpenDoorBtn");
  ASSERT_TRUE(RunUntil([] { return Hero().Doing() == Behaviour::OpenDoorList; }, 5));
  RunSeconds(0.5);
  KeepShot("thumbs_house");
  const HouseMapWayButton& container = *world.FindByType<HouseMapWayButton>();
  Thumb thumb;
  thumb.Press(Player::MiddleOf("SelectBtn") + Vec2{40, 40});
  thumb.Lift();
  EXPECT_TRUE(RunUntil([&] { return container.buttonState == HouseWayPoinyButtonState::Collect; }, 20));
}

}  // namespace
}  // namespace offline
}  // namespace game
