// NightDefenceResultView tells how the night went. A player who left during the night is first told that it went on in
// the meantime.
#pragma once

#include "game/framework/ui/UIPanel.h"

namespace game {

class NightDefenceResultCtrl : public Hookable {
 public:
  Ref<UIPanel> view;
  FIELDS(NightDefenceResultCtrl, view)

  void NormalState();
  void ReConnectState();
  void ShowNightResultInfo();
  void NightResultDescribe();

  void EndOKButtonCallBack();
  void ReConnectOKButtonCallBack();
  void CleanBuildUnitHPBar();
  void StartCameraGestureCtrl();
  void EndCameraGestureCtrl();

 private:
  void ShowGroup(bool reconnection);
};

class NightDefenceResultView : public UIPanel {
 public:
  std::shared_ptr<NightDefenceResultCtrl> ctrl = std::make_shared<NightDefenceResultCtrl>();
  FIELDS(NightDefenceResultView)

  PanelTables Tables() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override { ctrl->ShowNightResultInfo(); }
  void OnCreated() override;

 private:
  void OnNormal();
  void OnReconnected();
  void OnNewResult() { ctrl->ShowNightResultInfo(); }
};

}  // namespace game
