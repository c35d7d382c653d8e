// Small canvases drawn for real, without a screen, and judged by their pixels.
#include "engine/core/Device.h"
#include "engine/platform/OffscreenContext.h"
#include "engine/render/Graphics.h"
#include "engine/render/Material.h"
#include "tests/support/engine/CanvasTest.h"

namespace engine::ui {
namespace {

// OffscreenContext is the first base, so it is set up before CanvasTest and torn down after it.
class CanvasPassTest : private OffscreenContext, public CanvasTest {
 protected:
  static constexpr int kSide = 100;

  // Screen and reference size are equal, so one unit of the canvas is one pixel and the tests can
  // count in pixels.
  CanvasPassTest() {
    Device::SetScreenSize(kSide, kSide);
    screen.Get<CanvasScaler>()->SetReference({kSide, kSide});
  }

  // Draws a new frame on each call and returns one pixel as 0xRRGGBB, without its alpha. Rows
  // count from the top: (50, 5) is pixel 5 * 100 + 50 = 550. The picture is held in a variable
  // because the pointer reaches into its bytes.
  uint32_t RgbAt(int x, int fromTop) {
    const auto picture = PerWorld<Graphics>().DrawFrame().Read();
    const uint8_t* pixel = &picture->Bytes()[(fromTop * kSide + x) * 4];
    return pixel[0] << 16 | pixel[1] << 8 | pixel[2];
  }
};

TEST_F(CanvasPassTest, APlateHasRoundCornersAnEdgeAndALip) {
  Show(R"({"Image": {}}, {"use": "Button", "Button": {"selected": true}, "Rectangle": {"top": 0, "width": 100}})");
  EXPECT_EQ(RgbAt(1, 1), 0xFFFFFFu);
  EXPECT_EQ(RgbAt(3, 36), 0xFFC566u);
  // Row 77 is the last one of the lip; row 78 already shows the white image behind.
  EXPECT_EQ(RgbAt(50, 77), 0x131A22u);
  EXPECT_EQ(RgbAt(50, 78), 0xFFFFFFu);
}

TEST_F(CanvasPassTest, MasksIntersectAndACanvasWithItsOwnOrderEscapesThem) {
  Show(R"({"Mask": {}, "Rectangle": {"left": 0, "width": 50}, "children": [
            {"Mask": {}, "Rectangle": {"left": 0, "top": 0, "width": 100, "height": 50}, "children": [
              {"name": "Red", "Image": {"color": "#FF0000"}, "Canvas": {}, "Rectangle": {"width": 300, "height": 300}}]}]})");
  // The outer mask leaves columns 0 to 49 and the inner one rows 0 to 49, so this is the last
  // pixel inside both.
  EXPECT_EQ(RgbAt(49, 49), 0xFF0000u);
  EXPECT_NE(RgbAt(50, 49), 0xFF0000u);
  EXPECT_NE(RgbAt(49, 50), 0xFF0000u);
  The<Canvas>("Red").overrideSorting = true;
  EXPECT_EQ(RgbAt(90, 90), 0xFF0000u);
}

TEST_F(CanvasPassTest, ASlicedSpriteKeepsItsBorder) {
  AddContent("Icons/framed.svg", R"(<svg viewBox="0 0 30 30"><rect width="30" height="30" fill="#0000FF"/>
                                    <rect x="4" y="8" width="22" height="18" fill="#00FF00"/></svg>)");
  Show(R"({"Image": {"sprite": "framed", "border": 10}})");
  // The border keeps its size instead of stretching with the image: 8 blue rows on top, so row 8
  // is the first green one, and 4 blue columns at the right, so column 95 is the last green one.
  EXPECT_EQ(RgbAt(50, 7), 0x0000FFu);
  EXPECT_EQ(RgbAt(50, 8), 0x00FF00u);
  EXPECT_EQ(RgbAt(95, 50), 0x00FF00u);
}

TEST_F(CanvasPassTest, ALargePictureTakesMemoryOnlyWhileItIsShown) {
  const std::vector<uint8_t> white(600 * 600, 0xFF);
  AddContent("Pictures/Valley.png", Texture(600, 600, Texture::Format::R8, white).ToPng());
  Show(R"({"name": "View", "Image": {"sprite": "Pictures/Valley", "color": "#0000FF"}})");
  // A weak pointer, so that the test itself does not keep the texture alive.
  const std::weak_ptr<const Texture> memory = The<Image>("View").GetSprite()->texture;
  // Draws only once in 300 frames, 1,500 frames in all, and the picture must stay in memory
  // throughout.
  for (int times = 0; times < 5; ++times) {
    RunFrames(300);
    ASSERT_EQ(RgbAt(50, 50), 0x0000FFu);
  }
  EXPECT_FALSE(memory.expired());
  Find("View").SetActive(false);
  for (int times = 0; times < 2; ++times) EXPECT_EQ(RgbAt(50, 50), 0x000000u);  // the last two drawings are kept
  RunFrames(1200);
  EXPECT_TRUE(memory.expired());
  Find("View").SetActive(true);
  // The texture was released, so the picture has to be loaded again to show up.
  EXPECT_EQ(RgbAt(50, 50), 0x0000FFu);
}

TEST_F(CanvasPassTest, ARawImageShowsWhatItsMaterialMakes) {
  AddContent("Add.glsl", "uniform vec4 extra; vec4 Shade() { return texture(mainTexture, uv) + extra; }");
  Show(R"({"name": "Map", "RawImage": {}}, {"Image": {}, "Rectangle": {"left": 0, "width": 10}})");
  RawImage& map = The<RawImage>("Map");
  // The first row of the data is the lower one: black below, red above.
  const uint8_t lowerThenUpper[] = {0, 0, 0, 255, 255, 0, 0, 255};
  map.texture = std::make_shared<Texture>(1, 2, Texture::Format::Rgba8, lowerThenUpper);
  EXPECT_EQ(RgbAt(50, 5), 0xFF0000u);
  map.material = std::make_shared<Material>();
  map.material->shader = "Add.glsl";
  map.material->values.Set("extra", {0, 0, 1, 0});
  EXPECT_EQ(RgbAt(50, 5), 0xFF00FFu);
  // The image drawn after the map has no material and must not take on its shader or its extra
  // blue.
  EXPECT_EQ(RgbAt(5, 5), 0xFFFFFFu);
}

}  // namespace
}  // namespace engine::ui
