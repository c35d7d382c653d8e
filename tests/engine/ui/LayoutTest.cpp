#include "engine/core/Device.h"
#include "engine/ui/text/SmallPrint.h"
#include "tests/support/engine/CanvasTest.h"

namespace engine::ui {
namespace {

class LayoutTest : public CanvasTest {
 protected:
  // Place returns "left top width height", as on a drawing of the screen.
  std::string Place(std::string_view name) {
    const Area area = The<Rectangle>(name).ScreenArea();
    return fmt::format("{} {} {} {}", RoundToInt(area.min.x), RoundToInt(ScreenSize().y - area.max.y),
                       RoundToInt(area.Size().x), RoundToInt(area.Size().y));
  }
};

TEST_F(LayoutTest, SidesBecomeAnchors) {
  const std::pair<std::string, std::string> cases[] = {
      {"{}", "0 0 1920 1080"},
      {R"({"left": 10, "right": 30, "top": 20, "height": 50})", "10 20 1880 50"},
      {R"({"right": 32, "bottom": 32, "width": 100, "height": 40})", "1788 1008 100 40"},
      {R"({"width": 200, "height": 100, "x": 50, "y": 40})", "910 450 200 100"},
      {R"({"anchorMin": [0.25, 0], "anchorMax": [0.5, 1]})", "480 0 480 1080"},
  };
  for (const auto& [sides, place] : cases) {
    Show(R"({"name": "A", "Rectangle": )" + sides + "}");
    EXPECT_EQ(Place("A"), place) << sides;
    DestroyNow(&Find("A"));
  }
}

TEST_F(LayoutTest, TheReferenceStaysOnScreenAndGroupsKeepTheirCorners) {
  Show(R"({"name": "A", "Rectangle": {"right": 30, "top": 30, "width": 300, "height": 90}})");
  const std::tuple<int, int, std::string> screens[] = {
      {1280, 720, "1060 20 200 60"}, {2560, 1080, "2230 30 300 90"}, {960, 720, "795 15 150 45"}};
  for (const auto& [width, height, place] : screens) {
    Device::SetScreenSize(width, height);
    RunFrames();
    EXPECT_EQ(Place("A"), place) << width;
  }
}

TEST_F(LayoutTest, MovingTheObjectMovesTheRectangleAndCopiesKeepTheirAnchors) {
  Show(R"({"name": "A", "Rectangle": {"left": 0, "top": 0, "width": 100, "height": 100}},
          {"name": "Other", "Rectangle": {"left": 1000, "top": 500, "width": 400, "height": 400}})");
  Copy(Find("A"), &Find("Other"));
  EXPECT_EQ(Place("A(Clone)"), "1000 500 100 100");

  Find("A").SetPosition({200, 1000, 0});
  EXPECT_EQ(The<Rectangle>("A").AnchoredPosition(), (Vec2{200, -80}));
  RunFrames();
  EXPECT_EQ(Place("A"), "200 80 100 100");

  Find("A").SetParent(&Find("Other"), Keep::World);
  RunFrames();
  EXPECT_EQ(Place("A"), "200 80 100 100");
}

TEST_F(LayoutTest, ARowSharesItsRoomAndFollowsItsChildren) {
  Show(R"({"use": "Row", "spacing": 10, "padding": 5, "Rectangle": {"left": 0, "top": 0, "width": 430, "height": 60},
           "children": [{"name": "A", "Rectangle": {"width": 100, "height": 20}}, {"name": "B", "Rectangle": {"grow": 1}},
                        {"name": "C", "Rectangle": {"grow": 2}}, {"name": "D", "Rectangle": {"loose": true}}]})");
  EXPECT_EQ((Lines{Place("A"), Place("B"), Place("C"), Place("D")}),
            (Lines{"5 20 100 20", "115 5 100 50", "225 5 200 50", "0 0 430 60"}));
  Find("B").SetActive(false);
  Find("A").SetAsLastSibling();
  RunFrames();
  EXPECT_EQ((Lines{Place("C"), Place("A")}), (Lines{"5 5 310 50", "325 20 100 20"}));
}

TEST_F(LayoutTest, AWindowGrowsWithItsTextEvenWhileHidden) {
  Show(R"({"name": "Window", "use": "Window", "children": [{"name": "Words", "use": "Text", "text": "Short."},
                                                           {"name": "Ok", "use": "Button"}]})");
  const float before = The<Rectangle>("Frame_n").Size().y;
  Find("Window").SetLocalScale({});
  The<Text>("Words").SetText("He has paid for two nights. It is dark, and it is loud out there, and the gate sticks.");
  The<Rectangle>("Words").ForceLayout();
  EXPECT_EQ(The<Rectangle>("Frame_n").Size().y, before + 40);
  Find("Window").SetLocalScale(Vec3::One());
  EXPECT_EQ(The<Rectangle>("Words").ScreenArea().min.y, The<Rectangle>("Ok").ScreenArea().max.y + 24);
}

TEST_F(LayoutTest, ALineThatDoesNotFitIsWrittenSmallerBeforeItIsCut) {
  Show(R"({"name": "A", "Rectangle": {"width": 300, "height": 60},
           "Text": {"size": 48, "smallest": 32, "maxLines": 1}})");
  const auto heightOf = [this](const char* words) {
    The<Text>("A").SetText(words);
    EXPECT_LE(The<Text>("A").InkArea().Size().x, 300) << words;
    return The<Text>("A").IsCut() ? 0 : The<Text>("A").InkArea().Size().y;
  };
  EXPECT_EQ(heightOf("Suitcase"), 60);
  EXPECT_LT(heightOf("Bathroom cabinet"), 60);
  EXPECT_GT(heightOf("Bathroom cabinet"), 40);
  EXPECT_EQ(heightOf("Skip for small electricals"), 0);
}

TEST_F(LayoutTest, SmallPrintGrowsOnAPhoneWhereItIsNotCut) {
  Show(R"({"name": "A", "Rectangle": {"width": 200, "height": 60}, "Text": {"size": 24, "maxLines": 1}})");
  PerWorld<SmallPrint>().size = 28;
  const auto heightOf = [this](const char* words) {
    The<Text>("A").SetText(words);
    return The<Text>("A").IsCut() ? 0 : The<Text>("A").InkArea().Size().y;
  };
  EXPECT_EQ(heightOf("Healthy"), 40);
  EXPECT_EQ(heightOf("2 of 2 left today"), 32);
}

TEST_F(LayoutTest, SmallPrintDoesNotBreakWords) {
  Show(R"({"name": "A", "Rectangle": {"width": 136, "height": 90}, "Text": {"size": 24, "bold": true}})");
  PerWorld<SmallPrint>().size = 28;
  const auto heightOf = [this](const char* words) {
    The<Text>("A").SetText(words);
    return The<Text>("A").InkArea().Size().y;
  };
  EXPECT_EQ(heightOf("Completed"), 32);
  EXPECT_EQ(heightOf("Nearly done"), 80);
  EXPECT_EQ(heightOf("已经完成领取"), 80) << "Chinese breaks anywhere";
}

TEST_F(LayoutTest, AGridWrapsAtItsWidthAndFitsItsHeight) {
  Show(
      R"({"name": "Grid", "use": "Grid", "cell": [50, 40], "spacing": 10, "Rectangle": {"left": 0, "top": 0, "width": 170}})");
  for (const char* name : {"A", "B", "C", "D"}) Rectangle::Of(Find("Grid").AddChild(name));
  RunFrames();
  EXPECT_EQ((Lines{Place("Grid"), Place("C"), Place("D")}), (Lines{"0 0 170 90", "120 0 50 40", "0 50 50 40"}));
}

TEST_F(LayoutTest, LowerEdgesAreInsideAndUpperOnesOutside) {
  Show(R"({"name": "A", "Rectangle": {"left": 10, "bottom": 10, "width": 10, "height": 10}})");
  EXPECT_TRUE(The<Rectangle>("A").ContainsScreenPoint({10, 10}));
  EXPECT_FALSE(The<Rectangle>("A").ContainsScreenPoint({20, 15}));
  EXPECT_FALSE(The<Rectangle>("A").ContainsScreenPoint({15, 20}));
}

}  // namespace
}  // namespace engine::ui
