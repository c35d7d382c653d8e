// RenderBenchmark times what the processor does for a picture of the whole yard, before the graphics card takes over.
#include <benchmark/benchmark.h>

#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Template.h"
#include "engine/scene/TypeTable.h"
#include "engine/scene/World.h"
#include "game/Game.h"

namespace engine {
namespace {

// Without batches there would be one draw call per mesh in view.
void YardCollectedCulledAndBatched(benchmark::State& state) {
  World world;
  TypeTable::AddListed();
  CopyTemplate("Scene/Backdrop");
  const Camera& camera = *Camera::Main();
  const Frustum view(camera.WorldToClip(16.0f / 9));
  PerWorld<Graphics>().Collect(camera);  // builds the meshes

  std::vector<SceneList::Instance> instances;
  std::vector<SceneList::MeshBatch> batches;
  for (auto _ : state) {
    world.Frame(1.0 / 60);
    instances.clear();
    PerWorld<Graphics>().Collect(camera).Cull(view, SceneList::Pass::Colour, instances, batches);
  }
  state.counters["meshes in view"] = double(instances.size());
  state.counters["draw calls"] = double(batches.size());
}
BENCHMARK(YardCollectedCulledAndBatched)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
