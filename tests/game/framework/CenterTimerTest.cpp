// The central timer's lists and countdowns under stalls, a stopped clock and failing actions.
#include "game/framework/CenterTimer.h"

#include "game/Common.h"
#include "game/framework/Timer.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

struct Counter {
  void Count() { ++count; }
  int count = 0;
};

struct CenterTimerTest : WorldTest {
  CenterTimerTest() {
    Object::Create("Root").Add<CenterTimer>();
    RunFrames(1, 0);
  }
  void Attach(TimerAction list, Counter& counter) {
    CenterTimer::AttachTimerAction(list, Act<&Counter::Count>(&counter));
  }
};

TEST_F(CenterTimerTest, AnActionWrappedAnewIsTheSameAction) {
  Counter frames;
  Attach(TimerAction::OnUpdate, frames);
  Attach(TimerAction::OnUpdate, frames);
  Attach(TimerAction(7), frames);
  RunFrames(2);
  CenterTimer::RemoveTimerAction(TimerAction::OnUpdate, Act<&Counter::Count>(&frames));
  RunFrames(2);
  EXPECT_EQ(frames.count, 2);
}

TEST_F(CenterTimerTest, RealSecondsAreCaughtUpOnceEvenWhenAnActionFails) {
  Counter before, after;
  Attach(TimerAction::OneSecondRealtime, before);
  CenterTimer::AttachTimerAction(TimerAction::OneSecondRealtime, [] { throw std::runtime_error("broken"); });
  Attach(TimerAction::OneSecondRealtime, after);
  RunFrames(1, 5.1);
  RunFrames(10);
  EXPECT_EQ(before.count, 5);
  EXPECT_EQ(after.count, 5);
  EXPECT_EQ(TakeComplaints().size(), 5u);
}

TEST_F(CenterTimerTest, GameTimeStandsStillAtScaleZeroAndRealTimeDoesNot) {
  Counter game, real;
  Attach(TimerAction::OneSecond, game);
  Attach(TimerAction::OneSecondRealtime, real);
  Timer timer(3);
  timer.Start();
  RunSeconds(2.25, 0.25);
  Clock::SetTimeScale(0);
  RunSeconds(3, 0.25);
  EXPECT_EQ(game.count, 2);
  EXPECT_EQ(real.count, 5);
  EXPECT_FLOAT_EQ(timer.Ratio(), 0.75f);
}

TEST_F(CenterTimerTest, ATimerEndsStrictlyAfterItsLengthAndHindersNoOther) {
  Timer first(0.5f), second(0.5f), paused(0.5f);
  auto dropped = std::make_unique<Timer>(0.5f);
  first.OnEnd.Add([&] { dropped.reset(); });
  for (Timer* timer : {&first, dropped.get(), &second, &paused}) timer->Start();
  paused.Pause();
  RunFrames(2, 0.25);
  EXPECT_TRUE(first.IsStart);
  RunFrames(1, 0.25);
  EXPECT_EQ(first.FinishCount + second.FinishCount, 2);
  paused.Continue();
  RunFrames(2, 0.25);
  paused.Cancel();
  RunFrames(2, 0.25);
  EXPECT_EQ(paused.FinishCount, 0);
}

TEST_F(CenterTimerTest, ATimerRestartedFromItsEndRunsAgainButNotInTheSameFrame) {
  Timer timer(0);
  timer.OnEnd.Add([&] { timer.Start(); });
  timer.Start();
  RunFrames(5);
  EXPECT_EQ(timer.FinishCount, 5);
}

}  // namespace
}  // namespace game
