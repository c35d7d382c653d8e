// Windows end with what they belong to: the scene, the day, whoever has asked.
#include "game/battle/lockstep/Edges.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/WindowFixs.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/framework/ui/kit/Front.h"
#include "game/scene/GameScene.h"
#include "tests/support/NightTest.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

class WindowsStory : public NightTest {
 protected:
  // Behind each of them lies a window. They are pressed at once, since each window covers the next button.
  static void OpenAllOfTheMainScreen() {
    std::vector<ui::Button*> buttons;
    for (const char* name :
         {"BaseBuildBtn", "AvoidPersonBtn", "BigWareHouseBtn", "EquipData", "StoreBtn", "ProfileBtn", "Email",
          "ShowAchievement", "BuildItemListBtn", "RankBtn", "ChatBtn", "PVEBtn", "GasBtn", "OuterTaskBtn"})
      buttons.push_back(
          dynamic_cast<UIPanel*>(UIWindows::Loaded(WindowID::MainPanel))->GetGOComponent<ui::Button>(name));
    for (ui::Button* button : buttons) button->clicked.Raise();
    UIWindows::OpenWindow(WindowID::ChargeShop);
  }

  static std::set<int> OpenWindows() {
    std::set<int> open;
    for (const int id : WindowFixs().Fixs().Keys())
      if (UIWindows::IsVisible(WindowID(id))) open.insert(id);
    return open;
  }

  void GoTo(GameSceneID scene) {
    GameScene::scene()->ToScene(scene);
    WaitForScene(scene);
    RunSeconds(1);
  }
};

TEST_F(WindowsStory, AMatchBeginsWithItsOwnWindowsAloneAndItsResultEndsTheQuestionWhetherToGo) {
  GoTo(GameSceneID::PVP_Plumbum_Pak);
  const std::set<int> usual = OpenWindows();
  GoTo(GameSceneID::Main_Motel);
  OpenAllOfTheMainScreen();
  UIWindows::OpenWindow(WindowID::Menu_Sys);
  MsgCenter::SendMsgEasy(BuildShowTime::ShowAlpha, 3, std::string("Ada"));  // waits until they are closed
  RunSeconds(1);
  EXPECT_GT(OpenWindows().size(), 12u);
  GoTo(GameSceneID::PVP_Plumbum_Pak);
  EXPECT_EQ(OpenWindows(), usual);

  Player::Press(Key::Escape);
  Player::Click("txt_Back");
  EXPECT_TRUE(Player::Sees("Go back to the motel?"));
  Service<IInputService>().OffLine();
  ASSERT_TRUE(RunUntil([] { return UIWindows::IsVisible(WindowID::SettleAccounts); }));
  EXPECT_FALSE(MsgBoxTipView::IsUp());
  Player::Click("ButtonExit");
  WaitForScene(GameSceneID::Main_Motel);
}

TEST_F(WindowsStory, AtDuskSupperIsTheOnlyThingOnTheTable) {
  OpenAllOfTheMainScreen();
  RunSeconds(1);
  ReachDusk();
  const auto& supper = dynamic_cast<UIPanel&>(*UIWindows::Loaded(WindowID::NightBeginePanel));
  const UIPanel* other = kit::WindowInFrontOfAllBut(supper);
  EXPECT_FALSE(other) << other->Owner().name;
}

TEST_F(WindowsStory, TheBuildersYardOpensInFrontOfTheWorkshopThatLeadsThere) {
  MsgCenter::SendMsgEasy(UIMainPanel::ShowBuildInteractBtn, true, Building(BuildType::CraftsmanTable));
  Player::Press(Key::E);
  for (const char* button : {"btn_Work", "BuildList", "YardBtn"}) Player::Click(button);
  EXPECT_TRUE(WaitUntil([] { return Player::Sees("Plank"); }));
}

TEST_F(WindowsStory, WhatSpeaksByItselfLeavesTheGoalAndTheMailInSight) {
  model::Player().suggestTips = {1004, 1001, 1, 1002, 1003};
  MsgCenter::SendMsgEasy(WorkSuggest::ShowTips);
  MsgCenter::SendMsgEasy(UIMainPanel::BackOriginAchievementState, 1002, AchievementAchievedState::Unachieved);
  MsgCenter::SendMsgEasy(BuildMessageLog::ShowString, TxTExtensions::txt(TxT::achievement_TipItem));
  RunSeconds(1);
  KeepShot("aside");
  EXPECT_TRUE(Player::Sees("Today"));
  EXPECT_TRUE(Player::Sees("in the mail"));
  EXPECT_TRUE(Player::CanPress("AchievementAbbrBtn") && Player::CanPress("Email"));
  MsgCenter::SendMsgEasy(UIMainPanel::OpenAchievementTips, 1002);
  RunSeconds(5);
  KeepShot("aside-how");
  EXPECT_TRUE(Player::Sees("Today"));
}

}  // namespace
}  // namespace game
