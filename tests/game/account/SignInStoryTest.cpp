// Signing in by clicks: from the launch, through the login window, to the motel.
#include <gmock/gmock.h>

#include "engine/input/InputMethod.h"
#include "engine/ui/Widgets.h"
#include "game/account/LoginScene.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/AppConfig.h"
#include "game/update/channels/ChannelManager.h"
#include "services/accounts/Account.h"
#include "tests/support/GameTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using testing::IsEmpty;
using ui::Player;

class SignInStoryTest : public GameTest {
 protected:
  static bool CanCheckIn() { return Player::Find("Login_Dev_c")->Get<ui::Button>()->interactable; }

  bool IsTold(int textID) {
    return WaitUntil([textID] { return Player::Sees(TxTExtensions::String(textID)); });
  }
};

TEST_F(SignInStoryTest, ATypedNameLeadsToTheMotelAndTheNextStartNeedsNone) {
  Launch();
  SignIn("  Ada ");
  EXPECT_EQ(model::Player().nickName, "Ada");
  EXPECT_FALSE(UIWindows::Loaded(WindowID::Login));
  const std::string userID = model::Player().userID;
  size_t buildings = 0;
  servers->WithAccount(userID, [&](services::Account& account) {
    buildings = account.buildings.size();
    account.resource.food = 4711;
  });
  EXPECT_EQ(model::Buildings().allBuildings.Size(), buildings);

  Quit();
  servers.reset();
  servers =
      std::make_unique<services::Services>(services::Options{.home = home, .content = content, .tutorial = false});
  Start();
  WaitForScene(GameSceneID::Main_Motel);
  EXPECT_EQ(model::Player().userID, userID);
  EXPECT_EQ(model::Player().currAssestsData[IdentityValueType::Food], 4711);
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

TEST_F(SignInStoryTest, AKeyKeepsAKnownPlayerAtTheWindowToGiveAnotherName) {
  Launch();
  SignIn("Ada");
  Quit();
  Launch();
  ASSERT_TRUE(Player::Sees("Press anything to stay"));
  EXPECT_EQ(Player::Read("InputUsername"), "Ada");
  EXPECT_FALSE(InputMethod::WantedAt());
  Player::Press(Key::Backspace);
  RunSeconds(5);
  EXPECT_TRUE(InputMethod::WantedAt());
  EXPECT_FALSE(Player::Sees("Press anything to stay"));
  ASSERT_TRUE(CanCheckIn());
  SignIn("Bea");
  EXPECT_EQ(model::Player().nickName, "Bea");
}

TEST_F(SignInStoryTest, ANameThatDiffersByItsCapitalsOnlyIsAskedAbout) {
  servers->SignIn("Ana");
  Launch();
  for (const char* answer : {"CancelBtn", "OKBtn"}) {
    Player::Type("InputUsername", "ANA");
    Player::Click("Login_Dev_c");
    ASSERT_TRUE(WaitUntil([] { return Player::Sees("Ana has a motel here"); }));
    RunSeconds(0.5);
    KeepShot("namesake");
    Player::Click(answer);
    RunSeconds(0.5);
    EXPECT_EQ(CanCheckIn(), answer == std::string_view("CancelBtn"));
  }
  WaitForScene(GameSceneID::Main_Motel);
  EXPECT_EQ(model::Player().nickName, "ANA");
}

TEST_F(SignInStoryTest, TheSpaceOfAnInputMethodMakesNoOtherName) {
  const std::string userID = servers->SignIn("王小明").userID;
  Launch();
  SignIn("　王小明　");
  EXPECT_EQ(model::Player().userID, userID);
}

TEST_F(SignInStoryTest, AnEmptyNameIsAskedForAndTypingGoesOn) {
  Launch();
  Player::Press(Key::Return);
  RunFrames(2);
  EXPECT_TRUE(Player::Sees("write a name"));
  Player::Type("小满");
  EXPECT_EQ(Player::Read("txt_NameLength"), "2 / 16");
  EXPECT_FALSE(Player::Sees("write a name"));
}

TEST_F(SignInStoryTest, WhatIsTypedAfterEscapeIsStillTheName) {
  Launch();
  Player::Type("Ad");
  Player::Press(Key::Escape);
  Player::Type("a");
  EXPECT_EQ(Player::Read("InputUsername"), "Ada");
}

TEST_F(SignInStoryTest, TheLoginFindsServicesThatCameBackElsewhere) {
  Launch();
  servers.reset();
  std::filesystem::remove(home / "services/ports.json");
  servers =
      std::make_unique<services::Services>(services::Options{.home = home, .content = content, .tutorial = false});
  SignIn("Ada");
  EXPECT_EQ(servers->PlayersOnline(), 1u);
}

TEST_F(SignInStoryTest, TheWindowIsLockedWhileItAsksAndFreeAgainAfterAFailure) {
  Launch();
  Player::Type("InputUsername", "  ");
  Player::Click("Login_Dev_c");
  EXPECT_TRUE(CanCheckIn());

  servers->Faults().AnswerText("logic.userHandler.userInfo", R"({"userID": "1", "nickname": "Ada"})");
  servers->Faults().AnswerLate("/login", std::chrono::milliseconds(300));
  Player::Type("InputUsername", "Ada");
  Player::Press(Key::Return);
  EXPECT_FALSE(CanCheckIn());
  EXPECT_TRUE(Player::Sees(TxTExtensions::txt(TxT::login_load)));
  Player::Press(Key::Return);  // if it began a second sign-in, that would succeed
  ASSERT_TRUE(IsTold(1047));
  EXPECT_TRUE(CanCheckIn());
  EXPECT_FALSE(Player::Sees(TxTExtensions::txt(TxT::login_load)));

  Player::Click("ShowStringCloseBtn");
  RunSeconds(0.5);
  SignIn("Ada");
}

TEST_F(SignInStoryTest, ALineLostAtTheLastStepHealsByItself) {
  Launch();
  servers->Faults().DropAt("logic.userHandler.userInfo");
  SignIn("Ada");
  EXPECT_TRUE(model::Buildings().allBuildingsLoaded);
  EXPECT_FALSE(Player::Sees(TxTExtensions::String(1015)));
}

TEST_F(SignInStoryTest, ALineLostWhileTheMotelLoadsHealsByItself) {
  Launch();
  servers->Faults().DropAt("OnUpdateHeros");
  SignIn("Ada");
  EXPECT_TRUE(model::Buildings().GetDefenseDoor()->BuildGO());
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

TEST_F(SignInStoryTest, TheLanguageChangesInPlace) {
  Launch({.language = "en"});
  ASSERT_TRUE(Player::Sees("Check in"));
  Player::Type("InputUsername", "Ada");
  Player::Click("dpd_Lang");
  Player::Click("'简体中文'");
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("请在登记簿上签名"); }));
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Find("InputUsername")->Get<ui::InputField>()->IsEditing()) << "the name is asked next";
  EXPECT_FALSE(Player::Sees("Check in"));
  EXPECT_EQ(Player::Read("dpd_Lang"), "简体中文");
  EXPECT_EQ(Player::Read("InputUsername"), "Ada");
  SignIn("小满");
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

TEST_F(SignInStoryTest, OnlyTheAccountSystemsOnOfferAreShown) {
  Launch();
  EXPECT_FALSE(Player::Find("Login_Google_c"));
  AppConfig::Current().loginChannelIDs = {LoginChannel::Google};
  UIWindows::ReloadUI();
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Find("Login_Google_c"));
  EXPECT_FALSE(Player::Find("Login_Dev_c") || Player::Find("InputUsername") || Player::Find("PanelWindows"));
}

TEST_F(SignInStoryTest, AStoresChannelLeadsToAMotelOfItsOwn) {
  const std::string ada = servers->SignIn("Ada").userID;
  Launch();
  ChannelManager::Instance().Init("Google_Android");
  ChannelManager::Instance().InitSDK([] {});
  UIWindows::ReloadUI();
  RunSeconds(0.5);
  KeepShot("login_google");
  Player::Click("Login_Google_c");
  WaitForScene(GameSceneID::Main_Motel);
  EXPECT_NE(model::Player().userID, ada);
  EXPECT_THAT(model::Player().nickName, testing::StartsWith("guest-"));
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

TEST_F(SignInStoryTest, FinishedGuidesChooseTheScene) {
  const std::pair<std::vector<int>, GameSceneID> cases[] = {{{}, GameSceneID::MainMotel_Empty},
                                                            {{1001, 1004, 1002}, GameSceneID::MainBuild_Teach_2},
                                                            {{1010}, GameSceneID::Main_Motel},
                                                            {{9999}, GameSceneID::MainBuild_Teach_8}};
  for (const auto& [guides, scene] : cases) EXPECT_EQ(LoginScene::SceneOfGuide(LoginScene::NextGuide(guides)), scene);
  RunFrames();
  EXPECT_THAT(TakeErrors(), IsEmpty());
  EXPECT_EQ(LoginScene::SceneOfGuide(LoginScene::NextGuide({1012})), GameSceneID::Main_Motel);
  RunFrames();
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("1013")));
}

}  // namespace
}  // namespace game
