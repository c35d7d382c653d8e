// Angles, shapes and chance, on which all clients of a battle must agree to the last bit.
#include "game/battle/geometry/RandomStream.h"
#include "game/battle/geometry/TSColliderQuad.h"
#include "game/battle/geometry/TSVectorExtensions.h"
#include "game/battle/geometry/ToolsUtil.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

class GeometryTest : public WorldTest {
 protected:
  // The tolerance is on the length of the whole difference, since fixed-point roots and sines
  // differ from the float expectation in their last digits.
  static void ExpectNear(FPVec3 actual, Vec3 expected) {
    EXPECT_LT((actual.ToFloat() - expected).Length(), 1e-4f)
        << actual.x.ToFloat() << " " << actual.y.ToFloat() << " " << actual.z.ToFloat();
  }
};

TEST_F(GeometryTest, TurnsAreSignedAndTheOppositeDirectionIsPlus180) {
  // From {1, 0}, a quarter turn to {0, 1} is plus 90 and one to {0, -1} is minus 90; a zero
  // direction counts as 90.
  const std::pair<FPVec2, float> turns[] = {{{3, 0}, 0},    {{0, 1}, 90},     {{0, -1}, -90},
                                            {{-1, 0}, 180}, {{-2, -2}, -135}, {{0, 0}, 90}};
  for (const auto& [to, angle] : turns) EXPECT_NEAR(TSVectorExtensions::GetAngle({1, 0}, to).ToFloat(), angle, 1e-4);
  // The true angle is about -179.994 degrees, yet exactly 180 is expected, so a nearly opposite
  // direction doesn't flip the sign.
  EXPECT_EQ(TSVectorExtensions::GetAngle({1, 0}, {-10'000, -1}), 180);
}

TEST_F(GeometryTest, DistancesIgnoreHeightAndExcludeTheirLimit) {
  // On the ground the offset is 3 by 4, so the distance is exactly 5 and the limit itself is
  // outside; one raw fixed-point step more lets it in.
  EXPECT_FALSE(ToolsUtil::ContainDistance({0, 0, 0}, {3, 50, 4}, 5));
  EXPECT_TRUE(ToolsUtil::ContainDistance({0, 0, 0}, {3, 50, 4}, 5 + FP::FromRaw(1)));
}

TEST_F(GeometryTest, APatrolThereAndBackRepeatsNeitherEnd) {
  const FPVec3 a{1, 0, 0}, b{2, 0, 0}, c{3, 0, 0};
  // The route starts over after its last entry, so a, b, c, b runs on into a without standing
  // twice at either end.
  EXPECT_EQ(ToolsUtil::SortPatrol({a, b, c}, PatrolType::PingPang), (std::vector{a, b, c, b}));
  EXPECT_EQ(ToolsUtil::SortPatrol({a, b}, PatrolType::PingPang), (std::vector{a, b}));
  EXPECT_TRUE(ToolsUtil::SortPatrol({a}, PatrolType::Cycle).empty());
  EXPECT_TRUE(ToolsUtil::SortPatrol({a, b}, PatrolType::Random).empty());
}

TEST_F(GeometryTest, ATransformFacesWhereItIsTurned) {
  TSTransformQuad transform;
  for (const Vec3 direction :
       {Vec3{2, 0, 0}, {-1, 0, 0}, {0, 0, -3}, {-0.001f, 0, -1}, {1, 0, -1}, {1, 2, 3}, {0, 1, 0}}) {
    transform.Forward(FPVec3::FromFloat(direction));
    ExpectNear(transform.forward(), direction.Normalized());
    // A level right-hand axis means that the turn adds no roll, even for a direction straight up.
    EXPECT_NEAR(transform.right().y.ToFloat(), 0, 1e-6);
  }
  transform.Forward({});
  EXPECT_EQ(transform.forward(), (FPVec3{0, 0, 1}));

  transform.Rotate(10, 90, 20);
  ExpectNear(transform.eulerAngles(), {10, 90, 20});
  transform.Forward({1, 0, 0});
  // Facing +X, a step of 2 along the transform's own Z leads to {2, 0, 0}. The quarter turn about
  // {1, 0, 0} then carries the offset {1, 0, 0} to {0, 0, -1}.
  transform.Translate(0, 0, 2);
  transform.RotateAround({1, 0, 0}, {0, 1, 0}, 90);
  ExpectNear(transform.position, {1, 0, -1});
  ExpectNear(transform.forward(), {0, 0, -1});
}

TEST_F(GeometryTest, BoxesCollideWithWhatJustTouchesThem) {
  const auto box = [](FPVec2 center, FPVec2 right) {
    OBB made;
    made.ResetBox(center, right, FPVec2{-right.y, right.x}, FPVec2{1, 1});
    return made;
  };
  const FP hair = FP(1) / 10'000;
  OBB square = box({0, 0}, {1, 0});
  EXPECT_TRUE(square.CollideWithOBB(box({2, 0}, {1, 0})));
  EXPECT_FALSE(square.CollideWithOBB(box({2 + hair, 0}, {1, 0})));
  // The second square stands on its corner. Along the diagonal the first reaches 1.41 and the
  // second begins at 2.83 - 1 = 1.83, so that axis separates them.
  EXPECT_FALSE(square.CollideWithOBB(box({2, 2}, FPVec2{1, 1}.Normalized())));  // only their bounds overlap

  // The normal is written on a miss too, is zero for a circle at the centre, and keeps its length
  // of more than 1 at a corner.
  const struct {
    FPVec2 circle;
    bool collides;
    FPVec2 normal;
    int touch;
  } cases[] = {{{2, 0}, true, {1, 0}, 0},
               {{2 + hair, 0}, false, {1, 0}, 0},
               {{0, 0}, true, {0, 0}, 0},
               {{2, -2}, false, {1, -1}, 1}};
  for (const auto& it : cases) {
    FPVec2 normal;
    EXPECT_EQ(square.CollideWithCircle(it.circle, 1, normal), it.collides);
    EXPECT_EQ(normal, it.normal);
    EXPECT_EQ(square.Touch, it.touch);
  }
}

TEST_F(GeometryTest, AStreamIsThePublishedTwisterAndDrawsOnceForEveryQuestion) {
  RandomStream stream(5489);
  EXPECT_EQ(stream.Int(), 3499211612u >> 1);
  EXPECT_FALSE(stream.Bool(0));
  EXPECT_EQ(stream.Int(7, 7), 7);
  EXPECT_EQ(stream.Square(0), FPVec2{});
  // This pins how many numbers the questions above took from the stream; one draw more or fewer
  // would give another value here.
  EXPECT_EQ(stream.Int(), 3586334585u >> 1);

  std::map<int, int> seen;
  for (int i = 0; i < 500; ++i) {
    // The bounds come in reverse order. Eleven different values from -5 upwards fit -5 to 5, with
    // the greater bound left out.
    ++seen[stream.Int(6, -5)];
    const FPVec2 spot = stream.Square(1.5f);
    EXPECT_LE(std::max(Abs(spot.x), Abs(spot.y)), FP(3) / 2);
  }
  EXPECT_EQ(seen.size(), 11u);
  EXPECT_EQ(seen.begin()->first, -5);
}

}  // namespace
}  // namespace game
