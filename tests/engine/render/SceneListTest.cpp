// What is worked out before anything is drawn: the camera's projection, culling, batches, lamps, the day's light.
#include "engine/core/Json.h"
#include "engine/render/Camera.h"
#include "engine/render/Daylight.h"
#include "engine/render/Graphics.h"
#include "engine/render/Lamp.h"
#include "engine/render/Model.h"
#include "engine/render/Scenery.h"
#include "engine/render/ShadowMap.h"
#include "engine/scene/Template.h"
#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

// The camera is tilted, turned and off the centre, so that swapped axes or signs do not cancel out
// by chance.
class SceneListTest : public WorldTest {
 protected:
  Object& Place(const char* node, Vec3 position) {
    Object& object = Build(ParseJson(node));
    object.SetPosition(position);
    return object;
  }

  const SceneList& Collect() { return PerWorld<Graphics>().Collect(camera); }
  Mat4 Projection() const { return camera.WorldToClip(16.0f / 9); }

  Camera& camera =
      *Place(R"({"tag": "MainCamera", "rotation": [50, -20, 0], "Camera": {}})", {7, 24, -19}).Get<Camera>();
};

TEST_F(SceneListTest, ScreenPointsAgreeWithTheProjectionAndWithRays) {
  const Vec3 point{3, 1, 4};
  const Vec3 screen = camera.WorldToScreen(point);
  const Vec4 clip = Projection() * Vec4{point.x, point.y, point.z, 1};
  // Clip space runs from -1 to 1 after the division by w, and 960 and 540 are half of a 1920 by
  // 1080 screen. The middle, 0, lands on 960.
  EXPECT_NEAR(screen.x, (clip.x / clip.w + 1) * 960, 0.05f);
  EXPECT_NEAR(screen.y, (clip.y / clip.w + 1) * 540, 0.05f);
  // The way back works only because the screen point carries its depth in z.
  EXPECT_LT(Distance(camera.ScreenToWorld(screen), point), 1e-3f);

  const Ray ray = camera.ScreenToRay({screen.x, screen.y});
  EXPECT_LT(Distance(ray.At(Distance(ray.origin, point)), point), 1e-3f);
  // The point is behind the camera, which a negative z tells. Its x and y alone would not show it.
  EXPECT_LT(camera.WorldToScreen({7, 40, -40}).z, 0);
}

TEST_F(SceneListTest, TheMainCameraIsTheLatestOneTaggedSo) {
  Place(R"({"Camera": {}})", {});
  EXPECT_EQ(Camera::Main(), &camera);
  Object& later = Place(R"({"tag": "MainCamera", "Camera": {}})", {});
  EXPECT_EQ(Camera::Main(), later.Get<Camera>());
  // Switching off the latest one brings back the one before it, and with none left there is no
  // main camera at all.
  later.SetActive(false);
  EXPECT_EQ(Camera::Main(), &camera);
  camera.SetEnabled(false);
  EXPECT_EQ(Camera::Main(), nullptr);
}

TEST_F(SceneListTest, EqualModelsShareABatchAndHiddenOnesAreLeftOut) {
  const char* rock = R"({"Model": {"model": "pieces/rock-1"}})";
  for (const float x : {-2, 0, 2}) {
    Place(rock, {x, 0, 0});
    Place(R"({"Model": {"model": "pieces/bench", "castsShadow": false}})", {x, 0, 2});
  }
  // These four rocks must all be left out: one is too far away, one has no size, one is disabled
  // and one is in a layer that the camera's mask excludes.
  Place(rock, {500, 0, 0});
  Place(rock, {}).SetLocalScale({});
  Place(rock, {}).Get<Model>()->SetEnabled(false);
  Place(rock, {}).layer = 9;
  camera.cullingMask = ~(1u << 9);

  std::vector<SceneList::Instance> instances;
  std::vector<SceneList::MeshBatch> batches;
  Collect().Cull(Frustum(Projection()), SceneList::Pass::Colour, instances, batches);
  EXPECT_EQ(batches.size(), 2u);
  // Three rocks and three benches.
  EXPECT_EQ(instances.size(), 6u);
  Collect().Cull(Frustum(Projection()), SceneList::Pass::Shadow, instances, batches);
  // The benches cast no shadow. The vectors still held the last result, so Cull must replace their
  // contents and not append.
  EXPECT_EQ(batches.size(), 1u);
}

TEST_F(SceneListTest, TheNearestLampsAreChosenAndHandOverWithoutAJump) {
  // From everywhere on the path the lamp at 1 is the nearest. The second place passes from the
  // lamp at -20 to the one at 20 when x crosses 0, where both are equally far.
  for (const float x : {20, 500, 1, -20}) Place(R"({"Lamp": {"radius": 4, "strength": 1}})", {x, 0, 0});
  std::vector<SceneList::Lamp> chosen;
  float last = -1;  // the second lamp's strength, negative for the left one
  for (float x = -5; x <= 5; x += 0.1f) {
    Collect().ChooseLamps({x, 0, 0}, 2, chosen);
    ASSERT_EQ(chosen.size(), 2u);
    EXPECT_EQ(chosen[0].position.x, 1);
    // The sign tells the side, so the value should glide from -1 through 0 to 1. A lamp swapped at
    // full strength would make it leap by 2.
    const float second = std::copysign(chosen[1].strength, chosen[1].position.x);
    EXPECT_NEAR(second, std::exchange(last, second), 0.1f) << x;
  }
  EXPECT_EQ(last, 1);
}

TEST_F(SceneListTest, ShadowTexelsStayPutWhileTheCameraGlidesAndTheSunWanders) {
  constexpr int kResolution = 1024;
  // So far out, even the tiny turn of the sun below shifts a point by some hundredths of a unit if
  // it is measured from the origin.
  constexpr Vec3 kFarFromTheOrigin{300, 0, 300};
  Vec3 toSun{0.6f, 0.7f, -0.3f};
  ShadowView view;
  const auto placeInTexel = [&] {
    // The anchor of the last view goes into the next one, so the two fits are not independent of
    // each other.
    view = FitShadows(Projection(), toSun, kResolution, view.anchor);
    const Vec3 at = view.worldToShadow.TransformPoint(kFarFromTheOrigin + Vec3{1, 0, 2});
    EXPECT_LT(std::max({std::abs(at.x), std::abs(at.y), std::abs(at.z)}), 1);
    // Shadow space runs from -1 to 1, so half the resolution turns it into texels.
    return Vec2{at.x, at.y} * (kResolution / 2);
  };
  camera.Owner().SetPosition(camera.Owner().Position() + kFarFromTheOrigin);
  const Vec2 before = placeInTexel();
  camera.Owner().SetPosition(camera.Owner().Position() + Vec3{0.37f, 0, 0.11f});
  toSun.x += 0.0001f;
  const Vec2 moved = placeInTexel() - before;
  // The map may move, but only by whole texels. A fraction would make the edges of shadows
  // flicker.
  EXPECT_NEAR(moved.x, std::round(moved.x), 0.03f);
  EXPECT_NEAR(moved.y, std::round(moved.y), 0.03f);
}

TEST_F(SceneListTest, SceneryIsDrawnBySquaresAndKeepsItsLamps) {
  AddContent("Models/post.json",
             R"({"solids": [{"at": [1, 1, 0], "size": [0.2, 2, 0.2]}], "lamps": [{"at": [1, 2, 0]}]})");
  Scenery& scenery = Object::Create("Wood").Add<Scenery>();
  // Five hundred solids within eight units must end up in a single batch.
  for (int i = 0; i < 500; ++i) scenery.Add(Solid{.shape = SolidShape::plane, .at = {float(i % 8), 0, 3}});
  scenery.Add("post", {2, 0, 4}, 90, 2);
  scenery.Add("post", {500, 0, 4});

  std::vector<SceneList::Instance> instances;
  std::vector<SceneList::MeshBatch> batches;
  Collect().Cull(Frustum(Projection()), SceneList::Pass::Colour, instances, batches);
  ASSERT_EQ(batches.size(), 2);
  // Scaled by 2 the post's middle is at (2, 2, 0), the turn of 90 degrees takes it to (0, 2, -2),
  // and its place at (2, 0, 4) makes that (2, 2, 2).
  EXPECT_LT(Distance(batches.front().mesh->Box().Center(), Vec3{2, 2, 2}), 1e-4f);
  Collect().Cull(Frustum(Projection()), SceneList::Pass::Shadow, instances, batches);
  EXPECT_EQ(batches.size(), 1);
  std::vector<SceneList::Lamp> lamps;
  Collect().ChooseLamps({}, 8, lamps);
  // The post at 500 is culled, yet its lamp is still on the list.
  EXPECT_EQ(lamps.size(), 2);
}

TEST_F(SceneListTest, DaylightBlendsRoundTheClockAndLeavesWithItsScene) {
  AddContent("Cycle.json", R"({"skies": [{"hour": 6, "lamps": 0}, {"hour": 22, "lamps": 1}]})");
  Object& sun = Place(R"({"Daylight": {"cycle": "Cycle"}})", {50, 0, 40});
  RunFrames();
  const Lighting& lighting = PerWorld<Lighting>();
  EXPECT_EQ(lighting.clearing.middle, (Vec2{50, 40}));
  // From 6 to 22 the value rises over 16 hours and then falls over the 8 hours of night: 14 is
  // halfway up, 24 is a quarter down. Hour -1 means 23, an eighth down.
  for (const auto& [hour, lamps] : {std::pair{6.f, 0.f}, {14, 0.5f}, {22, 1}, {24, 0.75f}, {2, 0.5f}, {-1, 0.875f}}) {
    sun.Get<Daylight>()->SetHour(hour);
    EXPECT_FLOAT_EQ(lighting.sky.lamps, lamps) << hour;
  }
  DestroyNow(&sun);
  // The last hour left 0.875 behind, so the zero shows that the light was put back.
  EXPECT_EQ(lighting.sky.lamps, 0);
}

}  // namespace
}  // namespace engine
