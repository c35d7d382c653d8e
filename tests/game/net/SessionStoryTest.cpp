// What a player in the motel sees when the line is lost.
#include <gmock/gmock.h>

#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetClient.h"
#include "game/net/NetRequest.h"
#include "game/net/requests/BuildingRequests.h"
#include "game/net/requests/FacilityRequests.h"
#include "services/accounts/Account.h"
#include "tests/support/GameTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

class SessionStoryTest : public GameTest {
 protected:
  SessionStoryTest() {
    Launch();
    SignIn(name_);
    started_ = Clock::Time();
  }

  const std::string name_ = "Wilhelmina";
  float started_ = 0;

  static bool Sees(int textID) { return ui::Player::Sees(TxTExtensions::String(textID)); }

  static bool MotelStands() {
    const auto door = model::Buildings().GetDefenseDoor();
    return door && door->BuildGO();
  }

  // HurryUntil lets game time pass quickly while the line's thread gets its turns.
  bool HurryUntil(FunctionRef<bool()> condition) {
    return WaitUntil([&] {
      RunFrames(1, 0.25);
      return condition();
    });
  }
};

TEST_F(SessionStoryTest, AHopelessLineIsReportedEarlyAndClosingItsBoxLeadsToTheLoginWindow) {
  servers->Faults().DropAt("connector.handshake", 6);
  DropLines();
  ASSERT_TRUE(HurryUntil([] { return ui::Player::Sees("Trying again"); }));
  EXPECT_LE(NetBehaviour::Instance()->retry, 2);
  ASSERT_TRUE(HurryUntil([] { return Sees(NetCode::LINE_LOST); }));
  EXPECT_FALSE(ui::Player::Sees("Trying again"));
  EXPECT_TRUE(ui::Player::Sees("Sign in again")) << "where the box leads";
  ui::Player::Click("TrueCloseBtn");
  WaitForScene(GameSceneID::Login);
  EXPECT_FALSE(model::Buildings().allBuildingsLoaded);
  EXPECT_TRUE(ui::Player::Sees(name_));
}

TEST_F(SessionStoryTest, ALineThatComesBackTakesItsNoticeAwayAndTheDayGoesOnWhereItStood) {
  servers->Faults().DropAt("connector.handshake", 1);
  DropLines();
  ASSERT_TRUE(HurryUntil([] { return ui::Player::Sees("Trying again"); }));
  const int timeLeft = model::Player().leftTime;
  RunSeconds(3);
  KeepShot("Story_tryingAgain");
  EXPECT_EQ(model::Player().leftTime, timeLeft);
  ASSERT_TRUE(HurryUntil([] { return !ui::Player::Sees("Trying again"); }));
  EXPECT_FALSE(Sees(NetCode::LINE_LOST));
  EXPECT_TRUE(HurryUntil([=] { return model::Player().leftTime < timeLeft - 3; }));
}

TEST_F(SessionStoryTest, ARequestWithoutAServiceOrAHandlerStillHasAnOutcome) {
  ASSERT_TRUE(NetRequest::Request({"logic.nobodyHandler.ask", "NobodyResponse"}, {}));
  EXPECT_TRUE(WaitUntil([] { return ui::Player::Sees("does not offer that"); }));
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("nobodyHandler")));
}

TEST_F(SessionStoryTest, AfterAShortTimeInTheBackgroundTheClocksHaveGoneOn) {
  ASSERT_TRUE(WaitUntil([] { return model::Player().recordTime; }));
  const int left = model::Player().leftTime;
  const int hunger = model::Player().hungerLeftTime = 100;
  model::Missions().AddMarchMissionData({.eventGUID = "march", .leftTime = 100});
  model::Missions().missionRecordTimeBegin = true;
  world.SetPaused(true);
  servers->SkipTime(45);
  world.SetPaused(false);
  RunFrames(1, 45);
  const double returned = Clock::Time();
  EXPECT_NEAR(model::Player().hungerLeftTime, hunger - 45, 1);
  EXPECT_TRUE(WaitUntil([&] { return model::Player().leftTime <= left - 43; }, 60));
  EXPECT_LT(Clock::Time() - started_, 30) << "the clock was set, not waited for";
  RunFrames();
  EXPECT_NEAR(model::Missions().GetMarchMissionNetByEventID("march").leftTime, 55 - (Clock::Time() - returned), 2);
}

// The fixtures play a grown motel; this test plays the one that a new player gets.
TEST_F(SessionStoryTest, ANewcomersFirstDayRuns) {
  Quit();
  servers.reset();
  servers = std::make_unique<services::Services>(
      services::Options{.home = home, .content = content, .speed = 0, .tutorial = false});
  Launch();
  SignIn("Newcomer");
  servers->Faults().DropAfter("logic.commHandler.nickname");  // the server takes the name all the same
  ui::Player::Type("InputNickName", "Newcomer's Rest");
  ui::Player::Click("OKBtn");
  ASSERT_TRUE(HurryUntil([] { return !UIWindows::IsVisible(WindowID::UserNickName); }));
  EXPECT_EQ(model::Player().nickName, "Newcomer's Rest");
  const int left = model::Player().leftTime;
  EXPECT_TRUE(WaitUntil([&] { return model::Player().leftTime < left; }));
  EXPECT_EQ(model::Login().Code, "Newcomer");
}

TEST_F(SessionStoryTest, RestartedServicesAreFoundWithoutAClick) {
  servers.reset();
  servers =
      std::make_unique<services::Services>(services::Options{.home = home, .content = content, .tutorial = false});
  EXPECT_TRUE(HurryUntil([this] { return servers->PlayersOnline() == 1; }));
  EXPECT_TRUE(MotelStands());
}

TEST_F(SessionStoryTest, StrengtheningShowsInTheGameAsItWasCharged) {
  asksItself = true;
  const auto pump = model::Buildings().GetFinishBuilding(BuildType::WaterPump).at(0);
  EnhanceConstructionRequest request;
  request.buildingGUID = pump->buildingGUID;
  ASSERT_TRUE(request.Request());
  ASSERT_TRUE(WaitUntil([&] { return pump->enhance > 0; }));
  EXPECT_EQ(pump->enhanceTimes, 1);
  int fuel = 0;
  servers->WithAccount(model::Login().UserID, [&](services::Account& account) { fuel = account.resource.fuel; });
  EXPECT_EQ(model::Player().currAssestsData[IdentityValueType::Energy], fuel);
}

TEST_F(SessionStoryTest, ARequestWithoutALineShowsATip) {
  NetClient::GetInstance(NetClientType::GameServer).Disconnect();
  EXPECT_FALSE(MoveConstructionRequest().Request());
  RunFrames();
  EXPECT_TRUE(Sees(NetCode::LINE_LOST));
}

TEST_F(SessionStoryTest, AKickIsExplainedAndOKLaunchesTheGameAnew) {
  constexpr int kSignedInElsewhere = 905;
  servers->Kick(model::Login().UserID, kSignedInElsewhere);
  ASSERT_TRUE(WaitUntil([] { return Sees(kSignedInElsewhere); }));
  ui::Player::Click("TrueBtn");
  ASSERT_TRUE(WaitUntil([] { return LevelScene::id() == int(GameSceneID::Launch); }));
  ASSERT_TRUE(WaitUntil([] { return LevelScene::id() == int(GameSceneID::Login); }));
  RunSeconds(5);
  EXPECT_EQ(LevelScene::id(), int(GameSceneID::Login)) << "or the two would throw each other out in turn";
  EXPECT_THAT(TakeErrors(), testing::IsEmpty());
}

TEST_F(SessionStoryTest, ASignInElsewhereWhileTheLineWasDownIsToldOnceAndThePlayerCanSignInAgain) {
  constexpr int kKeyNoLongerFits = 900;
  servers->SignIn(name_);
  DropLines();
  ASSERT_TRUE(HurryUntil([] { return Sees(kKeyNoLongerFits); }));
  EXPECT_FALSE(ui::Player::Sees("Trying again"));
  ui::Player::Click("TrueBtn");
  WaitForScene(GameSceneID::Login);
  RunSeconds(5);
  EXPECT_EQ(LevelScene::id(), int(GameSceneID::Login)) << "or the two would throw each other out in turn";
  EXPECT_THAT(TakeErrors(), testing::IsEmpty());
}

TEST_F(SessionStoryTest, AfterALongTimeInTheBackgroundTheMotelReturnsWithoutTheLoginWindow) {
  ASSERT_TRUE(WaitUntil([] { return MotelStands(); }));
  const auto oldDoor = model::Buildings().GetDefenseDoor();
  world.SetPaused(true);
  RunFrames(1, 61);
  world.SetPaused(false);

  bool sawLogin = false;
  ASSERT_TRUE(WaitUntil([&] {
    sawLogin |= LevelScene::id() == int(GameSceneID::Login);
    return model::Buildings().GetDefenseDoor() != oldDoor && MotelStands();
  }));
  EXPECT_FALSE(sawLogin);
  EXPECT_THAT(TakeErrors(), testing::IsEmpty());
}

}  // namespace
}  // namespace game
