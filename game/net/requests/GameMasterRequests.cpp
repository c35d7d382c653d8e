/*
 * Defines how the testers' requests are sent, and registers their event types.
 */
#include "game/net/requests/GameMasterRequests.h"

#include "game/Common.h"

namespace game {

REQUEST(AddItemRequest)
REQUEST(AddResourceRequest)
REQUEST(GetEventsRequest)
REQUEST(FinishEventRequest)

TYPES(TimeEvent, GetEvent);

}  // namespace game
