// A room by itself, with a MatchDesk that accepts everything.
#include "services/relay/Room.h"

#include <gtest/gtest.h>

#include <future>

#include "game/data/rules/Matches.h"
#include "tests/services/relay/WillingDesk.h"

namespace services {
namespace {

using namespace std::chrono_literals;

TEST(RoomTest, APlayerWhoKeepsJoiningAndLeavingDoesNotDelayTheMatch) {
  WillingDesk desk;
  engine::SocketLoop loop;
  const MatchPace pace{.company = 200ms, .longestWait = 600ms};
  const auto room = std::make_shared<Room>(loop, desk, pace, Room::Terms{.maxPlayers = 4});
  std::promise<void> started;
  loop.Call([&] {
    room->Enter({.userID = "Ada"}, "Ada", [&](const engine::Frame& frame) {
      if (frame.id == uint32_t(game::RelayEvent::Start)) started.set_value();
    });
  });

  const auto start = started.get_future();
  const auto limit = std::chrono::steady_clock::now() + 5s;
  while (start.wait_for(20ms) != std::future_status::ready && std::chrono::steady_clock::now() < limit) {
    loop.Call([&] {
      if (!room->HasRoom()) return;
      room->Enter({.userID = "Visitor"}, "Visitor", [](const engine::Frame&) {});
      room->Leave("Visitor");
    });
  }
  EXPECT_EQ(start.wait_for(0s), std::future_status::ready);
  loop.Stop();
}

}  // namespace
}  // namespace services
