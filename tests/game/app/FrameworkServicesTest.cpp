// Singletons, error reports, web requests and routine helpers.
#include <gmock/gmock.h>

#include <thread>

#include "engine/http/Http.h"
#include "game/core/Logger.h"
#include "game/core/LoggerHelper.h"
#include "game/core/URLSetting.h"
#include "game/framework/tools/IEnumeratorExtentions.h"
#include "game/scriptframe/SimpleHttp.h"
#include "services/web/WebServer.h"
#include "tests/support/GameTest.h"

namespace game::scriptframe {
namespace {

using testing::ElementsAre, testing::HasSubstr, testing::Not, testing::StartsWith, testing::UnorderedElementsAre,
    testing::MatchesRegex;

struct Keeper : MonoSingleton<Keeper> {
  FIELDS(Keeper)
  void Init() override { ++inits; }
  int inits = 0;
};

struct Plain : Singleton<Plain> {
  void Init() override { ++inits; }
  int inits = 0;
};

using SingletonTest = WorldTest;

TEST_F(SingletonTest, TheFirstComponentIsTheInstanceUntilItIsDeleted) {
  Keeper& placed = Object::Create("Placed").Add<Keeper>();
  Keeper& second = Object::Create("Second").Add<Keeper>();
  EXPECT_EQ(&Keeper::Instance(), &placed);
  EXPECT_TRUE(second.Owner().IsKept());
  EXPECT_EQ(second.inits, 1);
  DestroyNow(&second.Owner());

  placed.Delete();
  EXPECT_EQ(Keeper::Instance().Owner().Path(), "Boot/Keeper");
  EXPECT_EQ(Keeper::Instance().inits, 1);
}

TEST_F(SingletonTest, APlainOneIsMadeAnewAfterDelete) {
  const engine::Ref<Plain> first = &Plain::Instance();
  first->inits = 5;
  first->Delete();
  EXPECT_FALSE(first);
  EXPECT_EQ(Plain::Instance().inits, 1);
}

TEST_F(SingletonTest, TheGamesOwnAreMadeOnce) {
  struct Check : SingletonClass<Check> {};
  struct Choice : Singleleton<Choice> {};
  EXPECT_EQ(&Check::Instance(), &Check::Instance());
  EXPECT_EQ(&Choice::singleton(), &Choice::singleton());
}

// WebTest has a route that keeps the bodies it is sent.
struct WebTest : GameTest {
  struct Inbox {
    std::mutex lock;
    std::vector<std::string> bodies;
  };

  WebTest() {
    PerWorld<Http>().Trust(servers->AuthorityFile());
    servers->Web().Route("/inbox", [inbox = inbox](const services::WebRequest& request) {
      const std::lock_guard guard(inbox->lock);
      inbox->bodies.push_back(request.body);
      return services::WebReply{.body = "thanks"};
    });
  }

  std::vector<std::string> Bodies() {
    const std::lock_guard guard(inbox->lock);
    return inbox->bodies;
  }

  std::shared_ptr<Inbox> inbox = std::make_shared<Inbox>();
};

TEST_F(WebTest, ErrorsGoOutInOneBatchOnceThereIsAnAddress) {
  LoggerHelper::Instance().Startup();
  Logger::LogError("dropped");
  RunSeconds(5.5);

  URLSetting::Get().REPORT_ERROR_URL = servers->Url("/inbox");
  Logger::Client().loginUid = "u7";
  Logger::LogError("filled {0}", 1);
  Logger::LogError("kept {0}");
  std::thread([] { Logger::LogErrorToMainThread("from {0}", "afar"); }).join();
  RunSeconds(5);
  ASSERT_TRUE(WaitUntil([&] { return !Bodies().empty(); }));
  const std::string line =
      "clientversion: uid: u7 device:[^\n]*/[^\n]* ip: platname: platChannel:outnet scenename:Launch "
      "debug_build_ver:QEL_ALPHA_1 \n ";
  EXPECT_THAT(Bodies(), ElementsAre(MatchesRegex(line + "filled 1  \\| \n" + line + "kept \\{0\\}  \\| \n" + line +
                                                 "from afar  \\| \n")));
  EXPECT_FALSE(TakeErrors().empty());
}

TEST_F(WebTest, AHangingUploadNeitherStopsReportsNorFillsTheMemory) {
  URLSetting::Get().REPORT_ERROR_URL = servers->Url("/inbox");
  const auto passSeconds = [](int count) {  // no upload can end without a frame
    while (count-- > 0) Logger::CheckReportError();
  };
  Logger::LogError("first");
  passSeconds(5);
  for (int i = 0; i < 5000; ++i) Logger::LogError("again");
  passSeconds(30);
  ASSERT_TRUE(WaitUntil([&] { return !Bodies().empty(); }));
  const std::string batch = Bodies()[0];
  EXPECT_THAT(batch, Not(HasSubstr("first")));
  EXPECT_EQ(std::count(batch.begin(), batch.end(), '|'), 500);
  EXPECT_FALSE(TakeErrors().empty());
}

TEST_F(WebTest, ARequestCallsBackOnceAndRemovesItsObject) {
  const int objects = world.LivingObjects();
  std::vector<std::string> answers;
  const auto note = [&](HttpRequest* request) { answers.push_back(request ? request->Body() : "timed out"); };
  SimpleHttp::HttpGet(servers->Url("/inbox"), {}, "not sent", note, 1000);
  SimpleHttp::HttpPost(servers->Url("/inbox"), {}, "sent", note, 1000);
  SimpleHttp::HttpPost(
      servers->Url("/inbox"), {}, {}, [](HttpRequest*) { throw std::runtime_error("broken"); }, 1000);
  ASSERT_TRUE(WaitUntil([&] { return world.LivingObjects() == objects; }));
  EXPECT_THAT(Bodies(), UnorderedElementsAre("", "sent", ""));
  EXPECT_THAT(TakeErrors(), ElementsAre(StartsWith("http complete callback got exception broken")));

  SimpleHttp::HttpGet(servers->Url("/inbox"), {}, {}, note, 0.1f);
  RunFrames(1, 0.2);  // even a TLS handshake takes several frames
  EXPECT_THAT(answers, ElementsAre("thanks", "thanks", "timed out"));
  EXPECT_EQ(world.LivingObjects(), objects);
}

Routine WaitTwice() {
  AWAIT(NextFrame());
  AWAIT(NextFrame());
}

Routine Nest() {
  AWAIT(WaitTwice());
}

using RoutineHelpersTest = WorldTest;

TEST_F(RoutineHelpersTest, ActionsRunAtEveryWaitAndAtTheEnd) {
  std::string log;
  Routine watched = IEnumeratorExtentions::SyncAction(Nest(), [&] { log += "wait "; });
  Object::Create("Runner").Add<Component>().Run(
      IEnumeratorExtentions::SuffixAction(std::move(watched), [&] { log += "end"; }));
  RunFrames(2);
  EXPECT_EQ(log, "wait wait end");
}

}  // namespace
}  // namespace game::scriptframe
