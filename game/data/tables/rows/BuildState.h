// BuildState and BuildFunc: the states of buildings, and what can be done to them.
#pragma once

#include "engine/core/Type.h"

namespace game {

// The kinds of buildings are in BuildType.h. Only files that name a kind include it, so that a new kind recompiles few
// files.
enum class BuildType;
// EnumTypeName is also defined in BuildType.h. Thus a file that describes BuildType to scripts or tables without
// including its members does not compile.
constexpr const char* EnumTypeName(BuildType);

// A building is finished from Normal on.
enum class BuildState { WaitBuild, Building, Normal, Broken, LevelUping, Repairing, Making, Tearing, Destroy };
ENUM(BuildState, WaitBuild, Building, Normal, Broken, LevelUping, Repairing, Making, Tearing, Destroy)

enum class BuildFunc { None = -1, Build, Repair, LevelUp, TakeDown, Make, Move, Agent };
ENUM(BuildFunc, None, Build, Repair, LevelUp, TakeDown, Make, Move, Agent)

}  // namespace game
