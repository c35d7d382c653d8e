#include "game/battle/hud/markers/EquipObjData.h"

#include "game/battle/hud/HudPanel.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

const char* IconOfArmour(EquibTypeEnum place) {
  return place == EquibTypeEnum::Head ? "helmet" : place == EquibTypeEnum::Hand ? "gloves" : "armour-vest";
}

bool DescribeArmour(kit::Node box, const EquipObjData& armour) {
  const auto* row = StaticData::Current().StaticFix<EquipFix>(armour.ID);
  if (!row) return false;
  box["Name"].Text(row->EquibName);
  box["Hp"].Fill(ShareOf(armour.currHp.ToFloat(), float(row->EquibHp)));
  box["HpBG"].Icon(IconOfArmour(row->EquibType));
  return true;
}

TYPES(EquipObjData);

}  // namespace game
