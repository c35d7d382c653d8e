// BehaviorTree_Lockstep::Move makes one step of a robot over the grid: within its cell, to a neighbour, straight over
// free ground, or along a path.
#include "game/battle/geometry/ToolsUtil.h"
#include "game/battle/map/PVPSceneMap.h"
#include "game/battle/robots/BehaviorTree_Lockstep.h"
#include "game/core/GlobalConfig.h"

namespace game {

void BehaviorTree_Lockstep::ResetQuadTrans(FPVec3 position, FPVec3 forward) {
  HOOK(&BehaviorTree_Lockstep::ResetQuadTrans, this, position, forward);
  quadTrans = {position, forward};
}

bool BehaviorTree_Lockstep::TooClose(FPVec3 a, FPVec3 b) {
  HOOK(&BehaviorTree_Lockstep::TooClose, a, b);
  return ToolsUtil::ContainDistance(a, b, FP::FromFloat(0.75));
}

MoveFlags BehaviorTree_Lockstep::Move(FPVec3 aim, FP speed, const Action<>& noPath) {
  HOOK(&BehaviorTree_Lockstep::Move, this, aim, speed, noPath);
  DropClaim();
  move_grid = map->GetNodeGridOnMap(aim);
  move_selfNode = map->GetNodeGridOnMap(quadTrans.position);
  if (!move_grid || !move_selfNode) return MoveFlags::Failure;

  if (move_grid == move_selfNode) {
    Move_SelfGrid(aim, speed);
  } else if (map->IsNineSquare(move_selfNode->Node, move_grid->Node)) {
    Move_NineSquare(speed);
  } else if (map->CanEasyMove(move_selfNode->Node, move_grid->Node)) {
    Move_CanEasy(aim, speed);
  } else {
    const std::optional<MoveFlags> followed = PathStillFits() ? Move_PathList(speed) : std::nullopt;
    return followed ? *followed | MoveFlags::Success : PlanPath(noPath);
  }
  return MoveFlags::Success;
}

void BehaviorTree_Lockstep::Move_SelfGrid(FPVec3 aim, FP speed) {
  HOOK(&BehaviorTree_Lockstep::Move_SelfGrid, this, aim, speed);
  AimAt(aim, speed);
  if (ToolsUtil::GetDistance(quadTrans.position, aim) > offset.Length()) return TakeStep();
  quadTrans.position = aim;
  offset = {};
}

void BehaviorTree_Lockstep::Move_NineSquare(FP speed) {
  HOOK(&BehaviorTree_Lockstep::Move_NineSquare, this, speed);
  AimAcross(*move_grid, speed);
  TakeStep();
}

void BehaviorTree_Lockstep::Move_CanEasy(FPVec3 aim, FP speed) {
  HOOK(&BehaviorTree_Lockstep::Move_CanEasy, this, aim, speed);
  pathList.clear();
  aimGrid = nullptr;
  AimAt(aim, speed);
  ClaimStep();
  TakeStep();
}

bool BehaviorTree_Lockstep::PathStillFits() const {
  if (!aimGrid || pathList.empty()) return false;
  return aimGrid == move_grid ||
         (aimGrid->type == PVPGridNodeT::Normal && map->CanEasyMove(aimGrid->Node, move_grid->Node));
}

// Move_PathList returns nothing if the path is blocked.
std::optional<MoveFlags> BehaviorTree_Lockstep::Move_PathList(FP speed) {
  HOOK(&BehaviorTree_Lockstep::Move_PathList, this, speed);
  if (pathList.size() > 1 && pathList.back() == move_selfNode->Node) pathList.pop_back();
  GridNodePVP* next = pathList.empty() ? nullptr : map->GetNodeGrid(pathList.back());
  MoveFlags flags = MoveFlags::Null;
  if (next && next->type == PVPGridNodeT::Normal) {
    AimAt(next->nodeTSPosition, speed);
    if (!ClaimStep()) {
      if (!map->IsNineSquare(move_selfNode->Node, next->Node)) return std::nullopt;  // the robot has left the path
      const GridNodePVP* aside = map->GetReplaceGrid(quadTrans.position, next);
      if (aside) pathList.push_back(aside->Node);
      AimAt((aside ? aside : move_selfNode)->nodeTSPosition, speed);
      flags = MoveFlags::NotLook;
    }
  } else if (pathList.size() == 1 && next == move_selfNode) {
    AimAcross(*aimGrid, speed);
  } else {
    return std::nullopt;
  }
  TakeStep();
  return flags;
}

// PlanPath costs time, so a robot that has just searched must wait: the costlier the search, the more of the next ones
// are refused.
MoveFlags BehaviorTree_Lockstep::PlanPath(const Action<>& noPath) {
  const GlobalConfig& config = GlobalConfig::Current();
  aimGrid = nullptr;
  if (config.ASTAR_LimitComplex && complex > 0) {
    --complex;
    pathList.clear();
    return MoveFlags::PathLimit | MoveFlags::Failure;
  }
  const int result = map->GetPathList(pathList, move_selfNode->Node, move_grid->Node);
  if (config.ASTAR_LimitComplex) complex = result * config.ASTAR_LimitComplex_Param;
  if (!pathList.empty()) {
    aimGrid = move_grid;
    return MoveFlags::Success;
  }
  if (noPath) noPath();
  return MoveFlags::NoPath | MoveFlags::Failure;
}

void BehaviorTree_Lockstep::AimAt(FPVec3 point, FP speed) {
  offset = ToolsUtil::DirectOffset((point - quadTrans.position).Normalized(), speed);
}

// AimAcross leads over the middle of the border to a neighbour, and from there to the neighbour's centre, because the
// robot would otherwise sway along the border.
void BehaviorTree_Lockstep::AimAcross(const GridNodePVP& neighbour, FP speed) {
  const FPVec3 middle = map->GetCenterTSPosition(move_selfNode->Node, neighbour.Node);
  const bool arrived = ToolsUtil::ContainDistance(quadTrans.position, middle, ToolsUtil::StepOffset(speed));
  AimAt(arrived ? neighbour.nodeTSPosition : middle, speed);
}

// ClaimStep returns false if the step ends in a cell that another figure has taken.
bool BehaviorTree_Lockstep::ClaimStep() {
  GridNodePVP* cell = map->GetNodeGridOnMap(quadTrans.position + offset);
  if (cell == move_selfNode) return true;
  if (!cell || !cell->IsPassable()) return false;
  if (cell->type != PVPGridNodeT::Normal) return true;
  cell->type = PVPGridNodeT::PreMove;
  claimed_ = cell;
  return true;
}

// DropClaim is needed because the player may not arrive: a stick is coarser than the rehearsed step, and a blow may
// stop it. The map frees only cells that a figure leaves.
void BehaviorTree_Lockstep::DropClaim() {
  GridNodePVP* cell = std::exchange(claimed_, nullptr);
  if (cell && cell->type == PVPGridNodeT::PreMove) cell->type = PVPGridNodeT::Normal;
}

// SlideAlongWalls is needed because the rules stop a step that ends in a wall, and slide only a human's. At a corner, a
// robot would stand for ever.
void BehaviorTree_Lockstep::SlideAlongWalls() {
  enum Hindrance { kNothing, kThing, kWall };
  const auto at = [this](FP x, FP z) {
    const GridNodePVP* cell = map->GetNodeGridOnMap(quadTrans.position + FPVec3{x, 0, z});
    if (cell == move_selfNode) return kNothing;
    return !cell || cell->nodeType != GridNode::kUsable ? kWall : cell->typeLock ? kThing : kNothing;
  };
  const auto withMargin = [](FP along) { return along + FP((along > 0) - (along < 0)) / 5; };
  const FP x = withMargin(offset.x), z = withMargin(offset.z);
  const Hindrance alongX = at(x, 0), alongZ = at(0, z), ahead = at(x, z);
  if (alongX && alongZ && !ahead) {
    // A path may lead between two corners that touch. The robot squeezes through on the side of the thing.
    if (alongX == kWall && alongZ == kThing) offset.x = 0;
    if (alongZ == kWall && alongX == kThing) offset.z = 0;
    return;
  }
  if (alongX) offset.x = 0;
  if (alongZ) offset.z = 0;
  if (ahead && !alongX && !alongZ) (Abs(x) < Abs(z) ? offset.x : offset.z) = 0;
}

void BehaviorTree_Lockstep::TakeStep() {
  SlideAlongWalls();
  if (offset == FPVec3{}) return;
  quadTrans.position += offset;
  quadTrans.Forward = offset.Normalized();
}

}  // namespace game
