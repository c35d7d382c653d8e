#include "game/base/night/windows/NightMainView.h"

#include "engine/render/Camera.h"
#include "game/base/night/NightCourier.h"
#include "game/base/night/NightScene.h"
#include "game/base/night/UnitManager.h"
#include "game/base/yard/Yard.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/Stock.h"
#include "game/data/local/LocalStorage.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/framework/ui/kit/Focus.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/input/KeyInput.h"
#include "game/input/UICursor.h"
#include "game/input/camera/SceneCamera.h"
#include "game/input/scene/SceneInput.h"

namespace game {
namespace {

constexpr TxT kDoorCaption{16020}, kTowerCaption{16021}, kTurretCaption{16022}, kMonstersCaption{16023};
constexpr TxT kRobotCaption{16024}, kCancelRobot{16025}, kPickAMonster{16026}, kLookAround{16027};
constexpr TxT kLookAroundByKeys_f4{16053};
constexpr TxT kPbOnCredit{16028}, kNoGuns{16052}, kNightIsOver{16091};
constexpr float kMaskSeconds = 3;

// HasLookedAround is true for good once the player has moved the camera by keys, or by dragging.
bool HasLookedAround(bool byKeys, bool doesSo = false) {
  LocalStorage& device = LocalStorage::GetInstance();
  const std::string key = byKeys ? "LookedAroundByKeys" : "LookedAround";
  if (!device.GetValue(key, "").empty()) return true;
  if (!doesSo) return false;
  device.SetValue(key, "once");
  device.Write();
  return true;
}

int HitPointsOf(const std::shared_ptr<BuildingNet>& building) {
  const BuildingUnit* unit = night::UnitOf(building);
  return unit ? unit->HitPoints() : 0;
}

}  // namespace

PanelTables NightMainView::Tables() {
  return {.captions = {{"DayDescribe", TxT::NightMain_Day},
                       {"TimeDescribe", TxT::NightMain_Time},
                       {"txt_Gate", kDoorCaption},
                       {"txt_Tower", kTowerCaption},
                       {"txt_Fuel", kTurretCaption},
                       {"txt_Monsters", kMonstersCaption},
                       {"txt_Robot", kRobotCaption},
                       {"txt_Cancel", kCancelRobot}},
          .clicks = {{"SettingBtn",
                      [this] {
                        // Without this, the first press would only disarm the robot.
                        ctrl->CancelActiveAttactButtonCallBack();
                        SceneInput::SwitchMenu();
                      }},
                     {"ActiveAttackButton", [this] { ctrl->ActiveAttackButtonCallBack(); }},
                     {"CancelActiveAtkButton", [this] { ctrl->CancelActiveAttactButtonCallBack(); }}}};
}

void NightMainView::OnCreated() {
  ctrl->view = this;
  for (MsgId id = NightDefenceMainUI::Show; id <= NightDefenceMainUI::ShowMaskPanel; ++id) msgIds.push_back(id);
  RegistSelf();
}

void NightMainView::OnDestroyed() {
  UIPanel::OnDestroyed();
  ctrl->RemoveOnUpdateJudgmentLogic();
}

void NightMainView::Initial() {
  HOOK_OVER(&NightMainView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  ShowByScale(GetGameObject("CancelActiveAtkButton"), false);
}

// Opening this window has hidden every other one. The health bars over the fighters are shown again, and so are short
// notices, because a refusal must be seen.
void NightMainView::Show() {
  HOOK_OVER(&NightMainView::Show, UIPanel::Show, this);
  UIPanel::Show();
  ctrl->ShowResourceInfoOnceImplement();
  ctrl->StartUpdateShowInfo();
  Run(ctrl->RECTwinkel(GetGOComponent<ui::Visual>("REC"), 1, 0));
  SendMsgEasy(UIProgressBar::AllHide);
  for (const WindowID window : {WindowID::RoleBloodBarOtherPanel, WindowID::MsgTip}) {
    if (UIWindows::IsVisible(window)) UIWindows::Loaded(window)->ReShow();
  }
  ctrl->MaskHideJudge();
}

void NightMainView::ReShow() {
  HOOK_OVER(&NightMainView::ReShow, UIPanel::ReShow, this);
  Show();
}

void NightMainView::Hide() {
  HOOK_OVER(&NightMainView::Hide, UIPanel::Hide, this);
  UIPanel::Hide();
  ctrl->RemoveOnUpdateJudgmentLogic();
  StopRoutines();
  ctrl->RecoveActiveAttack();
  SendMsgEasy(UIProgressBar::ReShow);
  ctrl->MaskHideJudge();
}

void NightMainView::ProcessEvent(MsgBase* msg) {
  HOOK_OVER(&NightMainView::ProcessEvent, MsgProcess::ProcessEvent, this, msg);
  switch (msg ? msg->msgId : 0) {
    case NightDefenceMainUI::Show:
      return OpenWindow();
    case NightDefenceMainUI::Hide:
      return CloseWindow();
    case NightDefenceMainUI::ShowData:
      return ctrl->ShowResourceInfoOnceImplement();
    case NightDefenceMainUI::UpdateData:
      return ctrl->UpdateRealTimeData();
    case NightDefenceMainUI::SatrtUpdateData:
      return ctrl->StartUpdateShowInfo();
    case NightDefenceMainUI::CancelUpdateData:
      return ctrl->RemoveOnUpdateJudgmentLogic();
    case NightDefenceMainUI::SendNightResult:
      return ctrl->SendDefenceModuleInfoRequest();
    case NightDefenceMainUI::RecoveActiveAttackState:
      return ctrl->RecoveActiveAttack();
    case NightDefenceMainUI::StartSweepingTimer:
      return ctrl->StartSweepingTimer();
    case NightDefenceMainUI::ShowMaskPanel:
      return ctrl->MaskJudge();
  }
}

void NightMainCtrl::ShowResourceInfoOnceImplement() {
  HOOK(&NightMainCtrl::ShowResourceInfoOnceImplement, this);
  if (UnitManager* units = UnitManager::Instance()) generate = &units->Owner().GetOrAdd<MonsterGenerateFactory>();
  monsterWaveCount = generate ? generate->wavesCount * generate->monsterCount : 0;
  shown_ = {};
  kit::Node(view)["DayText"].Text(model::Player().currDays);
  CancelActiveAttactButtonCallBack();
  SetUseRobotCoustPBAmountState();
  UpdateRealTimeData();
}

void NightMainCtrl::StartUpdateShowInfo() {
  HOOK(&NightMainCtrl::StartUpdateShowInfo, this);
  refresh_.Detach();
  refresh_.Attach(TimerAction::OnUpdate, [this] { OnUpdateJudgmentLogic(); });
}

void NightMainCtrl::RemoveOnUpdateJudgmentLogic() {
  HOOK(&NightMainCtrl::RemoveOnUpdateJudgmentLogic, this);
  refresh_.Detach();
}

void NightMainCtrl::OnUpdateJudgmentLogic() {
  HOOK(&NightMainCtrl::OnUpdateJudgmentLogic, this);
  UpdateRealTimeData();
  NoteLookingAround();
  if (shown_.withoutMouse != kit::IsWithoutMouse()) ShowHint();
  SweepingTimer();
  UpdateMaskPanelState();
}

// When the fight is over, `generate` is gone, and the last figures stay until the answer in the morning.
void NightMainCtrl::UpdateRealTimeData() {
  HOOK(&NightMainCtrl::UpdateRealTimeData, this);
  if (!generate) return;
  LeftTimeShow();
  ShowSignalTowerHP();
  ShowDefenceDoorHP();
  ShowFuelNumber();
  ShowMonsterWaveCount();
}

void NightMainCtrl::LeftTimeShow() {
  HOOK(&NightMainCtrl::LeftTimeShow, this);
  const bool isOver = generate->currentTime == 0 && shown_.seconds >= 0;
  const int seconds = int(generate->sumTimer - generate->currentTime);
  if (!isOver && std::exchange(shown_.seconds, seconds) != seconds)
    kit::Node(view)["LeftTime"].Text(Second2FormatTimeFunction(seconds));
}

std::string NightMainCtrl::Second2FormatTimeFunction(int second) {
  HOOK(&NightMainCtrl::Second2FormatTimeFunction, second);
  return fmt::format("{}:{:02}:{:02}", second / 3600, second % 3600 / 60, second % 60);
}

void NightMainCtrl::ShowSignalTowerHP() {
  HOOK(&NightMainCtrl::ShowSignalTowerHP, this);
  const auto tower = model::Buildings().GetSignalTower();
  curTowerHP = HitPointsOf(tower);
  if (std::exchange(shown_.tower, curTowerHP) != curTowerHP) ShowHitPoints(tower, "Tower", curTowerHP);
}

void NightMainCtrl::ShowDefenceDoorHP() {
  HOOK(&NightMainCtrl::ShowDefenceDoorHP, this);
  const auto door = model::Buildings().GetDefenseDoor();
  curGateHP = HitPointsOf(door);
  if (std::exchange(shown_.gate, curGateHP) != curGateHP) ShowHitPoints(door, "Gate", curGateHP);
}

void NightMainCtrl::ShowHitPoints(const std::shared_ptr<BuildingNet>& building, const std::string& name, int left) {
  const int most = building ? building->MaxHP() : 0;
  const float share = most > 0 ? float(left) / float(most) : 0;
  const bool works = building && building->Level() && rules::IsSound(left, *building->Level());
  const bool inDanger = share < 0.25f || !works;
  kit::Node(view)[name + "HPText"]
      .Text(Format("{0}/{1}", left, most))
      .Tint(inDanger ? kit::Ink::Short : kit::Ink::Text);
  kit::Node(view)[name + "Health"].Fill(share).Style(inDanger ? "HealthBar" : "GoodBar");
}

// ShowFuelNumber shows the fuel that the guns had when they were armed, less what they have burnt. Fuel that comes in
// at night stays in the store.
void NightMainCtrl::ShowFuelNumber() {
  HOOK(&NightMainCtrl::ShowFuelNumber, this);
  constexpr int kOfNoUse = -2;  // a value for guns that have fallen with the door
  const BuildingUnit* door = dUnit ? nullptr : night::UnitOf(model::Buildings().GetDefenseDoor());
  if (door) dUnit = door->Owner().GetBelow<DefenseUnit>();
  if (curGateHP > 0 && !dUnit) return;  // a door that is being replaced is not armed yet
  const int fuel = curGateHP > 0 ? dUnit->currentFuel : kOfNoUse;
  if (std::exchange(shown_.fuel, fuel) == fuel) return;
  const kit::Node text = kit::Node(view)["CurrentFuel"].Tint(fuel > 0 ? kit::Ink::Text : kit::Ink::Short);
  fuel > 0 ? text.Text(fuel) : text.Text(fuel == kOfNoUse ? kNoGuns : TxT::NightMain_NoEnegy);
}

void NightMainCtrl::ShowMonsterWaveCount() {
  HOOK(&NightMainCtrl::ShowMonsterWaveCount, this);
  const int born = generate->currentBornMonsterCount;
  if (std::exchange(shown_.born, born) == born) return;
  kit::Node(view)["MonsterStepText"].Text(Format("{0}/{1}", born, monsterWaveCount));
  kit::Node(view)["MonsterStep"].Fill(float(born) / float(std::max(1, monsterWaveCount)));
}

void NightMainCtrl::SetUseRobotCoustPBAmountState() {
  HOOK(&NightMainCtrl::SetUseRobotCoustPBAmountState, this);
  const int price = ConfigExtensions::Value<int>(Config::SweepingRobotPBCostAmount);
  const ItemInfo cost = Stock::Of(IdentityValueType::PB, price);
  canCreateRobot = Stock::CanPay(cost);
  kit::Node(view)["ActiveAttackButton"].Enable(canCreateRobot);
  const bool onCredit = canCreateRobot && Stock::Unspent(cost.itemType, cost.itemID) < price;
  const kit::Node text = kit::Node(view)["ActiveAttackText"];
  if (!canCreateRobot) return void(text.Text(TxT::NighyMain_RedPB, price));
  text.Text(Format("{0}{1}", price, TxTExtensions::txt(onCredit ? kPbOnCredit : TxT::NightMain_PB)));
}

void NightMainCtrl::Arm(bool armed) {
  ShowByScale(view->GetGameObject("CancelActiveAtkButton"), armed);
  ShowByScale(view->GetGameObject("ActiveAttackButton"), !armed);
  UICursor::SetCursor(armed ? "Aim" : "Normal");
  if (UnitManager* units = UnitManager::Instance()) units->canSetSweepingTarget = armed;
  ShowHint();
}

// The hint about looking around is no longer shown once the player has done so.
void NightMainCtrl::NoteLookingAround() {
  constexpr float kWorthNoting = 1;
  const Yard* yard = Yard::Current();
  const Camera* eye = Camera::Main();
  if (!yard || !eye || !yard->camera()->inGestrue) return view_.reset();
  const Vec3 place = eye->Owner().Position();
  if (view_ && Distance(*view_, place) < kWorthNoting) return;
  if (std::exchange(view_, place) && !HasLookedAround(kit::IsWithoutMouse())) {
    HasLookedAround(kit::IsWithoutMouse(), true);
    ShowHint();
  }
}

void NightMainCtrl::ShowHint() {
  const UnitManager* units = UnitManager::Instance();
  const bool armed = units && units->canSetSweepingTarget;
  const kit::Node hint = kit::Node(view)["txt_Hint"].Tint(armed ? kit::Ink::Amber : kit::Ink::Soft);
  shown_.withoutMouse = kit::IsWithoutMouse();
  kit::Node(view)["Hint_n"].Show(armed || !HasLookedAround(shown_.withoutMouse));
  if (armed || !shown_.withoutMouse) return void(hint.Text(armed ? kPickAMonster : kLookAround));
  const auto key = [](KeyBtn way) { return KeyInput::Caption(way); };
  hint.Text(kLookAroundByKeys_f4, key(KeyBtn::Up), key(KeyBtn::Left), key(KeyBtn::Down), key(KeyBtn::Right));
}

void NightMainCtrl::ActiveAttackButtonCallBack() {
  HOOK(&NightMainCtrl::ActiveAttackButtonCallBack, this);
  if (!startTimer && canCreateRobot) Arm(true);
}

void NightMainCtrl::CancelActiveAttactButtonCallBack() {
  HOOK(&NightMainCtrl::CancelActiveAttactButtonCallBack, this);
  Arm(false);
}

void NightMainCtrl::RecoveActiveAttack() {
  HOOK(&NightMainCtrl::RecoveActiveAttack, this);
  CancelActiveAttactButtonCallBack();
  startTimer = canCreateRobot = false;
  sweepingRobotLeftTime = SweepingRobotCD();
}

float NightMainCtrl::SweepingRobotCD() {
  HOOK_AS("NightMainCtrl.get_SweepingRobotCD", &NightMainCtrl::SweepingRobotCD);
  return float(ConfigExtensions::Value<int>(Config::NightSweepingRobotCD));
}

void NightMainCtrl::StartSweepingTimer() {
  HOOK(&NightMainCtrl::StartSweepingTimer, this);
  startTimer = true;
  kit::Node(view)["ActiveAttackButton"].Enable(false);
}

void NightMainCtrl::SweepingTimer() {
  HOOK(&NightMainCtrl::SweepingTimer, this);
  if (!startTimer) return;
  sweepingRobotLeftTime -= Clock::Delta();
  startTimer = sweepingRobotLeftTime > 0;
  if (!startTimer) return SetUseRobotCoustPBAmountState();
  kit::Node(view->GetGameObject("ActiveAttackText")).Text(Format("{0:F2}s", sweepingRobotLeftTime));
}

void NightMainCtrl::UpdateMaskPanelState() {
  HOOK(&NightMainCtrl::UpdateMaskPanelState, this);
  if (generate && generate->sumTimer - generate->currentTime < kMaskSeconds && std::exchange(recordMaskPanel, false))
    MaskJudge();
}

void NightMainCtrl::MaskJudge() {
  HOOK(&NightMainCtrl::MaskJudge, this);
  kit::Node(view)["MaskPanel"].As<ui::Image>().CrossFadeAlpha(1, kMaskSeconds);
}

void NightMainCtrl::MaskHideJudge() {
  HOOK(&NightMainCtrl::MaskHideJudge, this);
  recordMaskPanel = true;
  kit::Node(view)["MaskPanel"].As<ui::Image>().CrossFadeAlpha(0, kMaskSeconds);
}

Routine NightMainCtrl::RECTwinkel(Ref<ui::Visual> img, float spendTime, float alphaValue) {
  HOOK_ROUTINE(&NightMainCtrl::RECTwinkel, this, img, spendTime, alphaValue);
  for (bool dim = true; img; dim = !dim) AWAIT(MaskPanelCrossFade(img, dim ? alphaValue : 1, spendTime));
}

Routine NightMainCtrl::MaskPanelCrossFade(Ref<ui::Visual> img, float targetAlpha, float durationTime) {
  HOOK_ROUTINE(&NightMainCtrl::MaskPanelCrossFade, this, img, targetAlpha, durationTime);
  img->CrossFadeAlpha(targetAlpha, durationTime);
  AWAIT(Seconds(durationTime));
}

void NightMainCtrl::SendDefenceModuleInfoRequest() {
  HOOK(&NightMainCtrl::SendDefenceModuleInfoRequest, this);
  if (UnitManager* units = UnitManager::Instance()) units->Courier().Report();
  RecoveActiveAttack();
  ShowByScale(view->GetGameObject("ActiveAttackButton"), false);
  kit::Node(view)["Hint_n"].Show();
  kit::Node(view)["txt_Hint"].Text(kNightIsOver).Tint(kit::Ink::Soft);
  // The mask fades out again, so that the screen does not stay black if the answer takes long.
  view->CallAfter(kMaskSeconds + 1, {view.Get(), [this] { MaskHideJudge(); }});
}

void NightMainCtrl::SkipButtonCallBack() {
  HOOK(&NightMainCtrl::SkipButtonCallBack, this);
  if (UnitManager* units = UnitManager::Instance()) units->Courier().Skip();
}

void NightMainCtrl::CameraNightModuel() {
  HOOK(&NightMainCtrl::CameraNightModuel, this);
  night::SetGrey(0.6f);
}

void NightMainCtrl::LoadBuildingHPBar() {
  HOOK(&NightMainCtrl::LoadBuildingHPBar, this);
  night::AddBuildingBars(false);
}

void NightMainCtrl::StartCameraGestureCtrl() {
  HOOK(&NightMainCtrl::StartCameraGestureCtrl, this);
  night::HandCameraToPlayer();
}

void NightMainCtrl::EndCameraGestureCtrl() {
  HOOK(&NightMainCtrl::EndCameraGestureCtrl, this);
  night::TakeCameraBack();
}

void NightMainCtrl::TempUpdateBuildingInfo() {
  HOOK(&NightMainCtrl::TempUpdateBuildingInfo, this);
  if (!UnitManager::Instance()) return;
  for (const auto& [name, unit] : UnitManager::Instance()->allBuildingUnit) unit->Record()->curHp = unit->HitPoints();
}

TYPES(NightMainView, NightMainCtrl);
LIVE_FIELDS(NightMainView, ctrl);
LIVES(InTheMotel, NightMainPanel);

}  // namespace game
