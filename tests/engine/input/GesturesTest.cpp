// Drags and pinches from fed touches and from the mouse.
#include "engine/input/Gestures.h"

#include "engine/core/Device.h"
#include "engine/input/Input.h"
#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

struct Hand : Component, GestureListener {
  Vec2 dragged;
  int ends = 0;
  float spread = 0;
  void OnDrag(const DragGesture& drag) override {
    dragged += drag.delta;
    // The comparison counts as 0 or 1, so ends is the number of drags that were finished.
    ends += drag.state == GestureState::Ended;
  }
  void OnPinch(float pixels) override { spread += pixels; }
};

class GesturesTest : public WorldTest {
 protected:
  // Each touch gets a frame of its own, so the recognisers see the steps one after another and not
  // merged.
  void Finger(int finger, Vec2 position, TouchPhase phase = TouchPhase::Moved) {
    Input::FeedTouch(finger, position, phase);
    RunFrames();
  }

  // Must stay ahead of the recognisers: members are initialised in order of declaration, and both
  // are added to the owner of hand.
  Hand& hand = Object::Create("Camera").Add<Hand>();
  DragRecognizer& drag = hand.Owner().Add<DragRecognizer>();
  PinchRecognizer& pinch = hand.Owner().Add<PinchRecognizer>();
};

TEST_F(GesturesTest, TheMouseDragsPastTheThresholdUntilTheRecogniserIsSwitchedOff) {
  Input::FeedKey(Key::Mouse0, true);
  RunFrames();
  // Three pixels are below the threshold, so nothing is reported yet. They are not lost, though:
  // the total at the end is the full 30.
  Input::FeedPointer({3, 0});
  RunFrames();
  EXPECT_EQ(hand.dragged, Vec2());
  Input::FeedPointer({30, 10});
  RunFrames(3);
  // Switching off in the middle of a drag ends it once, and the move to 90 no longer counts.
  drag.SetEnabled(false);
  Input::FeedPointer({90, 10});
  RunFrames();
  EXPECT_EQ(hand.dragged, (Vec2{30, 10}));
  EXPECT_EQ(hand.ends, 1);
}

TEST_F(GesturesTest, ASecondFingerTurnsAnExclusiveDragIntoAPinch) {
  drag.exclusive = true;
  Finger(0, {100, 100}, TouchPhase::Began);
  Finger(0, {120, 100});
  Finger(1, {200, 100}, TouchPhase::Began);
  // The second finger has already ended the drag at 20. The gap between the fingers grows from 200
  // - 120 = 80 to 200 - 70 = 130, which makes a spread of 50.
  Finger(0, {70, 100});
  EXPECT_EQ(hand.dragged, (Vec2{20, 0}));
  EXPECT_EQ(hand.ends, 1);
  EXPECT_EQ(hand.spread, 50);
}

TEST_F(GesturesTest, OnALargerScreenTheGroundStaysUnderTheFingersToo) {
  // On this screen distances are halved: the move by 40 and 60 is told as 20 and 30, and a gap
  // that grows from 100 to 200 as a spread of 50.
  Device::SetScreenSize(3840, 2160);
  Finger(0, {100, 100}, TouchPhase::Began);
  Finger(0, {140, 160});
  EXPECT_EQ(hand.dragged, (Vec2{20, 30}));
  Finger(1, {240, 160}, TouchPhase::Began);
  Finger(1, {340, 160});
  EXPECT_EQ(hand.spread, 50);
}

}  // namespace
}  // namespace engine
