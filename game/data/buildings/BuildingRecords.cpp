#include "game/data/buildings/BuildingRecords.h"

namespace game {

TYPES(BuildingProcessNet, AppointedPersonResponse, BuildStatusPush, BuildingFuelNet, BuildTimeCheckResponse);

}  // namespace game
