// What characters can be doing and show, how NPCs walk, and the modes and states of an NPC's mind.
#pragma once

#include "engine/core/Type.h"

namespace game::offline {

// clang-format off
// What a character is doing. StateEnd only leads back to Idle.
enum class CharactorBehaviourState {
  Idle, Move, Search, Pick, Atk_Normal, Atk_Skill, Throw, Treat, Defence, SearchList, OpenDoor, OpenDoorList, Depot,
  Stun, LayDown, Hurt, Die, StateEnd
};

// The animation that a character shows.
enum class CharactorState {
  Idle_Normal, Idle_Sneak, Idle_Breathless, Move_Normal, Move_Run, Move_Sneak, Move_Breathless, Move_Walk, Search,
  Atk_Normal, Die, Defence, Atk_Normal_1, Atk_Normal_2, Atk_Axe_Normal_1, Atk_Axe_Normal_2, Atk_Bat_Normal_1,
  Atk_Bat_Normal_2, Atk_Knife_Normal_1, Atk_Knife_Normal_2, Atk_Axe_Skill, Atk_Bat_Skill, Atk_Knife_Skill, Hurt,
  LayDown_Forward, LayDown_Back, Pick, Treat, Stun, Throw, UseItem
};
// clang-format on
ENUM(CharactorBehaviourState, Idle, Move, Search, Pick, Atk_Normal, Atk_Skill, Throw, Treat, Defence, SearchList,
     OpenDoor, OpenDoorList, Depot, Stun, LayDown, Hurt, Die, StateEnd)
ENUM(CharactorState, Idle_Normal, Idle_Sneak, Idle_Breathless, Move_Normal, Move_Run, Move_Sneak, Move_Breathless,
     Move_Walk, Search, Atk_Normal, Die, Defence, Atk_Normal_1, Atk_Normal_2, Atk_Axe_Normal_1, Atk_Axe_Normal_2,
     Atk_Bat_Normal_1, Atk_Bat_Normal_2, Atk_Knife_Normal_1, Atk_Knife_Normal_2, Atk_Axe_Skill, Atk_Bat_Skill,
     Atk_Knife_Skill, Hurt, LayDown_Forward, LayDown_Back, Pick, Treat, Stun, Throw, UseItem)

// For scripts. The names of the animator's triggers are in CharactorAnimState.cpp.
enum class CharactorAnimTrigger { None };
ENUM(CharactorAnimTrigger, None)

enum class CharactorAnimName {};

using Behaviour = CharactorBehaviourState;

enum class HurtSendType { Hurt, Stun, Down };
ENUM(HurtSendType, Hurt, Stun, Down)

enum class NpcMoveCtrlTypeEnum { Walk, Run, Breathless };
ENUM(NpcMoveCtrlTypeEnum, Walk, Run, Breathless)

enum class PathfindingTargetType { Static, Dynamic };
ENUM(PathfindingTargetType, Static, Dynamic)

enum class OffLineAiBaseState { Normal, Battle };
ENUM(OffLineAiBaseState, Normal, Battle)

enum class OffLineAiNormalState { None, Patrol, Search, Talk, Follow, Other };
ENUM(OffLineAiNormalState, None, Patrol, Search, Talk, Follow, Other)

enum class OffLineAiBattleState { None, Chase, Attack, BackOff };
ENUM(OffLineAiBattleState, None, Chase, Attack, BackOff)

}  // namespace game::offline
