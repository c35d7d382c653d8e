// The fight at the defence door, as far as the ledger needs it.
#pragma once

#include "game/data/tables/rows/Defence.h"
#include "game/net/requests/DayRequests.h"
#include "tests/services/campaign/Household.h"

namespace services {

const game::DefenseGateFix& TurretOf(Household& home);

// How the motel comes through a night on watch, and what the turret burns.
game::SendDefenceModuleResultRequest FightAtTheDoor(Household& home);

}  // namespace services
