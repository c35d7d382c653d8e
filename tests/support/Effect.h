// Whether a press does anything that a player could see or hear, beyond the press itself.
#pragma once

#include "engine/core/FunctionRef.h"
#include "engine/ui/controls/Control.h"
#include "game/Common.h"

namespace game {

// Clicks it and looks whether anything changes by that: on the canvases, in the view, in the ears. What changes all the
// time, such as a clock, does not count. `live` lets a tenth of a second pass, in which the servers answer.
bool HasEffect(ui::Control& control, FunctionRef<void()> live);

// Whether it promises an effect: a lit button, or a tab that is not open yet.
bool PromisesAnEffect(const ui::Control& control);

}  // namespace game
