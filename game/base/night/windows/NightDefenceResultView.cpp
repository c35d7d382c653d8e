#include "game/base/night/windows/NightDefenceResultView.h"

#include "game/audio/AudioController.h"
#include "game/base/night/NightCourier.h"
#include "game/base/night/NightScene.h"
#include "game/base/night/UnitManager.h"
#include "game/base/work/BuildHelper.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/buildings/NightResultInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/ui/kit/Arrivals.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/News.h"

namespace game {
namespace {

constexpr TxT kDestroyed{16030}, kBroken{16031}, kFuelBurnt{16032}, kGoodMorning{16033}, kMissedTitle{16034};
constexpr TxT kMissedWords{16035}, kToldLate{16055}, kSeeTheDamage{16036}, kDoorLeft{16020}, kTowerLeft{16021};
constexpr TxT kTowerStillDown{16038}, kTheyGotAt{16049}, kMonstersBeaten{16057};

// After a fight, the day has already been asked for, and StartDay does nothing.
void AskForTheDayIfDue() {
  UnitManager* units = UnitManager::Instance();
  if (units && model::Player().dayType == DayType::Night) units->Courier().StartDay();
}

void ShowCondition(kit::Node window, const std::string& name, const std::shared_ptr<BuildingNet>& building) {
  const int left = building ? building->curHp : 0, most = building ? building->MaxHP() : 0;
  const bool isSound = building && building->IsSound();
  window[name + "HPText"].Text(Format("{0}/{1}", left, most)).Tint(isSound ? kit::Ink::Text : kit::Ink::Short);
  window[name + "Health"].Fill(float(left) / float(std::max(1, most))).Style(isSound ? "GoodBar" : "HealthBar");
}

void ShowLoss(kit::Node text, int count) {
  text.Text(count).Tint(count > 0 ? kit::Ink::Short : kit::Ink::Text);
}

// A result that dusk has closed would lie under supper. The server tells it again at the next sign-in.
kit::Arrival ResultOfTheNight(const script::Values& how) {
  return {.rank = kit::Rank::Night,
          .id = "result",
          .holds = [] { return LevelScene::Here() != Doing::Supper; },
          .window = WindowID::NightDefenceResultPanel,
          .open = [how] { UIWindows::OpenWindow(WindowID::NightDefenceResultPanel, how); },
          .read = [] { News::HaveShown(model::NightResult().result); }};
}

}  // namespace

PanelTables NightDefenceResultView::Tables() {
  return {.captions = {{"txt_Destroyed", kDestroyed},
                       {"txt_Broken", kBroken},
                       {"txt_Fuel", kFuelBurnt},
                       {"txt_Gate", kDoorLeft},
                       {"txt_Tower", kTowerLeft},
                       {"txt_Ok", kGoodMorning},
                       {"txt_MissedTitle", kMissedTitle},
                       {"txt_See", kSeeTheDamage}},
          .clicks = {{"EndOKButton", [this] { ctrl->EndOKButtonCallBack(); }},
                     {"ReConnectOKButton", [this] { ctrl->ReConnectOKButtonCallBack(); }}}};
}

void NightDefenceResultView::OnCreated() {
  ctrl->view = this;
  On<&UIPanel::OpenWindow>(NightDefenceResultUI::Show);
  On<&UIPanel::CloseWindow>(NightDefenceResultUI::Hide);
  On<&NightDefenceResultView::OnNewResult>(NightDefenceResultUI::UpdateResultData);
  On<&NightDefenceResultView::OnNormal>(NightDefenceResultUI::NormalState);
  On<&NightDefenceResultView::OnReconnected>(NightDefenceResultUI::ReConnectState);
}

// A result that the player has missed is activated with `true`.
void NightDefenceResultView::Activate(const script::Values& args) {
  HOOK_OVER(&NightDefenceResultView::Activate, UIPanel::Activate, this, args);
  args.empty() ? ctrl->NormalState() : ctrl->ReConnectState();
}

// The result of a night that was just played holds the new day, so it needs no turn. It replaces the evening's choice,
// whose answer may have been lost.
void NightDefenceResultView::OnNormal() {
  constexpr float kVolume = 0.75f;
  SendMsgEasy(NightDefenceUI::Hide);
  kit::Arrivals::OpenNow(ResultOfTheNight({}));
  AudioController::Instance().SoundPlay(model::NightResult().gateDestroyed ? "Sound/dawn_lost" : "Sound/dawn_held",
                                        kVolume);
}

void NightDefenceResultView::OnReconnected() {
  kit::Arrivals::HandIn(ResultOfTheNight({true}));
}

void NightDefenceResultCtrl::ShowGroup(bool reconnection) {
  kit::Node(view)["DefenceModuleReConnect"].Show(reconnection);
  kit::Node(view)["DefenceModuleEnd"].Show(!reconnection);
}

void NightDefenceResultCtrl::NormalState() {
  HOOK(&NightDefenceResultCtrl::NormalState, this);
  ShowNightResultInfo();
  ShowGroup(false);
}

void NightDefenceResultCtrl::ReConnectState() {
  HOOK(&NightDefenceResultCtrl::ReConnectState, this);
  ShowNightResultInfo();
  kit::Node(view)["txt_Missed"].Text(model::NightResult().isMissed ? kMissedWords : kToldLate);
  ShowGroup(true);
}

void NightDefenceResultCtrl::ShowNightResultInfo() {
  HOOK(&NightDefenceResultCtrl::ShowNightResultInfo, this);
  NightResultDescribe();
  const kit::Node window(view);
  ShowLoss(window["DestroyedCountnumber"], model::NightResult().destroyedCount);
  ShowLoss(window["BrokenCountnumber"], model::NightResult().brokenCount);
  window["FuelConsumeNumber"].Text(model::Player().useFuel);
  ShowCondition(window, "Gate", model::Buildings().GetDefenseDoor());
  ShowCondition(window, "Tower", model::Buildings().GetSignalTower());
  const UnitManager* units = UnitManager::Instance();
  const int beaten = units ? units->beatenCount : 0;
  window["txt_Beaten"].Show(beaten > 0).Text(kMonstersBeaten, beaten);
  const std::vector<std::string>& hurt = model::NightResult().hurt;
  window["txt_Hurt"].Show(!hurt.empty()).Tint(kit::Ink::Short).Text(kTheyGotAt, NamesOf(hurt));
}

void NightDefenceResultCtrl::NightResultDescribe() {
  HOOK(&NightDefenceResultCtrl::NightResultDescribe, this);
  const bool gotIn = model::NightResult().gateDestroyed == 1;
  const auto tower = model::Buildings().GetSignalTower();
  const bool towerFell = gotIn && model::NightResult().towerDestroyed == 1;
  const bool towerIsDown = towerFell || (gotIn && tower && !tower->IsSound());
  const kit::Node window(view);
  window["FailOrSuccess"].Text(towerIsDown ? TxT::WorkSuggest_TowerBreak : TxT::WorkSuggest_DoorBreak);
  window["EndDescribe"].Text(towerFell     ? TxT::night_SingleBroken
                             : towerIsDown ? kTowerStillDown
                             : gotIn       ? TxT::night_weHaveMoreTime
                                           : TxT::WorkSuggest_DefensiveSuccess);
}

void NightDefenceResultCtrl::EndOKButtonCallBack() {
  HOOK(&NightDefenceResultCtrl::EndOKButtonCallBack, this);
  AskForTheDayIfDue();
  view->CloseWindow();
  MsgCenter::SendMsgEasy(NightDefenceUI::Hide);
  night::RestoreDay();
}

void NightDefenceResultCtrl::ReConnectOKButtonCallBack() {
  HOOK(&NightDefenceResultCtrl::ReConnectOKButtonCallBack, this);
  AskForTheDayIfDue();
  ShowGroup(false);
}

void NightDefenceResultCtrl::CleanBuildUnitHPBar() {
  HOOK(&NightDefenceResultCtrl::CleanBuildUnitHPBar, this);
  night::RemoveBuildingBars();
}

void NightDefenceResultCtrl::StartCameraGestureCtrl() {
  HOOK(&NightDefenceResultCtrl::StartCameraGestureCtrl, this);
  night::HandCameraToPlayer();
}

void NightDefenceResultCtrl::EndCameraGestureCtrl() {
  HOOK(&NightDefenceResultCtrl::EndCameraGestureCtrl, this);
  night::TakeCameraBack();
}

TYPES(NightDefenceResultView, NightDefenceResultCtrl);
LIVE_FIELDS(NightDefenceResultView, ctrl);
LIVES(InTheMotel, NightDefenceResultPanel);

}  // namespace game
