#include "game/data/buildings/BuildingRecords.h"

#include "game/Common.h"

namespace game {

TYPES(BuildingProcessNet, AppointedPersonResponse, BuildStatusPush, BuildingFuelNet, BuildTimeCheckResponse);

}  // namespace game
