// The way to the repair of a building that has a window of its own instead of the control panel.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

// The window has the part UIPanel/Parts/RepairOffer.
void OfferRepair(UIPanel& window, const std::shared_ptr<BuildingNet>& building);

}  // namespace game
