// Building the motel up, by clicks.
#include <gmock/gmock.h>

#include "engine/core/Format.h"
#include "engine/ui/controls/Control.h"
#include "game/base/construction/Construct_Model.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/BuildMakeItemListData.h"
#include "game/data/depot/Stock.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "services/motel/Player.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

class BuildingStory : public MotelTest {
 protected:
  BuildingStory() { Motel().npcMgr->DogToSleep(); }  // otherwise E might offer the dog a meal

  static bool Stands(BuildType type) { return !model::Buildings().GetBuildingsWithType(type).empty(); }

  void Approach(BuildType type) {
    OldMan().SetPosition(Doorstep(CellOf(type)));
    OldMan().LookAt(CellOf(type).Owner().Position());
    RunSeconds(0.2);
    Player::Press(Key::E);
    ASSERT_EQ(Construct_Model::Current().InteractTarget, Building(type));
  }

  void Choose(BuildType type, std::string_view button) {
    Approach(type);
    Player::Click(button);
  }

  void StartPlacing(const std::string& name) {
    OldMan().SetPosition(Motel().buildMap->GetNodeGrid(kOpenGround)->nodePosition - OldMan().Forward() * 3);
    Player::Click("BaseBuildBtn");
    for (int page = 0; page < 9 && !Player::Sees(name); ++page) Player::Click("RightBtn");
    Player::Click("'" + name + "'/BuildBtn");
    RunFrames();
  }

  // AfterTheWalk waits in game time for the hero's walk, and in real time for the answer.
  [[nodiscard]] bool AfterTheWalk(BuildType type, FunctionRef<bool()> done) {
    const auto building = Building(type);
    return building->inTaskWork && RunUntil([&] { return !building->inTaskWork; }, 120) && WaitUntil(done);
  }

  static void PlanForTheKitchen(BuildMakeItemListType deed) {
    const std::array wanted{ItemInfo{ItemType::Material_Chip, 1003, 90}};
    MsgCenter::SendMsgEasy(BuildItemListPanel::MeterialList,
                           BuildMakeItemListData::Of(deed, int(BuildType::Cook), wanted));
  }

  static bool IsPlanned() {
    UIWindows::OpenWindow(WindowID::BuildItemListPanel);
    const bool planned = Player::Read("BuildItemListPanel/txt_Title").find("Kitchen") != std::string::npos;
    EXPECT_NE(Player::Sees("Nothing is planned"), planned);
    UIWindows::CloseWindow(WindowID::BuildItemListPanel);
    return planned;
  }

  void TakeDown(BuildType type) {
    Choose(type, "btn_TakeDown");
    Player::Click("ExcuteBtn");
    Player::Click("OKBtn");
    ASSERT_TRUE(AfterTheWalk(type, [type] { return !Stands(type); }));
  }
};

TEST_F(BuildingStory, AKitchenIsBuiltMovedRaisedAndHandedToItsCook) {
  TakeDown(BuildType::Cook);
  PlanForTheKitchen(BuildMakeItemListType::Build);
  EXPECT_TRUE(IsPlanned());
  StartPlacing("Kitchen");
  servers->Faults().AnswerLate("logic.buildHandler.build", std::chrono::milliseconds(300));
  const Vec2 confirm = Player::PointToClick("Ensure");
  Player::ClickAt(confirm);
  Player::ClickAt(confirm);
  ASSERT_TRUE(WaitUntil([] { return Stands(BuildType::Cook); }));
  EXPECT_FALSE(IsPlanned()) << "nothing is needed for it any more";
  const auto kitchen = Building(BuildType::Cook);
  const int seconds = CellOf(BuildType::Cook).LeftTime();
  EXPECT_GT(seconds, 0);
  OldMan().SetPosition(Doorstep(CellOf(BuildType::Cook)));  // the kitchen may stand across the yard
  RunSeconds(1);
  KeepShot("Story_building");
  EXPECT_TRUE(Player::Sees(FormatClock(CellOf(BuildType::Cook).LeftTime(), ClockStyle::HoursMinutesSeconds)));
  Choose(BuildType::Cook, "btn_Agent");
  EXPECT_FALSE(Player::Sees(TxTExtensions::txt(TxT::UIAgent_Working))) << "the construction is no agent's work";
  EXPECT_FALSE(Player::Sees(TxTExtensions::txt(TxT::UIAgent_Push)));
  EXPECT_FALSE(Player::CanPress("btn_Work"));
  Click({"btn_Close", "btn_Close"});
  servers->SkipTime(seconds + 1);
  RunSeconds(seconds, 0.25);
  ASSERT_TRUE(WaitUntil([&] { return kitchen->State() == BuildState::Normal; }));
  RunFrames();
  EXPECT_FALSE(Player::Sees("00:00:0")) << "the bar has outlasted its job";
  EXPECT_FALSE(MsgBoxTipView::IsUp()) << "the second press must not ask for a second kitchen";

  PlanForTheKitchen(BuildMakeItemListType::LevelUp);
  const Int2 built = CellOf(BuildType::Cook).node;
  const int halfTurned = (CellOf(BuildType::Cook).rotateRate + 2) % 4;
  Choose(BuildType::Cook, "btn_Move");
  const Vec3 oldMan = OldMan().Position();
  Player::Click("RightArrow");
  Player::Press(Key::A);
  Player::Press(Key::A);
  for (const char* turn : {"RotateLeft", "RotateLeft", "RotateLeft", "RotateRight"}) Player::Click(turn);
  EXPECT_EQ(OldMan().Position().Flat(), oldMan.Flat());
  Player::Click("Ensure");
  ASSERT_TRUE(WaitUntil([&] { return kitchen->posX == built.x - 1 && kitchen->orientation == halfTurned; }));
  EXPECT_TRUE(IsPlanned());

  Choose(BuildType::Cook, "btn_LevelUp");
  Player::Click("'Wren'");
  Player::Click("ExcuteBtn");
  EXPECT_EQ(model::Heroes().Find(1002)->currNpcState, NpcAiState::WorkLevelUp);
  ASSERT_TRUE(AfterTheWalk(BuildType::Cook, [&] { return kitchen->BuildingLv() == 2; }));
  EXPECT_FALSE(IsPlanned());

  for (const auto& [button, status] : {std::pair{"btn_Work", 2}, {"btn_Push", 3}, {"btn_Work", 2}, {"btn_Push", 3}}) {
    Choose(BuildType::Cook, "btn_Agent");
    const std::string timeLeft = Player::Read("txt_LeftTimeValue");
    RunSeconds(2, 0.1);
    EXPECT_EQ(Player::Read("txt_LeftTimeValue") == timeLeft, kitchen->AgentState() != BuildingProcessNet::kRunning);
    Player::Click(button);
    ASSERT_TRUE(WaitUntil([] { return !UIWindows::IsVisible(WindowID::ConstructAgent); })) << button;
    EXPECT_EQ(kitchen->AgentState(), status);
    Approach(BuildType::Cook);
    const bool isIdle = status != BuildingProcessNet::kRunning;
    EXPECT_EQ(Player::CanPress("btn_TakeDown"), isIdle);
    EXPECT_EQ(Player::Sees("still going on there"), !isIdle);
    if (!isIdle) KeepShot("Story_busy_kitchen");
    Player::Click("btn_Close");
  }
  EXPECT_TRUE(InStep());
}

TEST_F(BuildingStory, TheEndOfTheDaysWorkForHireIsTold) {
  const auto kitchen = Building(BuildType::Cook);
  for (int shift = 1; shift <= 2; ++shift) {
    Choose(BuildType::Cook, "btn_Agent");
    Player::Click("btn_Work");
    ASSERT_TRUE(WaitUntil([&] { return kitchen->AgentState() == BuildingProcessNet::kRunning; })) << shift;
    servers->SkipTime(CellOf(BuildType::Cook).LeftTime() + 1);
    ASSERT_TRUE(WaitUntil([&] { return kitchen->progressDict.Empty(); })) << shift;
  }
  Choose(BuildType::Cook, "btn_Agent");
  EXPECT_FALSE(Player::CanPress("btn_Work"));
  EXPECT_TRUE(Player::Sees("No more work for hire today"));
}

TEST_F(BuildingStory, ABrokenBuildingOffersNoWorkForHire) {
  const auto kitchen = Building(BuildType::Cook);
  for (const BuildState state : {BuildState::Normal, BuildState::Broken}) {
    kitchen->status = int(state);
    Approach(BuildType::Cook);
    EXPECT_EQ(Player::CanPress("btn_Agent"), state == BuildState::Normal);
    Player::Click("btn_Close");
  }
}

TEST_F(BuildingStory, AFinishedJobLeavesTheWindowOfTheNextOrderOpen) {
  Choose(BuildType::Rubbish2, "btn_TakeDown");
  Player::Click("OKBtn");
  Choose(BuildType::Cook, "btn_LevelUp");
  ASSERT_TRUE(AfterTheWalk(BuildType::Rubbish2, [] { return !Stands(BuildType::Rubbish2); }));
  RunSeconds(0.5);
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::Construct));
}

TEST_F(BuildingStory, ASiteThatIsFinishedBeforeItsPlayersEyesShowsWhatCanBeDoneThere) {
  StartPlacing("Reading desk");
  Player::Click("Ensure");
  ASSERT_TRUE(WaitUntil([] { return Stands(BuildType::Desk); }));
  const int seconds = CellOf(BuildType::Desk).LeftTime();
  Approach(BuildType::Desk);
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::ConstructControl));
  servers->SkipTime(seconds + 1);
  RunSeconds(seconds, 0.25);
  ASSERT_TRUE(WaitUntil([] { return UIWindows::IsVisible(WindowID::DeskEnterPanel); }));
  EXPECT_TRUE(Player::CanPress("ReadBtn"));
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::ConstructControl));
}

TEST_F(BuildingStory, TheTurretIsRaisedOneGradeAheadOfItsDoor) {
  Approach(BuildType::DefenseDoor);
  RunFrames(30);
  EXPECT_FALSE(Player::Sees("Arm the door")) << "a promise that two kinds of material are missing for";
  Player::Click("btn_Work");
  RunFrames(30);
  KeepShot("turret-short");
  EXPECT_TRUE(Player::Sees("4 short") && Player::Sees("tool chests")) << "how much is missing, and where it is found";
  Player::Press(Key::Escape);
  OnServer([](services::Player& player) {
    player.Give({ItemType::Components, 1003, 9});
    player.Give({ItemType::Material_Chip, 3001, 9});
    player.Push("OnUpdateItems", player.WithStock());
  });
  ASSERT_TRUE(WaitUntil([] { return Stock::Count(ItemType::Material_Chip, 3001) >= 9; }));
  const auto door = Building(BuildType::DefenseDoor);
  const int armed = std::max(door->skillLvID, door->buildingLvID);
  Player::Click("btn_Work");
  RunFrames(30);
  KeepShot("turret");
  EXPECT_TRUE(Player::Sees("105 damage instead of 75")) << "what the player gets";
  EXPECT_TRUE(Player::Sees("120 fuel instead of 80")) << "what it costs each night from then on";
  EXPECT_TRUE(Player::Sees("next level would bring this turret, too"));
  Player::Press(Key::Escape);
  Player::Click("btn_Work");  // the door's window is still there
  RunFrames(30);
  Player::Click("OKBtn");
  ASSERT_TRUE(WaitUntil([&] { return door->State() == BuildState::LevelUping; }));
  servers->SkipTime(CellOf(BuildType::DefenseDoor).LeftTime() + 1);
  ASSERT_TRUE(WaitUntil([&] { return door->skillLvID == armed + 1; }));
  EXPECT_EQ(door->State(), BuildState::Normal);
  EXPECT_TRUE(WaitUntil([] { return Player::Sees("The turret has reached level 4"); })) << "the door looks as before";
  KeepShot("turret-done");
  EXPECT_TRUE(InStep());

  Choose(BuildType::DefenseDoor, "btn_Work");
  EXPECT_TRUE(Player::Sees("A better turret needs a door"));
}

TEST_F(BuildingStory, TheDoorIsMendedAndAHeapClearedForWhatTheWindowSaid) {
  OnServer([](services::Player& player) {
    services::Building& door = *player.FindFinished(BuildType::DefenseDoor);
    door.curHp = 500;
    player.Push("OnUpdateDefenseGate", {{"building", WriteNested(door)}});
  });
  const auto door = Building(BuildType::DefenseDoor);
  ASSERT_TRUE(WaitUntil([&] { return door->curHp == 500; }));
  Choose(BuildType::DefenseDoor, "btn_Repair");
  EXPECT_FALSE(Player::CanPress("ExcuteBtn"));
  for (int press = 0; press < 2; ++press) Player::Click("'Repair crate'/addBtn");
  EXPECT_FALSE(Player::CanPress("'Repair crate'/addBtn")) << "there are two";
  EXPECT_TRUE(Player::Sees("812/780") && Player::Sees("Good as new")) << "one crate would not mend it";
  EXPECT_FALSE(Player::CanPress("'Repair kit'/addBtn")) << "nothing is left for it to mend";
  Player::Click("'Repair crate'/minusBtn");
  Player::Click("'Repair kit'/addBtn");
  Player::Click("'Repair crate'/addBtn");
  EXPECT_TRUE(Player::Sees("more than it needs")) << "the crates would do without the kit";
  Player::Click("'Repair crate'/minusBtn");
  EXPECT_EQ(Player::Read("txt_Num"), "676/780");
  EXPECT_FALSE(Player::Sees("more than it needs"));
  const int waterLeft = Stock::Count(IdentityValueType::Water) - std::stoi(Player::Read("txt_ConsumeWater"));
  Player::Click("ExcuteBtn");
  Approach(BuildType::DefenseDoor);
  EXPECT_EQ(Player::Read("txt_WorkTaskKey") + ": " + Player::Read("txt_WorkTaskValue"), "Repair: Under way");
  ASSERT_TRUE(AfterTheWalk(BuildType::DefenseDoor, [&] { return door->curHp == 676; }));
  RunFrames(2);
  EXPECT_EQ(Player::Read("txt_WorkTaskKey") + ": " + Player::Read("txt_WorkTaskValue"), "Turret: Lv 3");
  EXPECT_TRUE(Player::Sees("676/780") && Player::CanPress("btn_Repair"));
  Player::Click("btn_Close");
  EXPECT_EQ(Stock::Count(IdentityValueType::Water), waterLeft);

  const int held = Stock::Count(ItemType::Material_Rubbish, 1001);
  const auto heap = Building(BuildType::Rubbish2);
  Choose(BuildType::Rubbish2, "btn_TakeDown");
  RunFrames(30);
  KeepShot("heap");
  EXPECT_EQ(Player::Read("'" + items::NameOf(ItemType::Material_Rubbish, 1001) + "'/Count_n"), "4");
  Player::Click("MsgTipPanel/CancelBtn");
  EXPECT_FALSE(heap->inTaskWork);
  Approach(BuildType::Rubbish2);
  Player::Press(Key::Return);
  RunFrames(30);
  Player::Press(Key::Return);
  ASSERT_TRUE(AfterTheWalk(BuildType::Rubbish2, [] { return !Stands(BuildType::Rubbish2); }));
  EXPECT_EQ(Stock::Count(ItemType::Material_Rubbish, 1001), held + 4);
  EXPECT_TRUE(InStep());
}

TEST_F(BuildingStory, TheGoalsRingLeavesTheBuildListOnceItsBuildingIsUnderWay) {
  TakeDown(BuildType::Cook);
  constexpr int kFirstGoal = 1001, kBuildAKitchen = 1006;
  model::Achievements().allAchieveAchieved = false;
  auto& goals = model::Achievements().allAchievement;
  goals.Clear();
  for (int goal = kFirstGoal; goal < kBuildAKitchen; ++goal)
    goals.Set(goal, {.achievementID = goal, .progress = 1, .achieved = 1, .received = 1});
  MsgCenter::SendMsgEasy(BuildAchievement::UpdateAchievementPanel);
  Player::Click("AchievementAbbrBtn");
  Player::Click("TeachBtn");
  RunFrames(2);
  EXPECT_TRUE(Player::Find("AchievementFocusImg"));
  StartPlacing("Kitchen");
  Player::Click("Ensure");
  ASSERT_TRUE(WaitUntil([] { return Stands(BuildType::Cook); }));
  RunSeconds(1);
  EXPECT_TRUE(Player::Find("BaseBuildBtn"));
  EXPECT_FALSE(Player::Find("AchievementFocusImg"));
}

TEST_F(BuildingStory, TheTowerSaysHowManyPointsItLacks) {
  Choose(BuildType::SignalTower, "btn_LvUp");
  EXPECT_TRUE(Player::Sees("270 more build points"));
  EXPECT_TRUE(Player::Sees("rooms instead of")) << "what the points are gathered for";
  EXPECT_TRUE(Player::Sees("Until the door is upgraded, too"));
  RunSeconds(0.5);
  KeepShot("tower-without-points");
  UIWindows::CloseWindow(WindowID::Construct);
  Choose(BuildType::Cook, "btn_LevelUp");
  EXPECT_FALSE(Player::Sees("more build points"));
}

TEST_F(BuildingStory, WantAndALostLineLeaveNothingLocked) {
  Choose(BuildType::Cook, "btn_LevelUp");
  EXPECT_FALSE(Player::CanPress("ExcuteBtn")) << "it has no planks";
  EXPECT_TRUE(Player::Sees("6 short"));
  EXPECT_TRUE(Player::Find("MakeListBtn"));
  Click({"CancelBtn", "btn_Close"});
  Choose(BuildType::CrushMachine, "btn_LevelUp");
  EXPECT_TRUE(Player::CanPress("ExcuteBtn")) << "the kitchen's shortage is not the crusher's";

  servers->Faults().DropAt("logic.buildHandler.upgrade");
  Player::Click("ExcuteBtn");
  ASSERT_TRUE(AfterTheWalk(BuildType::CrushMachine, [] { return MsgBoxTipView::IsUp(); }));
  AwaitQuietLine();
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Hide);
  Choose(BuildType::CrushMachine, "btn_LevelUp");
  EXPECT_TRUE(Player::CanPress("ExcuteBtn"));
  Click({"CancelBtn", "btn_Close"});

  StartPlacing("Reading desk");
  servers->Faults().AnswerWith("logic.buildHandler.build", 553);
  Player::Click("Ensure");
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Not enough of that"); }));
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("Not enough of that")));
  Player::Click("ShowStringCloseBtn");
  Player::Click("Ensure");
  EXPECT_TRUE(WaitUntil([] { return Stands(BuildType::Desk); }));
  EXPECT_TRUE(InStep());
}

TEST_F(BuildingStory, TheElderPanelNeedsGoodsAndAHeroAndThenAsksAtOnce) {
  UIWindows::ReadyWindow(WindowID::CommonShuoMing);
  for (const BuildType type : {BuildType::Cook, BuildType::CrushMachine}) {
    MsgCenter::SendMsgEasy(UICommonShuoMing::Show, BuildFunc::LevelUp, Building(type));
    RunFrames();
    EXPECT_FALSE(Player::CanPress("ExcuteBtn"));
    MsgCenter::SendMsgEasy(UICommonShuoMing::SetSelectRole, std::vector{1001});
    RunFrames();
    EXPECT_EQ(Player::CanPress("ExcuteBtn"), type == BuildType::CrushMachine);
  }
  Player::Click("ExcuteBtn");
  ASSERT_TRUE(WaitUntil([] { return !UIWindows::IsVisible(WindowID::CommonShuoMing); }));
  EXPECT_EQ(Building(BuildType::CrushMachine)->BuildingLv(), 2);
}

TEST_F(BuildingStory, TheElderPanelRepairsWithTheMaterialsThatItLists) {
  constexpr int kLeft = 25;
  const auto kitchen = [] { return Building(BuildType::Cook); };
  OnServer([](services::Player& player) {
    services::Building& damaged = *player.FindFinished(BuildType::Cook);
    player.Mend(damaged, kLeft - damaged.curHp);
    player.Push("OnUpdateDefenseGate", {{"building", services::WriteNested(damaged)}});
    player.Give({ItemType::Other, rules::kRepairKit, 10});
  });
  ASSERT_TRUE(WaitUntil([&] { return kitchen()->curHp == kLeft; }));
  const int kits = Stock::Count(ItemType::Other, rules::kRepairKit);
  const int needed = rules::SetsToMend(*kitchen()->Level(), kLeft);
  UIWindows::ReadyWindow(WindowID::CommonShuoMing);
  MsgCenter::SendMsgEasy(UICommonShuoMing::Show, BuildFunc::Repair, kitchen());
  MsgCenter::SendMsgEasy(UICommonShuoMing::SetSelectRole, std::vector{1001});
  RunFrames();
  EXPECT_EQ(Player::Read("MaterialNeedItem/needCount"), fmt::to_string(needed));
  Player::Click("ExcuteBtn");
  ASSERT_TRUE(WaitUntil([] { return !UIWindows::IsVisible(WindowID::CommonShuoMing); }));
  EXPECT_EQ(kitchen()->curHp, kitchen()->Level()->HP);
  EXPECT_EQ(Stock::Count(ItemType::Other, rules::kRepairKit), kits - needed);
}

}  // namespace
}  // namespace game
