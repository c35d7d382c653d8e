// NavGrid is the ground that figures plan their ways on: a level grid around its object, walkable where no solid
// scenery stands. At most one is active.
#pragma once

#include <vector>

#include "engine/core/Math.h"
#include "engine/navigation/WalkMap.h"
#include "engine/scene/Component.h"

namespace engine {

class TypeTable;

struct NavNode {
  int graphIndex = 0;
  int index = 0;  // z * width + x
  bool walkable = false;
  Vec3 position{};
  FIELDS(NavNode, graphIndex, index, walkable, position)
};

struct NavPath {
  bool error = false;  // no way leads to the goal; the path then leads as near to it as possible
  std::vector<NavNode> nodes{};
  std::vector<Vec3> corners{};  // from the start to the goal, or to the nearest place where a figure can stand
  FIELDS(NavPath, error, nodes, corners)
};

class NavGrid : public Component {
 public:
  int width = 1;
  int depth = 1;
  float nodeSize = 1;
  float walkerRadius = 0.4f;
  float walkerHeight = 1.8f;
  float stepHeight = 0.2f;  // anything lower is walked over
  FIELDS(NavGrid, width, depth, nodeSize, walkerRadius, walkerHeight, stepHeight)

  // Where vehicles do not drive, although figures may walk there. A scan asks it for every node.
  bool (*isOffRoad)(Vec3 position) = nullptr;

  static NavGrid* Active();

  // Scan tests every node anew. The first scan happens when the grid starts, unless other code has called Scan before.
  void Scan();
  // A way that was planned when ScanCount was different may be blocked by now.
  int ScanCount() const { return scans_; }

  // IsFree tells whether nothing would be in the way of a walker at this position.
  bool IsFree(Vec3 position) const;

  // Node and Nearest clamp into the grid.
  NavNode Node(Int2 cell) const;
  NavNode Nearest(Vec3 position) const { return Node(CellOf(position)); }
  Vec3 NearestPoint(Vec3 position) const;  // the position itself, brought onto the grid

  // RequestPath answers in a later frame. The path keeps `margin` metres more than a walker needs between itself and
  // all obstacles, or as much of it as the broadest way to the goal allows. A vehicle's path never leads off the road.
  // It also keeps the margin from the road's edge, and gives it up only where the road is narrow.
  void RequestPath(Vec3 from, Vec3 to, Action<const NavPath&> done, float margin = 0, bool isVehicle = false);

  // FindRoad returns all nodes of a vehicle's way. It returns nothing if the goal, or a place within a metre of it,
  // cannot be reached.
  std::vector<Vec3> FindRoad(Vec3 from, Vec3 to) const;

  void OnEnabled() override;
  void OnStarted() override;
  void OnFrame() override;
  void OnDisabled() override;

 private:
  struct Request {
    Vec3 from{};
    Vec3 to{};
    Action<const NavPath&> done{};
    float margin = 0;
    bool isVehicle = false;
  };

  Vec3 Corner() const;
  Int2 CellOf(Vec3 position) const;
  NavPath FindPath(Vec3 from, Vec3 to, float margin, bool isVehicle) const;

  WalkMap map_;
  WalkMap roads_;  // the part of it where vehicles drive
  int scans_ = 0;
  std::vector<Request> requests_;
};

}  // namespace engine
