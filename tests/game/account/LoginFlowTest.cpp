// The sign-in against the real services, without a window: the successful way, and every failure on it.
#include <gmock/gmock.h>

#include "engine/core/Files.h"
#include "engine/core/Signal.h"
#include "engine/script/Machine.h"
#include "engine/ui/events/Surprise.h"
#include "game/Game.h"
#include "game/account/Analytics.h"
#include "game/account/LoginBehaviour.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/local/LocalStorage.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/Face.h"
#include "game/framework/ui/dialogs/BoxDetails.h"
#include "game/net/AppConfig.h"
#include "game/net/NetClient.h"
#include "services/Services.h"
#include "services/accounts/Account.h"
#include "tests/support/Elsewhere.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

using testing::ElementsAre;

// Screen notes what the login window and the message box would show.
class Screen : public IEvent {
 public:
  Screen() { Face::facade().RegisterEvent(this); }
  ~Screen() override { Face::facade().RemoveEvent(this); }

  std::vector<MsgId> MessageID() const override {
    return {UILogin::LoginButton, UIMsgBoxTip::Show, UIMsgBoxTip::ShowOK};
  }

  void Process(IMessage& message) override {
    isAnswer = ui::IsCausedByPlayer();
    if (const bool* free = message.Body->Get<bool>()) buttonsFree = *free;
    if (const auto* text = message.Body->Get<std::string>()) told.push_back(*text);
    if (const int* id = message.Body->Get<int>()) told.push_back(TxTExtensions::String(*id));
    if (const auto* asked = message.Body->Get<int, BoxDetails>()) told.push_back(TxTExtensions::String(asked->Data));
  }

  bool buttonsFree = true;
  bool isAnswer = false;  // whether the latest message answers a press of the player
  std::vector<std::string> told;
};

class LoginFlowTest : public WorldTest {
 protected:
  LoginFlowTest() {
    Object& login = Object::Create("Login");
    login.Add<Elsewhere>().doing = Doing::SigningIn;
    login.Add<LoginBehaviour>();
    RunFrames();
  }

  void Submit(const std::string& name = "Ada") {
    screen.told.clear();
    screen.buttonsFree = model::Buildings().allBuildingsLoaded = false;
    model::Login().Code = name;
    const ui::CausedByPlayer pressing(true);
    LoginBehaviour::Instance()->OnSDKLoginSuccess(false);
  }

  bool GetsIn() {
    return WaitUntil([] { return model::Buildings().allBuildingsLoaded; });
  }

  void ExpectFailure(const std::string& text) {
    Submit();
    ASSERT_TRUE(WaitUntil([&] { return screen.buttonsFree; }));
    RunFrames(3);
    EXPECT_THAT(screen.told, ElementsAre(text));
  }

  services::Services servers{{.home = Files::Persistent(), .firstMotel = "GrownMotel"}};
  services::Faults& faults = servers.Faults();
  Screen screen;
};

TEST_F(LoginFlowTest, ANameLeadsInAndItsTokenIsNeverReadable) {
  std::string log;
  const Subscription listening = Log::Received().Subscribe([&](const LogLine& line) { log += line.text; });
  Submit("A&b 小满");
  ASSERT_TRUE(GetsIn());
  EXPECT_EQ(model::Player().nickName, "A&b 小满");
  EXPECT_EQ(AppConfig::Current().chatPort, servers.ChatGatePort());
  EXPECT_FALSE(screen.buttonsFree);
  EXPECT_EQ(PerWorld<Analytics>().account, "");

  const std::string token = model::Login().Token;
  faults.AnswerText("/login/last", R"({"status": ")" + token + R"("})");
  LoginBehaviour::Instance()->CheckLastLogin();
  ASSERT_TRUE(WaitUntil([&] { return screen.buttonsFree; }));
  RunFrames(2);
  for (const std::string& file : Files::List(Files::Persistent())) log += *Files::Read(Files::Persistent() / file);
  EXPECT_EQ(log.find(token), std::string::npos);
}

TEST_F(LoginFlowTest, TheStoredTokenSignsInUntilANewerOneEndsIt) {
  LoginBehaviour::Instance()->CheckLastLogin();
  EXPECT_TRUE(screen.buttonsFree);
  Submit();
  ASSERT_TRUE(GetsIn());

  NetClient::Destroy();
  LocalStorage::Destroy();
  model::Login() = {};
  model::Buildings().allBuildingsLoaded = false;
  AppConfig::Current().channelID = Channel::Steam;
  RunFrames();
  LoginBehaviour::Instance()->CheckLastLogin();
  ASSERT_TRUE(GetsIn());
  EXPECT_EQ(model::Login().Nickname, "Ada");
  EXPECT_EQ(PerWorld<Analytics>().account, model::Login().UserID);

  servers.SignIn("Ada");
  LoginBehaviour::Instance()->CheckLastLogin();
  ASSERT_TRUE(WaitUntil([&] { return screen.buttonsFree; }));
  EXPECT_THAT(screen.told, ElementsAre(testing::HasSubstr("sign in again")));
}

TEST_F(LoginFlowTest, EachWebStepFailsWithItsOwnTextAndTheNextTryGetsIn) {
  const std::pair<const char*, int> steps[] = {
      {"/login", 619}, {"/login/login", 1047}, {"/servers", 619}, {"/login/userserver", 1047}};
  for (const auto& [path, textID] : steps) {
    SCOPED_TRACE(path);
    const std::string text = TxTExtensions::String(textID);
    faults.DropAt(path);
    ExpectFailure(text);
    EXPECT_TRUE(screen.isAnswer);
    faults.AnswerWith(path, 503);
    ExpectFailure(text);
    // The last two bodies mean success, but only at the other of the two servers.
    for (const char* body : {"<html>", "[]", "{}", R"({"status": 200})", R"({"status": 0})"}) {
      faults.AnswerText(path, body);
      ExpectFailure(text);
    }
  }
  Submit();
  EXPECT_TRUE(GetsIn());
}

TEST_F(LoginFlowTest, AServersOwnWordsAreShown) {
  faults.AnswerText("/login",
                    R"({"status": 200, "server": {"host": "h", "port": 1, "status": 1, "message": "Closed"}})");
  ExpectFailure("Closed");
  faults.AnswerText("/login/login", R"({"status": 7, "message": "Banned"})");
  ExpectFailure("Banned");
  faults.AnswerText("/servers", R"({"status": 200, "servers": [{"serverID": 1, "status": 1, "message": "Sweeping",
      "logic": {"host": "h", "port": 1}, "pvp": {"host": "h", "port": 2}}, {"serverID": 2}]})");
  ExpectFailure("Sweeping");
}

TEST_F(LoginFlowTest, AMistakeInAScriptIsReportedAndIsNoLostServer) {
  script::Machine lua(&Object::Create("Scripts").Add<Component>());
  for (const char* mistake : {"error('a slip')", "return function() wait() error('a slip') end"})
    for (const char* step : {"SendGetLogin", "SendLogin", "OnLoginSuccess", "SendGetServers", "OnGetServers"}) {
      SCOPED_TRACE(fmt::format("{}: {}", step, mistake));
      if (step[0] == 'O' && mistake[0] == 'r') continue;  // these two steps are no routines
      lua.Evaluate(fmt::format("replace(LoginBehaviour, '{}', function() {} end)", step, mistake));
      ExpectFailure("The game made a mistake while signing you in. Its log says where.");
      EXPECT_THAT(TakeComplaints(), ElementsAre(testing::HasSubstr("a slip")));
      lua.Evaluate(fmt::format("replace(LoginBehaviour, '{}', nil)", step));
    }
  Submit();
  EXPECT_TRUE(GetsIn());
}

constexpr const char* kLineSteps[] = {"gate.handshake", "gate.gateHandler.queryEntry", "connector.handshake",
                                      "connector.loginHandler.login", "logic.userHandler.userInfo"};

TEST_F(LoginFlowTest, ALineLostAtAnyStepIsToldAndTheNextTryGetsIn) {
  for (const char* step : kLineSteps) {
    SCOPED_TRACE(step);
    faults.DropAt(step);
    ExpectFailure(TxTExtensions::String(1015));
    Submit();
    EXPECT_TRUE(GetsIn());
  }
}

TEST_F(LoginFlowTest, AServerThatHangsAtAnyStepIsGivenUpAndTheNextTryGetsIn) {
  std::vector<const char*> steps{"/login", "/login/login", "/servers", "/login/userserver"};
  steps.insert(steps.end(), std::begin(kLineSteps), std::end(kLineSteps));
  std::chrono::milliseconds& patience = AppConfig::Current().signInPatience;
  const auto usual = std::exchange(patience, std::chrono::milliseconds(250));
  for (const char* step : steps) {
    SCOPED_TRACE(step);
    faults.NeverAnswer(step);
    Submit();
    ASSERT_TRUE(WaitUntil([&] { return screen.buttonsFree; }));
    EXPECT_EQ(screen.told.size(), 1u);  // the text depends on the step, and on how far a busy machine got
    faults.Clear();
  }
  patience = usual;
  Submit();
  EXPECT_TRUE(GetsIn());
}

TEST_F(LoginFlowTest, AGateWithAMalformedAnswerCountsAsALostLine) {
  for (const char* entry : {R"({"host": "127.0.0.1", "port": "next door"})", "{}", "<html>"}) {
    SCOPED_TRACE(entry);
    faults.AnswerText("gate.gateHandler.queryEntry", entry);
    ExpectFailure(TxTExtensions::String(1015));
  }
}

TEST_F(LoginFlowTest, AnotherNameAfterALateFailureInheritsNothing) {
  servers.WithAccount(servers.SignIn("Bob").userID, [](services::Account& account) { account.buildings.resize(2); });
  faults.DropAt("OnPushEnd");
  ExpectFailure(TxTExtensions::String(1015));
  ASSERT_GT(model::Buildings().allBuildings.Size(), 2u);
  Submit("Bob");
  ASSERT_TRUE(GetsIn());
  EXPECT_EQ(model::Player().nickName, "Bob");
  EXPECT_EQ(model::Buildings().allBuildings.Size(), 2u);
}

TEST_F(LoginFlowTest, ARefusalAtAnyStepIsToldAndTheNextTryGetsIn) {
  for (const char* step : kLineSteps) {
    SCOPED_TRACE(step);
    faults.AnswerWith(step, 500);
    ExpectFailure(TxTExtensions::String(500));
    Submit();
    EXPECT_TRUE(GetsIn());
  }
}

}  // namespace
}  // namespace game
