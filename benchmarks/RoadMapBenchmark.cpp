// RoadMapBenchmark draws the road map on a 4K screen, where it has more letters and icons of different heights than any
// other window. The budget is 1 ms a frame; a frame takes many times that if they do not all fit into the atlas.
#include <benchmark/benchmark.h>

#include "engine/core/Device.h"
#include "engine/core/Random.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/draw/CanvasDrawer.h"
#include "game/data/Model.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/framework/ui/UIWindows.h"
#include "game/offline/scene/OffLineSceneChoose.h"
#include "tests/support/MotelTest.h"

namespace game {
namespace {

struct OnTheRoad : MotelTest {
  OnTheRoad() {
    Device::SetScreenSize(3840, 2160);
    Random::Seed(7);
    offline::OffLineSceneChoose::singleton().InitOffLineGame();
    model::Dungeon().StartDungeon("drive");
    UIWindows::OpenWindow(WindowID::PVEMapPanel);
    RunSeconds(1);
    Paint();  // the first picture draws all letters
  }
  ~OnTheRoad() override { model::Dungeon().FinishDungeon(); }

  static void Paint() { benchmark::DoNotOptimize(PerWorld<ui::Canvases>().Drawer().Paint(ui::ScreenSize()).Quads()); }

  void TestBody() override {}
  using MotelTest::RunFrames;
};

void RoadMapPaintedAt4K(benchmark::State& state) {
  OnTheRoad drive;
  for (auto _ : state) {
    state.PauseTiming();
    drive.RunFrames();
    state.ResumeTiming();
    drive.Paint();
  }
}
BENCHMARK(RoadMapPaintedAt4K)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
