// The order in which the servers' thread works for its clients.
#include "services/lines/Turns.h"

#include <gtest/gtest.h>

#include <future>

#include "engine/socket/SocketLoop.h"

namespace services {
namespace {

TEST(TurnsTest, AClientThatAsksSeldomComesBeforeACrowdThatAsksWithoutEnd) {
  engine::SocketLoop loop;
  Turns turns(loop, {.aSecond = 1e9, .atOnce = 100});
  std::promise<void> enough;
  int crowdsTurns = 0, before = 0, longest = 0, answers = 0;
  // Each request of Ada notes how many turns the crowd has had, and its answer measures how many
  // more went by meanwhile. After an answer the next request is posted to the loop, until the
  // fifth ends the test.
  std::function<void()> ask = [&] {
    before = crowdsTurns;
    EXPECT_TRUE(turns.Add("Ada", [&] {
      longest = std::max(longest, crowdsTurns - before);
      ++answers < 5 ? loop.Post(ask) : enough.set_value();
    }));
  };
  // The crowd queues 50 * 20 = 1000 requests. Ada starts at the hundredth turn, while as many as
  // 900 still wait.
  loop.Call([&] {
    for (int client = 0; client < 50; ++client)
      for (int request = 0; request < 20; ++request)
        EXPECT_TRUE(turns.Add(std::to_string(client), [&] {
          if (++crowdsTurns == 100) ask();
        }));
  });
  enough.get_future().wait();
  loop.Stop();
  // `longest` is read after the loop has stopped, so its thread no longer writes it.
  EXPECT_LE(longest, 1);
}

}  // namespace
}  // namespace services
