// PairOfHands holds the player's keys and the one order that waits: which keys mean nothing, what cancels an order, and
// when it is spent.
#include "game/input/PairOfHands.h"

#include <gtest/gtest.h>

namespace game {
namespace {

constexpr Vec2 kRight{1, 0}, kUp{0, 1}, kDiagonal{1, 1}, kRest{};

Controls::Keys Only(KeyBtn key) {
  return Controls::Keys().set(size_t(key));
}

struct PairOfHandsTest : testing::Test {
  void Feel(Controls controls, bool isAtWork = false) {
    hands.Feel(controls, isAtWork, [this](const std::string&) { return leadsThere; });
  }

  PairOfHands<std::string> hands;
  bool leadsThere = false;
};

TEST_F(PairOfHandsTest, ADirectionHeldDuringWorkIsIgnoredUntilItChangesOrTheWorkIsDone) {
  struct {
    const char* what;
    Vec2 then;
    bool isAtWork, isMeant;
  } const cases[] = {{"held on", kRight, true, false},
                     {"one of two keys let go", kDiagonal, true, false},
                     {"turned", kUp, true, true},
                     {"the work is done", kRight, false, true}};
  for (const auto& [what, then, isAtWork, isMeant] : cases) {
    Feel({kRight});
    EXPECT_EQ(hands.Way(), kRight);
    hands.Ask("search");
    EXPECT_EQ(hands.Way(), kRest);
    hands.Forget();
    Feel({then}, isAtWork);
    EXPECT_EQ(hands.Way(), isMeant ? then : kRest) << what;
  }
  Feel({kRight});
  hands.Ask("search");
  Feel({kRest}, true);
  Feel({kRight}, true);
  EXPECT_EQ(hands.Way(), kRight) << "let go and pressed anew";
  hands.Ask("search");
  Feel({kRight, Only(KeyBtn::Sprint), Only(KeyBtn::Sprint)}, true);
  EXPECT_EQ(hands.Way(), kRight) << "in a sprint";
}

TEST_F(PairOfHandsTest, AHeldAttackKeyIsIgnoredDuringWorkExceptTheOneThatGaveTheOrder) {
  const Controls::Keys guard = Only(KeyBtn::Defense), both = guard | Only(KeyBtn::Flip);
  Feel({kRest, guard});
  Feel({kRest, both, Only(KeyBtn::Flip)});
  hands.Ask("strike");
  Feel({kRest, both}, true);
  EXPECT_FALSE(hands.Hold(KeyBtn::Defense));
  EXPECT_TRUE(hands.Hold(KeyBtn::Flip));
  Feel({kRest, guard, guard}, true);
  EXPECT_TRUE(hands.Hold(KeyBtn::Defense)) << "let go and pressed between two ticks";
}

TEST_F(PairOfHandsTest, ANewKeyCancelsAnOrderUnlessItLeadsThere) {
  for (const Controls& anew : {Controls{kUp}, Controls{kRight, {}, Only(KeyBtn::Defense)}}) {
    for (const bool isOnTheWay : {false, true}) {
      leadsThere = isOnTheWay;
      Feel({kRight});
      hands.Ask("search");
      Feel({kRight});
      EXPECT_TRUE(hands.Waiting());
      Feel(anew);
      EXPECT_EQ(bool(hands.Waiting()), isOnTheWay);
      Feel(anew);
      EXPECT_EQ(hands.Way(), isOnTheWay ? kRest : anew.way);
      hands.Forget();
    }
  }
}

// The result of a command arrives some ticks after the command.
TEST_F(PairOfHandsTest, AnOrderIsSpentOnlyWhenItHasBeenCarriedOut) {
  using enum OrderResult;
  struct {
    const char* what;
    std::vector<std::pair<int, OrderResult>> heard;
    bool isSpent, waits;
  } const cases[] = {{"nothing yet", {{6, Done}, {6, Refused}}, false, false},
                     {"carried out", {{7, Done}}, true, false},
                     {"skipped, since the next one says the same", {{8, Done}}, true, false},
                     {"for nothing", {{7, Refused}}, true, false},
                     {"too early", {{7, HandsWereFull}, {8, Refused}}, false, true},
                     {"too early, but the key was held", {{7, HandsWereFull}, {8, Done}}, true, false}};
  for (const auto& [what, heard, isSpent, waits] : cases) {
    hands.Ask("strike");
    EXPECT_TRUE(hands.Waiting());
    hands.Hear(3, Done);  // the result of an earlier blow
    EXPECT_TRUE(hands.Waiting());
    hands.Send(7);
    for (const auto& [command, result] : heard) hands.Hear(command, result);
    EXPECT_EQ(!hands.Latest(), isSpent) << what;
    EXPECT_EQ(bool(hands.Waiting()), waits) << what;
  }
}

}  // namespace
}  // namespace game
