// Playing without a mouse: Tab and the arrows take a frame from button to button.
#include "game/framework/ui/kit/Focus.h"

#include "game/framework/ui/kit/Kit.h"
#include "tests/support/PlainWindowsTest.h"

namespace game {
namespace {

using ui::Player;

class FocusTest : public PlainWindowsTest {
 protected:
  FocusTest() {
    MakePlain(WindowID::Shop);
    UIWindows::ReadyWindow(WindowID::MsgTip);
    UIWindows::OpenWindow(WindowID::Shop);
    Object& body = *Loaded(WindowID::Shop)->Owner().FindBelow("Body_n");
    Object& list =
        Build(json::object{{"use", "List"}, {"content", "Goods"}, {"Rectangle", json::object{{"height", 300}}}}, &body);
    for (int i = 1; i <= 6; ++i) Add("Buy" + std::to_string(i), *list.FindBelow("Goods"));
    Add("Leave", body);
    Player::MoveTo({5, 5});
    RunFrames(2);
  }

  void Add(const std::string& name, Object& parent) {
    Object& button = Build(json::object{{"name", name}, {"use", "Button"}, {"text", name}}, &parent);
    button.Get<ui::Button>()->clicked.Add([this, name] { pressed_ += name + " "; });
  }

  static std::string After(std::initializer_list<Key> keys) {
    for (const Key key : keys) Player::Press(key);
    const Object* focus = kit::Focus();
    return focus ? focus->name : "none";
  }

  std::string Pressed() { return std::exchange(pressed_, ""); }

 private:
  std::string pressed_;
};

TEST_F(FocusTest, TabAndTheArrowsReachWhateverTheMouseDoes) {
  EXPECT_EQ(After({Key::DownArrow}), "none");
  EXPECT_EQ(After({Key::Tab}), "Buy1");
  EXPECT_EQ(After({Key::Tab, Key::DownArrow, Key::Return}), "Buy3");
  EXPECT_EQ(Pressed(), "Buy3 ");
  EXPECT_EQ(After({Key::DownArrow, Key::DownArrow, Key::DownArrow}), "Buy6");
  EXPECT_EQ(ui::WidgetSearch::ObstacleTo(*ui::WidgetSearch::Find("Buy6")), "") << "it has been scrolled into view";
  EXPECT_EQ(After({Key::DownArrow, Key::Space}), "Leave");
  EXPECT_EQ(Pressed(), "Leave ");
  EXPECT_EQ(After({Key::Tab}), "CloseBtn") << "which Escape presses, so it is the last";
  EXPECT_EQ(After({Key::Tab}), "Buy1");
}

// The layout of the board of matches: places to the left, and tall cards that end just above the row of buttons.
TEST_F(FocusTest, ToTheSidesTheSameRowComesFirstAndUpAndDownWhatIsInNoOtherList) {
  Object& board = Build(json::object{{"Rectangle", json::object{{"height", 200}}}},
                        Loaded(WindowID::Shop)->Owner().FindBelow("Body_n"));
  const auto put = [&](const char* name, int left, int top, int height) {
    const json::object box{{"left", left}, {"top", top}, {"width", 150}, {"height", height}};
    Build(json::object{{"name", name}, {"use", "Button"}, {"Rectangle", box}}, &board)
        .Get<ui::Button>()
        ->clicked.Add([] {});
  };
  put("Card", 170, 0, 120);
  put("Compare", 0, 130, 60);
  put("SetOut", 500, 130, 60);
  RunFrames(2);
  while (After({Key::Tab}) != "Compare") continue;
  EXPECT_EQ(After({Key::RightArrow}), "SetOut");
  EXPECT_EQ(After({Key::LeftArrow}), "Compare");

  kit::Node(ui::WidgetSearch::Find("Compare")).Enable(false);
  const json::object column{{"left", 0}, {"width", 150}, {"height", 200}};
  Object& list = Build(json::object{{"use", "List"}, {"content", "Places"}, {"Rectangle", column}}, &board);
  for (const char* place : {"Park", "Cave", "Station"}) Add(place, *list.FindBelow("Places"));
  RunFrames(2);
  while (After({Key::Tab}) != "Card") continue;
  EXPECT_EQ(After({Key::DownArrow}), "SetOut");
}

// The layout of a store that has few goods of one kind, below its tabs.
TEST_F(FocusTest, TheDownArrowLeadsThroughAListThatStandsALittleAside) {
  Object& store = Build(json::object{{"Rectangle", json::object{{"height", 300}}}},
                        Loaded(WindowID::Shop)->Owner().FindBelow("Body_n"));
  const auto box = [](int left, int top, int height) {
    return json::object{{"left", left}, {"top", top}, {"width", 150}, {"height", height}};
  };
  for (const auto& [name, top] : {std::pair("Kind", 0), {"Sell", 240}}) {
    Build(json::object{{"name", name}, {"use", "Button"}, {"Rectangle", box(170, top, 60)}}, &store)
        .Get<ui::Button>()
        ->clicked.Add([] {});
  }
  Object& list = Build(json::object{{"use", "List"}, {"content", "Ware"}, {"Rectangle", box(0, 65, 170)}}, &store);
  Add("Tin", *list.FindBelow("Ware"));
  RunFrames(2);
  while (After({Key::Tab}) != "Kind") continue;
  EXPECT_EQ(After({Key::DownArrow}), "Tin");
  EXPECT_EQ(After({Key::DownArrow}), "Sell");
}

// The layout of a shop's shelves: a single grid, which is higher than what is in view of its list.
TEST_F(FocusTest, TheArrowsScrollThroughAGridInAList) {
  Object& goods = *ui::WidgetSearch::Find("Goods");
  const json::object cells{{"name", "Shelves"}, {"use", "Grid"}, {"cell", json::array{200, 100}}, {"columns", 2}};
  Object& shelves = Build(cells, &goods);
  for (int i = 1; i <= 12; ++i) Add("Ware" + std::to_string(i), shelves);
  RunFrames(2);
  while (After({Key::Tab}) != "Ware1") continue;
  for (const char* next : {"Ware3", "Ware5", "Ware7", "Ware9", "Ware11"}) {
    EXPECT_EQ(After({Key::DownArrow}), next);
    const Object& ware = *ui::WidgetSearch::Find(next);
    const ui::Area area = ware.Get<ui::Rectangle>()->ScreenArea();
    EXPECT_EQ(ui::WidgetSearch::Unclipped(ware, area).Size(), area.Size()) << "it has been scrolled into view";
  }
}

// The layout of the workshops, where plus and minus stand in a row that can be chosen.
TEST_F(FocusTest, TheRightArrowLeadsToTheButtonsWithinARow) {
  for (const char* row : {"Buy1", "Buy2"}) {
    int left = 600;
    for (const char* part : {"Less", "More"}) {
      const json::object box{{"left", left += 50}, {"width", 40}, {"height", 60}};
      Build(json::object{{"name", row + std::string(part)}, {"use", "Button"}, {"Rectangle", box}},
            ui::WidgetSearch::Find(row))
          .Get<ui::Button>()
          ->clicked.Add([] {});
    }
  }
  kit::Node(ui::WidgetSearch::Find("Buy1Less")).Enable(false);
  EXPECT_EQ(After({Key::Tab, Key::RightArrow}), "Buy1More") << "there is nothing to take away yet";
  EXPECT_EQ(After({Key::DownArrow}), "Buy2More");
  EXPECT_EQ(After({Key::LeftArrow}), "Buy2Less");
  EXPECT_EQ(After({Key::LeftArrow}), "Buy2");
  EXPECT_EQ(After({Key::DownArrow}), "Buy3");
}

TEST_F(FocusTest, TheFocusIsNotLostWhenTheListChanges) {
  After({Key::Tab, Key::DownArrow});
  kit::Node(ui::WidgetSearch::Find("Buy2")).Enable(false);
  EXPECT_EQ(After({Key::Return}), "Buy2") << "the last one has been bought";
  EXPECT_EQ(Pressed(), "");
  EXPECT_EQ(After({Key::Tab}), "Buy3");
  DestroyNow(ui::WidgetSearch::Find("Buy3"));
  RunFrames(2);
  EXPECT_EQ(After({}), "Buy4") << "which has moved up to its place";
}

TEST_F(FocusTest, AQuestionTakesTheFocusAndGivesItBack) {
  After({Key::Tab, Key::DownArrow});
  int answers = 0;
  for (int times = 1; times <= 2; ++times) {
    kit::AskToCommit("Spend it?", [&] { ++answers; });
    RunFrames(2);
    After({Key::Return});
    EXPECT_TRUE(Player::Sees("Press Enter again"));
    RunSeconds(0.4);
    EXPECT_EQ(After({Key::Return}), "Buy2");
    EXPECT_EQ(answers, times);
  }
  UIWindows::CloseWindow(WindowID::Shop);
  RunFrames(2);
  EXPECT_EQ(After({}), "none") << "at home the keys are for walking until the player presses Tab";
}

TEST_F(FocusTest, EnterOnceTooOftenAfterASurprisePressesNothing) {
  UIWindows::CloseWindow(WindowID::Shop);
  Object& gift = Build(json::object{{"name", "Gift"}, {"use", "Button"}}, world.FindByName("Canvas"));
  gift.Get<ui::Button>()->clicked.Add(
      [] { FAIL() << "Enter must not press what had the focus before the window came up"; });
  RunFrames(2);
  EXPECT_EQ(After({Key::Tab}), "Gift");
  UIWindows::OpenWindow(WindowID::Shop);
  RunSeconds(1);
  UIWindows::CloseWindow(WindowID::Shop);
  RunFrames(2);
  EXPECT_EQ(After({Key::Return}), "none");
  EXPECT_EQ(After({Key::Tab}), "Gift") << "where the player has left it";
}

TEST_F(FocusTest, EnterOpensAFieldAndTabLeavesIt) {
  Build(json::object{{"name", "Name"}, {"use", "Input"}}, Loaded(WindowID::Shop)->Owner().FindBelow("Body_n"));
  RunFrames(2);
  EXPECT_EQ(After({Key::Tab, Key::UpArrow, Key::DownArrow}), "Buy1");
  while (After({Key::Tab}) != "Name") continue;
  for (const char* typed : {"A", "da"}) {
    After({Key::Return});
    Player::Type(typed);
    After({Key::Return});
  }
  EXPECT_EQ(Player::Read("Name"), "Ada");
  EXPECT_EQ(After({Key::Tab, Key::Tab, Key::Return}), "Buy1") << "past the cross";
  EXPECT_EQ(Pressed(), "Buy1 ");
}

TEST_F(FocusTest, TypingANumberReturnsTheFocusToTheAmberButton) {
  Build(json::object{{"name", "Take"}, {"use", "MainButton"}}, Loaded(WindowID::Shop)->Owner().FindBelow("Body_n"));
  RunFrames(2);
  EXPECT_EQ(After({Key::Tab}), "Take");
  EXPECT_EQ(After({Key::UpArrow}), "Leave");
  EXPECT_EQ(After({Key::Alpha3}), "Take");
}

TEST_F(FocusTest, TheMouseHidesTheFocus) {
  After({Key::Tab});
  Player::MoveTo({50, 50});
  EXPECT_EQ(After({Key::Return}), "none");
  EXPECT_EQ(Pressed(), "");
}

}  // namespace
}  // namespace game
