/*
 * Applies REQUEST to the facility requests, except that GramophoneResquest uses REQUEST_BY with
 * the name Resquest.
 */
#include "game/net/requests/FacilityRequests.h"

#include "game/Common.h"

namespace game {

REQUEST(EnhanceConstructionRequest)
REQUEST(EnhanceUpgradeConstructionRequest)
REQUEST(PlantAddSeedsRequest)
REQUEST(PlantSeedStartRequest)
REQUEST(CookRequest)
REQUEST(ProduceDrug)
REQUEST(TowerCoreRequest)
REQUEST_BY(GramophoneResquest, Resquest)

}  // namespace game
