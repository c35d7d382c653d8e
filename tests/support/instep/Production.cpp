// Compares the arms, and the contents of the producing buildings.
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/buildings/DispelInfo.h"
#include "game/data/buildings/TowerProduceInfo.h"
#include "game/data/depot/ListOrders.h"
#include "game/data/player/PlayerInfo.h"
#include "tests/support/instep/Comparison.h"

namespace game {

IN_STEP(Arms) {
  json::array held;
  for (const EquipListData& entry : OwnedArms()) {
    const ArmData& arm = entry.netData;
    held.push_back(json::object{{"weaponGUID", arm.armGUID},
                                {"weaponID", arm.armID},
                                {"quality", int(arm.armRare)},
                                {"leftTime", arm.armCurrHp}});
  }
  const json::value due = step.WasTold("OnUpdateWeapon") ? step.Told("OnUpdateWeapon", "/weapons") : json::array();
  step.Records("arm", held, due, {"weaponGUID"});
}

IN_STEP(Tanks) {
  json::array held;
  for (const auto& [guid, tank] : model::Dispel().allDispel) {
    if (model::Buildings().Find(guid)) held.push_back(WriteNested(tank));
  }
  step.Records("tank", held, step.Told("OnUpdateFuel", "/fuels"), {"buildingGUID"}, {"status"});
}

IN_STEP(TowerCore) {
  const auto& core = model::Tower().currCore;
  step.Equal("the tower's core", core ? core->item.itemID : 0, step.Told("OnUpdateTowerCore", "/core/item/itemID"));
}

IN_STEP(RepairShop) {
  step.Equal("the repair shop's leftovers", model::Player().progress, step.Told("OnUpdateProgress", "/progress"));
}

}  // namespace game
