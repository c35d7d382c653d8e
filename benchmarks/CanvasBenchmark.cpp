// CanvasBenchmark times the canvas in a frame with one window open and a hundred hidden: at rest, with a clock ticking,
// and painted. For comparison, it also times the frame with every rectangle laid out anew.
#include <benchmark/benchmark.h>

#include "engine/core/Json.h"
#include "engine/input/Input.h"
#include "engine/scene/Template.h"
#include "engine/scene/TypeTable.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/draw/CanvasDrawer.h"

namespace {

using namespace engine;

constexpr int kHiddenWindows = 100;
constexpr int kRows = 20;

struct Windows {
  Windows() {
    TypeTable::AddListed();
    screen = &Build(ParseJson(R"({"use": "Screen"})"));
    open = &Build(ParseJson(R"({"use": "Window", "height": 900, "title": "Workshop", "children": [{"use": "List"}]})"),
                  screen);
    const json::value row =
        ParseJson(R"({"use": "ListRow", "icon": "turret", "text": "Porch turret", "state": "3:00"})");
    for (int i = 0; i < kRows; ++i) Build(row, open->FindBelow("Content"));
    for (int i = 0; i < kHiddenWindows; ++i) Copy(*open, screen).SetLocalScale({});
    Input::FeedPointer({960, 540});
    for (int i = 0; i < 20; ++i) Frame();
  }

  void Frame() { world.Frame(1.0 / 60); }

  World world;
  Object* screen = nullptr;
  Object* open = nullptr;
};

void CanvasAtRest(benchmark::State& state) {
  Windows windows;
  for (auto _ : state) windows.Frame();
}

void CanvasWithOneTextChanging(benchmark::State& state) {
  Windows windows;
  ui::Text& clock = *windows.open->FindBelow("State_n")->Get<ui::Text>();
  int seconds = 0;
  for (auto _ : state) {
    clock.SetText(std::to_string(++seconds));
    windows.Frame();
  }
}

void CanvasPainted(benchmark::State& state) {
  Windows windows;
  for (auto _ : state) {
    windows.Frame();
    benchmark::DoNotOptimize(PerWorld<ui::Canvases>().Drawer().Paint(ui::ScreenSize()).Quads());
  }
}

void CanvasLaidOutAnew(benchmark::State& state) {
  Windows windows;
  const auto all = windows.screen->GetAllBelow<ui::Rectangle>();
  for (auto _ : state) {
    for (ui::Rectangle* rectangle : all) rectangle->MarkChanged();
    windows.Frame();
  }
}

BENCHMARK(CanvasAtRest)->Unit(benchmark::kMicrosecond);
BENCHMARK(CanvasWithOneTextChanging)->Unit(benchmark::kMicrosecond);
BENCHMARK(CanvasPainted)->Unit(benchmark::kMicrosecond);
BENCHMARK(CanvasLaidOutAnew)->Unit(benchmark::kMicrosecond);

}  // namespace
