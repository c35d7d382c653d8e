#include "game/base/day/SunRiseView.h"

#include "game/base/yard/Yard.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"

namespace game {
namespace {

constexpr float kHours = 24;
constexpr float kDaybreak = 7, kSunset = 19.6f, kMoonHour = 23;
constexpr float kMorningAngle = 30, kDayArc = 120;
constexpr float kGlideSpeed = 1.5f;

// The local clock runs on past the day's end while the server holds the day, so it is limited to the day's length.
int SecondsOfTheDay() {
  return std::clamp(model::Player().currTime, 0, std::max(0, model::Player().endTime));
}

}  // namespace

void SunRiseCtrl::Init() {
  HOOK(&SunRiseCtrl::Init, this);
  const int steps = sceneData->sunRaiseRoteNum;
  originalAngle = angle = kMorningAngle;
  onceTime_Rote = steps > 0 ? model::Player().endTime / steps : 0;
  onceAngle = steps > 0 ? kDayArc / float(steps) : 0;
  currTime = -1;
  DoColor();
  DoRaise_Rote();
}

void SunRiseCtrl::InitNight() {
  HOOK(&SunRiseCtrl::InitNight, this);
  light = {sceneData->sunRaiseColor_Night, sceneData->sunraiseIntensity_Night};
}

void SunRiseCtrl::ChangeSun_Day() {
  HOOK(&SunRiseCtrl::ChangeSun_Day, this);
  currState = SunRiseState::Start_Day;
}

void SunRiseCtrl::ChangeSun_Night() {
  HOOK(&SunRiseCtrl::ChangeSun_Night, this);
  currState = SunRiseState::Start_Night;
}

void SunRiseCtrl::DoColor() {
  HOOK(&SunRiseCtrl::DoColor, this);
  if (std::exchange(currTime, SecondsOfTheDay()) == SecondsOfTheDay()) return;
  const float noon = float(model::Player().endTime) / 2;
  const float height = noon > 0 ? 1 - std::abs(float(currTime) - noon) / noon : 0;
  light = {Lerp(sceneData->sunRaiseColor_Born, sceneData->sunRaiseColor_Noon, height),
           Lerp(sceneData->sunraiseIntensity_Born, sceneData->sunraiseIntensity_Noon, height)};
}

void SunRiseCtrl::DoRaise_Rote() {
  HOOK(&SunRiseCtrl::DoRaise_Rote, this);
  DoRote(onceTime_Rote > 0 ? SecondsOfTheDay() / onceTime_Rote : 0);
}

void SunRiseCtrl::DoRote(int steps) {
  HOOK(&SunRiseCtrl::DoRote, this, steps);
  angle = originalAngle + float(steps) * onceAngle;
}

void SunRiseCtrl::DoFog() {
  HOOK(&SunRiseCtrl::DoFog, this);
}

void SunRiseCtrl::SunRiseUpdate() {
  HOOK(&SunRiseCtrl::SunRiseUpdate, this);
}

float SunRiseCtrl::Hour() const {
  if (currState == SunRiseState::Start_Night) return kMoonHour;
  return Lerp(kDaybreak, kSunset, (angle - kMorningAngle) / kDayArc);
}

void SunRiseView::OnCreated() {
  On<&SunRiseView::ToDay>(DayEvent::ToDay);
  On<&SunRiseView::ToNight>(DayEvent::ToNight);
}

void SunRiseView::OnStarted() {
  if (!isSimple) return;
  Initial();
  SendMsgEasy(DayEvent::ToDay);
}

// Initial sets the phase itself, because the server's update of the day comes before the motel is loaded, and nothing
// announces the phase again.
void SunRiseView::Initial() {
  HOOK(&SunRiseView::Initial, this);
  const Yard* motel = Yard::Current();
  ctrl = std::make_shared<SunRiseCtrl>();
  ctrl->sceneData = motel ? motel->sceneData : std::make_shared<GameBuildSceneData>();
  daylight_ = Owner().Get<Daylight>();
  model::Player().dayType == DayType::Night ? ToNight() : ToDay();
  Glide(1);
}

void SunRiseView::ToDay() {
  HOOK(&SunRiseView::ToDay, this);
  if (!ctrl) return;
  ctrl->Init();
  ctrl->ChangeSun_Day();
}

void SunRiseView::ToNight() {
  HOOK(&SunRiseView::ToNight, this);
  if (!ctrl) return;
  ctrl->InitNight();
  ctrl->ChangeSun_Night();
}

void SunRiseView::OnFrame() {
  if (!ctrl) return;
  if (ctrl->currState == SunRiseState::Start_Day) {
    ctrl->DoColor();
    ctrl->DoRaise_Rote();
    ctrl->DoFog();
  }
  Glide(Clamp01(Clock::Delta() * kGlideSpeed));
}

// Glide moves the visible light smoothly towards the computed light, because the sun turns in steps and the server may
// set the clock to any hour. `share` is the part of the way to cover, 0 to 1.
void SunRiseView::Glide(float share) {
  if (!daylight_) return;
  const float behind = Repeat(ctrl->Hour() - daylight_->Hour() + kHours / 2, kHours) - kHours / 2;
  daylight_->SetHour(daylight_->Hour() + behind * share);
  shown_ = {Lerp(shown_.colour, ctrl->light.colour, share), Lerp(shown_.strength, ctrl->light.strength, share)};
  PerWorld<Lighting>().sky.sun = shown_;
}

void SunRise::OnFrame() {
  timeLength += Clock::Delta();
  if (!sunrise || !sunset) return;
  const Vec3 from = sunrise->Position() - center, to = sunset->Position() - center;
  const float gone = InverseLerp(startTime, startTime + journeyTime, timeLength);
  const Vec3 direction = Quat::AngleAxis(Angle(from, to) * gone, Cross(from, to).Normalized()) * from.Normalized();
  Owner().SetPosition(center + direction * Lerp(from.Length(), to.Length(), gone));
  Owner().LookAt(center);
}

TYPES(SunRiseView, SunRiseCtrl, SunRiseState, SunRise);
LIVE_FIELDS(SunRiseView, ctrl);

}  // namespace game
