// The states of buildings, and what can be done to them.
#pragma once

#include "engine/core/Type.h"

namespace game {

// The kinds of buildings are in BuildType.h. Only who names one includes it, so a new kind compiles few files anew.
enum class BuildType;
// Defined there, too: a file that would describe the type to scripts or tables without its members does not compile.
constexpr const char* EnumTypeName(BuildType);

// A building is finished from Normal on.
enum class BuildState { WaitBuild, Building, Normal, Broken, LevelUping, Repairing, Making, Tearing, Destroy };
ENUM(BuildState, WaitBuild, Building, Normal, Broken, LevelUping, Repairing, Making, Tearing, Destroy)

enum class BuildFunc { None = -1, Build, Repair, LevelUp, TakeDown, Make, Move, Agent };
ENUM(BuildFunc, None, Build, Repair, LevelUp, TakeDown, Make, Move, Agent)

}  // namespace game
