#include "engine/navigation/NavAgent.h"

#include "engine/animation/Stepped.h"
#include "engine/core/WayRound.h"
#include "engine/scene/TypeTable.h"

namespace engine {
namespace {

constexpr float kAtCorner = 0.2f;
constexpr float kAtEnd = 0.02f;
constexpr float kLongestSlide = 2;  // an object that is further away was moved by other code
constexpr float kPlanLife = 1;      // seconds; other agents push this one off its line

}  // namespace

bool NavAgent::SetDestination(Vec3 point) {
  destination_ = point;
  sincePlanning_ = 0;
  NavMeshPath path;
  const bool found = CalculatePath(point, path);
  corners_ = std::move(path.corners);
  if (found) plannedOnVersion_ = NavMesh::Active()->Version();
  return found;
}

void NavAgent::ResetPath() {
  corners_.clear();
  velocity_ = {};
}

bool NavAgent::CalculatePath(Vec3 to, NavMeshPath& path) {
  NavMesh* mesh = IsRunning() ? NavMesh::Active() : nullptr;
  const std::optional<NavMeshPath> found = mesh ? mesh->FindPath(NextPosition(), to) : std::nullopt;
  path = found.value_or(NavMeshPath());
  return found.has_value();
}

std::optional<NavMeshHit> NavAgent::FindClosestEdge() {
  NavMesh* mesh = NavMesh::Active();
  return mesh ? mesh->NearestEdge(NextPosition()) : std::nullopt;
}

Vec3 NavAgent::WayPast(Vec3 motion) const {
  constexpr float kStride = 0.25f;
  constexpr float kLeastSlant = 0.15f;  // an agent that is sent almost straight at a wall stops there
  NavMesh* mesh = NavMesh::Active();
  if (!mesh || !place_) return motion;
  const auto step = [mesh](Vec3 place, Vec3 way) { return mesh->Slide({place}, place + way * kStride).position; };
  const Vec3 here = place_->position, ahead = motion.Flat().Normalized();
  if (const std::optional<Vec3> round = WayRound(here, ahead, kStride, step)) return *round * motion.Length();
  // Of a whole stride more may be left than of a short step, because at a corner it leads on.
  const Vec3 left = (step(here, ahead) - here) / kStride;
  return left.Length() < kLeastSlant ? Vec3{} : left * motion.Length();
}

void NavAgent::Warp(Vec3 point) {
  ResetPath();
  NavMesh* mesh = NavMesh::Active();
  place_ = mesh ? mesh->Nearest(point) : std::nullopt;
  Owner().SetPosition(place_ ? place_->position : point);
}

void NavAgent::Advance(float seconds) {
  NavMesh* mesh = NavMesh::Active();
  if (!mesh) return;
  FollowObject(*mesh);
  if (!place_) return;
  if (HasPath() && !isStopped)
    Walk(*mesh, seconds);
  else
    velocity_ = {};
  if (updatePosition && Owner().Position() != place_->position) Owner().SetPosition(place_->position);
}

void NavAgent::FollowObject(NavMesh& mesh) {
  const Vec3 here = Owner().Position();
  if (!place_ || (here - place_->position).Flat().SqrLength() > kLongestSlide * kLongestSlide)
    place_ = mesh.Nearest(here);
  else if (updatePosition && here != place_->position)
    place_ = mesh.Slide(*place_, here);
}

void NavAgent::Walk(NavMesh& mesh, float seconds) {
  sincePlanning_ += seconds;
  if (plannedOnVersion_ != mesh.Version() || sincePlanning_ > kPlanLife) SetDestination(destination_);
  DropPassedCorners(mesh);
  if (!HasPath() || seconds <= 0) return;

  const Vec3 here = place_->position;
  const Vec3 ahead = corners_[1] - here;
  const Vec3 heading = ahead.Normalized();
  const Vec3 wanted = (heading + Sidestep(heading)).Normalized() * speed;
  velocity_ = MoveTowards(velocity_, wanted, acceleration * seconds);
  const bool arrives = velocity_.Length() * seconds >= ahead.Length();
  place_ = mesh.Slide(*place_, arrives ? corners_[1] : here + velocity_ * seconds);
  const float headway = ahead.Length() - (corners_[1] - place_->position).Length();
  if (!arrives && headway < velocity_.Length() * seconds / 4) {
    velocity_ = heading * speed;  // the sidestep has led the agent against a wall, or back along one
    place_ = mesh.Slide(*place_, here + velocity_ * seconds);
  }

  if (velocity_ != Vec3{})
    Owner().SetRotation(RotateTowards(Owner().Rotation(), Quat::LookRotation(velocity_), angularSpeed * seconds));
}

// DropPassedCorners ends the path on arrival. Otherwise it leaves the corner to walk to as the second one.
void NavAgent::DropPassedCorners(NavMesh& mesh) {
  const auto gapTo = [this](Vec3 point) { return (point - place_->position).Flat().Length(); };
  // An agent that turns too early walks into the wall that the corner belongs to.
  const auto isFreeTowards = [&](Vec3 point) {
    const Vec3 step = place_->position + (point - place_->position).Normalized() * kAtCorner;
    return (mesh.Slide(*place_, step).position - step).Flat().Length() < kAtEnd;
  };
  const auto hasPassed = [&] {
    const float gap = gapTo(corners_[1]);
    return gap < kAtEnd || (gap < kAtCorner && isFreeTowards(corners_[2]));
  };
  while (corners_.size() > 2 && hasPassed()) corners_.erase(corners_.begin());
  const bool onLastLeg = corners_.size() == 2;
  if (corners_.size() < 2 || (onLastLeg && (gapTo(corners_[1]) < kAtEnd || gapTo(destination_) <= stoppingDistance)))
    ResetPath();
}

// Sidestep leads away from agents that are too near, and round those in front. It never turns an agent back, so none is
// held up for good: in a narrow place agents squeeze past each other.
Vec3 NavAgent::Sidestep(Vec3 heading) const {
  constexpr float kRoom = 1.5f;  // as a multiple of the sum of both radii
  constexpr float kStrength = 3;
  const Vec3 right{heading.z, 0, -heading.x};
  float turn = 0;
  for (const NavAgent* other : RunningSet<NavAgent>::Members()) {
    if (other == this || !other->place_) continue;
    const Vec3 offset = other->place_->position - place_->position;
    const float room = (radius + other->radius) * kRoom;
    if (offset.SqrLength() >= room * room || Dot(offset, heading) < -radius) continue;
    turn += (1 - offset.Length() / room) * (Dot(offset, right) > 0 ? -kStrength : kStrength);
  }
  return right * std::clamp(turn, -2.f, 2.f);
}

void NavAgent::OnEnabled() {
  Stepped<NavAgent, Stage::Navigation>::Join(this);
}

void NavAgent::OnDisabled() {
  Stepped<NavAgent, Stage::Navigation>::Leave(this);
  ResetPath();
  place_.reset();
}

TYPES(NavAgent);

}  // namespace engine
