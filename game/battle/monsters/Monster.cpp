// How a monster walks.
#include "game/battle/monsters/Monster.h"

#include "game/battle/map/WalkableCells.h"
#include "game/battle/world/BattleWorld.h"
#include "game/core/GlobalConfig.h"
#include "game/data/tables/StaticData.h"

namespace game {

Monster::Monster(MonsterEntity& owner, int monsterId, FPVec3 position, FPVec3 forward, int model, int precision)
    : entity(owner), clips(AnimClipsTime::Of(monsterId)), map_(*BattleWorld::Current().map) {
  HOOK_NEW(owner, monsterId, position, forward, model, precision);
  quadTrans.owner = &entity;
  quadTrans.position = position;
  quadTrans.Forward(forward);
  if (const ModelFix* row = StaticData::Current().StaticFix<ModelFix>(model))
    quadSphere = TSColliderQuad::FromModel(quadTrans, *row, precision);
  // Without a usable model row the monster gets a plain circle, because SyncNowGrid and
  // ClearNowGrid dereference quadSphere unchecked.
  if (!quadSphere) quadSphere = std::make_unique<TSColliderQuadSphere>(quadTrans);
}

IMonsterView& Monster::View() {
  HOOK(&Monster::View, this);
  static IMonsterView noView;
  auto* view = dynamic_cast<IMonsterView*>(entity.view());
  return view ? *view : noView;
}

void Monster::Hash(StateHash& hash) const {
  hash.Add(quadTrans.position, quadTrans.rotation, offset, currentWayPoint, complex, pathList.size());
  hash.Add(animFsms.currentState, stateNodeExist, stateTime);
}

bool Monster::Move(FPVec3 aim, FP speed, const Action<>& noPath) {
  HOOK_AS("ViewMonster.Move", &Monster::Move, this, aim, speed, noPath);
  endOfWay_ = Step(aim, speed, noPath);
  // Counts moves without a way in a row; another outcome sets it back to 0. PlanLongWay takes its
  // turns from this count.
  movesWithoutWay_ = endOfWay_ == WayEnd::NoWay ? movesWithoutWay_ + 1 : 0;
  return !IsOver(endOfWay_);
}

// Tries the cheap ways first: within the cell, to a neighbour, straight over free ground, along
// the known path. A new search comes last.
WayEnd Monster::Step(FPVec3 aim, FP speed, const Action<>& noPath) {
  const auto goesOnIf = [](bool hasStepped, WayEnd otherwise) { return hasStepped ? WayEnd::GoesOn : otherwise; };
  GridNodePVP* goal = map_.GetNodeGridOnMap(aim);
  const GridNodePVP* own = map_.GetNodeGridOnMap(quadTrans.position);
  if (!goal || !own) return WayEnd::NoWay;
  if (own == goal) return goesOnIf(StepWithinCell(aim, speed), WayEnd::Arrived);
  if (map_.IsNineSquare(goal->Node, own->Node)) {
    AimAcross(*own, *goal, speed);
    return goesOnIf(TakeStep(), WayEnd::HeldUp);
  }
  if (map_.CanEasyMove(own->Node, goal->Node)) return goesOnIf(StepStraight(aim, speed, *own), WayEnd::HeldUp);
  // PathStillLeadsTo must be asked first, because StepAlongPath dereferences aimGrid.
  if (PathStillLeadsTo(*goal) && StepAlongPath(speed, *own)) return WayEnd::GoesOn;
  // Planning takes up this move: the monster goes on, but its first step along the new path comes
  // with a later call.
  if (PlanPath(*own, *goal)) return WayEnd::GoesOn;
  if (noPath) noPath();
  return WayEnd::NoWay;
}

bool Monster::MoveForce(FPVec3 aim, FP speed, const Action<>& noPath) {
  HOOK_AS("ViewMonster.MoveForce", &Monster::MoveForce, this, aim, speed, noPath);
  // Goes straight for the aim without looking at cells or walls.
  return StepWithinCell(aim, speed);
}

bool Monster::CanMove(FPVec3 position) const {
  HOOK_AS("ViewMonster.CanMove", &Monster::CanMove, this, position);
  const GridNodePVP* cell = map_.GetNodeGridOnMap(position);
  return cell && cell->type == PVPGridNodeT::Normal;
}

bool Monster::IsMoving() const {
  const MonsterState state = animFsms.currentState;
  return state == MonsterState::Move || state == MonsterState::Run || state == MonsterState::Walk;
}

void Monster::AimAt(FPVec3 point, FP speed) {
  // This is the way covered in one step. It can overshoot a near point, which StepWithinCell
  // checks for.
  offset = (point - quadTrans.position).Normalized() * speed * GlobalConfig::LockTime;
}

// AimAcross leads over the middle of the border to a neighbour, and from there to the neighbour's centre, because the
// monster would otherwise sway along the border. From a corner, the way to the centre might lead through a wall, so the
// monster goes just over the corner, in one step.
void Monster::AimAcross(const GridNodePVP& own, const GridNodePVP& neighbour, FP speed) {
  const FPVec3 middle = map_.GetCenterTSPosition(own.Node, neighbour.Node);
  const FP step = ToolsUtil::StepOffset(speed);
  const bool isCorner = own.Node.x != neighbour.Node.x && own.Node.y != neighbour.Node.y;
  // Within one and a half steps of the corner, the monster goes to a point one sixteenth of the
  // way from the corner to the neighbour's centre. That ends the step inside the neighbour, and it
  // may be longer than the speed allows.
  if (isCorner && IsWithin(middle, step * 3 / 2)) {
    offset = middle + (neighbour.nodeTSPosition - middle) / 16 - quadTrans.position;
  } else {
    AimAt(!isCorner && IsWithin(middle, step) ? neighbour.nodeTSPosition : middle, speed);
  }
  // On its way along a border to the corner, a monster may graze the taken cell beside it, and would stand there for
  // ever. From the middle of its own cell the corner is free.
  const GridNodePVP* next = map_.GetNodeGridOnMap(quadTrans.position + offset);
  if (next != &own && next != &neighbour && (!next || next->type == PVPGridNodeT::Obstacle))
    AimAt(own.nodeTSPosition, speed);
}

// Reserve takes the cell in which the step ends. False if another figure has taken it.
bool Monster::Reserve(const GridNodePVP& own) {
  GridNodePVP* next = map_.GetNodeGridOnMap(quadTrans.position + offset);
  // A step within the own cell needs no claim; that cell may be an Obstacle because of this very
  // monster.
  if (next == &own) return true;
  if (!next || next->type == PVPGridNodeT::Obstacle) {
    offset = {};
    return false;
  }
  // PreMove holds the cell until SyncNowGrid makes it an Obstacle. A cell that is already PreMove
  // lets the step through.
  if (next->type == PVPGridNodeT::Normal) next->type = PVPGridNodeT::PreMove;
  return true;
}

// TakeStep may lead into a cell with another figure, but never into a wall or a solid thing.
bool Monster::TakeStep() {
  const GridNodePVP* next = map_.GetNodeGridOnMap(quadTrans.position + offset);
  // The own cell is exempt, so a monster that stands in a blocked cell can still move within it.
  if ((!next || next->nodeType == 0 || next->typeLock) && next != map_.GetNodeGridOnMap(quadTrans.position)) {
    offset = {};
    return false;
  }
  ApplyStep();
  return true;
}

void Monster::ApplyStep() {
  // Returning early keeps the old facing, since a zero offset has no direction.
  if (offset == FPVec3{}) return;
  quadTrans.position += offset;
  quadTrans.Forward(offset);
}

bool Monster::StepWithinCell(FPVec3 aim, FP speed) {
  AimAt(aim, speed);
  // With 0.05 left and a step of 0.08, the monster lands exactly on the aim. False means that it
  // has arrived.
  if ((aim - quadTrans.position).Length() <= offset.Length()) {
    quadTrans.position = aim;
    offset = {};
    return false;
  }
  ApplyStep();
  return true;
}

// StepStraight repeats the last step of a monster that has not set off yet.
bool Monster::StepStraight(FPVec3 aim, FP speed, const GridNodePVP& own) {
  if (!IsMoving()) {
    TakeStep();
    return true;
  }
  // Walking straight makes the old path stale. Clearing it forces a new plan once the ground is no
  // longer free.
  pathList.clear();
  aimGrid = nullptr;
  AimAt(aim, speed);
  return Reserve(own) && TakeStep();
}

bool Monster::PathStillLeadsTo(const GridNodePVP& goal) const {
  if (!aimGrid || pathList.empty()) return false;
  // A goal that has shifted keeps the path, as long as the old goal cell is free and the ground
  // from there to the new one is open.
  return aimGrid == &goal || (map_.CanEasyMove(aimGrid->Node, goal.Node) && aimGrid->type == PVPGridNodeT::Normal);
}

bool Monster::StepAlongPath(FP speed, const GridNodePVP& own) {
  if (currentWayPoint < 0 || currentWayPoint >= int(pathList.size())) return false;
  // The path is stored backwards, so the index falls towards 0, by at most one cell in a call.
  if (currentWayPoint > 0 && pathList[currentWayPoint] == own.Node) --currentWayPoint;
  const GridNodePVP* next = map_.GetNodeGrid(pathList[currentWayPoint]);
  if (!next || next->type != PVPGridNodeT::Normal) {
    // A next cell that is not free ends the path, unless it is the last one and the monster itself
    // stands in it. From there it crosses to aimGrid.
    if (currentWayPoint != 0 || next != &own) return false;
    AimAcross(own, *aimGrid, speed);
    return TakeStep();
  }
  // A monster that was held up may have left the path.
  if (next != &own && !map_.IsNineSquare(own.Node, next->Node)) return false;
  if (!IsMoving()) return true;
  AimAt(next->nodeTSPosition, speed);
  // If the straight step would not end in the next cell, the border is crossed by its middle
  // instead.
  if (map_.GetNodeGridOnMap(quadTrans.position + offset) != next) AimAcross(own, *next, speed);
  return Reserve(own) && TakeStep();
}

bool Monster::PlanPath(const GridNodePVP& own, GridNodePVP& goal) {
  const GlobalConfig& config = GlobalConfig::Current();
  // `complex` counts the calls that still go without a search. It is set from the last result
  // code: a product of 6 makes the next six calls fail at once with an empty path.
  if (!config.ASTAR_LimitComplex && complex > 0) {
    --complex;
    pathList.clear();
  } else {
    const int result = map_.GetPathList(pathList, own.Node, goal.Node);
    if (!config.ASTAR_LimitComplex) complex = result * config.ASTAR_LimitComplex_Param;
  }
  aimGrid = pathList.empty() ? nullptr : &goal;
  // An empty path gives -1, which StepAlongPath refuses, and aimGrid is null with it.
  currentWayPoint = int(pathList.size()) - 1;
  return aimGrid != nullptr;
}

void Monster::PlanLongWay(FPVec3 aim) {
  constexpr int kMovesBetweenSearches = 5;
  GridNodePVP* goal = map_.GetNodeGridOnMap(aim);
  const GridNodePVP* own = map_.GetNodeGridOnMap(quadTrans.position);
  // Searches on the fifth, tenth and fifteenth move in a row without a way, and so on, because
  // this covers the whole map.
  if (movesWithoutWay_ == 0 || movesWithoutWay_ % kMovesBetweenSearches != 0 || !goal || !own) return;
  WalkMap free = WalkableCells(map_, [](const GridNodePVP& cell) { return cell.type == PVPGridNodeT::Normal; });
  // The monster's own cell is usually marked as taken by the monster itself, and the search has to
  // start there.
  free.SetWalkable(own->Node, true);
  const std::vector<Int2> way = free.FindPath(own->Node, goal->Node);
  if (way.size() < 3) return;
  // Turns the way round and drops both ends, to suit StepAlongPath: (1,1), (2,1), (3,1), (4,1)
  // becomes (3,1), (2,1). The goal itself is reached through aimGrid.
  pathList.assign(way.rbegin() + 1, way.rend() - 1);
  aimGrid = goal;
  currentWayPoint = int(pathList.size()) - 1;
}

void Monster::SyncNowGrid() {
  HOOK_AS("ViewMonster.SyncNowGrid", &Monster::SyncNowGrid, this);
  GridNodePVP* cell = map_.GetNodeGridOnMap(quadTrans.position);
  // Off the map, the last cell stays claimed.
  if (!cell || nowGrid == cell->Node) return;
  // The old cell is released before the new one is taken. On the first call there is no old cell,
  // and the collider is just entered.
  if (const std::optional<Int2> left = std::exchange(nowGrid, cell->Node)) {
    map_.GetNodeGrid(*left)->SetUnlessLocked(PVPGridNodeT::Normal);
    map_.ColliderMove(*left, cell->Node, *quadSphere);
  } else {
    map_.ColliderArrive(*cell, *quadSphere);
  }
  cell->SetUnlessLocked(PVPGridNodeT::Obstacle);
}

// ClearNowGrid also gives back the cell that a monster had just entered when it died.
void Monster::ClearNowGrid() {
  HOOK_AS("ViewMonster.ClearNowGrid", &Monster::ClearNowGrid, this);
  if (GridNodePVP* entered = map_.GetNodeGridOnMap(quadTrans.position);
      entered && entered->type == PVPGridNodeT::PreMove)
    entered->type = PVPGridNodeT::Normal;
  // Emptying nowGrid means that a second call has no cell left to release.
  const std::optional<Int2> left = std::exchange(nowGrid, std::nullopt);
  if (!left) return;
  map_.GetNodeGrid(*left)->SetUnlessLocked(PVPGridNodeT::Normal);
  map_.ColliderLeave(*left, *quadSphere);
}

void Monster::ShowWalking() {
  // Both are asked for, so that a kind of monster with just one of the two states still shows it.
  // Neither is forced, so Attack, Hurt and Dead hold.
  animFsms.ChangeAnimState(MonsterState::Move);
  animFsms.ChangeAnimState(MonsterState::Walk);
}

void Monster::ShowRunning() {
  // Force breaks off a blow or a flinch, which ShowWalking would let finish.
  animFsms.ChangeAnimState(MonsterState::Move, 1, true);
  animFsms.ChangeAnimState(MonsterState::Run, 1, true);
}

void Monster::ShowStanding() {
  animFsms.ChangeAnimState(MonsterState::Idle);
}

void Monster::Face(FPVec3 point) {
  quadTrans.Forward(ToolsUtil::GetRelative(quadTrans.position, point));
}

TYPES(Monster);
LIVE_FIELDS(Monster, aimGrid, stateNodeActions);
LIVE_FIELDS(MonsterEntity, body);

}  // namespace game
