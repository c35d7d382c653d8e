// These tasks are about the player whom a robot hates, and how the robot attacks. Every attack is one press of a
// button.
#pragma once

#include "game/battle/robots/RobotTask.h"

namespace game {

// HatedTarget makes the hated player's position the target of the chase. Each tick of the task follows that player.
struct HatedTarget : RobotCondition {
  TaskStatus OnUpdate() override;
  FIELDS(HatedTarget)
};

struct HatedIsAlive : RobotCondition {
  TaskStatus OnUpdate() override;
  FIELDS(HatedIsAlive)
};

// HatedNobody forgets the player whom the robot hates.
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

  ActionType type{};  // for Null and Retreat, the last target
  FIELDS(FaceToTarget, type)

 private:
  FPVec3 target;
};

// GetReady ends when the robot could strike: a blow that is asked for during a flinch, or with a list open, is lost.
struct GetReady : RobotAction {
  TaskStatus OnUpdate() override;
  FIELDS(GetReady)
};

// ShortRangeAttack swings in the direction in which the robot faces.
struct ShortRangeAttack : RobotAction {
  TaskStatus OnUpdate() override;
  bool CanThump() const;

  Var<SharedFloat> vitRate{0.3f};     // the share of its breath that a robot must have for the weapon's skill
  Var<SharedFloat> thumpRate{0.15f};  // the chance that it then uses the skill
  FIELDS(ShortRangeAttack, vitRate, thumpRate)
};

// LongRangeAttack throws a stone at the target of the chase.
struct LongRangeAttack : RobotAction {
  TaskStatus OnUpdate() override;
  FIELDS(LongRangeAttack)
};

}  // namespace game
