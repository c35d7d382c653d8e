/*
 * Checks who hears a signal, above all when listeners change the list, throw or are destroyed
 * while it is raised. Actions are compared to find the one to remove, and a Subscription removes
 * its listener when it goes away. Errors thrown by listeners end up among the world's complaints,
 * which the test takes and compares.
 */
#include "engine/core/Signal.h"

#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

class Bell : public Component {
 public:
  void Ring(int times) { rung += times; }
  int rung = 0;
};

using SignalTest = WorldTest;

TEST_F(SignalTest, AMethodWrappedAnewEqualsTheEarlierOneButALambdaOnlyItsCopies) {
  auto& bell = Object::Create("a").Add<Bell>();
  auto& other = Object::Create("b").Add<Bell>();
  Signal<int> signal;
  // The second wrapping for the same bell is equal to the first and is not added again.
  for (Bell* target : {&bell, &bell, &other}) signal.AddOnce(Act<&Bell::Ring>(target));
  const auto lambda = [&](int) { bell.rung += 100; };
  const Action<int> kept = lambda;
  signal.Add(kept);
  // This makes a new action from the lambda, equal to none in the list, so nothing is removed. The
  // first raise therefore gives the bell 1 + 100 and the second, after kept is gone, 1 more.
  signal.Remove(lambda);
  signal.Raise(1);
  signal.Remove(kept);
  signal.Remove(Act<&Bell::Ring>(&other));
  signal.Raise(1);
  EXPECT_EQ(bell.rung, 102);
  EXPECT_EQ(other.rung, 1);
}

TEST_F(SignalTest, ARaiseRunsTheListAsItStood) {
  auto& doomed = Object::Create("a").Add<Bell>();
  Signal<int> signal;
  std::string calls;
  const Action<int> removed = [&](int) { calls += "removed "; };
  // The removed listener is still called in this round, and the late one is not. The bell is not
  // called because its object is gone. The exception is logged and does not keep the others from
  // their turn.
  signal.Add([&](int) {
    signal.Remove(removed);
    signal.Add([&](int) { calls += "late "; });
    DestroyNow(&doomed);
    throw std::runtime_error("clumsy");
  });
  signal.Add(Act<&Bell::Ring>(&doomed));
  signal.Add(removed);
  signal.Raise(1);
  EXPECT_EQ(calls, "removed ");
  EXPECT_EQ(doomed.rung, 0);
  EXPECT_EQ(TakeComplaints(), std::vector<std::string>{"clumsy"});
}

TEST_F(SignalTest, ASubscriptionDetachesWhenDroppedAndMayOutliveItsSignal) {
  int calls = 0;
  Subscription outlives;
  {
    Signal<> signal;
    outlives = signal.Subscribe([&] { calls += 1; });
    // The subscription returned is dropped at once, so its 10 is never added.
    static_cast<void>(signal.Subscribe([&] { calls += 10; }));
    signal.Raise();
  }
  EXPECT_EQ(calls, 1);
}

TEST_F(SignalTest, AnActionMayClearItselfAndASignalMayEndWhileItIsRaised) {
  Action<> action;
  std::string said;
  // The action clears itself and then still reads its own captured word, so what it captured has
  // to live until the call returns. The length of 100 makes the text need memory of its own, where
  // a lost capture is more likely to show.
  action = [&, word = std::string(100, 'x')] {
    action = nullptr;
    said = word;
  };
  action();
  EXPECT_EQ(said.size(), 100u);

  auto signal = std::make_unique<Signal<>>();
  // The signal is destroyed by its first listener, yet the raise must reach the second.
  signal->Add([&] { signal.reset(); });
  signal->Add([&] { said = "still heard"; });
  signal->Raise();
  EXPECT_EQ(said, "still heard");
}

}  // namespace
}  // namespace engine
