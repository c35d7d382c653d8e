#include "game/net/requests/DayRequests.h"

#include "game/Common.h"

namespace game {

REQUEST(DayAndNightRequest)
REQUEST(StartNightRequest)
REQUEST(SkipNightRequest)
REQUEST(StartDayRequest)
REQUEST(UseSweepintRobotRequest)
REQUEST(ClearHistoryRequest)

// Only the server says in what state a building is.
bool SendDefenceModuleResultRequest::Request() const {
  HOOK(&SendDefenceModuleResultRequest::Request, this);
  return Send(*this, kRoute, JsonNetFlag::ONE);
}

TYPES(SendDefenceModuleResultRequest);

}  // namespace game
