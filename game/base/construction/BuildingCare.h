// What the windows of a building have in common: they close when it is gone, and those that take the place of the
// control panel offer to repair, raise, move and tear it down.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

inline void BindTo(UIPanel& window, const std::shared_ptr<BuildingNet>& building) {
  window.IsAbout(building ? building->buildingGUID : "");
}

// The buttons that begin something at a building, by name. A window need not have them all.
struct WorkButtons {
  std::vector<const char*> raise{};     // to its next level
  std::vector<const char*> workOn{};    // to mend it, tear it down, arm it
  std::vector<const char*> workInIt{};  // orders
  std::vector<const char*> enter{};     // a window that can be looked into while something is going on
};
// Locks those that the server would refuse now; the window's txt_WhyNot says why.
void ShowWhatMayBegin(kit::Node window, const BuildingNet& building, const WorkButtons& buttons);

// Binds it, too. The window has the part UIPanel/Parts/RepairOffer, and may have UIPanel/Parts/CareButtons or some of
// its buttons.
void OfferCare(UIPanel& window, const std::shared_ptr<BuildingNet>& building);

}  // namespace game
