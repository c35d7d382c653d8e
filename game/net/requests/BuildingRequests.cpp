#include "game/net/requests/BuildingRequests.h"

namespace game {

bool BuildConstructionRequest::Request() const {
  HOOK(&BuildConstructionRequest::Request, this);
  return Send(*this);
}

bool MoveConstructionRequest::Request() const {
  HOOK(&MoveConstructionRequest::Request, this);
  return Send(*this);
}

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

bool RepairBuilding::Request() const {
  HOOK(&RepairBuilding::Request, this);
  return Send(*this);
}

bool DefenseDoorRequest::Request() const {
  HOOK(&DefenseDoorRequest::Request, this);
  return Send(*this);
}

bool OemHandlerStartRequest::Request() const {
  HOOK(&OemHandlerStartRequest::Request, this);
  return Send(*this);
}

bool OemHandlerPauseRequest::Request() const {
  HOOK(&OemHandlerPauseRequest::Request, this);
  return Send(*this);
}

bool OemHandlerResumeRequest::Request() const {
  HOOK(&OemHandlerResumeRequest::Request, this);
  return Send(*this);
}

}  // namespace game
