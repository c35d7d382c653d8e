#include "game/net/requests/DayRequests.h"

#include "game/Common.h"

namespace game {

REQUEST(DayAndNightRequest)
REQUEST(StartNightRequest)
REQUEST(SkipNightRequest)
REQUEST(StartDayRequest)
REQUEST(UseSweepintRobotRequest)
REQUEST(ClearHistoryRequest)

// The group ONE leaves the building's status out, because only the server decides on it.
bool SendDefenceModuleResultRequest::Request() const {
  HOOK(&SendDefenceModuleResultRequest::Request, this);
  return Send(*this, kRoute, JsonNetFlag::ONE);
}

TYPES(SendDefenceModuleResultRequest);

}  // namespace game
