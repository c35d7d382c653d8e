// The channels and the platform connector, with the stand-in and with a platform that fails.
#include <gmock/gmock.h>

#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Shops.h"
#include "game/net/AppConfig.h"
#include "game/update/channels/AndroidSDKHelper.h"
#include "game/update/channels/ChannelManager.h"
#include "game/update/channels/PurchaseOutbox.h"
#include "game/update/scripted/PlatformConnector.h"
#include "tests/support/GameTest.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

using testing::ElementsAre, testing::HasSubstr, testing::Not;

// Feeds the channels and the platform connector with replies, good and bad, and checks what
// reaches the login data, the configuration and the stored purchases. Init chooses the channel and
// comes before InitSDK, OnLogin and OnPay, because one channel accepts a reply that another
// ignores. An Activity plays the platform and often answers only in a later frame, so tests run
// frames before they look. BrokenActivity throws at every call, which lets a start fail.
struct BrokenActivity : Activity {
  void Call(const std::string&, const Arguments&) override { throw std::runtime_error("not today"); }
};

using ChannelsTest = GameTest;

TEST_F(ChannelsTest, TheTableKnowsExactNamesOnly) {
  ChannelManager& channels = ChannelManager::Instance();
  // The lower-case name is not in the table, so the channel falls back on the internal test
  // version.
  channels.Init("google_android");
  EXPECT_TRUE(channels.IsInternalVersion());
  EXPECT_EQ(channels.GetSaveName("1.2.3"), "kestrelkit_test.apk");

  int ready = 0;
  channels.Init("Dev_Windows");
  channels.InitSDK([&] { ++ready; });
  // This channel calls back within InitSDK, while Google_Android below needs frames for the
  // platform's answer.
  EXPECT_EQ(ready, 1);
  EXPECT_EQ(channels.GetSaveName("1.2.3"), "Fenmarch_v1.2.3/Fenmarch.exe");

  channels.Init("Google_Android");
  channels.InitSDK([&] { ++ready; });
  EXPECT_EQ(ready, 1);
  RunFrames(2);
  // A second answer from the platform must not call the callback again, so the count stays at 2.
  AndroidSDKListener::Instance().InitCallback("again");
  EXPECT_EQ(ready, 2);
  EXPECT_THAT(AppConfig::Current().loginChannelIDs, ElementsAre(LoginChannel::Google, LoginChannel::Facebook));
}

TEST_F(ChannelsTest, ALoginReplyCountsOnlyInTheChannelsOwnForm) {
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"Google_Android", "Facebook|abc|more", "abc"},
      {"Google_Android", "Google", ""},
      {"Google_Android", "WeChat|abc", ""},
      {"Google_Android", "", ""},
      {"WeChat_Android", "WeChat_Android|abc", "abc"},
      {"WeChat_Android", "Google|abc", ""},
  };
  for (auto [channel, reply, code] : cases) {
    // The code is cleared each time, or the code of an earlier case could pass for this one.
    // "Facebook|abc|more" gives abc, whereas "Google" has no code after a bar and gives nothing.
    model::Login().Code.clear();
    ChannelManager::Instance().Init(channel);
    ChannelManager::Instance().OnLogin(reply);
    EXPECT_EQ(model::Login().Code, code) << reply;
  }
}

TEST_F(ChannelsTest, APlatformThatFailsAtTheStartIsReportedAndAskedAgain) {
  // The platform is asked during the start, so it has to be replaced before.
  Activity::SetCurrent(std::make_shared<BrokenActivity>());
  Start();
  ASSERT_TRUE(WaitUntil([] { return ui::Player::Sees("Retry"); }));
  EXPECT_THAT(TakeErrors(), ElementsAre("the platform call TestChannelInit failed: not today"));
  Activity::SetCurrent(nullptr);
  RunSeconds(0.5);
  ui::Player::Click("ButtonTwo/Button");
  WaitForScene(GameSceneID::Login);
}

TEST_F(ChannelsTest, APurchaseWithoutALineIsKeptSealedUntilTheServerCreditsIt) {
  const int goods = StaticData::Current().AllStaticFix<ChargeShopFix>().Keys().front();
  ChannelManager::Instance().Init("Google_Android");
  // Two fields are too few, so this message leaves no purchase: only the next one is waiting after
  // the restart.
  ChannelManager::Instance().OnPay("pb_1,too short");
  ChannelManager::Instance().OnPay(fmt::format("pb_{},unused,the-token", goods));
  EXPECT_THAT(Files::Read(home / "purchases").value(), Not(HasSubstr("the-token")));
  Quit();

  // The first attempt to charge loses its connection, so the purchase has to be kept and sent
  // again.
  servers->Faults().DropAt(ChargeRequest::kRoute.route);
  Launch();
  SignIn("Tess");  // only testers may buy from the stand-in
  EXPECT_EQ(PurchaseOutbox::Instance().Waiting(), 1u);
  // Must be read before frames run, because the credit may arrive in any of them.
  const int before = model::Player().currAssestsData.Get(IdentityValueType::PB);
  ASSERT_TRUE(WaitUntil([&] {
    RunFrames();
    return PurchaseOutbox::Instance().Waiting() == 0;
  }));
  EXPECT_GT(model::Player().currAssestsData.Get(IdentityValueType::PB), before);
  // False means that the fault has been used up, which proves that one attempt did fail.
  EXPECT_FALSE(servers->Faults().Take(ChargeRequest::kRoute.route));
  Quit();
  EXPECT_EQ(PurchaseOutbox::Instance().Waiting(), 0u);
}

TEST_F(ChannelsTest, TheConnectorTakesOnlyAWholeSuccessfulLogin) {
  // Creates the receiver first, so that the messages below find it.
  PlatformConnector::GetInstance();
  const auto send = [](int status, const char* command, const char* data) {
    Activity::SendNativeMessage(
        "BrevanePlatformConnector", "OnBrevanePlatformMessage",
        fmt::format(R"({{"status": {}, "command": "{}", "message": {}}})", status, command, data));
    // Code and ID are joined, so that one comparison shows a change in either.
    return model::Login().Code + "/" + model::Login().OpenID;
  };
  const char* login = "send_auth_resp_user_info";
  EXPECT_EQ(send(0, login, R"({"errCode": 0, "code": "a", "id": "me"})"), "a/me");
  // A reply without an ID is accepted and leaves the earlier ID in place.
  EXPECT_EQ(send(0, login, R"({"errCode": 0, "code": "b"})"), "b/me");
  EXPECT_EQ(send(1, login, R"({"errCode": 0, "code": "c"})"), "b/me");
  EXPECT_EQ(send(0, "logout", R"({"errCode": 0, "code": "c"})"), "b/me");
  // In turn: an error code, no login code, no error code, no object, and broken JSON. Each must
  // leave the earlier login untouched.
  for (const char* data :
       {R"({"errCode": 5, "code": "c"})", R"({"errCode": 0, "id": "x"})", R"({"code": "c"})", "7", "{"})
    EXPECT_EQ(send(0, login, data), "b/me") << data;

  PlatformConnector::GetInstance().Login();
  RunFrames(2);
  EXPECT_THAT(model::Login().Code, HasSubstr("guest-"));
  // Refused messages are dropped silently.
  EXPECT_THAT(TakeErrors(), testing::IsEmpty());
}

}  // namespace
}  // namespace game
