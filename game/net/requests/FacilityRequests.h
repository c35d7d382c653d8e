// Requests about work on the motel's facilities: strengthening, sowing, cooking, brewing, and the tower's core.
#pragma once

#include "game/data/depot/ItemNet.h"
#include "game/net/NetRequest.h"

namespace game {

// EnhanceConstructionRequest takes one step of strengthening.
struct EnhanceConstructionRequest : NetRequest {
  static constexpr Route kRoute{"logic.buildHandler.enhance", "EnhanceConstruction"};
  std::string buildingGUID;

  bool Request() const;
  FIELDS(EnhanceConstructionRequest, buildingGUID)
};

// EnhanceUpgradeConstructionRequest starts the next level of strength, once all steps of the present level are taken.
struct EnhanceUpgradeConstructionRequest : NetRequest {
  static constexpr Route kRoute{"logic.buildHandler.enhanceUpgrade", "EnhanceUpgradeConstruction"};
  std::string buildingGUID;

  bool Request() const;
  FIELDS(EnhanceUpgradeConstructionRequest, buildingGUID)
};

// Adds seeds to a plot without starting them, which takes a PlantSeedStartRequest. The seeds are
// plain ids with no count and no position; a Plant request in FieldRequests.h pairs each item with
// its position instead.
struct PlantAddSeedsRequest : NetRequest {
  static constexpr Route kRoute{"logic.plantHandler.add", "AddSeedsResponse"};
  std::string buildingGUID;
  std::vector<int> seeds;  // item ids

  bool Request() const;
  FIELDS(PlantAddSeedsRequest, buildingGUID, seeds)
};

// Names only the building, so a caller cannot choose here which of the added seeds to start.
struct PlantSeedStartRequest : NetRequest {
  static constexpr Route kRoute{"logic.plantHandler.start", "StartPlantResponse"};
  std::string buildingGUID;

  bool Request() const;
  FIELDS(PlantSeedStartRequest, buildingGUID)
};

// An order for one building. Each entry is a stack with its own type, id and count, so three of
// one item fit in a single entry with a count of 3.
struct CookRequest : NetRequest {
  static constexpr Route kRoute{"logic.workHandler.cook", "CookResponse"};
  std::string buildingGUID;
  std::vector<ItemNet> items;

  bool Request() const;
  FIELDS(CookRequest, buildingGUID, items)
};

// An order for pills. The fields are those of CookRequest, so the route alone tells the server
// which kind of work is meant.
struct ProduceDrug : NetRequest {
  static constexpr Route kRoute{"logic.workHandler.produceDrug", "ProduceDrugResponse"};
  std::string buildingGUID;
  std::vector<ItemNet> items;

  bool Request() const;
  FIELDS(ProduceDrug, buildingGUID, items)
};

// Takes a single stack rather than a list, and no building GUID: the item is all that the server
// is told.
struct TowerCoreRequest : NetRequest {
  static constexpr Route kRoute{"logic.towerHandler.use", "UseTowerCoreCallBack"};
  ItemNet item;

  bool Request() const;
  FIELDS(TowerCoreRequest, item)
};

struct GramophoneResquest : NetRequest {
  static constexpr Route kRoute{"logic.musicHandler.play", "GramophoneResponse"};
  std::string buildingGUID;
  int discID = 0;

  // Callers must use this spelling. The name Request on this type finds what NetRequest declares,
  // which wants a route and a body.
  bool Resquest() const;
  FIELDS(GramophoneResquest, buildingGUID, discID)
};

}  // namespace game
