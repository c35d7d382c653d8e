// The player whom a robot hates, and what it does to them. Every attack is one press of a button.
#pragma once

#include "game/battle/robots/RobotTask.h"

namespace game {

// Makes their position the chase's target; asked again, it follows them.
struct HatedTarget : RobotCondition {
  TaskStatus OnUpdate() override;
  FIELDS(HatedTarget)
};

struct HatedIsAlive : RobotCondition {
  TaskStatus OnUpdate() override;
  FIELDS(HatedIsAlive)
};

// Forgets the player whom the robot hates.
struct HatedNobody : RobotCondition {
  TaskStatus OnUpdate() override;
  FIELDS(HatedNobody)
};

class WithinDistance : public RobotCondition {
 public:
  void OnAwake() override;
  TaskStatus OnUpdate() override;

  Var<SharedFloat> sarDis{8};
  FIELDS(WithinDistance, sarDis)

 private:
  FP dis;
};

struct HasArmsBrick : RobotCondition {
  TaskStatus OnUpdate() override;
  FIELDS(HasArmsBrick)
};

class FaceToTarget : public RobotAction {
 public:
  TaskStatus OnUpdate() override;

  ActionType type{};  // Null and Retreat: the last target
  FIELDS(FaceToTarget, type)

 private:
  FPVec3 target;
};

// Swings the way it faces.
struct ShortRangeAttack : RobotAction {
  TaskStatus OnUpdate() override;
  bool CanThump() const;

  Var<SharedFloat> vitRate{0.3f};     // the breath that it wants to have for the weapon's skill
  Var<SharedFloat> thumpRate{0.15f};  // and the chance of it then
  FIELDS(ShortRangeAttack, vitRate, thumpRate)
};

// Throws a stone at the chase's target.
struct LongRangeAttack : RobotAction {
  TaskStatus OnUpdate() override;
  FIELDS(LongRangeAttack)
};

}  // namespace game
