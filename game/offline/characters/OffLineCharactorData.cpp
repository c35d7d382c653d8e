/*
 * Turns a hero's server record or an NPC's table row into the numbers that the offline game runs
 * on, and resets the input. For a hero the order matters: attributes come first, then the weapon,
 * whose skill damage is a share of the hero's damage, and the carrying limit is passed on only
 * after the attributes that set it. The costs in vit are scaled by the hero's energy multiple on
 * the way.
 */
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/tables/rows/BattleGear.h"
#include "game/data/tables/rows/Outings.h"
#include "game/data/tables/rows/ParameterFix.h"
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

constexpr int kHeroHatred = 10;
constexpr int kSprintCostRow = 3601, kFlinchRow = 3701, kSkillCoolDownRow = 4201;

// Table values are whole hundredths, so 150 gives 1.5. Callers pass the field's present value as
// the fallback, and a missing row is only logged.
float Hundredths(int row, float fallback) {
  const auto* parameter = StaticData::Current().StaticFix<ParameterFix>(row);
  if (!parameter) Log::Warning("there is no parameter {}", row);
  return parameter ? float(parameter->value) / 100 : fallback;
}

}  // namespace

void OffLineCharactorData::InitData(const DungeonHeroNet& roleNet) {
  HOOK(&OffLineCharactorData::InitData, this, roleNet);
  const float vitFactor = roleNet.allRoleProps.Get(Prop_PVP::ENERGY_MULTIPLE, 1);
  id = roleNet.RoleId;
  // The servers send 1 for every level, but a script may describe a hero with a greater factor.
  const auto record = model::Heroes().allHeroNet.Get(id);
  // A factor of 1 and a recorded level of 3 give 3; without a record the factor's whole part
  // counts alone.
  bioLv = std::max(int(vitFactor), record ? record->bioLevel : 0);
  hatredValue = kHeroHatred;
  TakeAttributes(roleNet);
  if (const auto* weapon = roleNet.allRoleEquips.Find(EquipShowType::Weapon)) TakeWeapon(weapon->id, vitFactor);

  stoneDmgBase = roleNet.stoneDmg;
  if (const auto* brick = StaticData::Current().StaticFix<WeaponRangedFix>(PlayerOffLineMethodCtrl::kBrickId)) {
    stoneDmg = float(brick->baseAtk) * vitFactor + stoneDmgBase;
    useVit_Throw = float(brick->useVit) * vitFactor;
  }
  // HURT is a speed here: a flinch of 0.5 seconds lasts 0.25 at a speed of 2.
  time_Hurt = TimeAt(Hundredths(kFlinchRow, time_Hurt), roleNet.allRoleProps.Get(Prop_PVP::HURT, 1));
  time_Atk_Skill_CD = Hundredths(kSkillCoolDownRow, time_Atk_Skill_CD);
  factor_Move_Run_CastVit = Hundredths(kSprintCostRow, factor_Move_Run_CastVit) * vitFactor;
  SetMaxWeight();
  finishItem.clear();
}

void OffLineCharactorData::TakeAttributes(const DungeonHeroNet& roleNet) {
  using enum Prop_PVP;
  const std::pair<Prop_PVP, float*> attributes[] = {
      {RADIATION, &radiation}, {HP, &maxHp},           {ENERGY, &maxVit},       {MOVE_SPEED, &spd_Move},
      {ATTACK, &dmg},          {CRITICAL, &crt},       {DEFENCE, &def},         {ATTACK_SPPED, &spd_Atk},
      {TREAT, &heal},          {LOAD, &maxItemWeight}, {EXPLORE, &time_Search}, {ENERGY_RECOVER, &factor_Recover_Vit}};
  for (const auto& [prop, number] : attributes) *number = roleNet.allRoleProps.Get(prop, *number);
  campValue = int(roleNet.allRoleProps.Get(CAMPVALUE));
  // A maxHp of 200 with a radiation of 25 leaves 150, which is also what the hero starts with. The
  // loop above has to fill both first.
  hp = realMaxHp = maxHp * (100 - radiation) / 100;
  vit = maxVit;
  Log::Info("{0},{1},{2}", realMaxHp, maxHp, radiation);
}

void OffLineCharactorData::TakeWeapon(int armId, float vitFactor) {
  // The id is kept even if no weapon row is found; the other numbers then stay as they were.
  weaponId = armId;
  const auto* arms = StaticData::Current().GetArmFix().Find(ArmWeaponType::Weapon);
  const auto* weapon = arms ? dynamic_cast<const WeaponCommonFix*>(arms->Get(armId).get()) : nullptr;
  if (!weapon) return;
  weaponType = weapon->WeaponType;
  Log::Info("{0}|{1}", armId, EnumName(weaponType));
  // OffLineCharactorView::Init fills in this pointer after it has made effectCtrl, so a view that
  // is set there has one.
  if (view) view->effectCtrl->SetWeapon(weaponType);
  // A dmg of 10 and 150 percent give 15. Later changes of dmg do not reach skillDmg.
  skillDmg = dmg * float(weapon->SkillDmgPercent) / 100;
  skillTrigger = float(weapon->SkillTriggerPercent) / 100;
  atkDis = float(weapon->AtkDis) / 100;
  atkSkillDis = float(weapon->SkillDis) / 100;
  atkAngle = float(weapon->AtkAngle);
  atkSkillAngle = float(weapon->SkillAngle);
  useVit_AtkNormal = float(weapon->AtkUseVit) * vitFactor;
  useVit_AtkSKill = float(weapon->SkillUseVit) * vitFactor;
}

void OffLineCharactorData::InitData_NPC(int npcId) {
  HOOK(&OffLineCharactorData::InitData_NPC, this, npcId);
  const auto* row = StaticData::Current().StaticFix<OffLineNPCFix>(npcId);
  if (!row) return;
  hp = maxHp = row->Hp;
  spd_Move = row->Spd;
  spd_Atk = row->Satk;
  dmg = row->Atk;
  crt = row->Crt;
  def = row->Def;
  time_Search = row->Srch;
  heal = row->Heal;
  // The limit is kept in grams, so a load of 12 becomes 12000.
  maxItemWeight = row->Load * 1000;
  time_AtkCheck_Normal = row->AtkCheckTime;
  baseAtkTime = row->BaseAttackTime;
}

float OffLineCharactorData::hpPercent() const {
  HOOK_AS("OffLineCharactorData.get_hpPercent", &OffLineCharactorData::hpPercent, this);
  // Measured against maxHp and not realMaxHp, so a hero with a radiation of 25 starts at 75.
  return hp / maxHp * 100;
}

int OffLineCharactorData::CountInBag(ItemType type, int itemId) const {
  const auto* stacks = currItemBag.Find(type);
  return stacks ? stacks->Get(itemId).itemNum : 0;
}

RoleNetUI& OffLineCharactorData::UI() {
  HOOK_AS("OffLineCharactorData.get_UI", &OffLineCharactorData::UI, this);
  return roleNetUI;
}

RoleNetUITime& OffLineCharactorData::UITime() {
  HOOK_AS("OffLineCharactorData.get_UITime", &OffLineCharactorData::UITime, this);
  return roleNetUITime;
}

void OffLineCharactorData::SetMaxWeight() {
  HOOK(&OffLineCharactorData::SetMaxWeight, this);
  // roleNetUI gets a converted number, not a reference, so it has to be told again after
  // maxItemWeight changes.
  UI().SetMaxWeight(FP::FromFloat(maxItemWeight));
}

void OffLineInputInfo::ClearDir() {
  HOOK(&OffLineInputInfo::ClearDir, this);
  move = atkVote = defVote = throwDir = {};
}

void OffLineInputInfo::ClearInput() {
  HOOK(&OffLineInputInfo::ClearInput, this);
  // isOpenDoor, inDepot, the two isLayDown flags and normalAtk_No are left alone, so ClearAll
  // keeps them too and the swings go on alternating.
  isWalk = isRun = isSneak = isJogging = isAtk_Normal = isAtk_Skill = false;
  isDef = isSearch = isPick = isTreat = isThrow = false;
}

void OffLineInputInfo::ClearAll() {
  HOOK(&OffLineInputInfo::ClearAll, this);
  ClearDir();
  ClearInput();
}

// The two door references stay, because PlaceOutdoors still needs door_currEnter while the hero is
// inside.
void OffLineInputInfo::ClearTargets() {
  activeObj = searchObj = nullptr;
  pathfindingTruckDepotOrder = nullptr;
}

ENUM(CharactorAnimName)
TYPES(CharactorBehaviourState, CharactorState, CharactorAnimTrigger, CharactorAnimName, HurtSendType,
      NpcMoveCtrlTypeEnum, PathfindingTargetType, OffLineAiBaseState, OffLineAiNormalState, OffLineAiBattleState);

}  // namespace game::offline
