// How walls, things and figures are registered on the cells.
#include "game/battle/map/PVPSceneMap.h"

#include "engine/script/Conversion.h"
#include "game/battle/geometry/TSVectorExtensions.h"
#include "game/battle/geometry/ToolsUtil.h"
#include "game/core/GlobalConfig.h"
#include "game/framework/MessageIds.h"
#include "game/framework/MsgCenter.h"

namespace game {
namespace {

// The wait comes before each batch, the first included: 300 segments wait at 0, 128 and 256, so
// three times.
constexpr size_t kSegmentsPerFrame = 128;

using TriggerCall = void (IQuadTrigger::*)(TSColliderQuad&);

// TellBackwards looks at the list anew in each step, because a receiver may change it.
void TellBackwards(std::vector<Ref<IQuadTrigger>>& triggers, TriggerCall call, TSColliderQuad& collider) {
  // Dead references go first. Walking from the end, a trigger that removes itself shifts only
  // entries that have been told already. The check of the size covers a receiver that removes
  // several, and a trigger appended meanwhile is not told.
  std::erase(triggers, nullptr);
  for (size_t i = triggers.size(); i-- > 0;)
    if (i < triggers.size() && triggers[i]) (*triggers[i].*call)(collider);
}

// Walks a copy, so receivers may change the cell's own list. A trigger that covers both cells is
// left out, since the figure has not crossed its edge.
void TellThoseOnlyOn(const GridNodePVP& cell, const GridNodePVP& other, TriggerCall call, TSColliderQuad& collider) {
  for (const Ref<IQuadTrigger>& trigger : std::vector(cell.triggers))
    if (trigger && std::ranges::count(other.triggers, trigger) == 0) (*trigger.*call)(collider);
}

SCRIPTED(IMapGoods, AttachThings, (PVPSceneMap & map, Action<> complete), &map, std::move(complete));

}  // namespace

using script::overload;

PVPSceneMap::PVPSceneMap()
    : searchPool{GlobalConfig::Current().ASTAR_SearchPool_X, GlobalConfig::Current().ASTAR_SearchPool_Z} {}

// Files all walls in one go, but sends no message and attaches no goods, unlike RegistSegment.
// `allData` has to be set first, because FileSegment reads the size of a cell from it.
void PVPSceneMap::Load(AllGraphNodeData file) {
  allData = std::move(file);
  Analysis();
  for (Segment& segment : allSegment) FileSegment(segment);
}

// Has to be called before StartLoadSceneGoods runs, or the map reports its collisions ready
// without any goods.
void PVPSceneMap::SetGoods(IMapGoods* goods) {
  HOOK(&PVPSceneMap::SetGoods, this, goods);
  goods_ = goods;
}

Routine PVPSceneMap::RegistSegment() {
  HOOK_ROUTINE(&PVPSceneMap::RegistSegment, this);
  for (size_t i = 0; i < allSegment.size(); ++i) {
    if (i % kSegmentsPerFrame == 0) AWAIT(NextFrame());
    FileSegment(allSegment[i]);
  }
  // The goods follow only after the last wall has been filed.
  AWAIT(EndOfFrame());
  StartLoadSceneGoods();
}

// The rectangle between the cells of the two ends is only a first choice; each cell then tests
// whether the wall really comes near it. Ends in (2,7) and (5,3) visit 4 × 5 = 20 cells. The
// minimum and maximum are needed because a wall may run in either direction.
void PVPSceneMap::FileSegment(Segment& segment) {
  const Int2 a = GetNodeOnMap(InSpace(segment.A).ToFloat()), b = GetNodeOnMap(InSpace(segment.B).ToFloat());
  if (a == kNoCell) return;
  const FP size = NodeSize(0);
  EachCell({std::min(a.x, b.x), std::min(a.y, b.y)}, {std::max(a.x, b.x), std::max(a.y, b.y)}, 0,
           [&](GridNodePVP& cell) { cell.RegistSegment(&segment, size); });
}

// SceneMapReady goes out before the goods are attached, NodeCollisionReady after them. With goods,
// the second message depends on AttachThings calling `complete`.
void PVPSceneMap::StartLoadSceneGoods() {
  HOOK(&PVPSceneMap::StartLoadSceneGoods, this);
  MsgCenter::SendMsgEasy(PVPSceneCheck::SceneMapReady);
  if (!goods_) return CollisionReady();
  goods_->AttachThings(*this, Act<&PVPSceneMap::CollisionReady>(this));
}

void PVPSceneMap::CollisionReady() {
  HOOK(&PVPSceneMap::CollisionReady, this);
  MsgCenter::SendMsgEasy(PVPSceneCheck::NodeCollisionReady);
}

void PVPSceneMap::RegistWaypoints(const std::vector<WaypointRoute>& routes) {
  HOOK(&PVPSceneMap::RegistWaypoints, this, routes);
  for (const WaypointRoute& route : routes) {
    // The map owns the line through a pointer, so the reference and the points stay valid when
    // `lines` grows.
    const Waypoints& line = *lines.emplace_back(std::make_unique<Waypoints>(route.type, route.points));
    for (const auto& point : line.points) {
      GridNodePVP* cell = GetNodeGridOnMap(point->pos);
      if (!cell) continue;
      for (const Ref<Waypoint>& other : cell->waypoints) {
        // A trunk's point without a predecessor is tied to a loop's point in the same cell. Only
        // points that were registered earlier are found, so a loop has to come before the trunk
        // that leads to it.
        const bool leavesLoop =
            route.type == WaypointLineType::Trunk && other->line->lineType == WaypointLineType::Loop;
        if (leavesLoop && !point->prev) point->ResetLoop(other.Get());
      }
      cell->RegistWaypoint(point.get());
    }
  }
}

// For callers that need a reference: a missing cell throws instead of giving null.
GridNodePVP& PVPSceneMap::ExistingCell(Int2 node, int mapId) const {
  if (GridNodePVP* cell = GetNodeGrid(node, mapId)) return *cell;
  throw std::out_of_range(fmt::format("map {} has no cell at [{},{}]", mapId, node.x, node.y));
}

// Both corners are included, and cells outside the grid are skipped, so callers may reach over the
// edge. An unknown map visits nothing.
void PVPSceneMap::EachCell(Int2 low, Int2 high, int mapId, CellVisitor visit) const {
  if (mapId < 0 || mapId >= int(allMap.size())) return;
  for (int x = low.x; x <= high.x; ++x) {
    for (int z = low.y; z <= high.y; ++z)
      if (GridNodePVP* cell = CellAt(allMap[mapId], {x, z})) visit(*cell);
  }
}

// Covers the square that reaches `shape.Reach()` to each side of the position, widened by `margin`
// cells. It is a rough choice, and the visitor has to test each cell itself.
void PVPSceneMap::EachCellUnder(const QuadShape& shape, int margin, int mapId, CellVisitor visit) const {
  const FP reach = shape.Reach();
  const FPVec3 corner{reach, 0, reach};
  EachCell(GetNodeOnMap(shape.position - corner, mapId) - Int2{margin, margin},
           GetNodeOnMap(shape.position + corner, mapId) + Int2{margin, margin}, mapId, visit);
}

// Only solid circles have cells around them; for a trigger or another shape nothing is visited. A
// radius of 0.5 on cells of 0.5 gives a reach of 1 + 1 = 2, so a block of 5 × 5 cells.
void PVPSceneMap::EachCellAround(const GridNodePVP& cell, TSColliderQuad& collider, const GridNodePVP* butNotAround,
                                 int mapId, CellVisitor visit) const {
  const auto* circle = dynamic_cast<TSColliderQuadSphere*>(&collider);
  if (!circle || circle->isTrigger) return;
  const int reach = (circle->radius / NodeSize(mapId)).ToInt() + 1;
  // Cells that are also within reach of `butNotAround` are left alone. For a step from (10,10) to
  // (11,10) with a reach of 2, ColliderMove adds the figure only at x = 13 and removes it only at
  // x = 8.
  const auto isSpared = [&](const GridNodePVP& near) {
    return butNotAround && std::abs(near.x - butNotAround->x) <= reach && std::abs(near.y - butNotAround->y) <= reach;
  };
  EachCell(cell.Node - Int2{reach, reach}, cell.Node + Int2{reach, reach}, mapId, [&](GridNodePVP& near) {
    if (near.nodeType != 0 && !isSpared(near)) visit(near);
  });
}

// ColliderArrive tells the cells of a figure before the triggers, because an exit takes the figure off the map again.
void PVPSceneMap::ColliderArrive(GridNodePVP& cell, TSColliderQuad& collider, int mapId) {
  HOOK(overload<void(GridNodePVP&, TSColliderQuad&, int)>(&PVPSceneMap::ColliderArrive), this, cell, collider, mapId);
  EachCellAround(cell, collider, nullptr, mapId, [&](GridNodePVP& near) { near.AddCollider(collider); });
  TriggerEnter(cell, collider);
}

void PVPSceneMap::ColliderArrive(Int2 node, TSColliderQuad& collider, int mapId) {
  HOOK(overload<void(Int2, TSColliderQuad&, int)>(&PVPSceneMap::ColliderArrive), this, node, collider, mapId);
  ColliderArrive(ExistingCell(node, mapId), collider, mapId);
}

// The cells are brought up to date before the triggers are told, so a receiver finds the figure
// registered around its new cell. If both cells are the same, nothing changes and no trigger is
// told.
void PVPSceneMap::ColliderMove(GridNodePVP& from, GridNodePVP& target, TSColliderQuad& collider, int mapId) {
  HOOK(overload<void(GridNodePVP&, GridNodePVP&, TSColliderQuad&, int)>(&PVPSceneMap::ColliderMove), this, from, target,
       collider, mapId);
  EachCellAround(target, collider, &from, mapId, [&](GridNodePVP& near) { near.AddCollider(collider); });
  EachCellAround(from, collider, &target, mapId, [&](GridNodePVP& near) { near.RemoveCollider(collider); });
  TriggerExchange(from, target, collider);
}

void PVPSceneMap::ColliderMove(Int2 from, Int2 target, TSColliderQuad& collider, int mapId) {
  HOOK(overload<void(Int2, Int2, TSColliderQuad&, int)>(&PVPSceneMap::ColliderMove), this, from, target, collider,
       mapId);
  // Both cells are looked up before anything changes, so a missing one throws without leaving the
  // figure half moved.
  ColliderMove(ExistingCell(from, mapId), ExistingCell(target, mapId), collider, mapId);
}

// Reverses the order of ColliderArrive: the triggers are told while the figure is still registered
// on its cells.
void PVPSceneMap::ColliderLeave(GridNodePVP& cell, TSColliderQuad& collider, int mapId) {
  HOOK(overload<void(GridNodePVP&, TSColliderQuad&, int)>(&PVPSceneMap::ColliderLeave), this, cell, collider, mapId);
  TriggerExit(cell, collider);
  EachCellAround(cell, collider, nullptr, mapId, [&](GridNodePVP& near) { near.RemoveCollider(collider); });
}

void PVPSceneMap::ColliderLeave(Int2 node, TSColliderQuad& collider, int mapId) {
  HOOK(overload<void(Int2, TSColliderQuad&, int)>(&PVPSceneMap::ColliderLeave), this, node, collider, mapId);
  ColliderLeave(ExistingCell(node, mapId), collider, mapId);
}

void PVPSceneMap::TriggerEnter(GridNodePVP& cell, TSColliderQuad& collider) {
  HOOK(&PVPSceneMap::TriggerEnter, this, cell, collider);
  TellBackwards(cell.triggers, &IQuadTrigger::OnQuadTriggerEnter, collider);
}

// Exits are told before entries. If `from` has triggers A and B, and `target` has B and C, then A
// is left, C is entered and B hears nothing.
void PVPSceneMap::TriggerExchange(GridNodePVP& from, GridNodePVP& target, TSColliderQuad& collider) {
  HOOK(&PVPSceneMap::TriggerExchange, this, from, target, collider);
  TellThoseOnlyOn(from, target, &IQuadTrigger::OnQuadTriggerExit, collider);
  TellThoseOnlyOn(target, from, &IQuadTrigger::OnQuadTriggerEnter, collider);
}

void PVPSceneMap::TriggerExit(GridNodePVP& cell, TSColliderQuad& collider) {
  HOOK(&PVPSceneMap::TriggerExit, this, cell, collider);
  TellBackwards(cell.triggers, &IQuadTrigger::OnQuadTriggerExit, collider);
}

void PVPSceneMap::EachCoveredCell(TSColliderQuad& collider, int mapId, CellVisitor visit) const {
  collider.ColliderShape();
  const QuadShape& shape = collider.Shape();
  const auto* box = dynamic_cast<const QuadShapeBox*>(&shape);
  // The margin of one cell brings in cells whose centre lies outside the square but whose rim
  // touches the shape. A box is tested against the circle inscribed in the cell; other shapes
  // compare distances, so a reach of 1 on cells of 0.5 goes up to 1.25 from the centre.
  EachCellUnder(shape, 1, mapId, [&](GridNodePVP& cell) {
    if (cell.nodeType == 0) return;
    const FP half = NodeSize(mapId) / 2;
    if (box ? box->OrientBoundingBox.CollideWithCircle(cell.nodeTSPosition, half)
            : ToolsUtil::ContainDistance(shape.position, cell.nodeTSPosition, shape.Reach() + half))
      visit(cell);
  });
}

void PVPSceneMap::ColliderEnter(TSColliderQuad& collider, int mapId) {
  HOOK(&PVPSceneMap::ColliderEnter, this, collider, mapId);
  EachCoveredCell(collider, mapId, [&](GridNodePVP& cell) {
    if (collider.isTrigger) return cell.AddTrigger(collider);
    cell.AddCollider(collider);
    // The lock keeps SetUnlessLocked from freeing the cell when a figure leaves it. Triggers
    // return above and never block.
    cell.typeLock = true;
    cell.type = PVPGridNodeT::Obstacle;
  });
}

// Finds the cells from the collider's present shape, not from a record of ColliderEnter. The
// collider must therefore be where it was when it entered, or its old cells keep it.
void PVPSceneMap::ColliderExit(TSColliderQuad& collider, int mapId) {
  HOOK(&PVPSceneMap::ColliderExit, this, collider, mapId);
  EachCoveredCell(collider, mapId, [&](GridNodePVP& cell) {
    if (collider.isTrigger) return cell.RemoveTrigger(collider);
    cell.RemoveCollider(collider);
    // A cell with a wall keeps its lock and its type when the thing goes.
    if (!cell.segments.empty()) return;
    cell.typeLock = false;
    cell.type = PVPGridNodeT::Normal;
  });
}

TYPES(PVPSceneMap);
LIVE_FIELDS(PVPSceneMap, lines, goods_);

}  // namespace game
