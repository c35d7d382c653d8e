// After supper: what is coming, and the choice to stand watch or to sleep through it. Its second group, a plain table
// of the fight's figures, appears only if a script asks for it.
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
  void RemoveOnUpdateJudgmentLogic();  // nothing attaches the refresh, unless a script does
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

// Fill a copy of content/UIPanel/Parts/NightFigures.json: what stays the same all night, and what changes.
void ShowNightLimits(Object* figures);
void ShowNightFigures(Object* figures);

}  // namespace game
