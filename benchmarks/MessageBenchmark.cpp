// MessageBenchmark posts a message to ten receivers, beside a bare loop over ten std::functions. Posting may cost three
// times as much.
#include <benchmark/benchmark.h>

#include "engine/scene/World.h"
#include "game/Common.h"
#include "game/framework/MsgProcess.h"

namespace game {
namespace {

constexpr int kReceivers = 10;

struct Receiver : MsgProcess {
  void OnCreated() override { On<&Receiver::Add>(UIMsgBoxTip::Show); }
  void Add(int value) { sum += value; }
  int64_t sum = 0;
};

void MessageToTenReceivers(benchmark::State& state) {
  World world;
  for (int i = 0; i < kReceivers; ++i) Object::Create("Receiver").Add<Receiver>();
  for (auto _ : state) MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, 7);
}
BENCHMARK(MessageToTenReceivers);

void MessageAsLoopOverTenFunctions(benchmark::State& state) {
  int64_t sums[kReceivers] = {};
  std::vector<std::function<void(int)>> functions;
  for (int64_t& sum : sums) functions.push_back([&sum](int value) { sum += value; });
  benchmark::DoNotOptimize(functions);
  for (auto _ : state) {
    for (const auto& function : functions) function(7);
  }
  benchmark::DoNotOptimize(sums);
}
BENCHMARK(MessageAsLoopOverTenFunctions);

}  // namespace
}  // namespace game
