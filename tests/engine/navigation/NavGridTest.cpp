// Paths over a ten-metre yard with a wall across it.
#include "engine/navigation/NavGrid.h"

#include <gtest/gtest.h>

#include "engine/navigation/PathFollower.h"
#include "engine/physics/Collider.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

class NavGridTest : public testing::Test {
 protected:
  // Twenty nodes of half a metre give the ten metres. The wall stands at the origin and reaches
  // from z -3 to 3, so it blocks the straight way from x -3 to 3 and leaves two metres free at
  // either end.
  NavGridTest() {
    grid.width = grid.depth = 20;
    grid.nodeSize = 0.5f;
    wall.size = {0.5f, 4, 6};
    follower.Owner().SetPosition({-3, 0, 0});
    follower.target = &Object::Create("Target");
    follower.target->SetPosition({3, 0, 0});
  }

  // WalkToTarget returns false if the walker does not arrive within a quarter of a minute.
  bool WalkToTarget() {
    for (int frame = 0; frame < 900; ++frame) {
      world.Frame(1 / 60.0);
      // Checked in every frame, so a walker that cuts through the wall fails the test even if it
      // arrives.
      EXPECT_FALSE(wall.WorldBounds().Contains(follower.Owner().Position()));
      if (follower.EndOfWay() == WayEnd::Arrived) return true;
    }
    return false;
  }

  float DistanceLeft() const { return Distance(follower.Owner().Position(), follower.target->Position()); }

  // Declared first, so that the world exists before the members below create their objects.
  World world;
  NavGrid& grid = Object::Create("Grid").Add<NavGrid>();
  BoxCollider& wall = Object::Create("Wall").Add<BoxCollider>();
  PathFollower& follower = Object::Create("Walker").Add<PathFollower>();
};

TEST_F(NavGridTest, AFollowerWalksAroundTheWallAndAfterATargetThatMoves) {
  ASSERT_TRUE(WalkToTarget());
  EXPECT_LE(DistanceLeft(), follower.endDistance);
  follower.target->SetPosition({-4, 0, 4});
  // No frame has run since the target moved: the answer must not be left over from the first
  // arrival.
  EXPECT_EQ(follower.EndOfWay(), WayEnd::GoesOn);
  ASSERT_TRUE(WalkToTarget());
  EXPECT_LE(DistanceLeft(), follower.endDistance);
}

TEST_F(NavGridTest, AFrozenFollowerKeepsItsTarget) {
  follower.canMove = false;
  EXPECT_FALSE(WalkToTarget());
  // Still the whole way from -3 to 3, so it has not moved at all in the 900 frames.
  EXPECT_EQ(DistanceLeft(), 6);
  EXPECT_EQ(follower.EndOfWay(), WayEnd::GoesOn);
  follower.canMove = true;
  EXPECT_TRUE(WalkToTarget());
}

TEST_F(NavGridTest, ARescanOpensAWayThatWasShut) {
  // Twelve metres of wall across a yard of ten leave no gap at either end.
  wall.size.z = 12;
  std::optional<NavPath> answer;
  // The answer comes in a later frame and not within the call, so what the callback captures has
  // to live until then.
  grid.RequestPath({-3, 0, 0}, {3, 0, 0}, [&](const NavPath& path) { answer = path; });
  EXPECT_FALSE(answer);
  EXPECT_FALSE(WalkToTarget());
  EXPECT_TRUE(answer.value().error);
  EXPECT_LT(DistanceLeft(), 4.5f) << "it has gone as near as possible";

  EXPECT_EQ(follower.EndOfWay(), WayEnd::NoWay);
  // Heading for the same target again clears the failure, otherwise the walker would stay given up
  // after the rescan.
  follower.HeadFor(*follower.target);
  EXPECT_EQ(follower.EndOfWay(), WayEnd::GoesOn) << "it asks anew";

  wall.size.z = 2;
  // The grid does not learn of the shorter wall by itself; the scan makes it look again.
  grid.Scan();
  EXPECT_TRUE(WalkToTarget());
}

TEST_F(NavGridTest, AWallThatIsBuiltAcrossItsWayIsWalkedAround) {
  wall.SetEnabled(false);
  // Gives the walker time to set out on the straight way, which the wall then cuts.
  for (int frame = 0; frame < 20; ++frame) world.Frame(1 / 60.0);
  wall.SetEnabled(true);
  grid.Scan();
  EXPECT_TRUE(WalkToTarget());
}

TEST_F(NavGridTest, ATargetInsideTheWallIsApproached) {
  // The origin is the middle of the wall. The nearest place that can be reached counts as arrival.
  follower.target->SetPosition({});
  EXPECT_TRUE(WalkToTarget());
  EXPECT_LT(DistanceLeft(), 1);
}

TEST_F(NavGridTest, ABroadMoverKeepsItsMarginUnlessOnlyANarrowWayLeadsToTheGoal) {
  // Returns how far the path swings out sideways, as the largest distance of a corner from the
  // line z = 0.
  const auto detour = [this](float wallLength, float margin) {
    wall.size.z = wallLength;
    grid.Scan();
    float farthest = 0;
    const auto measure = [&farthest](const NavPath& path) {
      EXPECT_FALSE(path.error);
      for (const Vec3 corner : path.corners) farthest = std::max(farthest, std::abs(corner.z));
    };
    grid.RequestPath({-3, 0, 0}, {3, 0, 0}, measure, margin);
    // The request is answered in this one frame. It has to be, since the callback writes to a
    // local of this call.
    world.Frame(1 / 60.0);
    return farthest;
  };
  // The wall of four metres leaves three at either end, so the margin of one metre fits and pushes
  // the path out by just that.
  EXPECT_EQ(detour(4, 1), detour(4, 0) + 1);
  // The wall of eight metres leaves one at either end. The margin does not fit there, so it is
  // given up and the path is the same as without it.
  EXPECT_EQ(detour(8, 1), detour(8, 0));
}

TEST_F(NavGridTest, AVehicleDrivesAroundWhereFiguresWalkOrStopsBeforeIt) {
  // Collects the greatest x and the greatest sideways distance over all nodes: the first tells
  // whether the path gets across, the second whether it goes around.
  const auto farthest = [this](bool isVehicle) {
    Vec3 reached{-3, 0, 0};
    const auto measure = [&reached](const NavPath& path) {
      for (const NavNode& node : path.nodes)
        reached = {std::max(reached.x, node.position.x), 0, std::max(reached.z, std::abs(node.position.z))};
    };
    grid.RequestPath({-3, 0, 0}, {3, 0, 0}, measure, 0, isVehicle);
    world.Frame(1 / 60.0);
    return reached;
  };
  wall.SetEnabled(false);
  // A patch in the middle with free ground on both sides: figures go straight through, the vehicle
  // swings out beyond z 3 and still gets across.
  grid.isOffRoad = [](Vec3 place) { return std::abs(place.x) < 1 && std::abs(place.z) < 3; };
  grid.Scan();
  EXPECT_LT(farthest(false).z, 1);
  EXPECT_GT(farthest(true).z, 3);
  EXPECT_GT(farthest(true).x, 2);
  EXPECT_FALSE(grid.FindRoad({-3, 0, 0}, {3, 0, 0}).empty());

  // Now the strip runs across the whole yard. Figures still cross it, while the vehicle's path
  // stops before it at about x -1 and FindRoad finds nothing.
  grid.isOffRoad = [](Vec3 place) { return std::abs(place.x) < 1; };
  grid.Scan();
  EXPECT_GT(farthest(false).x, 2);
  EXPECT_LT(farthest(true).x, -0.9f);
  EXPECT_TRUE(grid.FindRoad({-3, 0, 0}, {3, 0, 0}).empty());
}

TEST_F(NavGridTest, AHugeGridIsRefused) {
  // That would be 1.6 billion nodes. Scan shrinks the grid to a single one instead.
  grid.width = grid.depth = 40000;
  grid.Scan();
  EXPECT_EQ(grid.width * grid.depth, 1);
}

TEST(WalkMapTest, NoWayLeadsBetweenCellsThatTouchAtACorner) {
  WalkMap map(2, 2);
  // With one of the two other cells shut, the path takes the corner by the open one and does not
  // cut across. With both shut, only the diagonal would be left, and that is no way.
  map.SetWalkable({0, 1}, false);
  EXPECT_EQ(map.Corners(map.FindPath({0, 0}, {1, 1})), (std::vector<Int2>{{0, 0}, {1, 0}, {1, 1}}));
  map.SetWalkable({1, 0}, false);
  EXPECT_TRUE(map.FindPath({0, 0}, {1, 1}).empty());
}

}  // namespace
}  // namespace engine
