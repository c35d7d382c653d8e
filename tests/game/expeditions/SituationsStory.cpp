// Whatever the player is in the middle of, and whatever befalls him there: nothing moves, and nothing is lost, while he
// cannot see or act.
#include "engine/relay/RelayClient.h"
#include "game/Game.h"
#include "game/app/GameProcess.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/battle/hud/HudActions.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/Situations.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/net/requests/DayRequests.h"
#include "tests/game/expeditions/ExpeditionStory.h"

namespace game {
namespace {

struct Situation {
  Doing doing{};
  const char* name = "";
};

class SituationsStory : public ExpeditionStory, public testing::WithParamInterface<Situation> {
 protected:
  static constexpr double kLong = 120;

  static bool Is(Unseen rule) { return AnswersFor(GetParam().doing).unseen == rule; }
  static bool IsOut() { return Is(Unseen::StandsStill); }
  static float Health() {
    return AnswersFor(LevelScene::Here()).isDangerous ? HudActions::Current().HeroVitals().hp : 0;
  }

  void AwaitWindow(WindowID window) {
    Await("a window", [window] { return UIWindows::IsVisible(window); });
  }

  // As somebody who has never been here.
  void Reach() {
    Quit();
    Launch();
    SignIn(fmt::format("Player{}", ++players_));
    switch (GetParam().doing) {
      case Doing::Supper:
        servers->SkipTime(model::Player().endTime);
        return AwaitWindow(WindowID::NightBeginePanel);
      case Doing::Stop:
        EnterStop("The picnic place", GameSceneID::OffLine_PVE);
        return PickUp();
      case Doing::RoadMap:
      case Doing::DrivesStop:
        SetOut("A drive");
        RunSeconds(11, 0.1);
        AwaitMap();
        if (GetParam().doing == Doing::RoadMap) return;
        DriveOn();
        return PickUp();
      case Doing::Island:
        return EnterIsland();
      default:
        return;
    }
  }

  int SecondsOfTheDay() {
    int left = 0;
    OnServer([&](services::Player& player) { left = player.account.day.leftTime; });
    return left;
  }

  // As the window does it.
  void LookAway(double seconds) {
    world.SetSeen(false);
    RunFrames(1);
    Await("the server to know", [] { return IsLineQuiet(); });
    EXPECT_EQ(world.IsPaused(), Is(Unseen::Sleeps));
    servers->SkipTime(int(seconds));
    if (!world.IsPaused()) RunSeconds(seconds, 0.25);
    const bool slept = world.IsPaused();
    world.SetSeen(true);
    RunFrames(1, slept ? seconds : 0.02);
  }

  void ExpectToBeThere() {
    Await("where he was", [] { return LevelScene::Here() == GetParam().doing; });
  }

 private:
  int players_ = 0;
};

TEST_P(SituationsStory, WhoLooksAwayFindsEverythingAsHeHasLeftIt) {
  for (const double seconds : {30.0, kLong}) {
    SCOPED_TRACE(seconds);
    Reach();
    const float health = Health();
    const int day = SecondsOfTheDay();
    LookAway(seconds);
    ExpectToBeThere();
    EXPECT_EQ(Health(), health);
    EXPECT_NEAR(SecondsOfTheDay(), day, 2) << "the day waits";
    EXPECT_EQ(Clock::TimeScale(), 1);
    Await("the line", [] { return IsLineQuiet(); });
    EXPECT_NEAR(model::Player().leftTime, SecondsOfTheDay(), 3);
  }
}

TEST_P(SituationsStory, WithoutALineHeStaysWhereHeIsOrIsAskedToSignIn) {
  Reach();
  if (GetParam().doing == Doing::Island) IslandPlayer::MakeTough();
  if (offline::OffLineScene::Current()) Hero().Numbers().hp = 1e6;
  servers->Faults().DropAt("connector.handshake", 1000);
  DropLines();
  RunSeconds(5, 0.1);
  EXPECT_EQ(LevelScene::Here(), GetParam().doing);
  RunSeconds(60, 0.1);
  EXPECT_EQ(LevelScene::Here(), GetParam().doing);
  EXPECT_EQ(Player::Sees("Sign in again"), !IsOut());
  if (!IsOut()) return void(TakeErrors());
  servers->Faults().Clear();
  Await("the line", [] { return IsLineQuiet(); });
  EXPECT_EQ(LevelScene::Here(), GetParam().doing);
  TakeErrors();  // of the lost line
}

TEST_P(SituationsStory, TheWindowsCrossAsksWhatTheMenuAsks) {
  Reach();
  const TxT question = AnswersFor(GetParam().doing).quit;
  game::Close();
  EXPECT_EQ(world.QuitRequest().has_value(), question == TxT::menu_exitConfirm);
  if (world.QuitRequest()) return;
  EXPECT_TRUE(MsgBoxTipView::IsAsking(TxTExtensions::txt(question)));
  game::Close();
  EXPECT_TRUE(world.QuitRequest()) << "who clicks it again means it";
}

TEST_P(SituationsStory, BehindTheWordThatHeIsSignedInElsewhereNothingMoves) {
  constexpr int kSignedInElsewhere = 905;
  Reach();
  const float health = Health();
  servers->Kick(model::Login().UserID, kSignedInElsewhere);
  Await("the word", [] { return Player::Sees("Sign in again"); });
  RunSeconds(1);
  KeepShot(fmt::format("Situations_{}", GetParam().name));
  RunSeconds(kLong, 0.25);
  EXPECT_EQ(LevelScene::Here(), GetParam().doing);
  EXPECT_EQ(Health(), health);
  const int rubbish = Stock::Count(kRubbish, 1001);
  const std::string name = model::Login().UserID;
  Player::Click("TrueBtn");
  Await(
      "the login", [] { return GameScene::CurrentGSID() == GameSceneID::Login; }, 0.02);
  WaitForScene(GameSceneID::Login);
  EXPECT_EQ(Clock::TimeScale(), 1);
  SignIn(fmt::format("Player{}", 1));
  if (IsOut()) ComeHome();
  if (GetParam().doing == Doing::Stop || GetParam().doing == Doing::DrivesStop) {
    EXPECT_EQ(Stock::Count(kRubbish, 1001), rubbish + kFound);
  }
}

TEST_F(ExpeditionStory, WhoIsSignedInElsewhereOnHisWayReadsSoAndSignsInAgain) {
  constexpr int kSignedInElsewhere = 905;
  const auto isToldAndSignsInAgain = [this](const std::string& way) {
    Await(way, [] { return LevelScene::Here() == Doing::Between; });
    servers->Kick(model::Login().UserID, kSignedInElsewhere);
    Await("the word on " + way, [] { return Player::Sees("Sign in again"); });
    RunSeconds(1);
    Player::Click("TrueBtn");
    WaitForScene(GameSceneID::Login);
    EXPECT_EQ(Clock::TimeScale(), 1);
    SignIn();
    ComeHome();
  };
  for (const char* mission : {"The picnic place", "The island", "A drive"}) {
    SetOut(mission);
    isToldAndSignsInAgain(fmt::format("the way to {}", mission));
  }
  SetOut("A drive");
  AwaitMap();
  DriveHome();
  isToldAndSignsInAgain("the way home");
}

TEST_F(ExpeditionStory, WhoWaitsForAMatchIsFreeOnceTheLineIsBack) {
  for (int attempt = 0; attempt < 4; ++attempt) {
    SCOPED_TRACE(attempt);
    SetOut("The hospital");
    Await("the room", [] { return PerWorld<RelayClient>().IsInRoom(); });
    if (attempt % 2 == 0) servers->DropMatchLines();
    DropLines();
    servers->DropMatchLines();
    ComeHome();
  }
  TakeErrors();  // of the lost lines
}

TEST_F(ExpeditionStory, WhoseMatchIsCalledOffAtDuskReadsSo) {
  constexpr int kLastSeconds = 3;
  SetOut("The hospital");
  Await("the room", [] { return PerWorld<RelayClient>().IsInRoom(); });
  OnServer([](services::Player& player) { player.account.day.leftTime = kLastSeconds; });
  servers->SkipTime(kLastSeconds);
  Await("the word", [] { return Player::Sees("before the match could begin"); });
}

TEST_F(ExpeditionStory, WhoseOrderIsLostWithTheSessionReadsThatNothingWasPaid) {
  const auto act = [] { DayAndNightRequest().Request(); };
  NpcMgr::Order(NpcAiState::WorkBuild, heroes::Recruited().front(), *Building(BuildType::DefenseDoor), act);
  servers->Faults().DropAt("connector.handshake", 1000);
  DropLines();
  GameProcess::GameReLogin();
  WaitForScene(GameSceneID::Login);
  servers->Faults().Clear();
  SignIn();
  Await("the word", [] { return Player::Sees("Nothing has been paid"); });
  TakeErrors();  // of the lost line
}

INSTANTIATE_TEST_SUITE_P(All, SituationsStory,
                         testing::Values(Situation{Doing::Day, "Day"}, Situation{Doing::Supper, "Supper"},
                                         Situation{Doing::Stop, "Stop"}, Situation{Doing::RoadMap, "RoadMap"},
                                         Situation{Doing::DrivesStop, "DrivesStop"},
                                         Situation{Doing::Island, "Island"}),
                         [](const auto& played) { return std::string(played.param.name); });

}  // namespace
}  // namespace game
