// AttackService computes the figures of a swing, and what comes of a hit once it has landed. It draws all chance from
// the hero stream, and makes each draw even if the chance is 0 or 1, so that all clients draw alike.
#pragma once

#include "game/battle/entities/MonsterEntity.h"
#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/world/Services.h"

namespace game {

enum class PlayerAtkType { AttackLight, AttackSkill };
ENUM(PlayerAtkType, AttackLight, AttackSkill)

enum class DamageState { None, HeadShot, Forward, Behind, Pure, Define };
ENUM(DamageState, None, HeadShot, Forward, Behind, Pure, Define)

// MeetsTheFace is true if something that travels along `heading` meets the face of a figure that looks along `facing`.
bool MeetsTheFace(FPVec3 heading, FPVec3 facing);

class AttackService : public ServiceHolder {
 public:
  void DoInit(const ServiceTable& table) override;

  // The figures of a swing depend on the weapon of the player's loadout, whatever is in the player's hand.
  FP SetAtkDmg(PlayerEntity& player, PlayerAtkType type);  // makes a draw
  FP SetAtkTime(PlayerEntity& player, PlayerAtkType type) const;
  // SetAtkVoteTime returns the seconds from the start of a swing until it lands.
  FP SetAtkVoteTime(PlayerEntity& player, FP atkTime, PlayerAtkType type) const;
  FP GetAtkAngle(PlayerEntity& player, PlayerAtkType type) const;
  FP GetAtkDis(PlayerEntity& player, PlayerAtkType type) const;
  FP GetAtkUseVit(PlayerEntity& player, PlayerAtkType type) const;
  bool CanAtkVitCheck(PlayerEntity& player, PlayerAtkType type, bool predicted) const;
  bool AtkSkillCdCheck(PlayerEntity& player, bool predicted) const;

  void Attack_PlayerToPlayer(PlayerEntity& attacker, PlayerEntity& target);
  void Attack_PlayerToMonster(PlayerEntity& attacker, MonsterEntity& target);
  void Attack_MonsterToPlayer(MonsterEntity& attacker, PlayerEntity& target);
  void Attack_MonsterToMonster(MonsterEntity& attacker, MonsterEntity& target);

  DamageState GetDamageState(PlayerEntity& attacker, PlayerEntity& target);  // makes a draw
  bool IsForwardCheck(PlayerEntity& attacker, PlayerEntity& target) const;
  void NormalDamage(PlayerEntity& attacker, PlayerEntity& target, DamageState state);
  void NormalDamage(MonsterEntity& attacker, PlayerEntity& target);
  void MonsterGetDamage(MonsterEntity& monster, FP change);

  // GuardedHit is what gets through a guard. A target that has no breath left for it falls.
  void GuardedHit(PlayerEntity& attacker, PlayerEntity& target, FP hpLost, FP vitLost);

  // DefenceDamage, PureDamge, UseWeaponHp and PassiveHurt are for scripts. No swing uses them: a guard stops stones
  // only.
  void DefenceDamage(PlayerEntity& attacker, PlayerEntity& target);
  void PureDamge(PlayerEntity& attacker, PlayerEntity& target);
  void UseWeaponHp(PlayerEntity& player, PlayerAtkType type);
  void PassiveHurt(PlayerEntity& attacker, PlayerEntity& target);

  FP defaultAtkForwardFactor, defaultAtkBehindFactor, defaultAtkPureFactror, defaultAtkHeadShotFactor,
      defaultAtkDefineFactor;
  FP defaultDefenceUseVit_Lgt, defaultDefenceUseVit_Skl, defaultDefenceUseHP_Lgt, defaultDefenceUseHP_Skl;
  FIELDS(AttackService, defaultAtkForwardFactor, defaultAtkBehindFactor, defaultAtkPureFactror,
         defaultAtkHeadShotFactor, defaultAtkDefineFactor, defaultDefenceUseVit_Lgt, defaultDefenceUseVit_Skl,
         defaultDefenceUseHP_Lgt, defaultDefenceUseHP_Skl)

 private:
  FP DamageOf(FP blow, DamageState state, FP defence) const;
};

}  // namespace game
