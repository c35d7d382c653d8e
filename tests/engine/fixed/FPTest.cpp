/*
 * Pins down fixed-point arithmetic in two ways. A table compares raw results bit for bit,
 * including rounding, overflow, division by zero and input that is not a number. The other tests
 * hold trigonometry, vectors, quaternions and matrices against floating-point results or against
 * each other, within small tolerances. A change that passes the tolerances can still break the
 * table, and then clients no longer agree.
 */
#include <gtest/gtest.h>

#include "engine/fixed/FPMatrix.h"

namespace engine {
namespace {

// The smallest positive value there is, used to show which way a result is rounded.
constexpr FP kStep = FP::FromRaw(1);

// These bits are part of the match protocol: every client must get the same ones.
TEST(FP, RoundsAndSaturatesAsAgreed) {
  // Multiplying rounds down, so half a negative step gives -1, while dividing cuts towards zero.
  // Results out of range stop at the ends, but -1 / 0 gives -INT64_MAX, one above the minimum. One
  // is 2^32 in raw form, so -1.5 is -6'442'450'944.
  const std::pair<FP, int64_t> kCases[] = {
      {FP::FromFloat(0.066f), 283'467'840},
      {FP::FromFloat(-0.066f), -283'467'840},
      {FP::FromText("0.066"), 283'467'841},
      {FP::FromText("-1.5"), -6'442'450'944},
      {FP::FromText("99999999999999999999"), INT64_MAX},
      {FP::FromFloat(1e30), INT64_MAX},
      {FP::FromFloat(NAN), 0},
      {kStep * (FP(1) / 2), 0},
      {-kStep * (FP(1) / 2), -1},
      {FP(-1) / 3, -1'431'655'765},
      {FP(1) / 0, INT64_MAX},
      {FP(-1) / 0, -INT64_MAX},
      {FP(0) / 0, 0},
      {FP::Max() + 1, INT64_MAX},
      {FP::Min() / -kStep, INT64_MAX},
      {FP::Min() % -kStep, 0},
      {-FP::Min(), INT64_MAX},
      {FP(100'000) * -100'000, INT64_MIN},
      {Sqrt(FP(2)), 6'074'000'999},
      {Sqrt(FP(144)), 12 * FP::kOne},
      {Sqrt(FP(-1)), 0},
      {Sin(FP(1)), 3'614'090'360},
      {Cos(FP(0)), FP::kOne},
      {Acos(FP(-2)), FP::Pi().raw},
  };
  // The distance from the start of the table names the failing row, counted from 0.
  for (const auto& row : kCases) EXPECT_EQ(row.first.raw, row.second) << "case " << &row - kCases;
  // ToInt rounds down too, not towards zero.
  EXPECT_EQ(FP::FromText("-0.25").ToInt(), -1);
  for (const char* text : {"", "-", "1e3", "1.2.3"}) EXPECT_ANY_THROW(FP::FromText(text)) << text;
}

TEST(FP, TrigonometryIsRightToTheLastBits) {
  for (FP angle = -700; angle < 700; angle += FP::FromText("0.37")) {
    ASSERT_NEAR(Sin(angle).ToDouble(), std::sin(angle.ToDouble()), 3e-10);
    ASSERT_NEAR(Cos(angle).ToDouble(), std::cos(angle.ToDouble()), 3e-10);
    // Dividing by 700 keeps the value from -1 to just under 1, where Acos is defined.
    const FP cosine = angle / 700;
    ASSERT_NEAR(Acos(cosine).ToDouble(), std::acos(cosine.ToDouble()), 1e-9);
    // With a negative second argument the angle lies in the left half of the plane, where a plain
    // arctangent of the quotient would be half a turn off.
    ASSERT_NEAR(Atan2(angle, FP(-3)).ToDouble(), std::atan2(angle.ToDouble(), -3), 3e-10);
  }
}

TEST(FP, VectorsTurnLikeTheirFloatingTwins) {
  const FPVec3 turned = FPQuat::Euler({20, 135, -60}) * FPVec3{1, 2, 3};
  EXPECT_LT(Distance(turned.ToFloat(), Quat::Euler({20, 135, -60}) * Vec3{1, 2, 3}), 1e-5f);
  EXPECT_EQ(FPVec3{}.Normalized(), FPVec3{});
  EXPECT_EQ((FPVec2{0, -5}).Normalized(), (FPVec2{0, -1}));
}

TEST(FP, MatricesComposeAndUndoLikeTheirQuaternions) {
  const FPQuat first = FPQuat::Euler({20, 135, -60}), second = FPQuat::Euler({-75, 10, 40});
  // The right-hand factor acts first, as with the quaternions below.
  const FPMatrix both = FPMatrix::Rotation(second) * FPMatrix::Rotation(first);
  const FPVec3 point{1, 2, 3};
  EXPECT_LT(Distance((both * point).ToFloat(), (second * (first * point)).ToFloat()), 1e-5f);
  // The transpose of a rotation is its inverse, so the point comes back.
  EXPECT_LT(Distance((both.Transposed() * (both * point)).ToFloat(), point.ToFloat()), 1e-5f);
}

}  // namespace
}  // namespace engine
