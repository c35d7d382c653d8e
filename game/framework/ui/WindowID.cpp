#include "game/framework/ui/WindowID.h"

#include "game/Common.h"

namespace game {

TYPES(WindowID);

}  // namespace game
