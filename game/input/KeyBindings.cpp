/*
 * Registers the binding types, and the run-time state of Btn and Axis apart from their FIELDS.
 */
#include "game/input/KeyBindings.h"

namespace game {

TYPES(KeyBtn, KeyAxis, KeyBinding, BindType);
LIVE_FIELDS(Btn, record, pressed, onPressed, lastPressedFrame, releasedFrame);
LIVE_FIELDS(Axis, value);

}  // namespace game
