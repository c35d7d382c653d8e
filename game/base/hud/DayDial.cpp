#include "game/base/hud/DayDial.h"

namespace game {

void DayDial::Show(bool isNight, float gone) {
  constexpr float kHorizon = -14, kZenith = 12;
  const float height = std::sqrt(std::max(std::sin(gone * kPi), 0.0f));
  ring->color = isNight ? ringByNight : ringByDay;
  sky->color = Lerp(skyAtTwilight, isNight ? skyAtMidnight : skyAtNoon, Clamp01(std::min(gone, 1 - gone) * 6));
  sun->Owner().SetActive(!isNight);
  moon->Owner().SetActive(isNight);
  (isNight ? moon : sun)->SetAnchoredPosition({0, Lerp(kHorizon, kZenith, height)});
}

TYPES(DayDial);

}  // namespace game
