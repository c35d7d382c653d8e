#pragma once

#include "engine/core/Type.h"

namespace game::offline {

enum class AI_State { Idle, Patrol, Collect, Attack, Walk, Pursuit };
ENUM(AI_State, Idle, Patrol, Collect, Attack, Walk, Pursuit)

enum class NpcStateEnum { Idle, Stay, Patrol, Collect, Pursuit, Battle, Escape, Interactive, Dead };
ENUM(NpcStateEnum, Idle, Stay, Patrol, Collect, Pursuit, Battle, Escape, Interactive, Dead)

enum class BattleType { None, Passive, Active, Cowardly };
ENUM(BattleType, None, Passive, Active, Cowardly)

enum class StrategyState { PathFinding, Stop, Search, Collection, Battle, Dead };
ENUM(StrategyState, PathFinding, Stop, Search, Collection, Battle, Dead)

}  // namespace game::offline
