// Steps, distances and angles on the ground; height is ignored. Fixed point rounds after every product, so the order
// of the factors is a rule of the game.
#pragma once

#include "engine/fixed/FPVector.h"
#include "game/Common.h"

namespace game {

enum class PatrolType { Random, Cycle, PingPang };
ENUM(PatrolType, Random, Cycle, PingPang)

struct ToolsUtil {
  FIELDS(ToolsUtil)

  static FP SetPlayerMoveSpeed(FP speed, FP speedFactor, FP weightFactor);
  // The way covered in one tick.
  static FPVec3 DirectOffset(FPVec3 direction, FP speed);
  static FP StepOffset(FP speed);

  // Of two directions, in degrees from 0 to 180. The limit itself is outside.
  static FP GetAngle(FPVec3 self, FPVec3 target);
  static bool ContainAngle(FPVec3 self, FPVec3 target, FP angle);

  // Of two positions. The limit itself is outside.
  static FP GetDistance(FPVec3 self, FPVec3 target);
  static bool ContainDistance(FPVec3 self, FPVec3 target, FP distance);
  static FPVec3 GetRelative(FPVec3 self, FPVec3 target);

  // One round of a patrol; empty for one who wanders.
  static std::vector<FPVec3> SortPatrol(const std::vector<FPVec3>& points, PatrolType type);
};

}  // namespace game
