/*
 * Puts the two types of the survival rewards into the type table.
 */
#include "game/data/social/AliveDaysInfo.h"

namespace game {

TYPES(AliveDaysInfo, AliveDayNet);

}  // namespace game
