#include "game/net/requests/DayRequests.h"

#include "game/Common.h"

namespace game {

REQUEST(DayAndNightRequest)
REQUEST(ClearHistoryRequest)

}  // namespace game
