// GridNodePVP is a cell of the battle map: it knows which figures stand on it, which things can be used from it, and
// which walls pass by.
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
  PreMove,  // the next step of a figure
};
ENUM(PVPGridNodeT, Obstacle, Normal, Target, PreMove)

// The steps to a cell's neighbours, in the order in which the path search looks at them.
inline constexpr Int2 kNeighbourSteps[] = {{-1, -1}, {-1, 0}, {-1, 1}, {0, -1}, {0, 1}, {1, -1}, {1, 0}, {1, 1}};

class GridNodePVP : public GridNode {
 public:
  // `type` steers monsters and robots only. It is a single flag: a figure that leaves frees the cell, even if another
  // one stays.
  PVPGridNodeT type = PVPGridNodeT::Obstacle;
  int f = 0, g = 0, h = 0;
  bool typeLock = false;  // a solid thing stands here
  GridNodePVP* parent = nullptr;
  std::vector<Ref<TSColliderQuad>> colliders;
  std::vector<Ref<IQuadTrigger>> triggers;
  Ref<ThingStatePVP> thingPortal;
  std::vector<Ref<ThingStatePVP>> thingOthers;
  std::vector<Segment*> segments;  // owned by the map
  std::vector<Ref<Waypoint>> waypoints;
  FIELDS(GridNodePVP, type, f, g, h, typeLock, parent, colliders, triggers, thingPortal, thingOthers, segments,
         waypoints)

  void SerializeNode(int graph, int x, int y, int nodeType) override;

  bool IsPassable() const { return type == PVPGridNodeT::Normal || type == PVPGridNodeT::Target; }
  // SetUnlessLocked is for figures that come and go. They must not free the cell of a solid thing.
  void SetUnlessLocked(PVPGridNodeT value) {
    if (!typeLock) type = value;
  }

  // Start to CompareTo are steps of the path search.
  void Start();
  bool MoveCheck(const CellGrid& cells) const;  // whether any neighbour is passable
  bool EndPoint(const CellGrid& cells);         // makes the cell's free neighbours targets; false without any
  void ResetEndPoint(const CellGrid& cells);
  int CompareTo(const GridNodePVP& other) const;

  void AddCollider(TSColliderQuad& collider);
  void RemoveCollider(TSColliderQuad& collider);
  void AddTrigger(TSColliderQuad& collider);
  void RemoveTrigger(TSColliderQuad& collider);
  void RegistSegment(Segment* segment, FP nodeSize);
  void RegistWaypoint(Waypoint* waypoint);
};

// CellAt returns null outside the grid.
inline GridNodePVP* CellAt(const CellGrid& cells, Int2 node) {
  if (node.x < 0 || node.y < 0 || node.x >= cells.width || node.y >= cells.depth) return nullptr;
  return static_cast<GridNodePVP*>(cells.At(node));
}

}  // namespace game
