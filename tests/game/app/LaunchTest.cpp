// Whole stories of the application's flow: the start, starting over, and a start with a file missing.
#include <gmock/gmock.h>

#include "engine/assets/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Widgets.h"
#include "game/app/GameProcess.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/CenterTimer.h"
#include "game/framework/Face.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/NetClient.h"
#include "game/scriptframe/ScriptManager.h"
#include "game/scriptframe/ui/UIManager.h"
#include "game/update/updater/AssetBundleUpdater.h"
#include "tests/support/GameTest.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;
using ui::Player;

struct Without : PackageSource {
  explicit Without(std::string path) : missing(std::move(path)) {}
  std::optional<std::string> Read(std::string_view path) override {
    return path == missing ? std::nullopt : PackageSource::Read(path);
  }
  std::string missing;
};

struct LaunchTest : GameTest {
  LaunchTest() {
    Scenes::Loaded().Add([loaded = loaded](const std::string& name) { loaded->push_back(name); });
  }

  std::vector<std::string> TakeScenes() { return std::exchange(*loaded, {}); }

  void StayAway(double seconds) {
    world.SetPaused(true);
    world.SetPaused(false);
    RunFrames(1, seconds);
  }

  int CountNamed(const std::string& name) {
    const std::vector<Object*> tops = world.Root().Children();
    return int(std::count_if(tops.begin(), tops.end(), [&](const Object* top) { return top->name == name; }));
  }

  std::shared_ptr<std::vector<std::string>> loaded = std::make_shared<std::vector<std::string>>();
};

TEST_F(LaunchTest, ReachesTheLoginAndTheMotelThroughTheLoadingScene) {
  Launch();
  EXPECT_THAT(TakeScenes(), ElementsAre("LaunchScene", "LoadingScene", "GameLoginScene"));
  EXPECT_FALSE(AssetBundleUpdater::Existing());
  SignIn();
  EXPECT_THAT(TakeScenes(), ElementsAre("LoadingScene", "Motel2.0"));
  EXPECT_EQ(Lua("return Logger.Client().loginUid").As<std::string>(), model::Login().UserID);
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

TEST_F(LaunchTest, TheLaunchWindowAsksAgainWhileTheDirectoryFailsInEitherLanguage) {
  const struct {
    const char *language, *caption, *question;
  } cases[] = {{"en", "Update Checking...", "Failed to detect update"}, {"zh", "正在检测资源更新...", "检测更新失败"}};
  for (const auto& words : cases) {
    servers->Faults().AnswerWith("/startup", 503);
    servers->Faults().AnswerText("/startup", "[1, 2]");
    Start({.language = words.language});
    for (const char* reason : {"503", "Deserialize url list null!"}) {
      ASSERT_TRUE(WaitUntil([&] { return Player::Sees(words.question); }));
      EXPECT_TRUE(Player::Find(fmt::format("'{}'", words.caption))) << "under the question";
      EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr(reason)));
      RunSeconds(1);
      Player::Click("ButtonTwo/Button");
    }
    WaitForScene(GameSceneID::Login);
    Quit();
  }
}

TEST_F(LaunchTest, AReloginDropsThePlayerAndKeepsTheTables) {
  Launch();
  SignIn("Ada");
  const engine::Ref<StaticData> tables = &StaticData::Current();
  GameProcess::GameReLogin();
  WaitForScene(GameSceneID::Login);
  EXPECT_TRUE(tables);
  EXPECT_FALSE(NetClient::IsHaveConnection(NetClientType::GameServer));
  EXPECT_EQ(model::Login().UserID, "");  // and the stored token is not used, so that another player can sign in

  GameProcess::GameReLogin();  // from the login scene itself, whose window this call deletes
  WaitForScene(GameSceneID::Login);
  SignIn("Bert");
  EXPECT_EQ(model::Login().Nickname, "Bert");
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

TEST_F(LaunchTest, ARelaunchChecksForUpdatesAgainAndKeepsRootAndScripts) {
  Launch();
  SignIn();
  const engine::Ref<StaticData> tables = &StaticData::Current();
  const engine::Ref<CenterTimer> timer = CenterTimer::Instance();
  Lua("marker = 7");
  TakeScenes();

  GameProcess::GameReLaunch();
  WaitForScene(GameSceneID::Main_Motel);  // signs in with the stored token
  EXPECT_THAT(TakeScenes(),
              ElementsAre("LoadingScene", "LaunchScene", "LoadingScene", "GameLoginScene", "LoadingScene", "Motel2.0"));
  EXPECT_FALSE(tables);
  EXPECT_EQ(timer, CenterTimer::Instance());
  EXPECT_EQ(Lua("return marker").As<int>(), 7);
  for (const char* name : {"UIRoot", "EventSystem", "MainOthers", "Boot"}) EXPECT_EQ(CountNamed(name), 1) << name;
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

// The text field may take the Enter before the countdown to the automatic sign-in sees it.
TEST_F(LaunchTest, EnterDuringTheCountdownSignsInOnce) {
  Launch();
  SignIn("Ada");
  Lua(R"(replace(LoginBehaviour, "OnSDKLoginSuccess", function(self, last)
    signIns = signIns + 1
    original(self, last)
  end))");
  for (const double seconds : {0.1, 1.5, 2.9}) {
    Lua("signIns = 0");
    GameProcess::GameReLaunch();
    WaitForScene(GameSceneID::Login);
    RunSeconds(seconds);
    Player::Press(Key::Return);
    RunSeconds(3);
    WaitForScene(GameSceneID::Main_Motel);
    EXPECT_EQ(Lua("return signIns").As<int>(), 1) << seconds;
  }
}

TEST_F(LaunchTest, AReloginDuringASwitchWinsAtAnyMoment) {
  Launch();
  for (int frames = 0; frames < 14; ++frames) {
    LevelScene::scene()->ToScene(GameSceneID::Main_Motel);
    RunFrames(frames);
    GameProcess::GameReLogin();
    WaitForScene(GameSceneID::Login);
    RunSeconds(0.5);
    EXPECT_EQ(Scenes::ActiveName(), "GameLoginScene") << frames;
    EXPECT_TRUE(Player::Find("InputUsername")) << frames;
  }
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

TEST_F(LaunchTest, AfterMoreThanAMinuteAwayThePlayerIsSignedInAnew) {
  Launch();
  SignIn();
  const std::string user = model::Login().UserID;
  TakeScenes();
  StayAway(60);
  RunFrames(20);
  EXPECT_THAT(TakeScenes(), IsEmpty());

  StayAway(60.001);
  WaitForScene(GameSceneID::Main_Motel);
  EXPECT_THAT(TakeScenes(), ElementsAre("LoadingScene", "VirtualScene", "LoadingScene", "Motel2.0"));
  EXPECT_EQ(model::Login().UserID, user);
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

TEST_F(LaunchTest, OneLoadingBarFillsWhileThePlayerIsSignedInAnew) {
  Launch();
  SignIn();
  servers->Faults().AnswerLate("logic.userHandler.userInfo", std::chrono::milliseconds(200));
  StayAway(100);
  std::vector<float> bar;
  ASSERT_TRUE(WaitUntil([&] {
    const Object* slider = Player::Find("SliderBar");
    if (!slider && LevelScene::id() == int(GameSceneID::Main_Motel)) return true;
    bar.push_back(slider ? slider->Get<ui::Slider>()->NormalizedValue() : -1);
    return false;
  }));
  ASSERT_FALSE(bar.empty());
  EXPECT_TRUE(std::ranges::is_sorted(bar)) << testing::PrintToString(bar);
  EXPECT_EQ(bar.back(), 1);
}

TEST_F(LaunchTest, APauseOnTheRoadMapSignsOutAtOnceUnlessPausesAreIgnored) {
  AddContent("Scenes/OffLineMapScene.json", R"({"objects": [{"OffLineMapScene": {"sceneID": 36}}]})");
  Launch();
  LevelScene::scene()->ToScene(GameSceneID::MainBuild_OffLineMap);
  WaitForScene(GameSceneID::MainBuild_OffLineMap);
  GameProcess& process = *world.FindByType<GameProcess>();

  process.backgroundTimeout = 0.1f;
  StayAway(100);
  EXPECT_EQ(LevelScene::id(), int(GameSceneID::MainBuild_OffLineMap));

  process.backgroundTimeout = 60;
  StayAway(100);
  WaitForScene(GameSceneID::Login);
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

TEST_F(LaunchTest, ARefusedReturnIsToldAndLeadsToTheLogin) {
  Launch();
  SignIn();
  servers->Faults().AnswerText("logic.userHandler.userInfo", R"({"code": 500})");
  StayAway(100);
  ASSERT_TRUE(
      WaitUntil([] { return Scenes::ActiveName() == "VirtualScene" && UIWindows::IsVisible(WindowID::MsgTip); }));
  RunSeconds(0.5);
  EXPECT_FALSE(scriptframe::UIManager::Instance().GetWindow("UILoading", true));
  Player::Click("ShowStringCloseBtn");
  WaitForScene(GameSceneID::Login);
}

TEST_F(LaunchTest, TheFirstGameSceneRegistersTheCommands) {
  Launch();
  for (int name = 10; name <= 18; ++name) EXPECT_EQ(Face::facade().HasCmd(ProcessID(name)), name <= 16) << name;
}

TEST_F(LaunchTest, AScenesFunctionsRunApartAndEndWithIt) {
  Launch();
  Lua(R"(ticks = 0
         GameMain.scenes[GameSceneID.Login] = {
           function() error("a slip") end,
           function() while true do ticks = ticks + 1; wait() end end})");
  GameProcess::GameReLogin();
  WaitForScene(GameSceneID::Login);
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("a slip")));

  GameProcess::GameReLogin();
  const int ticks = Lua("return ticks").As<int>();
  RunFrames(3);
  EXPECT_GT(ticks, 0);
  EXPECT_EQ(Lua("return ticks").As<int>(), ticks);
}

TEST_F(LaunchTest, APatchReplacesAMethodAndStoppingGivesItBack) {
  Launch();
  Lua(R"(HotfixMain.patches = {{"IDExtensions", "GetMarchID", function(scene) return scene * 2 end}})");
  ScriptManager::Instance().StartHotfix();
  EXPECT_EQ(IDExtensions::GetMarchID(GameSceneID::PVP_Plumbum_Pak), 24);
  ScriptManager::Instance().StopHotfix();
  EXPECT_EQ(IDExtensions::GetMarchID(GameSceneID::PVP_Plumbum_Pak), 6000);
}

TEST_F(LaunchTest, ScriptsKnowMessagesByName) {
  Launch();
  EXPECT_EQ(Lua("return UIMsgBoxTip.ShowOK").As<int>(), UIMsgBoxTip::ShowOK);
  EXPECT_EQ(Lua("return CameraEvent.FollowTarget").As<int>(), CameraEvent::FollowTarget);  // its number follows a gap
  EXPECT_EQ(Lua("return AwardEvent.MaxValue").As<int>(), AwardEvent::MaxValue);
}

TEST_F(LaunchTest, AScriptReplacesAStepOfTheUpdater) {
  AddContent("scripts/Script/HotfixMain.lua", R"(HotfixMain = {Start = function()
    replace("AssetBundleUpdater", "OutnetGetUrlList", function() return function() wait(0.1) asked = true end end)
  end})");
  servers->Faults().AnswerWith("/startup", 503, 1000);
  Launch();
  EXPECT_TRUE(Lua("return asked").As<bool>());
}

TEST_F(LaunchTest, WhatIsMissingIsReportedOnceAndTheStartGoesOn) {
  const std::pair<const char*, const char*> cases[] = {
      {"UI/Prefabs/View/UILaunch.json", "UILaunch"}, {"UI/Prefabs/View/UILoading.json", "UILoading"},
      {"scripts/Common/Main.lua", "Common/Main"},    {"scripts/Script/HotfixMain.lua", "HotfixMain"},
      {"scripts/GameMain.lua", "GameMain"},          {"scripts/Flow/LoadingWindow.lua", "LoadingWindow"},
  };
  for (auto [path, name] : cases) {
    Resources::SetSource(std::make_shared<Without>(path));
    Launch();
    RunSeconds(1);
    Quit();
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr(name)));
  }
}

TEST_F(LaunchTest, AGameWindowWithoutItsTemplateIsNamedAndHoldsNothingUp) {
  Resources::SetSource(std::make_shared<Without>("UIPanel/MsgTipPanel.json"));
  Launch();
  EXPECT_THAT(TakeErrors().at(0), HasSubstr("MsgTipPanel"));  // the window manager adds the window's name
  RunSeconds(1);
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

TEST_F(LaunchTest, ASceneComesUpWithoutTheObjectWhosePartIsMissing) {
  Resources::SetSource(std::make_shared<Without>("Scene/Backdrop.json"));
  Launch();
  EXPECT_TRUE(Player::Find("InputUsername"));
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Backdrop"), HasSubstr("Backdrop")));  // one for each scene
}

TEST_F(LaunchTest, WithoutAWayInTheRunEnds) {
  const auto failure = [&] {
    Start();
    EXPECT_TRUE(WaitUntil([&] { return world.QuitRequest() == EXIT_FAILURE; }));
    const std::vector<std::string> errors = TakeErrors();
    Quit();
    return errors;
  };
  for (const char* scene : {"LaunchScene", "GameLoginScene"}) {
    Resources::SetSource(std::make_shared<Without>(fmt::format("Scenes/{}.json", scene)));
    EXPECT_THAT(failure(), ElementsAre(HasSubstr(scene)));
  }
  Resources::SetSource(std::make_shared<Without>("UI/UIRoot.json"));
  EXPECT_THAT(failure(), ElementsAre(HasSubstr("UI/UIRoot"), HasSubstr("no UIRoot")));
  AddContent("Scenes/LaunchScene.json", R"({"objects": [{"NoSuchLevel": {}}]})");
  EXPECT_THAT(failure(), ElementsAre(HasSubstr("NoSuchLevel")));
}

TEST_F(LaunchTest, AStoryCountsAsUnfinishedUntilItsLastLine) {
  Files::Replace(home / "story.lua", "wait(function() return done end)");
  Launch({.script = home / "story.lua"});
  EXPECT_TRUE(IsScriptUnfinished());
  Lua("done = true");
  RunFrames();
  EXPECT_FALSE(IsScriptUnfinished());
}

TEST_F(LaunchTest, AHundredSwitchesLeaveNothingBehind) {
  // The servers run in this process, and keep a timer for each new line for as long as `patience`. With a short
  // `patience`, the timers end while the story warms up, and do not count as memory left behind.
  servers.reset();
  servers = std::make_unique<services::Services>(
      services::Options{.home = home, .content = content, .speed = 0, .patience = std::chrono::seconds(4)});
  Start({.script = std::filesystem::canonical(content).parent_path() / "tests/stories/SceneSwitches.lua"});
  const auto ended = [&] {
    TakeScenes();  // so that the list does not count as memory left behind
    // Frames have their full length while the game is in the motel, and are short while it may be waiting for the
    // services.
    if (LevelScene::id() == int(GameSceneID::Main_Motel) && model::Player().loadIsDone) RunFrames();
    return world.QuitRequest().has_value();
  };
  ASSERT_TRUE(WaitUntil(ended, 600));
  EXPECT_EQ(world.QuitRequest(), EXIT_SUCCESS);
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

}  // namespace
}  // namespace game
