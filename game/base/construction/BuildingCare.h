// What the windows of a building have in common: they close when the building is gone, and those that take the place of
// the control panel offer to repair, raise, move and tear it down.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

struct BuildingLvFix;

inline void BindTo(UIPanel& window, const std::shared_ptr<BuildingNet>& building) {
  window.IsAbout(building ? building->buildingGUID : "");
}

// WorkButtons are the buttons of a window that begin something at a building. A window need not have them all.
struct WorkButtons {
  std::vector<kit::Node> raise{};     // to raise the building to its next level
  std::vector<kit::Node> workOn{};    // to repair it, tear it down or arm it
  std::vector<kit::Node> workInIt{};  // to place orders in it
  std::vector<kit::Node> enter{};     // to open a window that can be looked into while work is going on
};
// ShowWhatMayBegin locks the buttons whose requests the server would refuse now. The window's txt_WhyNot says why.
void ShowWhatMayBegin(kit::Node window, const BuildingNet& building, const WorkButtons& buttons);

// ShowStanding shows how a building of that level stands in the yard. Null shows nothing. A farm plot has the crop of
// `seed` in its beds, or of the seed that grows there.
void ShowStanding(kit::Node picture, const BuildingLvFix* level, int seed = 0);
void ShowStanding(kit::Node picture, const std::shared_ptr<BuildingNet>& building);

// OfferCare also binds the window to the building. The window has the part UIPanel/Parts/RepairOffer, and may have
// UIPanel/Parts/CareButtons or some of the buttons in it. `own` are the window's other buttons that begin something at
// the building.
void OfferCare(UIPanel& window, const std::shared_ptr<BuildingNet>& building, WorkButtons own = {});

}  // namespace game
