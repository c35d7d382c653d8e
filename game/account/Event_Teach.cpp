#include "game/account/Event_Teach.h"

#include "game/Common.h"

namespace game {

TYPES(Event_Teach);

}  // namespace game
