/*
 * Tests walking on a mesh made from rectangular floors, and on a graph of points. The mesh tests
 * place agents, give them a destination or move their objects by hand, run frames and look at
 * where they end up; walls, the door, obstacles and other agents stand in the way. Several
 * expected numbers lie about 0.4 inside the floor's edge, because the walkable area ends that far
 * from it. The last test links points by distance and reads the path as a word.
 */
#include "engine/navigation/NavMesh.h"

#include "engine/navigation/NavAgent.h"
#include "engine/navigation/PointGraph.h"
#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

// The mesh has two rooms of 10 by 10 with a door 2 wide at the far end of the wall between them, and an island.
class NavMeshTest : public WorldTest {
 protected:
  // Each floor is x, z, width and depth. The rooms therefore cover x 0 to 10 and 11 to 21, the
  // door fills the gap from z 8 to 10, and the island begins at x 23, two metres past the second
  // room.
  NavMeshTest() { mesh.floors = {{0, 0, 10, 10}, {11, 0, 10, 10}, {10, 8, 1, 2}, {23, 0, 3, 3}}; }

  // The position is set before the agent is added, so the agent starts out where it is meant to
  // stand.
  static NavAgent& AgentAt(Vec3 position) {
    Object& object = Object::Create("Agent");
    object.SetPosition(position);
    return object.Add<NavAgent>();
  }

  NavMesh& mesh = Object::Create("Floor").Add<NavMesh>();
};

TEST_F(NavMeshTest, AnAgentGoesThroughTheDoorAndStopsAtItsDistance) {
  NavAgent& agent = AgentAt({8, 0, 2});
  agent.stoppingDistance = 1;
  ASSERT_TRUE(agent.SetDestination({13, 0, 2}));
  ASSERT_TRUE(RunUntil([&] {
    const Vec3 here = agent.Owner().Position();
    // Looks at every frame, because a path that cuts the corner would still end in the right
    // place.
    EXPECT_FALSE(here.x > 9.9f && here.x < 11.1f && here.z < 8) << "in the wall at " << here.x << ", " << here.z;
    return !agent.HasPath();
  }));
  EXPECT_NEAR(Distance(agent.Owner().Position(), Vec3{13, 0, 2}), 1, 0.07f);
}

TEST_F(NavMeshTest, APathEndsAsNearAsOneCanGet) {
  // A goal on the island gives an incomplete path to the edge of the room, 21 less the margin of
  // 0.4. A goal with no floor near it gives no path at all.
  const std::optional<NavMeshPath> toIsland = mesh.FindPath({12, 0, 2}, {24.5f, 0, 1.5f});
  ASSERT_TRUE(toIsland);
  EXPECT_FALSE(toIsland->complete);
  EXPECT_NEAR(toIsland->corners.back().x, 20.6f, 0.25f);
  EXPECT_FALSE(mesh.FindPath({12, 0, 2}, {100, 0, 100}));
  // The floor ends one metre away at z 0, the walkable area about 0.4 sooner.
  EXPECT_NEAR(mesh.NearestEdge({5, 0, 1})->distance, 0.6f, 0.21f);
}

TEST_F(NavMeshTest, AnObstacleShutsTheDoorWhileItIsThere) {
  NavAgent& agent = AgentAt({2, 0, 2});
  agent.SetDestination({13, 0, 2});
  RunFrames(5);
  Object& cart = Object::Create("Cart");
  cart.SetPosition({10.5f, 0, 9});
  // Three metres deep around z 9, the cart covers the door from 7.5 to 10.5. The agent is already
  // on its way by then, so its path must be found anew.
  cart.Add<NavObstacle>().size = {1, 1, 3};
  RunSeconds(8);
  EXPECT_LT(agent.Owner().Position().x, 10);

  DestroyNow(&cart);
  // After the obstacle is gone the destination is set again before the agent is expected in the
  // other room.
  agent.SetDestination({13, 0, 2});
  RunSeconds(8);
  EXPECT_NEAR(agent.Owner().Position().x, 13, 0.05f);
}

TEST_F(NavMeshTest, AnAgentKeepsAMovedObjectOnTheMeshUnlessToldNotTo) {
  NavAgent& agent = AgentAt({8, 0, 2});
  // Without the mesh the object would get to x 14. It is held at the wall in x, but keeps its
  // movement in z: 60 times 0.02 takes it from 2 to 3.2.
  for (int frame = 0; frame < 60; ++frame, RunFrames())
    agent.Owner().SetPosition(agent.Owner().Position() + Vec3{0.1f, 0, 0.02f});
  EXPECT_NEAR(agent.Owner().Position().x, 9.6f, 0.21f);
  EXPECT_NEAR(agent.Owner().Position().z, 3.2f, 0.1f) << "it slides along the wall";

  const Vec3 before = agent.Owner().Position();
  // The agent now walks on its own and leaves the object behind. NextPosition tells where the
  // agent is.
  agent.updatePosition = false;
  agent.SetDestination({8.5f, 0, 3});
  RunSeconds(1);
  EXPECT_EQ(agent.Owner().Position(), before);
  EXPECT_NEAR(agent.NextPosition().x, 8.5f, 0.05f);
}

TEST_F(NavMeshTest, AnAgentThatIsMovedByHandPassesSmallThingsAndStopsAtAWall) {
  Object& post = Object::Create("Post");
  post.SetPosition({4, 0, 5});
  post.Add<NavObstacle>();
  NavAgent& agent = AgentAt({4, 0, 3});
  RunFrames(2);
  // Pushes the object like a player with a stick: up to 150 steps of 0.08, twelve metres on free
  // ground. When a step is blocked, WayPast is asked for another one.
  const auto run = [&](Vec3 from, Vec3 way) {
    agent.Warp(from);
    Vec3 last;
    for (int i = 0; i < 150; ++i) {
      const Vec3 step = way.Normalized() * 0.08f, here = agent.Owner().Position();
      // The product of a full step with itself is 0.0064, so this means that the last frame gained
      // less than about a tenth of a step in the wanted direction.
      const bool isHeld = Dot(here - std::exchange(last, here), step) < 0.0006f;
      agent.Owner().SetPosition(here + (isHeld ? agent.WayPast(step) : step));
      RunFrames();
    }
    return agent.Owner().Position();
  };
  // The starts run from one side of the post at x 4 to the other, so it is met head-on as well as
  // at its edges.
  for (float x = 2.9f; x < 5.2f; x += 0.2f) EXPECT_GT(run({x, 0, 3}, {0, 0, 1}).z, 7) << "from " << x;
  // The other half of the bargain: WayPast must not lead along a long wall. The walker stays near
  // x 8 even when the push is slightly aslant.
  for (const float slant : {0.f, 0.02f, 0.1f, -0.1f})  // a thumb never pushes quite straight
    EXPECT_NEAR(run({8, 0, 9}, {slant, 0, 1}).x, 8, 0.1f) << "sent along a wall by " << slant;
  // The door begins at z 8, one metre beside the start, so the walker has to be led around the
  // corner to get through.
  for (const float slant : {0.f, 0.1f, 0.6f})
    EXPECT_GT(run({9, 0, 7}, {1, 0, slant}).x, 12) << "held up at the corner of the door by " << slant;
}

TEST_F(NavMeshTest, TwoAgentsThatMeetHeadOnPassEachOther) {
  NavAgent &left = AgentAt({1, 0, 5}), &right = AgentAt({9, 0, 5});
  left.SetDestination({9, 0, 5});
  right.SetDestination({1, 0, 5});
  // Starts above the eight metres that lie between them. The smallest gap is kept over all frames,
  // since they are apart again at the end.
  float nearest = 10;
  ASSERT_TRUE(RunUntil([&] {
    nearest = std::min(nearest, Distance(left.NextPosition(), right.NextPosition()));
    return !left.HasPath() && !right.HasPath();
  }));
  EXPECT_GT(nearest, 0.4f);
}

TEST_F(NavMeshTest, AnAgentBesideACornerHoldsNoOtherUpThere) {
  NavAgent &bystander = AgentAt({5, 0, 5}), &walker = AgentAt({9, 0, 6});
  walker.speed = 1.1f;
  // Sixteen places around the near side of the door. Both agents are warped back before each, so
  // that one round does not affect the next.
  for (const float x : {8.9f, 9.1f, 9.3f, 9.5f}) {
    for (const float z : {8.7f, 8.9f, 9.1f, 9.3f}) {
      bystander.Warp({x, 0, z});
      walker.Warp({9, 0, 6});
      ASSERT_TRUE(walker.SetDestination({13, 0, 9}));
      EXPECT_TRUE(RunUntil([&] { return !walker.HasPath(); }, 10)) << "of one at " << x << "," << z;
    }
  }
}

using PointGraphTest = WorldTest;

TEST_F(PointGraphTest, LinksNearChildrenAndFindsTheShortWay) {
  Object& root = Object::Create("Points");
  // Doubles all distances in the world, and maxDistance with them: points one apart locally are
  // two apart in the world, and 1.2 still links them. The diagonals, at 1.41, stay unlinked.
  root.SetLocalScale(Vec3::One() * 2);
  const std::pair<const char*, Vec3> points[] = {{"a", {0, 0, 0}}, {"b", {0, 1, 0}},  {"c", {1, 1, 0}},
                                                 {"d", {2, 1, 0}}, {"e", {2, 0, 0}},  {"f", {0, 2, 0}},
                                                 {"g", {1, 2, 0}}, {"far", {9, 0, 0}}};
  for (const auto& [name, position] : points) root.AddChild(name).SetLocalPosition(position);
  PointGraph& graph = root.Add<PointGraph>();
  graph.maxDistance = 1.2f;
  graph.Scan();

  std::string way;
  // The ends snap to the nearest points, a and e. These are two apart and so not linked, which
  // leaves the way over b, c and d; the one over f and g is longer.
  for (const Ref<Object>& node : graph.FindPath({0.3f, 0, 0}, {4, 0.4f, 0}).nodes) way += node->name;
  EXPECT_EQ(way, "abcde");
  // The point at x 18 is too far from all others to have a link.
  EXPECT_TRUE(graph.FindPath({}, {18, 0, 0}).error);
}

}  // namespace
}  // namespace engine
