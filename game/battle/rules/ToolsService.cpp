#include "game/battle/rules/ToolsService.h"

#include "engine/core/WayRound.h"
#include "game/battle/geometry/TSVectorExtensions.h"
#include "game/battle/geometry/ToolsUtil.h"
#include "game/battle/map/PVPSceneMap.h"
#include "game/battle/world/BattleWorld.h"

namespace game {
namespace {

// A player who walks almost straight at a wall stops, instead of sliding along it.
constexpr FP kLeastSlant = FP::FromFloat(0.05);
// A step that leads further back than this is refused: the next step would lead to the same place again, and the figure
// would tremble in the corner.
constexpr FP kFurthestBack = FP::FromFloat(-0.5);

// Elsewhere moves a body to another place for as long as it lives. Afterwards the body is exactly as it was, because it
// belongs to the truth.
class Elsewhere {
 public:
  Elsewhere(TSColliderQuad& body, FPVec3 position, FPVec3 forward)
      : pose_(*body.tsTransform),
        shape_(body.Shape()),
        truth_(pose_.position, pose_.rotation, shape_.position, shape_.rotation) {
    pose_.position = position;
    pose_.Forward(forward);
  }
  Elsewhere(const Elsewhere&) = delete;
  ~Elsewhere() { std::tie(pose_.position, pose_.rotation, shape_.position, shape_.rotation) = truth_; }

 private:
  TSTransformQuad& pose_;
  QuadShape& shape_;
  std::tuple<FPVec3, FPQuat, FPVec3, FPQuat> truth_;
};

void SetKeysAlong(Int2 axis, InputCmd& cmd) {
  cmd.Set(CmdKey::Up, axis.y == 1);
  cmd.Set(CmdKey::Down, axis.y == -1);
  cmd.Set(CmdKey::Left, axis.x == -1);
  cmd.Set(CmdKey::Right, axis.x == 1);
}

// SlideStep lets a step slide along blocked cells, then along walls, then along other bodies. It returns no direction
// if the player must stand.
std::optional<FPVec3> SlideStep(PVPSceneMap& map, TSColliderQuad& body, FP step, InputCmd& cmd) {
  FPVec3 direction = cmd.Direction();
  Int2 freeAxis;
  if (bool needRotate = false; map.CehckStaticCollision(body, direction, step, freeAxis, needRotate)) {
    if (direction.x * freeAxis.x + direction.z * freeAxis.y < kLeastSlant) return std::nullopt;
    SetKeysAlong(freeAxis, cmd);
    direction = cmd.Direction();
  }
  // A body that is stuck in something may take any way out.
  if (map.CehckCollision_Sta_Pol(body, {})) return direction;

  FPVec3 slide;
  if (map.CehckPolylineCollision(body, direction, step, slide)) {
    if (slide == FPVec3() || map.CehckCollision_Sta_Pol(body, slide * step)) return std::nullopt;
    cmd.ClearKeyBoardInput();
    direction = slide;
  }
  if (map.CehckDynamicCollision(body, direction, step, slide)) {
    if (map.CehckCollision_Sta_Pol_Dyn(body, slide * step)) return std::nullopt;
    cmd.ClearKeyBoardInput();
    direction = slide;
  }
  return direction;
}

// StepOn also tries the two axes of a slanting step. Where a wall bends or a thing stands against it, the slanting step
// finds nothing to slide along, or is sent back to a place from which the next one leads here again; but one of the
// axes may be free.
std::optional<FPVec3> StepOn(PVPSceneMap& map, TSColliderQuad& body, FP step, InputCmd& cmd) {
  const FPVec3 wanted = cmd.Direction();
  const auto tryIt = [&](InputCmd tried) -> std::optional<FPVec3> {
    const std::optional<FPVec3> direction = SlideStep(map, body, step, tried);
    if (!direction || Dot(*direction, wanted) <= 0) return std::nullopt;
    cmd = tried;
    return direction;
  };
  if (const auto direction = tryIt(cmd)) return direction;

  const Int2 alongX{wanted.x > 0 ? 1 : -1, 0}, alongZ{0, wanted.z > 0 ? 1 : -1};
  const bool xFirst = Abs(wanted.x) >= Abs(wanted.z);
  for (const Int2 axis : {xFirst ? alongX : alongZ, xFirst ? alongZ : alongX}) {
    if (Abs(axis.x ? wanted.x : wanted.z) < kLeastSlant) continue;
    InputCmd tried = cmd;
    SetKeysAlong(axis, tried);
    if (const auto direction = tryIt(tried)) return direction;
  }
  const std::optional<FPVec3> round = SlideStep(map, body, step, cmd);
  return round && Dot(*round, wanted) > kFurthestBack ? round : std::nullopt;
}

}  // namespace

FPVec3 ToolsService::Transform(FPVec3 position, FP speed, const InputCmd& cmd) {
  HOOK_AS("ToolsUtil.Transform", script::overload<FPVec3(FPVec3, FP, const InputCmd&)>(&ToolsService::Transform),
          position, speed, cmd);
  return position + ToolsUtil::DirectOffset(cmd.Direction(), speed);
}

FPVec3 ToolsService::Transform(FPVec3 position, FP speed, FP speedFactor, FP weightFactor, const InputCmd& cmd) {
  HOOK_AS("ToolsUtil.Transform",
          script::overload<FPVec3(FPVec3, FP, FP, FP, const InputCmd&)>(&ToolsService::Transform), position, speed,
          speedFactor, weightFactor, cmd);
  return Transform(position, ToolsUtil::SetPlayerMoveSpeed(speed, speedFactor, weightFactor), cmd);
}

FPVec3 ToolsService::Rotate(const InputCmd& cmd) {
  HOOK_AS("ToolsUtil.Rotate", &ToolsService::Rotate, cmd);
  return cmd.JoyStickRight();
}

void ToolsService::TransformPrediction(FPVec3 virtualPos, FPVec3 virtualRot, TSColliderQuad& collider, FP speed,
                                       FP speedFactor, FP weightFactor, InputCmd& cmd) {
  HOOK(&ToolsService::TransformPrediction, this, virtualPos, virtualRot, collider, speed, speedFactor, weightFactor,
       cmd);
  if (!cmd.HasDirection()) return;
  cmd.Set(CmdKey::Move);
  cmd.Set(CmdKey::Look);
  cmd.SetJoyStickRight(cmd.Direction());
  const Elsewhere body(collider, virtualPos, virtualRot);
  const FP step = ToolsUtil::StepOffset(ToolsUtil::SetPlayerMoveSpeed(speed, speedFactor, weightFactor));
  const std::optional<FPVec3> direction = StepOn(*BattleWorld::Current().map, collider, step, cmd);
  direction ? cmd.SetJoyStickLeft(*direction) : cmd.ClearDirection();
}

void ToolsService::PassBy(FPVec3 virtualPos, FPVec3 virtualRot, TSColliderQuad& collider, FP speed, FP speedFactor,
                          FP weightFactor, InputCmd& cmd) {
  HOOK(&ToolsService::PassBy, this, virtualPos, virtualRot, collider, speed, speedFactor, weightFactor, cmd);
  const Elsewhere body(collider, virtualPos, virtualRot);
  const FP stride = ToolsUtil::StepOffset(ToolsUtil::SetPlayerMoveSpeed(speed, speedFactor, weightFactor));
  const auto step = [&](FPVec3 place, FPVec3 way) {
    collider.tsTransform->position = place;
    InputCmd tried;
    tried.SetJoyStickLeft(way);
    const auto direction = SlideStep(*BattleWorld::Current().map, collider, stride, tried);
    return direction ? place + *direction * stride : place;
  };
  const FPVec3 ahead = cmd.Direction().Normalized();
  const std::optional<FPVec3> side = WayRound(virtualPos, ahead, stride, step);
  cmd.ClearDirection();
  if (!side) return;
  cmd.Set(CmdKey::Move);
  cmd.Set(CmdKey::Look);
  cmd.SetJoyStickLeft(*side);
  cmd.SetJoyStickRight(ahead);
}

void ToolsService::SqueezePast(FPVec3 virtualPos, FPVec3 virtualRot, TSColliderQuad& collider, FP speed, FP speedFactor,
                               FP weightFactor, InputCmd& cmd) {
  HOOK(&ToolsService::SqueezePast, this, virtualPos, virtualRot, collider, speed, speedFactor, weightFactor, cmd);
  const Elsewhere body(collider, virtualPos, virtualRot);
  PVPSceneMap& map = *BattleWorld::Current().map;
  const FP step = ToolsUtil::StepOffset(ToolsUtil::SetPlayerMoveSpeed(speed, speedFactor, weightFactor));
  const auto isFigure = [](TSColliderQuad* other) { return dynamic_cast<TSColliderQuadSphere*>(other) != nullptr; };
  const FPVec3 wanted = cmd.Direction();
  cmd.ClearDirection();
  cmd.Set(CmdKey::Look);
  cmd.SetJoyStickRight(wanted);
  for (const FPVec3 way : {wanted, FPVec3{wanted.x, 0, 0}, FPVec3{0, 0, wanted.z}}) {
    const FPVec3 move = way.Normalized() * step;
    if (move == FPVec3{} || map.CehckCollision_Sta_Pol(collider, move)) continue;
    if (map.CehckGridCollision(collider, move, false, isFigure)) continue;
    cmd.Set(CmdKey::Move);
    return cmd.SetJoyStickLeft(way.Normalized());
  }
}

void ToolsService::TransformReconciliation(FPVec3 truthPos, FP speed, FP speedFactor, FP weightFactor, InputCmd& cmd) {
  HOOK(&ToolsService::TransformReconciliation, this, truthPos, speed, speedFactor, weightFactor, cmd);
  if (!cmd.Has(CmdKey::Move)) return;
  const FPVec3 target = Transform(truthPos, speed, speedFactor, weightFactor, cmd);
  const GridNodePVP* cell = BattleWorld::Current().map->GetNodeGridOnMap(target);
  if (!cell || cell->nodeType == 0) cmd.Set(CmdKey::Move, false);
}

bool ToolsService::LeadsIntoAThing(FPVec3 from, FPVec3 to) const {
  HOOK(&ToolsService::LeadsIntoAThing, this, from, to);
  constexpr FP kLeast = PhysicScript::kRadius / 2;  // metres between the place and the thing's side
  const auto things = BattleWorld::Current().map->CheckQuadShape(QuadShapeSphere(to, kLeast));
  return std::ranges::any_of(things, [&](TSColliderQuad* thing) {
    auto* box = dynamic_cast<TSColliderQuadBox*>(thing);
    if (!box || box->isTrigger) return false;
    box->ColliderShape();
    const OBB& sides = box->shape.OrientBoundingBox;
    const FP distance = sides.Distance(OnGround(to));
    return distance < kLeast && distance < sides.Distance(OnGround(from));
  });
}

bool ToolsService::SyncNowGrid(PhysicScript& script, FPVec3 position) {
  HOOK(&ToolsService::SyncNowGrid, this, script, position);
  PVPSceneMap& map = *BattleWorld::Current().map;
  GridNodePVP* cell = map.GetNodeGridOnMap(position);
  if (!cell || cell == script.nowGrid) return false;

  // `nowGrid` must be the new cell before the cell's triggers fire, because an exit takes the body off the map from
  // there.
  GridNodePVP* left = std::exchange(script.nowGrid, cell);
  if (!left) {
    map.ColliderArrive(*cell, *script.quadCollider);
    return true;
  }
  left->SetUnlessLocked(PVPGridNodeT::Normal);
  cell->SetUnlessLocked(PVPGridNodeT::Obstacle);
  map.ColliderMove(*left, *cell, *script.quadCollider);
  return true;
}

void ToolsService::ClearNowGrid(PhysicScript& script) {
  HOOK(&ToolsService::ClearNowGrid, this, script);
  if (!script.nowGrid) return;
  script.nowGrid->SetUnlessLocked(PVPGridNodeT::Normal);
  BattleWorld::Current().map->ColliderLeave(*script.nowGrid, *script.quadCollider);
}

}  // namespace game
