// The modes, states and animator names of a figure that the player steers.
#pragma once

#include "engine/core/Type.h"

namespace game {

enum class RoleIdleState { None, Normal, Snake, BreathLess };
// ENUM repeats the enumerators, here and below, so a new or renamed one has to be changed in both
// lists.
ENUM(RoleIdleState, None, Normal, Snake, BreathLess)

enum class RoleMoveState { None, Normal, Sneak, Ghost, AiMove, BreathLess };
ENUM(RoleMoveState, None, Normal, Sneak, Ghost, AiMove, BreathLess)

// RoleCtrlState::Sheild keeps the player from steering the avatar; None and Release both allow it.
enum class RoleCtrlState { None, Release, Sheild };
ENUM(RoleCtrlState, None, Release, Sheild)

enum class RoleAttackType { None, Light, Strong };
ENUM(RoleAttackType, None, Light, Strong)

enum class RoleState {
  // Values follow from the position, from None at 0 to Sneak at 37. An enumerator put in between
  // shifts those after it, which matters wherever the numbers themselves are used.
  None,
  Idle,
  Move,
  // CharactorView::Attack asks for this general state. The states from Attack_Light to
  // Attack_Lance_Hard are those that AttackAnimCheck chooses by attack and weapon.
  Attack,
  InterActive,
  ChangeWeapon,
  Push,
  Down,
  Hurt,
  Dead,
  Stun,
  Define,
  // Jog counts only time in this state as walking, and lets the avatar run in no other.
  Move_Normal,
  Move_HaveWeapn,
  Move_Sneak,
  Move_GhostRun,
  Idle_Normal,
  Idle_HaveWeapon,
  Idle_Sneak,
  Attack_Light,
  Attack_Bat_Light,
  Attack_Bat_Hard,
  Attack_Axe_Light,
  Attack_Axe_Hard,
  Attack_Lance_Light,
  Attack_Lance_Hard,
  Portal,
  AiMove,
  MakeItem,
  Search_Sprint,
  UseItem,
  Throw,
  ToMove_BreathLess,
  ToIdle_BreathLess,
  Down_Forward,
  ThrowSkill,
  Rush,
  Sneak
};
ENUM(RoleState, None, Idle, Move, Attack, InterActive, ChangeWeapon, Push, Down, Hurt, Dead, Stun, Define, Move_Normal,
     Move_HaveWeapn, Move_Sneak, Move_GhostRun, Idle_Normal, Idle_HaveWeapon, Idle_Sneak, Attack_Light,
     Attack_Bat_Light, Attack_Bat_Hard, Attack_Axe_Light, Attack_Axe_Hard, Attack_Lance_Light, Attack_Lance_Hard,
     Portal, AiMove, MakeItem, Search_Sprint, UseItem, Throw, ToMove_BreathLess, ToIdle_BreathLess, Down_Forward,
     ThrowSkill, Rush, Sneak)

// RoleAnimTrigger has the names of the animator's triggers.
enum class RoleAnimTrigger { None, IdleTrigger, RunTrigger, SearchTrigger };
ENUM(RoleAnimTrigger, None, IdleTrigger, RunTrigger, SearchTrigger)

// RoleStateInfo has the tags of the animator's states.
enum class RoleStateInfo {
  // These numbers do not match those of RoleState, even for equal names: Attack_Bat_Light is 21
  // here but 20 there. Converting between the two needs a mapping by name, not a cast.
  None,
  Idle_Normal,
  Idle_Snake,
  Idle_BatInHand,
  Run_Normal,
  Move_Run_BatInHand,
  Sanke,
  GhostRun,
  ChangeWeapon,
  Push,
  Down,
  Hurt_Normal,
  Die,
  Stun,
  Block,
  TakeCoverItem,
  Pick,
  Search,
  Heal_Bandage,
  Attack_Light,
  Attack_Bat_Hard,
  Attack_Bat_Light,
  Attack_Axe_Light,
  Attack_Axe_Hard,
  Attack_Lance_Hard,
  Attack_Lance_Light,
  Define,
  // This is the only negative value, and it breaks the counting: an enumerator after it without a
  // value of its own would get -9.
  OnDefine = -10,
  // The explicit 27 takes up the count again after Define, which is 26, so the rest run on to Rush
  // at 35.
  MakeItem = 27,
  Search_Sprint,
  Lift,
  Eat,
  ToMove_BreathLess,
  ToIdle_BreathLess,
  Down_Forward,
  ThrowSkill,
  Rush
};
ENUM(RoleStateInfo, None, Idle_Normal, Idle_Snake, Idle_BatInHand, Run_Normal, Move_Run_BatInHand, Sanke, GhostRun,
     ChangeWeapon, Push, Down, Hurt_Normal, Die, Stun, Block, TakeCoverItem, Pick, Search, Heal_Bandage, Attack_Light,
     Attack_Bat_Hard, Attack_Bat_Light, Attack_Axe_Light, Attack_Axe_Hard, Attack_Lance_Hard, Attack_Lance_Light,
     Define, OnDefine, MakeItem, Search_Sprint, Lift, Eat, ToMove_BreathLess, ToIdle_BreathLess, Down_Forward,
     ThrowSkill, Rush)

}  // namespace game
