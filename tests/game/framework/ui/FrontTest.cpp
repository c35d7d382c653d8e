// Which window lies in front, where windows are kept, and with what they close.
#include "engine/ui/Canvases.h"
#include "engine/ui/controls/WindowFrame.h"
#include "engine/ui/visuals/Group.h"
#include "engine/ui/visuals/Plate.h"
#include "game/core/LevelScene.h"
#include "game/framework/ui/UIView.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/framework/ui/kit/Aside.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/framework/ui/kit/WayBack.h"
#include "tests/support/PlainWindowsTest.h"

namespace game {
namespace {

using ui::Player;
using enum WindowID;

class FrontTest : public PlainWindowsTest {
 protected:
  FrontTest() {
    for (const WindowID id : {Shop, WarehousePanel, Rank}) MakePlain(id);
    UIWindows::ReadyWindow(MsgTip);
  }

  static std::string Open() {
    std::string names;
    for (const WindowID id : {Shop, WarehousePanel, Rank})
      if (UIWindows::IsVisible(id)) names += EnumName(id) + " ";
    return names + (MsgBoxTipView::IsUp() ? "a card" : "");
  }
};

TEST_F(FrontTest, EscapeLeavesTheWindowInFrontAndNothingElse) {
  UIWindows::OpenWindow(WarehousePanel);  // always lies above the shop
  UIWindows::OpenWindow(Shop);
  kit::Ask("Sure?", [] { ADD_FAILURE() << "Escape is no consent"; });
  kit::Tell("By the way");
  RunFrames(2);
  for (const char* left : {"Shop WarehousePanel a card", "Shop WarehousePanel ", "Shop ", "", ""}) {
    Player::Press(Key::Escape);
    EXPECT_EQ(Open(), left);
  }
}

TEST_F(FrontTest, AQuickSecondPressDoesNotReachTheWindowThatTheFirstHasOpened) {
  int paid = 0;
  const auto addAmber = [](WindowID window, const Action<>& press) {
    UIWindows::ReadyWindow(window);
    Object& button = Build(json::object{{"use", "MainButton"}}, Loaded(window)->Owner().FindBelow("Body_n"));
    button.Get<ui::Button>()->clicked.Add(press);
  };
  addAmber(Shop, [] { UIWindows::OpenWindow(WarehousePanel); });
  addAmber(WarehousePanel, [&] { ++paid; });
  UIWindows::OpenWindow(Shop);
  RunFrames(2);
  for (int press = 0; press < 2; ++press) Player::Press(Key::Return);
  EXPECT_EQ(Open(), "Shop WarehousePanel ");
  EXPECT_EQ(paid, 0);
  RunSeconds(0.3);
  for (int press = 0; press < 2; ++press) Player::Press(Key::Return);
  EXPECT_EQ(paid, 2) << "here the player knows what the press does";
}

TEST_F(FrontTest, EscapeEndsTypingBeforeItLeavesTheWindow) {
  UIWindows::OpenWindow(Shop);
  Build(json::object{{"name", "Name"}, {"use", "Input"}}, &Loaded(Shop)->Owner());
  Player::Type("Name", "Ada");
  Player::Press(Key::Escape);
  EXPECT_EQ(Player::Read("Name"), "Ada");
  EXPECT_EQ(Open(), "Shop ");
  Player::Press(Key::Escape);
  EXPECT_EQ(Open(), "");
}

TEST_F(FrontTest, AFieldLosesTheKeysToAWindowThatComesUpOverIt) {
  UIWindows::OpenWindow(Shop);
  Build(json::object{{"name", "Name"}, {"use", "Input"}}, &Loaded(Shop)->Owner());
  for (const bool entered : {false, true}) {
    Player::Type("Name", "Ada");
    if (entered) Player::Press(Key::Return);
    UIWindows::OpenWindow(WarehousePanel);
    RunFrames();
    Player::Press(Key::Return);
    Player::Type("xy");
    EXPECT_EQ(Player::Read("Name"), "Ada");
    UIWindows::CloseWindow(WarehousePanel);
  }
}

TEST_F(FrontTest, AFieldKeepsTheKeysBesideAWindowThatCoversNothing) {
  UIWindows::OpenWindow(Shop);
  Build(json::object{{"name", "Name"}, {"use", "Input"}}, &Loaded(Shop)->Owner());
  Build(json::object{{"use", "Frame"}, {"width", 200}, {"Rectangle", {{"left", 0}, {"top", 0}, {"height", 200}}}},
        Loaded(MsgTip)->Owner().Parent());
  Player::Type("Name", "hi");
  EXPECT_EQ(Player::Read("Name"), "hi");
}

class AnswerTest : public FrontTest {
 protected:
  AnswerTest() { UIWindows::OpenWindow(Shop); }

  void Add(const char* name, Object* parent, const char* part = "MainButton") {
    Build(json::object{{"name", name}, {"use", part}}, parent).Get<ui::Button>()->clicked.Add([this, name] {
      pressed_ += std::string(name) + " ";
    });
  }

  std::string After(std::initializer_list<Key> keys) {
    for (const Key key : keys) Player::Press(key);
    return std::exchange(pressed_, "");
  }

  Object& frame() { return Loaded(Shop)->Owner().GetBelow<ui::WindowFrame>()->Owner(); }
  Object& layer() { return *Loaded(Shop)->Owner().Parent(); }

 private:
  std::string pressed_;
};

TEST_F(AnswerTest, EnterSpaceAndEPressTheAmberButtonInFrontAndNotWhatWasClickedLast) {
  UIWindows::CloseWindow(Shop);
  Add("Gear", &layer());
  Player::Click("Gear");
  EXPECT_EQ(After({Key::Return, Key::Space}), "Gear ");

  UIWindows::OpenWindow(Shop);
  Add("Look", &frame());
  EXPECT_EQ(After({Key::Return, Key::KeypadEnter, Key::Space, Key::E}), "Look Look Look Look ");
  Add("Ask", &frame());
  EXPECT_EQ(After({Key::Return}), "Look ") << "the first of several";
}

TEST_F(AnswerTest, WhatSpendsOrDestroysAsksForTheKeyAgain) {
  constexpr double kToRead = 0.4;
  for (const char* part : {"CommitButton", "RiskButton"}) {
    Add("Pay", &frame(), part);
    EXPECT_EQ(After({Key::Return}), "");
    EXPECT_TRUE(Player::Sees("Press Enter again"));
    EXPECT_EQ(After({Key::Return}), "") << "it cannot have been read in the middle of a double press";
    EXPECT_TRUE(Player::Sees("Press Enter again"));
    RunSeconds(kToRead);
    EXPECT_EQ(After({Key::Return}), "Pay ");
    EXPECT_FALSE(Player::Sees("again"));

    EXPECT_EQ(After({Key::E, Key::W}), "");
    EXPECT_FALSE(Player::Sees("again")) << "the player has thought better of it";
    EXPECT_EQ(After({Key::E}), "");
    RunSeconds(kToRead);
    EXPECT_EQ(After({Key::E}), "Pay ");
    DestroyNow(frame().FindBelow("Pay"));
  }
  Add("Pay", &frame(), "RiskButton");
  Add("Keep", &frame());
  EXPECT_EQ(After({Key::Return}), "Keep ");
}

TEST_F(AnswerTest, BesideTheGameEAnswersOnlyWhatItHasOpened) {
  UIWindows::CloseWindow(Shop);
  Object& car = Build(json::object{{"use", "Frame"}, {"WindowFrame", {{"isOffer", true}}}}, &layer());
  Add("Drive off", &car);
  Object& bag = Build(json::object{{"use", "Frame"}}, &layer());
  EXPECT_EQ(After({Key::E, Key::Return}), "Drive off Drive off ") << "the bag, which lies above it, asks nothing";
  Add("Make", &bag);
  EXPECT_EQ(After({Key::E, Key::Return}), "Drive off Make ");
}

TEST_F(AnswerTest, ANoteWithoutAnAnswerDoesNotSilenceThePlaceThatItLiesOn) {
  Object& map = Build(json::object{{"Rectangle", json::object()}, {"Cover", json::object()}}, &layer());
  Add("Drive on", &map);
  Build(json::object{{"use", "Frame"}}, &map);
  EXPECT_EQ(After({Key::Return, Key::E}), "Drive on Drive on ");
}

TEST_F(FrontTest, AQuestionClosesWithItsWindowOrWithItsSubject) {
  Build(json::object{{"use", "Window"}}, Loaded(MsgTip)->Owner().Parent());  // a script's notice, which is no question
  UIWindows::OpenWindow(Shop);
  kit::Ask("Buy it?", [] {});
  RunFrames(2);
  UIWindows::CloseWindow(Shop);
  RunFrames(2);
  EXPECT_EQ(Open(), "");

  UIWindows::OpenWindow(Shop);
  kit::Ask("Take it down?", [] {});
  UIWindows::CloseWindow(Shop);  // the shop has asked about something else, so the question stays
  RunFrames(2);
  EXPECT_EQ(Open(), "a card");
  PerWorld<SceneExits>().done.Raise();
  EXPECT_EQ(Open(), "");

  kit::Ask(
      "Clear it?", [] {}, "a heap");
  UIWindows::CloseWindowsAbout("a tree");
  EXPECT_EQ(Open(), "a card");
  UIWindows::CloseWindowsAbout("a heap");
  EXPECT_EQ(Open(), "");
}

TEST_F(FrontTest, OnlyTheLowestShadeThatIsShownIsDark) {
  const auto shade = [](WindowID id) -> Object& { return *Loaded(id)->Owner().FindBelow("Shade_n"); };
  const auto shades = [&] {
    RunFrames(2);
    return shade(Shop).Get<ui::Plate>()->style + " " + shade(WarehousePanel).Get<ui::Plate>()->style;
  };
  for (const WindowID id : {Shop, WarehousePanel}) UIWindows::OpenWindow(id);
  EXPECT_EQ(shades(), "Shade SecondShade");
  shade(Shop).SetActive(false);  // as the chat does
  EXPECT_EQ(shades(), "Shade Shade");
}

TEST_F(FrontTest, OnlyWhatLivesEverywhereStaysWhenTheSceneIsLeft) {
  UIWindows::OpenWindow(Shop);
  UIWindows::ReadyWindow(Rank);
  kit::Tell("The match is over.");
  PerWorld<SceneExits>().done.Raise();
  for (const WindowID id : {Shop, Rank}) EXPECT_FALSE(UIWindows::Loaded(id));
  EXPECT_EQ(Open(), "a card");
}

TEST_F(FrontTest, AWindowClosesWithTheThingThatItIsAbout) {
  for (const WindowID id : {Shop, Rank}) UIWindows::OpenWindow(id);
  Loaded(Shop)->IsAbout("a pump");
  Loaded(Rank)->IsAbout("a pump");
  Loaded(Rank)->IsAbout("a plot");
  UIWindows::CloseWindowsAbout("a pump");
  EXPECT_EQ(Open(), "Rank ");

  UIWindows::OpenWindow(Shop);  // without a thing that it is about
  Loaded(Shop)->IsAbout("");
  UIWindows::CloseWindowsAbout("");
  EXPECT_EQ(Open(), "Shop Rank ");
}

TEST_F(FrontTest, AWindowThatHasLedOnComesBackOnlyIfThePlayerLeavesTheNextOne) {
  const auto escape = [] { Player::Press(Key::Escape); };
  const std::tuple<const char*, std::function<void()>, const char*> kEnds[] = {
      {"the player leaves it", escape, "Shop "},
      {"the player has done something there", [] { UIWindows::CloseWindow(Rank); }, ""},
      {"the night comes", [] { kit::LeaveWindows(); }, ""},
      {"the first one's thing is gone",
       [=] {
         UIWindows::CloseWindowsAbout("a pump");
         escape();
       },
       ""},
      {"it has been opened from elsewhere since",
       [=] {
         UIWindows::CloseWindow(Rank);
         UIWindows::OpenWindow(Rank);
         escape();
       },
       ""}};
  for (const auto& [how, end, left] : kEnds) {
    UIWindows::OpenWindow(Shop);
    Loaded(Shop)->IsAbout("a pump");
    kit::LeadOn(*Loaded(Shop), [] { UIWindows::OpenWindow(Rank); });
    RunFrames(2);
    EXPECT_EQ(Open(), "Rank ");
    end();
    EXPECT_EQ(Open(), left) << how;
    UIWindows::CloseWindow(Shop);
  }
}

TEST_F(FrontTest, AnAsideKeepsOffWindowsAndItsBettersAndComesBack) {
  Object& hud = Loaded(MsgTip)->Owner().Parent()->AddChild("Hud");
  const auto place = [&](const char* name, int rank, float x) -> Object& {
    return Build(json::object{{"name", name},
                              {"Rectangle", {{"width", 100}, {"height", 100}, {"x", x}, {"y", 0}}},
                              {"Plate", {{"style", "Tip"}}},
                              {"Aside", {{"rank", rank}}}},
                 &hud);
  };
  Object& low = place("Low", 0, 0);
  Object& high = place("High", 1, 50);
  Object& aside = place("Aside", 0, 900);
  const auto seen = [&] {
    RunFrames(2);
    std::string names;
    for (Object* each : {&low, &high, &aside})
      if (each->Get<ui::Group>()->alpha == 1) names += each->name + " ";
    return names;
  };
  EXPECT_EQ(seen(), "High Aside ");
  UIWindows::OpenWindow(Shop);
  EXPECT_EQ(seen(), "Aside ");
  UIWindows::CloseWindow(Shop);
  high.SetActive(false);
  EXPECT_EQ(seen(), "Low Aside ");

  UIWindows::OpenWindow(Shop);
  RunFrames();
  const ui::Area tag = ui::Rectangle::Of(*Loaded(Shop)->Owner().FindBelow("Tag_n")).ScreenArea();
  const ui::Area own = ui::Rectangle::Of(aside).ScreenArea();
  const auto hasRoomOverTheTag = [&](float distance) {
    const Vec2 place{tag.Center().x, tag.max.y + own.Size().y / 2 + distance};
    return aside.Get<Aside>()->HasRoom((place - own.Center()) / own.Size().y);  // the aside is square
  };
  EXPECT_TRUE(hasRoomOverTheTag(2));
  EXPECT_FALSE(hasRoomOverTheTag(-2)) << "the tag stands out above the window's frame";

  UIWindows::CloseWindow(Shop);
  RunFrames();
  EXPECT_EQ(low.Get<ui::Group>()->alpha, 0) << "it would flash if the next window opened now";
}

struct AlbumView : UIPanel {
  FIELDS(AlbumView)
};

TYPES(AlbumView);
constexpr WindowID kAlbum{12100};
NEW_WINDOW(kAlbum, Overlay, 830, "Tests/Album", "AlbumView");
LIVES(Everywhere, kAlbum);

TEST_F(FrontTest, ANewWindowNeedsNoEntryInAnyList) {
  AddContent("Tests/Album.json", R"({"use": "Window", "close": "CloseBtn"})");
  UIWindows::OpenWindow(kAlbum);
  PerWorld<SceneExits>().done.Raise();
  ASSERT_TRUE(Loaded(kAlbum));
  EXPECT_EQ(Loaded(kAlbum)->Owner().Parent()->name, "OverlayWindows");
}

struct PriceCtrl : UICtrl {
  explicit PriceCtrl(UIView* view) : UICtrl(view) { On<&PriceCtrl::Take>(UIShop::Show); }
  void Take(int value) { price = value; }
  int price = 0;
};

TEST_F(FrontTest, AControllerSaysWhenAPayloadDoesNotFit) {
  PriceCtrl ctrl(nullptr);
  EXPECT_EQ(ctrl.ListMsgs(), std::vector<MsgId>{UIShop::Show});
  ctrl.HandleEvent(&MsgParam<int>::Create()->SetValue(UIShop::Show, 7));
  EXPECT_EQ(ctrl.price, 7);
  ctrl.HandleEvent(&MsgParam<std::string>::Create()->SetValue(UIShop::Show, "seven"));
  EXPECT_EQ(TakeComplaints().size(), 1u);
}

}  // namespace
}  // namespace game
