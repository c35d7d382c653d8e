// A cell of the battle map: who stands on it, what can be used from it, and which walls pass by.
#pragma once

#include "game/battle/geometry/TSColliderQuad.h"
#include "game/battle/goods/ThingState.h"
#include "game/maps/grid/SceneMap.h"
#include "game/maps/waypoints/Waypoints.h"

namespace game {

enum class PVPGridNodeT {
  Obstacle,
  Normal,
  Target,   // beside the end of the path search that is running
  PreMove,  // somebody's next step
};
ENUM(PVPGridNodeT, Obstacle, Normal, Target, PreMove)

// In the order in which the path search looks at them.
inline constexpr Int2 kNeighbourSteps[] = {{-1, -1}, {-1, 0}, {-1, 1}, {0, -1}, {0, 1}, {1, -1}, {1, 0}, {1, 1}};

class GridNodePVP : public GridNode {
 public:
  // Steers monsters and robots only. It is one flag: whoever leaves frees the cell, even if another stays.
  PVPGridNodeT type = PVPGridNodeT::Obstacle;
  int f = 0, g = 0, h = 0;
  bool typeLock = false;  // a solid thing stands here
  GridNodePVP* parent = nullptr;
  std::vector<Ref<TSColliderQuad>> colliders;
  std::vector<Ref<IQuadTrigger>> triggers;
  Ref<ThingStatePVP> thingPortal;
  std::vector<Ref<ThingStatePVP>> thingOthers;
  std::vector<Segment*> segments;  // the map's
  std::vector<Ref<Waypoint>> waypoints;
  FIELDS(GridNodePVP, type, f, g, h, typeLock, parent, colliders, triggers, thingPortal, thingOthers, segments,
         waypoints)

  void SerializeNode(int graph, int x, int y, int nodeType) override;

  bool IsPassable() const { return type == PVPGridNodeT::Normal || type == PVPGridNodeT::Target; }
  // For figures that come and go.
  void SetUnlessLocked(PVPGridNodeT value) {
    if (!typeLock) type = value;
  }

  // The path search's steps.
  void Start();
  bool MoveCheck(const CellGrid& cells) const;  // whether any neighbour is passable
  bool EndPoint(const CellGrid& cells);         // makes its free neighbours targets; false without any
  void ResetEndPoint(const CellGrid& cells);
  int CompareTo(const GridNodePVP& other) const;

  void AddCollider(TSColliderQuad& collider);
  void RemoveCollider(TSColliderQuad& collider);
  void AddTrigger(TSColliderQuad& collider);
  void RemoveTrigger(TSColliderQuad& collider);
  void RegistSegment(Segment* segment, FP nodeSize);
  void RegistWaypoint(Waypoint* waypoint);
};

// Null outside the grid.
inline GridNodePVP* CellAt(const CellGrid& cells, Int2 node) {
  if (node.x < 0 || node.y < 0 || node.x >= cells.width || node.y >= cells.depth) return nullptr;
  return static_cast<GridNodePVP*>(cells.At(node));
}

}  // namespace game
