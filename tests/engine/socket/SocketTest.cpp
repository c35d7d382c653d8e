// The frame format, and the socket client against a server that the test plays by hand.
#include <gmock/gmock.h>

#include <future>
#include <thread>

#include "engine/core/Json.h"
#include "engine/socket/SocketClient.h"

namespace engine {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;

TEST(FrameReader, ReassemblesFramesFromPiecesOfAnySize) {
  // The frames cover the edges of the format: an id of four different bytes, a name of 255 bytes,
  // a frame with nothing but its kind, and a body longer than 65,535 bytes.
  const std::vector<Frame> frames = {{FrameKind::Request, 0xA1B2C3D4, std::string(255, 'r'), R"({"a":1})"},
                                     {FrameKind::Heartbeat},
                                     {FrameKind::Push, 0, "OnNews", std::string(70'000, 'x')}};
  std::string bytes;
  for (const Frame& frame : frames) frame.AppendTo(bytes);

  // Pieces of one byte cut through every header, while the last size delivers all three frames in
  // a single Feed. That is why Next is called until it has no more to give.
  for (const size_t piece : {size_t{1}, size_t{7}, size_t{4096}, bytes.size()}) {
    // A fresh reader for each size, so that no bytes are carried over from the round before.
    FrameReader reader;
    std::vector<Frame> read;
    for (size_t at = 0; at < bytes.size(); at += piece) {
      reader.Feed(std::string_view(bytes).substr(at, piece));
      while (auto frame = reader.Next()) read.push_back(*frame);
    }
    EXPECT_TRUE(read == frames) << "in pieces of " << piece;
  }
}

TEST(FrameReader, BreaksOnABadHeaderWithoutWaitingForTheBody) {
  using namespace std::string_view_literals;
  // The sv suffix keeps the zero bytes; as plain C strings these would end at the first one. Each
  // header is ten bytes long, and no more follows.
  for (const auto header : {"\0\0\0\0\0\0\0\0\0\0"sv, "\7\0\0\0\0\0\0\0\0\0"sv, "\2\0\0\0\0\0\1\0\x10\0"sv,
                            "\2\xFF\0\0\0\0\xFF\xFF\xFF\xFF"sv}) {
    FrameReader reader;
    reader.Feed(header);
    EXPECT_FALSE(reader.Next());
    EXPECT_TRUE(reader.Broken());
  }
}

// The client's callbacks write what happens as text into events, and the test takes it out again
// with Take. The mutex guards events, because the two sides may run on different threads.
class SocketClientTest : public testing::Test {
 protected:
  // Stops the loop while all members still exist; accepted is destroyed before server, and a
  // handler could otherwise still write to it.
  ~SocketClientTest() override { server.Stop(); }

  // Serve echoes requests, except for three routes that make it push, kick or send nonsense.
  static void Serve(Line& line, const Frame& frame) {
    // The push goes out before the reply to the same request, so a test that has seen the reply
    // knows that the push came earlier.
    if (frame.name == "push") line.Send({FrameKind::Push, 0, "News", frame.body});
    if (frame.name == "kick") line.Send({FrameKind::Kick, 0, "", R"({"reason":3})"});
    // Sends the id back so that the client finds the request. "[1," is JSON cut short, which
    // cannot be parsed.
    line.Send({FrameKind::Reply, frame.id, "", frame.name == "nonsense" ? "[1," : frame.body});
  }

  int Listen(SocketLoop& loop) {
    return loop.Listen([this](std::shared_ptr<Line> line) {
      accepted = line;
      // Holds a plain pointer, since a shared one inside the line's own handler would keep the
      // line alive forever.
      line->received = [line = line.get()](const Frame& frame) { Serve(*line, frame); };
    });
  }

  void Note(std::string event) {
    const std::lock_guard lock(mutex);
    events.push_back(std::move(event));
  }

  SocketClient::Callback Noting(std::string label) {
    return [this, label](const json::object& body) { Note(label + ToJsonText(body)); };
  }

  // Writes the state as its number and adds the reason only if it is a JSON object, so the tests
  // do not depend on the wording of other reasons.
  SocketClient::StateCallback NotingStates() {
    return [this](SocketState state, const std::string& reason) {
      Note("state " + std::to_string(int(state)) + (reason.starts_with('{') ? reason : ""));
    };
  }

  // Looks about once a millisecond, for at least 30 seconds, until count events are there. It
  // returns all events it finds, so a surplus one fails the comparison too. The sleep stands in
  // the loop header because the lock is released at the end of the body, before the sleep.
  std::vector<std::string> Take(size_t count) {
    for (int waited = 0; waited < 30'000; ++waited, std::this_thread::sleep_for(1ms)) {
      const std::lock_guard lock(mutex);
      if (events.size() >= count) return std::exchange(events, {});
    }
    return {"too few events"};
  }

  // Expects exactly these three events, so an unexpected one left over from an earlier step fails
  // here.
  void Connect(SocketClient& client, int to) {
    client.Open("127.0.0.1", to, [this] { Note("open"); });
    ASSERT_THAT(Take(3), ElementsAre("state 1", "state 2", "open"));
  }

  std::mutex mutex;
  std::vector<std::string> events;
  SocketLoop server;
  std::shared_ptr<Line> accepted;
  // Declared last, because Listen uses server and its handler writes accepted.
  int port = Listen(server);
};

TEST_F(SocketClientTest, RepliesReachTheirRequestsAndPushesEveryListenerOfThisLineOnly) {
  SocketClient client(NotingStates());
  EXPECT_FALSE(client.Request("early", {}, Noting("never")));
  Connect(client, port);
  client.On("News", Noting("first"));
  client.On("News", Noting("second"));
  EXPECT_TRUE(client.Handshake({{"user", 1}}, Noting("hello")));
  EXPECT_TRUE(client.Request("push", {{"n", 2}}, Noting("reply")));
  // The text alone fills kMaxBody and the JSON around it adds 11 bytes, so the request is refused
  // and its callback never runs.
  EXPECT_FALSE(client.Request("big", {{"text", std::string(Frame::kMaxBody, 'x')}}, Noting("never")));
  EXPECT_THAT(Take(4), ElementsAre(R"(hello{"user":1})", R"(first{"n":2})", R"(second{"n":2})", R"(reply{"n":2})"));

  client.Disconnect("");
  EXPECT_THAT(Take(1), ElementsAre("state 3"));
  EXPECT_FALSE(client.Request("late", {}, Noting("never")));
  Connect(client, port);
  client.Request("push", {}, Noting("reply"));
  // The server pushed News before this reply, so a listener left from the first line would have
  // been heard by now.
  EXPECT_THAT(Take(1), ElementsAre("reply{}"));
}

TEST_F(SocketClientTest, AConnectionThatCannotBeAcceptedKeepsNoOtherOut) {
  int visitors = 0;
  const int door = server.Listen([&](std::shared_ptr<Line>) {
    // The exception drops only the first visitor: it sees its line open and then close, and the
    // next one gets in.
    if (++visitors == 1) throw std::runtime_error("no room");
  });
  SocketClient first(NotingStates()), second(NotingStates());
  first.Open("127.0.0.1", door, [] {});
  EXPECT_THAT(Take(3), ElementsAre("state 1", "state 2", "state 3"));
  Connect(second, door);
}

TEST(SocketLoop, LetsInManyBetweenTwoPiecesOfWork) {
  constexpr int kClients = 50;
  SocketLoop clients, server;
  std::vector<std::shared_ptr<Line>> lines;
  const int port = server.Listen([&](std::shared_ptr<Line> line) { lines.push_back(std::move(line)); });

  std::promise<void> allKnock, allAreIn;
  // Blocks the server until all clients have connected, so that 50 connections wait at once. The
  // future sits in a shared_ptr because a std::function must be copyable.
  server.Post([knocking = std::make_shared<std::future<void>>(allKnock.get_future())] { knocking->wait(); });
  int knocked = 0, works = 0;
  clients.Call([&] {
    for (int client = 0; client < kClients; ++client) {
      clients.Connect("127.0.0.1", port)->opened = [&] {
        if (++knocked == kClients) allKnock.set_value();
      };
    }
  });
  // Posts itself again until all lines are in, so the server is never without work. Letting in one
  // client per piece of work would take about 50 pieces; fewer than 25 are allowed.
  const std::function<void()> work = [&] {
    ++works;
    lines.size() < kClients ? server.Post(work) : allAreIn.set_value();
  };
  server.Post(work);
  allAreIn.get_future().wait();
  EXPECT_LT(works, kClients / 2);
  // Both loops stop here because their handlers use locals that are destroyed before the loops
  // are.
  server.Stop();
  clients.Stop();
}

TEST_F(SocketClientTest, EachLossIsReportedOnce) {
  SocketClient client(NotingStates());
  Connect(client, port);
  client.Request("kick", {}, Noting("never"));
  // The reason is the body of the kick. A second report of the same loss would turn up in the next
  // Connect and fail it.
  EXPECT_THAT(Take(1), ElementsAre(R"(state 3{"reason":3})"));

  Connect(client, port);
  client.Request("nonsense", {}, Noting("never"));
  EXPECT_THAT(Take(1), ElementsAre("state 5"));

  Connect(client, port);
  client.Request("echo", {}, Noting("reply"));
  EXPECT_THAT(Take(1), ElementsAre("reply{}"));
  // Closes the line on the server's own loop, where its handlers run.
  server.Call([this] { accepted->Close(); });
  EXPECT_THAT(Take(1), ElementsAre("state 3"));

  // Nothing can be reached at port 0, so the client goes from state 1 to 5 without passing 2.
  client.Open("127.0.0.1", 0, {});
  EXPECT_THAT(Take(2), ElementsAre("state 1", "state 5"));
}

TEST_F(SocketClientTest, SilenceIsATimeoutAndThenClosed) {
  std::promise<void> wake;
  server.Post([woken = wake.get_future().share()] { woken.wait(); });  // the system still accepts connections for it
  SocketClient client(NotingStates(), {.heartbeat = 50ms, .silence = 1500ms});
  client.Open("127.0.0.1", port, {});
  EXPECT_THAT(Take(4), ElementsAre("state 1", "state 2", "state 4", "state 0"));
  EXPECT_EQ(client.State(), SocketState::Closed);
  wake.set_value();
}

TEST_F(SocketClientTest, HeartbeatsKeepAnIdleLineOpen) {
  const LineTimes times{.heartbeat = 50ms, .silence = 2s};
  SocketLoop quick(times);
  SocketClient client(NotingStates(), times);
  Connect(client, Listen(quick));
  // Sleeps 2.3 seconds, longer than the 2 seconds of silence allowed, so only the heartbeats can
  // have kept the line open.
  std::this_thread::sleep_for(times.silence + 300ms);
  client.Request("echo", {}, Noting("reply"));
  EXPECT_THAT(Take(1), ElementsAre("reply{}"));
  // accepted belongs to the fixture and would otherwise outlive quick, the loop of its line.
  quick.Call([this] { accepted.reset(); });
}

}  // namespace
}  // namespace engine
