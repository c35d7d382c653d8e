// The actions that move a player. A robot walks over the grid. The local player is steered straight, and the prediction
// slides the steps along what is in the way.
#pragma once

#include "engine/navigation/WalkMap.h"
#include "game/battle/robots/RobotTask.h"

namespace game {

// MoveToTarget walks to a blackboard's target, at a sprint if the blackboard says `fastMove`. It fails where there is
// no path.
class MoveToTarget : public RobotAction {
 public:
  void OnAwake() override;
  TaskStatus OnUpdate() override;

  ActionType type{};  // Null: the target stays the last one
  FIELDS(MoveToTarget, type)

 private:
  FP normalSpeedFactor, ghostSpeedFactor, speedFactor;
  FPVec3 target;
};

// ApproachThing walks to the thing that SearchThing has found, and begins to take or search it.
class ApproachThing : public RobotAction {
 public:
  void OnStart() override;
  TaskStatus OnUpdate() override;

  // CheckSearchGrid chooses a free cell from which the thing can be reached, on the robot's side of the thing if
  // possible.
  void CheckSearchGrid();
  FIELDS(ApproachThing)

 private:
  void TryAnotherCell();

  std::vector<GridNodePVP*> checkedGrids;
  GridNodePVP* searchGrid = nullptr;
};

// WayThrough says what a way may lead through: thorns wither by themselves, boxes must be broken.
enum class WayThrough { Open, Thorns, Breakables };
ENUM(WayThrough, Open, Thorns, Breakables)

// StartPath plans the way to the nearest exit that can be reached, or out of a room to its nearest door. It is only for
// the local player's tree, because it uses floats.
class StartPath : public RobotAction {
 public:
  void OnAwake() override;
  void OnStart() override;
  TaskStatus OnUpdate() override;

  // SearchPath returns the corners of a way, up to what still bars it. Empty if there is no way.
  std::vector<Vec3> SearchPath(Vec3 start, Vec3 end, WayThrough through) const;
  FIELDS(StartPath)

 private:
  void PlanToADoor();
  void StepAside();
  bool PlanToAnExit();
  float RadiationAhead() const;
  bool IsDeadly(Vec3 exit) const;
  bool EndsAtExit() const;
  void TellOfRadiation();
  void TellOfThorns();
  std::vector<Int2> CellsOfOthers() const;
  WalkMap WithoutTaken(WalkMap ground) const;
  std::vector<Int2> FindWay(const WalkMap& ground, Int2 from, Int2 to) const;

  Vec3 pos;
  std::vector<Vec3> path;
  std::vector<Int2> taken_;  // the cells of other figures nearby
  bool isUnderWay_ = false;  // the first plan since the player's wish is made
  bool toldOfThorns_ = false;
};

// PassDoor goes through the door to which StartPath has led, once the door is within reach.
struct PassDoor : RobotAction {
  TaskStatus OnUpdate() override;
  FIELDS(PassDoor)
};

// OpenGround is the ground with neither a wall nor a solid thing on it; figures do not count.
WalkMap OpenGround(const PVPSceneMap& map);

}  // namespace game
