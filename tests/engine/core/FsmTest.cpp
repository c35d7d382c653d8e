/*
 * Checks when a state machine lets a change through and in which order the states hear of it. The
 * machine owns its states by id, and a change exits the old one before it enters the new one. Each
 * state writes to one shared text, "-" for leaving and "+" for entering, which the tests compare.
 */
#include "engine/core/Fsm.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

struct State {
  void Enter() {
    *calls += "+" + name;
    // Runs after the entry is noted, so a change made inside it is written in its true order.
    if (onEnter) onEnter();
  }
  void Update() {}
  void Exit() { *calls += "-" + name; }

  std::string* calls = nullptr;
  std::string name{};
  std::function<void()> onEnter{};
};

class FsmTest : public testing::Test {
 protected:
  FsmTest() {
    // The states point to calls, which is declared before the machine and so outlives it.
    for (const char id : {'a', 'b', 'c'}) fsm.Add(id, std::make_unique<State>(State{&calls, {id}}));
    // Choosing the first state does not enter it: the text is still empty afterwards.
    fsm.SetInitial('a');
  }

  std::string calls;
  Fsm<char, State> fsm;
};

TEST_F(FsmTest, AMissingOrCurrentStateChangesNothingUnlessForced) {
  EXPECT_FALSE(fsm.Change('x', true));
  EXPECT_FALSE(fsm.Change('a'));
  EXPECT_EQ(calls, "");
  EXPECT_TRUE(fsm.Change('a', true));
  EXPECT_EQ(calls, "-a+a");
}

TEST_F(FsmTest, AChangeInsideEnterIsJudgedByTheNewState) {
  fsm.Allow('a', {'b'});
  fsm.Require("no way back", [](char, char to) { return to != 'a'; });
  // While b is being entered it is already the current state, so a's list, which would refuse c,
  // no longer applies. The outer change still reports success, although the machine ends in c.
  fsm.Find('b')->onEnter = [&] { fsm.Change('c'); };
  EXPECT_FALSE(fsm.Change('c'));
  EXPECT_TRUE(fsm.Change('b'));
  EXPECT_FALSE(fsm.Change('a'));
  EXPECT_EQ(calls, "-a+b-b+c");
  EXPECT_EQ(fsm.CurrentId(), 'c');
}

}  // namespace
}  // namespace engine
