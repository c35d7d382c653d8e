#include "game/battle/rules/EquipService.h"

#include "game/battle/goods/SceneGoods.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BattleGear.h"
#include "game/data/tables/rows/Things.h"

namespace game {
namespace {

const EquipFix* ArmourRow(int id) {
  return StaticData::Current().StaticFix<EquipFix>(id);
}

void ShowWorn(PlayerEntity& player, EquibTypeEnum slot, int id) {
  if (slot == EquibTypeEnum::Head) player.Replace(ViewEquipHeadIdComponent{id});
  if (slot == EquibTypeEnum::Hand) player.Replace(ViewEquipHandIdComponent{id});
  if (slot == EquibTypeEnum::Body) player.Replace(ViewEquipBodyIdComponent{id});
}

}  // namespace

void EquipService::DoInit(const ServiceTable& table) {
  HOOK(&EquipService::DoInit, this, table);
  defaultHeadId = Whole(Parameter::BareHead);
  defaultBodyId = Whole(Parameter::BareBody);
  defaultHandId = Whole(Parameter::BareHand);
  defaultChangeFactor = Whole(Parameter::ArmourFactor);
  defaultDenominator = Whole(Parameter::ArmourDenominator);
  defaultBaseValue = Whole(Parameter::ArmourBase);
}

bool EquipService::ChangeEquip(PlayerEntity& player, int equipId, FP equipHp) {
  HOOK(&EquipService::ChangeEquip, this, player, equipId, equipHp);
  const EquipFix* row = ArmourRow(equipId);
  if (!row) return false;
  EquibDataBase& worn = player.role().currEquibHp[row->EquibType];
  if (worn.currHp > 0) DropEquip(player, worn.equibId, worn.currHp);
  ShowWorn(player, row->EquibType, equipId);
  worn = {equipId, std::min(equipHp, FP(row->EquibHp)),
          GetValue(Hundredths(row->EquibDefine), defaultChangeFactor, defaultDenominator, defaultBaseValue)};
  Tell(player, PvP_RoleEquibInfoPanel::SetEquip, equipId);
  Tell(player, PvP_RoleEquibInfoPanel::SetEquipHp, equipId, worn.currHp);
  return true;
}

void EquipService::DropEquip(PlayerEntity& player, int id, FP hp) {
  HOOK(&EquipService::DropEquip, this, player, id, hp);
  const EquipFix* row = ArmourRow(id);
  if (!row || !StaticData::Current().AllStaticFix<Thing_3EqFix>().Contains(row->DropThingId)) return;
  ThingStatePVP* made = BattleWorld::Current().goods->AddThingStatePVP(row->DropThingId, GoodsType::ThingEquip,
                                                                       player.position(), player.facing());
  if (auto* piece = dynamic_cast<ThingStatePVPEquip*>(made)) piece->SetHp(hp);
}

FP EquipService::GetValue(FP point, FP changeFactor, FP denominator, FP baseValue) const {
  HOOK(&EquipService::GetValue, this, point, changeFactor, denominator, baseValue);
  return point * changeFactor / denominator * baseValue;
}

bool EquipService::SetEquipDamage(PlayerEntity& player, EquibTypeEnum dmgType, FP dmg, FP& newDamage) {
  HOOK(&EquipService::SetEquipDamage, this, player, dmgType, dmg, newDamage);
  newDamage = dmg;  // a piece that breaks makes the hit no worse
  EquibDataBase* worn = player.role().currEquibHp.Find(dmgType);
  const EquipFix* row = worn ? ArmourRow(worn->equibId) : nullptr;
  if (!row || row->EquibLevel == 0) return false;

  if (FP overflow; !worn->SetHp(std::min(dmg, FP(row->EquibHpUse)), overflow)) {
    Tell(player, PvP_RoleEquibInfoPanel::SetEquipHp, worn->equibId, worn->currHp);
    return true;
  }
  const bool head = dmgType == EquibTypeEnum::Head, body = dmgType == EquibTypeEnum::Body;
  ChangeEquip(player, head ? defaultHeadId : body ? defaultBodyId : defaultHandId, 0);
  return true;
}

}  // namespace game
