#include "game/base/hud/BarWidgets.h"

#include "engine/scene/Template.h"
#include "game/data/Model.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/tools/GOTools.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

void BuildProgress::ShowHpBar_Rate(float share, int leftTime, int roleID) {
  HOOK(&BuildProgress::ShowHpBar_Rate, this, share, leftTime, roleID);
  const bool timed = leftTime != kNoTime;
  ShowWorker(timed ? roleID : 0);
  if (share == rate && leftTime == shownTime_) return;
  rate = share;
  shownTime_ = leftTime;
  hpBar->SetFill(rate);
  showTxt->SetText(timed ? FormatClock(leftTime, ClockStyle::HoursMinutesSeconds)
                         : TxTExtensions::txt_f(TxT::item_percent_f1, int(rate * 100)));
}

void BuildProgress::ShowWorker(int roleID) {
  if (!roleIconObj || std::exchange(shownWorker_, roleID) == roleID) return;
  roleIconObj->SetActive(roleID != 0);
  if (const auto* hero = StaticData::Current().StaticFix<RoleFix>(roleID))
    roleIcon->SetSprite(UIPanel::Sprite(hero->atlasName, hero->circleIconName));
}

void BuildProgress::SetUseTime(float usedSeconds) {
  HOOK(&BuildProgress::SetUseTime, this, usedSeconds);
  if (isWater) AssistProgress->SetFill(std::fmod(usedSeconds, rateTime) / rateTime);
}

void Feature_Follow::SetFollowTarget(Object* followed) {
  HOOK(&Feature_Follow::SetFollowTarget, this, followed);
  if (!followed) return;
  target = followed;
  hasTarget = true;
  OnLate();
}

void Feature_Follow::OnLate() {
  if (!hasTarget) return;
  if (!target) return Destroy(&Owner());
  Owner().SetPosition(UIWindows::WorldToCanvasPoint(target->Position()));
}

void Feature_AutoTime::SetAutoTime(const std::string& name, int seconds, const Action<>& atEnd) {
  HOOK(&Feature_AutoTime::SetAutoTime, this, name, seconds, atEnd);
  if (autoNameTxt) autoNameTxt->SetText(name);
  if (autoTimeTxt) autoTimeTxt->SetText(std::to_string(seconds));
  autoTime = seconds;
  endAct = atEnd;
  if (seconds <= 0) return End();
  CancelCalls();
  CallAfter(1, Act<&Feature_AutoTime::SecondTime>(this), 1);
}

void Feature_AutoTime::SecondTime() {
  HOOK(&Feature_AutoTime::SecondTime, this);
  if (--autoTime <= 0) return End();
  if (autoTimeTxt) autoTimeTxt->SetText(std::to_string(autoTime));
}

// The countdown ends before its action runs, because the action may start the next one.
void Feature_AutoTime::End() {
  CancelCalls();
  if (const Action<> action = endAct) action();
}

void TempFeedUILogic::OnStarted() {
  const std::vector<Object*> canvases = GOTools::FindGOListWithTag("MainCanvas");
  if (canvases.empty()) return;
  mainCanvas = canvases.front();
  dogPopUI = LoadShowUI("DogPop", mainCanvas.Get());
}

Object* TempFeedUILogic::LoadShowUI(const std::string& path, Object* parent) {
  HOOK(script::overload<Object*(const std::string&, Object*)>(&TempFeedUILogic::LoadShowUI), this, path, parent);
  return CopyTemplate(path, parent);
}

Object* TempFeedUILogic::LoadShowUI(const std::string& path, float seconds, Object* parent) {
  HOOK(script::overload<Object*(const std::string&, float, Object*)>(&TempFeedUILogic::LoadShowUI), this, path, seconds,
       parent);
  Object* shown = LoadShowUI(path, parent);
  Destroy(shown, seconds);
  return shown;
}

void TempFeedUILogic::DogWorldPoint2UIScreenPoint() {
  HOOK(&TempFeedUILogic::DogWorldPoint2UIScreenPoint, this);
  dogPopUI->SetPosition(UIWindows::WorldToCanvasPoint(Owner().Position()) + Vec3{offsetX, offsetY, offsetZ});
}

void TempFeedUILogic::OnLate() {
  if (!dogPopUI) return;
  DogWorldPoint2UIScreenPoint();
  dogPopUI->SetActive(!model::Missions().isFed);
}

// The marker is destroyed here, because the canvas that it stands on outlives every scene.
void TempFeedUILogic::OnDestroyed() {
  Destroy(dogPopUI.Get());
}

TYPES(BuildProgress, Feature_Follow, Feature_AutoTime, TempFeedUILogic);
LIVE_FIELDS(Feature_AutoTime, endAct);

}  // namespace game
