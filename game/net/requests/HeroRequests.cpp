/*
 * Defines the Request methods of the heroes' requests, one macro line for each. HeroStatus stands
 * under TYPES because it is an element of HeroStatusRequest and has no Request method.
 */
#include "game/net/requests/HeroRequests.h"

#include "game/Common.h"

namespace game {

REQUEST(HeroStatusRequest)
REQUEST(UsePropRequest)
REQUEST(RecoveryHungerRequest)
REQUEST(StartOfflineTrainRequest)
REQUEST(PauseOfflineTrainRequest)
REQUEST(ResumeOfflineTrainRequest)
REQUEST(OemHandlerStartRequest)
REQUEST(OemHandlerPauseRequest)
REQUEST(OemHandlerResumeRequest)
REQUEST(TrainRequest)
REQUEST(TreateRequest)
REQUEST(ReadRequest)

TYPES(HeroStatus);

}  // namespace game
