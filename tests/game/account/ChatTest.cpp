// The chat's window, in the motel.
#include "engine/socket/SocketClient.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/MessageCenterInfo.h"
#include "game/net/NetClient.h"
#include "game/net/requests/NeighbourRequests.h"
#include "tests/game/account/Market.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

class ChatTest : public Market {
 protected:
  ChatTest() { Player::Click("ChatBtn"); }
};

TEST_F(ChatTest, TheChatShowsEachLineOfItsOwnChannelOnce) {
  for (const char* line : {R"({"id": 901, "channel": "global", "from": {"nickname": "Eve"}, "message": "first"})",
                           R"({"id": 901, "channel": "global", "from": {"nickname": "Eve"}, "message": "again"})",
                           R"({"id": 902, "channel": "R1", "from": {"nickname": "Bob"}, "message": "elsewhere"})"}) {
    const JsonObject entry = JsonObject::Parse(line);
    model::Messages().AddLogMessage(entry.Get<int>("id"), entry);
  }
  MsgCenter::SendMsgEasy(UIChat::OnChat);
  RunFrames(2);
  EXPECT_TRUE(Player::Sees("first"));
  EXPECT_FALSE(Player::Sees("again"));
  EXPECT_FALSE(Player::Sees("elsewhere"));
}

TEST_F(ChatTest, ThePlayerTypesAtOnceAndLeavesWithOneEscape) {
  Player::Type("Hello?");
  EXPECT_EQ(Player::Read("InputField"), "Hello?");
  Player::Press(Key::Escape);
  RunSeconds(0.5);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::Chat));
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::Menu_Main));
}

TEST_F(ChatTest, AfterASecondEnterTypingGoesOnAndThePlayersOwnLineIsNoNews) {
  servers->Faults().AnswerLate(SendChatRequest::kRoute.route, std::chrono::milliseconds(300));
  Player::Type("One moment");
  for (int times = 0; times < 2; ++times) Player::Press(Key::Return);
  Player::Type("Coming");
  EXPECT_EQ(Player::Read("InputField"), "Coming");
  Player::Press(Key::Return);
  EXPECT_TRUE(WaitUntil([] { return Player::Read("InputField").empty(); })) << "though the first answer was not there";
  Player::Click("ChatPanel/CloseBtn");
  ASSERT_TRUE(WaitUntil([] { return model::Messages().logMessage.Size() == 2; }));
  RunFrames(2);
  EXPECT_FALSE(Player::Find("ChatBtn/Unread"));
}

TEST_F(ChatTest, ADotOnTheMotelsButtonTellsThatANeighbourHasSpoken) {
  const auto hear = [this](int id, const char* channel) {
    const std::string line = fmt::format(
        R"({{"id": {}, "channel": "{}", "from": {{"nickname": "Eve"}}, "message": "Hello?"}})", id, channel);
    model::Messages().AddLogMessage(id, JsonObject::Parse(line));
    MsgCenter::SendMsgEasy(UIChat::OnChat);
    RunFrames(2);
  };
  const auto isMarked = [] { return Player::Find("ChatBtn/Unread") != nullptr; };
  hear(901, "global");
  EXPECT_FALSE(isMarked()) << "the player is reading it";
  Player::Click("ChatPanel/CloseBtn");
  hear(902, "R1");
  EXPECT_FALSE(isMarked()) << "a match's own channel is not shown here";
  hear(903, "global");
  EXPECT_TRUE(isMarked());
  KeepShot("chat-dot");
  Player::Click("ChatBtn");
  RunFrames(2);
  EXPECT_FALSE(isMarked());
}

// A player who writes without end must not slow other players' games down.
TEST_F(ChatTest, AFloodCostsNothingWhileTheWindowIsShutAndLeavesTheLastHundredLines) {
  const auto rows = [] {
    Object* list = Ref<Object>(Player::Find("ChatPanel"))->FindBelow("Chat")->Parent();
    return std::ranges::count_if(list->Children(), [](const Object* row) { return row->IsActive(); });
  };
  const auto say = [](int id) {
    const std::string line = fmt::format(
        R"({{"id": {}, "channel": "global", "from": {{"nickname": "Eve"}}, "message": "line {} of many"}})", id, id);
    model::Messages().AddLogMessage(id, JsonObject::Parse(line));
    MsgCenter::SendMsgEasy(UIChat::OnChat);
  };
  Player::Click("ChatPanel/CloseBtn");
  for (int id = 1000; id < 3000; ++id) say(id);
  Player::Click("ChatBtn");
  RunSeconds(0.5);
  EXPECT_EQ(rows(), 100);
  EXPECT_TRUE(Player::Sees("line 2999 of many"));
  say(3000);
  RunSeconds(0.5);
  EXPECT_EQ(rows(), 100);
  EXPECT_TRUE(Player::Sees("line 3000 of many"));
  EXPECT_GT(Player::MiddleOf("'line 2999 of many'").y, Player::MiddleOf("'line 3000 of many'").y);

  auto& list = *Ref<Object>(Player::Find("ChatPanel"))->GetBelow<ui::ScrollView>();
  list.SetNormalizedPosition({0, 0.5f});
  RunSeconds(0.5);
  say(3001);
  RunSeconds(0.5);
  EXPECT_GT(list.NormalizedPosition().y, 0.4f)
      << "a new line does not scroll the list for a player who reads further up";
}

TEST_F(ChatTest, ALineThatWasLostIsOpenedAgainWithTheWindow) {
  Player::Click("ChatPanel/CloseBtn");
  DropLines();
  RunSeconds(1, 0.1);
  Player::Click("ChatBtn");
  Player::Type("InputField", "  still there  ");
  EXPECT_TRUE(WaitUntil([this] {
    RunSeconds(0.5, 0.1);
    if (Player::Find("ShowStringCloseBtn")) Player::Click("ShowStringCloseBtn");  // the line was not back yet
    if (Player::Read("InputField").empty()) return Player::Sees("still there");
    if (Player::CanPress("ButtonSend")) Player::Click("ButtonSend");
    return false;
  }));
}

TEST_F(ChatTest, AReaderOfTheChatHearsTheNeighboursAgainAfterALostLine) {
  const auto isConnected = [] {
    return NetClient::IsHaveConnection(NetClientType::Chat) &&
           NetClient::GetInstance(NetClientType::Chat).Status() == SocketState::Connected;
  };
  ASSERT_TRUE(WaitUntil(isConnected));
  DropLines();
  ASSERT_TRUE(WaitUntil([&] { return !isConnected(); }));
  EXPECT_TRUE(WaitUntil([&] {
    RunFrames(1, 0.1);
    return isConnected();
  }));
}

TEST_F(ChatTest, AChatTokenThatANewSignInHasReplacedIsNotReported) {
  const auto isConnected = [] { return NetClient::IsHaveConnection(NetClientType::Chat); };
  Player::Click("ChatPanel/CloseBtn");
  NetClient::GetInstance(NetClientType::Chat).Disconnect();
  const std::string userID = std::exchange(model::Player().userID, "");
  Player::Click("ChatBtn");
  ASSERT_TRUE(WaitUntil(isConnected));
  ASSERT_TRUE(WaitUntil([&] { return !isConnected(); }));

  model::Player().userID = userID;
  Player::Click("ChatPanel/CloseBtn");
  Player::Click("ChatBtn");
  EXPECT_TRUE(WaitUntil(isConnected));
}

TEST_F(ChatTest, AChatTokenThatHasExpiredOnTheWayIsReplacedByTheNewOne) {
  const auto isIn = [] { return NetClient::GetInstance(NetClientType::Chat).IsLogined(); };
  ASSERT_TRUE(WaitUntil(isIn));
  const std::string key = std::exchange(model::Login().Token, "old");
  NetClient::GetInstance(NetClientType::Chat).Disconnect();
  EXPECT_FALSE(RunUntil(isIn, 8));
  model::Login().Token = key;
  EXPECT_TRUE(WaitUntil(isIn));
  EXPECT_FALSE(Player::Find("ShowStringCloseBtn")) << "the player need not be told";
}

}  // namespace
}  // namespace game
