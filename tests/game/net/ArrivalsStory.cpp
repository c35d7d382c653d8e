// What comes up by itself at home: one thing at a time, in the same order every day, until the player has read it.
#include "game/base/hud/InfoText.h"
#include "game/core/GameSceneID.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/depot/ReceivedItems.h"
#include "game/data/player/LoginInfo.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/framework/ui/kit/Arrivals.h"
#include "game/net/NetHandler.h"
#include "services/motel/News.h"
#include "services/motel/Tidings.h"
#include "services/outings/Outings.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

class ArrivalsStory : public MotelTest {
 protected:
  using Names = std::vector<std::string>;

  static inline const Names kAll{"result", "meeting", "absence", "haul", "lost bag", "notice"};

  // Up names what is open of all that waits its turn.
  static Names Up() {
    Names up;
    const std::pair<WindowID, const char*> windows[] = {{WindowID::NightDefenceResultPanel, "result"},
                                                        {WindowID::WorkSuggestMeeting, "meeting"},
                                                        {WindowID::LogStatisticsPanel, "absence"},
                                                        {WindowID::GetItem, "haul"},
                                                        {WindowID::NewAchievementPanel, "goal"}};
    for (const auto& [window, name] : windows)
      if (UIWindows::IsVisible(window)) up.emplace_back(name);
    if (MsgBoxTipView::IsUp())
      up.emplace_back(Player::Sees("is home, but the bag is not.") ? "lost bag"
                      : Player::Sees("does not fit this version")  ? "notice"
                                                                   : "another box");
    return up;
  }

  static void Read(const std::string& name) {
    if (name == "result") Click({"ReConnectOKButton", "EndOKButton"});
    if (name == "absence") Player::Click("TrueButton");
    if (name == "haul") Player::Click("GetItemPanel/CloseBtn");
    for (int press = 0; press < 100 && Up() == Names{name}; ++press) Player::Press(Key::Return);
  }

  // The game goes on, whoever signs in next.
  void LoseTheLineAndSignIn(const std::string& name) {
    AwaitQuietLine();  // so that the servers have the receipts
    servers->Faults().DropAt("connector.handshake", 1000);
    DropLines();
    Await("the way out", [] { return Player::Sees("The connection to the server is lost"); });
    servers->Faults().Clear();
    Player::Click("TrueBtn");
    WaitForScene(GameSceneID::Login);
    SignIn(name);
  }

  void LetEverythingWait(services::Player& player) {
    services::TellUntilShown(player, "OnNightOver", {{"destroyedCount", 1}});
    services::TellUntilShown(player, "OnMeeting", {{"gateDestroyed", 0}, {"towerDestroyed", 0}});
    const auto comeHome = [&](size_t hero, std::vector<ItemInfo> found, services::Bag bag) {
      const int place = int(GameSceneID::OffLine_PVE);
      const std::string outing = services::SendOut(player, player.account.heroes[hero], place, 600).guid;
      services::BringHome(player, outing, {found, 60}, bag);
    };
    comeHome(0, {{ItemType::Material_Rubbish, 1001, 2}}, services::Bag::IsHome);
    comeHome(1, {}, services::Bag::StayedThere);
    services::Tell(player, services::kNoLongerFits);
    json::object states = player.account.states.Write();
    states["Absence"] = json::object{{"seconds", 600}, {"water", 5}};
    player.account.states = services::States(states);
  }
};

TEST_F(ArrivalsStory, EachIsSeenAloneInItsTurnAndOnceHoweverOftenThePlayerQuits) {
  const std::string user = model::Login().UserID;
  Quit();
  servers->WithPlayer(user, [this](services::Player& player) { LetEverythingWait(player); });
  for (size_t next = 0; next <= kAll.size(); ++next) {
    Launch();
    SignIn();
    for (size_t seen = next; seen < std::min(next + 2, kAll.size()); ++seen) {
      SCOPED_TRACE(kAll[seen]);
      Await(kAll[seen], [] { return !Up().empty(); });
      EXPECT_EQ(Up(), Names{kAll[seen]});
      RunSeconds(1.5, 0.1);
      KeepShot("Story_arrival_" + kAll[seen]);
      EXPECT_EQ(Up(), Names{kAll[seen]});
      if (seen == next) Read(kAll[seen]);  // the next one is open when the player quits
      RunFrames(3);
    }
    if (next < kAll.size()) Quit();
  }
  RunSeconds(8, 0.1);
  EXPECT_EQ(Up(), Names{});
  EXPECT_TRUE(InStep());
}

// The list of hauls is open when the line is lost for good. The game goes on, and another player signs in first.
TEST_F(ArrivalsStory, WhatALostLineHasClosedWaitsForItsOwnPlayer) {
  const std::string user = model::Login().UserID;
  Quit();
  servers->WithPlayer(user, [this](services::Player& player) { LetEverythingWait(player); });
  Launch();
  SignIn();
  const auto readOn = [this](const Names& due) {
    for (const std::string& name : due) {
      Await(name, [] { return !Up().empty(); });
      ASSERT_EQ(Up(), Names{name});
      RunSeconds(1.5, 0.1);
      Read(name);
      RunFrames(3);
    }
  };
  readOn({"result", "meeting", "absence"});
  Await("the haul", [] { return Up() == Names{"haul"}; });
  LoseTheLineAndSignIn("Somebody else");
  RunSeconds(4, 0.1);
  EXPECT_THAT(Up(), testing::Each("goal"));
  LoseTheLineAndSignIn("Tester");
  readOn({"haul", "lost bag", "notice"});
  RunSeconds(4, 0.1);
  EXPECT_EQ(Up(), Names{});
}

TEST_F(ArrivalsStory, WhatAPlayerGainedDuringAnOutingIsToldToNobodyElse) {
  for (const char* name : {"Tester", "Somebody else"}) {
    Player::Click("StoreBtn");  // an open window lets the notice wait until the line is lost
    Await("the store", [] { return UIWindows::IsVisible(WindowID::Store); });
    LevelScene::set_id(int(GameSceneID::PVE_Fuel_Beh));  // only while the push is read
    FindNetHandler("UpdateItems")(
        {.callbackName = "UpdateItems",
         .code = NetCode::OK,
         .response = JsonObject::Parse(R"({"delta": [{"itemType": 16, "itemID": 1002, "count": 5}]})")});
    LevelScene::set_id(int(GameSceneID::Main_Motel));
    LoseTheLineAndSignIn(name);
    EXPECT_EQ(RunUntil([] { return Player::Sees("Brick"); }, 8), name == std::string("Tester")) << name;
    RunSeconds(5, 0.1);  // until the notice has gone
  }
}

TEST_F(ArrivalsStory, NewsThatAQuestionOrARefusalHasReplacedComesAgain) {
  constexpr const char* kNews = "The lorry has a flat tyre.";
  RunSeconds(2, 0.1);
  int receipts = 0;
  kit::Arrivals::HandIn({.id = kNews, .words = [] { return std::string(kNews); }, .read = [&] { ++receipts; }});
  const auto isUp = [] { return MsgBoxTipView::IsTelling(kNews); };
  Await("the news", isUp);
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, std::string("No petrol."));
  RunSeconds(1);
  Player::Press(Key::Return);
  EXPECT_EQ(receipts, 0);
  Await("the news after a refusal", isUp);
  MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowOkCancel, std::string("Sell the tyre?"), Action<>([] {}));
  RunSeconds(1);
  Player::Click("OKBtn");
  Await("the news after a question", isUp);
  EXPECT_EQ(receipts, 0);
  RunSeconds(1);
  Player::Press(Key::Return);
  RunSeconds(2, 0.1);
  EXPECT_EQ(receipts, 1);
  EXPECT_FALSE(MsgBoxTipView::IsUp());
}

TEST_F(ArrivalsStory, WhatComesUpByItselfWaitsForWhatThePlayerHasOpened) {
  Player::Click("StoreBtn");
  Await("the store", [] { return UIWindows::IsVisible(WindowID::Store); });
  MsgCenter::SendMsgEasy(UIGetItem::Show, std::vector<ItemInfo>{{ItemType::Material_Rubbish, 1001, 2}});
  RunSeconds(2, 0.1);
  EXPECT_EQ(Up(), Names{});
  Player::Press(Key::Escape);
  Await("the list", [] { return Up() == Names{"haul"}; });
  MsgCenter::SendMsgEasy(UIGetItem::Show, std::vector<ItemInfo>{{ItemType::Material_Rubbish, 1002, 7}});
  RunSeconds(1);
  EXPECT_TRUE(Player::Sees("X2") && Player::Sees("X7")) << "a list that comes later is added";
  Player::Click("GetItemPanel/CloseBtn");
  RunSeconds(2, 0.1);
  EXPECT_EQ(Up(), Names{});
}

TEST_F(ArrivalsStory, WhatTwoHeroesBringHomeIsAddedUp) {
  const ItemInfo furniture{ItemType::Material_Rubbish, 1001, 2}, water{ItemType::Water, 1001, 1},
      tins{ItemType::Food, 1001, 3};
  for (const std::vector<ItemInfo>& found : {std::vector{furniture, water}, {tins, furniture}}) {
    MsgCenter::SendMsgEasy(ReceivedList::Add, ReceivedItems{.items = found});
    RunSeconds(1, 0.1);
  }
  EXPECT_TRUE(Player::Sees("Broken furniture X4"));
  EXPECT_EQ(World::Current().FindAllByType<InfoText>().size(), 3);
}

}  // namespace
}  // namespace game
