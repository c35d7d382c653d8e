#include "game/input/KeyBindings.h"

namespace game {

TYPES(KeyBtn, KeyAxis, KeyBinding, BindType);

}  // namespace game
