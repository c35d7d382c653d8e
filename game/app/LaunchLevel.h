// LaunchLevel is where the application begins. On the first start it makes the root and the managers. On every start it
// opens the launch window and hands over to the updater, which ends by starting the game's scripts.
#pragma once

#include "engine/scene/Object.h"
#include "game/core/LevelScene.h"

namespace game {

class AssetBundleUpdater;

class LaunchLevel : public LevelScene {
 public:
  engine::Ref<engine::Object> reporter;  // destroyed at once
  FIELDS(LaunchLevel, reporter)

  // inited says whether the launch scene has ever been left, which makes this entry a relaunch.
  static bool inited();

  void EntryScene() override;
  void ExitScene() override;
  void OnCreated() override;
  void OnStarted() override;

 private:
  void StartManagers();
  engine::Routine InitLaunch();
  engine::Routine CheckUpdate(engine::Ref<AssetBundleUpdater> updater);
  void GoOnWithoutScripts();
  void GiveUp();
  void Follow(AssetBundleUpdater& updater);
  engine::Routine Evt_Tips(int tips, std::string str);
  void Evt_Download(bool success, engine::Action<> act);
};

}  // namespace game
