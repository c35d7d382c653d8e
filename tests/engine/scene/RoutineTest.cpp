/*
 * Checks how routines and delayed calls wait, end and fail, with a Worker whose coroutines add a
 * word to `done` for each part they get through. The words and their order show what ran. Work
 * waits for Inner, and both hold the fixture's token, so its use count tells whether their locals
 * are really gone.
 */
#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

class Worker : public Component {
 public:
  Routine Work(std::shared_ptr<int> token) {
    // AtEnd runs its function whenever the routine's locals are destroyed, so "rest" appears after
    // a normal end, a stop and an error alike.
    AtEnd rest(this, [](Worker& worker) { worker.done += "rest "; });
    AWAIT(Inner(token));
    done += "outer ";
  }

  // The token has no name here but is still held for as long as this routine exists.
  Routine Inner(std::shared_ptr<int>) {
    AWAIT(Seconds(1));
    if (fails) throw std::runtime_error("dropped it");
    done += "inner ";
  }

  Routine Catching() {
    try {
      AWAIT(Inner(nullptr));
    } catch (const std::exception& error) {
      done = error.what();
    }
  }

  Routine WaitFor(std::function<bool()> condition) {
    AWAIT(Until(condition));
    done += "passed ";
  }

  Routine Resign() {
    // The routine has ended with this call, but its code runs on to the next wait.
    DestroyNow(&Owner());
    done += "packed ";
    AWAIT(NextFrame());
    done += "came back ";
  }

  void Tick() { done += "."; }

  std::string done;
  bool fails = false;
};

class RoutineTest : public WorldTest {
 protected:
  Worker& worker = Object::Create("worker").Add<Worker>();
  std::shared_ptr<int> token = std::make_shared<int>();
};

TEST_F(RoutineTest, AParentGoesOnInTheSameStepAsItsChildInScaledTime) {
  worker.Run(worker.Work(token));
  worker.SetEnabled(false);  // does not end the routine
  Clock::SetTimeScale(0.5f);
  // Seven frames of 0.25 at half speed make 0.875 seconds, and the eighth completes the second.
  // Child and parent then both finish in that one frame.
  RunFrames(7, 0.25);
  EXPECT_EQ(worker.done, "");
  RunFrames(1, 0.25);
  EXPECT_EQ(worker.done, "inner outer rest ");
}

TEST_F(RoutineTest, EndsForGoodWithItsLocalsHoweverItIsEnded) {
  // The ending that destroys the worker must stay last, since the others need it to run their
  // routine.
  const std::function<void(RoutineHandle)> kEndings[] = {
      [&](RoutineHandle handle) { handle.Stop(); },
      [&](RoutineHandle) { worker.StopRoutines(); },
      [&](RoutineHandle) {
        worker.Owner().SetActive(false);
        worker.Owner().SetActive(true);
      },
      [&](RoutineHandle) { DestroyNow(&worker); },
  };
  for (const auto& end : kEndings) {
    // Longer than the wait in Inner, so a routine left over from the round before would show
    // itself in `done`.
    RunSeconds(2);
    EXPECT_EQ(worker.done, "");
    const RoutineHandle handle = worker.Run(worker.Work(token));
    EXPECT_TRUE(handle.IsRunning());
    end(handle);
    EXPECT_FALSE(handle.IsRunning());
    // Only the fixture still holds the token, so both routines have let go of it.
    EXPECT_EQ(token.use_count(), 1);
    EXPECT_EQ(std::exchange(worker.done, ""), "rest ");
  }
}

TEST_F(RoutineTest, ARoutineThatEndsItselfRunsOnToItsNextWait) {
  const RoutineHandle handle = worker.Run(worker.Resign());
  EXPECT_EQ(worker.done, "packed ");
  EXPECT_FALSE(handle.IsRunning());
  RunFrames(2);
}

TEST_F(RoutineTest, ErrorsGoToTheParentOrElseToTheLog) {
  worker.fails = true;
  worker.Run(worker.Catching());
  RunSeconds(1.1);
  EXPECT_EQ(std::exchange(worker.done, ""), "dropped it");
  EXPECT_TRUE(TakeComplaints().empty());

  worker.Run(worker.Work(token));
  // The condition is false until second 2 and then throws, so the error arises in the middle of
  // waiting.
  worker.Run(worker.WaitFor([] { return Clock::Time() > 2 && Ref<Object>()->IsActive(); }));
  RunSeconds(3);
  EXPECT_EQ(worker.done, "rest ");
  // One for the error in Inner that nobody caught, one for the condition.
  EXPECT_EQ(TakeComplaints().size(), 2u);
}

TEST_F(RoutineTest, AConditionThatHoldsCostsNoFrame) {
  worker.Run(worker.WaitFor([] { return true; }));
  // Run itself goes on to the first wait that really has to wait, here to the end.
  EXPECT_EQ(worker.done, "passed ");
}

TEST_F(RoutineTest, RepeatingCallsCatchUpAndGoOnWhileInactive) {
  worker.CallAfter(0.1f, Act<&Worker::Tick>(&worker), 0.05f);
  worker.Owner().SetActive(false);
  // Calls are due at 0.1, 0.15, 0.2, 0.25 and 0.3 seconds, so this one frame makes up for five.
  RunFrames(1, 0.31);
  EXPECT_EQ(std::exchange(worker.done, ""), ".....");
  // Each Act is made anew, so calls are matched by their object and method.
  EXPECT_TRUE(worker.IsCallPending(Act<&Worker::Tick>(&worker)));
  worker.CancelCall(Act<&Worker::Tick>(&worker));
  RunSeconds(1);
  EXPECT_EQ(worker.done, "");
}

}  // namespace
}  // namespace engine
