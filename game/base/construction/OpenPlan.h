// OpenPlan is the building plan as long as goods are wanted for it.
#pragma once

#include "game/data/depot/BuildMakeItemListData.h"

namespace game {

// OpenPlan leaves out a plan to raise a building once a hero is on the way to raise such a one, because the goods are
// set aside then.
std::optional<BuildMakeItemListData> OpenPlan();

// WhatThePlanLacks also names the materials of the parts that the workshop still has to make.
std::vector<ItemInfo> WhatThePlanLacks();

}  // namespace game
