// Small scenes drawn for real, without a screen, and judged by their pixels.
#include "engine/core/Device.h"
#include "engine/core/Json.h"
#include "engine/platform/OffscreenContext.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Lighting.h"
#include "engine/render/Model.h"
#include "engine/scene/Template.h"
#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

// The scene is white ground seen from straight above, lit by a red sun from +x and a blue sky.
class DrawingTest : private OffscreenContext, public WorldTest {
 protected:
  static constexpr int kSide = 96;

  // OffscreenContext stands first among the bases, so it is set up before the world and goes away
  // after it. A pitch of 90 degrees turns the camera straight down from a height of 30.
  DrawingTest() {
    Device::SetScreenSize(kSide, kSide);
    Add(R"({"tag": "MainCamera", "position": [0, 30, 0], "rotation": [90, 0, 0], "Camera": {}})");
    Add(R"({"Model": {"solids": [{"shape": "plane", "size": [100, 0, 100]}]}})");
    // The colours are kept apart so that a pixel tells what reached it. Sunlit ground is 0xFF00FF,
    // as the red of strength 2 is still above full at 45 degrees, and ground in shadow is
    // 0x0000FF. Green can come only from fog or from what a test adds.
    lighting.sky = {.toSun = {1, 1, 0}, .sun = {{1, 0, 0}, 2}, .above = {{0, 0, 1}}, .fog = {0, 1, 0}};
  }

  Object& Add(const char* node) { return Build(ParseJson(node)); }
  // Replaces the last picture, so a test that wants to compare two must first move the old one
  // away.
  void Draw() { picture = PerWorld<Graphics>().DrawFrame().Read(); }

  // Gives 0xRRGGBB from four bytes per pixel and drops the alpha. Nothing checks the range, so the
  // place must lie within the picture.
  uint32_t RgbAt(int x, int fromTop) const {
    const uint8_t* pixel = &picture->Bytes()[(fromTop * picture->Width() + x) * 4];
    return pixel[0] << 16 | pixel[1] << 8 | pixel[2];
  }

  // Screen points count y from the bottom and picture rows from the top, hence the flip: a y of 0
  // is row 95.
  uint32_t RgbAt(Vec3 point) const {
    const Vec3 screen = Camera::Main()->WorldToScreen(point);
    return RgbAt(int(screen.x), kSide - 1 - int(screen.y));
  }

  // A complaint that nobody has taken fails the test, so a test that provokes one must take it
  // itself.
  void TearDown() override { EXPECT_EQ(TakeComplaints(), std::vector<std::string>{}); }

  Lighting& lighting = PerWorld<Lighting>();
  std::unique_ptr<Texture> picture;
};

TEST_F(DrawingTest, ThingsCastShadowsAlsoFromOutsideThePicture) {
  // The sun stands at 45 degrees towards +x, so a box 25 up and 25 to the right throws its shadow
  // on x = 0. The box itself is only 5 below the camera and far to its side, out of sight.
  Add(R"({"position": [25, 25, 4], "Model": {"solids": [{"size": [3, 1, 3]}]}})");
  Draw();
  EXPECT_EQ(RgbAt({0, 0, 4}), 0x0000FFu);
  EXPECT_EQ(RgbAt({0, 0, -4}), 0xFF00FFu);
  lighting.shadows = false;
  Draw();
  EXPECT_EQ(RgbAt({0, 0, 4}), 0xFF00FFu);
}

TEST_F(DrawingTest, InSoftwareShadowsFollowTheirThingsTheSunAndTheCameraAtOnce) {
  // So many pictures are checked after each change: the first must already be right, and the later
  // ones must stay right once shadows are reused.
  constexpr int kUntilShadowsAreKept = 12;
  PerWorld<Graphics>().SetQuality(Quality::Thrifty());
  PerWorld<Graphics>().DrawInSoftware();
  Object& mover = Add(R"({"position": [25, 25, 4], "Model": {"solids": [{"size": [3, 1, 3]}]}})");
  // This box never moves. Its shadow at z = -8 must stay while the other one travels.
  Add(R"({"position": [25, 25, -8], "Model": {"solids": [{"size": [3.5, 1, 3]}]}})");
  const auto expectShadowAt = [&](Vec3 place) {
    for (int i = 0; i < kUntilShadowsAreKept; ++i) {
      Draw();
      // ASSERT leaves only the lambda, so the test goes on with the next place after a failure.
      ASSERT_EQ(RgbAt(place), 0x0000FFu) << "picture " << i;
      // The box of size 3 shades x from -2 to 2, so 4 further on the sun must shine. This catches
      // a shadow that is smeared or left behind.
      ASSERT_EQ(RgbAt(place + Vec3{4, 0, 0}), 0xFF00FFu) << "picture " << i;
    }
  };
  expectShadowAt({0, 0, 4});
  mover.SetPosition({25, 25, 9});
  expectShadowAt({0, 0, 9});
  expectShadowAt({0, 0, -8});
  // Only the view shifts. RgbAt looks through the moved camera, so the shadow must still be found
  // at the same place in the world.
  Camera::Main()->Owner().SetPosition({3, 30, 0});
  expectShadowAt({0, 0, 9});
  // The shadow now falls 25 * 0.8 = 20 to the left of the box, at x = 5.
  lighting.sky.toSun = {0.8f, 1, 0};
  expectShadowAt({5, 0, 9});
  DestroyNow(&mover);
  Draw();
  EXPECT_EQ(RgbAt({5, 0, 9}), 0xFF00FFu);
}

TEST_F(DrawingTest, EveryQualityShowsTheSceneOnACardAndInSoftware) {
  const auto expectPicture = [&](const char* where) {
    // The default comes first and last, so going back to it from a lower quality is tried too.
    for (const Quality quality : {Quality(), Quality::Thrifty(), Quality{.samples = 0}, Quality()}) {
      PerWorld<Graphics>().SetQuality(quality);
      Draw();
      EXPECT_EQ(RgbAt({}), 0xFF00FFu) << where << ", " << quality.samples << " samples";
    }
  };
  expectPicture("on a card");
  // The card has its turn first because nothing in this test leads back from software.
  PerWorld<Graphics>().DrawInSoftware();
  expectPicture("in software");
}

TEST_F(DrawingTest, LampsAndWindowsShineOnlyAtNight) {
  Add(R"({"position": [-5, 1, 0], "Lamp": {"colour": "#00FF00", "strength": 9, "radius": 4}})");
  // Black takes no light, so whatever is seen on the top of this box, at y = 0.5, is its night
  // colour.
  Add(R"({"position": [5, 0, 0], "Model": {"solids": [{"size": [3, 1, 3], "colour": "#000000", "night": "#FFB744"}]}})");
  Draw();
  EXPECT_EQ(RgbAt({-5, 0, 0}), 0xFF00FFu);
  EXPECT_EQ(RgbAt({5, 0.5f, 0}), 0x000000u);
  lighting.sky.lamps = 1;
  Draw();
  // The lamp adds the green that sun and sky lack, which makes the ground white.
  EXPECT_EQ(RgbAt({-5, 0, 0}), 0xFFFFFFu);
  // This point is about 7 from the lamp, beyond its radius of 4.
  EXPECT_EQ(RgbAt({0, 0, 5}), 0xFF00FFu);
  EXPECT_EQ(RgbAt({5, 0.5f, 0}), 0xFFB744u);
}

// Each piece of ground gets a shader for just the lamps and the fog that reach it.
TEST_F(DrawingTest, LampsAndFogShineAlikeOnOneLargePieceOfGroundAndOnManySmallOnes) {
  lighting.sky.lamps = 1;
  lighting.clearing = {.size = {16, 30}, .fogStart = 1, .fogEnd = 9};
  // The lamps stand 1.5 apart from x = -6 to 4.5, with z jumping between -2, -1 and 2, so their
  // circles overlap unevenly and differ from tile to tile.
  for (int i = 0; i < 8; ++i) {
    Object& lamp = Add(R"({"Lamp": {"colour": "#30FF30", "strength": 0.6, "radius": 7}})");
    lamp.SetPosition({-6 + 1.5f * float(i), 1, float(i * i % 5) - 2});
  }
  Draw();
  const std::unique_ptr<Texture> whole = std::move(picture);
  constexpr int kReach = 20, kTile = 4;
  // Eleven by eleven tiles of size 4 meet edge to edge from -22 to 22. They lie 0.001 above the
  // large ground, enough to cover it without changing the light noticeably.
  for (int x = -kReach; x <= kReach; x += kTile) {
    for (int z = -kReach; z <= kReach; z += kTile)
      Add(R"({"Model": {"solids": [{"shape": "plane", "size": [4, 0, 4]}]}})")
          .SetPosition({float(x), 0.001f, float(z)});
  }
  // Every picture is compared, not just the last, so the ground must also look right while shaders
  // are still to come.
  for (int i = 0; i < 9; ++i) {  // the shaders are compiled one after another
    Draw();
    // The largest difference in any byte counts. The bytes become int before the subtraction, so
    // it may be negative, and 2 of 255 is left for rounding.
    int worst = 0;
    for (size_t byte = 0; byte < picture->Bytes().size(); ++byte)
      worst = std::max(worst, std::abs(picture->Bytes()[byte] - whole->Bytes()[byte]));
    EXPECT_LE(worst, 2) << "picture " << i;
  }
  // Two pictures without lamps would agree as well, so this makes sure that green light really
  // arrived.
  EXPECT_GT(RgbAt({0, 0, 0}) >> 8 & 255, 100u) << "green";
}

TEST_F(DrawingTest, FogLiesOutsideTheClearingAndGreyScaleTakesAllColour) {
  lighting.clearing = {.size = {4, 4}, .fogStart = 1, .fogEnd = 3};
  Draw();
  EXPECT_EQ(RgbAt({}), 0xFF00FFu);
  EXPECT_EQ(RgbAt({7, 0, 0}), 0x00FF00u);
  lighting.fog = false;
  Camera::Main()->greyScale = 1;
  Draw();
  // Without fog the ground is 0xFF00FF again. Red weighs 0.2126 and blue 0.0722, and 0.2848 * 255
  // is about 73, or 0x49.
  EXPECT_EQ(RgbAt({7, 0, 0}), 0x494949u);
}

TEST_F(DrawingTest, SpritesAndLinesKeepTheirOrderAndHideBehindSolids) {
  // The upper pixel is yellow and the lower one cyan. Facing up, the top of the sprite must point
  // to +z.
  const uint8_t yellowOverCyan[] = {255, 255, 0, 255, 0, 255, 255, 255};
  AddContent("Flag.png", Texture(1, 2, Texture::Format::Rgba8, yellowOverCyan).ToPng());
  Add(R"({"position": [0, 1, 0], "SpriteRenderer": {"texture": "Flag", "size": [12, 12], "facing": "Up"}})");
  // The line lies below the sprite, at 0.5 against 1, and is seen all the same because its order
  // is higher.
  Add(R"({"LineRenderer": {"points": [[-8, 0.5, 0], [8, 0.5, 0]], "width": 1, "colour": "#102030", "order": 1}})");
  Add(R"({"position": [4, 2, 0], "Model": {"solids": [{"size": [2, 1, 2], "colour": "#405060", "glow": true}]}})");
  Draw();
  EXPECT_EQ(RgbAt({0, 1, 5}), 0xFFFF00u);
  EXPECT_EQ(RgbAt({0, 1, -5}), 0x00FFFFu);
  EXPECT_EQ(RgbAt({0, 0.5f, 0}), 0x102030u);
  // Order does not help against solids: this box stands above both and hides them.
  EXPECT_EQ(RgbAt({4, 2.5f, 0}), 0x405060u);
}

TEST_F(DrawingTest, AFigureShowsThroughWhatHidesItAndNowhereElse) {
  Add(R"({"position": [0, 1, 0], "Model": {"silhouette": "#FFB43C", "solids": [
            {"size": [8, 0.2, 2], "colour": "#102030"},
            {"at": [3, 0.5, 0], "size": [2, 0.2, 2], "colour": "#405060", "glow": true}]}})");
  // This block covers the left end of the figure but reaches to z = 4, far past the figure's edge
  // at 1. There it must keep its own colour.
  Add(R"({"position": [-3, 4, 0], "Model": {"solids": [{"size": [3, 1, 8], "colour": "#708090", "glow": true}]}})");
  // Only 0.8 lies between the figure's top at 1.1 and this roof's underside at 1.9.
  Add(R"({"position": [0, 2, 0], "Model": {"solids": [{"size": [1, 0.2, 2], "colour": "#708090", "glow": true}]}})");
  Draw();
  EXPECT_EQ(RgbAt({-3, 1, 0}), 0xFFB43Cu);
  EXPECT_EQ(RgbAt({0, 2, 0}), 0xFFB43Cu) << "a roof close above it";
  EXPECT_EQ(RgbAt({-3, 4.5f, 3}), 0x708090u);
  // The figure's upper solid hides its lower one, but a figure does not show through itself.
  EXPECT_EQ(RgbAt({3, 1.6f, 0}), 0x405060u);
}

TEST_F(DrawingTest, AFigureDoesNotShowThroughAnother) {
  Add(R"({"position": [0, 1, 0], "Model": {"silhouette": "#FFB43C", "solids": [{"size": [8, 0.2, 2]}]}})");
  Add(R"({"position": [-2, 4, 0], "Model": {"silhouette": "#A77BEA", "solids": [
            {"size": [2, 1, 8], "colour": "#708090", "glow": true}]}})");
  // The same block as on the left, except that it has no silhouette and so counts as a thing.
  Add(R"({"position": [2, 4, 0], "Model": {"solids": [{"size": [2, 1, 8], "colour": "#708090", "glow": true}]}})");
  Draw();
  EXPECT_EQ(RgbAt({-2, 4.5f, 0}), 0x708090u);
  EXPECT_EQ(RgbAt({2, 4.5f, 0}), 0xFFB43Cu) << "that was a thing";
}

TEST_F(DrawingTest, TextInTheSceneKeepsItsTagsColoursAndTakesOneCall) {
  Add(R"({"position": [0, 1, 0], "SceneText": {
            "text": "■<color=#DE6B4A>●</color>", "size": 8, "colour": "#27333D", "facing": "Up"}})");
  Draw();
  EXPECT_EQ(RgbAt({-4, 1, 0}), 0x27333Du);
  EXPECT_EQ(RgbAt({4, 1, 0}), 0xDE6B4Au);
  const auto quads = PerWorld<Graphics>().Collect(*Camera::Main()).Quads();
  ASSERT_EQ(quads.size(), 2u);
  // The two signs differ in colour and still share their paint, which lets them be drawn in one
  // call. Colour must therefore not become part of the paint.
  EXPECT_EQ(quads[0].paint, quads[1].paint);
}

TEST_F(DrawingTest, EveryGreyComesOutAsItWentIn) {
  Model& model =
      *Add(R"({"position": [0, 1, 0], "Model": {"solids": [{"size": [9, 1, 9], "glow": true}]}})").Get<Model>();
  for (int grey = 0; grey < 256; grey += 5) {
    // The factor repeats the grey in all three channels: 5 becomes 0x050505. The solid glows, so
    // no light changes it.
    model.colour = Color::Hex(grey * 0x010101);
    Draw();
    EXPECT_NEAR(RgbAt({0, 1.5f, 0}) & 255, grey, 1);
  }
}

TEST_F(DrawingTest, APassRunsAMaterialsShaderWithItsNamedValues) {
  AddContent("Mix.glsl", R"(uniform vec4 extra; uniform sampler2D second;
                            vec4 Shade() { return texture(mainTexture, uv) + texture(second, uv).grba + extra; })");
  // A texture of format R8 is read as red alone. The shader's swizzle moves the second one's red
  // to green and `extra` fills blue, which gives 0x40, 0x80 and 0xFF.
  const uint8_t first[] = {0x40}, second[] = {0x80};
  Material material;
  material.shader = "Mix.glsl";
  material.values.Set("extra", {0, 0, 1, 0});
  material.textures.Set("second", std::make_shared<Texture>(1, 1, Texture::Format::R8, second));
  const Texture source(1, 1, Texture::Format::R8, first);
  RenderTarget target(4, 4);
  PerWorld<Graphics>().Pass(&source, target, material);
  // RgbAt reads from `picture`, so the target's pixels are put there in place of a drawn frame.
  picture = target.Read();
  EXPECT_EQ(RgbAt(3, 3), 0x4080FFu);

  material.shader = "Missing.glsl";
  for (int frame = 0; frame < 3; ++frame) PerWorld<Graphics>().Pass(&source, target, material);
  // Three failed passes give one complaint. Taking it here also keeps TearDown content.
  EXPECT_EQ(TakeComplaints().size(), 1u);
}

TEST(TextureTest, RefusesBytesThatDoNotFit) {
  const uint8_t four[4] = {};
  Texture texture(2, 2, Texture::Format::R8, four);
  // Two columns from column 1 on would end at 3, outside the width of 2.
  EXPECT_THROW(texture.Write(1, 0, 2, 2, four), std::invalid_argument);
  // The area fits, but it needs two bytes and gets four.
  EXPECT_THROW(texture.Write(0, 0, 2, 1, four), std::invalid_argument);
  EXPECT_THROW(Texture(texture.ToPng().substr(0, 50)), std::runtime_error);
}

// The eye may not notice a lost alpha or a shifted row, so the bytes are compared.
TEST(TextureTest, APngKeepsEveryPixelWithAndWithoutTransparency) {
  // Only the last pixel changes, so a single pixel that is not opaque must be enough to keep the
  // alpha. With 0 its colour must survive as well.
  for (const uint8_t alpha : {uint8_t{255}, uint8_t{254}, uint8_t{0}}) {
    const uint8_t bytes[] = {1,  2,  3,  255, 4,  5,  6,  255, 7,  8,  9,  255,
                             10, 11, 12, 255, 13, 14, 15, 255, 16, 17, 18, alpha};
    const std::string png = Texture(3, 2, Texture::Format::Rgba8, bytes).ToPng();
    // The lengths are compared too, so an opaque picture must also come back with four bytes per
    // pixel.
    EXPECT_TRUE(std::ranges::equal(Texture(png).Bytes(), bytes)) << int(alpha);
  }
}

}  // namespace
}  // namespace engine
