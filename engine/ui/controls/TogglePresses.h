// TogglePresses is raised when the player presses any toggle of this world, and not when code sets a toggle:
// PerWorld<TogglePresses>().
#pragma once
#include "engine/core/Signal.h"

namespace engine::ui {

struct TogglePresses {
  Signal<> pressed;
};

}  // namespace engine::ui
