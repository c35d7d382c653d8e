#include "engine/render/Daylight.h"

#include "engine/assets/Resources.h"
#include "engine/render/RunningSet.h"
#include "engine/scene/TypeTable.h"

namespace engine {
namespace {

constexpr float kHoursPerDay = 24;

Glow Blend(const Glow& from, const Glow& to, float t) {
  return Glow::FromLinear(Lerp(from.Linear(), to.Linear(), t));
}

}  // namespace

Sky DayCycle::At(float hour) const {
  if (skies.empty()) return {};
  hour = Repeat(hour, kHoursPerDay);
  const auto later = std::find_if(skies.begin(), skies.end(), [hour](const SkyAtHour& sky) { return sky.hour > hour; });
  const SkyAtHour& from = later == skies.begin() ? skies.back() : *(later - 1);
  const SkyAtHour& to = later == skies.end() ? skies.front() : *later;
  const float t = InverseLerp(0, Repeat(to.hour - from.hour, kHoursPerDay), Repeat(hour - from.hour, kHoursPerDay));
  return {.toSun = Lerp(from.toSun, to.toSun, t).Normalized(),
          .sun = Blend(from.sun, to.sun, t),
          .above = Blend(from.above, to.above, t),
          .below = Blend(from.below, to.below, t),
          .fog = Lerp(from.fog, to.fog, t),
          .lamps = Lerp(from.lamps, to.lamps, t)};
}

void Daylight::SetHour(float value) {
  hour = Repeat(value, kHoursPerDay);
  if (IsRunning()) Apply();
}

void Daylight::OnEnabled() {
  cycle_ = Resources::Load<DayCycle>(cycle);
  RunningSet<Daylight>::Join(this);
  Apply();
}

// OnDisabled gives the light back to the Daylight that was enabled before, or else to the plain noon.
void Daylight::OnDisabled() {
  RunningSet<Daylight>::Leave(this);
  const std::vector<Daylight*>& others = RunningSet<Daylight>::Members();
  if (!others.empty()) return others.back()->Apply();
  PerWorld<Lighting>() = {.shadows = PerWorld<Lighting>().shadows};
}

void Daylight::Apply() const {
  Lighting& lighting = PerWorld<Lighting>();
  if (cycle_) lighting.sky = cycle_->At(hour);
  lighting.clearing = clearing;
  lighting.clearing.middle += Vec2{Owner().Position().x, Owner().Position().z};
}

TYPES(Daylight);

}  // namespace engine
