// The player looks away, quits or loses the line while waiting for a match, playing it or reading its result. The match
// goes on, and the player hears once, at home, how it has ended.

#include "engine/relay/RelayClient.h"
#include "game/Game.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/scene/PVPScene.h"
#include "game/core/GlobalConfig.h"
#include "tests/game/outings/OutingStory.h"

namespace game {
namespace {

class MatchSituationsStory : public OutingStory, public testing::WithParamInterface<Doing> {
 protected:
  // Reach picks the length of the match from these. MatchsEnd always gets kSoonOver, whatever the
  // caller passes.
  static constexpr int kSoonOver = 15, kOverWithinTwoMinutes = 60, kLong = 600;  // seconds
  static constexpr int kHero = 1001, kPlank = 1001;

  void AwaitInMatch(const std::string& what, FunctionRef<bool()> condition, double seconds = 120) {
    if (!WaitInMatch(condition, seconds)) throw std::runtime_error("waited in vain for " + what);
  }

  void Live(double seconds) {
    // Measured on the real clock. The limit below is a second longer, so that the time runs out
    // before the patience does.
    const double end = Clock::RealTime() + seconds;
    AwaitInMatch(
        "the time to pass", [end] { return Clock::RealTime() >= end; }, seconds + 1);
  }

  void AwaitThat(Doing doing) {
    AwaitInMatch(EnumName(doing), [doing] { return LevelScene::Here() == doing; });
  }

  // Reach signs a new player in. Their hero cannot be killed, and finds something at once.
  void Reach(int matchSeconds = kLong) {
    // Each call starts over with a new name, Player1, then Player2, so the rounds of a loop share
    // no stock and no outing.
    Quit();
    StartServicesForMatches();
    Launch();
    SignIn(name_ = fmt::format("Player{}", ++players_));
    GlobalConfig::Current().FourGameTime = GetParam() == Doing::MatchsEnd ? kSoonOver : matchSeconds;
    // Both counts are taken before setting out; ComeBack and ComeHomeWithTheBag compare with them.
    planks_ = Planks();
    outings_ = Outings();
    SetOut("The station");
    AwaitInMatch("the room", [] { return PerWorld<RelayClient>().IsInRoom(); });
    // A hero still at the portal has no match yet, so this case returns before anything is found.
    if (GetParam() == Doing::AtThePortal) return AwaitThat(Doing::AtThePortal);
    AwaitInMatch("the match", [] { return GameScene::Scene<PVPScene>() != nullptr; });
    bool hasFound = false;
    // The signal can come many times, and the exchange lets the first one alone do the work. The
    // subscription refers to the local `hasFound`, so it must not outlive this method.
    const Subscription luck = Ref<PVPScene>(GameScene::Scene<PVPScene>())->world().reconciled.Subscribe([&](int) {
      if (std::exchange(hasFound, true)) return;
      PlayerEntity& own = *Service<PlayerService>().mainPlayer;
      own.role().allRoleProps[Prop_PVP::HP].SetValue(0, 1'000'000, true);
      own.role().allRoleProps[Prop_PVP::RADIATION_DEFENCE].ReplaceValue(0, 0, true);
      own.truth().currHp = own.MaxHp();
      Service<ItemService>().SetItem(own, ItemType::RawMaterial, kPlank, kFound);
    });
    AwaitInMatch("something to find", [&] { return hasFound; });
    Live(1);
    if (GetParam() == Doing::MatchsEnd)
      AwaitInMatch("the result", [] { return UIWindows::IsVisible(WindowID::SettleAccounts); });
    EXPECT_EQ(LevelScene::Here(), GetParam());
  }

  static int Outings() { return heroes::Record(kHero).GetActivityCout(ActivityType::OutCout); }

  // Counts on the server, so planks that merely show on the client do not pass.
  int Planks() {
    int count = 0;
    OnServer([&](services::Player& player) { count = player.Count({ItemType::RawMaterial, kPlank, 1}); });
    return count;
  }

  void LoseEveryLine() {
    // The handshakes are barred before the lines are dropped, so no reconnection slips in between.
    // They stay barred until a story clears the faults.
    for (const char* step : {"connector.handshake", "relay.handshake"}) servers->Faults().DropAt(step, 1000);
    DropLines();
    servers->DropMatchLines();
  }

  // ComeBack expects the hero home from the portal, and that no outing was counted.
  void ComeBack() {
    ComeHome();
    EXPECT_EQ(Outings(), outings_);
  }

  // ComeHomeWithTheBag expects the finds at home, and one message about them.
  void ComeHomeWithTheBag() {
    AwaitInMatch("the motel", [] { return GameScene::CurrentGSID() == GameSceneID::Main_Motel; });
    Await("the list of gains", [] { return IsToldOfGains(); });
    ComeHome();
    EXPECT_EQ(Planks(), planks_ + kFound);
    // Signing in again with nothing changed would bring the message back if it had not been marked
    // as told.
    SignInAgainAfter([](services::Player&) {});
    RunSeconds(3, 0.1);
    EXPECT_FALSE(IsToldOfGains() || MsgBoxTipView::IsUp()) << "it is told once";
  }

  void SignInAsked() {
    Player::Click("TrueBtn");
    WaitForScene(GameSceneID::Login);
    SignIn(name_);
  }

  int planks_ = 0, outings_ = 0;
  std::string name_;

 private:
  int players_ = 0;
};

TEST_P(MatchSituationsStory, AMatchGoesOnWhileTheWindowIsMinimizedAndItsEndWaitsAtHome) {
  for (const int seconds : {30, 120}) {
    SCOPED_TRACE(seconds);
    // At the result the match ends in both rounds. In a match it ends in the second, where 120
    // seconds outlast its 60. From the portal it never ends here: the wait turns into a match of
    // 600 seconds, which must be running afterwards.
    const bool ends = GetParam() == Doing::MatchsEnd || (GetParam() == Doing::Match && seconds == 120);
    Reach(ends ? kOverWithinTwoMinutes : kLong);
    world.SetSeen(false);
    if (!ends) {
      Live(seconds);
      EXPECT_EQ(LevelScene::Here(), Doing::Match);
      continue;
    }
    // The game has to reach the motel and pause there by itself while nobody looks. Only then is
    // the window shown again.
    AwaitInMatch("the motel, where the day waits", [this] { return world.IsPaused(); });
    world.SetSeen(true);
    ComeHomeWithTheBag();
  }
}

TEST_P(MatchSituationsStory, WithoutALineThePlayerReturnsToTheMatchOrHome) {
  for (const int seconds : {5, 65}) {
    SCOPED_TRACE(seconds);
    Reach();
    LoseEveryLine();
    Live(seconds);
    // From the portal the hero is home after 5 seconds already, from the result after 65, and from
    // a match in neither round.
    const bool isHome = GetParam() == Doing::AtThePortal || (GetParam() == Doing::MatchsEnd && seconds == 65);
    EXPECT_EQ(LevelScene::Here(), isHome ? Doing::Day : GetParam());
    // Losing the line at the result goes unmentioned after 5 seconds. In the other cases a message
    // is up.
    EXPECT_EQ(MsgBoxTipView::IsUp(), isHome || GetParam() == Doing::Match) << "the player is told";
    // Has to come before signing in, which would fail while the handshakes are still dropped.
    servers->Faults().Clear();
    if (Player::Sees("Sign in again")) SignInAsked();
    if (GetParam() == Doing::AtThePortal) ComeBack();
    if (GetParam() == Doing::Match) {
      AwaitInMatch("the way back in", [] { return PerWorld<RelayClient>().IsInRoom() && IsLineQuiet(); });
      EXPECT_EQ(LevelScene::Here(), Doing::Match);
    }
    if (GetParam() == Doing::MatchsEnd) ComeHomeWithTheBag();
    TakeErrors();  // of the lost lines
  }
}

TEST_P(MatchSituationsStory, TheWindowsCrossAsksWhatTheMenuAsks) {
  Reach();
  game::Close();
  // At the portal and at the result the first click quits at once. In a match it brings up the
  // warning, and no quitting is asked for yet.
  EXPECT_EQ(world.QuitRequest().has_value(), GetParam() != Doing::Match);
  if (world.QuitRequest()) return;
  EXPECT_TRUE(Player::Sees("What you have found will be lost"));
  game::Close();
  EXPECT_TRUE(world.QuitRequest()) << "a second click confirms the first";
}

TEST_P(MatchSituationsStory, ASignInElsewhereDuringAMatchFreesTheHeroThereAndTellsOfTheBag) {
  constexpr int kSignedInElsewhere = 905;
  Reach();
  servers->Kick(model::Login().UserID, kSignedInElsewhere);
  AwaitInMatch("the word", [] { return Player::Sees("Sign in again"); });
  Live(1);
  KeepShot("Situations_" + EnumName(GetParam()));
  // The message must stay for half a minute more, so the client may not sign in again by itself
  // and push the other one out.
  Live(30);
  EXPECT_TRUE(Player::Sees("Sign in again"));
  SignInAsked();
  // What the new sign-in brings depends on the moment: after the result the bag is home, at the
  // portal no outing was counted, and in a match the bag is lost, so the planks are as many as
  // before.
  if (GetParam() == Doing::MatchsEnd) return ComeHomeWithTheBag();
  if (GetParam() == Doing::AtThePortal) return ComeBack();
  Await("the word there", [] { return Player::Sees("but the bag is lost"); });
  ComeHome();
  EXPECT_EQ(Planks(), planks_);
}

INSTANTIATE_TEST_SUITE_P(All, MatchSituationsStory, testing::Values(Doing::AtThePortal, Doing::Match, Doing::MatchsEnd),
                         [](const auto& played) { return std::string(EnumName(played.param)); });

}  // namespace
}  // namespace game
