/*
 * Turns the avatar's entering and leaving of a spot into offers for the main screen. Offer tells
 * the screen which job or materials are at hand, marks the spot and switches its sign; Use then
 * asks the matching window to open with the same data. A building's job is one shared
 * TeachBuildData, so the time counted there drives the bar here and decides whether the job is
 * offered again. The way out differs: walking in is enough to use it.
 */
#include "game/tutorial/lesson/LessonTriggers.h"

#include "engine/ui/Canvases.h"
#include "game/audio/AudioController.h"
#include "game/base/yard/GameTrigger.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/UIWindows.h"
#include "game/tutorial/steps/EventScene.h"

namespace game {
namespace {

// A null spot clears the mark, and the building is then sent as 0.
void MarkSpot(Object* spot, BuildType building) {
  MsgCenter::SendMsgEasy(UIProgressBar::InteractTarget, spot, spot ? int(building) : 0);
}

// ShowSign shows or hides the SpotSign, and with it the line that leads there. At the spot both would cover the avatar.
void ShowSign(const Object& spot, bool shown) {
  if (Object* sign = spot.FindChild(WorkSpot::kSign)) sign->SetActive(shown);
}

}  // namespace

void TeachBuildTrigger::OnCreated() {
  if (!data) data = std::make_shared<TeachBuildData>();
  // The window reaches this trigger's progress bar through the job, so the link must be in place
  // before the job is handed out.
  data->bar = this;
}

void TeachBuildTrigger::Use() {
  MsgCenter::SendMsgEasy(TeachConstructionPanel::Open, data);
}

void TeachBuildTrigger::Finish() {
  HOOK(&TeachBuildTrigger::Finish, this);
  // Set the time before calling Offer: with currTime at 0 Offer would bring the sign back. A full
  // time also keeps OnTriggerEnter from offering the job again.
  data->currTime = data->actionTime;
  Offer(false);
  const auto show = [this](const char* part, bool shown) {
    if (Object* object = Owner().FindChild(part)) object->SetActive(shown);
  };
  show("BuildState", false);
  // Body stays visible after building or mending and goes when the job was to delete it.
  show("Body", data->cmd != ConstructPanelCmd::Delete);
  AudioController::Instance().SoundPlay(data->cmd == ConstructPanelCmd::Fix ? "Sound/repair" : "Sound/build");
}

void TeachBuildTrigger::OnTriggerEnter(Collider* other) {
  HOOK(&TeachBuildTrigger::OnTriggerEnter, this, other);
  if (IsPlayer(other) && data->currTime < data->actionTime) Offer(true);
}

void TeachBuildTrigger::OnTriggerExit(Collider* other) {
  HOOK(&TeachBuildTrigger::OnTriggerExit, this, other);
  if (IsPlayer(other)) Offer(false);
}

void TeachBuildTrigger::Offer(bool open) {
  isOffered = open;
  MsgCenter::SendMsgEasy(TeachMain::GetTrgInfo, open, data);
  MarkSpot(open ? &Owner() : nullptr, BuildType(data->buildId));
  // The sign comes back only for an untouched job. After 5 of 20 seconds it stays hidden when the
  // player leaves.
  ShowSign(Owner(), !open && data->currTime == 0);
}

Vec3 TeachBuildTrigger::ScreenPoint() const {
  HOOK_AS("TeachBuildTrigger.get_ScreenPoint", &TeachBuildTrigger::ScreenPoint, this);
  return UIWindows::WorldToCanvasPoint(Owner().Position() + Vec3::Up() * 2);
}

float TeachBuildTrigger::Progress() const {
  HOOK_AS("TeachBuildTrigger.get_Progress", &TeachBuildTrigger::Progress, this);
  // A job without a duration counts as done, which also avoids dividing by zero. 5 of 20 seconds
  // gives 0.25.
  return data->actionTime > 0 ? data->currTime / data->actionTime : 1;
}

int TeachBuildTrigger::LeftTime() const {
  HOOK_AS("TeachBuildTrigger.get_leftTime", &TeachBuildTrigger::LeftTime, this);
  return int(data->actionTime);
}

int TeachBuildTrigger::ShownTime() const {
  // Rounded up, so half a second left still reads 1 and 0 appears only when the time is up.
  return int(std::ceil(data->actionTime - data->currTime));
}

void FixTrigger::Use() {
  MsgCenter::SendMsgEasy(TeachRepairTools::ShowData, list);
}

void FixTrigger::OnTriggerEnter(Collider* other) {
  HOOK(&FixTrigger::OnTriggerEnter, this, other);
  if (IsPlayer(other)) Offer(true);
}

void FixTrigger::OnTriggerExit(Collider* other) {
  HOOK(&FixTrigger::OnTriggerExit, this, other);
  if (IsPlayer(other)) Offer(false);
}

void FixTrigger::Offer(bool open) {
  isOffered = open;
  MsgCenter::SendMsgEasy(TeachMain::GetFixInfo, open, list);
  MarkSpot(open ? &Owner() : nullptr, BuildType::RepairToolShop);
  // No progress is kept here, so the sign returns each time the offer ends.
  ShowSign(Owner(), !open);
}

void SpotSign::OnFrame() {
  const EventScene* lesson = EventScene::eventScene();
  if (!lesson || !lesson->WaitsForWork()) return line_.reset();
  // The line is made once and then led to the spot in every frame, until the lesson stops waiting.
  if (!line_) line_.emplace();
  line_->LeadTo(Owner().Position());
}

void SpotSign::OnDisabled() {
  line_.reset();
}

void WayOutTrigger::Use() {
  // An unloaded window gives null here. The drain works only while the lesson shows the button for
  // going out, so the player can't leave ahead of the lesson.
  const auto* lesson = dynamic_cast<const UIPanel*>(UIWindows::Loaded(WindowID::TeachMainPanle));
  const Object* button = lesson ? lesson->GetGameObject("OuterTaskBtn_p") : nullptr;
  if (button && ui::IsShown(*button)) MsgCenter::SendMsgEasy(UIRedarPanel::Show);
}

void WayOutTrigger::OnTriggerEnter(Collider* other) {
  HOOK(&WayOutTrigger::OnTriggerEnter, this, other);
  if (!IsPlayer(other)) return;
  isOffered = true;
  Use();
}

void WayOutTrigger::OnTriggerExit(Collider* other) {
  HOOK(&WayOutTrigger::OnTriggerExit, this, other);
  if (IsPlayer(other)) isOffered = false;
}

LIVE_FIELDS(TeachBuildData, bar);
TYPES(TeachBuildTrigger, FixTrigger, SpotSign, WayOutTrigger, ConstructPanelCmd);

}  // namespace game
