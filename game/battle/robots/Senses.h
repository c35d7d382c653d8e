// These conditions say whom a robot notices, and how much health and breath it has. A condition that fails leaves the
// blackboards as they were.
#pragma once

#include "game/battle/robots/RobotTask.h"

namespace game {

// PlayerSense finds the nearest of the other living players within `sarDis` whom the robot can make out.
class PlayerSense : public RobotCondition {
 public:
  void OnAwake() override;

  Var<SharedFloat> sarDis{15};
  FIELDS(PlayerSense, sarDis)

 protected:
  void ListTargets();

  FP dis;
  std::vector<Ref<PlayerEntity>> targets;
};

// CanHearHated works through walls too, but only for players who make a noise.
struct CanHearHated : PlayerSense {
  TaskStatus OnUpdate() override;
  FIELDS(CanHearHated)
};

// CanSeeHated looks, for as long as it is asked again, only for players who were near when it started.
struct CanSeeHated : PlayerSense {
  void OnStart() override;
  TaskStatus OnUpdate() override;

  ActionType type{};  // Chase or Escape
  FIELDS(CanSeeHated, type)
};

// GaugeCheck compares what is left, of health or of breath, with a share of the most.
class GaugeCheck : public RobotCondition {
 public:
  enum class Operation { LessThan, LessThanOrEqualTo, GreaterThanOrEqualTo, GreaterThan };

  Operation operation{};
  Var<SharedFloat> sarRate{0.6f};
  FIELDS(GaugeCheck, operation, sarRate)

 protected:
  TaskStatus Compare(FP left, Prop_PVP most) const;
};
using GaugeOperation = GaugeCheck::Operation;
ENUM(GaugeOperation, LessThan, LessThanOrEqualTo, GreaterThanOrEqualTo, GreaterThan)

struct HealthCheck : GaugeCheck {
  TaskStatus OnUpdate() override;
  FIELDS(HealthCheck)
};

struct VitCheck : GaugeCheck {
  TaskStatus OnUpdate() override;
  FIELDS(VitCheck)
};

// LevelChanged finds the nearest boundary that leads towards the map's centre.
struct LevelChanged : RobotCondition {
  TaskStatus OnUpdate() override;
  FIELDS(LevelChanged)
};

}  // namespace game
