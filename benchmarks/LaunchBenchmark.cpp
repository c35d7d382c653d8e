// LaunchBenchmark times the launch up to the login window, with packed content that is up to date, at 60 frames a
// second of real time and without drawing. It must take less than two seconds.
#include <benchmark/benchmark.h>

#include <thread>

#include "engine/core/Files.h"
#include "engine/scene/TypeTable.h"
#include "engine/scene/World.h"
#include "game/Common.h"
#include "game/Game.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/update/packing/ContentPacker.h"
#include "services/Services.h"

namespace game {
namespace {

int64_t FramesToSignIn(const Files::Path& home) {
  constexpr std::chrono::microseconds kFrame(16667);
  constexpr int kMostFrames = 1800;
  World world;
  Files::SetHome(home);
  Files::SetPackage(home / "package");
  TypeTable::AddListed();
  Start({});
  while (!(LevelScene::id() == int(GameSceneID::Login) && model::Player().loadIsDone)) {
    if (Clock::FrameNumber() > kMostFrames) throw std::runtime_error("the login window never came");
    const auto next = std::chrono::steady_clock::now() + kFrame;
    world.Frame(1.0 / 60);
    std::this_thread::sleep_until(next);
  }
  return Clock::FrameNumber();
}

void LaunchToSignIn(benchmark::State& state) {
  const Files::Path home = Files::MakeTemporaryFolder();
  const Files::Path content = Files::Package();
  PackContent({content, home / "package/AssetBundles"});
  {
    const services::Services servers({.home = home, .content = content, .firstMotel = "GrownMotel"});
    for (auto _ : state) state.counters["frames"] = double(FramesToSignIn(home));
  }
  std::filesystem::remove_all(home);
}
BENCHMARK(LaunchToSignIn)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(3);

}  // namespace
}  // namespace game
