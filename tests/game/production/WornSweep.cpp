// The longest texts of a building's window: the building is broken, and cannot be raised any further.
#include "tests/game/production/BusyMotel.h"
#include "tests/support/Sweep.h"

namespace game::worn {
namespace {

class WornMotel : public BusyMotel {
 protected:
  WornMotel() {
    OnServer([](services::Player& player) {
      auto desk = services::NewBuilding(player, player.design.Get<BuildingFix>(int(BuildType::Desk)));
      for (int cell = 0; !services::Fits(player, desk); ++cell) desk.posX = cell % 60, desk.posZ = cell / 60;
      player.account.buildings.push_back(desk);
      for (services::Building& building : player.account.buildings) {
        while (const int next = player.LevelOf(building).NextBuildingLvID) building.buildingLvID = next;
        player.Mend(building, 1 - building.curHp);
      }
    });
    Quit();
    Launch();
    SignIn();
  }
};

// clang-format off
SWEEP(RepairToolShopPanel, WornMotel) { Visit(BuildType::RepairToolShop); }
SWEEP(DeskEnterPanel, WornMotel) { Visit(BuildType::Desk); }
SWEEP(TreatMentEnterPanel, WornMotel) { Visit(BuildType::TreatMent); }
SWEEP(WaterPumpEnterPanel, WornMotel) { Visit(BuildType::WaterPump); }
// clang-format on

}  // namespace
}  // namespace game::worn
