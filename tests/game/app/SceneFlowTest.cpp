// Scene objects, the loader and the loading panel, with small scenes of the test's own.
#include <gmock/gmock.h>

#include "engine/scene/Scenes.h"
#include "game/app/SceneHelper.h"
#include "game/app/scripted/LoadingView.h"
#include "game/core/LevelScene.h"
#include "game/framework/MsgCenter.h"
#include "tests/support/GameTest.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::IsSupersetOf;

constexpr int kPark = 12, kBeach = 17;

struct Module : Component, ISceneModule {
  void EntryScene() override { *log += "entry "; }
  void ExitScene() override { *log += "exit "; }
  std::shared_ptr<std::string> log = std::make_shared<std::string>();
};

struct SceneFlowTest : GameTest {
  SceneFlowTest() {
    AddContent("Scenes/Park.json", R"({"objects": [{"LevelScene": {"sceneID": 12}}]})");
    AddContent("Scenes/Beach.json", R"({"objects": [{"LevelScene": {"sceneID": 17,
        "preload_resources": {"Things/Note.txt": "TextAsset"}, "preload_prefab": {"Things/Crate.prefab": 2}}}]})");
    AddContent("Things/Note.txt", "note");
    AddContent("Things/Crate.json", "{}");
  }

  std::shared_ptr<std::string> EnterPark() {
    Scenes::Load("Park");
    RunFrames();
    Module& module = LevelScene::scene()->Owner().Add<Module>();
    LevelScene::scene()->modules.Set("test", &module);
    RunFrames(3);
    return module.log;
  }
};

TEST_F(SceneFlowTest, ASwitchTellsOfLeavingProgressAndEntry) {
  const auto log = EnterPark();
  SceneHelper& loader = SceneHelper::Instance();
  std::vector<int> progress;
  const auto left = loader.sceneUnloaded.Subscribe([=](int from, int to) { *log += fmt::format("{}>{} ", from, to); });
  const auto moved = loader.loadProgress.Subscribe([&](float) { progress.push_back(loader.Progress()); });
  const auto ready = loader.sceneLoaded.Subscribe([=](int id) { *log += fmt::format("ready{}", id); });

  LevelScene::scene()->ToScene(kBeach);
  LevelScene::scene()->ToScene(kBeach);  // a second click
  EXPECT_EQ(LevelScene::id(), LevelScene::kLeft);
  ASSERT_TRUE(RunUntil([&] { return log->ends_with("ready17"); }));
  EXPECT_EQ(*log, "entry 12>17 exit ready17");
  EXPECT_THAT(progress, IsSupersetOf({1, 2, 3, 4, 5, 6, 7, 8, 10, 12, 37, 67, 100}));
  EXPECT_EQ(progress.back(), 100);
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

TEST_F(SceneFlowTest, ARefusedTargetLeavesTheSceneAsItIs) {
  const auto log = EnterPark();
  SceneHelper::Instance().SceneNames.Set(2000, "Nowhere");
  for (int target : {-1, kPark, int(GameSceneID::PVE_Garbage), 2000}) LevelScene::scene()->ToScene(target);
  RunFrames(20);
  EXPECT_EQ(LevelScene::id(), kPark);
  EXPECT_THAT(TakeErrors(), ElementsAre("target SceneID -1 is error!",
                                        " target SceneID 14 is not contain in SceneNames ", HasSubstr("Nowhere")));
  Quit();
  EXPECT_EQ(*log, "entry ");  // quitting does not count as leaving the scene
}

TEST_F(SceneFlowTest, WhatCannotBePreparedIsReportedAndTheSceneIsEnteredAnyway) {
  AddContent("Things/Crate.json", "{broken");
  AddContent("Scenes/Cave.json", R"({"objects": []})");
  EnterPark();
  int entered = 0;
  const auto ready = SceneHelper::Instance().sceneLoaded.Subscribe([&](int id) { entered = id; });
  LevelScene::scene()->ToScene(kBeach);
  ASSERT_TRUE(RunUntil([&] { return entered == kBeach; }));
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("not JSON")));

  LevelScene::scene()->ToScene(GameSceneID::PVP_Fuel_Cave);
  RunFrames(20);
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("\"Cave\" has no scene object")));
}

TEST_F(SceneFlowTest, ASceneReplacedWithoutASwitchIsStillLeft) {
  const auto log = EnterPark();
  Scenes::Load("Beach");
  RunFrames();
  EXPECT_EQ(*log, "entry exit ");
  EXPECT_EQ(LevelScene::id(), kBeach);
}

TEST_F(SceneFlowTest, TheLoadingPanelWaitsAt99UntilTheSceneIsReady) {
  Launch();
  UIWindows::ReadyWindow(kLoadingWindow);
  MsgCenter::SendMsgEasy(UILoading::ToScene, GameSceneID::PVE_Garbage);
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("PVE_Garbage")));
  MsgCenter::SendMsgEasy(UILoading::ToScene, kPark);  // the listener expects a scene id, not an int
  EXPECT_FALSE(UIWindows::IsVisible(kLoadingWindow));

  MsgCenter::SendMsgEasy(UILoading::ToScene, GameSceneID(kPark));
  RunSeconds(20);
  EXPECT_EQ(Scenes::ActiveName(), "Park");
  EXPECT_EQ(ui::Player::Read("PVP_LoadingPercent"), "99%");
  MsgCenter::SendMsgEasy(UILoading::HidePanel);
  RunFrames(3);
  EXPECT_FALSE(UIWindows::IsVisible(kLoadingWindow));
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

TEST(GameSceneIDTest, EachFamilyHasExactlyItsScenes) {
  const std::pair<bool (*)(GameSceneID), std::vector<int>> families[] = {
      {IDExtensions::IsTeach, {21, 23, 24, 26, 27, 28, 29, 30, 31, 32, 33, 37}},
      {IDExtensions::IsBaseMent, {21, 23, 26, 37}},
      {IDExtensions::IsTeachPVE, {22, 25}},
      {IDExtensions::IsPVP, {12, 13, 15, 16, 18, 19, 20, 34, 35}},
      {IDExtensions::IsOffLine, {1000, 1001}},
  };
  for (const auto& [belongs, expected] : families) {
    std::vector<int> ids;
    for (int id = -1; id <= 1001; ++id)
      if (belongs(GameSceneID(id))) ids.push_back(id);
    EXPECT_EQ(ids, expected);
  }
}

}  // namespace
}  // namespace game
