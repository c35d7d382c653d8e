/*
 * Computes a tween's progress from its share of time, one formula per curve.
 */
#include "engine/animation/Ease.h"

#include "engine/core/Math.h"
#include "engine/scene/TypeTable.h"

namespace engine {

float Eased(Ease ease, float t) {
  constexpr float kOvershoot = 1.70158f;  // the curve goes a tenth too far
  constexpr float kSwing = 0.3f;          // the elastic period
  // The ends are answered first because a formula can miss them: InElastic would give about
  // -0.0005 at 0.
  if (t <= 0 || t >= 1) return Clamp01(t);
  const float left = 1 - t;
  switch (ease) {
    case Ease::Linear:
      return t;
    case Ease::OutQuad:
      return 1 - left * left;
    case Ease::OutCubic:
      return 1 - left * left * left;
    case Ease::OutBack:
      // Halfway this is already about 1.09, beyond the goal, and then it falls back to 1.
      return 1 + left * left * (kOvershoot - (kOvershoot + 1) * left);
    case Ease::InElastic:
      return std::exp2(-10 * left) * std::cos(left * 2 * kPi / kSwing);
    case Ease::InOutSine:
      return (1 - std::cos(t * kPi)) / 2;
  }
  return t;
}

TYPES(Ease);

}  // namespace engine
