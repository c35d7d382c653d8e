#include "game/battle/robots/Walking.h"

#include "game/battle/entities/PhysicScript.h"
#include "game/battle/geometry/RandomStream.h"
#include "game/battle/geometry/ToolsUtil.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/map/WalkableCells.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/rules/SafeZones.h"
#include "game/data/tables/TxTExtensions.h"

namespace game {
namespace {

constexpr WayThrough kWays[] = {WayThrough::Open, WayThrough::Thorns, WayThrough::Breakables};

// AwayFromWalls moves a corner of the path away from the walls. A corner counts as reached a little before the player
// is there, so the turn would otherwise graze the wall. It never moves towards a wall on the other side: in a narrow
// gap the corner stays in the middle.
Vec3 AwayFromWalls(const WalkMap& ground, Int2 cell) {
  Vec3 away;
  for (const Int2 step : kNeighbourSteps)
    if (!ground.IsWalkable(cell + step)) away -= Vec3{float(step.x), 0, float(step.y)};
  if (!ground.IsWalkable(cell + Int2{away.x < 0 ? -1 : 1, 0})) away.x = 0;
  if (!ground.IsWalkable(cell + Int2{0, away.z < 0 ? -1 : 1})) away.z = 0;
  return away.Normalized() * 0.6f;
}

// IsFree says whether a player can walk straight from one place to the other without touching a wall.
bool IsFree(const PVPSceneMap& map, const WalkMap& ground, Vec3 from, Vec3 to) {
  constexpr float kStride = 0.2f;
  const float side = PhysicScript::kRadius.ToFloat();
  const int strides = int((to - from).Length() / kStride) + 1;
  for (int i = 1; i <= strides; ++i) {
    const Vec3 place = from + (to - from) * (float(i) / float(strides));
    for (const Vec3 edge : {Vec3{side, 0, side}, {side, 0, -side}, {-side, 0, side}, {-side, 0, -side}})
      if (!ground.IsWalkable(map.GetNodeOnMap(place + edge))) return false;
  }
  return true;
}

// CornersOf returns where a player who walks from cell to cell has to turn. A leg that would rub along a wall gets
// further corners, in the middles of cells.
std::vector<Vec3> CornersOf(const std::vector<Int2>& way, const PVPSceneMap& map, const WalkMap& ground, Vec3 start) {
  const auto middleOf = [&](Int2 cell) { return map.GetNodeGrid(cell)->nodePosition; };
  const auto cornerIn = [&](Int2 cell) { return middleOf(cell) + AwayFromWalls(ground, cell); };
  if (way.size() == 1) return {middleOf(way.front())};
  std::vector<Vec3> corners;
  for (size_t i = 1; i < way.size(); ++i) {
    const Vec3 last = corners.empty() ? start : corners.back();
    if (i + 1 < way.size() && IsFree(map, ground, last, cornerIn(way[i + 1]))) continue;
    const Vec3 corner = cornerIn(way[i]);
    corners.push_back(IsFree(map, ground, last, corner) ? corner : middleOf(way[i]));
  }
  return corners;
}

}  // namespace

void MoveToTarget::OnAwake() {
  HOOK_OVER(&MoveToTarget::OnAwake, RobotTask::OnAwake, this);
  RobotTask::OnAwake();
  normalSpeedFactor = Hundredths(Parameter::WalkSpeed);
  ghostSpeedFactor = Hundredths(Parameter::SprintSpeed);
}

TaskStatus MoveToTarget::OnUpdate() {
  HOOK_OVER(&MoveToTarget::OnUpdate, Task::OnUpdate, this);
  if (const Blackboard* board = BoardOf(type)) {
    target = board->target;
    speedFactor = board->fastMove && type != ActionType::Explore ? ghostSpeedFactor : normalSpeedFactor;
  }
  if (mind->TooClose(OwnPosition(), target)) return TaskStatus::Success;

  if (IsPredicted()) {
    Walk(target - OwnPosition());
  } else {
    const MoveFlags step = RehearseStep(target, speedFactor);
    if (Holds(step, MoveFlags::NoPath)) return TaskStatus::Failure;
    if (mind->quadTrans.position == target) return TaskStatus::Success;
    if (!Holds(step, MoveFlags::Success)) return TaskStatus::Running;
    WalkStep(step);
  }
  if (speedFactor == ghostSpeedFactor) cmd->Set(CmdKey::GhostRun);
  return TaskStatus::Running;
}

void ApproachThing::OnStart() {
  HOOK_OVER(&ApproachThing::OnStart, Task::OnStart, this);
  checkedGrids.clear();
  CheckSearchGrid();
}

void ApproachThing::CheckSearchGrid() {
  HOOK(&ApproachThing::CheckSearchGrid, this);
  searchGrid = nullptr;
  if (!explore->thing) return;
  const FPVec3 place = explore->thing->quadTrans.position, way = OwnPosition() - place;
  const FP reach = explore->thing->distanceToAction;
  const int side = Abs(way.x) > Abs(way.z) ? (way.x > 0 ? 1 : 3) : (way.z > 0 ? 0 : 2);
  const bool leansLeft[] = {way.x<0, way.z> 0, way.x > 0, way.z < 0};
  const auto serves = [&](Int2 node) {
    GridNodePVP* cell = map->GetNodeGrid(node);
    if (!cell || cell->type != PVPGridNodeT::Normal || std::ranges::count(checkedGrids, cell) > 0) return false;
    if (ToolsUtil::ContainDistance(cell->nodeTSPosition, place, reach)) searchGrid = cell;
    return searchGrid != nullptr;
  };
  map->IsSpiralSpace(map->GetNodeOnMap(place), reach.ToInt() + 1, serves, side, !leansLeft[side], false);
}

void ApproachThing::TryAnotherCell() {
  checkedGrids.push_back(searchGrid);
  CheckSearchGrid();
}

TaskStatus ApproachThing::OnUpdate() {
  HOOK_OVER(&ApproachThing::OnUpdate, Task::OnUpdate, this);
  const ThingStatePVP* thing = explore->thing.Get();
  if (thing && searchGrid && searchGrid != &OwnCell() && searchGrid->type != PVPGridNodeT::Normal) TryAnotherCell();
  if (!thing || !searchGrid) return TaskStatus::Failure;
  if (ToolsUtil::ContainDistance(thing->quadTrans.position, OwnPosition(), thing->distanceToAction)) {
    cmd->Use(InputCmdUseType::Collect, thing->goods.SID);
    return TaskStatus::Success;
  }

  if (IsPredicted()) {
    Walk(thing->quadTrans.position - OwnPosition());
  } else {
    const MoveFlags step = RehearseStep(searchGrid->nodeTSPosition, player->sync().motionData.moveSpeedFactor);
    Holds(step, MoveFlags::Success) ? WalkStep(step) : TryAnotherCell();
  }
  return TaskStatus::Running;
}

void StartPath::OnAwake() {
  HOOK_OVER(&StartPath::OnAwake, RobotTask::OnAwake, this);
  RobotTask::OnAwake();
  toldOfThorns_ = isUnderWay_ = false;
}

void StartPath::OnStart() {
  HOOK_OVER(&StartPath::OnStart, Task::OnStart, this);
  constexpr TxT kRadiationKills{19161};
  const Vec3 before = std::exchange(pos, OwnPosition().ToFloat());
  taken_ = CellsOfOthers();
  path.clear();
  retreat->door = nullptr;
  if (!PlanToAnExit()) return TellOfPlace(*player, [] { return TxTExtensions::txt(kRadiationKills); });
  if (path.empty()) PlanToADoor();
  if (!std::exchange(isUnderWay_, true)) TellOfRadiation();
  TellOfThorns();

  // If the player is still where the last plan began, and not at its end, an edge or a body holds the figure. A step
  // aside gives another angle.
  if (!path.empty() && (pos - before).Length() < 0.3f && (path.back() - pos).Length() > 1) StepAside();
}

// PlanToAnExit prefers an open exit to one behind thorns, where the player waits, and that to one behind boxes. It
// returns false if there are ways, but radiation would kill on each.
bool StartPath::PlanToAnExit() {
  std::ranges::stable_sort(retreat->aims, {}, [this](Vec3 exit) { return (exit - pos).SqrLength(); });
  bool isDeadly = false;
  for (const WayThrough through : kWays) {
    for (const Vec3 exit : retreat->aims) {
      path = SearchPath(pos, exit, through);
      if (!path.empty() && !IsDeadly(exit)) return true;
      isDeadly |= !path.empty();
      path.clear();
    }
  }
  return !isDeadly;
}

// RadiationAhead returns what the hero would take in on a way that ends in radiation, in percent. 100 kill.
float StartPath::RadiationAhead() const {
  constexpr float kSecondsPerMetre = 0.23f;  // with turns, and without the breath to sprint all the way
  const SafeZone* zone = CurrentZone();
  if (!zone || path.empty() || !zone->IsOutside(FPVec3::FromFloat(path.back()))) return 0;
  float metres = 0;
  Vec3 from = pos;
  for (const Vec3 corner : path) {
    const float length = (corner - from).Length();
    for (float at = 0.5f; at < length; ++at)
      metres += zone->IsOutside(FPVec3::FromFloat(from + (corner - from) * (at / length)));
    from = corner;
  }
  return metres * kSecondsPerMetre * player->Value(Prop_PVP::RADIATION_DEFENCE).ToFloat();
}

// IsDeadly says whether the player would hardly live to reach the exit. One who stands in the radiation already may be
// a step from it, so only a hopeless way is refused then, and none to a player who is under way.
bool StartPath::IsDeadly(Vec3 exit) const {
  constexpr float kMostFromSafety = 80, kHopeless = 100;
  const SafeZone* zone = CurrentZone();
  if (!zone || !zone->IsOutside(FPVec3::FromFloat(exit))) return false;
  const float sum = player->Value(Prop_PVP::RADIATION).ToFloat() + RadiationAhead();
  if (zone->IsOutside(OwnPosition())) return !isUnderWay_ && sum > kHopeless;
  return sum > kMostFromSafety || !EndsAtExit();
}

// EndsAtExit is false if something still bars the way.
bool StartPath::EndsAtExit() const {
  const Int2 end = map->GetNodeOnMap(path.back());
  return std::ranges::any_of(retreat->aims, [&](Vec3 exit) { return map->GetNodeOnMap(exit) == end; });
}

void StartPath::TellOfRadiation() {
  constexpr TxT kCosts{19160};
  const int cost = retreat->door ? 0 : int(RadiationAhead());
  if (cost > 0) TellOfPlace(*player, [cost] { return TxTExtensions::txt_f(kCosts, cost); });
}

// TellOfThorns says why the player stands and waits where the way ends at thorns, and for how long.
void StartPath::TellOfThorns() {
  constexpr TxT kWitherSoon{19155};
  constexpr float kStandsBefore = 2;
  if (toldOfThorns_ || path.empty() || (path.back() - pos).Length() > kStandsBefore) return;
  if (EndsAtExit()) return;
  for (const auto& [SID, bush] : SceneGoods::goods()->allThornThing) {
    if (!bush || (bush->currPos().ToFloat() - pos).Length() > 2 * kStandsBefore) continue;
    toldOfThorns_ = true;
    return TellNote(*player, [bush = bush] {
      const int left = bush ? bush->currDeadTime.ToInt() : 0;
      return left > 0 ? TxTExtensions::txt_f(kWitherSoon, left) : "";
    });
  }
}

void StartPath::StepAside() {
  const WalkMap free = WithoutTaken(OpenGround(*map));
  const Int2 own = map->GetNodeOnMap(pos);
  std::vector<Int2> ways;
  for (const Int2 step : kNeighbourSteps)
    if (free.IsWalkable(own + step)) ways.push_back(step);
  if (ways.empty()) ways.assign(std::begin(kNeighbourSteps), std::end(kNeighbourSteps));
  const Int2 aside = ways[Chance().Int(0, int(ways.size()))];
  path.insert(path.begin(), pos + Vec3{float(aside.x), 0, float(aside.y)} * 1.5f);
}

// CellsOfOthers returns the cells of the figures within an arm's length, and the cells beside them that are too narrow
// to pass.
std::vector<Int2> StartPath::CellsOfOthers() const {
  constexpr FP kReach = PhysicScript::kRadius * 3, kNarrow = 1;
  std::vector<Int2> cells;
  for (TSColliderQuad* body : map->CheckQuadShape(QuadShapeSphere(OwnPosition(), kReach))) {
    const bool isFigure = dynamic_cast<TSColliderQuadSphere*>(body) && !body->isTrigger;
    if (!isFigure || body == player->truth().Phycis->quadCollider.get()) continue;
    const FPVec3 place = body->Shape().position;
    const Int2 middle = map->GetNodeOnMap(place);
    cells.push_back(middle);
    for (const Int2 step : kNeighbourSteps)
      if (const GridNodePVP* cell = map->GetNodeGrid(middle + step);
          cell && ToolsUtil::ContainDistance(cell->nodeTSPosition, place, kNarrow))
        cells.push_back(middle + step);
  }
  return cells;
}

WalkMap StartPath::WithoutTaken(WalkMap ground) const {
  for (const Int2 cell : taken_) ground.SetWalkable(cell, false);
  return ground;
}

// FindWay leads around the figures near the player, unless that is a long detour: they will move on, too.
std::vector<Int2> StartPath::FindWay(const WalkMap& ground, Int2 from, Int2 to) const {
  constexpr size_t kDetour = 8;
  const std::vector<Int2> direct = ground.FindPath(from, to);
  if (taken_.empty()) return direct;
  WalkMap free = WithoutTaken(ground);
  free.SetWalkable(from, true);
  const std::vector<Int2> around = free.FindPath(from, to);
  return around.empty() || around.size() > direct.size() + kDetour ? direct : around;
}

void StartPath::PlanToADoor() {
  std::vector<ThingStatePVPPortal*> doors;
  for (const auto& [id, door] : SceneGoods::goods()->allThingStatePortal)
    if (door) doors.push_back(door.Get());
  std::ranges::stable_sort(doors, {},
                           [this](const auto* door) { return (door->portalPosition.ToFloat() - pos).SqrLength(); });
  for (const WayThrough through : kWays) {
    for (ThingStatePVPPortal* door : doors) {
      path = SearchPath(pos, door->portalPosition.ToFloat(), through);
      if (path.empty()) continue;
      retreat->door = door;
      return;
    }
  }
}

TaskStatus StartPath::OnUpdate() {
  HOOK_OVER(&StartPath::OnUpdate, Task::OnUpdate, this);
  if (!path.empty()) retreat->path = path;
  return StatusOf(!path.empty());
}

std::vector<Vec3> StartPath::SearchPath(Vec3 start, Vec3 end, WayThrough through) const {
  HOOK(&StartPath::SearchPath, this, start, end, through);
  const WalkMap open = OpenGround(*map);
  WalkMap ground = open;
  const auto clear = [&](const auto& things) {
    for (const auto& [SID, thing] : things)
      if (thing) ground.SetWalkable(map->GetNodeOnMap(thing->currPos()), true);
  };
  if (through == WayThrough::Thorns) clear(SceneGoods::goods()->allThornThing);
  if (through == WayThrough::Breakables) clear(SceneGoods::goods()->allCanBreakbleThing);

  const Int2 first = map->GetNodeOnMap(start);
  ground.SetWalkable(first, true);
  std::vector<Int2> way = FindWay(ground, first, map->GetNodeOnMap(end));
  if (way.empty()) return {};
  const Int2 goal = way.back();
  way.erase(std::find_if(way.begin() + 1, way.end(), [&](Int2 cell) { return !open.IsWalkable(cell); }), way.end());
  std::vector<Vec3> corners = CornersOf(way, *map, ground, start);
  // The path must end in the very middle of its goal, whatever is next to it: a player beside a portal would stand
  // there and be attacked.
  if (way.back() == goal) corners.back() = map->GetNodeGrid(goal)->nodePosition;
  return corners;
}

TaskStatus PassDoor::OnUpdate() {
  HOOK_OVER(&PassDoor::OnUpdate, Task::OnUpdate, this);
  const ThingStatePVPPortal* door = retreat->door.Get();
  if (door && ToolsUtil::ContainDistance(door->quadTrans.position, OwnPosition(), door->distanceToAction))
    cmd->Use(InputCmdUseType::Portal, door->goods.SID);
  return TaskStatus::Success;
}

WalkMap OpenGround(const PVPSceneMap& map) {
  return WalkableCells(map,
                       [](const GridNodePVP& cell) { return cell.nodeType == GridNode::kUsable && !cell.typeLock; });
}

LIVE_FIELDS(MoveToTarget, normalSpeedFactor, ghostSpeedFactor, speedFactor, target);
LIVE_FIELDS(ApproachThing, checkedGrids, searchGrid);
LIVE_FIELDS(StartPath, pos, path);
TYPES(MoveToTarget, ApproachThing, WayThrough, StartPath, PassDoor);

}  // namespace game
