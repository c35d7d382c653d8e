// The session, as scripts can use and patch it.
#include "game/net/NetChain.h"

#include <gmock/gmock.h>

#include "engine/core/Json.h"
#include "engine/script/Machine.h"
#include "game/Game.h"
#include "game/data/player/PlayerInfo.h"
#include "game/net/replay/NetClient_Record.h"
#include "game/scriptframe/ScriptManager.h"
#include "tests/game/net/SessionTest.h"

namespace game {
namespace {

// Lua is static so that the lambdas without captures that are passed to Settle can call it.
class NetChainTest : public SessionTest {
 protected:
  static script::Value Lua(std::string_view text) {
    return scriptframe::ScriptManager::Instance().GetLuaEnv()->Evaluate(text);
  }
};

TEST_F(NetChainTest, AScriptSendsARequestAndBindsAPush) {
  // Both handlers write into one list, so the test can check what arrived and in which order.
  Lua(R"(require "NetChain"
         heard = {}
         NetChain:Handle("Day", function(reply, client) heard[#heard + 1] = reply.code .. "/" .. client end)
         NetChain:Handle("Hunger", function(push) heard[#heard + 1] = push.leftTime end))");
  // The connection is reported as made, but nobody has signed in yet, so the request must return
  // false rather than be sent.
  INotice notice;
  Player_Connect_Success().Execute(notice);
  const char* ask = R"(return NetChain.Request("logic.commHandler.day", "{}", "Day", NetClientType.GameServer))";
  EXPECT_FALSE(Lua(ask).As<bool>());

  ASSERT_TRUE(SignIn());
  // The body must be a JSON object. An array is refused with an error, not with false.
  EXPECT_ANY_THROW(Lua(R"(NetChain.Request("logic.commHandler.day", "[]", "Day", NetClientType.GameServer))"));
  Lua(R"(NetChain.BindPush("OnUpdateHunger", "Hunger", NetClientType.GameServer))");
  EXPECT_TRUE(Lua(ask).As<bool>());
  // The reply has to be in the list before the push is sent; otherwise the order of the two
  // entries would be open.
  ASSERT_TRUE(Settle([] { return Lua("return #heard").As<int>() == 1; }));
  servers.Push(model::Login().UserID, "OnUpdateHunger", {{"leftTime", 42}});
  ASSERT_TRUE(Settle([] { return Lua("return #heard").As<int>() == 2; }));

  // The reply adds its code 200 and the client 1 as 200/1, and the push adds its leftTime of 42.
  EXPECT_EQ(Lua("return table.concat(heard, ' ')").As<std::string>(), "200/1 42");
  EXPECT_EQ(model::Player().hungerLeftTime, 42) << "the session's own handler has had its copy";
  EXPECT_EQ(listener->Count("Lua.Day"), 0);
  EXPECT_THAT(TakeComplaints(), testing::IsEmpty());
}

// Messages arrive on the socket's thread, where no script may run.
TEST_F(NetChainTest, ScriptsMayReadAndRecordEveryMessage) {
  // The counters and replacements are in place before the recording client is installed and the
  // sign-in starts, so the messages of the sign-in are counted. The replaced check still has to
  // return a code, and takes 200 for a message without one.
  Lua(R"(codes, written, filed = 0, 0, 0
         replace("NetClient", "CheckResponseCode", function(data) codes = codes + 1 return data:ToTable().code or 200 end)
         replace("NetMessage_Record", "Write", function(self, message)
           written = written + 1
           self.callbackName = message.callbackName
         end)
         replace("NetMessage_Record_List", "Record", function() filed = filed + 1 end))");
  NetClient_Record::ReplaceNet();
  ASSERT_TRUE(SignIn());
  EXPECT_GT(Lua("return codes").As<int>(), 10);
  EXPECT_GT(Lua("return written").As<int>(), 10);
  // Equal counts show that each record that was written has also been filed.
  EXPECT_EQ(Lua("return written").As<int>(), Lua("return filed").As<int>());
}

TEST_F(NetChainTest, AScriptThatFailsAtAMessageLosesNone) {
  // Both replacements fail whenever they are called. The sign-in must succeed all the same, and
  // the two error texts must turn up among the complaints.
  Lua(R"(replace("NetClient", "CheckResponseCode", function() error "no code" end)
         replace("NetMessage_Record", "Write", function() error "no pen" end))");
  NetClient_Record::ReplaceNet();
  EXPECT_TRUE(SignIn());
  EXPECT_THAT(TakeComplaints(), testing::IsSupersetOf({testing::HasSubstr("no code"), testing::HasSubstr("no pen")}));
}

TEST_F(NetChainTest, AScriptReplacesAHandlerAndReadsTheModel) {
  // The script's function stands in for the game's own, so the item list reaches the script but
  // not the depot. That is why the depot still counts 0 chips below.
  Lua(R"(replace("NetBehaviour", "UpdateItems", function(message)
           if message.code == NetCode.OK then stacks = #message.response:ToTable().items end
         end))");
  ASSERT_TRUE(SignIn());
  EXPECT_GT(Lua("return stacks").As<int>(), 0);
  EXPECT_EQ(Lua("return DepotDataHelper.GetItemCount(ItemType.Material_Chip, 1001)").As<int>(), 0);
  EXPECT_EQ(Lua("return GameData.Dynamic().netBuildings.buildingsInfo:GetDefenseDoor().currHpPercent").As<int>(), 100);
  EXPECT_EQ(Lua("return GameData.Dynamic().netClient.playerInfo.userID").As<std::string>(), model::Login().UserID);
  // The change is made in C++ and read through Lua at once, which shows that the script sees the
  // live object. The processID of 1 is the key under which ProgressDict holds it.
  model::Buildings().GetDefenseDoor()->UpdateProgress({.buildLeftTime = 9, .processID = 1});
  EXPECT_EQ(Lua("return GameData.Dynamic().netBuildings.buildingsInfo:GetDefenseDoor().ProgressDict[1].buildLeftTime")
                .As<int>(),
            9);
  EXPECT_EQ(Lua("return NetKey.TOKEN").As<std::string>(), "token");
  EXPECT_TRUE(Lua("return NetClient.GetInstance(NetClientType.GameServer, ''):IsLogined()").As<bool>());
}

}  // namespace
}  // namespace game
