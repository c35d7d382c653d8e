// PathFollower walks its object over the active grid to a target, and plans anew when the target moves or the grid
// changes.
#pragma once

#include <optional>
#include <vector>

#include "engine/navigation/NavGrid.h"
#include "engine/navigation/WayEnd.h"
#include "engine/scene/Object.h"

namespace engine {

class PathFollower : public Component {
 public:
  Ref<Object> target;
  float speed = 1.8f;
  float turnSpeed = 540;  // degrees a second
  float nextWaypointDistance = 0.5f;
  float endDistance = 0.1f;  // measured on the ground
  float margin = 0;          // metres by which the object is broader than a walker, on each side
  bool isVehicle = false;    // true: it keeps to the road
  bool canMove = true;       // false freezes the object, which keeps its target and its path
  FIELDS(PathFollower, target, speed, turnSpeed, nextWaypointDistance, endDistance, margin, isVehicle, canMove)

  // HeadFor also gives the grid new time to find a way. A target that only moves, as a person does, gives it none.
  void HeadFor(Object& newTarget);

  // EndOfWay takes a target within `reach` metres for reached. If no way leads to the target, the follower walks as
  // near to it as possible, and EndOfWay says NoWay once the follower has stood there for longer than a second. Without
  // a target, and for a frozen object that is not there yet, the way goes on. A follower walks through everything, so
  // nothing holds it up.
  WayEnd EndOfWay(float reach) const;
  WayEnd EndOfWay() const { return EndOfWay(endDistance); }

  void Advance(float seconds);
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  bool HasTargetMoved() const;
  void Plan();
  void TakePath(const NavPath& path);
  void Walk(float seconds);

  std::vector<Vec3> corners_;
  size_t next_ = 0;
  std::optional<Vec3> goal_;  // the target's place when the path was asked for
  Ref<NavGrid> askedGrid_;    // set until the grid has answered
  int plannedAtScan_ = 0;
  double retryTime_ = 0;
  bool leadsToTarget_ = false;  // whether the path does
  bool reached_ = false;        // the end of the path
  float secondsWithoutWay_ = 0;
};

}  // namespace engine
