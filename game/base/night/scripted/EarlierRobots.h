// Two earlier ways to steer a robot. They work wherever a template or a script puts them.
#pragma once

#include "engine/navigation/PathFollower.h"
#include "game/base/night/UnitBase.h"

namespace game {

// SweeopingRobotAI follows the monster that was tapped last. It hurts only that monster, and only when a script has it
// check.
class SweeopingRobotAI : public Component {
 public:
  Ref<PathFollower> agent;
  Ref<UnitBase> target;
  Ref<Object> originPoint;
  int attack = 500, attackRadius = 3;
  FIELDS(SweeopingRobotAI, agent, target, originPoint, attack, attackRadius)

  void RobotHitJudgment();

  void OnCreated() override;
  void OnFrame() override;
};

// BuildingVertex is a building's footprint on the ground.
struct BuildingVertex {
  float liftX = 0, rightX = 0, forwardZ = 0, backZ = 0;
  FIELDS(BuildingVertex, liftX, rightX, forwardZ, backZ)

  float Radius() const {
    HOOK_INLINE(&BuildingVertex::Radius, this);
    return Distance(Vec2{liftX, forwardZ}, Vec2{rightX, backZ}) / 2;
  }
};

// Where the robot is, seen from its target: left or right, top (greater z) or bottom.
enum class RelativePositionOfRobotAndTarget { LT, RT, LB, RB };
ENUM(RelativePositionOfRobotAndTarget, LT, RT, LB, RB)

// RobotPathFindingAI glides to its target without the walking grid, by way of a corner of each building in between.
class RobotPathFindingAI : public Component {
 public:
  using Quarter = RelativePositionOfRobotAndTarget;
  enum class BuildingOrientation { forward, right, back, left };  // as in the building's record

  Ref<Object> target;
  Vec3 pathFindingTarget;
  bool pathFindingTargetIsChanged = false;
  Quarter relativePos = Quarter::LT;
  float fiexedY = 0;    // the height of the corners
  float smooth = 0.3f;  // the share of the way that the robot covers in a second
  FIELDS(RobotPathFindingAI, target, pathFindingTarget, pathFindingTargetIsChanged, relativePos, fiexedY, smooth)

  void SetPathFindingTarget(Vec3 point);
  void GetBuildingsVertex();
  void SetTarget();
  void RotateTarget(Vec3 point);
  static float GetSelf2TargetDtistance(Vec3 self, Vec3 goal);  // on the ground
  static BuildingVertex GetBuildingVertexFunction(float posX, float posZ, int orientation, int rangeX, int rangeZ);
  static Quarter GetRelativePosition(float robotPosX, float robotPosZ, float targetPosX, float targetPosZ);
  // The GUIDs of the buildings whose middles lie strictly inside the rectangle between `robot` and `goal`.
  std::vector<std::string> GetAllExtentBuildingFunction(Vec3 robot, Vec3 goal) const;

  void OnStarted() override;
  void OnFrame() override;

 private:
  Dictionary<std::string, BuildingVertex> buildingsVertex;
  std::vector<std::string> selectedBuildings;
};
ENUM(RobotPathFindingAI::BuildingOrientation, forward, right, back, left)

}  // namespace game
