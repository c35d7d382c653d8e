// ServicesBenchmark signs in a thousand clients on the loopback address, each the whole way from its name to the end of
// the login burst. Then each asks for the time of day once a second. Any refusal, loss or missing answer fails the run.
#include <benchmark/benchmark.h>
#include <sys/resource.h>

#include <list>
#include <thread>

#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/http/Http.h"
#include "engine/scene/World.h"
#include "engine/socket/SocketClient.h"
#include "services/Services.h"

namespace {

using namespace engine;
using namespace std::chrono_literals;
using SteadyClock = std::chrono::steady_clock;

// The servers get this number as their mostLines and as both newcomer limits, so a change here
// moves their limits along with the load.
constexpr int kClients = 1000;
constexpr int kSecondsToStay = 10;

// The counts are atomic, so they stay right whichever thread runs a visitor's callbacks while the
// benchmark reads them.
struct Tally {
  std::atomic<int> entered = 0, answers = 0, errors = 0;
  std::atomic<int64_t> microsecondsWaited = 0;
};

// A Visitor holds two connections: the gate tells it a port, and the game connection then goes to
// that port. Their callbacks capture `this`, so a Visitor must keep its address. That is why the
// visitors live in a std::list and are built in place.
class Visitor {
 public:
  explicit Visitor(Tally& tally) : tally_(tally) {}

  void Enter(const json::object& login, int gatePort) {
    user_ = {{"userID", login.at("loginID")}, {"token", login.at("token")}};
    gate_.Open("127.0.0.1", gatePort, [this] { gate_.Handshake({}, Checked([this](const auto&) { AskTheWay(); })); });
  }

  void AskTheTime() {
    // `asked` is taken before the request goes out and belongs to this one callback, so
    // overlapping requests of a visitor do not mix up their waits.
    game_.Request("logic.commHandler.day", {}, Checked([this, asked = SteadyClock::now()](const auto&) {
                    tally_.microsecondsWaited += (SteadyClock::now() - asked) / 1us;
                    ++tally_.answers;
                  }));
  }

 private:
  void AskTheWay() {
    gate_.Request("gate.gateHandler.queryEntry", user_, Checked([this](const json::object& entry) {
                    // "done" is the one reason that CountingLosses does not count, so leaving the
                    // gate on purpose is no error.
                    gate_.Disconnect("done");
                    game_.Open("127.0.0.1", JsonValue<int>(entry, "port"), [this] { SignIn(); });
                  }));
  }

  void SignIn() {
    // The listener comes before the requests, so that the push cannot arrive unheard. The three
    // requests after it do not wait for each other's answers.
    game_.On("OnPushEnd", Checked([this](const auto&) { ++tally_.entered; }));
    game_.Handshake(user_, Checked());
    game_.Request("connector.loginHandler.login", user_, Checked());
    game_.Request("logic.userHandler.userInfo", {}, Checked());
  }

  // Checked wraps a reply's callback. Any code but 200 counts as an error and ends the chain
  // there, so a client refused at the gate never raises `entered`.
  SocketClient::Callback Checked(SocketClient::Callback next = {}) {
    return [this, next](json::object reply) {
      if (JsonValue<int>(reply, "code") != 200) return void(++tally_.errors);
      if (next) next(std::move(reply));
    };
  }

  SocketClient::StateCallback CountingLosses() {
    return [this](SocketState state, const std::string& reason) {
      if (state > SocketState::Connected && reason != "done") ++tally_.errors;
    };
  }

  Tally& tally_;
  json::object user_;
  // Both clients are built with callbacks that use tally_, which is declared above them and
  // therefore bound first.
  SocketClient game_{CountingLosses()}, gate_{CountingLosses()};
};

// AllowManyFiles raises the limit of open files, because each client has its own threads and their descriptors.
void AllowManyFiles() {
  rlimit files{};
  getrlimit(RLIMIT_NOFILE, &files);
  // A process may raise its soft limit up to the hard one without special rights.
  files.rlim_cur = files.rlim_max;
  setrlimit(RLIMIT_NOFILE, &files);
}

// RunUntil gives up silently after 60 seconds, so callers must check the tally afterwards. The
// condition runs before each frame and may do work of its own, as the one in SignInAll does.
template <class Condition>
void RunUntil(World& world, Condition condition) {
  for (const auto limit = SteadyClock::now() + 60s; !condition() && SteadyClock::now() < limit;) {
    world.Frame(0.001);
    std::this_thread::sleep_for(1ms);
  }
}

void SignInAll(World& world, services::Services& servers, std::list<Visitor>& visitors, Tally& tally) {
  Http& http = PerWorld<Http>();
  http.Trust(servers.AuthorityFile());
  std::list<std::shared_ptr<HttpRequest>> logins;
  int asked = 0;
  RunUntil(world, [&] {
    // At most 100 logins are open at once. The names run from guest1 to guest1000.
    while (asked < kClients && logins.size() < 100) {
      logins.push_back(http.Get(servers.Url("/login/login?loginChannelID=90001&code=guest" + std::to_string(++asked))));
    }
    // Logins are taken strictly from the front: a finished one waits behind an unfinished one and
    // still fills a place among the 100.
    for (; !logins.empty() && logins.front()->IsDone(); logins.pop_front()) {
      // The count was just raised, so this returns true and ends the wait at once. The error then
      // fails the run.
      if (!logins.front()->Succeeded()) return ++tally.errors > 0;
      visitors.emplace_back(tally).Enter(ParseJson(logins.front()->Body()).as_object(), servers.GatePort());
    }
    return tally.entered == kClients;
  });
}

void AThousandClients(benchmark::State& state) {
  AllowManyFiles();
  for (auto _ : state) {
    World world;
    services::Services servers({.home = Files::Persistent(),
                                .firstMotel = "GrownMotel",
                                .mostLines = kClients,
                                .newcomers = {.aSecond = kClients, .atOnce = kClients}});
    // The tally is declared before the visitors, so it outlives them and their callbacks.
    Tally tally;
    std::list<Visitor> visitors;

    const auto start = SteadyClock::now();
    SignInAll(world, servers, visitors, tally);
    state.counters["sign-in s"] = std::chrono::duration<double>(SteadyClock::now() - start).count();
    for (int second = 0; second < kSecondsToStay; ++second) {
      for (Visitor& visitor : visitors) visitor.AskTheTime();
      std::this_thread::sleep_for(1s);
    }
    // Answers still on their way get up to 60 seconds more. 1000 clients asking 10 times make
    // 10,000.
    RunUntil(world, [&] { return tally.answers == kClients * kSecondsToStay; });

    state.counters["online"] = static_cast<double>(servers.PlayersOnline());
    state.counters["answers"] = tally.answers.load();
    // With 2,500,000 microseconds over 10,000 answers this gives 0.25 ms. The max avoids dividing
    // by zero when nobody was answered.
    state.counters["mean wait ms"] =
        static_cast<double>(tally.microsecondsWaited) / 1000 / std::max(1, tally.answers.load());
    if (tally.errors > 0 || tally.answers != kClients * kSecondsToStay) state.SkipWithError("not everybody was served");
  }
}
// One iteration is enough: it sleeps ten seconds by itself, and a further one would overwrite the
// counters.
BENCHMARK(AThousandClients)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
