// Orders for the workshops, and what the player gives away from the warehouse. FacilityRequests.h has cooking and
// pills.
#pragma once

#include "game/data/depot/ItemNet.h"
#include "game/net/NetRequest.h"

namespace game {

// An order for one building, as a list of stacks, so several kinds of item can be ordered in one
// message.
struct Produce : NetRequest {
  static constexpr Route kRoute{"logic.workHandler.produce", "ProduceResponse"};
  std::string buildingGUID;
  std::vector<ItemNet> items;

  bool Request() const;
  FIELDS(Produce, buildingGUID, items)
};

// Has the same fields as Produce. The route alone tells the two apart, so a mix-up of the types
// would still compile.
struct DeCompose : NetRequest {
  static constexpr Route kRoute{"logic.workHandler.decompose", "DeComposeResponse"};
  std::string buildingGUID;
  std::vector<ItemNet> items;

  bool Request() const;
  FIELDS(DeCompose, buildingGUID, items)
};

// An order for the mixer.
struct Compose : NetRequest {
  // The answer has a general name here, while Produce and DeCompose each have an answer named
  // after them.
  static constexpr Route kRoute{"logic.workHandler.compose", "CommonBuildingResponse"};
  std::string buildingGUID;
  std::vector<std::string> heroIdList;
  std::vector<ItemNet> items;

  bool Request() const;
  FIELDS(Compose, buildingGUID, heroIdList, items)
};

// Orders by the number of one recipe. There is no list and no count, so two weapons take two
// requests.
struct WeaponFatoryRequset : NetRequest {
  static constexpr Route kRoute{"logic.workHandler.makeWeapon", "WeaponFatoryResponse"};
  std::string buildingGUID;
  // Being optional, this can tell "no list given" from "an empty list". The list in Compose
  // cannot: it is merely empty when no hero is chosen.
  std::optional<std::vector<std::string>> heroIdList;
  int weaponID = 0;  // the Number of a recipe
  int randomQualityID = 0;

  bool Request() const;
  FIELDS(WeaponFatoryRequset, buildingGUID, heroIdList, weaponID, randomQualityID)
};

// Gives away stacks by type, id and count. It names no single piece, which is why weapons need
// Equipment_DEL_Request.
struct Warehouse_DEL_Request : NetRequest {
  static constexpr Route kRoute{"logic.itemHandler.del", "WarehouseDEL"};
  std::vector<ItemNet> items;

  bool Request() const;
  FIELDS(Warehouse_DEL_Request, items)
};

// Weapons are named one by one by GUID, so there is no count: three weapons need three entries.
struct Equipment_DEL_Request : NetRequest {
  static constexpr Route kRoute{"logic.weaponHandler.del", "EquipmentDEL"};
  std::vector<std::string> weaponGUIDs;

  bool Request() const;
  FIELDS(Equipment_DEL_Request, weaponGUIDs)
};

// Stacks with a count of 0 are not sent.
struct RepairToolShopRequest : NetRequest {
  static constexpr Route kRoute{"logic.itemHandler.tradeRepair", "RepairToolsShopResponse"};
  std::vector<ItemNet> items;

  bool Request() const;
  FIELDS(RepairToolShopRequest, items)
};

}  // namespace game
