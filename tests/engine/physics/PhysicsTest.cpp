// Contacts, queries and the character controller, in small scenes of boxes.
#include "engine/physics/Physics.h"

#include <gtest/gtest.h>

#include "engine/physics/CharacterController.h"
#include "engine/physics/TriggerRelay.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

// Diary writes one letter for each callback: small for triggers, capital for collisions.
struct Diary : Component, TriggerListener, CollisionListener {
  std::string text;
  // The normal of the latest collision that began.
  Vec3 normal;
  void OnTriggerEnter(Collider*) override { text += 'e'; }
  void OnTriggerStay(Collider*) override { text += 's'; }
  void OnTriggerExit(Collider*) override { text += 'x'; }
  void OnCollisionEnter(const Collision& collision) override {
    text += 'E';
    normal = collision.normal;
  }
  void OnCollisionExit(const Collision&) override { text += 'X'; }
};

class PhysicsTest : public testing::Test {
 protected:
  template <class T>
  T& Place(Vec3 position) {
    Object& object = Object::Create("Thing");
    object.SetPosition(position);
    return object.Add<T>();
  }

  BoxCollider& Box(Vec3 position, Vec3 size, bool trigger = false) {
    auto& box = Place<BoxCollider>(position);
    box.size = size;
    box.isTrigger = trigger;
    return box;
  }

  // The Body makes the ball a mover. Without one on either side, a pair sends no callbacks.
  Object& Ball(Vec3 position) { return Place<SphereCollider>(position).Owner().Add<Body>().Owner(); }

  // Also lays the floor, a box whose top is at y 0. The centre is raised by one so that the
  // object's position is at the walker's feet.
  CharacterController& Walker(Vec3 position) {
    Box({0, -0.5f, 0}, {60, 1, 60});
    auto& walker = Place<CharacterController>(position);
    walker.center = {0, 1, 0};
    return walker;
  }

  // The tests count letters and so rely on one round of callbacks for each frame: three steps of
  // overlap give "ess".
  void Steps(int count = 1) {
    for (int i = 0; i < count; ++i) world.Frame(0.020001);
  }

  World world;
};

TEST_F(PhysicsTest, BothSidesHearEnterStayAndExit) {
  auto& zone = Box({}, {2, 2, 2}, true).Owner().Add<Diary>();
  Object& ball = Ball({5, 0, 0});
  auto& visitor = ball.Add<Diary>();
  Steps();
  // The zone ends at x 1. At 1.2 the ball still reaches into it by its radius, at 1.6 it is clear.
  // The second step after that adds nothing, as the exit is told once.
  ball.SetPosition({1.2f, 0, 0});
  Steps(3);
  ball.SetPosition({1.6f, 0, 0});
  Steps(2);
  EXPECT_EQ(zone.text, "essx");
  EXPECT_EQ(visitor.text, "essx");
}

TEST_F(PhysicsTest, APairNeedsAMoverOnOneSideOrAboveIt) {
  auto& zone = Box({}, {2, 2, 2}, true).Owner().Add<Diary>();
  Object& parent = Object::Create("Parent");
  parent.AddChild("Child").Add<SphereCollider>().isTrigger = true;
  Steps();
  EXPECT_EQ(zone.text, "");
  // The child has no Body of its own; the one on its parent is enough to make the pair count.
  parent.Add<Body>();
  Steps();
  EXPECT_EQ(zone.text, "e");
}

TEST_F(PhysicsTest, SwitchingOffSendsNoExitAndSwitchingOnANewEnter) {
  auto& box = Box({}, {2, 2, 2}, true);
  auto& visitor = Ball({}).Add<Diary>();
  Steps();
  // Off and on again between two steps: the contact is forgotten without an exit and begins anew.
  // Destroying the box later sends no exit either, so the diary holds two enters and nothing else.
  box.SetEnabled(false);
  box.SetEnabled(true);
  Steps();
  DestroyNow(&box.Owner());
  Steps();
  EXPECT_EQ(visitor.text, "ee");
}

TEST_F(PhysicsTest, AListenerMayDestroyTheOtherSide) {
  Ref<Object> ball = &Ball({});
  // The first zone's listener destroys the ball while the contacts of this step are still being
  // told. The second zone must then not be called with the dead collider.
  Box({}, {2, 2, 2}, true).Owner().Add<TriggerRelay>().entered.Add([](Collider* other) {
    DestroyNow(&other->Owner());
  });
  auto& late = Box({}, {2, 2, 2}, true).Owner().Add<Diary>();
  Steps(2);
  EXPECT_FALSE(ball);
  EXPECT_EQ(late.text, "");
}

TEST_F(PhysicsTest, ARelayFiltersByTag) {
  auto& relay = Box({}, {2, 2, 2}, true).Owner().Add<TriggerRelay>();
  relay.onlyTag = "Player";
  std::vector<Object*> seen;
  relay.entered.Add([&](Collider* other) { seen.push_back(&other->Owner()); });
  Ball({});
  Object& player = Ball({});
  // Both balls lie in the zone, and the tag is set before the step that tells of them.
  player.tag = "Player";
  Steps();
  EXPECT_EQ(seen, std::vector{&player});
}

TEST_F(PhysicsTest, ABodyFliesThroughAWallAndIsToldOfIt) {
  Box({2, 0, 0}, {1, 4, 4});
  Object& ball = Ball({});
  // Fifty steps take the ball about five metres, through the wall between x 1.5 and 2.5. Bodies
  // are told of a collision but not stopped by it.
  ball.Get<Body>()->velocity = {5, 0, 0};
  auto& diary = ball.Add<Diary>();
  Steps(50);
  EXPECT_EQ(diary.text, "EX");
  // The normal points from the wall back to the ball that hit it.
  EXPECT_NEAR(diary.normal.x, -1, 0.01);
}

TEST_F(PhysicsTest, FlatCollidersMeetOnlyEachOtherWhateverTheDepth) {
  auto& flat = Place<FlatCollider>({});
  flat.isTrigger = true;
  auto& diary = flat.Owner().Add<Diary>();
  Ball({});
  Steps();
  EXPECT_EQ(diary.text, "");
  // Thirty metres behind the first in depth, yet they meet, while the ball at the very same place
  // does not count for a flat collider.
  Place<FlatCollider>({0.8f, 0, 30}).Owner().Add<Body>();
  Steps();
  EXPECT_EQ(diary.text, "e");
}

TEST_F(PhysicsTest, QueriesRespectLengthLayersAndTurns) {
  auto& near = Box({0, 0, 5}, {2, 2, 2});
  auto& far = Box({0, 0, 10}, {6, 1, 1});
  far.Owner().layer = 7;
  // The quarter turn lays the long side of six along z, so the box reaches from 7 to 13.
  far.Owner().SetRotation(Quat::Euler({0, 90, 0}));
  const Ray ray;
  EXPECT_EQ(Physics::Raycast(ray, 100)->collider, &near);
  // The near box begins at z 4, just beyond this length.
  EXPECT_FALSE(Physics::Raycast(ray, 3.5f));
  EXPECT_NEAR(Physics::Raycast(ray, 100, {.layers = 1 << 7})->distance, 7, 0.02);
  EXPECT_NEAR(*far.Raycast(ray, 100), 7, 0.001);
  EXPECT_NEAR(far.WorldBounds().Size().z, 6, 0.001);
  // The sphere sits in the gap between the boxes, which runs from 6 to 7. Both are half a metre
  // from its centre, so a radius of 0.6 touches both and 0.4 neither.
  EXPECT_EQ(Physics::OverlapSphere({0, 0, 6.5f}, 0.6f), (std::vector<Collider*>{&near, &far}));
  EXPECT_TRUE(Physics::OverlapSphere({0, 0, 6.5f}, 0.4f).empty());
}

TEST_F(PhysicsTest, AWalkerFallsToTheGroundAndSlidesAlongAThinWall) {
  auto& walker = Walker({0, 2, 0});
  Box({3, 1, 0}, {0.1f, 2, 40});
  for (int i = 0; i < 100 && !walker.IsGrounded(); ++i) {
    Steps();
    walker.MoveWithGravity({});
  }
  // One move much longer than the wall is thick. It must not jump through: x stops at 2.95, the
  // wall's face, less half a metre, while z gets its full ten.
  walker.Move({10, 0, 10});
  EXPECT_TRUE(walker.IsGrounded());
  EXPECT_LT(Distance(walker.Owner().Position(), {2.45f, 0, 10}), 0.05f);
}

TEST_F(PhysicsTest, AWalkerPassesThroughAnotherThatGivesWay) {
  auto& walker = Walker({0, 0, 0});
  auto& other = Walker({0, 0, 3});
  // The first round leaves the walker in front of the other, and the second goes on from there, so
  // the order of the two values matters.
  for (const bool givesWay : {false, true}) {
    other.givesWay = givesWay;
    walker.Move({0, 0, 6});
    EXPECT_EQ(walker.Owner().Position().z > 5, givesWay);
  }
}

TEST_F(PhysicsTest, AWalkerInsideAShedLeavesItLevelAndNotThroughTheFenceBehindIt) {
  auto& walker = Walker({0, 0, 0});
  // The shed covers x -4 to 4 and z -1 to 5. The shortest way out is towards -z, but the fence
  // stands 0.1 behind that side, so the walker has to come out at one of the ends, about half a
  // metre or more beyond x 4.
  Box({0, 0.75f, 2}, {8, 1.5f, 6});
  Box({0, 1, -1.2f}, {40, 2, 0.2f});
  // A move by nothing is enough to be pushed out.
  walker.Move({});
  const Vec3 place = walker.Owner().Position();
  // It must not be lifted onto the roof at 1.5 either.
  EXPECT_NEAR(place.y, 0, 0.01);
  EXPECT_GT(place.z, -1);
  EXPECT_NEAR(std::abs(place.x), 4.75, 0.3);
}

TEST_F(PhysicsTest, AWalkerClimbsAGentleMeshButNotASteepOne) {
  for (const float rise : {1.f, 8.f}) {
    auto& walker = Walker({0, 0, 0});
    auto& ramp = Place<MeshCollider>({0, 0, 1});
    // The slope rises over four metres: 1 in 4 is about 14 degrees, 8 in 4 about 63. The gentle
    // one is two metres deep under the walker at the end, which lifts it by about half a metre.
    ramp.vertices = {{-5, 0, 0}, {5, 0, 0}, {0, rise, 4}};
    ramp.triangles = {0, 1, 2};
    walker.Move({0, 0, 3});
    EXPECT_EQ(walker.Owner().Position().y > 0.4f, rise == 1) << rise;
    // Both go before the next round, or the second walker would start inside the first and meet
    // two ramps.
    DestroyNow(&walker.Owner());
    DestroyNow(&ramp.Owner());
  }
}

}  // namespace
}  // namespace engine
