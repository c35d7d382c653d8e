#include "engine/core/Device.h"
#include "tests/support/engine/CanvasTest.h"
#include "tests/support/engine/Thumb.h"

namespace engine::ui {
namespace {

using enum EventKind;
constexpr Vec2 kMiddle{960, 540};

class EventSystemTest : public CanvasTest {
 protected:
  void Listen(Object& object, std::initializer_list<EventKind> kinds) {
    for (const EventKind kind : kinds) {
      object.GetOrAdd<EventListener>().On(kind).Add(
          [this, line = object.name + " " + EnumName(kind)](const Event&) { heard.push_back(line); });
    }
  }

  std::string HitAt(Vec2 point) {
    const Object* hit = PerWorld<EventSystem>().HitAt(point).object;
    return hit ? hit->name : "nothing";
  }
};

TEST_F(EventSystemTest, NestedCanvasesAreHitInTheirOrder) {
  Show(R"({"name": "Top", "Canvas": {"overrideSorting": true, "sortingLayer": "UI", "sortingOrder": 4500},
           "CanvasHitTest": {}, "children": [{"name": "Tip", "Image": {}}]},
          {"name": "Middle", "Canvas": {"overrideSorting": true, "sortingLayer": "UI", "sortingOrder": 2500},
           "Group": {}, "children": [{"name": "Window", "Image": {}}]},
          {"name": "Early", "Image": {}},
          {"name": "Late", "Image": {}, "Canvas": {"sortingOrder": 9000}})");
  EXPECT_EQ(HitAt(kMiddle), "Tip");
  The<CanvasHitTest>("Top").SetEnabled(false);
  EXPECT_EQ(HitAt(kMiddle), "Window");
  The<Group>("Middle").catchesPointers = false;
  EXPECT_EQ(HitAt(kMiddle), "Late");
  Find("Late").SetLocalScale({});
  EXPECT_EQ(HitAt(kMiddle), "Early");
  The<Image>("Early").catchesPointers = false;
  EXPECT_EQ(HitAt(kMiddle), "nothing");
}

TEST_F(EventSystemTest, AMaskHidesItsChildrenFromPointers) {
  Show(R"({"Rectangle": {"width": 100, "height": 100}, "Mask": {},
           "children": [{"name": "Big", "Rectangle": {"width": 500, "height": 500}, "Image": {}}]})");
  EXPECT_EQ(HitAt(kMiddle), "Big");
  EXPECT_EQ(HitAt(kMiddle + Vec2{60, 0}), "nothing");
}

TEST_F(EventSystemTest, EachEventGoesOnceToTheNearestHandler) {
  Show(R"({"name": "Outer", "Image": {}, "Rectangle": {"width": 400, "height": 400}, "children": [
            {"name": "Inner", "Image": {}, "Rectangle": {"width": 100, "height": 100}, "children": [{"Image": {}}]}]})");
  Listen(Find("Outer"), {Enter, Exit, Down, Up, Click, Scroll});
  Listen(Find("Inner"), {Down, Up, Click});
  Player::MoveTo(kMiddle + Vec2{150, 0});
  Player::ClickAt(kMiddle);
  Input::FeedWheel({0, 1});
  RunFrames();
  EXPECT_TRUE(PerWorld<EventSystem>().IsPointerOverUi());
  Player::MoveTo({5, 5});
  EXPECT_FALSE(PerWorld<EventSystem>().IsPointerOverUi());
  EXPECT_EQ(heard, (Lines{"Outer Enter", "Inner Down", "Inner Up", "Inner Click", "Outer Scroll", "Outer Exit"}));
}

TEST_F(EventSystemTest, TheSecondHalfOfADoubleClickIsNoneOnWhatTheFirstHasUncovered) {
  Show(R"({"name": "Beneath", "Image": {}}, {"name": "Window", "Image": {}})");
  Listen(Find("Beneath"), {Click});
  const Ref<Object> window = &Find("Window");
  window->GetOrAdd<EventListener>().On(Click).Add([window](const Event&) { window->SetActive(false); });
  Player::ClickAt(kMiddle);
  Player::ClickAt(kMiddle);
  EXPECT_EQ(heard, Lines{});
  Player::ClickAt(kMiddle + Vec2{50, 0});
  EXPECT_EQ(heard, Lines{"Beneath Click"}) << "that was aimed anew";
  for (const bool isNextRow : {false, true}) {
    window->SetActive(true);
    if (isNextRow) window->name = "Beneath";
    Player::ClickAt(kMiddle);
    if (!isNextRow) RunSeconds(0.5);
    Player::ClickAt(kMiddle);
    EXPECT_EQ(heard.size(), isNextRow ? 3u : 2u);
  }
}

TEST_F(EventSystemTest, TheSecondHalfOfADoubleClickIsNoneOnWhatTheFirstHasOpened) {
  Show(R"({"name": "Opener", "Image": {}}, {"name": "Window", "Image": {}, "active": false})");
  const Ref<Object> window = &Find("Window");
  Find("Opener").GetOrAdd<EventListener>().On(Click).Add([window](const Event&) { window->SetActive(true); });
  Listen(*window, {Click});
  for (int click = 0; click < 3; ++click) Player::ClickAt(kMiddle);
  EXPECT_EQ(heard, Lines{});
  RunSeconds(0.3);
  Player::ClickAt(kMiddle);
  EXPECT_EQ(heard, Lines{"Window Click"});
}

TEST_F(EventSystemTest, APressOnAWidgetIsNoneOnTheSceneWhereverItIsDragged) {
  Show(R"({"name": "Item", "Image": {}, "Rectangle": {"width": 100, "height": 100}})");
  const auto isOverUi = [] { return PerWorld<EventSystem>().IsPointerOverUi(); };
  for (const bool movesAlong : {false, true}) {
    if (movesAlong) Listen(Find("Item"), {Drag});
    for (const bool onItem : {true, false}) {
      Player::MoveTo(onItem ? kMiddle : Vec2{50, 50});
      Player::Hold(Key::Mouse0, true);
      Player::MoveTo({5, 5});
      EXPECT_EQ(isOverUi(), onItem);
      Player::Hold(Key::Mouse0, false);
      EXPECT_FALSE(isOverUi());
    }
  }
}

TEST_F(EventSystemTest, AClickIsForWhatWasPressedWhateverHasComeUpSince) {
  Show(R"({"name": "Item", "Image": {}, "Rectangle": {"width": 100, "height": 100}})");
  Listen(Find("Item"), {Click});
  Input::FeedPointer(kMiddle);
  Player::Hold(Key::Mouse0, true);
  Show(R"({"name": "Notice", "Image": {}})");
  Listen(Find("Notice"), {Click});
  Player::Hold(Key::Mouse0, false);
  EXPECT_EQ(TakeHeard(), Lines{"Item Click"});

  RunSeconds(0.4);  // otherwise the next click would be half of a double click
  Player::ClickAt(kMiddle);
  EXPECT_EQ(TakeHeard(), Lines{"Notice Click"});
  Player::Hold(Key::Mouse0, true);
  Player::MoveTo(kMiddle + Vec2{0, 5});
  Find("Notice").SetActive(false);
  Player::Hold(Key::Mouse0, false);
  EXPECT_EQ(heard, Lines{}) << "a pointer that moves may leave what it has pressed";
}

TEST_F(EventSystemTest, ASecondClickWithinAFrameDoesNotReachWhatTheFirstHasClosed) {
  Show(R"({"name": "Item", "Image": {}})");
  Listen(Find("Item"), {Click});
  Find("Item").GetOrAdd<EventListener>().On(Click).Add([this](const Event&) { Find("Item").SetLocalScale({}); });
  Input::FeedPointer(kMiddle);
  for (const bool down : {true, false, true, false}) Input::FeedKey(Key::Mouse0, down);
  RunFrames();
  EXPECT_EQ(heard, Lines{"Item Click"});
}

TEST_F(EventSystemTest, ADragBeginsPastTheThresholdAndEndsInADrop) {
  Show(R"({"name": "Bin", "Image": {}}, {"name": "Item", "Image": {}, "Rectangle": {"width": 100, "height": 100}})");
  Listen(Find("Item"), {PotentialDrag, BeginDrag, Drag, EndDrag, Click});
  Listen(Find("Bin"), {Drop});
  Player::Drag(kMiddle, kMiddle + Vec2{8, 0});
  EXPECT_EQ(TakeHeard(), (Lines{"Item PotentialDrag", "Item Click"}));

  Player::MoveTo(kMiddle);
  Player::Hold(Key::Mouse0, true);
  Player::MoveTo({100, 100});
  Player::Hold(Key::Mouse0, false);
  EXPECT_EQ(heard, (Lines{"Item PotentialDrag", "Item BeginDrag", "Item Drag", "Bin Drop", "Item EndDrag"}));
}

TEST_F(EventSystemTest, OnAFinerScreenAFingertipMayRollOverMorePixels) {
  Device::SetScreenSize(3840, 2160);
  Show(R"({"name": "Item", "Image": {}})");
  Listen(Find("Item"), {BeginDrag, Drag, Click});
  Player::Drag(kMiddle, kMiddle + Vec2{25, 0});
  EXPECT_EQ(TakeHeard(), Lines{"Item Click"});
  Player::Drag(kMiddle, kMiddle + Vec2{35, 0});
  EXPECT_EQ(TakeHeard().front(), "Item BeginDrag");
}

TEST_F(EventSystemTest, KeysGoToTheSelectedObjectWhileItIsShown) {
  Show(R"({"name": "A", "Image": {}})");
  Listen(Find("A"), {Select, Deselect, Move, Submit, Cancel});
  Player::ClickAt(kMiddle);
  for (const Key key : {Key::LeftArrow, Key::Return, Key::Escape}) Player::Press(key);
  Find("A").SetLocalScale({});
  Player::Press(Key::Return);
  EXPECT_EQ(heard, (Lines{"A Select", "A Move", "A Submit", "A Cancel", "A Deselect"}));
}

TEST_F(EventSystemTest, TwoFingersPressTwoThings) {
  Show(R"({"name": "Stick", "Image": {}, "Rectangle": {"left": 0, "width": 200}},
          {"name": "Skill", "Image": {}, "Rectangle": {"right": 0, "width": 200}})");
  for (const char* name : {"Stick", "Skill"}) Listen(Find(name), {Down, Up, Click});
  Input::FeedTouch(0, {100, 100}, TouchPhase::Began);
  RunFrames();
  Input::FeedTouch(1, {1800, 100}, TouchPhase::Began);
  Input::FeedTouch(1, {1800, 100}, TouchPhase::Ended);
  RunFrames(2);
  Input::FeedTouch(0, {900, 100}, TouchPhase::Ended);
  RunFrames();
  EXPECT_EQ(heard, (Lines{"Stick Down", "Skill Down", "Skill Up", "Skill Click", "Stick Up"}));
}

TEST_F(EventSystemTest, AThumbThatWasThereBeforeTheStickTakesHoldOfItButPressesNoButton) {
  Show(R"({"name": "Stick", "active": false, "Image": {}, "Rectangle": {"left": 0, "width": 200}},
          {"name": "Go", "active": false, "Image": {}, "Rectangle": {"right": 0, "width": 200}},
          {"name": "Curtain", "scale": 0, "Image": {}})");
  Listen(Find("Stick"), {Down, Drag, Up, Click});
  Listen(Find("Go"), {Down, Click});
  for (const bool isLoading : {false, true}) {
    heard.clear();
    Find("Curtain").SetLocalScale(isLoading ? Vec3::One() : Vec3{});
    for (const auto& [finger, x] : {std::pair{0, 100.f}, {1, 1800.f}})
      Input::FeedTouch(finger, {x, 100}, TouchPhase::Began);
    RunFrames(2);
    Find("Curtain").SetLocalScale({});
    for (const char* name : {"Stick", "Go"}) Find(name).SetActive(true);
    RunFrames(2);
    Input::FeedTouch(0, {100, 160}, TouchPhase::Moved);
    RunFrames();
    for (const int finger : {0, 1}) Input::FeedTouch(finger, {finger ? 1800.f : 100.f, 160}, TouchPhase::Ended);
    RunFrames();
    EXPECT_EQ(heard, (Lines{"Stick Down", "Stick Drag", "Stick Up"})) << isLoading;
    for (const char* name : {"Stick", "Go"}) Find(name).SetActive(false);
    RunFrames(2);
  }
}

TEST_F(EventSystemTest, NothingHoversWhereAFingerHasLifted) {
  Show(R"({"name": "A", "Image": {}, "Button": {}})");
  const auto isLit = [this] {
    RunFrames();
    return The<Button>("A").State() == ControlState::Hover;
  };
  Thumb::Tap("A");
  EXPECT_FALSE(isLit());
  Player::MoveTo(kMiddle - Vec2{1, 1});
  EXPECT_TRUE(isLit());
  Thumb::Tap("A");
  EXPECT_FALSE(isLit());
  Listen(Find("A"), {Click});
  Player::Press(Key::Mouse0);
  EXPECT_EQ(heard, Lines{"A Click"}) << "a mouse that has not moved";
  EXPECT_TRUE(isLit());
}

TEST_F(EventSystemTest, AHandlerMayDestroyItsOwnObject) {
  Show(R"({"name": "A", "Image": {}})");
  Listen(Find("A"), {Exit, Down, Up, Click, Drag});
  The<EventListener>("A").On(Down).Add([this](const Event&) { DestroyNow(&Find("A")); });
  Player::Drag(kMiddle, {10, 10});
  EXPECT_EQ(heard, Lines{"A Down"});
}

TEST_F(EventSystemTest, TheSceneIsHitWhereNoWidgetIs) {
  struct Everywhere : Component, HitTester {
    std::optional<Hit> HitTest(Vec2) override { return Hit{&Owner()}; }
  };
  Object& pump = Object::Create("Pump");
  PerWorld<EventSystem>().AddHitTester(&pump.Add<Everywhere>());
  Listen(pump, {Click});
  Show(R"({"Image": {}, "Rectangle": {"width": 100, "height": 100}})");
  Player::ClickAt(kMiddle);
  EXPECT_EQ(heard, Lines{});
  Player::ClickAt({10, 10});
  EXPECT_EQ(heard, Lines{"Pump Click"});
  EXPECT_FALSE(PerWorld<EventSystem>().IsPointerOverUi());
}

}  // namespace
}  // namespace engine::ui
