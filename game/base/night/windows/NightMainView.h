// NightMainView is the night's HUD, made like the picture of a watch camera: time, waves, door, tower and fuel, and the
// button for sweeping robots.
#pragma once

#include "engine/ui/visuals/Image.h"
#include "game/base/night/DefenseUnit.h"
#include "game/base/night/MonsterGenerateFactory.h"
#include "game/data/Countdowns.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

struct BuildingNet;

class NightMainCtrl : public Hookable {
 public:
  Ref<UIPanel> view;
  Ref<MonsterGenerateFactory> generate;
  Ref<DefenseUnit> dUnit;             // the guns on the door
  int curTowerHP = 0, curGateHP = 0;  // in the server's hit points
  int monsterWaveCount = 0;           // monsters of the whole night
  bool canCreateRobot = false;
  bool startTimer = false;  // true during the robots' cool-down
  float sweepingRobotLeftTime = 10;
  bool recordMaskPanel = true;  // true until the closing mask begins to fade in
  FIELDS(NightMainCtrl, view, generate, dUnit, curTowerHP, curGateHP, monsterWaveCount, canCreateRobot, startTimer,
         sweepingRobotLeftTime, recordMaskPanel)

  void ShowResourceInfoOnceImplement();
  void StartUpdateShowInfo();
  void RemoveOnUpdateJudgmentLogic();
  void OnUpdateJudgmentLogic();
  void UpdateRealTimeData();
  void LeftTimeShow();
  void ShowSignalTowerHP();
  void ShowDefenceDoorHP();
  void ShowFuelNumber();
  void ShowMonsterWaveCount();
  static std::string Second2FormatTimeFunction(int second);

  void SetUseRobotCoustPBAmountState();
  void ActiveAttackButtonCallBack();
  void CancelActiveAttactButtonCallBack();
  void RecoveActiveAttack();
  void StartSweepingTimer();
  void SweepingTimer();
  static float SweepingRobotCD();

  void UpdateMaskPanelState();
  void MaskJudge();
  void MaskHideJudge();
  Routine RECTwinkel(Ref<ui::Visual> img, float spendTime, float alphaValue);
  Routine MaskPanelCrossFade(Ref<ui::Visual> img, float targetAlpha, float durationTime);

  void SendDefenceModuleInfoRequest();
  // For scripts.
  void SkipButtonCallBack();
  void CameraNightModuel();
  void LoadBuildingHPBar();
  void StartCameraGestureCtrl();
  void EndCameraGestureCtrl();
  void TempUpdateBuildingInfo();

 private:
  // The values on the screen. To find widgets and set texts is slow, so a refresh touches only what has changed.
  struct Shown {
    int seconds = -1, tower = -1, gate = -1, fuel = -1, born = -1;
    bool withoutMouse = false;
  };

  void ShowHitPoints(const std::shared_ptr<BuildingNet>& building, const std::string& name, int left);
  void Arm(bool armed);
  void ShowHint();
  void NoteLookingAround();

  Shown shown_;
  std::optional<Vec3> view_;  // the camera's place when it was last looked at, while the player may move it
  TimerActions refresh_;
};

class NightMainView : public UIPanel {
 public:
  std::shared_ptr<NightMainCtrl> ctrl = std::make_shared<NightMainCtrl>();
  FIELDS(NightMainView)

  PanelTables Tables() override;
  void Initial() override;
  void Show() override;
  void ReShow() override;
  void Hide() override;
  void ProcessEvent(MsgBase* msg) override;

  void OnCreated() override;
  void OnDestroyed() override;
};

}  // namespace game
