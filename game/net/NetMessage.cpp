/*
 * Makes the client types and the message record known to scripts.
 */
#include "game/net/NetMessage.h"

#include "game/Common.h"

namespace game {

TYPES(NetClientType, NetMessage);

}  // namespace game
