// LoadingView is the loading panel, a second way to another scene, which scripts drive by two messages. It shows a bar
// in one of two layouts, loads the scene directly, and closes when it is told that the scene is ready.
#pragma once

#include "engine/scene/Scenes.h"
#include "engine/ui/Widgets.h"
#include "game/core/GameSceneID.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class LoadingView;

class LoadingCtrl : public Hookable {
 public:
  Ref<ui::Image> fillNow;
  Ref<ui::Image> fillNext;
  Ref<ui::Text> loadingPercent;
  FIELDS(LoadingCtrl, fillNow, fillNext, loadingPercent, currentProgress_, targetProgress_, sceneReady_, inLoading_)

  explicit LoadingCtrl(LoadingView& view) : uiBase_(view) {}

  LoadingView* UiBase() const { return &uiBase_; }

  void GoToScene(GameSceneID scene);
  void SceneReady();
  // UpdateLoading is called once a frame. It moves the bar one point towards its target.
  void UpdateLoading();

  int CurrentProgress() const {
    HOOK_INLINE(&LoadingCtrl::CurrentProgress, this);
    return currentProgress_;
  }
  int TargetProgress() const {
    HOOK_INLINE(&LoadingCtrl::TargetProgress, this);
    return targetProgress_;
  }
  void SetCurrentProgress(int value);
  void SetTargetProgress(int value);

 private:
  void OpenView();
  void CloseView();
  Routine LoadSceneAsync(std::string scencName);
  void CreepOn();

  LoadingView& uiBase_;
  int currentProgress_ = 0;
  int targetProgress_ = 0;
  bool sceneReady_ = false;
  bool inLoading_ = false;
  float waitReady_ = 0;
  std::shared_ptr<SceneLoad> async_;
};

class LoadingView : public UIPanel {
 public:
  bool simpleModel = false;  // the panel sets itself up, without the window manager
  bool isShowDay = false;
  Ref<ui::Text> RESText;
  Ref<Object> pvpLoading;
  Ref<Object> mainLoading;
  std::shared_ptr<LoadingCtrl> loadingCtrl;
  FIELDS(LoadingView, simpleModel, isShowDay, RESText, pvpLoading, mainLoading, loadingCtrl)

  PanelTables Tables() override;
  void Initial() override;
  void Hide() override;
  void ProcessEvent(MsgBase* msg) override;
  void ToSceneUI(GameSceneID id);
  void ChangeRe();

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
};

}  // namespace game
