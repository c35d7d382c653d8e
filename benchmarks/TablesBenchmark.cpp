// TablesBenchmark loads all design tables, which must be as fast as merely parsing their JSON. Both start from texts in
// memory.
#include <benchmark/benchmark.h>

#include "engine/assets/Resources.h"
#include "engine/scene/World.h"
#include "game/data/tables/AnyTable.h"

namespace game {
namespace {

template <class Load>
void OverAllTables(benchmark::State& state, Load load) {
  const engine::World world;
  std::vector<std::string> texts;
  int64_t bytes = 0;
  for (int id = 0; id < int(TableId::Count); ++id) {
    texts.push_back(engine::Resources::ReadFile("DataSheet/" + std::string(InfoOf(TableId(id)).path)).value());
    bytes += int64_t(texts.back().size());
  }
  for (auto _ : state)
    for (size_t id = 0; id < texts.size(); ++id) load(TableId(id), texts[id]);
  state.SetBytesProcessed(state.iterations() * bytes);
}

void LoadAllTables(benchmark::State& state) {
  OverAllTables(state, [](TableId id, const std::string& text) { AnyTable(id).Fill(text); });
}
BENCHMARK(LoadAllTables)->Unit(benchmark::kMicrosecond);

void OnlyParseTheirJson(benchmark::State& state) {
  OverAllTables(state, [](TableId, const std::string& text) { benchmark::DoNotOptimize(engine::ParseJson(text)); });
}
BENCHMARK(OnlyParseTheirJson)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
