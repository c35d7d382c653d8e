/*
 * Checks how fed events become the answers that hold for one frame. Feeding changes nothing by
 * itself; RunFrames takes the waiting events in, and the queries then describe that frame. Events
 * that would blur each other, such as a click and a later pointer move, or a finger's landing and
 * lifting, are spread over successive frames. A long queue must still drain quickly, so that the
 * answers don't lag behind the player.
 */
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
  // The press has been fed, but no frame has taken it in yet.
  EXPECT_FALSE(Input::IsHeld(Key::W));
  RunFrames();
  EXPECT_EQ(DownHeldUp(Key::W), std::tuple(true, true, false));
  // Pressed and released between two frames, the key reports both edges in one frame although it
  // is not held at its end.
  EXPECT_EQ(DownHeldUp(Key::E), std::tuple(true, false, true));

  // The last argument marks a repeat from a key that is kept down. It shows up among the key
  // events but is no second press.
  Input::FeedKey(Key::W, true, true);
  RunFrames();
  EXPECT_EQ(DownHeldUp(Key::W), std::tuple(false, true, false));
  EXPECT_TRUE(Input::KeyEvents().at(0).repeat);

  Input::FeedReleaseOfAll();
  RunFrames();
  EXPECT_EQ(DownHeldUp(Key::W), std::tuple(false, false, true));
  // A number outside the known keys is answered with false.
  EXPECT_FALSE(Input::IsHeld(Key(9999)));
}

TEST_F(InputTest, AClickStaysWhereItWasMadeThoughThePointerHasMovedOn) {
  // The move and the W after the click have to wait a frame, so that whoever handles the click
  // finds the pointer at x and not at x + 90.
  const auto clickAndMoveOn = [](float x) {
    Input::FeedPointer({x, 0});
    for (const bool down : {true, false}) Input::FeedKey(Key::Mouse0, down);
    Input::FeedPointer({x + 90, 0});
    Input::FeedKey(Key::W, true);
  };
  const auto told = [this] {
    RunFrames();
    return std::tuple(Input::PointerPosition().x, Input::WentDown(Key::Mouse0), Input::WentDown(Key::W));
  };
  clickAndMoveOn(10);
  EXPECT_EQ(told(), std::tuple(10, true, false));
  EXPECT_EQ(told(), std::tuple(100, false, true));

  // Twenty clicks at one event group per frame would take some twenty frames. Three must be enough
  // to reach the last position, 1900 + 90.
  for (int click = 0; click < 20; ++click) clickAndMoveOn(float(100 * click));
  RunFrames(3);
  EXPECT_EQ(Input::PointerPosition().x, 1990) << "the answers to fast clicks must not come ever later";
}

// Otherwise code that waits for a finger to come down, and then for it to lift, would miss one of the two.
TEST_F(InputTest, AFingerThatTapsWithinAFrameComesDownInItAndLiftsInTheNext) {
  const auto phases = [this] {
    RunFrames();
    std::vector<TouchPhase> phases;
    for (const Touch& touch : Input::Touches()) phases.push_back(touch.phase);
    return phases;
  };
  using Phases = std::vector<TouchPhase>;
  // A whole tap and the start of a second one are queued before any frame runs. The first frame
  // shows the landing alone; the next shows the lift together with the new landing, as two touches
  // of the same finger.
  for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Moved, TouchPhase::Ended})
    Input::FeedTouch(0, {10, 10}, phase);
  Input::FeedTouch(0, {50, 50}, TouchPhase::Began);
  EXPECT_EQ(phases(), Phases{TouchPhase::Began});
  EXPECT_EQ(phases(), (Phases{TouchPhase::Ended, TouchPhase::Began})) << "the second tap of the same finger";
  EXPECT_EQ(phases(), Phases{TouchPhase::Stationary});
}

}  // namespace
}  // namespace engine
