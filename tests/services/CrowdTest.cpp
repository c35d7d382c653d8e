// Clients that come in crowds, send requests without end, or are slow: all other clients must still be served, and
// soon.
#include <malloc.h>
#include <openssl/ssl.h>
#include <sys/resource.h>

#include <atomic>
#include <list>
#include <thread>

#include "engine/core/Files.h"
#include "engine/http/Http.h"
#include "engine/relay/RelayWire.h"
#include "services/web/UpdateRoutes.h"
#include "services/web/WebServer.h"
#include "tests/services/RawLine.h"

namespace services {
namespace {

using engine::Frame;
using engine::FrameKind;
using engine::RelayWire;
using namespace std::chrono_literals;

class CrowdTest : public ServicesTest {
 protected:
  CrowdTest() {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;  // the crowd's own sockets are in this process, too
    setrlimit(RLIMIT_NOFILE, &files);
  }

  void Join(int port, std::string_view says = "") { lines.emplace_back(port).Send(says); }
  auto StillThere() {
    return std::ranges::count_if(lines, [](RawLine& line) { return line.IsOpen(); });
  }

  RawLine& GreetTheRelay(const Login& login) {
    const std::string user = ToJsonText(json::object{{"userID", login.userID}, {"token", login.token}});
    RawLine& line = lines.emplace_back(servers->RelayPort());
    line.Send(Bytes({FrameKind::Handshake, 1, "", user}));
    EXPECT_EQ(line.NextCode(), Code::Ok);
    return line;
  }

  void ExpectTheWebServerAnswers() {
    engine::Http& http = engine::PerWorld<engine::Http>();
    http.Trust(servers->AuthorityFile());
    const auto request = http.Get(servers->Url("/login"));
    ASSERT_TRUE(WaitUntil([&] { return request->IsDone(); }));
    EXPECT_TRUE(request->Succeeded()) << request->Failure();
  }

  std::list<RawLine> lines;
};

TEST_F(CrowdTest, SilentClientsLeaveRoomForOthers) {
  for (int client = 0; client < 300; ++client) {
    Join(servers->Web().Port(), "\x16");
    for (const int port : {servers->GatePort(), servers->GamePort(), servers->RelayPort()}) Join(port);
  }
  ExpectTheWebServerAnswers();
  EXPECT_EQ(TestClient(servers->GatePort()).Greet({}).at("type"), "gate");
  EXPECT_EQ(CodeOf(TestClient(servers->GamePort()).Enter(ada)), Code::Ok);
  EXPECT_GT(StillThere(), 100) << "or the answer has waited for their time to run out";
  EXPECT_LT(StillThere(), 600) << "of 1200";
}

// However much more the crowd talks than the player.
TEST_F(CrowdTest, ASignedInCrowdTakesNoPlayersPlace) {
  Enter();
  RawLine& match = GreetTheRelay(ada);
  for (int client = 0; client < 130; ++client) {
    const Login login = servers->SignIn(fmt::format("Guest{}", client));
    lines.emplace_back(*servers, login);
    GreetTheRelay(login);
  }
  EXPECT_LE(servers->PlayersOnline(), 100u);
  EXPECT_TRUE(lines.back().IsOpen()) << "a newcomer gets in";
  EXPECT_TRUE(match.IsOpen());
  EXPECT_EQ(CodeOf(Ask("logic.commHandler.day")), Code::Ok);
}

TEST_F(CrowdTest, AnEarlierCrowdMakesRoomForPlayersWithOlderMotels) {
  options.mostLines = 10;
  Restart();
  const Login bob = servers->SignIn("Bob");
  for (int client = 0; client < 15; ++client)
    lines.emplace_back(*servers, servers->SignIn(fmt::format("Guest{}", client)));
  RawLine adas(*servers, ada), bobs(*servers, bob);
  for (int client = 0; client < 15; ++client)
    lines.emplace_back(*servers, servers->SignIn(fmt::format("Guest{}", client)));
  EXPECT_TRUE(adas.IsOpen());
  EXPECT_TRUE(bobs.IsOpen());
}

TEST_F(CrowdTest, AnEarlierCrowdCutsNoPlayerOutOfAMatch) {
  options.mostLines = 10;
  Restart();
  const auto come = [this](const char* name) {
    for (int client = 0; client < 15; ++client) GreetTheRelay(servers->SignIn(fmt::format("{}{}", name, client)));
  };
  come("Early");
  RawLine& match = GreetTheRelay(ada);
  const json::object wish{
      {"name", ""}, {"options", {{"maxPlayers", 4}}}, {"properties", {{"C0", 18}}}, {"player", {{"RoleId", 1001}}}};
  match.Send(Bytes({FrameKind::Request, 2, RelayWire::kCreate, ToJsonText(wish)}));
  EXPECT_EQ(match.NextCode(), Code::Ok);
  come("Late");
  EXPECT_TRUE(match.IsOpen());
}

// SlowReader asks for a file over HTTPS, and reads nothing of it.
class SlowReader {
 public:
  SlowReader(SSL_CTX* context, int port, const std::string& path) : line_(port), tls_(SSL_new(context), SSL_free) {
    const int little = 4096;
    setsockopt(line_.Socket(), SOL_SOCKET, SO_RCVBUF, &little, sizeof little);
    SSL_set_fd(tls_.get(), line_.Socket());
    EXPECT_EQ(SSL_connect(tls_.get()), 1);
    const std::string request = "GET " + path + " HTTP/1.1\r\nHost: localhost\r\n\r\n";
    EXPECT_GT(SSL_write(tls_.get(), request.data(), int(request.size())), 0);
  }

 private:
  RawLine line_;
  std::unique_ptr<SSL, decltype(&SSL_free)> tls_;
};

TEST_F(CrowdTest, SlowReadersHoldUpNoOtherDownload) {
  options.patience = 1h;  // so that the crowd's time does not run out before the others are served
  Restart();
  const auto file = home / kUpdatesFolder / "large";
  engine::Files::Replace(file, "");
  std::filesystem::resize_file(file, 64 << 20);
  const std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> context(SSL_CTX_new(TLS_client_method()), SSL_CTX_free);
  std::list<SlowReader> readers;
  for (int reader = 0; reader < 150; ++reader)
    readers.emplace_back(context.get(), servers->Web().Port(), "/updates/large");
  ExpectTheWebServerAnswers();
}

TEST_F(CrowdTest, AHandshakeThatArrivesByteByByteIsCutOff) {
  Services impatient({.home = home / "other", .patience = 200ms});
  const std::string frame = Bytes({FrameKind::Handshake, 1, "", std::string(10'000, ' ')});
  const std::string tlsRecord = "\x16\x03\x01\x30\x01" + std::string(10'000, ' ');
  for (const auto& [port, bytes] :
       {std::pair(impatient.GamePort(), frame), std::pair(impatient.Web().Port(), tlsRecord)}) {
    RawLine line(port);
    size_t sent = 0;
    for (; sent < 1000 && line.IsOpen(); ++sent) {
      line.Send(bytes.substr(sent, 1));
      std::this_thread::sleep_for(20ms);
    }
    EXPECT_LT(sent, 1000u);
  }
}

// However many lines the player has, and even if the player has not signed in on any of them.
TEST_F(CrowdTest, OnePlayersWaitingMessagesAreLimited) {
  options.talk = {.aSecond = 1, .atOnce = 1};
  options.patience = 1h;
  Restart();
  struct Pile {
    int lines, messages;
    size_t size;
    bool signsIn;
  };
  for (const auto& [count, messages, size, signsIn] :
       {Pile{60, 7, 2, false}, Pile{1, 20, 2, false}, Pile{1, 310, 2, true}, Pile{1, 20, 60'000, true}}) {
    SCOPED_TRACE(fmt::format("{} lines with {} messages of {} bytes", count, messages, size));
    const Login login = servers->SignIn(fmt::format("Eve{}", messages * size));
    const std::string user = ToJsonText(json::object{{"userID", login.userID}, {"token", login.token}});
    lines.clear();
    for (int line = 0; line < count; ++line) {
      lines.emplace_back(servers->GamePort()).Send(Bytes({FrameKind::Handshake, 1, "", user}));
      EXPECT_EQ(lines.back().NextCode(), Code::Ok);
      if (signsIn) {
        lines.back().Send(Bytes({FrameKind::Request, 2, "connector.loginHandler.login", user}));
        EXPECT_EQ(lines.back().NextCode(), Code::Ok);
      }
      std::string all;  // sent at once, before this player's next line ends this one
      for (int message = 0; message < messages; ++message)
        all += Bytes({FrameKind::Request, 3, "none", std::string(size, ' ')});
      lines.back().Send(all);
    }
    int answers = 0;
    while (lines.back().NextCode()) ++answers;
    EXPECT_LT(answers, 5) << "before Bob was cut off";
  }
}

// Oversized messages are refused when their turn comes, but their ten megabytes are freed at once.
TEST_F(CrowdTest, OversizedMessagesKeepNoMemory) {
  options.talk = {.aSecond = 1, .atOnce = 5};
  Restart();
  RawLine line(*servers, ada);
  const auto used = [] { return mallinfo2().uordblks + mallinfo2().hblkhd; };
  const size_t before = used();
  for (int message = 0; message < 100; ++message)
    line.Send(Bytes({FrameKind::Request, 3, "none", std::string(1'000'000, ' ')}));
  Edit([](Player&) {});  // runs after the messages
  EXPECT_LT(used(), before + 10'000'000);
}

// ---- Floods. Each flooder has an account of its own, and costs the servers as much work as it can.

using Enough = const std::atomic<bool>&;

void AskWithoutEnd(const Services& servers, const Login& login, Enough enough) {
  RawLine line(servers, login);
  const auto rename = [](int number) {
    return Bytes({FrameKind::Request, 3, "logic.commHandler.nickname", fmt::format(R"({{"nickname":"N{}"}})", number)});
  };
  std::string batch;
  for (int number = 0; number < 100; ++number) batch += rename(number);
  line.Send(batch);
  for (int number = 0; !enough && line.NextCode(); ++number) line.Send(rename(number));
}

// OpenRoomsWithoutEnd is as fast as the relay allows.
void OpenRoomsWithoutEnd(const Services& servers, const Login& login, Enough enough) {
  const std::string user = ToJsonText(json::object{{"userID", login.userID}, {"token", login.token}});
  while (!enough) {
    RawLine line(servers.RelayPort());
    line.Send(Bytes({FrameKind::Handshake, 1, "", user}));
    for (int room = 0; !enough && line.NextCode() == Code::Ok; ++room) {
      const json::object wish{{"name", fmt::format("{} {}", login.userID, room)},
                              {"options", {{"maxPlayers", 4}}},
                              {"properties", {{"C0", 18}}},
                              {"player", {{"RoleId", 1001}}}};
      if (room > 0) line.Send(Bytes({FrameKind::Request, 2, RelayWire::kLeave, "{}"}));
      line.Send(Bytes({FrameKind::Request, 3, RelayWire::kCreate, ToJsonText(wish)}));
    }
  }
}

struct FloodKind {
  const char* name;
  void (*flood)(const Services&, const Login&, Enough);
};

class FloodTest : public CrowdTest, public testing::WithParamInterface<FloodKind> {
 protected:
  FloodTest() {
    options.talk = {};
    Restart();
    Edit([this](Player&) { pthread_getcpuclockid(pthread_self(), &work_); });
  }

  // CostOfAnAnswer is the median of the time that the servers' thread works until the player is answered. Unlike the
  // time that passes, it does not depend on the machine's other work.
  std::chrono::nanoseconds CostOfAnAnswer() {
    std::vector<std::chrono::nanoseconds> costs;
    for (int i = 0; i < 25; ++i) {
      const auto before = WorkSoFar();
      EXPECT_EQ(CodeOf(Ask("logic.commHandler.nickname", {{"nickname", fmt::format("Ada{}", i)}})), Code::Ok);
      costs.push_back(WorkSoFar() - before);
      std::this_thread::sleep_for(50ms);
    }
    std::ranges::sort(costs);
    return costs[costs.size() / 2];
  }

 private:
  std::chrono::nanoseconds WorkSoFar() const {
    timespec time{};
    clock_gettime(work_, &time);
    return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
  }

  clockid_t work_{};
};

TEST_P(FloodTest, CostsANeighbourNoMoreThanFiftyMillisecondsAnAnswer) {
  std::atomic<bool> enough = false;
  std::list<std::thread> flooders;
  for (int i = 0; i < 50; ++i)
    flooders.emplace_back(GetParam().flood, std::cref(*servers), servers->SignIn(fmt::format("Flooder{}", i)),
                          std::cref(enough));
  std::this_thread::sleep_for(500ms);
  Enter();  // last, so that only the small number of requests puts the player first
  const auto flooded = CostOfAnAnswer();
  enough = true;
  for (std::thread& flooder : flooders) flooder.join();
  EXPECT_LT(flooded - CostOfAnAnswer(), 50ms);
}

INSTANTIATE_TEST_SUITE_P(All, FloodTest,
                         testing::Values(FloodKind{"OfRequests", AskWithoutEnd},
                                         FloodKind{"OfRooms", OpenRoomsWithoutEnd}),
                         [](const auto& info) { return std::string(info.param.name); });

}  // namespace
}  // namespace services
