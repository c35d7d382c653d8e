// The whole running game in the motel at night, without drawing. The budget is 2 ms a frame.
#include <benchmark/benchmark.h>

#include "engine/input/Input.h"
#include "engine/navigation/NavGrid.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "tests/support/MotelTest.h"

namespace game {
namespace {

struct MotelAtNight : MotelTest {
  MotelAtNight() {
    const auto nightHasCome = [this] {
      if (model::Player().dayType == DayType::Day) servers->SkipTime(10);
      return model::Player().dayType == DayType::Night;
    };
    if (!WaitUntil(nightHasCome)) throw std::runtime_error("the night did not come");
    RunSeconds(5);
  }

  void TestBody() override {}
  using MotelTest::RunFrames;
};

// The old man walks a square past the fire, so that sliding, offers and the camera are part of it.
void MotelFrameAtNight(benchmark::State& state) {
  constexpr Key kRound[] = {Key::A, Key::S, Key::D, Key::W};
  constexpr int kFramesPerSide = 300;
  MotelAtNight motel;
  int frame = 0;
  for (auto _ : state) {
    if (frame % kFramesPerSide == 0) {
      for (const Key key : kRound) Input::FeedKey(key, key == kRound[frame / kFramesPerSide % 4]);
    }
    ++frame;
    motel.RunFrames();
  }
}
BENCHMARK(MotelFrameAtNight)->Unit(benchmark::kMicrosecond);

// It happens inside one frame, whenever a building comes, moves or goes.
void MotelWalkingGridRescan(benchmark::State& state) {
  MotelAtNight motel;
  for (auto _ : state) NavGrid::Active()->Scan();
}
BENCHMARK(MotelWalkingGridRescan)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
