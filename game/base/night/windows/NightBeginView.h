// NightBeginView asks at nightfall what the supper is: ordered in for PB, cooked from the stock of food, or none. The
// screen then fades to black, and content/scripts/Base/Nightfall.lua carries the night on.
#pragma once

#include "engine/ui/visuals/Image.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class NightBeginView;

enum class DailyFoodMethod { PB = 1, FOOD, NONE };
ENUM(DailyFoodMethod, PB, FOOD, NONE)

class NightBeginCtrl : public Hookable {
 public:
  Ref<UIPanel> view;
  bool canCostPB = false, canCostFood = false, overdraftPB = false;
  int dailyCostFoodType = 0;  // a DailyFoodMethod
  FIELDS(NightBeginCtrl, view, canCostPB, canCostFood, overdraftPB, dailyCostFoodType)

  void SetTextValueOnceImplement();
  void SetTextValueEveryTime();
  void SelectCostTypeJudgment();

  void CostPBCallBack();
  void CostFoodCallBack();
  void CostHopeCallBack();
  void CommonUseOfBtnCallBackLogic();
  void Show2HideProcress();
  Routine ImageColerCrossFade(Ref<ui::Image> image, Color target, float durationOfDinner, float durationOfNightMask);
  void HideUI();
  void InitinalData();
  void NightProcess();  // for scripts

  // For scripts that lead through the night themselves.
  static Vec3 GetDefenceDoorPos();
  void LoadBuildingHPBar();
  void CameraNightModuel();
  void StartCameraGestureCtrl();
  void EndCameraGestureCtrl();

 private:
  void Serve(DailyFoodMethod method);

  RoutineHandle fade_;
};

class NightBeginView : public UIPanel {
 public:
  bool simpleModel = false;  // the window sets itself up, without the window manager
  std::shared_ptr<NightBeginCtrl> ctrl = std::make_shared<NightBeginCtrl>();
  FIELDS(NightBeginView, simpleModel)

  PanelTables Tables() override;
  void Initial() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override { ctrl->SelectCostTypeJudgment(); }

  void OnCreated() override;
  void OnStarted() override;

 private:
  void OnAsked();
  void OnFadeAlone();
  void OnDismissed() { ctrl->HideUI(); }
};

}  // namespace game
