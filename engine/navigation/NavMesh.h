// NavMesh is the level ground that agents walk on: rectangles of floor, less the obstacles, less a margin along every
// edge. It is cut into polygons when it is first used, and again after an obstacle has come or gone.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/scene/Object.h"

namespace engine {

struct NavMeshPath {
  std::vector<Vec3> corners{};  // from the start to the end
  bool complete = false;        // otherwise the path ends as near to the goal as an agent can get
  FIELDS(NavMeshPath, corners, complete)
};

struct NavMeshHit {
  Vec3 position{};
  float distance = 0;
  FIELDS(NavMeshHit, position, distance)
};

class NavMesh : public Component {
 public:
  std::vector<Rect> floors;  // in the world's x and z, at this object's height; call MarkChanged after writing them
  float cellSize = 0.2f;
  float agentRadius = 0.4f;
  FIELDS(NavMesh, floors, cellSize, agentRadius)

  // A Place is a point with its polygon, which spares the search for the polygon while the mesh stays as it is.
  struct Place {
    Vec3 position{};
    uint32_t polygon = 0;
    int version = -1;
  };

  NavMesh();
  ~NavMesh() override;

  static NavMesh* Active();  // the last mesh to be enabled, or null

  void MarkChanged();
  int Version() const { return version_; }

  // Nearest, FindPath and NearestEdge find nothing if a point is more than a few metres off the mesh.
  std::optional<Place> Nearest(Vec3 point);
  std::optional<NavMeshPath> FindPath(Vec3 from, Vec3 to);
  std::optional<NavMeshHit> NearestEdge(Vec3 point);

  // Slide makes a short move that slides along the edges instead of leaving the mesh.
  Place Slide(const Place& from, Vec3 to);

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  struct Library;

  Library& Built();

  std::unique_ptr<Library> library_;
  int version_ = 0;
};

// A NavObstacle is a box that is cut out of the mesh at the place where it is enabled. After moving it, switch it off
// and on.
class NavObstacle : public Component {
 public:
  Vec3 center;
  Vec3 size = Vec3::One();
  FIELDS(NavObstacle, center, size)

  void OnEnabled() override;
  void OnDisabled() override;
};

}  // namespace engine
