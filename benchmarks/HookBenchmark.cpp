// HookBenchmark times what a hook costs a tiny method: without a replacement, beside the same method without a hook;
// and replaced by a script.
#include <benchmark/benchmark.h>

#include "engine/scene/World.h"
#include "engine/script/Hook.h"
#include "engine/script/Machine.h"

namespace {

using namespace engine;

struct Purse : Hookable {
  [[gnu::noinline]] int Plain(int coins);
  [[gnu::noinline]] int Hooked(int coins);

  int total = 0;
};

int Purse::Plain(int coins) {
  return total ^= coins;
}

int Purse::Hooked(int coins) {
  HOOK(&Purse::Hooked, this, coins);
  return total ^= coins;
}

template <auto kMethod>
void Call(benchmark::State& state) {
  Purse purse;
  int coins = 0;
  for (auto _ : state) benchmark::DoNotOptimize((purse.*kMethod)(++coins));
}

void CallReplaced(benchmark::State& state) {
  World world;
  script::Machine lua;
  lua.Evaluate("replace(Purse, 'Hooked', function(self, coins) return coins end)");
  Call<&Purse::Hooked>(state);
}

void MakeMachine(benchmark::State& state) {
  World world;
  for (auto _ : state) script::Machine lua;
}

BENCHMARK(Call<&Purse::Plain>)->Name("Hook/none");
BENCHMARK(Call<&Purse::Hooked>)->Name("Hook/empty");
BENCHMARK(CallReplaced)->Name("Hook/replaced");
BENCHMARK(MakeMachine)->Name("Hook/new machine")->Unit(benchmark::kMillisecond);

}  // namespace
