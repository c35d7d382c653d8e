// The arms, and what the producing buildings hold.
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

IN_STEP(RepairShop) {
  step.Equal("the repair shop's leftovers", model::Player().progress, step.Told("OnUpdateProgress", "/progress"));
}

}  // namespace game
