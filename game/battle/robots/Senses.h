// Whom a robot notices, and how it feels. A condition that fails leaves the blackboards as they were.
#pragma once

#include "game/battle/robots/RobotTask.h"

namespace game {

// Of the other living players within `sarDis`, the nearest that it can make out.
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

// Through walls too, but only those who make a noise.
struct CanHearHated : PlayerSense {
  TaskStatus OnUpdate() override;
  FIELDS(CanHearHated)
};

// Asked again, it looks only for those who were near when it started.
struct CanSeeHated : PlayerSense {
  void OnStart() override;
  TaskStatus OnUpdate() override;

  ActionType type{};  // Chase or Escape
  FIELDS(CanSeeHated, type)
};

// Compares what is left of something with a share of the most.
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

// Finds the nearest boundary that leads towards the map's centre.
struct LevelChanged : RobotCondition {
  TaskStatus OnUpdate() override;
  FIELDS(LevelChanged)
};

}  // namespace game
