// Windows close with what they belong to: the scene, the day, or the window that has opened them.
#include "engine/ui/Widgets.h"
#include "engine/ui/controls/WindowFrame.h"
#include "game/battle/lockstep/Edges.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/ui/WindowFixs.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/framework/ui/kit/Front.h"
#include "game/net/NetHandler.h"
#include "game/scene/GameScene.h"
#include "game/scriptframe/ui/UIManager.h"
#include "tests/support/NightTest.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

// The tests compare the whole set of open windows before and after an event instead of naming each
// one, so a window nobody thought of still makes them fail.
class WindowsStory : public NightTest {
 protected:
  // OpenAllButTheNights opens the windows without the messages that fill them, as scripts may do.
  void OpenAllButTheNights() {
    // The ids come from the table of window rows, so a new motel window is picked up here without
    // a change to the test. Names that begin with "Night" are left out, which lets the dusk test
    // tell the night's own panel from the rest.
    for (const int id : WindowFixs().Fixs().Keys())
      if (HomeOf(WindowID(id)) == WindowHome::InTheMotel && !EnumName(WindowID(id)).starts_with("Night"))
        UIWindows::OpenWindow(WindowID(id));
    // These are opened by id whatever HomeOf says of them, since the loop above takes only windows
    // at home in the motel.
    for (const WindowID id : {WindowID::Equip, WindowID::Construct, WindowID::RoleSelectPanel,
                              WindowID::NewAchievementPanel, WindowID::ChargeShop, WindowID::Menu_Sys})
      UIWindows::OpenWindow(id);
    // The windows get a second to run without their data. What they complain of meanwhile is taken
    // and dropped, as it is not what these tests are about.
    RunSeconds(1);
    TakeErrors();
  }

  // Only ids with a row in WindowFixs are looked at, so a window without one never shows up in a
  // comparison. A set keeps the order of opening out of it.
  static std::set<int> OpenWindows() {
    std::set<int> open;
    for (const int id : WindowFixs().Fixs().Keys())
      if (UIWindows::IsVisible(WindowID(id))) open.insert(id);
    return open;
  }

  // The extra second after arrival gives windows that open with the scene time to appear before a
  // caller takes the set of them.
  void GoTo(GameSceneID scene) {
    GameScene::scene()->ToScene(scene);
    WaitForScene(scene);
    RunSeconds(1);
  }
};

// The same scene is entered twice: once normally, to learn which windows belong to it, and once
// with the motel full of open windows. Both arrivals must leave the same set.
TEST_F(WindowsStory, AMatchBeginsWithItsOwnWindowsAloneAndItsResultEndsTheQuestionWhetherToGo) {
  GoTo(GameSceneID::PVP_Plumbum_Pak);
  const std::set<int> usual = OpenWindows();
  GoTo(GameSceneID::Main_Motel);
  OpenAllButTheNights();
  MsgCenter::SendMsgEasy(BuildShowTime::ShowAlpha, 3, std::string("Ada"));  // the banner waits until all are closed
  RunSeconds(1);
  // Guards the comparison below: had few windows opened in the motel, it would hold without
  // showing that any were closed.
  EXPECT_GT(OpenWindows().size(), 60u);
  GoTo(GameSceneID::PVP_Plumbum_Pak);
  EXPECT_EQ(OpenWindows(), usual);

  // The result has to arrive over ordinary windows, an unanswered question and one more window
  // opened after that question.
  UIWindows::OpenWindow(WindowID::Chat);
  UIWindows::OpenWindow(WindowID::Menu_Main);
  Player::Click("txt_Back");
  EXPECT_TRUE(Player::Sees("Go back to the motel?"));
  UIWindows::OpenWindow(WindowID::Menu_Sys);
  Service<IInputService>().OffLine();
  // Going offline leads to the result here. This is an ASSERT because the checks and the click
  // below mean nothing until the result is open.
  ASSERT_TRUE(RunUntil([] { return UIWindows::IsVisible(WindowID::SettleAccounts); }));
  EXPECT_FALSE(MsgBoxTipView::IsUp());
  for (const WindowID left : {WindowID::Chat, WindowID::Menu_Main, WindowID::Menu_Sys})
    EXPECT_FALSE(UIWindows::IsVisible(left));
  Player::Click("ButtonExit");
  WaitForScene(GameSceneID::Main_Motel);
}

// Every motel window is open when dusk falls, so whatever is not closed by the end of the day
// turns up in the set by name.
TEST_F(WindowsStory, AtDuskSupperIsTheOnlyThingOnTheTable) {
  OpenAllButTheNights();
  ReachDusk();
  std::set<std::string> table;
  // A frame counts only if it is open and has a UIPanel above it, and only panels of type Normal
  // are collected. Windows of other types may therefore stay open without failing the test.
  for (const ui::WindowFrame* frame : ui::WindowFrame::All())
    if (const auto* window = frame->Owner().GetAbove<UIPanel>(); window && frame->IsOpen())
      if (window->Fix()->UIType == WindowType::Normal) table.insert(window->Owner().name);
  EXPECT_EQ(table, std::set<std::string>{"NightBeginPanel"});
}

// Escape has two roles: it leaves the meeting when that is in front, and it opens the menu when
// supper is.
TEST_F(WindowsStory, EscapeLeavesTheMorningsTalkAndOpensTheMenuOverSupper) {
  MsgCenter::SendMsgEasy(WorkSuggest::ShowMeeting, false);
  ASSERT_TRUE(RunUntil([] { return UIWindows::IsVisible(WindowID::WorkSuggestMeeting); }));
  Player::Press(Key::Escape);
  // The press must be used up by the meeting. If it were passed on, the same press would close the
  // talk and open the menu.
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::WorkSuggestMeeting));
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::Menu_Main));

  ReachDusk();
  RunSeconds(3, kLongFrame);
  Player::Press(Key::Escape);
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::Menu_Main));
  KeepShot("Story_menuOverSupper");
  // The second Escape puts the menu away again, so that supper can go on.
  Player::Press(Key::Escape);
  HaveSupper();
  Player::Click("SkipButton");
  AwaitResult();
  Player::Click("EndOKButton");
  AwaitWindow(WindowID::WorkSuggestMeeting);
  // The next morning's meeting is left by its own button instead of Escape. The path ties CloseBtn
  // to this panel.
  Player::Click("WorkSuggestMeetingPanel/MeetingGround/Saying_n/CloseBtn");
  RunSeconds(1);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::WorkSuggestMeeting));
}

// As the report on an absence does when the player signs in after hours.
TEST_F(WindowsStory, WhatOpensBehindTheLoadingScreenIsStillThereWhenThatGoes) {
  // The loading screen belongs to the script frame's manager, not to UIWindows, so both must agree
  // on who gets the keys.
  auto& loading = scriptframe::UIManager::Instance();
  loading.OpenWindow("UILoading");
  const auto pressKeys = [] {
    for (const Key key : {Key::Escape, Key::Return, Key::E}) Player::Press(key);
  };
  pressKeys();
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::Menu_Main));
  UIWindows::OpenWindow(WindowID::LogStatisticsPanel);
  // The keys are pressed again now that a window lies behind the loading screen; none of them may
  // reach and close it.
  pressKeys();
  loading.CloseWindow("UILoading");
  RunSeconds(1);
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::LogStatisticsPanel));
  // Once the loading screen is gone the same key does close the window, which shows that the
  // screen had held it back.
  Player::Press(Key::Escape);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::LogStatisticsPanel));
}

// On the first day the advice has not come yet, on the second one it is open at dusk.
TEST_F(WindowsStory, NoAdviceIsGivenOverTheChoiceBetweenWatchingAndSleeping) {
  // Each pass is one day. With 0 seconds the icon must be absent before dusk, as 0 > 0 is false;
  // with 20 it must be there, so the second pass proves that dusk takes it away.
  for (const float secondsOfTheDay : {0.f, 20.f}) {
    RunSeconds(secondsOfTheDay, kLongFrame);
    EXPECT_EQ(Player::Find("RoleHeadIcon_I") != nullptr, secondsOfTheDay > 0);
    ReachDusk();
    HaveSupper();
    // Waits as long as it took the advice to come by day, so that it has the chance to appear
    // wrongly.
    RunSeconds(20, kLongFrame);
    EXPECT_FALSE(Player::Find("RoleHeadIcon_I"));
    Player::Click("SkipButton");
    GreetTheMorning();
  }
}

// Every removable building is put up anew for each way, because the round before ended with its
// removal.
TEST_F(WindowsStory, NoWindowOutlivesItsBuilding) {
  // "no button" matches no object, so that round tests only the window that E opens. A building
  // lacking one of the other buttons repeats the same round.
  const char* const kWays[] = {"no button", "btn_LevelUp",       "btn_Repair", "btn_TakeDown", "btn_Agent",
                               "btn_Work",  "LvUpBtn",           "RaiseBtn",   "CoursesBtn",   "StrengthenBtn",
                               "RefuelBtn", "VegetationPoolBtn", "MakeBtn",    "TrainBtn",     "ReadBtn"};
  UIWindows::OpenWindow(WindowID::AdvicePanel);  // would come by itself later
  for (const auto& [type, row] : StaticData::Current().AllStaticFix<BuildingFix>()) {
    if (!row->CanBeRemoved) continue;
    for (const char* way : kWays) {
      const std::set<int> usual = OpenWindows();
      const std::shared_ptr<BuildingNet> building = Conjure(BuildType(type), kOpenGround).Build();
      MsgCenter::SendMsgEasy(UIMainPanel::ShowBuildInteractBtn, true, building);
      Player::Press(Key::E);
      // Raising clicked runs the button's handlers directly, without a click by Player.
      if (const Object* button = Player::Find(way)) button->Get<ui::Button>()->clicked.Raise();
      RunFrames(2);
      // Something must have opened, or the comparison after the removal would prove nothing.
      EXPECT_NE(OpenWindows(), usual) << row->BuildingName;
      // The handler is called by hand with an OK answer, as if the server had confirmed the
      // removal. For the GUID abc the text parsed is {"buildingGUID": "abc"}.
      FindNetHandler("UpdateTearOK")(
          {.code = NetCode::OK,
           .response = JsonObject::Parse(R"({"buildingGUID": ")" + building->buildingGUID + R"("})")});
      EXPECT_EQ(OpenWindows(), usual) << row->BuildingName << " " << way;
    }
  }
}

TEST_F(WindowsStory, EscapeLeadsBackByOneWindow) {
  // Comparing whole sets catches both an Escape that closes nothing and one that closes two
  // windows at once.
  const auto goThereAndBack = [this](const char* way) {
    const std::set<int> first = OpenWindows();
    Ref<Object>(Player::Find(way))->Get<ui::Button>()->clicked.Raise();
    RunFrames(2);
    EXPECT_NE(OpenWindows(), first) << way;
    Player::Press(Key::Escape);
    EXPECT_EQ(OpenWindows(), first) << way;
  };
  UIWindows::OpenWindow(WindowID::AdvicePanel);  // would come by itself later
  // The button names differ by building: levelling up is btn_LevelUp at the CraftsmanTable,
  // LvUpBtn at Training and btn_LvUp at the SignalTower.
  const std::pair<BuildType, std::vector<const char*>> kAtBuildings[] = {
      {BuildType::CraftsmanTable, {"btn_LevelUp", "btn_Move", "btn_Repair", "btn_TakeDown", "btn_Agent", "btn_Work"}},
      {BuildType::Car, {"btn_LevelUp", "btn_Repair", "btn_Work"}},
      {BuildType::WeaponCabinet, {"btn_LevelUp", "btn_Open"}},
      {BuildType::Training, {"RepairBtn", "TakeDownBtn", "LvUpBtn", "MoveBtn", "CoursesBtn", "StrengthenBtn"}},
      {BuildType::VegetationPool, {"VegetationPoolBtn"}},
      {BuildType::SignalTower, {"btn_LvUp", "btn_Enter", "ReliefBtn"}},
      {BuildType::Gramophone, {"RaiseBtn", "ShiftBtn", "TakeDownBtn"}}};
  for (const auto& [type, ways] : kAtBuildings) {
    SCOPED_TRACE(EnumName(type));
    const std::shared_ptr<BuildingNet> building = Conjure(type, kOpenGround).Build();
    // Half the health is taken away so that there is something to repair.
    building->curHp /= 2;
    MsgCenter::SendMsgEasy(UIMainPanel::ShowBuildInteractBtn, true, building);
    Player::Press(Key::E);
    for (const char* way : ways) goThereAndBack(way);
    // Closes the building's own window, so the next building starts without it.
    Player::Press(Key::Escape);
  }
  const std::pair<const char*, std::vector<const char*>> kOnTheMainScreen[] = {
      {"BaseBuildBtn", {"BuildBtn"}},
      {"AvoidPersonBtn", {"EmblemsBtn"}},
      {"ProfileBtn", {"KeySet", "CreditBtn"}},
      {"SettingBtn", {"btn_SetKey", "btn_SetSys"}}};
  for (const auto& [first, ways] : kOnTheMainScreen) {
    Player::Click(first);
    for (const char* way : ways) goThereAndBack(way);
    Player::Press(Key::Escape);
  }
}

TEST_F(WindowsStory, TheBuildersYardOpensInFrontOfTheWorkshopThatLeadsThereAndLeadsBackToIt) {
  MsgCenter::SendMsgEasy(UIMainPanel::ShowBuildInteractBtn, true, Building(BuildType::CraftsmanTable));
  Player::Press(Key::E);
  for (const char* button : {"btn_Work", "'Gears'/addBtn", "BuildList", "YardBtn"}) Player::Click(button);
  EXPECT_TRUE(WaitUntil([] { return Player::Sees("Plank"); }));
  // The list runs from front to back. Each window is checked before Escape is pressed, so
  // BuildItemListPanel must still be open after the Shop has been left.
  for (const WindowID window : {WindowID::Shop, WindowID::BuildItemListPanel}) {
    EXPECT_TRUE(UIWindows::IsVisible(window));
    Player::Press(Key::Escape);
  }
  EXPECT_TRUE(Player::CanPress("MakeComponentPanel/WorkBtn")) << "with what was chosen";
}

TEST_F(WindowsStory, WhatSpeaksByItselfLeavesTheGoalAndTheMailInSight) {
  // Several things that speak unasked are set off within one frame, so they compete for the same
  // screen.
  model::Player().suggestTips = {1004, 1001, 1, 1002, 1003};
  Building(BuildType::DefenseDoor)->curHp = 1;
  MsgCenter::SendMsgEasy(WorkSuggest::ShowTips);
  MsgCenter::SendMsgEasy(UIMainPanel::BackOriginAchievementState, 1002, AchievementAchievedState::Unachieved);
  MsgCenter::SendMsgEasy(BuildMessageLog::ShowString, TxTExtensions::txt(TxT::achievement_TipItem));
  RunSeconds(1);
  KeepShot("aside");
  EXPECT_TRUE(Player::Sees("Today"));
  EXPECT_TRUE(Player::Sees("in the mail"));
  // Being visible is not enough: a notice lying over these buttons would still keep the player
  // from pressing them.
  EXPECT_TRUE(Player::CanPress("AchievementAbbrBtn") && Player::CanPress("Email"));
  MsgCenter::SendMsgEasy(UIMainPanel::OpenAchievementTips, 1002);
  RunSeconds(5);
  KeepShot("aside-how");
  EXPECT_TRUE(Player::Sees("Today"));
}

}  // namespace
}  // namespace game
