// What stops a step, and where the step slides instead. Only circles heed blocked cells and walls.
#include "game/battle/geometry/TSVectorExtensions.h"
#include "game/battle/geometry/ToolsUtil.h"
#include "game/battle/map/PVPSceneMap.h"

namespace game {
namespace {

TSColliderQuadSphere* AsCircle(TSColliderQuad& collider) {
  return dynamic_cast<TSColliderQuadSphere*>(&collider);
}

TSColliderQuadBox* AsBox(TSColliderQuad& collider) {
  return dynamic_cast<TSColliderQuadBox*>(&collider);
}

// A cell off the grid counts as blocked, so a null probe can be passed straight in. The cell's
// `type` is not looked at, so a cell taken by a figure does not block here.
bool Blocks(const GridNodePVP* cell) {
  return !cell || cell->nodeType == 0;
}

FP ToRim(FP offset, const QuadShapeSphere& circle) {
  return offset > 0 ? offset + circle.Radius : offset - circle.Radius;
}

// Steer turns `correct` towards the end of the line that `sign` points to.
void Steer(FPVec3& correct, FPVec2 line, FP sign) {
  // A sign of 0 prefers neither end and leaves `correct` as it was. Otherwise old and new
  // directions are mixed: (1,0,0) steered to (0,0,1) gives about (0.7,0,0.7).
  if (sign != 0) correct = (correct + InSpace(sign > 0 ? line : -line)).Normalized();
}

bool Meet(const Segment& a, const Segment& b) {
  return a.A == b.A || a.A == b.B || a.B == b.A || a.B == b.B;
}

// WallToFollow chooses the wall that a circle at `at` slides along, or returns null.
const Segment* WallToFollow(const std::vector<Segment*>& walls, FPVec2 at) {
  // The result is dropped; the call is made for Touch, which must now be measured from where the
  // circle stands, not from where it would be after the move.
  for (Segment* wall : walls) wall->CheckCircle(at, 0);
  if (walls.size() == 1) return walls[0];
  const Segment &first = *walls[0], &second = *walls[1];
  if (!Meet(first, second)) return nullptr;
  // A wall met at its end gives way to the one met along its side. If both are met at an end, the
  // second is followed.
  if (first.Touch != 0) return &second;
  if (second.Touch != 0) return &first;
  // The product with Axis is the distance across the wall, so the nearer wall wins. A tie goes to
  // the second.
  return Abs(Dot(first.A - at, first.Axis)) < Abs(Dot(second.A - at, second.Axis)) ? &first : &second;
}

// Leaves is true if a circle that has made this move was in the box before, and is no deeper in it now. The truth may
// put a player into a box when their command comes late, and the player must get out again.
bool Leaves(const OBB& box, const QuadShapeSphere& circle, FPVec3 move) {
  // The circle passed in has already moved, so taking the move off gives its old position. With
  // radius 1, going from distance 0.6 to 0.8 is leaving and 0.6 to 0.5 is not; a circle that
  // started at 1.2 was not in the box.
  const FP before = box.Distance(OnGround(circle.position - move));
  return before < circle.Radius && box.Distance(OnGround(circle.position)) >= before;
}

// Keeps the order in which entries were first found. CehckGridCollision depends on it, because it
// reports the first hit.
template <class T>
void Gather(std::vector<T*>& found, T* entry) {
  if (std::ranges::find(found, entry) == found.end()) found.push_back(entry);
}

}  // namespace

using script::overload;

bool PVPSceneMap::IsOffMap(const TSColliderQuad& collider, int mapId) const {
  return !GetNodeGridOnMap(collider.tsTransform->position, mapId);
}

// Probes along x alone, with z left at the centre. At x 3, a move of 0.2 and radius 0.5 return the
// cell under x 3.7.
GridNodePVP* PVPSceneMap::CheckXGrid(FPVec3 position, FP x, const QuadShapeSphere& circle, int mapId) const {
  HOOK(&PVPSceneMap::CheckXGrid, this, position, x, circle, mapId);
  return GetNodeGridOnMap(position + FPVec3{ToRim(x, circle), 0, 0}, mapId);
}

GridNodePVP* PVPSceneMap::CheckZGrid(FPVec3 position, FP z, const QuadShapeSphere& circle, int mapId) const {
  HOOK(&PVPSceneMap::CheckZGrid, this, position, z, circle, mapId);
  return GetNodeGridOnMap(position + FPVec3{0, 0, ToRim(z, circle)}, mapId);
}

GridNodePVP* PVPSceneMap::CheckCrossGrid(FPVec3 position, FP x, FP z, const QuadShapeSphere& circle, int mapId) const {
  HOOK(&PVPSceneMap::CheckCrossGrid, this, position, x, z, circle, mapId);
  return GetNodeGridOnMap(position + FPVec3{ToRim(x, circle), 0, ToRim(z, circle)}, mapId);
}

bool PVPSceneMap::CheckCrossCollision(FPVec3 position, FP x, FP z, const QuadShapeSphere& circle, int mapId) const {
  HOOK(&PVPSceneMap::CheckCrossCollision, this, position, x, z, circle, mapId);
  const FP u = x + circle.Radius, v = z + circle.Radius;
  const FPVec3 corners[] = {{-u, 0, -v}, {-u, 0, v}, {u, 0, -v}, {u, 0, v}};
  return std::ranges::any_of(corners, [&](FPVec3 to) { return Blocks(GetNodeGridOnMap(position + to, mapId)); });
}

// The diagonal probe catches a blocked cell at the corner when the cells ahead on x and on z are
// both free. The position comes from the transform, so a shape already shifted by
// CehckSegmentCollision does not count the move twice.
bool PVPSceneMap::GridBlocks(const TSColliderQuadSphere& circle, FPVec3 move, int mapId) const {
  const FPVec3 at = circle.tsTransform->position;
  return Blocks(CheckXGrid(at, move.x, circle.shape, mapId)) || Blocks(CheckZGrid(at, move.z, circle.shape, mapId)) ||
         Blocks(CheckCrossGrid(at, move.x, move.z, circle.shape, mapId));
}

bool PVPSceneMap::CehckStaticCollision(TSColliderQuad& collider, FPVec3 towards, FP speed, Int2& correct,
                                       bool& needRotate, int mapId) {
  HOOK(&PVPSceneMap::CehckStaticCollision, this, collider, towards, speed, correct, needRotate, mapId);
  correct = {};
  needRotate = false;
  if (collider.isTrigger) return false;
  if (IsOffMap(collider, mapId)) return true;
  const TSColliderQuadSphere* circle = AsCircle(collider);
  const FPVec3 at = collider.tsTransform->position, move = towards * speed;
  if (!circle || !GridBlocks(*circle, move, mapId)) return false;

  const GridNodePVP* xProbe = CheckXGrid(at, move.x, circle->shape, mapId);
  const GridNodePVP* zProbe = CheckZGrid(at, move.z, circle->shape, mapId);
  // In an inner corner neither axis is open to slide along, and `correct` stays zero.
  if (Blocks(xProbe) && Blocks(zProbe)) return true;
  // The free axis is taken. If the diagonal alone blocks, the larger part of the move decides:
  // (0.1, 0.3) slides along z, and equal parts slide along x.
  const bool alongZ = Blocks(xProbe) || (!Blocks(zProbe) && Abs(move.x) < Abs(move.z));
  const int way = (alongZ ? move.z : move.x) > 0 ? 1 : -1;
  // The slide is tried at full speed, not at the share that the move had on this axis: (0.6, 0.8)
  // at speed 1 probes 1 plus the radius along z.
  if (Blocks(alongZ ? CheckZGrid(at, way * speed, circle->shape, mapId)
                    : CheckXGrid(at, way * speed, circle->shape, mapId)))
    return true;

  correct = alongZ ? Int2{0, way} : Int2{way, 0};
  // Asks whether the obstacle goes on in the slide direction: from a blocker at (4,2) with
  // `correct` (0,1), it looks at (4,3). A probe off the map has no Node to start from and counts
  // as going on.
  const GridNodePVP* beside = alongZ ? xProbe : zProbe;
  needRotate = !beside || Blocks(GetNodeGrid(beside->Node + correct, mapId));
  return true;
}

std::vector<Segment*> PVPSceneMap::CheckSegmentShape(const QuadShape& shape, int mapId) const {
  HOOK(&PVPSceneMap::CheckSegmentShape, this, shape, mapId);
  std::vector<Segment*> found;
  if (!dynamic_cast<const QuadShapeSphere*>(&shape)) return found;
  EachCellUnder(shape, 0, mapId, [&](GridNodePVP& cell) {
    // A wall may be listed in several cells, so Gather drops the repeats.
    for (size_t i = cell.segments.size(); i-- > 0;) Gather(found, cell.segments[i]);
  });
  return found;
}

// The shift by `move` stays in the collider's shape after the call, while its transform is left
// alone.
std::vector<Segment*> PVPSceneMap::CehckSegmentCollision(TSColliderQuad& collider, FPVec3 move, int mapId) {
  HOOK(&PVPSceneMap::CehckSegmentCollision, this, collider, move, mapId);
  TSColliderQuadSphere* circle = AsCircle(collider);
  if (!circle || IsOffMap(collider, mapId)) return {};
  circle->ColliderShape();
  QuadShapeSphere& shape = circle->shape;
  shape.position += move;
  std::vector<Segment*> walls = CheckSegmentShape(shape, mapId);
  std::erase_if(walls, [&](Segment* wall) { return !wall->CheckCircle(shape.position, shape.Radius); });
  return walls;
}

bool PVPSceneMap::CehckPolylineCollision(TSColliderQuad& collider, FPVec3 towards, FP speed, FPVec3& correct,
                                         int mapId) {
  HOOK(&PVPSceneMap::CehckPolylineCollision, this, collider, towards, speed, correct, mapId);
  correct = {};
  if (collider.isTrigger) return false;
  if (IsOffMap(collider, mapId)) return true;
  const FPVec3 at = collider.tsTransform->position;
  // This pass tests without a move: walls already touched push `correct` towards the side on which
  // the centre stands. So `correct` can be set even when the method returns false.
  for (const Segment* touched : CehckSegmentCollision(collider, {}))
    Steer(correct, touched->Axis, Dot(touched->Axis, OnGround(at) - touched->A));

  const std::vector<Segment*> walls = CehckSegmentCollision(collider, towards * speed);
  if (walls.empty()) return false;
  // Three walls or more leave no way out, and even the push from the first pass is dropped.
  if (walls.size() > 2) {
    correct = {};
  } else if (const Segment* wall = WallToFollow(walls, OnGround(at)); wall && wall->Touch == 0) {
    // Normal serves as the direction along the wall, taken the way that `towards` leans. Head-on
    // the sign is 0, and the push from the first pass remains.
    Steer(correct, wall->Normal, Dot(wall->Normal, OnGround(towards)));
  } else if (wall) {
    // At an end of the wall the circle goes round it, by mixing the wanted way with the way out
    // from the end point: (1,0,0) and (0,0,1) give about (0.7,0,0.7).
    const FPVec3 fromCorner = (at - InSpace(wall->Touch < 0 ? wall->A : wall->B)).Normalized();
    correct = (correct + (towards + fromCorner).Normalized()).Normalized();
  }
  return true;
}

std::vector<TSColliderQuad*> PVPSceneMap::CheckQuadShape(const QuadShape& shape, int mapId) {
  HOOK(&PVPSceneMap::CheckQuadShape, this, shape, mapId);
  std::vector<TSColliderQuad*> found;
  EachCellUnder(shape, 0, mapId, [&](GridNodePVP& cell) {
    // This must come before the loop, which hands out bare pointers: entries whose collider or
    // transform is gone are dropped from the cell.
    std::erase_if(cell.colliders, [](const Ref<TSColliderQuad>& it) { return !it || !it->tsTransform; });
    for (size_t i = cell.colliders.size(); i-- > 0;) Gather(found, cell.colliders[i].Get());
  });
  return found;
}

bool PVPSceneMap::ShapeSphereCollideOther(const QuadShapeSphere& circle, TSColliderQuad& other, FPVec3 move, bool away,
                                          const ExceptTSQuad& except, FPVec3& normal) {
  HOOK(&PVPSceneMap::ShapeSphereCollideOther, this, circle, other, move, away, except, normal);
  normal = {};
  if (const TSColliderQuadSphere* round = AsCircle(other)) {
    if (!ToolsUtil::ContainDistance(circle.position, round->shape.position, circle.Radius + round->shape.Radius))
      return false;
    normal = ToolsUtil::GetRelative(circle.position, round->shape.position);
    // Circles that overlap may part. `normal` points to the other circle, so with that circle at
    // +x, a move of (-1,0,0) gives a negative product and goes free, unless `away` is set.
    if (!away && Dot(move, normal) < 0) return false;
  } else {
    OBB& sides = AsBox(other)->shape.OrientBoundingBox;
    if (!sides.CollideWithCircle(circle.position, circle.Radius, normal)) return false;
    // Without a move there is no such leave, so a plain overlap test still reports the box.
    if (!away && move != FPVec3{} && Leaves(sides, circle, move)) return false;
  }
  return !except || !except(&other);
}

// Gives no normal, so CehckDynamicCollision stops a moving box without a direction to slide in.
bool PVPSceneMap::ShapeBoxCollideOther(const QuadShapeBox& box, TSColliderQuad& other, const ExceptTSQuad& except) {
  HOOK(&PVPSceneMap::ShapeBoxCollideOther, this, box, other, except);
  const TSColliderQuadSphere* round = AsCircle(other);
  const bool touches = round ? box.OrientBoundingBox.CollideWithCircle(round->shape.position, round->shape.Radius)
                             : box.OrientBoundingBox.CollideWithOBB(AsBox(other)->shape.OrientBoundingBox);
  return touches && (!except || !except(&other));
}

TSColliderQuad* PVPSceneMap::CehckGridCollision(TSColliderQuad& collider, FPVec3 move, FPVec3& normal, bool away,
                                                const ExceptTSQuad& except) {
  HOOK(overload<TSColliderQuad*(TSColliderQuad&, FPVec3, FPVec3&, bool, const ExceptTSQuad&)>(
           &PVPSceneMap::CehckGridCollision),
       this, collider, move, normal, away, except);
  normal = {};
  if (collider.isTrigger) return nullptr;
  collider.ColliderShape();
  TSColliderQuadBox* box = AsBox(collider);
  if (box)
    box->MoveShape(move);
  else
    collider.Shape().position += move;

  // The first hit in the order of the cells is returned, which need not be the nearest.
  for (TSColliderQuad* other : CheckQuadShape(collider.Shape())) {
    if (other == &collider || other->isTrigger) continue;
    other->ColliderShape();
    if (box ? ShapeBoxCollideOther(box->shape, *other, except)
            : ShapeSphereCollideOther(AsCircle(collider)->shape, *other, move, away, except, normal))
      return other;
  }
  return nullptr;
}

TSColliderQuad* PVPSceneMap::CehckGridCollision(TSColliderQuad& collider, FPVec3 move, bool away,
                                                const ExceptTSQuad& except) {
  HOOK(overload<TSColliderQuad*(TSColliderQuad&, FPVec3, bool, const ExceptTSQuad&)>(&PVPSceneMap::CehckGridCollision),
       this, collider, move, away, except);
  FPVec3 normal;
  return CehckGridCollision(collider, move, normal, away, except);
}

bool PVPSceneMap::CehckDynamicCollision(TSColliderQuad& collider, FPVec3 towards, FP speed, FPVec3& correct,
                                        int mapId) {
  HOOK(&PVPSceneMap::CehckDynamicCollision, this, collider, towards, speed, correct, mapId);
  correct = {};
  if (collider.isTrigger) return false;
  if (IsOffMap(collider, mapId)) return true;
  const FPVec3 at = collider.tsTransform->position, move = towards * speed;
  FPVec3 normal;
  TSColliderQuad* other = CehckGridCollision(collider, move, normal, false);
  if (!other) return false;
  if (normal == FPVec3{}) return true;

  if (TSColliderQuadBox* box = AsBox(*other)) {
    OBB& sides = box->shape.OrientBoundingBox;
    // The touch is measured again from where the collider stands, because the test above used the
    // moved shape.
    normal = InSpace(sides.ResetTouch(OnGround(at)));
    if (sides.Touch == 1) correct = (towards + normal.Normalized()).Normalized();
    if (correct != FPVec3{}) return true;
  } else {
    normal = ToolsUtil::GetRelative(at, other->Shape().position);
  }
  // With normal (0,0,1), turnedRight is (1,0,0), and a move of (0.3,0,0.9) slides that way. Dead
  // ahead the product is 0, and the slide goes to the left.
  const FPVec3 turnedRight{normal.z, 0, -normal.x};
  correct = (Dot(turnedRight, move) > 0 ? turnedRight : -turnedRight).Normalized();
  return true;
}

bool PVPSceneMap::CehckCollision_Sta_Pol(TSColliderQuad& collider, FPVec3 move, const CollideTSQuad& collide,
                                         int mapId) {
  HOOK(&PVPSceneMap::CehckCollision_Sta_Pol, this, collider, move, collide, mapId);
  if (collider.isTrigger) return false;
  if (IsOffMap(collider, mapId)) return true;
  const TSColliderQuadSphere* circle = AsCircle(collider);
  return circle && (!CehckSegmentCollision(collider, move).empty() || GridBlocks(*circle, move, mapId));
}

bool PVPSceneMap::CehckCollision_Sta_Pol_Dyn(TSColliderQuad& collider, FPVec3 move, const CollideTSQuad& collide,
                                             int mapId) {
  HOOK(&PVPSceneMap::CehckCollision_Sta_Pol_Dyn, this, collider, move, collide, mapId);
  // Off the map no figure is looked for, and CehckCollision_Sta_Pol gives the answer. `collide`
  // hears of a figure, not of a wall or a blocked cell.
  TSColliderQuad* other = IsOffMap(collider, mapId) ? nullptr : CehckGridCollision(collider, move, false);
  if (!other) return CehckCollision_Sta_Pol(collider, move, collide, mapId);
  if (collide) collide(other);
  return true;
}

bool PVPSceneMap::TSQuadMove(TSColliderQuad& collider, FPVec3 move, TSColliderQuad*& other, const ExceptTSQuad& except,
                             int mapId) {
  HOOK(&PVPSceneMap::TSQuadMove, this, collider, move, other, except, mapId);
  // `away` is set, so even a step that leads out of an overlap is refused. When the method returns
  // false, a null `other` means a wall or a blocked cell.
  other = CehckGridCollision(collider, move, true, except);
  if (other) return false;
  const TSColliderQuadSphere* circle = AsCircle(collider);
  // A box or a trigger gets true at this point, with its transform unchanged.
  if (!circle || circle->isTrigger) return true;
  if (!CehckSegmentCollision(collider, move).empty() || GridBlocks(*circle, move, mapId)) return false;
  collider.tsTransform->position += move;
  return true;
}

}  // namespace game
