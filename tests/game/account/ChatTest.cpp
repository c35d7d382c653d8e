// The chat's window, in the motel.
#include "game/data/social/MessageCenterInfo.h"
#include "tests/game/account/Market.h"

namespace game {
namespace {

using ui::Player;

class ChatTest : public Market {
 protected:
  ChatTest() { Player::Click("ChatBtn"); }

  static void Say(const std::string& line) {
    Player::Type("InputField", line);
    Player::Click("ButtonSend");
  }
};

TEST_F(ChatTest, ItShowsEachLineOfItsOwnChannelOnce) {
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

TEST_F(ChatTest, ALineThatWasLostIsOpenedAgainWithTheWindow) {
  Player::Click("ChatPanel/CloseBtn");
  servers->DropLines();
  RunSeconds(1, 0.1);
  Player::Click("ChatBtn");
  ASSERT_TRUE(WaitUntil([this] {
    if (Player::Find("ShowStringCloseBtn")) Player::Click("ShowStringCloseBtn");  // there was no line yet
    Say("  still there  ");
    RunSeconds(1, 0.1);
    return Player::Sees("still there");
  }));
  EXPECT_EQ(Player::Read("InputField"), "") << "what has been sent is gone from the field";
}

}  // namespace
}  // namespace game
