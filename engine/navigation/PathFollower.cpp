// PathFollowers move in the navigation stage: after the frame callbacks that steer them, and before the camera that
// watches them.
#include "engine/navigation/PathFollower.h"

#include "engine/animation/Stepped.h"
#include "engine/scene/TypeTable.h"

namespace engine {
namespace {

constexpr float kRetrySeconds = 0.5f;
constexpr float kNoWaySeconds = 1.2f;  // time enough to ask twice more for a way
constexpr float kLeastTargetMove = 0.05f;

}  // namespace

// Joining puts the follower into the navigation stage, and OnDisabled takes it out again.
void PathFollower::OnEnabled() {
  Stepped<PathFollower, Stage::Navigation>::Join(this);
}

void PathFollower::OnDisabled() {
  Stepped<PathFollower, Stage::Navigation>::Leave(this);
}

void PathFollower::HeadFor(Object& newTarget) {
  target = &newTarget;
  secondsWithoutWay_ = 0;
}

// Height does not count, so a target straight above is near. The end of a path also counts as
// arrival, but only if the path leads to the target, no request is open and the target has not
// moved since the path was asked for.
WayEnd PathFollower::EndOfWay(float reach) const {
  if (!target) return WayEnd::GoesOn;
  const bool isNear = (target->Position() - Owner().Position()).Flat().Length() <= reach;
  if (isNear || (reached_ && leadsToTarget_ && !askedGrid_ && !HasTargetMoved())) return WayEnd::Arrived;
  return secondsWithoutWay_ > kNoWaySeconds ? WayEnd::NoWay : WayEnd::GoesOn;
}

void PathFollower::Advance(float seconds) {
  if (!target) {
    corners_.clear();
    goal_.reset();
    leadsToTarget_ = reached_ = false;
    secondsWithoutWay_ = 0;
    return;
  }
  Plan();
  if (canMove && !reached_ && !corners_.empty()) Walk(seconds);
  // Time adds up while the follower may move but has neither a path to the target nor a stretch
  // left to walk. Walk must run first: it marks a new path that ends where the follower stands as
  // reached, so a retry does not reset the count.
  const bool goesOn = leadsToTarget_ || (!reached_ && !corners_.empty());
  secondsWithoutWay_ = canMove && !goesOn ? secondsWithoutWay_ + seconds : 0;
}

bool PathFollower::HasTargetMoved() const {
  return !goal_ || Distance(*goal_, target->Position().Flat()) > kLeastTargetMove;
}

void PathFollower::Plan() {
  NavGrid* grid = NavGrid::Active();
  // A grid that still owes an answer is not asked again. If the target moves meanwhile,
  // HasTargetMoved notices it after the answer.
  if (!grid || askedGrid_ == grid) return;
  const bool outdated = !reached_ && plannedAtScan_ != grid->ScanCount();
  const bool retry = !leadsToTarget_ && Clock::PreciseTime() >= retryTime_;
  if (!HasTargetMoved() && !outdated && !retry) return;

  goal_ = target->Position().Flat();
  plannedAtScan_ = grid->ScanCount();
  // This is set before the request, since an answer given within the call would clear it too early
  // and leave the follower waiting.
  askedGrid_ = grid;
  grid->RequestPath(Owner().Position(), *goal_, Act<&PathFollower::TakePath>(this), margin, isVehicle);
}

void PathFollower::TakePath(const NavPath& path) {
  askedGrid_ = nullptr;
  corners_ = path.corners;
  leadsToTarget_ = !path.error;
  next_ = 0;
  reached_ = false;
  retryTime_ = Clock::PreciseTime() + kRetrySeconds;
}

void PathFollower::Walk(float seconds) {
  const Vec3 position = Owner().Position();
  const auto wayTo = [&](size_t corner) { return (corners_[corner] - position).Flat(); };
  while (next_ + 1 < corners_.size() && wayTo(next_).Length() <= nextWaypointDistance) ++next_;

  const Vec3 way = wayTo(next_);
  reached_ = next_ + 1 == corners_.size() && way.Length() <= endDistance;
  if (reached_) return;
  // The clamp keeps a long frame from carrying the object past the corner.
  Owner().SetPosition(position + ClampLength(way, speed * seconds));
  Owner().SetRotation(RotateTowards(Owner().Rotation(), Quat::LookRotation(way), turnSpeed * seconds));
}

TYPES(PathFollower);

}  // namespace engine
