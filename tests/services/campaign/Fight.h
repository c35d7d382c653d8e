// The fight at the defence door, as precisely as the ledger needs it.
#pragma once

#include "game/data/tables/rows/Defence.h"
#include "game/net/requests/DayRequests.h"
#include "tests/services/campaign/Household.h"

namespace services {

const game::DefenseGateFix& TurretOf(Household& home);

// FightAtTheDoor returns how the buildings come through a night on watch, and the fuel that the turret burns.
game::SendDefenceModuleResultRequest FightAtTheDoor(Household& home);

}  // namespace services
