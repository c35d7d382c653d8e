// AskToPlan offers to note in the building plan what a building, or its next level, takes.
#pragma once

#include "game/data/depot/BuildMakeItemListData.h"

namespace game {

// AskToPlan names what is missing, and the plan that would be replaced. It notes the whole list if the player agrees.
void AskToPlan(const BuildMakeItemListData& list);

}  // namespace game
