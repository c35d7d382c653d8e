// The clock counts whole seconds and the server may set it anywhere, so the light glides after it.
#include "game/base/day/SunRiseView.h"

#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"

namespace game {
namespace {

constexpr float kHours = 24;
constexpr float kDaybreak = 7;
constexpr float kNightfall = 20;
constexpr float kGlideSpeed = 1.5f;

}  // namespace

void SunRiseView::Initial() {
  HOOK(&SunRiseView::Initial, this);
  light_ = Owner().Get<Daylight>();
  if (light_) light_->SetHour(ClockHour());
}

float SunRiseView::ClockHour() {
  const PlayerInfo& player = model::Player();
  const float gone = InverseLerp(0, float(player.endTime), float(player.currTime) + player.deltTime);
  if (player.dayType == DayType::Night) return Repeat(Lerp(kNightfall, kDaybreak + kHours, gone), kHours);
  return Lerp(kDaybreak, kNightfall, gone);
}

void SunRiseView::OnFrame() {
  if (!light_) return;
  const float behind = Repeat(ClockHour() - light_->Hour() + kHours / 2, kHours) - kHours / 2;
  light_->SetHour(light_->Hour() + behind * Clamp01(Clock::Delta() * kGlideSpeed));
}

TYPES(SunRiseView);

}  // namespace game
