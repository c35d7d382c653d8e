// NavAgent walks over the active navigation mesh to a destination, and keeps clear of other agents on the way. It has a
// position of its own. With `updatePosition` it puts its object there, and if other code moves the object, the agent
// keeps it on the mesh. Without `updatePosition`, the code that owns the object reads NextPosition and moves it.
#pragma once

#include "engine/navigation/NavMesh.h"

namespace engine {

class NavAgent : public Component {
 public:
  float speed = 3.5f;
  float acceleration = 40;
  float angularSpeed = 720;    // degrees a second; the agent turns its object the way it walks
  float stoppingDistance = 0;  // from the destination, measured on the ground
  float radius = 0.4f;         // towards other agents
  bool isStopped = false;      // a stopped agent keeps its path
  bool updatePosition = true;
  FIELDS(NavAgent, speed, acceleration, angularSpeed, stoppingDistance, radius, isStopped, updatePosition)

  // SetDestination returns false, and there is no path, if the agent is switched off or the point lies far from the
  // mesh.
  bool SetDestination(Vec3 point);
  Vec3 Destination() const { return destination_; }
  void ResetPath();
  bool HasPath() const { return !corners_.empty(); }
  const std::vector<Vec3>& Corners() const { return corners_; }  // the last one passed, then those ahead

  // CalculatePath and FindClosestEdge start from the agent's position and change nothing.
  bool CalculatePath(Vec3 to, NavMeshPath& path);
  std::optional<NavMeshHit> FindClosestEdge();

  // WayPast is for code that moves the object by hand and finds it held up. It returns the motion past something small,
  // or else what the edge of the mesh leaves of it, which is none if it leads almost straight there.
  Vec3 WayPast(Vec3 motion) const;

  void Warp(Vec3 point);  // puts the agent and its object at the nearest place on the mesh
  Vec3 NextPosition() const { return place_ ? place_->position : Owner().Position(); }

  void Advance(float seconds);
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void FollowObject(NavMesh& mesh);
  void Walk(NavMesh& mesh, float seconds);
  void DropPassedCorners(NavMesh& mesh);
  Vec3 Sidestep(Vec3 heading) const;

  std::optional<NavMesh::Place> place_;  // none until its first step
  std::vector<Vec3> corners_;
  Vec3 destination_;
  Vec3 velocity_;
  int plannedOnVersion_ = 0;
  float sincePlanning_ = 0;
};

}  // namespace engine
