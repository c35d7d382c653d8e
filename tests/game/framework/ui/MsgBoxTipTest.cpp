/*
 * Sends the message box and the hover tooltip the messages, helper calls and script lines that
 * they get in play, then compares what stands on the screen with what is expected. The fixture
 * readies the message window up front, because Shown and the script test reach into it through
 * Loaded. Most tests follow one path: post a question or tip, let frames or seconds pass, act
 * through Player or raw Input feeds, then read texts, callback traces or window visibility. Traces
 * are strings to which callbacks append, so one comparison checks which callbacks ran, how often
 * and in what order.
 */
#include "engine/input/Input.h"
#include "game/core/GlobalConfig.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/dialogs/HoverView.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/framework/ui/kit/Node.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/scriptframe/ScriptManager.h"
#include "tests/support/PlainWindowsTest.h"

namespace game {
namespace {

using Box = UIMsgBoxTip;
using ui::Player;

constexpr int kTextId = 6900;

class MsgBoxTipTest : public PlainWindowsTest {
 protected:
  MsgBoxTipTest() {
    for (const WindowID id : {WindowID::Shop, WindowID::WarehousePanel, WindowID::GasBonusPanel, WindowID::ChargeShop})
      MakePlain(id);
    UIWindows::ReadyWindow(WindowID::MsgTip);
    model::Player().sellsPb = true;
  }

  // The payload is captured by value, since the message goes out only when the returned function
  // is called. A literal such as "a" decays to const char* on the way, so the box has to
  // understand that type as well as ids, callbacks and enums.
  template <class... A>
  static std::function<void()> Post(MsgId id, A... payload) {
    return [=] { MsgCenter::SendMsgEasy(id, payload...); };
  }

  // Shown returns all texts on the screen, in the order of the template.
  std::string Shown() {
    RunFrames();
    std::string texts;
    // Hidden cards keep their texts below the window, so only the scale tells what can be seen. A
    // visible but empty text still adds its bar: a building card with an empty second text reads
    // "Notice|building||".
    for (const ui::Text* text : Loaded(WindowID::MsgTip)->Owner().GetAllBelow<ui::Text>())
      if (IsShownByScale(text->Owner())) texts += text->GetText() + "|";
    return texts;
  }
};

TEST_F(MsgBoxTipTest, ShowsEveryFormOfPayload) {
  const std::string byId = TxTExtensions::String(kTextId);
  const Action<> callback = [] {};
  // The order of the rows matters. Show without a payload, or with a float, opens the box with the
  // text it had last, so those two rows expect the "a\nb" of the row before them. An unknown id
  // such as 987654 gives an empty text. "*n" turns into a line break, except in the first text of
  // ShowHope and ShowBuilding. The last five rows carry a payload that their message does not
  // take, or send Delete, and must show nothing.
  const std::pair<std::function<void()>, std::string> kForms[] = {
      {Post(Box::Show, kTextId), "Notice|" + byId + "|OK|"},
      {Post(Box::Show, 987654), "Notice||OK|"},
      {Post(Box::Show, kTextId, "a*nb"), "Notice|" + byId + "|a\nb|OK|"},
      {Post(Box::Show, "a", "b"), "Notice|a|b|OK|"},
      {Post(Box::Show, kTextId, ShowStringType::PB), "Notice|" + byId + "|Get PB|OK|"},
      {Post(Box::Show, "a", ShowStringType::None), "Notice|a|OK|"},
      {Post(Box::Show, "a*nb"), "Notice|a\nb|OK|"},
      {Post(Box::Show), "Notice|a\nb|OK|"},
      {Post(Box::Show, 1.5f), "Notice|a\nb|OK|"},
      {Post(Box::ShowHope, "a*nb", "c*nd"), "Notice|a*nb|c\nd|"},
      {Post(Box::ShowBuilding, "a*nb", "c*nd"), "Notice|a*nb|c\nd|"},
      {Post(Box::ShowOkCancel, kTextId, callback), "Notice|" + byId + "|Cancel|OK|"},
      {Post(Box::ShowOkCancel, "a*nb", callback), "Notice|a\nb|Cancel|OK|"},
      {Post(Box::ShowOK, kTextId, callback), "Notice|" + byId + "|OK|"},
      {Post(Box::ShowOK, "a", callback), "Notice|a|OK|"},
      {Post(Box::ShowLeftOkCancel, kTextId, callback), "Notice|" + byId + "|Cancel|OK|"},
      {Post(Box::ShowLeftOkCancel, "a", callback), "Notice|a|Cancel|OK|"},
      {Post(Box::Show, std::function<std::string()>([] { return ""; })), ""},
      {Post(Box::ShowOK, "a"), ""},
      {Post(Box::ShowBuilding, kTextId), ""},
      {Post(Box::Delete), ""},
      {Post(Box::ShowHope, kTextId), ""},
  };
  for (const auto& form : kForms) {
    form.first();
    EXPECT_EQ(Shown(), form.second) << "form " << &form - kForms;
    MsgCenter::SendMsgEasy(Box::Hide);
    // Each row has to start from an empty screen, or a message that is ignored could pass or fail
    // on what the row before it left behind.
    EXPECT_EQ(Shown(), "");
  }
  // Payloads that do not fit are dropped without a complaint.
  EXPECT_TRUE(TakeComplaints().empty());
}

// The window has to close before the callback runs. If it closed afterwards, it would take away
// the third question, which the second callback has just asked. The callback of "first" was
// replaced by that of "second" and must not run, and neither the notice "underneath" nor "second"
// may remain beside the third question. Cancel then closes the window without adding to the trace.
TEST_F(MsgBoxTipTest, OkClosesFirstAndRunsOnlyTheLatestCallback) {
  std::string calls;
  MsgCenter::SendMsgEasy(Box::Show, "underneath");
  MsgCenter::SendMsgEasy(Box::ShowOkCancel, "first", Action<>([&] { calls += "first "; }));
  MsgCenter::SendMsgEasy(Box::ShowOkCancel, "second", Action<>([&] {
                           calls += "second ";
                           MsgCenter::SendMsgEasy(Box::ShowOkCancel, "third", Action<>([&] { calls += "third "; }));
                         }));
  RunFrames();
  Player::Click("OKBtn");
  EXPECT_EQ(Shown(), "Notice|third|Cancel|OK|");
  Player::Click("CancelBtn");
  EXPECT_EQ(calls, "second ");
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::MsgTip));
}

TEST_F(MsgBoxTipTest, EnterGivesTheAmberAnswerInsteadOfPressingWhatLiesUnderTheBox) {
  std::string calls;
  UIWindows::OpenWindow(WindowID::Shop);
  for (const MsgId id : {Box::ShowOkCancel, Box::ShowOK, Box::ShowLeftOkCancel}) {
    MsgCenter::SendMsgEasy(id, "sure?", Action<>([&] { calls += "ok "; }));
    Player::Press(Key::Return);
    EXPECT_EQ(Shown(), "");
  }
  EXPECT_EQ(calls, "ok ok ok ");
  const Action<> letGo = [&] { calls += "gone "; };
  // Both kinds of grave question want more than one quick Enter: the first, right after the
  // question, runs nothing, and one that comes 0.4 seconds later runs the callback. The first pass
  // takes AskToCommit, the second AskForGood.
  for (const bool destroys : {false, true}) {
    destroys ? kit::AskForGood("Let it go?", letGo) : kit::AskToCommit("Let it go?", letGo);
    calls.clear();
    Player::Press(Key::Return);
    EXPECT_EQ(calls, "") << "what is gone is gone";
    RunSeconds(0.4);
    Player::Press(Key::Return);
    EXPECT_EQ(calls, "gone ");
  }
  // Had one of the Enters reached the window underneath, the shop could have closed.
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::Shop));
}

// Were the Enter given to "sell" still counted, the first Enter on "burn" would be the second in
// all and would run it. So the trace is still empty after one Enter for each question, and only
// another Enter adds "burn".
TEST_F(MsgBoxTipTest, EnterForAReplacedQuestionDoesNotCountForTheNewOne) {
  std::string calls;
  for (const char* question : {"sell", "burn"}) {
    kit::AskToCommit(question, [&calls, question] { calls += question; });
    Player::Press(Key::Return);
    RunSeconds(0.4);
  }
  EXPECT_EQ(calls, "");
  Player::Press(Key::Return);
  EXPECT_EQ(calls, "burn");
}

TEST_F(MsgBoxTipTest, EnterAnswersAQuestionThatComesUpOverTheFieldInWhichItWasPressed) {
  UIWindows::OpenWindow(WindowID::Shop);
  // The field is built inside the shop, so that the question comes up over a field that has just
  // had the keyboard.
  Build(json::object{{"name", "Name"}, {"use", "Input"}}, &Loaded(WindowID::Shop)->Owner());
  Player::Type("Name", "ANA");
  Player::Press(Key::Return);
  bool answered = false;
  kit::Ask("Is that you?", [&] { answered = true; });
  // This Enter must count although another one has just ended the entry; Ask, unlike AskToCommit,
  // is content with a single one.
  Player::Press(Key::Return);
  EXPECT_TRUE(answered);
  // The field must have let go of the keyboard: with the question answered, these letters may not
  // end up in the name.
  Player::Type("xy");
  EXPECT_EQ(Player::Read("Name"), "ANA");
}

TEST_F(MsgBoxTipTest, EnterAnswersStackedCardsOneByOne) {
  int answers = 0;
  MsgCenter::SendMsgEasy(Box::ShowOkCancel, "sure?", Action<>([&] { ++answers; }));
  MsgCenter::SendMsgEasy(Box::Show, "by the way");
  // The first Enter goes to the notice, which came last, so no answer is counted. The second
  // answers the question beneath it, and the third finds nothing left to answer, so the count
  // stays at 1.
  for (const int expected : {0, 1, 1}) {
    Player::Press(Key::Return);
    EXPECT_EQ(answers, expected);
  }
}

TEST_F(MsgBoxTipTest, AScriptAsksAndReachesTheCardsWidgets) {
  const auto lua = [](const char* text) {
    // The panel is handed in as the chunk's argument, which the script picks up through its "..."
    // as box.
    return ScriptManager::Instance().GetLuaEnv()->Evaluate(text, {Loaded(WindowID::MsgTip)});
  };
  // The asserts stand in the same chunk as the message, before a frame has run, so the card must
  // be filled in as soon as the message is sent. The callback sets a global, because a local would
  // be out of reach for the later chunk that returns sold.
  lua(R"(MsgCenter.SendMsgEasy(UIMsgBoxTip.ShowOkCancel, "Sell it?", function() sold = true end)
         local box = ...
         assert(box.okOrCancel.active and box.okOrCancelText.text == "Sell it?"))");
  RunFrames();
  Player::Click("OKBtn");
  EXPECT_TRUE(lua("return sold").As<bool>());
}

TEST_F(MsgBoxTipTest, ALongMessageLeavesItsButtonsOnScreen) {
  // The text is one unbroken word of 4000 letters, so there is no space at which to wrap it.
  MsgCenter::SendMsgEasy(Box::ShowOkCancel, std::string(4000, 'm'), Action<>([] {}));
  RunFrames();
  // Here y grows upwards on a screen 1080 high, so OK must stay more than 72 above the lower edge
  // and the closing button below 1008.
  EXPECT_GT(Player::MiddleOf("OKBtn").y, 72);
  EXPECT_LT(Player::MiddleOf("TrueOrFalseCloseBtn").y, 1080 - 72);
}

TEST_F(MsgBoxTipTest, ACardsOwnButtonHidesOnlyThatCardAndFreesThePointer) {
  UIWindows::OpenWindow(WindowID::GasBonusPanel);
  MsgCenter::SendMsgEasy(Box::ShowHope, "hope", "");
  MsgCenter::SendMsgEasy(Box::ShowBuilding, "building", "");
  MsgCenter::SendMsgEasy(Box::Show, "short of PB", ShowStringType::PB);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::GasBonusPanel));
  RunFrames();
  Player::Click("ChargeBtn");
  // Of the three messages only the building card is left on screen; its empty second text accounts
  // for the double bar.
  EXPECT_EQ(Shown(), "Notice|building||");
  Player::Click("ShowBuildingValueCloseBtn");
  EXPECT_EQ(Shown(), "");
  // The window still counts as visible although all its cards are gone. The click on the charge
  // shop's button therefore has to get through to what lies beneath it.
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::MsgTip));
  Player::Click("ChargeShop/Frame_n/CloseBtn");
}

// The two messages use different cards, yet equal text makes the second take the place of the
// first. If both were up, one click on TrueBtn would leave the other standing.
TEST_F(MsgBoxTipTest, ANoticeThatSaysTheSameTakesThePlaceOfTheOther) {
  MsgCenter::SendMsgEasy(Box::Show, "The line is lost.");
  MsgCenter::SendMsgEasy(Box::ShowOK, "The line is lost.", Action<>([] {}));
  RunFrames();
  Player::Click("TrueBtn");
  EXPECT_FALSE(MsgBoxTipView::IsUp());
}

TEST_F(MsgBoxTipTest, TheTooltipFitsItsTextStaysOnScreenAndOutlivesItsHost) {
  const auto card = [] { return ui::Rectangle::Of(*Player::Find("ImageText")).ScreenArea(); };
  // So near the right and lower edges a card placed simply beside the mouse would stick out, so it
  // has to be pushed back in. The checks allow 0.01 for rounding.
  Player::MoveTo({1900, 10});
  HoverCtrl::Show("Gas", nullptr, {5, -5}, nullptr, false);
  RunFrames();
  const float narrow = card().Size().x;
  EXPECT_LE(card().max.x, 1920.01f);
  EXPECT_GE(card().min.y, -0.01f);

  UIWindows::OpenWindow(WindowID::WarehousePanel);
  HoverCtrl::Show("Feeds lamps and turrets", nullptr, {5, -5}, &ui::Rectangle::Of(*Player::Find("CloseBtn")), true);
  RunFrames();
  // The same card must grow with its text, not keep the width it had for "Gas".
  EXPECT_GT(card().Size().x, narrow + 100);

  // This destroys the button that the tooltip was given as its host. Showing another text
  // afterwards works only if the card did not go down with it.
  UIWindows::DeleteWindow(WindowID::WarehousePanel);
  RunFrames();
  HoverCtrl::Show("Still here", nullptr, {}, nullptr, false);
  RunFrames();
  EXPECT_TRUE(Player::Sees("Still here"));
  HoverCtrl::Hide();
  EXPECT_FALSE(Player::Sees("Still here"));
  EXPECT_TRUE(TakeComplaints().empty());
}

TEST_F(MsgBoxTipTest, ATooltipIsAttachedToAButton) {
  UIWindows::OpenWindow(WindowID::WarehousePanel);
  RunSeconds(0.5);
  Object* button = Player::Find("CloseBtn");
  HoverCtrl::AttachActions(button,
                           [button] {
                             HoverCtrl::Show("Shuts it", nullptr, {5, -5}, &ui::Rectangle::Of(*button), false);
                           },
                           HoverCtrl::Hide, {});
  for (const bool isOver : {true, false}) {
    Player::MoveTo(isOver ? Player::MiddleOf("CloseBtn") : Vec2{10, 10});
    RunFrames(2);
    EXPECT_EQ(Player::Sees("Shuts it"), isOver);
  }
}

// The row has a rectangle but nothing drawn, so Tip itself has to see to it that the pointer finds
// the row.
TEST_F(MsgBoxTipTest, ARowWithoutAPictureHasItsTooltipToo) {
  Object& row = World::Current().FindByTag("MainCanvas")->AddChild("Row");
  row.Add<ui::Rectangle>().SetSize({400, 60});
  kit::Node(&row).Tip("Between its texts");
  Player::MoveTo(Player::MiddleOf("Row"));
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Sees("Between its texts"));
  // The pointer already rests on the row, so the new text must replace the old one without another
  // wait or move.
  kit::Node(&row).Tip("Another thing moved up here");
  EXPECT_TRUE(Player::Sees("Another thing moved up here"));
}

TEST_F(MsgBoxTipTest, WhatAppearsUnderAMouseAtRestShowsItsTooltipOnlyOnceTheMouseMoves) {
  Player::MoveTo({960, 540});
  RunFrames(2);
  Object& row = World::Current().FindByTag("MainCanvas")->AddChild("Row");
  row.Add<ui::Rectangle>().SetSize({400, 60});
  kit::Node(&row).Tip("There is always one left over.");
  RunSeconds(1);
  EXPECT_FALSE(Player::Sees("There is always one left over."));
  // Ten units aside is still within the row, which is 400 wide, so it is the movement that counts
  // and not a fresh entry from outside.
  Player::MoveTo({970, 540});
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Sees("There is always one left over."));
}

TEST_F(MsgBoxTipTest, AFingerThatHasReadTheTooltipPressesNothing) {
  GlobalConfig::Current().platform = Platform::MOBILE;
  Object& button = World::Current().FindByTag("MainCanvas")->AddChild("Button");
  button.Add<ui::Rectangle>().SetSize({400, 60});
  button.Add<ui::Button>();
  int presses = 0;
  kit::Node(&button).Tip("Takes it down").OnClick([&presses] { ++presses; });
  // Whether the tooltip is up is read while the finger is still down. The half second after the
  // release gives a press time to arrive before the count is checked.
  const auto hold = [this](double seconds) {
    Input::FeedTouch(0, Player::MiddleOf("Button"), TouchPhase::Began);
    RunSeconds(seconds);
    const bool tells = Player::Sees("Takes it down");
    Input::FeedTouch(0, Player::MiddleOf("Button"), TouchPhase::Ended);
    RunSeconds(0.5);
    return tells;
  };
  // A touch of 0.3 seconds is a press and shows no tooltip. One of 0.6 seconds shows it, and its
  // release must not press, so the count stays at 1.
  EXPECT_FALSE(hold(0.3));
  EXPECT_EQ(presses, 1);
  EXPECT_TRUE(hold(0.6));
  EXPECT_EQ(presses, 1);
}

TEST_F(MsgBoxTipTest, ATapNamesAPictureThatHasNothingElseToDo) {
  GlobalConfig::Current().platform = Platform::MOBILE;
  Object& picture = World::Current().FindByTag("MainCanvas")->AddChild("Picture");
  picture.Add<ui::Rectangle>().SetSize({100, 100});
  kit::Node(&picture).Tip("Iron");
  // Each touch lasts only a tenth of a second, so a tooltip seen afterwards comes from the tap and
  // not from holding.
  const auto touch = [this](Vec2 from, Vec2 to) {
    Input::FeedTouch(0, from, TouchPhase::Began);
    RunSeconds(0.1);
    Input::FeedTouch(0, to, TouchPhase::Moved);
    Input::FeedTouch(0, to, TouchPhase::Ended);
    RunSeconds(0.1);
    return Player::Sees("Iron");
  };
  const Vec2 middle = Player::MiddleOf("Picture");
  // The picture is 100 wide, so 30 from its middle is still inside: this touch is turned down for
  // its movement, the next one for ending 200 away, outside the picture.
  EXPECT_FALSE(touch(middle, middle + Vec2{30, 0})) << "a finger that drags";
  EXPECT_FALSE(touch(middle + Vec2{30, 0}, middle + Vec2{200, 0})) << "one that leaves";
  EXPECT_TRUE(touch(middle, middle));
  // A tooltip called up by a tap has no finger to hold it, so it must stay until the next touch or
  // click.
  RunSeconds(5);
  EXPECT_TRUE(Player::Sees("Iron"));
  EXPECT_FALSE(touch({10, 10}, {10, 10})) << "the next tap puts it away";
  EXPECT_TRUE(touch(middle, middle));
  Player::ClickAt({10, 10});
  RunFrames(2);
  EXPECT_FALSE(Player::Sees("Iron")) << "and so does a click";
}

TEST_F(MsgBoxTipTest, OnAPhoneTheTooltipStandsAboveTheThumbThatHoldsIt) {
  GlobalConfig::Current().platform = Platform::MOBILE;
  Object& row = World::Current().FindByTag("MainCanvas")->AddChild("Row");
  row.Add<ui::Rectangle>().SetSize({400, 60});
  kit::Node(&row).Tip("Wards off stones");
  Input::FeedPointer({100, 100});
  Input::FeedTouch(0, {100, 100}, TouchPhase::Began);  // the thumb on the stick
  // The second finger holds the row while the pointer and the first finger rest at 100, 100. The
  // card must be placed by the row, not by either of those.
  Input::FeedTouch(1, Player::MiddleOf("Row"), TouchPhase::Began);
  RunSeconds(0.5);
  ASSERT_TRUE(Player::Sees("Wards off stones"));
  const ui::Area card = ui::Rectangle::Of(*Player::Find("ImageText")).ScreenArea(),
                 held = ui::Rectangle::Of(row).ScreenArea();
  EXPECT_GT(card.min.y, held.max.y);
  EXPECT_NEAR(card.min.x, held.min.x, 1);
}

TEST_F(MsgBoxTipTest, ATooltipGoesQuietlyWithAllWindows) {
  UIWindows::OpenWindow(WindowID::WarehousePanel);
  kit::Node(Player::Find("CloseBtn")).Tip("Leave it");
  Player::MoveTo(Player::MiddleOf("CloseBtn"));
  RunSeconds(0.5);
  ASSERT_TRUE(Player::Sees("Leave it"));
  // The canvas goes with the tooltip still up, which the ASSERT above makes sure of; tearing it
  // down in that state must not raise a complaint.
  DestroyNow(world.FindByTag("MainCanvas"));
  EXPECT_EQ(TakeComplaints(), std::vector<std::string>{});
}

TEST_F(MsgBoxTipTest, NamedAnswersAreThoseOfOneQuestion) {
  std::string went;
  kit::AskWhich("Which way?", {TxT::outTask_pve_back, [&] { went += "first "; }},
                {TxT::outTask_pve_depotOpen, [&] { went += "other "; }});
  RunFrames();
  ui::Player::Click("'Open the boot'");
  EXPECT_EQ(went, "other ");
  kit::Ask("Is that you?", [] {});
  RunFrames();
  ui::Player::Click("'Cancel'");
  // Cancel belongs to the new question alone. If a callback of AskWhich were still attached, the
  // trace would grow beyond "other ".
  EXPECT_EQ(went, "other ") << "the next question has answered the last one again";
}

}  // namespace
}  // namespace game
