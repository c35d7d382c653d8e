// Signing in again over a fresh line, recording it, and playing the recording back without a server.
#include "game/data/player/PlayerInfo.h"
#include "game/net/replay/NetVirtual.h"
#include "game/net/requests/DayRequests.h"
#include "game/net/requests/HeroRequests.h"
#include "tests/game/net/SessionTest.h"

namespace game {
namespace {

class ReplayTest : public SessionTest {
 protected:
  // SwitchTo does what the virtual scene does when it starts.
  static void SwitchTo(NetLine line) {
    Face::facade().ModifyModel<NetVirtual_Model>().line = line;
    INotice notice;
    Net_Virtual_Finish().Execute(notice);
  }

  bool Replays(std::string_view handler) {
    const int before = listener->Count(handler);
    return RunUntil([&] { return listener->Count(handler) > before; }, 60);
  }
};

TEST_F(ReplayTest, TheRealLineStartsAFreshModelForTheSamePlayer) {
  ASSERT_TRUE(SignIn());
  const std::string user = model::Login().UserID;
  SwitchTo(NetLine::RealNet);
  EXPECT_TRUE(model::Buildings().allBuildings.Empty());
  ASSERT_TRUE(Hears("PushEnd"));
  EXPECT_EQ(model::Player().userID, user);
  EXPECT_FALSE(model::Player().teachGuides.empty());
  EXPECT_TRUE(boxes.all.empty());
}

TEST_F(ReplayTest, ARecordingHoldsNoTokenAndPlaysBackWithoutAServer) {
  ASSERT_TRUE(SignIn());
  SwitchTo(NetLine::RecordNet);
  ASSERT_TRUE(Hears("PushEnd"));
  const std::vector<std::string> buildings = model::Buildings().allBuildings.Keys();
  ASSERT_TRUE(DayAndNightRequest().Request());
  ASSERT_TRUE(Hears("DayResponseCallBack"));
  servers.Push(model::Login().UserID, "OnUpdateHunger", {{"leftTime", 7777}});
  ASSERT_TRUE(Hears("OnUpdateHunger"));

  SwitchTo(NetLine::VirtualNet);
  const std::string recording = Files::Read(Files::Persistent() / "net_virtual.json").value();
  EXPECT_EQ(recording.find(model::Login().Token), std::string::npos);
  EXPECT_EQ(recording.find(NetClient::kStateHandler), std::string::npos);
  ASSERT_TRUE(Settle([&] { return servers.PlayersOnline() == 0; }));

  model::Login().Token = "that of a later day";
  ASSERT_TRUE(Replays("PushEnd"));
  EXPECT_EQ(model::Buildings().allBuildings.Keys(), buildings);

  HeroStatusRequest().Request();
  EXPECT_FALSE(Replays("HeroStatusResponse")) << "it was never asked";
  EXPECT_GT(model::Player().hungerLeftTime, 7777) << "what came after the next reply waits for its request";
  DayAndNightRequest().Request();
  ASSERT_TRUE(Replays("OnUpdateHunger"));
  EXPECT_TRUE(model::Player().recordTime);
  EXPECT_NEAR(model::Player().hungerLeftTime, 7777, 77);

  NetClient::Destroy();
  RunFrames();
  EXPECT_FALSE(world.FindByName("#Net_Virtual#"));
}

}  // namespace
}  // namespace game
