// The states that the avatar's CharactorFsmMgr can hold. The game uses Idle_Normal and Move_Normal; scripts may add the
// others.
#pragma once

#include "game/base/avatar/CharactorFsmMgr.h"

namespace game {

// CHARACTOR_STATE defines a state's fields, and the constructor by which scripts make the state.
#define CHARACTOR_STATE(Class, ...)                                            \
  Class(CharactorFsmMgr* machine, RoleAnimTrigger trigger, RoleStateInfo info) \
      : CharactorState_Abstract(machine, trigger, info) {                      \
    HOOK_NEW(machine, trigger, info);                                          \
  }                                                                            \
  FIELDS(Class __VA_OPT__(, ) __VA_ARGS__)

// States that have no code of their own: they differ only in the trigger and the tag that their maker passes in.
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

  // AttackAnimCheck enters the state for m_atkType with the avatar's current weapon.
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

// CharactorStateAbstact is the base of an older family of states, for scripts that run a state machine of their own.
// Entering one clears the animator's state number.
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
