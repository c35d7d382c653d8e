/*
 * Plays a user with mouse and keyboard against controls built from JSON. Hear turns each signal
 * into a line of text in heard, and the tests compare those lines, so they check the order and
 * number of reports as well as their values. TakeHeard is used where a later step should start
 * with an empty list; where heard is read directly, the lines stay. Positions are in screen units
 * with y growing upward, and the middle of the screen is (960, 540).
 */
#include "engine/input/InputMethod.h"
#include "tests/support/engine/CanvasTest.h"

namespace engine::ui {
namespace {

class ControlsTest : public CanvasTest {
 protected:
  template <class... A>
  void Hear(Signal<A...>& signal, std::string name) {
    // Adds each value to the name after a space: "price" with 13 becomes "price 13", and a signal
    // without values gives the name alone.
    signal.Add([this, name](A... values) { heard.push_back((name + ... + fmt::format(" {}", values))); });
  }

  // The list shows 300 units, from y 390 to 690, and each row takes 100. Ten rows are 1,000 high,
  // so the list scrolls from 0 to 700.
  void ShowList(int rows) {
    Show(R"({"name": "List", "use": "List", "spacing": 0, "Rectangle": {"width": 400, "height": 300}})");
    for (int i = 0; i < rows; ++i) {
      Object& row = Build(ParseJson(R"({"use": "Button", "Rectangle": {"height": 100}})"), &Find("Content"));
      row.name = std::to_string(i);
      Hear(row.Get<Button>()->clicked, row.name);
    }
    // The rows get their places only when a frame runs.
    RunFrames();
  }

  float Scrolled() { return The<ScrollView>("List").ContentPosition().y; }
};

TEST_F(ControlsTest, AButtonClicksOnReleaseOverItself) {
  Show(R"({"name": "Panel", "Group": {}, "children": [{"name": "Ok", "use": "Button", "Rectangle": {"width": 200}}]})");
  Button& ok = The<Button>("Ok");
  Hear(ok.clicked, "first");
  Hear(ok.clicked, "second");
  Player::MoveTo(Player::MiddleOf("Ok"));
  EXPECT_EQ(ok.State(), ControlState::Hover);
  Player::Hold(Key::Mouse0, true);
  // However long the button is held, the click comes only with the release.
  RunSeconds(3);
  EXPECT_EQ(ok.State(), ControlState::Pressed);
  EXPECT_EQ(heard, Lines{});
  Player::Hold(Key::Mouse0, false);
  EXPECT_EQ(TakeHeard(), (Lines{"first", "second"}));

  Player::Press(Key::Mouse1);
  // Pressed over the button but released in the corner of the screen, so this is no click.
  Player::Drag(Player::MiddleOf("Ok"), {5, 5});
  The<Group>("Panel").interactable = false;
  Player::ClickAt(Player::MiddleOf("Ok"));
  EXPECT_EQ(ok.State(), ControlState::Disabled);
  EXPECT_EQ(heard, Lines{});
}

TEST_F(ControlsTest, InAGroupTheOldToggleReportsFirstAndTheNewIsAlreadyOn) {
  Show(R"({"use": "Tabs", "children": [{"name": "A", "use": "Tab", "on": true}, {"name": "B", "use": "Tab"}]})");
  // Runs when A reports that it is off; by then B must already be on.
  The<Toggle>("A").changed.Add([this](bool) { EXPECT_TRUE(The<Toggle>("B").IsOn()); });
  for (const char* name : {"A", "B"}) Hear(The<Toggle>(name).changed, name);
  Player::Click("B");
  EXPECT_EQ(TakeHeard(), (Lines{"A false", "B true"}));

  // In a group the toggle that is on cannot be clicked off, and setting it on again reports
  // nothing.
  Player::Click("B");
  The<Toggle>("B").SetOn(true);
  EXPECT_TRUE(The<Toggle>("B").IsOn());
  EXPECT_EQ(heard, Lines{});
}

TEST_F(ControlsTest, ASliderReportsRealChangesWithinItsLimits) {
  Show(R"({"name": "Price", "use": "Slider", "min": 10, "max": 20, "value": 10, "Slider": {"wholeNumbers": true},
           "Rectangle": {"left": 0, "width": 1048}})");
  Slider& price = The<Slider>("Price");
  Hear(price.changed, "price");
  // The track is 1,000 wide between margins of 24, so one step is 100 units. 310 units stand for
  // 13.1, which rounds to 13 and puts the knob at 300.
  Player::ClickAt({24 + 310, 540});
  EXPECT_NEAR(Player::MiddleOf("Knob_n").x, 24 + 300, 0.01f);
  Player::Press(Key::RightArrow);
  // After 14 from the arrow key, 14.2 rounds to 14 and is no change, 99 is cut to 20, 50 is cut to
  // the same 20, and a value that is no number becomes the minimum of 10.
  for (const float value : {14.2f, 99.f, 50.f, std::nanf("")}) price.SetValue(value);
  price.SetNormalizedValue(0.5f);
  EXPECT_EQ(heard, (Lines{"price 13", "price 14", "price 20", "price 10", "price 15"}));
  EXPECT_EQ(The<Image>("Bar_n").Fill(), 0.5f);
}

TEST_F(ControlsTest, ADropdownOpensAboveEverythingAndStaysOnScreen) {
  Show(
      R"({"name": "Who", "use": "Dropdown", "options": ["Anyone", "Regulars"], "Rectangle": {"bottom": 0, "width": 400}},
          {"name": "Cover", "use": "Button", "Rectangle": {"top": 0, "bottom": 72}})");
  Hear(The<Dropdown>("Who").changed, "who");
  Hear(The<Button>("Cover").clicked, "cover");
  Player::Click("Who");
  // The options open over Cover, which comes later in the canvas, and the click must reach the
  // option and not the button beneath.
  Player::Click("Regulars");
  EXPECT_EQ(Player::Read("Who"), "Regulars");
  Player::Click("Who");
  // A click outside closes the options and goes no further: Cover lies here but is not heard.
  Player::ClickAt({100, 900});
  EXPECT_FALSE(The<Dropdown>("Who").IsOpen());
  for (const bool opens : {true, false}) {
    opens ? Player::Click("Who") : Player::Press(Key::Escape);
    EXPECT_EQ(The<Dropdown>("Who").IsOpen(), opens);
  }
  Player::Press(Key::Return);
  EXPECT_FALSE(The<Dropdown>("Who").IsOpen()) << "it has the keys only while it is open";
  EXPECT_EQ(heard, Lines{"who 1"});
}

TEST_F(ControlsTest, DraggingARowScrollsTheListAndIsNoClick) {
  ShowList(10);
  Player::Drag({960, 440}, {960, 640});
  // At least 200, the length of the drag, because the list may run on after the release.
  EXPECT_GE(Scrolled(), 200);
  The<ScrollView>("List").StopMovement();
  const float stopped = Scrolled();
  RunSeconds(1);
  EXPECT_EQ(Scrolled(), stopped);
  EXPECT_EQ(heard, Lines{});

  The<ScrollView>("List").Reveal(The<Rectangle>("9"));
  // Row 9 ends at 1,000 and the view is 300 high, so the list has to scroll to 700 to show it.
  EXPECT_NEAR(Scrolled(), 700, 0.01f);
  Player::Click("9");
  EXPECT_EQ(heard, Lines{"9"});
}

TEST_F(ControlsTest, TouchingAListThatRunsOnStopsItAndPressesNothing) {
  ShowList(10);
  Player::Drag({960, 440}, {960, 640});
  // This touch lands on a row while the list still runs on, so it only stops the list. The same
  // click on the resting list further down does press a row.
  Player::ClickAt({960, 540});
  EXPECT_EQ(heard, Lines{});
  const float stopped = Scrolled();
  RunSeconds(1);
  EXPECT_EQ(Scrolled(), stopped);
  Player::ClickAt({960, 540});
  EXPECT_EQ(heard.size(), 1u);
}

TEST_F(ControlsTest, AListKeepsWithinItsEnds) {
  ShowList(10);
  // Pulls the list past its start, to a negative position, from which it must spring back to 0.
  Player::Drag({960, 640}, {960, 300});
  EXPECT_LT(Scrolled(), 0);
  RunSeconds(2);
  EXPECT_NEAR(Scrolled(), 0, 0.01f);

  Player::MoveTo({960, 540});
  // Far more than the list has to scroll, so it must end exactly at its limit.
  Input::FeedWheel({0, -50});
  RunSeconds(2);
  EXPECT_NEAR(Scrolled(), 700, 0.01f);
  // The list ends at x 1160, so 1156 lies on the scrollbar, and y 1000 is well above its top.
  Player::Drag(Player::MiddleOf("Handle_n"), {1156, 1000});
  EXPECT_NEAR(Scrolled(), 0, 0.01f);

  // Leaves two rows, 200 of the 300 units, so there is nothing to scroll.
  for (int i = 2; i < 10; ++i) Find(std::to_string(i)).SetActive(false);
  RunFrames();
  EXPECT_FALSE(Find("Scrollbar_n").IsActive());
}

TEST_F(ControlsTest, AFieldIsEditedByCharacters) {
  Show(R"({"name": "Name", "use": "Input", "limit": 6})");
  Player::Type("Name", "a房间b");
  Player::Press(Key::LeftArrow);
  Player::Press(Key::Backspace);
  Player::Type("<b>\tlong");
  // Backspace took the second Chinese character, with the cursor before the b. "<b>" then brings
  // the text to its six characters; the tab is dropped and "long" finds no room.
  EXPECT_EQ(Player::Read("Name"), "a房<b>b");
  EXPECT_FALSE(The<Text>("Typed_n").ReadsTags());

  // Selects from the cursor to the start and cuts it, which leaves "b". Pasting at the end gives
  // "ba房<b>", and Delete after the click at the left edge removes the leading b.
  Player::Press(Key::Home, Key::LeftShift);
  Player::Press(Key::X, Key::LeftControl);
  Player::Press(Key::End);
  Player::Press(Key::V, Key::LeftControl);
  Player::ClickAt({10, 540});
  Player::Press(Key::Delete);
  EXPECT_EQ(Player::Read("Name"), "a房<b>");
}

TEST_F(ControlsTest, AFieldTakesNoMoreThanServersDo) {
  Show(R"({"name": "Name", "use": "Input", "limit": 6})");
  Player::Type("Name", "门𠮷𠮷😀ab");
  // Characters beyond the first 65,536 count as two, as in UTF-16: 1 + 2 + 2 = 5, the emoji would
  // make 7 and is dropped, a makes 6, and b no longer fits.
  EXPECT_EQ(Player::Read("Name"), "门𠮷𠮷a");
}

TEST_F(ControlsTest, TextAndKeysOfOneFrameKeepTheirOrder) {
  Show(R"({"name": "Name", "use": "Input"})");
  Player::Click("Name");
  // If the text of the frame were joined before the keys, "abcd" would lose its d and leave "abc".
  Input::FeedText("abc");
  Input::FeedKey(Key::Backspace, true);
  Player::Type("d");
  EXPECT_EQ(Player::Read("Name"), "abd");
}

TEST_F(ControlsTest, AFieldReportsHowItsEditingEnded) {
  Show(R"({"use": "Column", "children": [{"name": "Name", "use": "Input"}, {"name": "Next", "use": "Input"}]})");
  InputField& name = The<InputField>("Name");
  Hear(name.changed, "changed");
  Hear(name.submitted, "submitted");
  Hear(name.editEnded, "ended");
  Player::Type("Name", "Bao");
  EXPECT_TRUE(PerWorld<EventSystem>().IsTyping());
  ASSERT_TRUE(InputMethod::WantedAt());
  EXPECT_TRUE(InputMethod::WantedAt()->Contains(name.Box().ScreenArea().Center()));
  Player::Press(Key::Return);
  // With the editing over, no input method is wanted, although the field stays selected.
  EXPECT_FALSE(InputMethod::WantedAt());
  EXPECT_EQ(TakeHeard(), (Lines{"changed Bao", "submitted Bao", "ended Bao"}));
  EXPECT_EQ(PerWorld<EventSystem>().Selected(), &Find("Name"));
  EXPECT_FALSE(name.IsEditing());

  Player::Click("Name");
  Player::Type("!");
  // Escape ends the editing without submitting, and the typed text stays.
  Player::Press(Key::Escape);
  EXPECT_EQ(TakeHeard(), (Lines{"changed Bao!", "ended Bao!"}));

  Player::Click("Name");
  Player::Press(Key::Tab);
  // The text is the same as before, so no change is reported.
  name.SetText("Bao!");
  EXPECT_EQ(heard, Lines{"ended Bao!"});
  EXPECT_TRUE(The<InputField>("Next").IsEditing());
}

TEST_F(ControlsTest, EscapeEndsTheTypingAndMayLeaveTheWindowAroundIt) {
  Show(R"({"use": "Column", "children": [
    {"use": "Column", "WindowFrame": {}, "children": [{"name": "Cross", "use": "Button"}, {"name": "Words", "use": "Input"}]},
    {"name": "Beside", "use": "Column", "WindowFrame": {}, "children": [{"name": "Other", "use": "Button"}]}]})");
  for (const char* cross : {"Cross", "Other"}) Hear(The<Button>(cross).clicked, cross);
  for (const bool leaves : {false, true}) {
    The<InputField>("Words").leavesWithWindow = leaves;
    Player::Click("Words");
    // Feeds the key and runs one frame by hand, because the check below concerns the very frame in
    // which Escape went down.
    Input::FeedKey(Key::Escape, true);
    RunFrames();
    EXPECT_FALSE(PerWorld<EventSystem>().IsTyping());
    EXPECT_FALSE(Input::WentDown(Key::Escape)) << "the same press must close no other window";
    Player::Hold(Key::Escape, false);
    // Only the button of the frame around the field may be clicked; Other stands in a neighbouring
    // frame and must stay silent.
    EXPECT_EQ(TakeHeard(), leaves ? Lines{"Cross"} : Lines{});
  }
}

TEST_F(ControlsTest, WhatIsBeingTypedStaysOnItsLine) {
  Show(R"({"name": "Note", "use": "Input", "kind": "Lines", "Rectangle": {"width": 300, "height": 200}})");
  Text& typed = The<Text>("Typed_n");
  const Area area = typed.Box().LocalArea();
  const auto fitting = size_t(area.Size().x / typed.Advance(U'门'));
  Player::Click("Note");
  // Types one letter more than fits, so the last one wraps to the second line.
  for (size_t letters = 0; letters <= fitting; ++letters) Player::Type("门");
  // If 10 letters fit, the answer is 9 and not 10: gap 10 is where the second line begins, and a
  // cursor there would jump down a line.
  EXPECT_EQ(typed.GapAt(area.max - Vec2{1, 1}), fitting - 1) << "before the last letter of the first line";
}

TEST_F(ControlsTest, FieldsTakeAndShowWhatSuitsTheirKind) {
  Show(R"({"use": "Column", "children": [{"name": "Count", "use": "Input", "kind": "Integer"},
                                         {"name": "Secret", "use": "Input", "kind": "Password"}]})");
  Player::Type("Count", "-1-2x3");
  Player::Type("Secret", "hush");
  Player::Press(Key::A, Key::LeftControl);
  Player::Press(Key::C, Key::LeftControl);
  // A minus counts only in first place and the x is no digit, so both the second minus and the x
  // are dropped.
  EXPECT_EQ(Player::Read("Count"), "-123");
  EXPECT_EQ(Player::Read("Secret/Typed_n"), "****");
  // Copying from a password field must leave the clipboard empty.
  EXPECT_EQ(Input::Clipboard(), "");
}

}  // namespace
}  // namespace engine::ui
