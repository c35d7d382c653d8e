/*
 * Checks the conventions of the vector, rotation, matrix and box types, on which positions and
 * directions elsewhere depend. Rotations are judged by where they send a vector or by the angle
 * between them, because different Euler angles can describe the same turn. Angles are in degrees.
 */
#include "engine/core/Math.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Math, EulerAnglesTurnAboutZThenXThenYWithLeftHandedAxes) {
  EXPECT_LT(Distance(Quat::Euler({0, 90, 0}) * Vec3::Forward(), Vec3::Right()), 1e-5f);
  EXPECT_LT(Distance(Quat::Euler({90, 0, 0}) * Vec3::Forward(), -Vec3::Up()), 1e-5f);
  // The turn about z takes right to up, the one about x takes up to forward, and the one about y
  // takes forward to right. In the reverse order the result would be left.
  EXPECT_LT(Distance(Quat::Euler({90, 90, 90}) * Vec3::Right(), Vec3::Right()), 1e-5f);
}

TEST(Math, RotationsSurviveEveryOtherForm) {
  // At 90 and 270 about x the other two angles turn about the same line and cannot be told apart,
  // so the angles read back may differ while the turn is the same.
  for (const Vec3 angles : {Vec3{10, 200, 30}, {350, 90, 180}, {90, 40, 0}, {270, 10, 25}, {0, 180, 0}, {0, 0, 180}}) {
    const Quat turn = Quat::Euler(angles);
    EXPECT_LT(Angle(Quat::Euler(turn.EulerAngles()), turn), 0.05f) << angles.x;
    EXPECT_LT(Angle(Quat::LookRotation(turn * Vec3::Forward(), turn * Vec3::Up()), turn), 0.05f) << angles.x;
    const Mat4 matrix = Mat4::Trs({1, 2, 3}, turn, {2, 3, 4});
    // The matrix scales first, then turns, then moves.
    EXPECT_LT(Distance(matrix.TransformPoint({1, 1, 1}), Vec3{1, 2, 3} + turn * Vec3{2, 3, 4}), 1e-4f);
    EXPECT_LT(Distance((matrix.Inverse() * matrix).TransformPoint({5, 6, 7}), {5, 6, 7}), 1e-4f);
  }
}

TEST(Math, TurningTakesTheShortWayAndStopsAtItsGoal) {
  const Quat from = Quat::Euler({0, 350, 0});
  const Quat to = Quat::Euler({0, 30, 0});
  // From 350 to 30 the short way is 40 degrees through 0, so 15 of them lead to 5. A step of 41
  // would overshoot and must give the goal exactly.
  EXPECT_NEAR(RotateTowards(from, to, 15).EulerAngles().y, 5, 0.01f);
  EXPECT_EQ(RotateTowards(from, to, 41), to);
}

TEST(Math, ARayHitsABoxAtItsNearSide) {
  const Bounds box{{-1, -1, 4}, {1, 1, 6}};
  EXPECT_EQ(box.Hit({{0, 0, 0}, {0, 0, 1}}), 4);
  // A ray that starts inside hits at distance 0, while a box wholly behind the start is not hit.
  EXPECT_EQ(box.Hit({{0, 0, 5}, {1, 0, 0}}), 0);
  EXPECT_EQ(box.Hit({{0, 0, 7}, {0, 0, 1}}), std::nullopt);
  EXPECT_EQ(box.Hit({{2, 0, 0}, {0, 0, 1}}), std::nullopt);
}

}  // namespace
}  // namespace engine
