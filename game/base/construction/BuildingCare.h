// Repairing, raising, moving and tearing down a building that has a window of its own instead of the control panel.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

// The window has the part UIPanel/Parts/RepairOffer, and may have UIPanel/Parts/CareButtons or some of its buttons.
void OfferCare(UIPanel& window, const std::shared_ptr<BuildingNet>& building);

}  // namespace game
