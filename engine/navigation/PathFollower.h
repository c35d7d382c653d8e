// Walks its object over the active grid to a target, and plans anew when the target moves or the grid changes.
#pragma once

#include <optional>
#include <vector>

#include "engine/navigation/NavGrid.h"
#include "engine/scene/Object.h"

namespace engine {

class PathFollower : public Component {
 public:
  Ref<Object> target;
  float speed = 1.8f;
  float turnSpeed = 540;  // degrees a second
  float nextWaypointDistance = 0.5f;
  float endDistance = 0.1f;  // measured on the ground
  bool canMove = true;       // false freezes it, but it keeps its target and its path
  FIELDS(PathFollower, target, speed, turnSpeed, nextWaypointDistance, endDistance, canMove)

  // At the end of its path, which for a target inside an obstacle is the nearest place to stand.
  bool TargetReached() const { return reached_ && !askedGrid_ && target && !HasTargetMoved(); }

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
  std::optional<Vec3> goal_;  // where the target stood when the path was asked for
  Ref<NavGrid> askedGrid_;    // while the answer is due
  int plannedAtScan_ = 0;
  double retryTime_ = 0;
  bool reached_ = false;
};

}  // namespace engine
