// MotelBenchmark times the whole running game, without drawing. The budgets: 2 s from signing in to the motel, 0.3 s of
// CPU to enter it with all its windows, 0.5 ms for a frame.
#include <benchmark/benchmark.h>

#include <climits>
#include <thread>

#include "engine/input/Input.h"
#include "engine/navigation/NavGrid.h"
#include "game/base/guests/GuestManager.h"
#include "game/base/night/DefenseUnit.h"
#include "game/base/night/MonsterGenerateFactory.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/rows/BuildType.h"
#include "tests/support/NightTest.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

struct MotelByDay : MotelTest {
  void TestBody() override {}
  using MotelTest::RunFrames;
};

// MotelUnderSiege has sixty monsters that can neither die nor do harm: six at the door, under fire, and the rest in
// front of it.
struct MotelUnderSiege : NightTest {
  static constexpr int kMonsters = 60;

  MotelUnderSiege() {
    BeginFight();
    auto& waves = *Units().Owner().Get<MonsterGenerateFactory>();
    waves.monsterMaxCount = waves.monsterCount = kMonsters;
    waves.timeInterval = 0.1f;
    waves.sumTimer = 1e6f;
    Units().Standing(BuildType::DefenseDoor)->health = INT_MAX;
    world.FindByType<DefenseUnit>()->defenceAttackPower = world.FindByType<DefenseUnit>()->fuelConsumeSpeed = 0;
    Await("the monsters", [] { return Units().monsterUnit.Size() == kMonsters; });
    RunSeconds(8);
  }

  void TestBody() override {}
  using NightTest::RunFrames;
};

// FullHouse is a motel at noon, when most guests are in the yard.
struct FullHouse : MotelTest {
  static constexpr int kGuests = 12, kNoon = 360;

  FullHouse() {
    PlayerInfo& player = model::Player();
    for (int kind = 1001; int(player.guestInfo.size()) < kGuests; ++kind) {
      if (!std::ranges::count(player.guestInfo, kind, [](const auto& guest) { return guest->guestID; }))
        player.UpdateGuest({fmt::format("guest {}", kind), kind, 0});
    }
    player.getGuestNetPush = true;
    while (player.currTime < kNoon) RunSeconds(1, 0.1);
    const GuestManager& desk = *Ref<GuestManager>(GuestManager::instance());
    if (desk.guestInfo.Size() < kGuests || desk.currentGuestUnit.Size() < kGuests / 2)
      throw std::runtime_error("the guests have not come");
  }

  void TestBody() override {}
  using MotelTest::RunFrames;
};

struct NewPlayer : GameTest {
  NewPlayer() {
    Launch();
    ui::Player::Type("InputUsername", "Ada");
  }

  // FramesFromClickToMotel counts frames of 1/60 s of real time.
  int FramesFromClickToMotel() {
    constexpr std::chrono::microseconds kFrame(16667);
    constexpr int kMostFrames = 1800;
    ui::Player::Click("Login_Dev_c");
    int frames = 0;
    for (; !BuildScene::Current() || !model::Player().loadIsDone; ++frames) {
      if (frames > kMostFrames) throw std::runtime_error("the motel never came");
      const auto next = std::chrono::steady_clock::now() + kFrame;
      RunFrames();
      std::this_thread::sleep_until(next);
    }
    return frames;
  }

  void TestBody() override {}
};

// SignInToMotel includes the sign-in's own round trips, which the budget does not.
void SignInToMotel(benchmark::State& state) {
  NewPlayer player;
  for (auto _ : state) state.counters["frames"] = player.FramesFromClickToMotel();
}
BENCHMARK(SignInToMotel)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(1);

struct ReturningPlayer : MotelTest {
  void GoTo(GameSceneID scene) {
    LevelScene::scene()->ToScene(scene);
    WaitForScene(scene);
  }

  void TestBody() override {}
};

// EnterMotel also counts the loading scene's frames.
void EnterMotel(benchmark::State& state) {
  ReturningPlayer player;
  for (auto _ : state) {
    state.PauseTiming();
    player.GoTo(GameSceneID::MainMotel_Empty);
    state.ResumeTiming();
    player.GoTo(GameSceneID::Main_Motel);
  }
}
BENCHMARK(EnterMotel)->Unit(benchmark::kMillisecond)->Iterations(10);

// In MotelFrameByDay the avatar walks a square past the fire, so that sliding, offers and the camera are part of the
// frame.
void MotelFrameByDay(benchmark::State& state) {
  constexpr Key kRound[] = {Key::A, Key::S, Key::D, Key::W};
  constexpr int kFramesPerSide = 300;
  MotelByDay motel;
  int frame = 0;
  for (auto _ : state) {
    if (frame % kFramesPerSide == 0) {
      for (const Key key : kRound) Input::FeedKey(key, key == kRound[frame / kFramesPerSide % 4]);
    }
    ++frame;
    motel.RunFrames();
  }
}
BENCHMARK(MotelFrameByDay)->Unit(benchmark::kMicrosecond);

void MotelFrameWithSixtyMonsters(benchmark::State& state) {
  MotelUnderSiege motel;
  for (auto _ : state) motel.RunFrames();
}
BENCHMARK(MotelFrameWithSixtyMonsters)->Unit(benchmark::kMicrosecond);

void MotelFrameWithTwelveGuests(benchmark::State& state) {
  FullHouse motel;
  for (auto _ : state) motel.RunFrames();
}
BENCHMARK(MotelFrameWithTwelveGuests)->Unit(benchmark::kMicrosecond);

// The rescan of the walking grid happens inside one frame, whenever a building is built, moved or removed.
void MotelWalkingGridRescan(benchmark::State& state) {
  MotelByDay motel;
  for (auto _ : state) NavGrid::Active()->Scan();
}
BENCHMARK(MotelWalkingGridRescan)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
