// A whole match between two games, each in a process of its own, over the services' real sockets: from the motel
// through the portal, with a slow line that breaks on the way, and home again with the loot.
#include <gmock/gmock.h>

#include <fstream>
#include <random>
#include <thread>

#include "engine/input/Input.h"
#include "engine/relay/RelayClient.h"
#include "engine/ui/visuals/Image.h"
#include "game/app/GameProcess.h"
#include "game/base/work/HeroFacts.h"
#include "game/battle/lobby/RelayGameUtil.h"
#include "game/battle/lobby/RelayLobbyNet.h"
#include "game/battle/lockstep/LockstepLauncher.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/rules/Reach.h"
#include "game/battle/scene/PVPScene.h"
#include "game/core/GlobalConfig.h"
#include "game/data/Model.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/social/MessageCenterInfo.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/framework/ui/kit/Hearing.h"
#include "game/net/NetClient.h"
#include "services/matches/Portal.h"
#include "services/outings/Outings.h"
#include "tests/support/AnyLine.h"
#include "tests/support/GameTest.h"
#include "tests/support/SecondGame.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

constexpr const char *kBegin = "begin", *kHashes = "hashes";  // files in `home` by which the two games communicate
constexpr int kMatchSeconds = 40, kFindTick = 60, kFound = 3;
constexpr ItemType kFind = ItemType::RawMaterial;
constexpr int kPlank = 1001, kHero = 1001, kSignedInElsewhere = 905;

class MatchStory : public GameTest {
 protected:
  MatchStory() { StartServicesForMatches(); }
  explicit MatchStory(const Files::Path& host) : GameTest(host) {}

  [[nodiscard]] bool Await(FunctionRef<bool()> condition, double seconds = 90) {
    return WaitInMatch(condition, seconds, [this] {
      if (meanwhile) meanwhile();
    });
  }

  void Enter(const std::string& name) {
    Launch();
    SignIn(name);
    GlobalConfig::Current().FourGameTime = kMatchSeconds;
  }

  void GoThroughThePortal() {
    RunSeconds(2, 0.1);
    if (UIWindows::IsVisible(WindowID::GetItem)) ui::Player::Click("GetItemPanel/CloseBtn");  // loot of before
    for (const char* button : {"OuterTaskBtn", "'The station'", "GoBtn"}) {
      ui::Player::Click(button);
      RunSeconds(0.5);
    }
  }

  bool IsAwayByTheServer() {
    bool isAway = false;
    servers->WithPlayer(model::Login().UserID, [&](services::Player& player) {
      const services::Outing* outing = services::OutingOf(player, heroes::Record(kHero).heroGUID);
      isAway = outing && services::IsAway(player, *outing);
    });
    return isAway;
  }

  static void MakeTough(PlayerEntity& player) {
    player.role().allRoleProps[Prop_PVP::HP].SetValue(0, 1'000'000, true);
    player.role().allRoleProps[Prop_PVP::RADIATION_DEFENCE].ReplaceValue(0, 0, true);
    player.truth().currHp = player.MaxHp();
  }

  // Watch notes the state after every tick of the truth pass. So that the story does not depend on chance meetings and
  // finds, the players cannot be killed, and find planks at kFindTick. Both games do the same.
  void Watch() {
    BattleWorld& battle = Ref<PVPScene>(GameScene::Scene<PVPScene>())->world();
    watching_ = battle.reconciled.Subscribe([this, &battle](int tick) {
      for (PlayerEntity* player : AllPlayers()) {
        if (player->role().roleControl != RoleControl::Manual) continue;
        if (tick == 1) MakeTough(*player);
        if (tick == kFindTick) Service<ItemService>().SetItem(*player, kFind, kPlank, kFound);
      }
      hashes.push_back(battle.Hash().Value());
    });
  }

  // BeginAMatch also plays for a moment.
  void BeginAMatch() {
    GoThroughThePortal();
    if (!Await([] { return GameScene::Scene<PVPScene>() != nullptr; })) throw std::runtime_error("no match has begun");
    Watch();
    if (!Await([this] { return hashes.size() > 20; })) throw std::runtime_error("the match stands still");
  }

  void PlayToTheEnd() {
    ASSERT_TRUE(Await([] { return RelayGameUtil::RobotCount() > 0; }));
    KeepShot("MatchStory-portal");
    ASSERT_TRUE(Await([] { return GameScene::Scene<PVPScene>() != nullptr; }));
    Watch();
    players = int(PerWorld<RelayClient>().Room().players.size());
    ASSERT_TRUE(Await([this] { return hashes.size() > 1; }));
    using ui::Player;
    ASSERT_TRUE(Await([this] {
      if (MsgBoxTipView::IsUp()) {
        if (losses++ == 0) KeepShot("MatchStory-lost");
        Player::ClickAt(Player::MiddleOf("TrueBtn"));
      }
      // Lead the hero round a small square, which stays inside the match's zone. FeedKey takes no frames of its own: a
      // game whose clock is faster than the match's sends so much that the relay hangs up.
      const Key ways[] = {Key::D, Key::W, Key::A, Key::S};
      for (size_t way = 0; way < std::size(ways); ++way) Input::FeedKey(ways[way], hashes.size() / 8 % 4 == way);
      return UIWindows::IsVisible(WindowID::SettleAccounts);
    }));
    watching_ = {};
    KeepShot("MatchStory-result");
    Player::Click("ButtonExit");
    WaitForScene(GameSceneID::Main_Motel);
  }

  void GiveUpWithoutALine() {
    ui::Player::Click("TrueBtn");  // closes the notice
    ui::Player::Press(Key::Escape);
    RunSeconds(0.3);
    for (const char* button : {"btn_Back", "OKBtn"}) {
      ui::Player::Click(button);
      RunSeconds(0.3);
    }
  }

  int PlanksOf(const std::string& userID) {
    int count = 0;
    servers->WithPlayer(userID, [&](services::Player& player) { count = player.Count({kFind, kPlank, 1}); });
    return count;
  }

  std::function<void()> meanwhile;
  std::vector<uint64_t> hashes;
  int losses = 0, players = 0;

 private:
  Subscription watching_;
};

class MatchOnAnyLine : public MatchStory, public OnAnyLine {
 protected:
  // ReadNotices clicks by position, because a notice may close by itself at that moment, once the line is back or the
  // match is over.
  static void ReadNotices() {
    for (const char* button : {"TrueBtn", "ShowStringCloseBtn"})
      if (ui::Player::Find(button) && ui::Player::CanPress(button)) ui::Player::ClickAt(ui::Player::MiddleOf(button));
  }

  // GetIntoAMatch tries again when the hero is sent home from the portal.
  void GetIntoAMatch() {
    const auto isIn = [] { return GameScene::Scene<PVPScene>() != nullptr; };
    for (int tries = 0; !isIn(); ++tries) {
      if (tries == 8) throw std::runtime_error("no match has begun");
      RunSeconds(0.5);  // new boxes ignore presses for a moment
      ReadNotices();
      GoThroughThePortal();
      const bool isSettled = Await([&] { return isIn() || (heroes::IsFree(kHero) && IsLineQuiet()); });
      if (!isSettled) throw std::runtime_error("the hero neither goes nor comes back");
    }
  }
};

TEST_P(MatchOnAnyLine, AMatchIsPlayedToItsEndAndCountsOnce) {
  Enter("Ada");
  const int planks = PlanksOf(model::Login().UserID);
  const int outings = heroes::Record(kHero).GetActivityCout(ActivityType::OutCout);
  BreakTheLine(servers);
  GetIntoAMatch();
  Watch();
  ASSERT_TRUE(Await([] {
    ReadNotices();
    return UIWindows::IsVisible(WindowID::SettleAccounts);
  }));
  EXPECT_FALSE(model::Relay().failure);
  ui::Player::Click("ButtonExit");
  WaitForScene(GameSceneID::Main_Motel);
  ASSERT_TRUE(Await([] { return heroes::IsFree(kHero) && IsLineQuiet(); }));
  EXPECT_EQ(PlanksOf(model::Login().UserID), planks + kFound);
  EXPECT_EQ(heroes::Record(kHero).GetActivityCout(ActivityType::OutCout), outings - 1);
  EXPECT_TRUE(InStep());
}
ON_ANY_LINE_BUT_KILLED(MatchOnAnyLine)

// Liar is the third player's device, without a game: it joins by itself, and then sends random data.
struct Liar {
  Liar(const services::Services& servers, const services::Login& login) {
    relay.serverHost = "127.0.0.1";
    relay.serverPort = servers.RelayPort();
    relay.SetProperties({{"RoleId", kHero + 1}, {"Prop", {{"1", 1e9}}}});
    relay.Connect({{"userID", login.userID}, {"token", login.token}});
  }

  // Act limits its messages, or the relay would hang up.
  void Act() {
    const auto now = std::chrono::steady_clock::now();
    if (now - last < std::chrono::milliseconds(150)) return;
    last = now;
    if (relay.state == RelayClient::State::InLobby)  // tries until the others have opened a room
      relay.JoinRandomRoom("mwLobby", "C0 = 15 AND C1 = 1", 4);
    if (!relay.IsInRoom()) return;
    relay.SetProperties({{"LoadEnd", true}, {"Radiation", int(chance())}});
    std::string rubbish(chance() % 50, '\0');
    for (char& byte : rubbish) byte = char(chance());
    relay.Raise(int(32 + chance() % 8), rubbish);
    for (const RelayPlayer& player : relay.Room().players)
      relay.Raise(int(RelayEvent::PlayerEnd), ToJsonText(json::object{{"1", player.actorNr}, {"2", 1}, {"14", 1}}));
    std::string command(14, '\0');
    for (char& byte : command) byte = char(chance());
    command[5] = 0;  // no command to leave the match
    relay.Raise(int(RelayEvent::Command), WriteRelayTable({{1, "x"}, {2, command}}));
  }

  RelayClient relay;
  std::mt19937 chance{1};
  std::chrono::steady_clock::time_point last{};
};

class SecondPlayer : public MatchStory {
 protected:
  SecondPlayer() : MatchStory(SecondGame::Host()) {}
};

TEST_F(SecondPlayer, DISABLED_Plays) {
  const Files::Path host = SecondGame::Host();
  Enter("Bob");
  ASSERT_TRUE(Await([&] { return std::filesystem::exists(host / kBegin); }));
  GoThroughThePortal();
  PlayToTheEnd();
  std::ofstream file(host / kHashes);
  for (const uint64_t hash : hashes) file << hash << '\n';
}

TEST_F(MatchStory, TwoPlayersALiarAndARobotPlayTheSameMatchAcrossALostLineAndTheLootComesHome) {
  const std::string ada = servers->SignIn("Ada").userID, bob = servers->SignIn("Bob").userID;
  const int planksOfAda = PlanksOf(ada), planksOfBob = PlanksOf(bob);
  SecondGame partner(home, "SecondPlayer");
  Enter("Ada");
  ASSERT_TRUE(Await([this] { return servers->PlayersOnline() == 2; }));
  servers->Faults().DelayLines(std::chrono::milliseconds(10));
  std::ofstream(home / kBegin) << "now";
  GoThroughThePortal();
  Liar liar(*servers, servers->SignIn("Mallory"));
  bool cut = false;
  meanwhile = [&] {
    liar.Act();
    if (hashes.size() < 150 || std::exchange(cut, true)) return;
    KeepShot("MatchStory-match");
    servers->DropMatchLines();
  };
  PlayToTheEnd();
  meanwhile = nullptr;
  EXPECT_EQ(players, 3) << "the liar sits among them";
  ASSERT_EQ(partner.Wait(), 0);

  std::vector<uint64_t> others;
  std::ifstream file(home / kHashes);
  for (uint64_t hash = 0; file >> hash;) others.push_back(hash);
  EXPECT_GT(losses, 0);
  // Beyond the match's end the states may differ, because a player who has left the room has an empty record of the
  // match while the last frames run out.
  const size_t wholeMatch = kMatchSeconds * 15;
  ASSERT_GE(std::min(hashes.size(), others.size()), wholeMatch);
  for (size_t tick = 0; tick < wholeMatch; ++tick)
    ASSERT_EQ(hashes[tick], others[tick]) << "the two part in tick " << tick + 1;
  EXPECT_EQ(PlanksOf(ada), planksOfAda + kFound);
  EXPECT_EQ(PlanksOf(bob), planksOfBob + kFound);
  EXPECT_TRUE(InStep());
}

// The line can break before the report: a game that is behind works through the frames that it has, and so may reach
// the end without a line. Or it breaks after the report, when the relay knows the end and the player does not.
TEST_F(MatchStory, ALineLostAsTheTimeRunsOutStillBringsTheResult) {
  constexpr int kShortMatch = 10, kLastTick = kShortMatch * 15;
  const auto pause = [](int milliseconds) { std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds)); };
  Enter("Ada");
  GlobalConfig::Current().FourGameTime = kShortMatch;
  for (const bool reported : {false, true}) {
    SCOPED_TRACE(reported ? "after the report" : "before the report");
    hashes.clear();
    losses = 0;
    GoThroughThePortal();
    ASSERT_TRUE(Await([] { return GameScene::Scene<PVPScene>() != nullptr; }));
    Watch();
    ASSERT_TRUE(Await([this] { return !hashes.empty(); }));
    BattleWorld& battle = Ref<PVPScene>(GameScene::Scene<PVPScene>())->world();
    const Subscription beforeTheEnd = battle.reconciled.Subscribe([&](int) {
      if (reported) return;
      if (hashes.size() == kLastTick - 60) pause(1500);  // so that the last frames arrive before the line breaks
      if (hashes.size() == kLastTick - 10) servers->DropMatchLines();
    });
    const Subscription atTheEnd = battle.reports.OnLocalTimeOver.Subscribe([&](int) {
      if (!reported) return;
      servers->Faults().DelayLines(std::chrono::milliseconds(1000));
      pause(300);
      servers->DropMatchLines();
      servers->Faults().DelayLines({});
    });
    ASSERT_TRUE(Await(
        [this] {
          if (MsgBoxTipView::IsUp() && ++losses) ui::Player::ClickAt(ui::Player::MiddleOf("TrueBtn"));
          return UIWindows::IsVisible(WindowID::SettleAccounts);
        },
        30));
    EXPECT_GT(losses, 0);
    ui::Player::Click("ButtonExit");
    WaitForScene(GameSceneID::Main_Motel);
  }
}

TEST_F(MatchStory, AMatchWaitsForAPlayerWhoMinimizesTheWindowAtThePortal) {
  Enter("Ada");
  EXPECT_FALSE(world.RunsInBackground());
  GoThroughThePortal();
  ASSERT_TRUE(Await([] { return PerWorld<RelayClient>().IsInRoom(); }));
  EXPECT_TRUE(world.RunsInBackground());
}

TEST_F(MatchStory, APlayerWhoSignsOutAtThePortalLeavesTheRoom) {
  Enter("Ada");
  GoThroughThePortal();
  ASSERT_TRUE(Await([] { return PerWorld<RelayClient>().IsInRoom(); }));
  GameProcess::GameReLogin();
  EXPECT_FALSE(PerWorld<RelayClient>().IsConnected());
  WaitForScene(GameSceneID::Login);
  EXPECT_EQ(RelayLobbyNet::Instance(), nullptr);
  SignIn("Bob");
  GoThroughThePortal();
  ASSERT_TRUE(Await([] { return PerWorld<RelayClient>().IsInRoom(); }));
  EXPECT_EQ(PerWorld<RelayClient>().LocalPlayer().nickname, "Bob");
}

TEST_F(MatchStory, NoSecondHeroCanGoToAMatchBeforeTheFirstIsBack) {
  constexpr int kNotSaved = 28801;
  Enter("Ada");
  GlobalConfig::Current().FourGameTime = 600;
  BeginAMatch();
  Quit();
  servers->Faults().AnswerWith("logic.pvpHandler.finish", kNotSaved);  // otherwise the hero would be home
  Launch();
  SignIn("Ada");
  RunSeconds(2, 0.1);
  for (const char* button : {"ShowStringCloseBtn", "OuterTaskBtn", "'The station'"}) {
    ui::Player::Click(button);
    RunSeconds(0.5);
  }
  EXPECT_TRUE(ui::Player::Sees("Somebody is out already"));
  EXPECT_FALSE(ui::Player::CanPress("GoBtn"));
}

// With the services on the player's own machine, they end with the game, and know of no match when they start again.
TEST_F(MatchStory, AfterTheGameWasClosedDuringAMatchTheLostBagIsToldOnce) {
  Enter("Ada");
  GlobalConfig::Current().FourGameTime = 600;
  BeginAMatch();
  Quit();
  StartServicesForMatches();
  Enter("Ada");
  ASSERT_TRUE(Await([] { return MsgBoxTipView::IsUp(); }));
  EXPECT_TRUE(ui::Player::Sees("the bag is lost"));
  RunSeconds(0.5);
  KeepShot("MatchStory-closed");
  EXPECT_TRUE(heroes::IsFree(kHero));
  EXPECT_THAT(model::Messages().AllMessage().Values().back(), testing::HasSubstr("but the bag is not"));
  EXPECT_TRUE(InStep());

  for (const bool hasRead : {false, true}) {
    Quit();
    Enter("Ada");
    RunSeconds(3, 0.1);
    EXPECT_EQ(MsgBoxTipView::IsUp(), !hasRead);
    if (!hasRead) ui::Player::Click("ShowStringCloseBtn");
    RunSeconds(1, 0.1);
  }
}

TEST_F(MatchStory, GivingUpAMatchWithoutALineLeadsHomeHoweverTheNoticeIsClosed) {
  Enter("Ada");
  GlobalConfig::Current().FourGameTime = 600;  // otherwise the result may come first on a busy machine
  BeginAMatch();
  for (const char* button : {"BackBtn", "btn_Back"}) {
    ui::Player::Click(button);
    RunSeconds(0.3);
  }
  servers->DropMatchLines();
  ASSERT_TRUE(Await([] { return ui::Player::Find("TrueCloseBtn") != nullptr; }));
  for (const char* button : {"TrueCloseBtn", "OKBtn"}) {
    RunSeconds(0.3);
    ui::Player::Click(button);
  }
  EXPECT_TRUE(Await([] { return LevelScene::id() == int(GameSceneID::Main_Motel); }));
  EXPECT_TRUE(Await([&] { return !IsAwayByTheServer(); }, 10)) << "the others may play on for a long time";
}

TEST_F(MatchStory, GivingUpAMatchWithoutAnyLineAsksForNoSecondTryAndIsToldOnce) {
  using ui::Player;
  Enter("Ada");
  GlobalConfig::Current().FourGameTime = 600;
  BeginAMatch();
  for (const char* step : {"connector.handshake", "relay.handshake"}) servers->Faults().DropAt(step, 1000);
  DropLines();
  ASSERT_TRUE(Await([] { return Player::Find("TrueBtn") != nullptr; }));
  GiveUpWithoutALine();
  bool isAskedToTry = false;
  meanwhile = [&] { isAskedToTry |= Player::Sees("Please try again"); };
  ASSERT_TRUE(Await([] { return LevelScene::id() == int(GameSceneID::Main_Motel); }));
  (void)Await([] { return false; }, 1);
  EXPECT_FALSE(isAskedToTry);

  servers->Faults().Clear();
  EXPECT_TRUE(Await([&] { return !IsAwayByTheServer() && heroes::IsFree(kHero); }, 20));
  RunSeconds(1);
  EXPECT_FALSE(MsgBoxTipView::IsUp());
}

// The game server refuses the game's sign-in just as the relay hangs up, and then no box asks the player to try again.
TEST_F(MatchStory, APlayerWhoLosesBothLinesIsBackInTheMatchAfterSigningInAgain) {
  const auto isSignedIn = [] {
    return NetClient::GetInstance(NetClientType::GameServer).LoginStep != ELoginStep::NotLogin;
  };
  const auto isInMatch = [] { return PerWorld<RelayClient>().IsInRoom(); };
  const auto closeNotices = [] {
    for (const char* button : {"TrueBtn", "ShowStringCloseBtn"})
      if (ui::Player::Find(button) && ui::Player::CanPress(button)) ui::Player::Click(button);
  };
  Enter("Ada");
  GlobalConfig::Current().FourGameTime = 600;
  BeginAMatch();
  servers->Faults().AnswerWith("connector.handshake", NetCode::ERROR, 2);
  DropLines();
  ASSERT_TRUE(Await([&] {
    closeNotices();
    return !isSignedIn() && isInMatch();
  }));
  servers->DropMatchLines();
  ASSERT_TRUE(Await([&] { return !isInMatch(); }));
  EXPECT_TRUE(Await([&] {
    closeNotices();
    return isInMatch();
  }));
}

TEST_F(MatchStory, WithoutALineTheMenuIsWithinReachAndTheWayBackNeedsNoClick) {
  using ui::Player;
  const auto isInMatch = [] { return PerWorld<RelayClient>().IsInRoom(); };
  const auto isTold = [] { return Player::Sees("The connection to the match is lost. OK leads back in."); };
  Enter("Ada");
  GlobalConfig::Current().FourGameTime = 600;
  BeginAMatch();
  MsgCenter::SendMsgEasy(PvP_RoleBlackScreenPanel::Open);  // as in a doorway, until the door is open
  meanwhile = [this] { servers->DropMatchLines(); };
  ASSERT_TRUE(Await(isTold));
  RunSeconds(0.5);
  EXPECT_EQ(world.FindByName("BlackImage")->Get<ui::Image>()->color.a, 0);
  EXPECT_TRUE(kit::GameHearsKeys()) << "the frames that have arrived are still played";
  KeepShot("MatchStory-lost-line");
  Player::Click("TrueBtn");
  ASSERT_TRUE(Await([] { return Player::Sees("Trying again"); }));
  EXPECT_FALSE(MsgBoxTipView::IsUp());
  KeepShot("MatchStory-trying-again");
  ASSERT_TRUE(Await(isTold)) << "it asks again";
  meanwhile = nullptr;
  ASSERT_TRUE(Await(isInMatch));
  ASSERT_TRUE(Await([] { return !MsgBoxTipView::IsUp() && !Player::Sees("Trying again"); }));

  meanwhile = [this] { servers->DropMatchLines(); };
  ASSERT_TRUE(Await(isTold));
  GiveUpWithoutALine();
  EXPECT_TRUE(Await([] { return LevelScene::id() == int(GameSceneID::Main_Motel); }));
}

TEST_F(MatchStory, AnAbsenceLongerThanTheRoomLastsEndsAtHomeWithANotice) {
  Enter("Ada");
  GlobalConfig::Current().FourGameTime = 600;
  BeginAMatch();
  servers->Faults().DropAt("relay.handshake", 1'000'000);
  servers->DropMatchLines();
  ASSERT_TRUE(Await([] { return ui::Player::Sees("OK leads back in"); }));
  RunSeconds(100, 0.1);
  WaitForScene(GameSceneID::Main_Motel);
  EXPECT_FALSE(ui::Player::Sees("OK leads back in"));
  RunSeconds(2, 0.1);
  EXPECT_TRUE(MsgBoxTipView::IsUp());
  TakeErrors();  // about the lost line
}

TEST_F(MatchStory, TheMatchsChatWorksAlsoAfterALostLine) {
  using ui::Player;
  Enter("Ada");
  GlobalConfig::Current().FourGameTime = 600;
  BeginAMatch();

  const std::string room = PerWorld<RelayClient>().Room().name;
  for (const std::string& channel : {std::string("global"), room}) {
    JsonObject line;
    line.Add("channel", channel).Add("message", "Over here!").Add("from", JsonObject().Add("nickname", "Eve"));
    model::Messages().AddLogMessage(channel == room ? 902 : 901, line);
    MsgCenter::SendMsgEasy(UIChat::OnChat);
    EXPECT_EQ(Player::Find("ChatBtn/Unread") != nullptr, channel == room);
  }
  Player::Click("ChatBtn");
  RunSeconds(0.3);
  EXPECT_EQ(Player::Find("ChatBtn/Unread"), nullptr);
  EXPECT_TRUE(Player::Sees("Over here!"));
  EXPECT_TRUE(kit::GameHearsKeys()) << "the player must see who attacks";
  Player::Type("Where?");
  EXPECT_EQ(Player::Read("InputField"), "Where?");

  for (const std::string words : {"Was that a dog?", "Still wading?"}) {
    Player::Type("InputField", words);
    EXPECT_TRUE(Await([&] {
      const bool sent = Player::Read("InputField").empty();
      if (Player::Find("ShowStringCloseBtn")) Player::Click("ShowStringCloseBtn");  // the line was lost
      if (!sent && Player::CanPress("ButtonSend")) Player::Click("ButtonSend");
      return sent && Player::Sees(words);
    }));
    NetClient::GetInstance(NetClientType::Chat).Disconnect();
  }
  KeepShot("MatchStory-chat");
}

TEST_F(MatchStory, ASignInElsewhereIsTheOnlyNoticeAtThePortal) {
  Enter("Ada");
  GoThroughThePortal();
  ASSERT_TRUE(Await([] { return PerWorld<RelayClient>().IsInRoom(); }));
  servers->Kick(model::Login().UserID, kSignedInElsewhere);
  ASSERT_TRUE(Await([] { return MsgBoxTipView::IsUp(); }));
  RunSeconds(1);
  EXPECT_TRUE(ui::Player::Sees(TxTExtensions::String(kSignedInElsewhere)));
  EXPECT_FALSE(ui::Player::Sees("The connection to the match"));
  ui::Player::Click("TrueBtn");
  WaitForScene(GameSceneID::Login);
}

TEST_F(MatchStory, ASignInElsewhereIsToldDuringAMatch) {
  Enter("Ada");
  BeginAMatch();
  servers->Kick(model::Login().UserID, kSignedInElsewhere);
  ASSERT_TRUE(Await([] { return MsgBoxTipView::IsUp(); }));
  RunSeconds(1);
  EXPECT_TRUE(ui::Player::Sees(TxTExtensions::String(kSignedInElsewhere)));
  ui::Player::Click("TrueBtn");
  WaitForScene(GameSceneID::Login);
}

TEST_F(MatchStory, AHeroIsCalledBackFromThePortalAndAMatchThatTheServicesForgotLeadsHome) {
  const auto isFree = [] { return !model::Relay().role_pvpe && heroes::IsFree(kHero); };
  Enter("Ada");
  for (const bool again : {false, true}) {
    GoThroughThePortal();
    ASSERT_TRUE(Await([] { return PerWorld<RelayClient>().IsInRoom(); })) << again;
    EXPECT_FALSE(isFree());
    EXPECT_TRUE(Await([] { return ui::Player::Sees("Seats taken"); }, 3));
    KeepShot("MatchStory-waiting");
    for (const char* button : {"Role1001/Button", "PushBtn", "OKBtn"}) {
      ui::Player::Click(button);
      RunSeconds(0.5);
    }
    ASSERT_TRUE(Await(isFree));
    EXPECT_FALSE(MsgBoxTipView::IsUp());
  }

  BeginAMatch();
  StartServicesForMatches();
  ASSERT_TRUE(Await([] { return MsgBoxTipView::IsUp(); }));
  ASSERT_TRUE(Await([] { return LevelScene::id() == int(GameSceneID::Main_Motel); })) << "without a click";
  WaitForScene(GameSceneID::Main_Motel);
  EXPECT_TRUE(Await([] { return ui::Player::Sees("the bag is lost"); }, 10));
  EXPECT_FALSE(ui::Player::Sees("OK leads back in"));
  ui::Player::Click("ShowStringCloseBtn");
  RunSeconds(1);
  EXPECT_FALSE(MsgBoxTipView::IsUp()) << "that the match is over needs no word of its own";
  EXPECT_TRUE(Await(isFree)) << "as soon as the game server is back";
}

// The hero must come home at once, although the other players may play on for a long time.
TEST_F(MatchStory, AfterTheGameWasClosedDuringAMatchTheHeroIsBackAtTheNextSignIn) {
  Enter("Ada");
  BeginAMatch();
  Quit();
  Enter("Ada");
  EXPECT_TRUE(Await([] { return heroes::IsFree(kHero) && !model::Relay().role_pvpe; }, 10));
  EXPECT_TRUE(Await([] { return ui::Player::Sees("The hero is home, but the bag is lost."); }, 10));
  ui::Player::Click("ShowStringCloseBtn");
  RunSeconds(1);  // portraits look once a second what the hero does
  EXPECT_TRUE(InStep());
  GoThroughThePortal();
  EXPECT_TRUE(Await([] { return PerWorld<RelayClient>().IsInRoom(); }, 10)) << "no hero is out any more";
}

}  // namespace
}  // namespace game
