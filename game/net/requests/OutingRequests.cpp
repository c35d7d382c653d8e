/*
 * Defines how the requests about outings are sent. The two trunk requests use REQUEST_BY because
 * their method is called Requset, and HeartbeatRequest has a written-out method because it looks
 * at the scene before it sends.
 */
#include "game/net/requests/OutingRequests.h"

#include "game/Common.h"
#include "game/core/GameSceneID.h"

namespace game {

REQUEST(CarUpdateRequest)
REQUEST(DungeonStartRequest)
REQUEST(DungeonStartFightRequest)
REQUEST(DungeonFinishFightRequest)
REQUEST_BY(DungeonPutItemRequest, Requset)
REQUEST_BY(DungeonRemoveRequest, Requset)
REQUEST(DungeonUpdateRequest)
REQUEST(DungeonFinishRequest)
REQUEST(DungeonSingleStartRequest)
REQUEST(DungeonSingleFinishRequest)
REQUEST(PVE_IslandStartRequest)
REQUEST(PVE_IslandFinishRequest)
REQUEST(MarchStartRequest)
REQUEST(MarchCancelRequest)
REQUEST(MarchFinishRequest)

bool HeartbeatRequest::Request(int scene) const {
  HOOK(&HeartbeatRequest::Request, this, scene);
  // The scene is tested first, so in any other scene Send is not reached. A result of false can
  // therefore mean "not on the island" as well as a failure to send.
  return scene == int(GameSceneID::PVE_Fuel_Beh) && Send(*this);
}

TYPES(HeartbeatRequest);

}  // namespace game
