// AskToPlan offers to note in the building plan what a building, or its next level, takes.
#pragma once

#include "game/data/depot/BuildMakeItemListData.h"

namespace game {

// AskToPlan names what is missing, and the plan that would be replaced. If the player agrees, it notes the whole list
// and calls `then`. It calls `then` at once if just that is planned already.
void AskToPlan(const BuildMakeItemListData& list, const Action<>& then);

}  // namespace game
