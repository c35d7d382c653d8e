// Ease is the curve by which a tween's progress follows its time.
#pragma once

#include "engine/core/Type.h"

namespace engine {

enum class Ease { Linear, OutQuad, OutCubic, OutBack, InElastic, InOutSine };
ENUM(Ease, Linear, OutQuad, OutCubic, OutBack, InElastic, InOutSine)

// Eased is exactly 0 at 0 and 1 at 1; between them it may overshoot.
float Eased(Ease ease, float t);

}  // namespace engine
