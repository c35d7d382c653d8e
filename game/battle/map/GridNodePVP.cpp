/*
 * Keeps a cell's registers of colliders, triggers, things, walls and waypoints, and carries the
 * marks of the path search. Registration goes through AddOnce, so repeating it leaves no second
 * entry, and null is never stored. The search works on `type`: EndPoint turns free neighbours of
 * the end into targets, and ResetEndPoint has to turn them back afterwards, or they stay targets
 * for the next search.
 */
#include "game/battle/map/GridNodePVP.h"

namespace game {
namespace {

template <class List, class T>
void AddOnce(List& list, T* entry) {
  if (entry && std::find(list.begin(), list.end(), entry) == list.end()) list.push_back(entry);
}

// Changes only neighbours that are exactly of type `from`, so obstacles and PreMove cells keep
// their type. Neighbours outside the grid are skipped.
bool RetypeNeighbours(const CellGrid& cells, Int2 node, PVPGridNodeT from, PVPGridNodeT to) {
  bool any = false;
  for (const Int2 step : kNeighbourSteps) {
    GridNodePVP* neighbour = CellAt(cells, node + step);
    if (!neighbour || neighbour->type != from) continue;
    neighbour->type = to;
    any = true;
  }
  return any;
}

// These kinds go into `thingOthers`. A portal is not among them, because AddTrigger keeps it in
// `thingPortal`.
bool OffersAnAction(GoodsType kind) {
  using enum GoodsType;
  constexpr GoodsType kKinds[] = {ThingPharos,     ThingArms,     ThingEquip, ThingPick,     ThingSearch,
                                  ThingSearchList, ThingDeadDrop, ThingThorn, ThingPickDrop, PVPShop};
  return std::ranges::find(kKinds, kind) != std::end(kKinds);
}

}  // namespace

void GridNodePVP::SerializeNode(int graph, int x, int y, int nodeType) {
  HOOK_OVER(&GridNodePVP::SerializeNode, GridNode::SerializeNode, this, graph, x, y, nodeType);
  GridNode::SerializeNode(graph, x, y, nodeType);
  // Any other cell keeps the type it had, which is Obstacle by default.
  if (nodeType == kUsable) type = PVPGridNodeT::Normal;
}

// Clears the costs and the parent that an earlier search left in the cell. The type stays, because
// it also tells where figures and things stand.
void GridNodePVP::Start() {
  HOOK(&GridNodePVP::Start, this);
  f = g = h = 0;
  parent = nullptr;
}

bool GridNodePVP::MoveCheck(const CellGrid& cells) const {
  HOOK(&GridNodePVP::MoveCheck, this, cells);
  return std::ranges::any_of(kNeighbourSteps, [&](Int2 step) {
    const GridNodePVP* neighbour = CellAt(cells, Node + step);
    return neighbour && neighbour->IsPassable();
  });
}

bool GridNodePVP::EndPoint(const CellGrid& cells) {
  HOOK(&GridNodePVP::EndPoint, this, cells);
  return RetypeNeighbours(cells, Node, PVPGridNodeT::Normal, PVPGridNodeT::Target);
}

void GridNodePVP::ResetEndPoint(const CellGrid& cells) {
  HOOK(&GridNodePVP::ResetEndPoint, this, cells);
  RetypeNeighbours(cells, Node, PVPGridNodeT::Target, PVPGridNodeT::Normal);
}

// Orders by `f` alone: 10 against 14 gives 0 - 1 = -1, and equal values give 0. Comparing instead
// of subtracting the two values cannot overflow.
int GridNodePVP::CompareTo(const GridNodePVP& other) const {
  HOOK(&GridNodePVP::CompareTo, this, other);
  return (f > other.f) - (f < other.f);
}

void GridNodePVP::AddCollider(TSColliderQuad& collider) {
  HOOK(&GridNodePVP::AddCollider, this, collider);
  AddOnce(colliders, &collider);
}

void GridNodePVP::RemoveCollider(TSColliderQuad& collider) {
  HOOK(&GridNodePVP::RemoveCollider, this, collider);
  std::erase(colliders, &collider);
}

void GridNodePVP::AddTrigger(TSColliderQuad& collider) {
  HOOK(&GridNodePVP::AddTrigger, this, collider);
  AddOnce(triggers, collider.OwnerAs<IQuadTrigger>());
  ThingStatePVP* thing = collider.OwnerAs<ThingStatePVP>();
  // An owner that is a trigger but not a thing is still told of figures through `triggers`; the
  // rest concerns things only.
  if (!thing) return;
  if (OffersAnAction(thing->goods.type)) AddOnce(thingOthers, thing);
  if (thing->goods.type == GoodsType::ThingPortal) thingPortal = thing;
  thing->AssociateNode(*this);
}

void GridNodePVP::RemoveTrigger(TSColliderQuad& collider) {
  HOOK(&GridNodePVP::RemoveTrigger, this, collider);
  std::erase(triggers, collider.OwnerAs<IQuadTrigger>());
  ThingStatePVP* thing = collider.OwnerAs<ThingStatePVP>();
  if (!thing) return;
  std::erase(thingOthers, thing);
  if (thing->goods.type == GoodsType::ThingPortal) thingPortal = nullptr;
  thing->DisassociateNode(*this);
}

// From the centre of a square cell to its corner it is about 0.707 of the side, so a circle of
// 0.71 sides covers the whole cell. A wall that only cuts a corner is therefore filed too. Cells
// that are not usable take no walls.
void GridNodePVP::RegistSegment(Segment* segment, FP nodeSize) {
  HOOK(&GridNodePVP::RegistSegment, this, segment, nodeSize);
  constexpr FP kToCorner = FP::FromFloat(0.71);
  if (segment && nodeType == kUsable && segment->CheckCircle(nodeTSPosition, kToCorner * nodeSize))
    AddOnce(segments, segment);
}

void GridNodePVP::RegistWaypoint(Waypoint* waypoint) {
  HOOK(&GridNodePVP::RegistWaypoint, this, waypoint);
  AddOnce(waypoints, waypoint);
}

TYPES(GridNodePVP, PVPGridNodeT);

}  // namespace game
