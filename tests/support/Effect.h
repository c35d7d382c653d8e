// Finds out whether a press has any effect that a player could see or hear, beyond the press itself.
#pragma once

#include "engine/core/FunctionRef.h"
#include "engine/ui/controls/Control.h"
#include "game/Common.h"

namespace game {

// HasEffect clicks the control and looks whether that changes anything: on the canvases, in the view, in the sound.
// Things that change all the time, such as a clock, do not count. `live` lets a tenth of a second pass, in which the
// servers answer.
bool HasEffect(ui::Control& control, FunctionRef<void()> live);

// PromisesAnEffect is true for a lit button, and for a tab that is not open yet.
bool PromisesAnEffect(const ui::Control& control);

}  // namespace game
