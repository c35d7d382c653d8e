// Each situation of game/data/rules/Situations.h is reached, and then the window is minimized, the line lost, the game
// closed, or the player signed in elsewhere. Nothing may move or be lost while the player cannot see or act.
#include "engine/relay/RelayClient.h"
#include "game/Game.h"
#include "game/account/Event_Teach.h"
#include "game/app/GameProcess.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/battle/hud/HudActions.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/Situations.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/net/requests/DayRequests.h"
#include "tests/game/outings/OutingStory.h"
#include "tests/support/engine/DiskSync.h"

namespace game {
namespace {

struct Situation {
  Doing doing{};
  Doing back{};                                  // the situation after the next sign-in
  std::optional<std::vector<int>> lessons = {};  // the finished guides, if not all of them
};

class SituationsStory : public OutingStory, public testing::WithParamInterface<Situation> {
 protected:
  static constexpr double kLong = 120;

  static bool Is(Unseen rule) { return AnswersFor(GetParam().doing).unseen == rule; }
  static bool IsOut() { return GetParam().doing != Doing::Day && GetParam().back == Doing::Day; }
  static float Health() {
    return AnswersFor(LevelScene::Here()).isDangerous ? HudActions::Current().HeroVitals().hp : 0;
  }

  void AwaitWindow(WindowID window) {
    Await("a window", [window] { return UIWindows::IsVisible(window); });
  }

  // ComeIn signs in. A player with unfinished lessons comes to them, and not to the motel.
  void ComeIn(const std::string& name) {
    if (!GetParam().lessons) return SignIn(name);
    Player::Type("InputUsername", name);
    Player::Click("Login_Dev_c");
    Await("the lessons", [] { return LevelScene::Here() == GetParam().back && model::Player().loadIsDone; });
    RunSeconds(1, 0.05);
  }

  // Reach signs a new player in, and plays up to the situation of the test.
  void Reach() {
    Quit();
    const std::string name = fmt::format("Player{}", ++players_);
    if (const auto& lessons = GetParam().lessons)
      servers->WithPlayer(servers->SignIn(name).userID,
                          [&](services::Player& player) { player.account.guides = *lessons; });
    Launch();
    ComeIn(name);
    switch (GetParam().doing) {
      case Doing::LessonsOuting:
        return GoOnALessonsOuting();
      case Doing::Watch:
      case Doing::Morning:
        servers->SkipTime(model::Player().endTime);
        AwaitWindow(WindowID::NightBeginePanel);
        Player::Click("CostFood");
        AwaitWindow(WindowID::NightDefenceModelPanel);
        Player::Click(GetParam().doing == Doing::Watch ? "StartOKButton" : "SkipButton");
        return AwaitThat(GetParam().doing);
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

  void GoOnALessonsOuting() {
    const auto offers = [](const char* button) { return Player::Find(button) && Player::CanPress(button); };
    Await("the outing", [&] {
      if (offers("next")) Player::Click("next");
      return offers("OuterTaskBtn_p");
    });
    RunSeconds(0.5);
    Player::Click("OuterTaskBtn_p");
    RunSeconds(0.5);
    Player::Click("GoBtn");
    AwaitThat(Doing::LessonsOuting);
    Await("the loading screen to go", [] { return !Player::Sees("Loading"); });
    RunSeconds(1, 0.05);
  }

  DayNet ServersDay() {
    DayNet day;
    OnServer([&](services::Player& player) { day = player.account.day; });
    return day;
  }

  // SecondsGone returns the seconds of the day that have passed; 0 once the day is over, because then the next one
  // waits.
  int SecondsGone() {
    const DayNet day = ServersDay();
    const bool isOver = DayType(day.dayOrNight) == DayType::Night || day.leftTime == 0;
    return isOver ? 0 : day.totalTime - day.leftTime;
  }

  // LookAway does what the window does when it is minimized.
  void LookAway(double seconds) {
    world.SetSeen(false);
    RunFrames(1);
    AwaitQuietLine();
    EXPECT_EQ(world.IsPaused(), Is(Unseen::Sleeps));
    if (!world.IsPaused()) RunSeconds(seconds, 0.25);
    AwaitQuietLine();
    servers->SkipTime(int(seconds));
    const bool slept = world.IsPaused();
    world.SetSeen(true);
    RunFrames(1, slept ? seconds : 0.02);
  }

  // Later returns the situation two minutes later. One that goes on unseen has led to `back` by then.
  static Doing Later() { return Is(Unseen::GoesOn) ? GetParam().back : GetParam().doing; }

  // AwaitThat awaits the window for Morning, because the day has already begun behind the result of a watch.
  void AwaitThat(Doing doing) {
    if (doing == Doing::Morning) return AwaitWindow(WindowID::NightDefenceResultPanel);
    Await(EnumName(doing), [doing] { return LevelScene::Here() == doing; });
  }

 private:
  int players_ = 0;
};

TEST_P(SituationsStory, AMinimizedGameIsFoundAsItWasLeft) {
  for (const double seconds : {30.0, kLong}) {
    SCOPED_TRACE(seconds);
    Reach();
    const float health = Health();
    const int gone = SecondsGone();
    LookAway(seconds);
    AwaitThat(Later());
    EXPECT_EQ(Health(), health);
    EXPECT_NEAR(SecondsGone(), gone, 2) << "the day waits";
    EXPECT_EQ(Clock::TimeScale(), 1);
    AwaitQuietLine();
    EXPECT_NEAR(model::Player().leftTime, ServersDay().leftTime, 3);
  }
}

TEST_P(SituationsStory, WithoutALineTheGameWaitsWhereItIsOrAsksToSignIn) {
  Reach();
  if (GetParam().doing == Doing::Island) IslandPlayer::MakeTough();
  if (offline::OffLineScene::Current()) Hero().Numbers().hp = 1e6;
  servers->Faults().DropAt("connector.handshake", 1000);
  DropLines();
  RunSeconds(5, 0.1);
  EXPECT_EQ(LevelScene::Here(), GetParam().doing);
  RunSeconds(60, 0.1);
  EXPECT_EQ(LevelScene::Here(), Later());
  const auto isAsked = [] { return Player::Sees("Sign in again"); };
  if (AnswersFor(Later()).noLine == NoLine::AsksToSignIn) {
    Await("the question", isAsked);  // the last attempts may take longer on a busy machine
    return void(TakeErrors());
  }
  EXPECT_FALSE(isAsked());
  servers->Faults().Clear();
  AwaitQuietLine();
  EXPECT_EQ(LevelScene::Here(), GetParam().doing);
  TakeErrors();  // of the lost line
}

TEST_P(SituationsStory, TheWindowsCrossAsksWhatTheMenuAsks) {
  Reach();
  if (offline::OffLineScene::Current()) SendAFoe();
  const TxT question = AnswersFor(GetParam().doing).quit;
  game::Close();
  EXPECT_EQ(world.QuitRequest().has_value(), question == TxT::menu_exitConfirm);
  if (world.QuitRequest()) return;
  EXPECT_TRUE(MsgBoxTipView::IsAsking(TxTExtensions::txt(question)));
  if (Is(Unseen::StandsStill)) {
    const float health = Health();
    const int gone = SecondsGone();
    RunSeconds(kLong, 0.25);
    EXPECT_EQ(Health(), health) << "nobody is hurt while the question stands";
    AwaitQuietLine();
    servers->SkipTime(int(kLong));
    if (AnswersFor(GetParam().doing).isDangerous) {
      EXPECT_NEAR(SecondsGone(), gone, 2) << "the day at home waits, too";
    }
    EXPECT_TRUE(MsgBoxTipView::IsAsking(TxTExtensions::txt(question)));
  }
  game::Close();
  EXPECT_TRUE(world.QuitRequest()) << "a second click confirms the first";
}

TEST_P(SituationsStory, BehindTheNoticeOfASignInElsewhereNothingMoves) {
  constexpr int kSignedInElsewhere = 905;
  Reach();
  const float health = Health();
  servers->Kick(model::Login().UserID, kSignedInElsewhere);
  Await("the word", [] { return Player::Sees("Sign in again"); });
  RunSeconds(1);
  KeepShot("Situations_" + EnumName(GetParam().doing));
  RunSeconds(kLong, 0.25);
  EXPECT_EQ(LevelScene::Here(), Later());
  EXPECT_EQ(Health(), health);
  const int rubbish = Stock::Count(kRubbish, 1001);
  const std::string name = model::Login().UserID;
  Player::Click("TrueBtn");
  Await(
      "the login", [] { return GameScene::CurrentGSID() == GameSceneID::Login; }, 0.02);
  WaitForScene(GameSceneID::Login);
  EXPECT_EQ(Clock::TimeScale(), 1);
  ComeIn("Player1");
  if (IsOut()) ComeHome();
  AwaitThat(GetParam().back);
  if (GetParam().doing == Doing::Stop || GetParam().doing == Doing::DrivesStop) {
    EXPECT_EQ(Stock::Count(kRubbish, 1001), rubbish + kFound);
  }
}

TEST_F(OutingStory, TheDayGoesOnOnceAFullDiskHasRoomForThePlayersReturn) {
  const auto sees = [this] {
    bool looks = false;
    OnServer([&looks](const services::Player& player) { looks = player.isLooking; });
    return looks;
  };
  world.SetSeen(false);
  RunFrames(1);
  Await("the server to know", [&] { return !sees(); });
  engine::diskFailsToSync = true;
  world.SetSeen(true);
  RunSeconds(1);
  AwaitQuietLine();
  engine::diskFailsToSync = false;
  EXPECT_FALSE(sees());
  Await("the server to hear it again", sees);
  TakeErrors();  // of the disk
}

TEST_F(OutingStory, ASignInElsewhereDuringADepartureIsToldAndThePlayerCanSignInAgain) {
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

TEST_F(OutingStory, AHeroWhoWaitsForAMatchIsFreeOnceALostLineIsBack) {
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

TEST_F(OutingStory, AMatchThatIsCalledOffAtDuskIsTold) {
  constexpr int kLastSeconds = 3;
  SetOut("The hospital");
  Await("the room", [] { return PerWorld<RelayClient>().IsInRoom(); });
  OnServer([](services::Player& player) { player.account.day.leftTime = kLastSeconds; });
  servers->SkipTime(kLastSeconds);
  Await("the word", [] { return Player::Sees("before the match could begin"); });
}

TEST_F(OutingStory, AnOrderThatIsLostWithTheSessionIsToldToHaveCostNothing) {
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

// MatchSituationsStory.cpp has the situations of a match, which goes on without the player.
const Situation kSituations[] = {
    {Doing::Prologue, Doing::Prologue, std::vector<int>{}},
    {Doing::Lesson, Doing::Lesson, std::vector{int(Event_Teach::TeachBasement_WFCheck)}},
    {Doing::LessonsOuting, Doing::Lesson, std::vector{int(Event_Teach::TeachBasement_ItemCheck)}},
    {Doing::Day, Doing::Day},
    {Doing::Supper, Doing::Supper},
    {Doing::Watch, Doing::Morning},
    {Doing::Morning, Doing::Morning},
    {Doing::Stop, Doing::Day},
    {Doing::RoadMap, Doing::Day},
    {Doing::DrivesStop, Doing::Day},
    {Doing::Island, Doing::Day},
};
INSTANTIATE_TEST_SUITE_P(All, SituationsStory, testing::ValuesIn(kSituations),
                         [](const auto& played) { return std::string(EnumName(played.param.doing)); });

}  // namespace
}  // namespace game
