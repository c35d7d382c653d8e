// WayOut says where a hero who is led to the way off is stopped, and what a further press means.
#include "game/Common.h"
#include "game/input/WayOut.h"

#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

using enum WayOut::Next;

struct WayOutTest : WorldTest {
  WayOut::Next Feel(bool isAtStep, bool isHunted = false) { return way.Feel({isAtStep, isHunted, health}); }

  WayOut way;
  float health = 10;
};

TEST_F(WayOutTest, StopsOnceBeforeTheStepAndTheNextPressTakesIt) {
  EXPECT_EQ(Feel(false), Nothing);
  way.Press();
  EXPECT_EQ(Feel(false), Lead);
  way.Press();
  EXPECT_EQ(Feel(true), Stand) << "a second press on the way there is the same wish";
  way.Press();
  EXPECT_EQ(Feel(true), Nothing) << "nobody reads so fast";
  RunSeconds(1.1);
  way.Press();
  EXPECT_EQ(Feel(true), GoOn);
  EXPECT_EQ(Feel(false), GoOn) << "a blow has pushed the hero back";
  way.End();
  EXPECT_EQ(Feel(false), Nothing);
  way.Press();
  EXPECT_EQ(Feel(true), Stand) << "this may be another step";
}

TEST_F(WayOutTest, DoesNotStopTheHuntedNorTheWounded) {
  way.Press();
  EXPECT_EQ(Feel(true, true), GoOn);
  health = 9;
  EXPECT_EQ(Feel(true), GoOn);
  RunSeconds(2);
  EXPECT_EQ(Feel(true), GoOn);
  RunSeconds(2);
  EXPECT_EQ(Feel(true), Stand);
  health = 8;
  EXPECT_EQ(Feel(true), GoOn) << "radiation has reached the hero, who stands and waits for a press";
}

TEST_F(WayOutTest, AsksTheHuntedAtEachPressWhereTimeCanStandStill) {
  for (int press = 0; press < 2; ++press) {
    way.Press();
    EXPECT_EQ(way.Feel({.isAtStep = true, .isHunted = true, .canAsk = true}), Ask);
    RunSeconds(2);
    EXPECT_EQ(way.Feel({.isAtStep = true, .isHunted = true, .canAsk = true}), Nothing);
  }
  way.TakeTheStep();
  EXPECT_EQ(way.Feel({.isAtStep = true, .isHunted = true, .canAsk = true}), GoOn);
}

}  // namespace
}  // namespace game
