// What the windows of a building have in common: they close when it is gone, and those that take the place of the
// control panel offer to repair, raise, move and tear it down.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

inline void BindTo(UIPanel& window, const std::shared_ptr<BuildingNet>& building) {
  window.IsAbout(building ? building->buildingGUID : "");
}

// Binds it, too. The window has the part UIPanel/Parts/RepairOffer, and may have UIPanel/Parts/CareButtons or some of
// its buttons.
void OfferCare(UIPanel& window, const std::shared_ptr<BuildingNet>& building);

}  // namespace game
