// Requests to fill the pump and to sow a plot by positions. FacilityRequests.h has those to add and to start a seed.
#pragma once

#include "game/net/NetRequest.h"

namespace game {

struct AddFuel : NetRequest {
  static constexpr Route kRoute{"logic.workHandler.addFuel", "AddFuelResponse"};
  std::string buildingGUID;

  bool Request() const;
  FIELDS(AddFuel, buildingGUID)
};

struct PlantNet {
  int processID = 0;  // the position in the plot
  int itemID = 0;
  FIELDS(PlantNet, processID, itemID)
};

// The body in which a Plant request is sent.
struct PlantBody {
  std::string buildingGUID{};
  std::vector<PlantNet> plants{};
  FIELDS(PlantBody, buildingGUID, plants)
};

struct Plant : NetRequest {
  static constexpr Route kRoute{"logic.plantHandler.planting", "PlantResponse"};
  std::string buildingGUID;
  std::vector<PlantNet> plantList;

  bool Request() const;
  FIELDS(Plant, buildingGUID, plantList)
};

struct PlantCollect : NetRequest {
  static constexpr Route kRoute{"logic.plantHandler.collect", "CollectResponse"};
  std::string buildingGUID;
  std::vector<int> processes;

  bool Request() const;
  FIELDS(PlantCollect, buildingGUID, processes)
};

}  // namespace game
