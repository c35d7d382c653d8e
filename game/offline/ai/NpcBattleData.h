// NpcBattleData says how an NPC fights. The components below fill it in. Without ChaseBattleComponent an NPC never
// fights, without AttackBattleComponent it only chases, and without BackOffBattleComponent it never gives up.
#pragma once

#include "game/data/tables/rows/ArmTypes.h"
#include "game/offline/Names.h"

namespace game::offline {

enum class NPCBattleType { Active, Passive };  // a passive NPC only fights back
ENUM(NPCBattleType, Active, Passive)

enum class NPCChaseMoveType { Walk, Move, Run };
ENUM(NPCChaseMoveType, Walk, Move, Run)

using NPCWeaponType = WeaponCommonType;

struct ChaseSettings {
  NPCChaseMoveType chaseWalkType{};
  float doAtkMinDis = 1;    // metres from the target; the NPC strikes there even beyond its reach
  bool checkMaxDis = true;  // the NPC gives up at chaseMaxDis from its home
  float chaseMaxDis = 100;
  bool checkTargetMaxDis = true;  // the NPC gives up at targetMaxDis from its target
  float targetMaxDis = 100;
  bool atkCheckHp = false;  // a passive NPC fights only below atkCheckHpPercent
  float atkCheckHpPercent = 10;
};

struct BackOffSettings {
  NPCChaseMoveType backOffWalkType{};
  bool backCheckHp = false;  // the NPC flees below backCheckHpPercent
  float backCheckHpPercent = 10;
};

struct NpcBattleData : ChaseSettings, BackOffSettings {
  NPCBattleType battleType{};
  int hurtValue = 0, deadValue = 0;
  bool backTarget = false;  // home is backTargetPos, not originalPos
  Vec3 backTargetPos{};
  Ref<OffLineCharactorView> target{};
  Vec3 originalPos{};
  float originalDis = 0, targetDis = 0;
  bool atkCheckDis = true, useWeaponSkill = true, useThrowStone = true, ignoreStonrNum = false;  // for scripts
  float atkVoteDis = 0;                                                                          // the NPC's reach
  float selfMakeDmgTime = 0.35f;
  float secondsAtTheDoor = 0;  // since the NPC's target has gone into a house
  FIELDS(NpcBattleData, battleType, hurtValue, deadValue, backTarget, backTargetPos, target, originalPos, originalDis,
         targetDis, atkCheckDis, useWeaponSkill, useThrowStone, ignoreStonrNum, backOffWalkType, backCheckHp,
         backCheckHpPercent, chaseWalkType, doAtkMinDis, atkVoteDis, selfMakeDmgTime, checkMaxDis, chaseMaxDis,
         atkCheckHp, atkCheckHpPercent, checkTargetMaxDis, targetMaxDis, secondsAtTheDoor)

  Vec3 Home() const { return backTarget ? backTargetPos : originalPos; }
  float atkFix() const;  // metres that the hero can run while the NPC winds up
};

class BattleComponent : public Component {
 public:
  NPCBattleType battleType{};
  FIELDS(BattleComponent, battleType)
  void ChargeData(NPCOfflineView* view) const;
};

class AttackBattleComponent : public Component {
 public:
  NPCWeaponType weaponType{};
  bool atkCheckDis = true, useWeaponSkill = true;
  FIELDS(AttackBattleComponent, weaponType, atkCheckDis, useWeaponSkill)
  void ChargeData(NPCOfflineView* view) const;
};

class ChaseBattleComponent : public Component, public ChaseSettings {
 public:
  FIELDS(ChaseBattleComponent, chaseWalkType, doAtkMinDis, checkMaxDis, chaseMaxDis, checkTargetMaxDis, targetMaxDis,
         atkCheckHp, atkCheckHpPercent)
  void ChargeData(NPCOfflineView* view) const;
};

class BackOffBattleComponent : public Component, public BackOffSettings {
 public:
  bool backTargetPos = false;  // the NPC flees to targetPos
  Ref<Object> targetPos;
  FIELDS(BackOffBattleComponent, backOffWalkType, backCheckHp, backCheckHpPercent, backTargetPos, targetPos)
  void ChargeData(NPCOfflineView* view) const;
};

}  // namespace game::offline
