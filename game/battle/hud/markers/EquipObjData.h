// A piece of armour that lies in the scene, and the box that tells of it.
#pragma once

#include "engine/fixed/FP.h"
#include "game/data/tables/rows/BattleGear.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

struct EquipObjData {
  int ID = 0;  // its row
  Vec3 Position{};
  FP currHp{};
  FIELDS(EquipObjData, ID, Position, currHp)
};

// Fills "Name", "Hp" and "HpBG" of the box. False if there is no such row.
bool DescribeArmour(kit::Node box, const EquipObjData& armour);
const char* IconOfArmour(EquibTypeEnum place);

}  // namespace game
