// AdviceBenchmark times the advisers, which run in every frame of the motel. The budget is 20 µs.
#include <benchmark/benchmark.h>

#include "game/advice/panel/Advices_View.h"
#include "tests/support/MotelTest.h"

namespace game {
namespace {

struct MotelWithAdvice : MotelTest {
  MotelWithAdvice() {
    judge = Face::facade().RetrieveCtrl<Advices_Ctrl>();
    judge->isShow = true;
    RunFrames(3);
  }

  void TestBody() override {}

  Advices_Ctrl* judge = nullptr;
};

void JudgeWhatIsShown(benchmark::State& state) {
  const MotelWithAdvice motel;
  for (auto _ : state) motel.judge->OnUpdateJudgeFun();
}
BENCHMARK(JudgeWhatIsShown)->Name("Advice/shown")->Unit(benchmark::kMicrosecond);

// LookForAdvice goes through the whole table, and no adviser has anything new to say.
void LookForAdvice(benchmark::State& state) {
  const MotelWithAdvice motel;
  Advices_Model& model = Face::facade().ModifyModel<Advices_Model>();
  while (model.roleAdvices.Size() > 0) {
    for (const auto& [role, id] : model.roleAdvices) model.EnterBlackList(id);
    model.roleAdvices.Clear();
    motel.judge->OnUpdateJudgeFun();
  }
  for (auto _ : state) motel.judge->OnUpdateJudgeFun();
}
BENCHMARK(LookForAdvice)->Name("Advice/nothing to say")->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
