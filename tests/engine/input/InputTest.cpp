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

}  // namespace
}  // namespace engine
