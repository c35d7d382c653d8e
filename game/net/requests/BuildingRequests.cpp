/*
 * Sends the requests about buildings. Those under REQUEST have one fixed route, while the other
 * two choose theirs by the BuildState they are given. For a job without a route they send nothing
 * and return false.
 */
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
  // Without a list the key is left out altogether, whereas an empty list is still added.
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

// Request is called every second, so nothing is sent while an earlier question about the same building is open.
bool BuildTimeCheckRequest::Request(BuildState job) const {
  HOOK(&BuildTimeCheckRequest::Request, this, job);
  constexpr Route kIsBuilt{.route = "logic.buildHandler.buildOK", .back = "BuildTimeCheckBuilding", .quiet = true};
  constexpr Route kIsTornDown{.route = "logic.buildHandler.tearOK", .back = "BuildTimeCheckTearing", .quiet = true};
  // The choice below knows only two cases, so without this check a job such as Repairing would be
  // asked about as Tearing.
  if (job != BuildState::Building && job != BuildState::Tearing) return false;
  const Route& route = job == BuildState::Building ? kIsBuilt : kIsTornDown;
  const auto isThisOne = [this](const JsonObject& asked) {
    return asked.Get<std::string>("buildingGUID") == buildingGUID;
  };
  // An open question ends the expression before Send, so true can also mean that an earlier
  // question is still awaited. Comparing the GUID lets questions about different buildings be open
  // together.
  return std::ranges::any_of(Awaited(route.route), isThisOne) || Send(*this, route);
}

TYPES(AppointedPersonRequest, BuildTimeCheckRequest);

}  // namespace game
