// LaunchTest starts the game against the servers of the development network, without an update check or scripts.
#pragma once

#include "engine/core/Ref.h"
#include "game/core/LevelScene.h"
#include "game/scriptframe/windows/UILoading.h"

namespace game {

class LaunchTest : public LevelScene {
 public:
  std::string server = "http://127.0.0.1:8080";  // the scene's file sets the address
  engine::Ref<scriptframe::UILoadingModel> model;
  FIELDS(LaunchTest, server)

  void OnCreated() override;
  void OnStarted() override;

 private:
  engine::Routine Launch();
  void BeginLoading(int current, int target);
  void ShowProgress(float share);
  void EndLoading(int id);
};

}  // namespace game
