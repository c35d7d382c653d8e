// The actions that move a player. A robot walks over the grid; the local player is steered straight, and the
// prediction slides them along what is in the way.
#pragma once

#include "engine/navigation/WalkMap.h"
#include "game/battle/robots/RobotTask.h"

namespace game {

// To a blackboard's target, at a sprint if that says `fastMove`. Fails where there is no path.
class MoveToTarget : public RobotAction {
 public:
  void OnAwake() override;
  TaskStatus OnUpdate() override;

  ActionType type{};  // Null: on to the last target
  FIELDS(MoveToTarget, type)

 private:
  FP normalSpeedFactor, ghostSpeedFactor, speedFactor;
  FPVec3 target;
};

// To the thing that SearchThing has found, and begins to take or search it.
class ApproachThing : public RobotAction {
 public:
  void OnStart() override;
  TaskStatus OnUpdate() override;

  // Chooses a free cell from which the thing can be reached, on the robot's side of it if possible.
  void CheckSearchGrid();
  FIELDS(ApproachThing)

 private:
  void TryAnotherCell();

  std::vector<GridNodePVP*> checkedGrids;
  GridNodePVP* searchGrid = nullptr;
};

// What a way may lead through: thorns wither by themselves, boxes must be broken.
enum class WayThrough { Open, Thorns, Breakables };
ENUM(WayThrough, Open, Thorns, Breakables)

// Plans the way to the nearest exit that can be reached, or out of a room to its nearest door. It counts in floats: for
// the local player's tree only.
class StartPath : public RobotAction {
 public:
  void OnAwake() override;
  void OnStart() override;
  TaskStatus OnUpdate() override;

  // The corners of a way, up to what still bars it; none if there is none.
  std::vector<Vec3> SearchPath(Vec3 start, Vec3 end, WayThrough through) const;
  FIELDS(StartPath)

 private:
  void PlanToADoor();
  void StepAside();
  void TellOfThorns();
  std::vector<Int2> CellsOfOthers() const;
  WalkMap WithoutTaken(WalkMap ground) const;
  std::vector<Int2> FindWay(const WalkMap& ground, Int2 from, Int2 to) const;

  Vec3 pos;
  std::vector<Vec3> path;
  std::vector<Int2> taken_;  // by others who stand near
  bool toldOfThorns_ = false;
};

// Through the door to which StartPath has led, once it is within reach.
struct PassDoor : RobotAction {
  TaskStatus OnUpdate() override;
  FIELDS(PassDoor)
};

// Where neither a wall nor a solid thing stands; figures do not count.
WalkMap OpenGround(const PVPSceneMap& map);

}  // namespace game
