// The start requests that wait until the hero has reached the portal.
#pragma once

#include "game/framework/ui/UIView.h"
#include "game/net/requests/OutingRequests.h"

namespace game {

struct PVE_OffLineModel : UIModel {
  DungeonSingleStartRequest req;
  FIELDS(PVE_OffLineModel, req)
};

struct PVE_OffLineMapModel : UIModel {
  DungeonStartRequest dungeonStartRequest;
  FIELDS(PVE_OffLineMapModel, dungeonStartRequest)
};

}  // namespace game
