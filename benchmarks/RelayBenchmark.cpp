// RelayBenchmark runs a hundred rooms of four players on the relay's one thread, over real sockets. Of a hundred
// frames, 99 must leave within 5 ms of their time.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <atomic>
#include <thread>

#include "engine/core/Bytes.h"
#include "engine/relay/RelayWire.h"
#include "services/relay/Room.h"
#include "tests/services/relay/WillingDesk.h"

namespace services {
namespace {

using engine::AppendUint32;
using engine::FrameKind;
using game::RelayEvent;
using std::chrono::steady_clock;

constexpr int kRooms = 100, kSeats = 4;
constexpr std::chrono::milliseconds kTick{66};

struct Timetable {
  steady_clock::time_point first{};
  int64_t frames = 0;
  std::vector<double> late{};  // milliseconds
};

std::string CommandOf(int tick) {
  std::string index, confirmed;
  AppendUint32(index, uint32_t(tick));
  AppendUint32(confirmed, uint32_t(tick));
  return engine::WriteRelayTable({{1, confirmed}, {2, index + std::string(10, '\1')}});
}

void HundredRooms(benchmark::State& state) {
  WillingDesk desk;
  std::vector<std::shared_ptr<Room>> rooms;
  std::vector<Timetable> tables(kRooms);
  std::vector<std::shared_ptr<engine::Line>> lines;
  std::atomic<int64_t> bytes = 0;
  engine::SocketLoop players, relay;

  const int port = relay.Listen([&](std::shared_ptr<engine::Line> line) {
    const int seat = int(lines.size()), number = seat / kSeats;
    lines.push_back(line);
    if (seat % kSeats == 0)
      rooms.push_back(std::make_shared<Room>(relay, desk, MatchPace{}, Room::Terms{.maxPlayers = kSeats}));
    const std::string user = std::to_string(seat);
    Room& room = *rooms.back();
    line->received = [&room, user](const engine::Frame& frame) { room.Hear(user, int(frame.id), frame.body); };
    room.Enter({.userID = user}, user, [&, seat, number, line](const engine::Frame& frame) {
      if (frame.name.empty() && frame.id == uint32_t(RelayEvent::Frames) && seat % kSeats == 0) {
        Timetable& table = tables[size_t(number)];
        const auto now = steady_clock::now();
        if (table.frames++ == 0) table.first = now;  // the empty list that begins the match
        const std::chrono::duration<double, std::milli> late = now - table.first - (table.frames - 1) * kTick;
        table.late.push_back(late.count());
      }
      line->Send(frame);
    });
  });

  std::vector<std::shared_ptr<engine::Line>> clients;
  for (int i = 0; i < kRooms * kSeats; ++i) {
    players.Call([&] {
      clients.push_back(players.Connect("127.0.0.1", port));
      clients.back()->received = [&bytes, line = clients.back().get(), tick = 0](const engine::Frame& frame) mutable {
        constexpr int kHeader = 10;
        if (frame.id != uint32_t(RelayEvent::Frames)) return;
        bytes += int64_t(frame.body.size()) + kHeader;
        line->Send({FrameKind::Push, uint32_t(RelayEvent::Command), "", CommandOf(tick++)});
      };
    });
  }
  size_t seated = 0;
  while (seated < size_t(kRooms * kSeats)) relay.Call([&] { seated = lines.size(); });
  std::this_thread::sleep_for(std::chrono::milliseconds(500));  // until the full rooms have begun
  relay.Call([&] {
    for (int seat = 0; seat < kRooms * kSeats; ++seat)
      rooms[size_t(seat / kSeats)]->Publish(std::to_string(seat), {{"LoadEnd", true}});
  });

  for (auto _ : state) std::this_thread::sleep_for(std::chrono::seconds(10));

  players.Stop();
  relay.Stop();
  rooms.clear();  // the lines must end before their loops
  lines.clear();
  clients.clear();
  std::vector<double> late;
  for (const Timetable& table : tables) late.insert(late.end(), table.late.begin(), table.late.end());
  std::sort(late.begin(), late.end());
  state.counters["99 of 100 late by ms"] = late.at(late.size() * 99 / 100);
  state.counters["frames"] = double(late.size());
  state.counters["bytes a second for a player"] = double(bytes) / 10 / (kRooms * kSeats);
}
BENCHMARK(HundredRooms)->Unit(benchmark::kSecond)->Iterations(1)->UseRealTime();

}  // namespace
}  // namespace services
