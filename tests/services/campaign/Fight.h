// The fight at the defence door, as far as the ledger needs it.
#pragma once

#include "game/data/tables/rows/Defence.h"
#include "game/net/requests/DayRequests.h"
#include "tests/services/campaign/Household.h"

namespace services {

const game::DefenseGateFix& TurretOf(Household& home);

// How the door and the tower come through a night on watch. It is worked out from the tables, and owes nothing to what
// the server reckons for a night asleep; so the two can be held to each other.
game::SendDefenceModuleResultRequest FightAtTheDoor(Household& home);

}  // namespace services
