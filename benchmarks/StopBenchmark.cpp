// StopBenchmark times a stop on the road. The budgets: 0.5 ms for a frame of 30 people without drawing, and 600 draw
// calls.
#include <benchmark/benchmark.h>

#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "tests/support/Allocations.h"
#include "tests/support/StopTest.h"

namespace game::offline {
namespace {

// CrowdedStop is the late show, with raiders and monsters that cannot kill each other.
struct CrowdedStop : StopTest {
  static constexpr int kPeople = 30;

  CrowdedStop() {
    Enter("PVE026");
    SendAway();
    for (int i = 0; i < kPeople; ++i) {
      const Vec3 wish{float(20 + i % 10 * 3), 0, float(20 + i / 10 * 6)};
      const Object& kind = *LoadTemplate(i % 2 ? "Scene/Road/People/cone" : "Scene/Road/People/skitter");
      auto& npc = *Copy(kind, NavMesh::Active()->Nearest(wish).value().position, {}).Get<NPCOfflineView>();
      npc.Numbers().hp = npc.Numbers().maxHp = 1e9f;
    }
    Hero().Numbers().hp = Hero().Numbers().maxHp = 1e9f;
    PutHero({34, 0, 26});
    RunSeconds(3);
  }

  void TestBody() override {}
  using StopTest::Enter;
  using StopTest::RunFrames;
};

void StopFrameWithThirtyPeople(benchmark::State& state) {
  constexpr int kCounted = 60;
  CrowdedStop stop;
  state.counters["allocations"] = double(CountAllocations([&] { stop.RunFrames(kCounted); })) / kCounted;
  for (auto _ : state) stop.RunFrames();
}
BENCHMARK(StopFrameWithThirtyPeople)->Unit(benchmark::kMicrosecond);

void StopCollectedCulledAndBatched(benchmark::State& state) {
  CrowdedStop stop;
  const Camera& camera = *Camera::Main();
  const Frustum view(camera.WorldToClip(16.0f / 9));
  PerWorld<Graphics>().Collect(camera);  // builds the meshes
  std::vector<SceneList::Instance> instances;
  std::vector<SceneList::MeshBatch> batches;
  for (auto _ : state) {
    instances.clear();
    PerWorld<Graphics>().Collect(camera).Cull(view, SceneList::Pass::Colour, instances, batches);
  }
  state.counters["draw calls"] = double(batches.size());
}
BENCHMARK(StopCollectedCulledAndBatched)->Unit(benchmark::kMicrosecond);

// StopLoaded includes the navigation mesh and the merging of the scenery.
void StopLoaded(benchmark::State& state) {
  CrowdedStop stop;
  for (auto _ : state) {
    stop.Enter("PVE022");
    PerWorld<Graphics>().Collect(*Camera::Main());
  }
}
BENCHMARK(StopLoaded)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game::offline
