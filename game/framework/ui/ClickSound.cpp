/*
 * Registers SoundClip_UI with the type system through the TYPES macro.
 */
#include "game/framework/ui/ClickSound.h"

#include "game/Common.h"

namespace game {

TYPES(SoundClip_UI);

}  // namespace game
