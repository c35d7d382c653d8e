// EquipObjData is a piece of armour that lies in the scene, for the box that describes it.
#pragma once

#include "engine/fixed/FP.h"
#include "game/data/tables/rows/BattleGear.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

struct EquipObjData {
  int ID = 0;  // the id of its row
  Vec3 Position{};
  FP currHp{};
  FIELDS(EquipObjData, ID, Position, currHp)
};

// DescribeArmour fills "Name", "Hp" and "HpBG" of the box. It returns false if there is no such row.
bool DescribeArmour(kit::Node box, const EquipObjData& armour);
const char* IconOfArmour(EquibTypeEnum place);

}  // namespace game
