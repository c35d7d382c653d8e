// NightDefenceModelView is open after supper: it tells what is coming, and lets the player choose to stand watch or to
// sleep. Its second group, a plain table of the fight's figures, appears only if a script asks for it.
#pragma once

#include "game/framework/ui/UIPanel.h"

namespace game {

class NightDefenceModelCtrl : public Hookable {
 public:
  Ref<UIBases> view;
  FIELDS(NightDefenceModelCtrl, view)

  void ShowForecast();
  void StartOkButtonCallBack();
  void SkipButtonCallBack();
  void CameraNightModuel();
  void LoadBuildingHPBar();
  void StartCameraGestureCtrl();
  void EndCameraGestureCtrl();

  void ShowResourceInfoOnceImplement();
  void UpdateRealTimeData();
  void RemoveOnUpdateJudgmentLogic();  // only a script can have started the refresh that it stops
  void SendDefenceModuleInfoRequest();

 private:
  void OfferFuel(bool isShort, bool watchIsAdvised);
};

class NightDefenceModelView : public UIPanel {
 public:
  std::shared_ptr<NightDefenceModelCtrl> ctrl = std::make_shared<NightDefenceModelCtrl>();
  FIELDS(NightDefenceModelView)

  PanelTables Tables() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override;
  void Show() override;
  void ReShow() override;
  void ProcessEvent(MsgBase* msg) override;
  void OnCreated() override;
};

// These functions fill a copy of content/UIPanel/Parts/NightFigures.json: ShowNightLimits with what stays the same all
// night, ShowNightFigures with what changes.
void ShowNightLimits(Object* figures);
void ShowNightFigures(Object* figures);

}  // namespace game
