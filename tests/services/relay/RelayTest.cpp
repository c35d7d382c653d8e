// Matches as the relay plays them, with clients that have no game behind them.
#include <atomic>
#include <random>
#include <set>
#include <thread>

#include "engine/core/Bytes.h"
#include "engine/relay/RelayClient.h"
#include "engine/socket/SocketLoop.h"
#include "game/data/rules/Matches.h"
#include "services/matches/MatchDesk.h"
#include "services/outings/Fighters.h"
#include "services/outings/Outings.h"
#include "tests/services/RawLine.h"

namespace services {
namespace {

using engine::AppendUint32;
using engine::ReadUint32;
using engine::RelayClient;
using game::MatchEnd;
using game::RelayEvent;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

constexpr int kHospital = 18, kHospitalMission = 5001;
constexpr int kDead = 3, kOnline = 7;  // the relay's own entries in frames

std::string Int32(int value) {
  std::string bytes;
  AppendUint32(bytes, uint32_t(value));
  return bytes;
}

// Device is a player's game, as far as the relay can tell.
struct Device : engine::RelayListener {
  Device(const Services& servers, const Login& login) {
    relay.serverHost = "127.0.0.1";
    relay.serverPort = servers.RelayPort();
    relay.nickname = login.nickname;
    relay.AddListener(*this);
    relay.OnEvent.Add([this](const RelayClient::Event& event) { Take(event); });
    user = {{"userID", login.userID}, {"token", login.token}};
  }

  void Take(const RelayClient::Event& event) {
    const auto& [code, content] = event;
    if (code == int(RelayEvent::Start)) started = true;
    if (code == int(RelayEvent::Ready)) relay.SetProperties({{"IsReady", true}});
    if (code != int(RelayEvent::Frames)) return;
    ++lists;
    std::string_view rest = content;
    const auto next = [&rest] {
      const int number = int(ReadUint32(rest));
      rest.remove_prefix(4);
      return number;
    };
    for (int frame = next(); frame > 0; --frame) {
      next();
      frames.push_back(next());
      for (int entry = next(); entry > 0; --entry) {
        const int actor = next(), length = next();
        if (actor) {
          commands.emplace_back(actor, std::string(rest.substr(0, size_t(length))));
          rest.remove_prefix(size_t(length));
          continue;
        }
        const int type = next();
        next();
        std::vector<int> words{type};
        for (int left = next(); left > 0; --left) words.push_back(next());
        relayWords.push_back(words);
      }
    }
  }

  void OnConnectedToMaster() override { connected = true; }
  void OnAuthenticationFailed(const std::string& message) override { refusal = message; }
  void OnRandomJoinFailed(int, const std::string&) override { relay.CreateRoom("", "", Options(), Properties()); }
  void OnJoinRoomFailed(int, const std::string& message) override { refusal = message; }
  void OnCreateRoomFailed(int, const std::string& message) override { refusal = message; }
  void OnDisconnected() override { ++losses; }

  engine::RelayRoomOptions Options() const { return {.maxPlayers = 4, .playerTtl = -1, .emptyRoomTtl = 300}; }
  json::object Properties() const { return {{"C0", kHospital}, {"C1", level}}; }
  void Join() { relay.JoinRandomRoom("", "C0 = 18 AND C1 = " + std::to_string(level), 4); }

  void Send(int inputIndex) {
    std::string command = Int32(inputIndex) + std::string(10, '\0');
    relay.Raise(int(RelayEvent::Command),
                engine::WriteRelayTable({{1, Int32(frames.empty() ? 0 : frames.back())}, {2, command}}));
  }
  void Report(const MatchEnd& end) {
    json::object content;
    int key = 0;
    for (const json::value& value :
         {json::value(end.actorNr), json::value(end.reason), json::value(end.killer), json::value(end.liveTime),
          json::value(end.resource), json::value(end.kill), json::value(end.score), json::value(end.rank),
          WriteNested(end.items), json::value(end.water), json::value(end.food), json::value(end.fuel),
          json::value(end.radiation), json::value(end.frameNum), json::value(end.pb), json::value(end.renown),
          json::value(end.gas)})
      content[std::to_string(++key)] = value;
    relay.Raise(int(RelayEvent::PlayerEnd), ToJsonText(content));
  }

  RelayClient relay;
  json::object user;
  int level = 1;
  bool connected = false, started = false;
  std::string refusal;
  int losses = 0, lists = 0;
  std::vector<int> frames;
  std::vector<std::pair<int, std::string>> commands;
  std::vector<std::vector<int>> relayWords;
};

class RelayTest : public ServicesTest {
 protected:
  RelayTest() {
    options.matches = {.tick = std::chrono::milliseconds(10),
                       .company = std::chrono::milliseconds(400),
                       .longestWait = std::chrono::milliseconds(800),
                       .loading = std::chrono::milliseconds(3000)};
    Restart();
    Enter();
  }

  void SendOut(TestClient& line, const Login& login) {
    const std::string hero = Stored(login).heroes.at(0).heroGUID;
    const json::object reply =
        line.Ask("logic.pvpHandler.start", {{"heroGUID", hero}, {"missionID", kHospitalMission}, {"playerCount", 4}});
    ASSERT_EQ(CodeOf(reply), Code::Ok) << ToJsonText(reply);
  }

  void Connect(Device& device) {
    device.relay.Connect(device.user);
    ASSERT_TRUE(WaitUntil([&] { return device.connected; }));
  }

  void Play(std::vector<Device*> devices) {
    for (Device* device : devices) {
      Connect(*device);
      device->Join();
      ASSERT_TRUE(WaitUntil([&] { return device->relay.IsInRoom(); })) << device->refusal;
    }
    for (Device* device : devices) {
      ASSERT_TRUE(WaitUntil([&] { return device->started; }));
      device->relay.SetProperties({{"LoadEnd", true}});
    }
    for (Device* device : devices) ASSERT_TRUE(WaitUntil([&] { return device->frames.size() > 3; }));
  }

  bool IsHome(const Login& login) {
    bool home = false;
    servers->WithPlayer(login.userID, [&](Player& player) {
      const Outing* outing = OutingOf(player, player.account.heroes.at(0).heroGUID);
      home = outing && !IsAway(player, *outing);
    });
    return home;
  }
};

TEST_F(RelayTest, OnePlayerAloneGetsRobotsAndFramesWithoutAGap) {
  SendOut(*client, ada);
  Device device(*servers, ada);
  Play({&device});
  const json::object& room = device.relay.Room().properties;
  EXPECT_EQ(IntAt(room, "/robotCount"), 3);
  EXPECT_EQ(IntAt(room, "/robot#90003/0"), 90003);
  EXPECT_GT(IntAt(device.relay.Room().players.at(0).properties, "/RoleId"), 1000);
  EXPECT_TRUE(device.relay.Room().players.at(0).properties.contains("Prop"));
  for (size_t i = 0; i < device.frames.size(); ++i) ASSERT_EQ(device.frames[i], int(i) + 1);
}

// Whatever a client says about itself or others, the relay follows the game server and its own rules.
TEST_F(RelayTest, AHostileClientHarmsOnlyItself) {
  const Login bob = servers->SignIn("Bob");
  SendOut(*client, ada);
  Device honest(*servers, ada), liar(*servers, bob);
  liar.relay.SetProperties({{"RoleId", 1002}, {"Prop", {{"1", 1e9}}}, {"Host", "example.org"}});
  Play({&honest, &liar});
  ASSERT_EQ(honest.relay.Room().players.size(), 2u);
  const json::object& known = honest.relay.Room().players.at(1).properties;
  EXPECT_LT(FromJson<float>(known.at("Prop").at("1")), 1000);
  EXPECT_FALSE(known.contains("Host"));

  const int honestActor = honest.relay.LocalPlayer().actorNr;
  std::mt19937 chance(1);
  for (int round = 0; round < 100; ++round) {
    std::string rubbish(chance() % 60, '\0');
    for (char& byte : rubbish) byte = char(chance());
    liar.relay.Raise(int(30 + chance() % 12), rubbish);
    if (round % 10 == 0) {
      liar.Report({.actorNr = honestActor, .reason = MatchEnd::kKilled, .frameNum = 1});
      liar.relay.Raise(int(RelayEvent::TimeOver), R"({"0":0,"1":{"1":{"1":5}},"2":1})");
      liar.relay.Raise(int(RelayEvent::Start), R"({"1":5})");
      liar.relay.Raise(int(RelayEvent::GameOver), "{}");
    }
    honest.Send(round + 1);
    RunFrames();
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  }
  const size_t seen = honest.frames.size();
  ASSERT_TRUE(WaitUntil([&] { return honest.frames.size() > seen + 100; }));
  for (size_t i = 0; i < honest.frames.size(); ++i) ASSERT_EQ(honest.frames[i], int(i) + 1);
  EXPECT_TRUE(honest.relay.IsInRoom());
  EXPECT_FALSE(IsHome(ada)) << "one player's word does not end another's match";
  for (const auto& [actor, command] : honest.commands) EXPECT_THAT(command.size(), testing::AnyOf(14, 15, 19, 21));
}

TEST_F(RelayTest, OnlyTheOwnerOfATokenAndANumberedFilterGetIn) {
  Device stranger(*servers, ada);
  stranger.user["token"] = "made up";
  stranger.relay.Connect(stranger.user);
  ASSERT_TRUE(WaitUntil([&] { return stranger.losses == 1; }));
  EXPECT_THAT(stranger.refusal, HasSubstr("token"));

  SendOut(*client, ada);
  Device device(*servers, ada);
  Connect(device);
  for (const char* filter : {"C0 = 18 OR 1=1", "C0 = 18; DROP TABLE rooms", "C0 = 18 AND", "", "C2 = 1", "C0 = x"}) {
    device.refusal.clear();
    device.relay.JoinRandomRoom("", filter, 4);
    ASSERT_TRUE(WaitUntil([&] { return !device.refusal.empty(); })) << filter;
  }
  device.Join();
  EXPECT_TRUE(WaitUntil([&] { return device.relay.IsInRoom(); }));
}

TEST_F(RelayTest, AfterALostLineEveryMissedFrameArrives) {
  SendOut(*client, ada);
  Device device(*servers, ada);
  Play({&device});
  device.Send(1);
  servers->DropMatchLines();
  ASSERT_TRUE(WaitUntil([&] { return device.losses == 1; }));
  std::this_thread::sleep_for(std::chrono::milliseconds(100));
  const int last = device.frames.back();
  device.relay.ReconnectAndRejoin();
  ASSERT_TRUE(WaitUntil([&] { return device.frames.back() > last + 20; }));
  std::set<int> seen(device.frames.begin(), device.frames.end());
  EXPECT_EQ(int(seen.size()), *seen.rbegin()) << "no frame is missing";
  EXPECT_THAT(device.relayWords, Contains(ElementsAre(kOnline, 1))) << "back on the line";
}

TEST_F(RelayTest, NothingOvertakesTheWelcomeOnALineThatGetsFaster) {
  SendOut(*client, ada);
  Device device(*servers, ada);
  Play({&device});
  servers->Faults().DelayLines(std::chrono::milliseconds(200));
  servers->DropMatchLines();
  ASSERT_TRUE(WaitUntil([&] { return device.losses == 1; }));
  device.relay.ReconnectAndRejoin();
  ASSERT_TRUE(WaitUntil([&] { return device.relay.state == RelayClient::State::InLobby; }));
  std::this_thread::sleep_for(std::chrono::milliseconds(100));  // so that the welcome is already on its way
  servers->Faults().DelayLines({});
  const int last = device.frames.back();
  ASSERT_TRUE(WaitUntil([&] { return device.frames.back() > last + 50; }));
  const std::set<int> seen(device.frames.begin(), device.frames.end());
  EXPECT_EQ(int(seen.size()), *seen.rbegin()) << "no frame is missing";
}

TEST_F(RelayTest, ALineLostWhileThePlaceLoadsStillLeadsIntoTheMatch) {
  SendOut(*client, ada);
  Device device(*servers, ada);
  Connect(device);
  device.Join();
  ASSERT_TRUE(WaitUntil([&] { return device.started; }));
  servers->DropMatchLines();
  ASSERT_TRUE(WaitUntil([&] { return device.losses == 1; }));
  device.relay.SetProperties({{"LoadEnd", true}});
  device.relay.ReconnectAndRejoin();
  EXPECT_TRUE(WaitUntil([&] { return device.frames.size() > 3; }));
}

// As when dusk falls in the lobby: the game server books that the hero stays before the relay's question arrives, and
// that question sends the hero out again.
TEST_F(RelayTest, AHeroWhosePlayerLeavesWhileJoiningIsSentHome) {
  Device device(*servers, ada);
  device.relay.SetProperties({{"RoleId", 1001}});
  Connect(device);
  Edit([&](Player&) {  // keeps the servers' thread busy meanwhile
    device.Join();
    device.relay.Disconnect();
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
  });
  EXPECT_TRUE(WaitUntil([&] { return IsHome(ada); }));
}

// Two handshakes at once must not make the line replace itself, and a room with the name of the next match must not be
// replaced by that match.
TEST_F(RelayTest, ADoubleHandshakeOrABorrowedRoomNameTakesNoPlayersPlace) {
  engine::SocketLoop loop;
  std::atomic<int> replies = 0;
  std::atomic<bool> served = false;
  std::shared_ptr<engine::Line> line;
  loop.Call([&] {
    line = loop.Connect("127.0.0.1", servers->RelayPort());
    line->received = [&](const engine::Frame& frame) {
      if (++replies == 1) line->Send({engine::FrameKind::Request, 9, engine::RelayWire::kPing, "{}"});
      if (frame.id == 9) served = true;
    };
    line->opened = [&] {
      const json::object user{{"userID", ada.userID}, {"token", ada.token}};
      for (const uint32_t id : {1u, 2u}) line->Send({engine::FrameKind::Handshake, id, "", ToJsonText(user)});
    };
  });
  EXPECT_TRUE(WaitUntil([&] { return served.load(); }));
  loop.Call([&] { line->Close(); });
  loop.Stop();
  line.reset();

  const Login bob = servers->SignIn("Bob");
  Device squatter(*servers, ada), other(*servers, bob);
  for (Device* device : {&squatter, &other}) {
    device->relay.SetProperties({{"RoleId", 1001}});
    Connect(*device);
  }
  squatter.relay.CreateRoom("match 1", "", squatter.Options(), squatter.Properties());
  ASSERT_TRUE(WaitUntil([&] { return squatter.started; }));
  other.Join();
  ASSERT_TRUE(WaitUntil([&] { return other.relay.IsInRoom(); }));
  EXPECT_NE(other.relay.Room().name, "match 1");
  squatter.relay.SetProperties({{"LoadEnd", true}});
  EXPECT_TRUE(WaitUntil([&] { return squatter.frames.size() > 3; }));
}

// A result may be reported again and again, and by several players.
TEST_F(RelayTest, AResultIsBookedOnceAndAfterARestartAllHeroesAreHome) {
  const ItemInfo plank{ItemType::RawMaterial, 1001, 1};
  SendOut(*client, ada);
  Device device(*servers, ada);
  Play({&device});
  int before = 0;
  Edit([&](Player& player) { before = player.Count(plank); });
  const int actor = device.relay.LocalPlayer().actorNr;
  ASSERT_TRUE(WaitUntil([&] { return device.frames.size() > 2 * kFramesASecond; })) << "to find something";
  const int frame = device.frames.back() + 20;  // a game's own count may run ahead a little
  const MatchEnd end{.actorNr = actor, .reason = MatchEnd::kEscaped, .items = {16, 1001, 2}, .frameNum = frame};
  for (int i = 0; i < 3; ++i) device.Report(end);
  ASSERT_TRUE(WaitUntil([&] { return IsHome(ada); }));
  for (int i = 0; i < 3; ++i) device.Report(end);
  ASSERT_TRUE(WaitUntil([&] { return !device.relayWords.empty(); }));
  EXPECT_EQ(device.relayWords.front().front(), kDead) << "the player is told once the loot is booked";
  Edit([&](Player& player) { EXPECT_EQ(player.Count(plank), before + 2); });

  device.relay.Disconnect();
  SendOut(*client, ada);
  EXPECT_FALSE(IsHome(ada));
  Restart();
  EXPECT_TRUE(IsHome(ada));
  Edit([&](Player& player) { EXPECT_EQ(player.Count(plank), before + 2); });
}

TEST_F(RelayTest, AMatchThatAllPlayersHaveLeftEndsAndSendsTheHeroesHome) {
  const Login bob = servers->SignIn("Bob");
  SendOut(*client, ada);
  Device device(*servers, ada), other(*servers, bob);
  other.relay.SetProperties({{"RoleId", 1001}});
  Play({&device, &other});
  other.relay.Disconnect();
  ASSERT_TRUE(WaitUntil([&] { return IsHome(bob); }));
  EXPECT_FALSE(IsHome(ada));
  servers->DropMatchLines();
  EXPECT_FALSE(IsHome(ada)) << "the player may come back";
  ASSERT_TRUE(WaitUntil([&] { return IsHome(ada); }));
}

// The relay asks the game server about each player, and asks for the robots in the name of the first player.
TEST_F(RelayTest, AClientThatFloodsTheGameServerHoldsUpNoMatch) {
  options.talk = {.aSecond = 1, .atOnce = 60};
  Restart();
  Enter();
  const Login bob = servers->SignIn("Bob");
  Device flooder(*servers, bob), other(*servers, ada);
  for (Device* device : {&flooder, &other}) {
    device->relay.SetProperties({{"RoleId", 1001}});
    Connect(*device);
    device->Join();
    ASSERT_TRUE(WaitUntil([&] { return device->relay.IsInRoom(); }));
  }
  RawLine line(*servers, bob);
  for (int i = 0; i < 250; ++i) line.Send(Bytes({engine::FrameKind::Request, 3, "none", "{}"}));
  ASSERT_TRUE(WaitUntil([&] { return other.started; }));
  EXPECT_EQ(IntAt(other.relay.Room().properties, "/robotCount"), 2);
}

TEST_F(RelayTest, OnlyPlayersInTheMatchHearItsChat) {
  const Login bob = servers->SignIn("Bob"), eve = servers->SignIn("Eve");
  const int port = IntAt(TestClient(servers->ChatGatePort()).Greet({}), "/connector/port");
  TestClient adas(port), bobs(port), eves(port);
  adas.LogIn(ada);
  bobs.LogIn(bob);
  eves.LogIn(eve);
  Device device(*servers, ada), other(*servers, bob);
  for (Device* each : {&device, &other}) each->relay.SetProperties({{"RoleId", 1001}});
  Play({&device, &other});

  const std::string room = device.relay.Room().name;
  const auto join = [&](TestClient& line) {
    return CodeOf(line.Ask("chat.chatHandler.join", {{"type", 1}, {"channel", room}}));
  };
  const auto say = [&](TestClient& line) {
    return CodeOf(line.Ask("chat.chatHandler.chat", {{"channel", room}, {"message", "Behind you!"}}));
  };
  EXPECT_EQ(join(adas), Code::Ok);
  EXPECT_EQ(join(bobs), Code::Ok);
  EXPECT_NE(join(eves), Code::Ok);
  EXPECT_EQ(say(adas), Code::Ok);
  EXPECT_THAT(NamesOf(bobs.TakePushes()), Contains("onChat"));
  EXPECT_THAT(eves.TakePushes(), testing::IsEmpty());

  other.relay.Disconnect();
  EXPECT_TRUE(WaitUntil([&] { return say(bobs) != Code::Ok; })) << "a player who has left is out of the chat";
  EXPECT_NE(join(bobs), Code::Ok);
  EXPECT_EQ(CodeOf(bobs.Ask("chat.chatHandler.leave", {{"channel", room}})), Code::Ok) << "leaving again is no error";
}

TEST_F(RelayTest, TwoPlayersWhoLookForARoomAtTheSameTimeMeet) {
  const Login bob = servers->SignIn("Bob");
  SendOut(*client, ada);
  Device device(*servers, ada), other(*servers, bob);
  other.relay.SetProperties({{"RoleId", 1001}});
  Connect(device);
  Connect(other);
  device.Join();
  other.Join();
  ASSERT_TRUE(WaitUntil([&] { return device.relay.IsInRoom() && other.relay.IsInRoom(); }));
  EXPECT_EQ(device.relay.Room().name, other.relay.Room().name);
}

struct Dispute {
  const char* story;
  std::vector<std::pair<int, int>> reports;  // the reporter, and the reported find of player 1
  std::vector<int> silent;                   // witnesses that have gone on without a report
  std::vector<int> slow;                     // witnesses that have not reached that frame yet
  std::optional<int> found;                  // -1: the player has merely left
};

class RefereeTest : public testing::TestWithParam<Dispute> {};

TEST_P(RefereeTest, Decides) {
  Referee referee;
  std::vector<Referee::Witness> witnesses;
  for (const auto& [reporter, found] : GetParam().reports) {
    referee.Hear(reporter, {.actorNr = 1, .reason = MatchEnd::kEscaped, .water = found, .frameNum = 100});
    witnesses.push_back({reporter, 100});
  }
  for (const int witness : GetParam().silent) witnesses.push_back({witness, 500});
  for (const int witness : GetParam().slow) witnesses.push_back({witness, 90});
  const auto end = referee.Verdict(1, witnesses);
  ASSERT_EQ(end.has_value(), GetParam().found.has_value());
  if (!end) return;
  EXPECT_EQ(end->reason == MatchEnd::kLeft ? -1 : end->water, *GetParam().found);
}

INSTANTIATE_TEST_SUITE_P(Disputes, RefereeTest,
                         testing::Values(Dispute{"alone", {{1, 5}}, {}, {}, 5},
                                         Dispute{"agreed", {{1, 5}, {2, 5}}, {}, {}, 5},
                                         Dispute{"the others are still to come", {{1, 5}}, {}, {2}, {}},
                                         Dispute{"a boaster", {{1, 900}, {2, 5}, {3, 5}}, {}, {}, 5},
                                         Dispute{"one word against another", {{1, 5}, {2, 0}}, {}, {}, 5},
                                         Dispute{"an end that two have not seen", {{1, 900}}, {2, 3}, {}, -1},
                                         Dispute{"a slanderer", {{2, 0}}, {1}, {}, {}},
                                         Dispute{"a player who denies the own end", {{2, 0}, {3, 0}}, {1}, {}, 0}),
                         [](const auto& info) {
                           std::string name = info.param.story;
                           std::replace(name.begin(), name.end(), ' ', '_');
                           return name;
                         });

}  // namespace
}  // namespace services
