// CoreBenchmark times the classes that all other code uses, each beside the standard library's way.
#include <benchmark/benchmark.h>

#include <numeric>
#include <random>
#include <unordered_map>

#include "engine/core/Dictionary.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

constexpr int kEntries = 1000;

using Ours = Dictionary<int, int>;
using Standard = std::unordered_map<int, int>;

void Put(Ours& map, int key) {
  map.Add(key, key);
}

void Put(Standard& map, int key) {
  map.emplace(key, key);
}

int Get(const Ours& map, int key) {
  return *map.Find(key);
}

int Get(const Standard& map, int key) {
  return map.find(key)->second;
}

// ScatteredKeys are like the ids of a design table: neither dense nor in order.
std::vector<int> ScatteredKeys() {
  std::vector<int> keys(50 * kEntries);
  std::iota(keys.begin(), keys.end(), 10'000);
  std::shuffle(keys.begin(), keys.end(), std::mt19937(1));
  keys.resize(kEntries);
  return keys;
}

template <class Map>
Map Filled(const std::vector<int>& keys) {
  Map map;
  for (int key : keys) Put(map, key);
  return map;
}

template <class Map>
void FillMap(benchmark::State& state) {
  const std::vector<int> keys = ScatteredKeys();
  for (auto _ : state) benchmark::DoNotOptimize(Filled<Map>(keys));
}
BENCHMARK(FillMap<Ours>)->Name("Fill/Dictionary");
BENCHMARK(FillMap<Standard>)->Name("Fill/unordered_map");

template <class Map>
void FindInMap(benchmark::State& state) {
  const std::vector<int> keys = ScatteredKeys();
  const Map map = Filled<Map>(keys);
  for (auto _ : state) {
    for (int key : keys) benchmark::DoNotOptimize(Get(map, key));
  }
}
BENCHMARK(FindInMap<Ours>)->Name("Find/Dictionary");
BENCHMARK(FindInMap<Standard>)->Name("Find/unordered_map");

void FollowRefs(benchmark::State& state) {
  World world;
  std::vector<Ref<Object>> refs;
  for (int i = 0; i < kEntries; ++i) refs.push_back(&Object::Create("Thing"));
  for (auto _ : state) {
    for (const Ref<Object>& ref : refs) benchmark::DoNotOptimize(ref.Get());
  }
}
BENCHMARK(FollowRefs)->Name("Follow/Ref");

void FollowWeakPointers(benchmark::State& state) {
  std::vector<std::shared_ptr<int>> owners;
  for (int i = 0; i < kEntries; ++i) owners.push_back(std::make_shared<int>(i));
  const std::vector<std::weak_ptr<int>> pointers(owners.begin(), owners.end());
  for (auto _ : state) {
    for (const std::weak_ptr<int>& pointer : pointers) benchmark::DoNotOptimize(pointer.lock().get());
  }
}
BENCHMARK(FollowWeakPointers)->Name("Follow/weak_ptr");

}  // namespace
}  // namespace engine
