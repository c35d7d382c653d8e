// Steps, distances and angles on the ground; height is ignored. Fixed point rounds after every product, so changing the
// order of the factors changes the simulation.
#pragma once

#include "engine/fixed/FPVector.h"
#include "game/Common.h"

namespace game {

enum class PatrolType { Random, Cycle, PingPang };
ENUM(PatrolType, Random, Cycle, PingPang)

struct ToolsUtil {
  FIELDS(ToolsUtil)

  static FP SetPlayerMoveSpeed(FP speed, FP speedFactor, FP weightFactor);
  // DirectOffset and StepOffset return the way covered in one tick.
  static FPVec3 DirectOffset(FPVec3 direction, FP speed);
  static FP StepOffset(FP speed);

  // The angle between two directions, in degrees from 0 to 180. In ContainAngle, the limit itself is outside.
  static FP GetAngle(FPVec3 self, FPVec3 target);
  static bool ContainAngle(FPVec3 self, FPVec3 target, FP angle);

  // The distance between two positions. In ContainDistance, the limit itself is outside.
  static FP GetDistance(FPVec3 self, FPVec3 target);
  static bool ContainDistance(FPVec3 self, FPVec3 target, FP distance);
  static FPVec3 GetRelative(FPVec3 self, FPVec3 target);

  // SortPatrol returns one round of a patrol. It is empty for PatrolType::Random.
  static std::vector<FPVec3> SortPatrol(const std::vector<FPVec3>& points, PatrolType type);
};

}  // namespace game
