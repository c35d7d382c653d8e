/*
 * Builds canvases from JSON, runs frames and checks the draw list that the drawer makes of them,
 * without looking at pixels. Most tests go through PaintFrames, which steps the world and paints,
 * and then count quads or batches or read the vertices, four to a quad. Fades advance with the
 * frames, so the number of frames painted between two steps is part of what a test says. The last
 * tests fill the glyph atlas and check that no quad goes missing.
 */
#include "engine/assets/Resources.h"
#include "engine/core/Clock.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/draw/CanvasDrawer.h"
#include "tests/support/engine/CanvasTest.h"

#include <set>

namespace engine::ui {
namespace {

class CanvasDrawerTest : public CanvasTest {
 protected:
  // Paints after every frame and not just after the last: PaintFrames(3) calls itself twice with a
  // count of 1 and then does the third frame itself.
  const DrawList& PaintFrames(int count = 1) {
    for (; count > 1; --count) PaintFrames();
    RunFrames();
    return PerWorld<Canvases>().Drawer().Paint(ScreenSize());
  }

  // The alpha, 0 to 255, of the first vertex painted; at throws if nothing was painted.
  int FirstAlpha(int frames) { return PaintFrames(frames).vertices.at(0).fill[3]; }
};

TEST_F(CanvasDrawerTest, EveryPartOfTheThemeBuildsAndPaints) {
  // These parts of the theme carry components of the game; the window sweep shows them.
  const std::set<std::string> notPlainParts{"Colors",  "Styles",   "CostRow", "HeroCard",
                                            "HeroRow", "ItemSlot", "Stepper"};
  for (const std::string& path : Resources::Names("Theme", ".json")) {
    // Compares the part after the slash. Without a slash, find gives npos, and npos + 1 wraps to
    // 0, which leaves the whole name.
    if (notPlainParts.contains(path.substr(path.find('/') + 1))) continue;
    Show(R"({"use": ")" + path + R"("})");
  }
  EXPECT_GT(PaintFrames(2).Quads(), 0u);
}

TEST_F(CanvasDrawerTest, TextIconsAndControlsShareOneBatch) {
  Show(R"({"use": "Column", "Rectangle": {"width": 400}, "children": [
            {"use": "ListRow", "icon": "gas", "text": "Gas"}, {"use": "Slider"}, {"use": "MainButton", "text": "Save"}]})");
  EXPECT_EQ(PaintFrames().batches.size(), 1u);
}

TEST_F(CanvasDrawerTest, AWindowFadesInAndLingersAfterItsDestruction) {
  Show(R"({"name": "Window", "Image": {}, "Entrance": {}})");
  EXPECT_LT(FirstAlpha(1), 128);
  EXPECT_EQ(FirstAlpha(12), 255);
  // The object is gone at once, yet its image must still be painted and fade: partly clear after 4
  // frames, gone after 10.
  DestroyNow(&Find("Window"));
  const int leaving = FirstAlpha(4);
  EXPECT_TRUE(leaving > 0 && leaving < 255) << leaving;
  EXPECT_EQ(PaintFrames(6).Quads(), 0u);
}

TEST_F(CanvasDrawerTest, AWindowFadesOutWhereItStood) {
  for (const auto& [name, colour] : {std::pair{"Red", "#FF0000"}, {"Green", "#00FF00"}, {"Blue", "#0000FF"}})
    Show(fmt::format(R"({{"name": "{}", "Image": {{"color": "{}"}}, "Entrance": {{}}}})", name, colour));
  const auto seen = [this] {
    std::string fromBelow;
    const std::vector<Vertex>& vertices = PaintFrames(2).vertices;
    // One vertex of each quad is enough, as each window is one quad of a single colour.
    for (size_t i = 0; i < vertices.size(); i += 4) {
      const Rgba8& fill = vertices[i].fill;
      // The index of the strongest of the first three channels picks the letter: (0, 255, 0) has
      // it at 1, which gives G. Alpha is left out, so a fading window keeps its letter.
      fromBelow += "RGB"[std::max_element(fill.begin(), fill.begin() + 3) - fill.begin()];
    }
    return fromBelow;
  };
  // Hides a window by scaling it to nothing; the object stays active.
  const auto show = [this](const char* name, bool shown) { Find(name).SetLocalScale(shown ? Vec3::One() : Vec3{}); };
  show("Blue", false);
  // Lets the entrances and the leaving of Blue finish, so that only Red and Green stand here.
  PaintFrames(20);
  show("Red", false);
  show("Blue", true);  // comes up while the lowest one goes
  EXPECT_EQ(seen(), "RGB");
  show("Blue", false);
  EXPECT_EQ(seen(), "RGB");
  show("Green", false);
  // Red has been leaving for six frames by now, two for each call of seen, and still holds its
  // place at the bottom.
  EXPECT_EQ(seen(), "RGB");
  PaintFrames(20);
  EXPECT_EQ(seen(), "");
}

TEST_F(CanvasDrawerTest, FadesMultiplyAndRunWhileTheGameStands) {
  Show(R"({"Group": {"alpha": 0.5}, "children": [{"name": "A", "Image": {}}]})");
  Clock::SetTimeScale(0);
  The<Image>("A").CrossFadeAlpha(0, 1);
  // Half of the one-second fade has run after 30 frames: 255 * 0.5 for the group * 0.5 for the
  // fade = 63.75. The stopped game clock must not hold it up.
  EXPECT_NEAR(FirstAlpha(30), 64, 1);
}

TEST_F(CanvasDrawerTest, FillsCoverTheirShare) {
  Show(R"({"name": "A", "Image": {}, "Rectangle": {"width": 100, "height": 100}})");
  // The whole square is 10,000. A fill of 7 counts as 1 and one that is not a number as 0. At 5/8
  // and 2/8 of a turn, a sector of a square has exactly that share of its area.
  const std::tuple<FillWay, float, float> fills[] = {{FillWay::Right, 0.3f, 3000},
                                                     {FillWay::Down, 7, 10000},
                                                     {FillWay::Clockwise, 0.625f, 6250},
                                                     {FillWay::Anticlockwise, 0.25f, 2500},
                                                     {FillWay::Up, std::nanf(""), 0}};
  for (const auto& [way, fill, expected] : fills) {
    The<Image>("A").fillWay = way;
    The<Image>("A").SetFill(fill);
    const std::vector<Vertex>& v = PaintFrames().vertices;
    float area = 0;
    for (size_t i = 0; i < v.size(); i += 4) {
      // The area of a quad is half the cross product of its diagonals, which also holds when two
      // corners coincide and leave a triangle.
      area +=
          std::abs(Mapping{v[i + 2].position - v[i].position, v[i + 3].position - v[i + 1].position}.Determinant()) / 2;
    }
    EXPECT_NEAR(area, expected, 1) << EnumName(way);
  }
}

TEST_F(CanvasDrawerTest, AFullAtlasStartsAnewWithoutLosingAGlyph) {
  Show(R"({"name": "A", "use": "Text", "text": "客人黄昏到达"})");
  // Each of the 56 sizes brings six new large glyphs, 336 in all; a frame in which the atlas
  // starts anew must still show all six.
  for (int size = 200; size < 256; ++size) {
    The<Text>("A").SetFontSize(static_cast<float>(size));
    ASSERT_EQ(PaintFrames().Quads(), 6u) << size;
  }
}

TEST_F(CanvasDrawerTest, LettersOfAllSizesStayInTheAtlas) {
  for (int size = 20; size < 250; size += 7)
    Show(fmt::format(R"({{"use": "Text", "text": "Motel", "size": {}}})", size));
  // 33 texts of different sizes are on screen together. If they did not fit, the atlas would have
  // to start anew and the texture would change.
  const auto before = PaintFrames(2).batches.at(0).texture;
  EXPECT_EQ(PaintFrames().batches.at(0).texture, before);
}

TEST_F(CanvasDrawerTest, TheAtlasGrowsForAFrameThatFillsItAndCutsNoFadeShort) {
  constexpr int kLetters = 90;
  Show(R"({"name": "Window", "Image": {}, "Entrance": {}}, {"name": "Page", "Rectangle": {}})");
  // Hidden for now, so that the letters reach the atlas only when Page comes up below.
  Find("Page").SetActive(false);
  for (int i = 0; i < kLetters; ++i)
    Build(json::object{{"use", "Text"}, {"text", EncodeUtf8(std::u32string(1, U'\u4e00' + i))}, {"size", 250}},
          &Find("Page"));
  PaintFrames(12);
  DestroyNow(&Find("Window"));
  Find("Page").SetActive(true);
  // 90 letters and the one quad of Window, which is still fading out while the atlas grows.
  EXPECT_EQ(PaintFrames(2).Quads(), size_t(kLetters + 1));
}

}  // namespace
}  // namespace engine::ui
