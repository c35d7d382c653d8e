// Tweens, sequences and paths.
#include "engine/animation/TweenPath.h"
#include "engine/animation/Tweens.h"
#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

class TweenTest : public WorldTest {
 protected:
  // A quarter of a second is exact in binary, so the steps add up without rounding.
  void Quarters(int count) { RunFrames(count, 0.25); }
  // With linear easing a height tells directly how much time has passed.
  Tween Rise(float to, float seconds) { return tween::MoveLocalAxis(box, &Vec3::y, to, seconds).SetEase(Ease::Linear); }
  float Height() const { return box.LocalPosition().y; }

  Object& box = Object::Create("Box");
  int completions = 0;
  Action<> count = [this] { ++completions; };
};

TEST_F(TweenTest, StartsFromWhatItFindsAfterItsDelayAndEndsExactly) {
  // The box is moved during the delay, so the tween has to start from -3.3, not from 0. After four
  // quarters it has run for half a second, and -3.3 + 0.75 * 4 gives -0.3. The end is compared
  // exactly because the tween must land on its goal itself, without a rounding error.
  tween::Move(box, {0.1f, 0.7f, 0}, 1).SetDelay(0.5f).OnComplete(count);
  Quarters(1);
  box.SetPosition({0.1f, -3.3f, 0});
  Quarters(3);
  EXPECT_NEAR(Height(), -0.3f, 1e-5f);  // three quarters of the way in half the time
  Quarters(6);
  EXPECT_EQ(box.Position(), (Vec3{0.1f, 0.7f, 0}));
  EXPECT_EQ(completions, 1);
}

TEST_F(TweenTest, EndsSilentlyWithItsTargetOrWhenKilled) {
  const Tween killed = Rise(1, 1).OnComplete(count);
  Object& other = Object::Create("Other");
  const Tween orphan = tween::Scale(other, {}, 1).OnComplete(count);
  Quarters(1);
  Tween::KillAll(box);
  DestroyNow(&other);
  // Restart must not revive a killed tween, so the height stays where the first quarter left it.
  killed.Restart();
  Quarters(8);
  EXPECT_FLOAT_EQ(Height(), 0.25f);
  EXPECT_FALSE(killed.IsPlaying() || orphan.IsPlaying());
  EXPECT_EQ(completions, 0);
}

// A paused tween gets no updates, yet KillAll must find it; otherwise Play would carry the box on
// from 0.25 to 1.
TEST_F(TweenTest, KillingAllReachesOneThatIsPaused) {
  const Tween paused = Rise(1, 1);
  Quarters(1);
  paused.Pause();
  Quarters(1);
  Tween::KillAll(box);
  paused.Play();
  Quarters(4);
  EXPECT_FLOAT_EQ(Height(), 0.25f);
}

TEST_F(TweenTest, OnlyUnscaledOnesRunWhileTimeStands) {
  Clock::SetTimeScale(0);
  Rise(1, 1);
  tween::Scale(box, {}, 1).Unscaled();
  Quarters(4);
  EXPECT_EQ(Height(), 0);
  EXPECT_EQ(box.LocalScale(), Vec3{});
}

TEST_F(TweenTest, LoopsGoBackAndForth) {
  Rise(4, 1).SetLoops(2, true).OnComplete(count);
  // Five quarters are one round up and a quarter of the way back, 4 - 1 = 3. Both rounds together
  // count as one completion.
  Quarters(5);
  EXPECT_FLOAT_EQ(Height(), 3);
  Quarters(5);
  EXPECT_EQ(Height(), 0);
  EXPECT_EQ(completions, 1);
}

TEST_F(TweenTest, ASequenceKeepsItsOrderAlsoThroughOneLongFrame) {
  std::vector<float> seen;
  const Action<> look = [&] { seen.push_back(Height()); };
  // Join starts the scaling together with the first rise, and as the longer of the two it sets the
  // end at 1 s. The first look comes there, the wait lasts until 1.5 and the second rise until
  // 2.5, where the second look follows. At 2 s that rise is halfway from 2 to 6.
  const Tween sequence = Tween::Sequence(box).Append(Rise(2, 0.5f)).Join(tween::Scale(box, {}, 1));
  sequence.Call(look).Wait(0.5f).Append(Rise(6, 1)).Call(look).Unscaled();
  EXPECT_FLOAT_EQ(sequence.Duration(), 2.5f);
  Quarters(8);
  EXPECT_FLOAT_EQ(Height(), 4);
  Quarters(2);
  sequence.Restart();
  // One frame of 10 s passes the whole sequence, and each look must still see the height of its
  // own moment.
  RunFrames(1, 10);
  EXPECT_EQ(seen, (std::vector<float>{2, 6, 2, 6}));
}

TEST_F(TweenTest, PunchAndShakeComeBackToRest) {
  // Rest is away from the origin here, so a shake that ended at zero would be noticed.
  box.SetPosition({1, 2, 3});
  Object& punched = Object::Create("punched");
  tween::Shake(box, Vec3::One(), 1);
  tween::PunchPosition(punched, Vec3::One(), 1);
  RunFrames(6);
  EXPECT_GT(Distance(box.Position(), {1, 2, 3}), 0.3f);
  EXPECT_GT(punched.Position().x, 0.5f);
  RunSeconds(1);
  EXPECT_EQ(box.Position(), (Vec3{1, 2, 3}));
  EXPECT_EQ(punched.Position(), Vec3{});
}

TEST_F(TweenTest, APathPlaysPausesAndRestartsFromWhereItsObjectFirstStood) {
  TweenPath& path = box.Add<TweenPath>();
  // The way leads from the origin through both points, two stretches of 10 in 2 s, so one second
  // of play reaches the first point. The second spent paused must not count.
  path.points = {{0, 0, 10}, {10, 0, 10}};
  path.seconds = 2;
  Quarters(2);
  EXPECT_EQ(box.Position(), Vec3{});
  path.Play();
  Quarters(4);
  path.Pause();
  Quarters(4);
  EXPECT_LT(Distance(box.Position(), {0, 0, 10}), 0.01f);
  path.Play();
  Quarters(4);
  EXPECT_LT(Distance(box.Position(), {10, 0, 10}), 0.01f);
  EXPECT_GT(box.Forward().x, 0.9f);
  path.Restart();
  RunFrames(1);
  EXPECT_LT(box.Position().Length(), 0.1f);
}

}  // namespace
}  // namespace engine
