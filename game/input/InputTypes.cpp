/*
 * Puts the key, binding and cursor types into the caller's table with a single Add.
 */
#include "game/input/InputTypes.h"

#include "game/battle/GlobalConfig.h"
#include "game/input/KeyInput.h"
#include "game/input/UICursor.h"

namespace game {

void RegisterInputTypes(TypeTable& types) {
  types.Add<KeyInput, KeyBtn, KeyAxis, KeyBinding, BindType, Platform, UICursor>();
}

}  // namespace game
