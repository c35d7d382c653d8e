#include "game/scriptframe/ui/UIWrapGroup.h"

#include "tests/support/engine/CanvasTest.h"

namespace game::scriptframe {
namespace {

using ui::Player;

// The group has three columns and three rows of items, 100 square, behind a view that shows two rows.
class UIWrapGroupTest : public ui::CanvasTest {
 protected:
  UIWrapGroupTest() {
    Show(R"({"name": "List", "use": "List", "Rectangle": {"width": 316, "height": 200}},
            {"name": "Extra", "use": "Button", "Rectangle": {"top": 0}})");
    Object& content = Find("Content");
    DestroyNow(content.Get<ui::StackLayout>());
    auto& grid = content.Add<ui::GridLayout>();
    grid.cellSize = {100, 100};
    grid.count = 3;
    for (int i = 0; i < 9; ++i) Build(ParseJson(R"({"name": "Item", "use": "Slot"})"), &content);
    UIClasses::Add<UIToggleButton>();
    Create();
  }

  ~UIWrapGroupTest() override { list.Delete(); }

  void Create() {
    list.__init(nullptr, &Find("Content"));
    list.OnCreate({UIClasses::Add<UIWrapComponent>()});
    list.SetOnRefresh([this](UIWrapComponent*, int index, bool check) {
      refreshed += fmt::format("{}{} ", index, check ? "*" : "");
    });
    list.SetOnClick([this](UIWrapComponent* item, UIToggleButton*, int index, bool check) {
      heard.push_back(fmt::format("{} {} {}", item ? "item" : "extra", index, check));
    });
  }

  std::string Fill(int length) {
    list.SetLength(length);
    list.ResetToBeginning();
    return std::exchange(refreshed, {});
  }

  std::string ScrollTo(Vec2 position) {
    The<ui::ScrollView>("List").SetContentPosition(position);
    RunFrames();
    return std::exchange(refreshed, {});
  }

  UIWrapGroup list;
  std::string refreshed;
};

TEST_F(UIWrapGroupTest, RowsWrapAroundWhileScrolling) {
  EXPECT_EQ(Fill(14), "0 1 2 3 4 5 6 7 8 ");
  EXPECT_EQ(The<ui::Rectangle>("Content").Size(), (Vec2{300, 500}));
  EXPECT_EQ(ScrollTo({0, 100}), "");
  EXPECT_EQ(ScrollTo({0, 101}), "9 10 11 ");
  EXPECT_EQ(ScrollTo({0, 300}), "12 13 ");
  EXPECT_EQ(Player::MiddleOf("13"), (Vec2{952, 490}));
  EXPECT_EQ(ScrollTo({0, 0}), "0 1 2 3 4 ");
  EXPECT_EQ(Find("Content").ChildCount(), 9);
}

TEST_F(UIWrapGroupTest, AJumpOfTheScrollbarLeavesNoGap) {
  Fill(1000);
  EXPECT_EQ(ScrollTo({0, 20050}), "603 604 605 606 607 608 600 601 602 ");
  EXPECT_EQ(ScrollTo({0, 33200}), "999 993 994 995 996 997 998 ");
  EXPECT_EQ(ScrollTo({0, 50}), "0 1 2 3 4 5 6 7 8 ");
}

TEST_F(UIWrapGroupTest, ColumnsWrapAroundInASidewaysList) {
  list.Delete();
  The<ui::ScrollView>("List").horizontal = true;
  Create();
  Fill(100);
  EXPECT_EQ(list.GetLocalPosition(4), (Vec3{150, -150, 0}));
  EXPECT_EQ(list.GetRealIndex({250, -50, 0}), 6);
  EXPECT_EQ(ScrollTo({-100, 0}), "9 10 11 ");
}

TEST_F(UIWrapGroupTest, AShortListHidesItsSpareItemsAndNeverWraps) {
  EXPECT_EQ(Fill(8), "0 1 2 3 4 5 6 7 ");
  EXPECT_FALSE(Find("Content").Child(8).IsActive());
  EXPECT_EQ(ScrollTo({0, 400}), "");
  EXPECT_EQ(Fill(0), "");
  EXPECT_FALSE(Find("Content").Child(0).IsActive());
  EXPECT_EQ(The<ui::Rectangle>("Content").Size(), (Vec2{100, 100}));
}

TEST_F(UIWrapGroupTest, TheSelectionBelongsToTheIndexNotToTheItem) {
  list.AddButtonGroup("UIToggleButton");
  Fill(100);
  Player::Click("1");
  EXPECT_EQ(TakeHeard(), Lines{"item 1 true"});
  EXPECT_EQ(ScrollTo({0, 200}), "9 10 11 ");
  EXPECT_TRUE(The<ui::Button>("10").interactable && !The<ui::Button>("10").selected);
  EXPECT_EQ(ScrollTo({0, 0}), "0 1* 2 ");
  EXPECT_TRUE(!The<ui::Button>("1").interactable && The<ui::Button>("1").selected);
  Player::Click("4");
  EXPECT_EQ(heard, (Lines{"item 1 false", "item 4 true"}));
}

TEST_F(UIWrapGroupTest, TheOriginalIsSelectedWhenItComesIntoView) {
  list.AddButtonGroup("UIToggleButton");
  list.AddButton("UIToggleButton", &Find("Extra"), -2);
  list.SetOriginal(-2);
  Fill(100);
  EXPECT_EQ(TakeHeard(), Lines{"extra -2 true"});

  list.SetOriginal(10);
  Fill(100);
  EXPECT_EQ(TakeHeard(), Lines{"extra -2 false"});
  EXPECT_EQ(ScrollTo({0, 200}), "9 10* 11 ");
  EXPECT_EQ(heard, Lines{"item 10 true"});
}

}  // namespace
}  // namespace game::scriptframe
