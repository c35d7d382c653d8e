// DrawingBenchmark draws the running motel and the matches for real. The counters say what a frame asks of a graphics
// card; the time is that of a machine without one, where Mesa's software draws.
#include <benchmark/benchmark.h>

#include "engine/core/Device.h"
#include "engine/platform/OffscreenContext.h"
#include "engine/render/Daylight.h"
#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "game/battle/map/GamePVPSceneData.h"
#include "tests/game/battle/views/ShownBattle.h"
#include "tests/support/Allocations.h"
#include "tests/support/MotelTest.h"

namespace game {
namespace {

// While a Spy lives, `kNote` sees the arguments of every call to one of the driver's functions.
template <auto& kFunction, auto kNote>
class Spy {
 public:
  Spy() {
    real_ = kFunction;
    kFunction = [](auto... arguments) {
      kNote(arguments...);
      return real_(arguments...);
    };
  }
  ~Spy() { kFunction = real_; }

 private:
  static inline std::remove_reference_t<decltype(kFunction)> real_;
};

struct Tally {
  double draws = 0, triangles = 0, stateChanges = 0, uploads = 0, bytes = 0;
};

void NoteDraw(GLenum, GLsizei corners, GLenum, const void*, GLsizei copies) {
  ++PerWorld<Tally>().draws;
  PerWorld<Tally>().triangles += corners / 3 * copies;
}

void NoteUpload(GLsizeiptr bytes) {
  ++PerWorld<Tally>().uploads;
  PerWorld<Tally>().bytes += double(bytes);
}

constexpr auto kOneCopy = [](GLenum mode, GLsizei corners, auto...) { NoteDraw(mode, corners, 0, nullptr, 1); };
constexpr auto kArrays = [](GLenum mode, GLint, GLsizei corners) { kOneCopy(mode, corners); };
constexpr auto kBuffer = [](GLenum, GLsizeiptr bytes, auto...) { NoteUpload(bytes); };
constexpr auto kRows = [](GLenum, int, int, int, int width, int height, auto...) { NoteUpload(width * height * 4); };

constexpr auto kStateChange = [](auto...) { ++PerWorld<Tally>().stateChanges; };

template <auto&... kFunctions>
struct StateSpies : Spy<kFunctions, kStateChange>... {};

void CountFrame(benchmark::UserCounters& counters) {
  const Spy<glDrawElementsInstanced, NoteDraw> instanced;
  const Spy<glDrawElements, kOneCopy> single;
  const Spy<glDrawArrays, kArrays> arrays;
  const Spy<glBufferData, kBuffer> buffers;
  const Spy<glTexSubImage2D, kRows> textures;
  const StateSpies<glUseProgram, glBindVertexArray, glBindBuffer, glBindTexture, glBindFramebuffer,
                   glVertexAttribPointer, glVertexAttribDivisor, glEnableVertexAttribArray>
      changes;
  const Tally& tally = PerWorld<Tally>();
  counters["allocations"] = double(CountAllocations([] { PerWorld<Graphics>().DrawFrame(); }));
  counters["draws"] = tally.draws;
  counters["triangles"] = tally.triangles;
  counters["state changes"] = tally.stateChanges;
  counters["uploads"] = tally.uploads;
  counters["bytes"] = tally.bytes;
}

// In the first pictures shaders are compiled, and nothing counts as standing still yet.
constexpr int kFirstPictures = 15;

// Measure counts a frame as a graphics card draws it, with all its shadows, and times it as the processor does.
void Measure(benchmark::State& state, FunctionRef<void()> drawFrame) {
  for (int i = 0; i < kFirstPictures; ++i) drawFrame();
  CountFrame(state.counters);
  PerWorld<Graphics>().DrawInSoftware();
  for (int i = 0; i < kFirstPictures; ++i) drawFrame();
  for (auto _ : state) drawFrame();
}

struct DrawnMotel : private OffscreenContext, MotelTest {
  DrawnMotel(float hour, Quality quality) {
    Device::SetScreenSize(1280, 720);
    PerWorld<Lighting>().shadows = true;
    PerWorld<Graphics>().SetQuality(quality);
    RunSeconds(2);
    Object& sun = *World::Current().FindByName("SunLight");
    sun.Get("SunRiseView")->SetEnabled(false);
    sun.Get<Daylight>()->SetHour(hour);
  }

  void Frame() {
    RunFrames();
    PerWorld<Graphics>().DrawFrame();
    glFinish();
  }

  void TestBody() override {}
};

void MotelDrawn(benchmark::State& state, float hour, Quality quality) {
  DrawnMotel motel(hour, quality);
  Measure(state, [&] { motel.Frame(); });
}

constexpr const char* kDrawnPlaces[] = {"ReCreate_copySide", "Park",        "TrainStation",
                                        "SingleLockStep",    "PVPDraft",    "Hospital",
                                        "GarbageLand",       "SuperMarket", "Cave"};

struct Match : ShownBattle {
  // Gather brings all players to the middle, where the picture shows the most.
  void Gather() {
    const FPVec3 middle = Scene()->world().sceneData->worldCenter;
    for (PlayerEntity* player : AllPlayers())
      Put(player, middle + FPVec3{player->role().index % 4 * 2 - 3, 0, -3 - player->role().index / 4});
    UIWindows::CutCanvas(false);
  }

  void TestBody() override {}
  using ShownBattle::Enter, ShownBattle::RunFrames;
};

// MatchLoaded lasts from the scene's file to the list of its first picture, with the first second of play. The budget
// is 0.3 s.
void MatchLoaded(benchmark::State& state) {
  Match match;
  state.SetLabel(kDrawnPlaces[state.range()]);
  for (auto _ : state) {
    match.Enter(kDrawnPlaces[state.range()]);
    PerWorld<Graphics>().Collect(*Camera::Main());
  }
}

// MatchDrawn may need at most 600 draw calls.
void MatchDrawn(benchmark::State& state) {
  const OffscreenContext context;
  Match match;
  state.SetLabel(kDrawnPlaces[state.range()]);
  Device::SetScreenSize(1280, 720);
  match.Enter(kDrawnPlaces[state.range()]);
  PerWorld<Graphics>().SetQuality(Quality::Thrifty());  // the match has begun with the player's settings
  match.Gather();
  Measure(state, [] {
    PerWorld<Graphics>().DrawFrame();
    glFinish();
  });
}

void MatchFrameUndrawn(benchmark::State& state) {
  Match match;
  match.Enter(kDrawnPlaces[0]);
  match.Gather();
  for (auto _ : state) match.RunFrames();
}

void InFewFrames(benchmark::internal::Benchmark* run) {
  run->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->Iterations(12);
}

BENCHMARK_CAPTURE(MotelDrawn, NightAtBest, 23, Quality{})->Apply(InFewFrames);
BENCHMARK_CAPTURE(MotelDrawn, NightThrifty, 23, Quality::Thrifty())->Apply(InFewFrames);
BENCHMARK_CAPTURE(MotelDrawn, NoonThrifty, 12, Quality::Thrifty())->Apply(InFewFrames);
BENCHMARK(MatchDrawn)->DenseRange(0, std::size(kDrawnPlaces) - 1)->Apply(InFewFrames);
BENCHMARK(MatchLoaded)->DenseRange(0, std::size(kDrawnPlaces) - 1)->Unit(benchmark::kMillisecond)->Iterations(1);
BENCHMARK(MatchFrameUndrawn)->Unit(benchmark::kMicrosecond)->Iterations(600);

}  // namespace
}  // namespace game
