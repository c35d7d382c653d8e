// What the player can ask the server to do with a building. Each Request returns false if nothing was sent.
#pragma once

#include "game/data/depot/ItemNet.h"
#include "game/data/tables/rows/BuildState.h"
#include "game/net/NetRequest.h"

namespace game {

struct BuildConstructionRequest : NetRequest {
  static constexpr Route kRoute{"logic.buildHandler.build", "BuildConstruction"};
  int buildingID = 0, posX = 0, posZ = 0, orientation = 0;

  bool Request() const;
  FIELDS(BuildConstructionRequest, buildingID, posX, posZ, orientation)
};

struct MoveConstructionRequest : NetRequest {
  static constexpr Route kRoute{"logic.buildHandler.move", "MoveConstruction"};
  std::string buildingGUID;
  int posX = 0, posZ = 0, orientation = 0;

  bool Request() const;
  FIELDS(MoveConstructionRequest, buildingGUID, posX, posZ, orientation)
};

// AppointedPersonRequest levels a building up, repairs it or tears it down.
struct AppointedPersonRequest : NetRequest {
  std::string buildingGUID;
  std::optional<std::vector<ItemNet>> items;  // the materials chosen for a repair

  bool Request(BuildState job) const;
  FIELDS(AppointedPersonRequest, buildingGUID, items)
};

// BuildTimeCheckRequest asks whether the construction, or the tearing down, is finished.
struct BuildTimeCheckRequest : NetRequest {
  std::string buildingGUID;

  bool Request(BuildState job) const;
  FIELDS(BuildTimeCheckRequest, buildingGUID)
};

struct RepairBuilding : NetRequest {
  static constexpr Route kRoute{"logic.buildHandler.quickRepaire", "RepairBuildResponse"};
  std::string buildingGUID;

  bool Request() const;
  FIELDS(RepairBuilding, buildingGUID)
};

struct DefenseDoorRequest : NetRequest {
  static constexpr Route kRoute{"logic.buildSkillHandler.upgrade", "DefenseDoorResponse"};
  std::string buildingGUID;
  std::vector<std::string> heroIdList;

  bool Request() const;
  FIELDS(DefenseDoorRequest, buildingGUID, heroIdList)
};

}  // namespace game
