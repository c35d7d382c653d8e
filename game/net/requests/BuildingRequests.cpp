#include "game/net/requests/BuildingRequests.h"

#include "game/Common.h"

namespace game {

REQUEST(BuildConstructionRequest)
REQUEST(MoveConstructionRequest)
REQUEST(RepairBuilding)
REQUEST(DefenseDoorRequest)

bool AppointedPersonRequest::Request(BuildState job) const {
  HOOK(&AppointedPersonRequest::Request, this, job);
  JsonObject body;
  body.Add("buildingGUID", buildingGUID);
  if (items) body.Add("items", *items);
  switch (job) {
    case BuildState::LevelUping:
      return NetRequest::Request({"logic.buildHandler.upgrade", "UpdateUpgradeOK"}, body);
    case BuildState::Repairing:
      return NetRequest::Request({"logic.buildHandler.repaire", "UpdateRepaireOK"}, body);
    case BuildState::Tearing:
      return NetRequest::Request({"logic.buildHandler.tear", "UpdateTearOK"}, body);
    default:
      return false;
  }
}

bool BuildTimeCheckRequest::Request(BuildState job) const {
  HOOK(&BuildTimeCheckRequest::Request, this, job);
  if (job == BuildState::Building)
    return Send(*this, {.route = "logic.buildHandler.buildOK", .back = "BuildTimeCheckBuilding", .quiet = true});
  if (job == BuildState::Tearing)
    return Send(*this, {.route = "logic.buildHandler.tearOK", .back = "BuildTimeCheckTearing", .quiet = true});
  return false;
}

TYPES(AppointedPersonRequest, BuildTimeCheckRequest);

}  // namespace game
