// A press that comes just as a window or button comes up by itself, and was not meant for it.
#include "engine/input/Input.h"
#include "engine/ui/events/Surprise.h"
#include "game/framework/ui/kit/Kit.h"
#include "tests/support/PlainWindowsTest.h"

namespace game {
namespace {

using ui::Player;

class SurpriseTest : public PlainWindowsTest {
 protected:
  SurpriseTest() {
    MakePlain(WindowID::Shop);
    UIWindows::ReadyWindow(WindowID::MsgTip);
  }

  // PressInHaste is a press that the player began before seeing what has come up.
  void PressInHaste(Key key) {
    Input::FeedKey(key, true);
    RunFrames();
    Input::FeedKey(key, false);
    RunFrames();
  }
};

TEST_F(SurpriseTest, WhatComesUpByItselfHearsNoPressAtFirst) {
  const struct {
    const char* what;
    std::function<void()> comesUp;
    bool isHeard = false;
  } cases[] = {{"by itself", [] { kit::Tell("The roof is on fire."); }},
               {"by a press",
                [] {
                  const ui::CausedByPlayer pressing(true);
                  kit::Tell("The roof is on fire.");
                },
                true},
               {"while the player presses a key of the game",
                [] {
                  ui::NoteAskedKey();
                  kit::Tell("The roof is on fire.");
                },
                true},
               {"by news in the same frame", [] {
                  ui::NoteAskedKey();
                  const ui::CausedByPlayer telling(false);
                  kit::Tell("The roof is on fire.");
                }}};
  const auto isUp = [] { return Player::Sees("on fire"); };
  for (const auto& [what, comesUp, isHeard] : cases) {
    for (const Key key : {Key::Escape, Key::Mouse0}) {
      comesUp();
      RunFrames(2);
      Input::FeedPointer(Player::PointToClick("ShowStringCloseBtn"));
      PressInHaste(key);
      EXPECT_EQ(isUp(), !isHeard) << what;
      RunSeconds(0.5);
      PressInHaste(key);
      EXPECT_FALSE(isUp()) << what;
    }
  }
}

// In a fight, boxes stand aside: they cover nothing, and the menu under them still hears the keys.
TEST_F(SurpriseTest, EscapeThatWasMeantForTheMenuDoesNotCloseWhatHasJustComeUpAside) {
  constexpr WindowID kMenu = WindowID::Shop, kAside = WindowID::WarehousePanel;  // which always lies above the shop
  MakePlain(kAside);
  UIWindows::ReadyWindow(kAside);
  Loaded(kAside)->Owner().FindBelow("Shade_n")->SetActive(false);
  UIWindows::OpenWindow(kMenu);
  RunSeconds(0.5);
  UIWindows::OpenWindow(kAside);
  RunFrames(2);
  PressInHaste(Key::Escape);
  EXPECT_FALSE(UIWindows::IsVisible(kMenu));
  EXPECT_TRUE(UIWindows::IsVisible(kAside));
}

TEST_F(SurpriseTest, AButtonBesideANewWindowTakesPressesAtOnce) {
  int presses = 0;
  Object& gift = Build(json::object{{"name", "Gift"}, {"use", "Button"}, {"Rectangle", {{"left", 0}, {"top", 0}}}},
                       world.FindByName("Canvas"));
  gift.Get<ui::Button>()->clicked.Add([&presses] { ++presses; });
  UIWindows::OpenWindow(WindowID::Shop);
  Loaded(WindowID::Shop)->Owner().FindBelow("Shade_n")->SetActive(false);
  RunFrames(2);
  Player::ClickAt(Player::PointToClick("Gift"));
  EXPECT_EQ(presses, 1);
}

}  // namespace
}  // namespace game
