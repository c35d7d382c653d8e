// The states that the avatar's machine can hold. It uses two of them; the others are there for scripts to put in.
#pragma once

#include "game/base/avatar/CharactorFsmMgr.h"

namespace game {

// The name, the fields and the constructor by which scripts make a state.
#define CHARACTOR_STATE(Class, ...)                                            \
  Class(CharactorFsmMgr* machine, RoleAnimTrigger trigger, RoleStateInfo info) \
      : CharactorState_Abstract(machine, trigger, info) {                      \
    HOOK_NEW(machine, trigger, info);                                          \
  }                                                                            \
  FIELDS(Class __VA_OPT__(, ) __VA_ARGS__)

// The states that differ only in name, and so in the trigger and the tag they are given.
#define PLAIN_CHARACTOR_STATES(STATE) \
  STATE(Idle_Normal)                  \
  STATE(Idle_BreathLess)              \
  STATE(Idle_Sneak)                   \
  STATE(Move_Normal)                  \
  STATE(Move)                         \
  STATE(Move_BreathLess)              \
  STATE(Move_GhostRun)                \
  STATE(Move_HaveWeapon)              \
  STATE(Move_Sneak) STATE(Attack_Axe_Light) STATE(ChangeWeapon) STATE(Make) STATE(UseItem) STATE(Hurt) STATE(Dead)

#define STATE(Name)                                        \
  struct CharactorState_##Name : CharactorState_Abstract { \
    CHARACTOR_STATE(CharactorState_##Name)                 \
  };
PLAIN_CHARACTOR_STATES(STATE)
#undef STATE

struct CharactorState_Idle : CharactorState_Abstract {
  CHARACTOR_STATE(CharactorState_Idle)

  void IdleStateCheck();
};

struct CharactorState_Idle_HaveWeapon : CharactorState_Abstract {
  int m_weight = 0;
  CHARACTOR_STATE(CharactorState_Idle_HaveWeapon, m_weight)
};

struct CharactorState_Attack : CharactorState_Abstract {
  RoleAttackType m_atkType = RoleAttackType::None;
  CHARACTOR_STATE(CharactorState_Attack, m_atkType)

  // Asks for the state of this kind of attack with the weapon in hand.
  void AttackAnimCheck();
};

struct CharactorState_Attack_Light : CharactorState_Abstract {
  CHARACTOR_STATE(CharactorState_Attack_Light)

  void SetAnimSpeed();
};

struct CharactorState_Attack_Axe_Hard : CharactorState_Abstract {
  CHARACTOR_STATE(CharactorState_Attack_Axe_Hard)

  void SetEffectSpeed(float speed) override;
  void ReleaseEffectSpeed(float speed) override;
};

// An older family, for scripts that keep a machine of their own. Entering one clears the animator's state number.
struct CharactorStateAbstact : Hookable {
  int weight = 0;
  AnimatorStateInfo animInfo;
  Ref<CharactorFsmMgr> currCharactorFsmMgr;
  FIELDS(CharactorStateAbstact, weight, animInfo, currCharactorFsmMgr)

  CharactorStateAbstact(CharactorFsmMgr* machine, int stateWeight)
      : weight(stateWeight), currCharactorFsmMgr(machine) {}
  virtual ~CharactorStateAbstact() = default;

  virtual void OnEnter();
  virtual void OnUpdate();
  virtual void OnExit();
};

struct CharactorStateIdle : CharactorStateAbstact {
  CharactorStateIdle(CharactorFsmMgr* machine, int stateWeight) : CharactorStateAbstact(machine, stateWeight) {
    HOOK_NEW(machine, stateWeight);
  }
  FIELDS(CharactorStateIdle)
};

struct CharactorStateWalk : CharactorStateAbstact {
  CharactorStateWalk(CharactorFsmMgr* machine, int stateWeight) : CharactorStateAbstact(machine, stateWeight) {
    HOOK_NEW(machine, stateWeight);
  }
  FIELDS(CharactorStateWalk)
};

}  // namespace game
