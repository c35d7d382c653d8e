/*
 * Registers the five typed training records as run-time types.
 */
#include "game/data/heroes/TrainData.h"

#include "game/Common.h"

namespace game {

TYPES(TrainData_Train, TrainData_Drug, TrainData_Emblem, TrainData_Read, TrainData_WorkLevel);

}  // namespace game
