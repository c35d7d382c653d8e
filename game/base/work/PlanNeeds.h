// What the building plan takes, down to the materials of the parts that the workshop still has to make.
#pragma once

#include "game/base/work/BuildingCheck.h"

namespace game {

// MaterialsForParts returns what the workshop takes for the parts among `needs`.
ChosenItems MaterialsForParts(const ChosenItems& needs);

// WhatThePlanLacks returns nothing if nothing is planned.
std::vector<ItemInfo> WhatThePlanLacks();

}  // namespace game
