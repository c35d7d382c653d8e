/*
 * Checks which ground a fog of war leaves visible and how it hides players in a match. FogMask
 * ties a fov to an eye object; its tests move the eye, rebuild the mask by hand and ask it about
 * single cells, or read the pixels of the texture that the fog hands to its material. FogInAMatch
 * instead lets a whole battle run and looks at the layer of a rival's figure.
 */
#include "engine/core/Json.h"
#include "engine/scene/Template.h"
#include "game/battle/vision/FOVCenter.h"
#include "tests/game/battle/views/ShownBattle.h"

namespace game {
namespace {

class FogMask : public WorldTest {
 protected:
  // Cell (x, z) is the square metre that begins there.
  FogMask() { fog.InitTarget(&eye); }

  void StandAt(float x, float z) {
    eye.SetPosition({x + 0.5f, 0, z + 0.5f});
    fog.updateFOVMask();
  }
  void Wall(float x, float z) { fog.Block({._center = {x + 0.5f, z + 0.5f}, ._extent = {0.4f, 0.4f}}); }
  // The mask answers true for hidden ground, hence the negation.
  bool Sees(float x, float z) const { return !fog.isInVisionMask({x + 0.5f, 0, z + 0.5f}); }

  Object& eye = Object::Create("Eye");
  fov& fog = Object::Create("Veil").Add<fov>();
};

TEST_F(FogMask, OpenGroundIsSeenUpToTheRadiusAndAWallCastsAShadow) {
  StandAt(50, 50);
  // The radius is 10 and its rim is excluded: an offset of (7, 7) gives 98 and is seen, (6, 8)
  // gives 100 and is not.
  for (int x = -11; x <= 11; ++x)
    for (int z = -11; z <= 11; ++z) EXPECT_EQ(Sees(50 + x, 50 + z), x * x + z * z < 100) << x << " " << z;

  Wall(50, 48);
  StandAt(50, 50);
  for (int z = 41; z <= 48; ++z) EXPECT_FALSE(Sees(50, z)) << z;
  EXPECT_FALSE(Sees(49, 43));
  // The line to (52, 46) passes the wall's row one metre beside its centre, beyond the extent of
  // 0.4.
  EXPECT_TRUE(Sees(50, 49) && Sees(52, 46) && Sees(48, 46) && Sees(50, 59));

  fog.InitTarget(nullptr);
  EXPECT_FALSE(Sees(50, 50));
}

TEST_F(FogMask, AWallAtOneEdgeHidesNothingAtTheOther) {
  for (int z = 0; z < 100; ++z) Wall(255, z);
  StandAt(0, 50);
  for (int z = 41; z < 60; ++z) EXPECT_TRUE(Sees(0, z)) << z;
  EXPECT_FALSE(Sees(-3, 50));
}

TEST_F(FogMask, ATurnedObjectBecomesAWallThatStaysWhenTheFogIsSwitchedOffAndOn) {
  Object& screen = Build(ParseJson(R"({"layer": "Screen", "position": [53.5, 0, 53.5], "rotation": [0, 45, 0],
      "BoxCollider": {}, "Model": {"solids": [{"size": [6, 2, 0.2]}]}})"));
  fog._blockLayer = {"Screen"};
  for (int round = 0; round < 2; ++round) {
    fog.SetEnabled(false);
    fog.SetEnabled(true);
    StandAt(50, 50);
    EXPECT_FALSE(screen.IsActive());
    // In the second round the screen is already inactive, so its wall must have outlasted the
    // switch.
    EXPECT_FALSE(Sees(55, 55));
    EXPECT_TRUE(Sees(52, 52)) << "within its bounds, but before it";
  }
}

TEST_F(FogMask, TheVeilLiftsWhereOneStandsAndLeavesNoHoleBehind) {
  fog.SetMaterial(std::make_shared<Material>());
  const auto clearPixels = [&] {
    RunSeconds(0.2);
    SceneList list;
    fog.Submit(list);
    const std::span<const uint8_t> pixels = fog.GetMaterial()->textures["_FOVTex"]->Bytes();
    const Vec3 here = eye.Position() * 2;
    // The texture has two pixels to the metre and 512 to the row: an eye at 50.5 falls on pixel
    // 101 of row 101.
    EXPECT_EQ(pixels[size_t(here.x) + size_t(here.z) * 512], 255);
    return std::ranges::count_if(pixels, [](uint8_t pixel) { return pixel > 0; });
  };
  StandAt(50, 50);
  const auto inTheOpen = clearPixels();
  for (const float x : {52, 54, 56, 200}) {
    StandAt(x, 50);
    EXPECT_EQ(clearPixels(), inTheOpen) << x;
  }
  // The eye is 2.5 metres from two edges of the 256 metre square, which cut off more than half of
  // the circle.
  StandAt(253, 253);
  EXPECT_LT(clearPixels(), inTheOpen / 2);
}

using FogInAMatch = ShownBattle;

TEST_F(FogInAMatch, APlayerBehindAWallIsHiddenButForASecondAfterABlow) {
  EnterArena();
  PlayerEntity* rival = AllPlayers()[1];
  const auto drawn = [&] {
    return Layers::Contains(Camera::Main()->cullingMask, ViewOf(rival).Owner().FindBelow("figure")->layer);
  };
  Put(own, {7, 0, 3});
  Put(rival, {7, 0, 7});
  EXPECT_FALSE(drawn());
  EXPECT_TRUE(ViewOf(rival).LayerHide());

  for (int blow = 0; blow < 2; ++blow) {
    // The second blow falls 0.8 seconds after the first. To be drawn 1.6 seconds after the first,
    // the figure needs the second blow to start its time anew.
    Scene()->Attack_PlayerToPlayer(*rival, *own);
    RunSeconds(0.8);
    EXPECT_TRUE(drawn());
  }
  RunSeconds(0.4);
  EXPECT_FALSE(drawn());

  Put(rival, {12, 0, 4});
  EXPECT_TRUE(drawn());
}

}  // namespace
}  // namespace game
