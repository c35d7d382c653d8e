/*
 * Sends the requests to fill the pump and to sow and gather a plot.
 */
#include "game/net/requests/FieldRequests.h"

#include "game/Common.h"

namespace game {

bool Plant::Request() const {
  HOOK(&Plant::Request, this);
  // PlantBody renames the list: the member is plantList, but the server gets it as plants.
  return Send(PlantBody{buildingGUID, plantList}, kRoute);
}

TYPES(Plant, PlantNet);
REQUEST(AddFuel)
REQUEST(PlantCollect)

}  // namespace game
