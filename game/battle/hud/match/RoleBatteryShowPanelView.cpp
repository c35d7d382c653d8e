#include "game/battle/hud/match/RoleBatteryShowPanelView.h"

#include "game/audio/AudioController.h"
#include "game/data/Model.h"
#include "game/data/outings/RelayInfo.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/scene/GameScene.h"

namespace game {

void RoleBatteryShowPanelView::OnCreated() {
  HOOK_OVER(&RoleBatteryShowPanelView::OnCreated, Component::OnCreated, this);
  OpensAndClosesOn(PvP_RoleBatteryShowPanel::Show, PvP_RoleBatteryShowPanel::Hide);
  On<&RoleBatteryShowPanelView::SetBattery>(PvP_RoleBatteryShowPanel::SetBattery);
  On<&RoleBatteryShowPanelView::SetGameTime>(PvP_RoleBatteryShowPanel::SetGameTime);
  On<&RoleBatteryShowPanelView::SetWarning>(PvP_RoleBatteryShowPanel::SetWarning);
  On<&RoleBatteryShowPanelView::HideWarning>(PvP_RoleBatteryShowPanel::HideWarning);
}

void RoleBatteryShowPanelView::Initial() {
  HOOK_OVER(&RoleBatteryShowPanelView::Initial, HudPanel::Initial, this);
  HudPanel::Initial();
  const GameSceneID place = GameScene::CurrentGSID();
  isPVP = IDExtensions::IsPharosPVP(place) || IDExtensions::IsPlumbumPVP(place) ||
          place == GameSceneID::TrainStation_PVE_Teach;
  Child("Clock").Show(!IDExtensions::IsZPharosPVP(place));
}

void RoleBatteryShowPanelView::SetBattery(int count) {
  HOOK(&RoleBatteryShowPanelView::SetBattery, this, count);
  if (maxBattery < 0) maxBattery = count;
  if (count < 0 || count > maxBattery) return;
  const float halves = 2 * ShareOf(float(count), float(maxBattery));
  Child("Engrybar_1").Fill(halves);
  Child("Engrybar_2").Fill(halves - 1);
}

// SetGameTime is for scripts. In a match with a clock, OnLate overwrites this time.
void RoleBatteryShowPanelView::SetGameTime(FP seconds) {
  HOOK(&RoleBatteryShowPanelView::SetGameTime, this, seconds);
  gameTime = seconds.ToFloat();
  isStart = true;
}

void RoleBatteryShowPanelView::Hide() {
  HOOK_OVER(&RoleBatteryShowPanelView::Hide, HudPanel::Hide, this);
  HudPanel::Hide();
  isStart = false;
}

void RoleBatteryShowPanelView::OnLate() {
  HOOK_OVER(&RoleBatteryShowPanelView::OnLate, Component::OnLate, this);
  if (isPVP && !model::Relay().roleNets.empty()) {  // the clock of a match that is over stands still
    gameTime = std::max(model::Relay().surplusTime.ToFloat(), 0.0f);
    isStart = isStart && gameTime > 0;
    Child("GameTime").Text(MinutesAndSeconds(int(gameTime)));
  }
  if (!isWarningStart) return;
  warningTimeCache -= Clock::Delta();
  isWarningStart = warningTimeCache > 0;
  ShowWarning(isWarningStart ? int(warningTimeCache) : -1);
}

void RoleBatteryShowPanelView::SetWarning(bool begins) {
  HOOK(&RoleBatteryShowPanelView::SetWarning, this, begins);
  warningTimeCache = warningTime;
  isWarningStart = begins;
  if (!begins) return HideWarning();
  AudioController::Instance().SoundPlay("Sound/safe_zone_alarm");
}

void RoleBatteryShowPanelView::HideWarning() {
  HOOK(&RoleBatteryShowPanelView::HideWarning, this);
  Child("Warning").Hide();
}

void RoleBatteryShowPanelView::ShowWarning(int secondsLeft) {
  HOOK(&RoleBatteryShowPanelView::ShowWarning, this, secondsLeft);
  const kit::Node words = Child("Warning").Show()["txt_ShowWarning"];
  secondsLeft < 0 ? words.Text(TxT::RoleBattery_RadiationRuning)
                  : words.Text(TxT::RoleBattery_RadiationWillRun, secondsLeft);
}

TYPES(RoleBatteryShowPanelView);

}  // namespace game
