// BusyMotel is the fixture of a motel with every workshop, and with materials for each.
#pragma once

#include "game/base/heroes/NpcMgr.h"
#include "game/data/Model.h"
#include "game/data/depot/Stock.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/ui/UIWindows.h"
#include "services/motel/NewAccount.h"
#include "services/motel/Placement.h"
#include "services/production/Armoury.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"

namespace game {

class BusyMotel : public MotelTest {
 public:
  static void AddWorkshops(services::Player& player) {
    constexpr std::pair<BuildType, Int2> kWorkshops[] = {{BuildType::BiochemicalTable, kOpenGround},
                                                         {BuildType::WeaponFactory, {29, 22}},
                                                         {BuildType::RepairToolShop, {37, 27}}};
    for (const auto& [type, place] : kWorkshops) {
      auto building = services::NewBuilding(player, player.design.Get<BuildingFix>(int(type)));
      building.posX = place.x;
      building.posZ = place.y;
      if (!services::Fits(player, building)) throw std::logic_error("a workshop stands in something else");
      player.account.buildings.push_back(building);
    }
    for (const int id : {1001, 1002}) player.Give({ItemType::TowerCore, id, 1});
    for (const int id : {1002, 1003, 1004}) player.Give({ItemType::Seed, id, 2});
    for (const int id : {1003, 1004, 1005}) player.Give({ItemType::Material_Rubbish, id, 2});
    player.Give({ItemType::OringinalMatOfPill, 1001, 5});
    player.Give({ItemType::DIYPill, 1011, 1});
    player.Give({ItemType::CD, 1001, 1});
    services::GiveArm(player, ArmWeaponType::Defense, 2002, ArmRareType::Blue);
  }

 protected:
  BusyMotel() {
    OnServer(AddWorkshops);
    Quit();
    Launch();
    SignIn();
  }
};

}  // namespace game
