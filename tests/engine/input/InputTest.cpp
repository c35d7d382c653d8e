#include "engine/input/Input.h"

#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

using InputTest = WorldTest;

std::tuple<bool, bool, bool> DownHeldUp(Key key) {
  return {Input::WentDown(key), Input::IsHeld(key), Input::WentUp(key)};
}

TEST_F(InputTest, APressGoesDownOnceAndATapIsNeverLost) {
  Input::FeedKey(Key::W, true);
  Input::FeedKey(Key::E, true);
  Input::FeedKey(Key::E, false);
  EXPECT_FALSE(Input::IsHeld(Key::W));
  RunFrames();
  EXPECT_EQ(DownHeldUp(Key::W), std::tuple(true, true, false));
  EXPECT_EQ(DownHeldUp(Key::E), std::tuple(true, false, true));

  Input::FeedKey(Key::W, true, true);
  RunFrames();
  EXPECT_EQ(DownHeldUp(Key::W), std::tuple(false, true, false));
  EXPECT_TRUE(Input::KeyEvents().at(0).repeat);

  Input::FeedReleaseOfAll();
  RunFrames();
  EXPECT_EQ(DownHeldUp(Key::W), std::tuple(false, false, true));
  EXPECT_FALSE(Input::IsHeld(Key(9999)));
}

// Or whoever waits for a finger to come down, and then for it to lift, would miss one of the two.
TEST_F(InputTest, AFingerThatTapsWithinAFrameComesDownInItAndLiftsInTheNext) {
  const auto phases = [this] {
    RunFrames();
    std::vector<TouchPhase> phases;
    for (const Touch& touch : Input::Touches()) phases.push_back(touch.phase);
    return phases;
  };
  using Phases = std::vector<TouchPhase>;
  Input::FeedTouch(0, {10, 10}, TouchPhase::Began);
  Input::FeedTouch(0, {12, 10}, TouchPhase::Moved);
  Input::FeedTouch(0, {12, 10}, TouchPhase::Ended);
  EXPECT_EQ(phases(), Phases{TouchPhase::Began});
  Input::FeedTouch(0, {50, 50}, TouchPhase::Began);
  EXPECT_EQ(phases(), (Phases{TouchPhase::Ended, TouchPhase::Began})) << "the second tap of the same finger";
  EXPECT_EQ(phases(), Phases{TouchPhase::Stationary});
}

}  // namespace
}  // namespace engine
