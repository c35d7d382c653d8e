/*
 * Leads an NPC from one patrol point to the next through the states Idle, Stay and Patrol.
 * InitialUnit must run first, because the other steps work on the view and the life data it finds.
 * The first leg is requested through startFirstPatorl, either by autoPatrol or by the player
 * entering the trigger. UpdateCurrNpcState then runs the handler of the current state, and
 * StartNextLeg picks the next point, writes it to the life data and chooses the new state. Random
 * points, a cycle or a single pass all come through GetNextPatrolPath.
 */
#include "game/offline/scripted/PatorlBaseUnit.h"

#include "game/offline/Offline.h"
#include "game/offline/units/CharactorUnit.h"

namespace game::offline {
namespace {

// The unit's properties lie in the life data of the NPC that it leads.
struct PatrolProperties {
  static NavAgent* get_Agent(const PatorlBaseUnit& unit) { return unit.Owner().Get<NavAgent>(); }
  // These getters return references, so a write through them lands in the life data. They need
  // `view` and are usable only after InitialUnit.
  static Ref<Object>& get_Pos(PatorlBaseUnit& unit) { return unit.view->lifeData.pos; }
  static bool& get_IsPathfinding(PatorlBaseUnit& unit) { return unit.view->lifeData.isPathfinding; }
  static float& get_EndReachedDis(PatorlBaseUnit& unit) { return unit.view->lifeData.endReachedDis; }
  static Vec3& get_CurrTargetPoint(PatorlBaseUnit& unit) { return unit.view->lifeData.currTargetPoint; }
  static Vec3& get_NextPatrolPoint(PatorlBaseUnit& unit) { return unit.view->lifeData.nextPatrolPoint; }
  static PathfindingTargetType& get_PathfindTargetType(PatorlBaseUnit& unit) {
    return unit.view->lifeData.pfTargetType;
  }
  static NpcStateEnum& get_BeforeNpcState(PatorlBaseUnit& unit) { return unit.beforNpcState; }
};

using P = PatrolProperties;
// Initializing this constant is what exposes the getters under the unit's name; the value itself
// is not read here.
const bool kPatrolPropertiesExposed =
    script::Expose<&P::get_Agent, &P::get_Pos, &P::get_IsPathfinding, &P::get_EndReachedDis, &P::get_CurrTargetPoint,
                   &P::get_NextPatrolPoint, &P::get_PathfindTargetType, &P::get_BeforeNpcState>("PatorlBaseUnit");

}  // namespace

void PatorlBaseUnit::InitialUnit() {
  HOOK(&PatorlBaseUnit::InitialUnit, this);
  view = Owner().Get<NPCOfflineView>();
  // Random points are picked around this fixed place, so the patrol does not drift away with the
  // unit.
  originPos = Owner().Position();
  patrolInfoQueue = PointsOf(patrolInfos);
  view->lifeData.pos = &Owner();
  InitialTrigger();
  // Only ever switches the request on, so one made before this call is kept.
  startFirstPatorl |= autoPatrol;
}

void PatorlBaseUnit::InitialTrigger() {
  HOOK(&PatorlBaseUnit::InitialTrigger, this);
  triggerFun = CommonTriggerFun::Serve(*this);
}

void PatorlBaseUnit::EnterTrigger(Collider* other) {
  HOOK(&PatorlBaseUnit::EnterTrigger, this, other);
  Log::Info("unit进入触发{}", other->Owner().name);
  if (autoPatrol || !other->Owner().Get<PlayerUnit>()) return;
  Log::Info("player进入触发");
  // The exchange returns the old value, so only the player's first entry requests a patrol. Coming
  // back later does not restart a route that has ended.
  if (!std::exchange(firstEnterTrigger, true)) startFirstPatorl = true;
}

void PatorlBaseUnit::ExitTrigger(Collider* other) {
  HOOK(&PatorlBaseUnit::ExitTrigger, this, other);
}

void PatorlBaseUnit::StayTrigger(Collider* other) {
  HOOK(&PatorlBaseUnit::StayTrigger, this, other);
}

// Only one handler runs per call. If it changes the state, the handler of the new state has its
// turn at the next call.
void PatorlBaseUnit::UpdateCurrNpcState() {
  HOOK(&PatorlBaseUnit::UpdateCurrNpcState, this);
  if (currNpcState == NpcStateEnum::Idle) return IdleStateUpdate();
  if (currNpcState == NpcStateEnum::Stay) return StayStateUpdate();
  if (currNpcState == NpcStateEnum::Patrol) PatrolStateUpdate();
}

void PatorlBaseUnit::IdleStateUpdate() {
  HOOK(&PatorlBaseUnit::IdleStateUpdate, this);
  // The request is cleared before a point is looked for. If there is none, the unit stays idle
  // until something requests a patrol again.
  if (std::exchange(startFirstPatorl, false)) StartNextLeg();
  view->CtrlIdle();
}

void PatorlBaseUnit::StayStateUpdate() {
  HOOK(&PatorlBaseUnit::StayStateUpdate, this);
  stayTime -= Clock::Delta();
  // Zero still counts as waiting. With a stayTime of 1 and a Delta of 0.25, the fourth update
  // reaches 0 and the fifth starts the next leg.
  if (stayTime < 0) StartNextLeg();
  view->CtrlIdle();
}

void PatorlBaseUnit::PatrolStateUpdate() {
  HOOK(&PatorlBaseUnit::PatrolStateUpdate, this);
  const OffLineNpcLifeCycleData& life = view->lifeData;
  if (!LNPCDecisionTools::OverPathJudge(view->m_Agent.Get(), view->Position(), life.currTargetPoint,
                                        life.endReachedDis)) {
    Log::Info("在巡逻过程中");
    return view->ctrl.CtrlNormalMove(NpcMoveCtrlTypeEnum::Run);
  }
  Log::Info("到达巡逻点");
  // stayTime was set when this leg began and belongs to the point just reached. Zero means no
  // stop, so the next leg starts in the same update.
  if (stayTime != 0) {
    currNpcState = NpcStateEnum::Stay;
  } else if (!StartNextLeg()) {
    Log::Info("得不到巡逻点");
    view->CtrlIdle();
  }
}

// Sets the state in both outcomes: Patrol with a new target, or Idle if the route gives no point.
// Callers need the result only to react to a missing point.
bool PatorlBaseUnit::StartNextLeg() {
  const bool found = GetNextPatrolPath(tempPatrolInfo);
  currNpcState = found ? NpcStateEnum::Patrol : NpcStateEnum::Idle;
  if (!found) return false;
  OffLineNpcLifeCycleData& life = view->lifeData;
  // The random target is drawn once and stored in both fields, so they agree. PatrolStateUpdate
  // measures the arrival against currTargetPoint.
  life.nextPatrolPoint = life.currTargetPoint = LNPCDecisionTools::GetRandomTargetPoint(tempPatrolInfo.patrolPoint);
  life.pfTargetType = PathfindingTargetType::Static;
  life.resetTarget = true;
  stayTime = tempPatrolInfo.stayTime;
  view->ctrl.CtrlNormalMove(NpcMoveCtrlTypeEnum::Run);
  return true;
}

// The type of `point` selects the overloads, so one choice by patrolType serves both
// PatrolPointInfo and Vec3. A patrolType other than these three gives false.
template <class Point>
bool PatorlBaseUnit::NextOfKind(Point& point) {
  if (patrolType == NpcPatrolType::Random) return GetNextRandomPath(point);
  if (patrolType == NpcPatrolType::Cycle) return GetNextCyclePath(point);
  return patrolType == NpcPatrolType::Once && GetNextOncePath(point);
}

bool PatorlBaseUnit::GetNextPatrolPath(PatrolPointInfo& point) {
  HOOK(script::overload<bool(PatrolPointInfo&)>(&PatorlBaseUnit::GetNextPatrolPath), this, point);
  return NextOfKind(point);
}

bool PatorlBaseUnit::GetNextRandomPath(PatrolPointInfo& point) {
  HOOK(script::overload<bool(PatrolPointInfo&)>(&PatorlBaseUnit::GetNextRandomPath), this, point);
  const Vec3 wish = LNPCDecisionTools::GetRondomPointWithOriginPoint(originPos, randomPatrolRadius);
  const bool reachable = JudgePointIsItReachable(wish);
  Log::Info("{}", reachable ? "随机点可达" : "随机点不可达");
  // An unreachable pick is replaced by the starting place rather than drawn again. This method
  // therefore always has a point, and a random patrol does not end by itself.
  point = {reachable ? wish : originPos, randomPatrolFixedStayTime};
  return true;
}

bool PatorlBaseUnit::GetNextCyclePath(PatrolPointInfo& point) {
  HOOK(script::overload<bool(PatrolPointInfo&)>(&PatorlBaseUnit::GetNextCyclePath), this, point);
  return TakeNext(patrolInfoQueue, NpcPatrolType::Cycle, point);
}

bool PatorlBaseUnit::GetNextOncePath(PatrolPointInfo& point) {
  HOOK(script::overload<bool(PatrolPointInfo&)>(&PatorlBaseUnit::GetNextOncePath), this, point);
  return TakeNext(patrolInfoQueue, NpcPatrolType::Once, point);
}

// The Vec3 overloads take their cycle and single-pass points from patrolQueue, not
// patrolInfoQueue, so calling them does not use up the route that StartNextLeg follows.
bool PatorlBaseUnit::GetNextPatrolPath(Vec3& point) {
  HOOK(script::overload<bool(Vec3&)>(&PatorlBaseUnit::GetNextPatrolPath), this, point);
  return NextOfKind(point);
}

bool PatorlBaseUnit::GetNextRandomPath(Vec3& point) {
  HOOK(script::overload<bool(Vec3&)>(&PatorlBaseUnit::GetNextRandomPath), this, point);
  // Unlike the PatrolPointInfo overload, this returns the pick without asking whether it can be
  // reached.
  point = LNPCDecisionTools::GetRondomPointWithOriginPoint(originPos, randomPatrolRadius);
  return true;
}

bool PatorlBaseUnit::GetNextCyclePath(Vec3& point) {
  HOOK(script::overload<bool(Vec3&)>(&PatorlBaseUnit::GetNextCyclePath), this, point);
  return TakeNext(patrolQueue, NpcPatrolType::Cycle, point);
}

bool PatorlBaseUnit::GetNextOncePath(Vec3& point) {
  HOOK(script::overload<bool(Vec3&)>(&PatorlBaseUnit::GetNextOncePath), this, point);
  return TakeNext(patrolQueue, NpcPatrolType::Once, point);
}

bool PatorlBaseUnit::JudgePointIsItReachable(Vec3 point) {
  HOOK(&PatorlBaseUnit::JudgePointIsItReachable, this, point);
  // A path that leads only part of the way counts as unreachable. tempPath is overwritten by each
  // check and holds nothing to rely on later.
  return view->m_Agent->CalculatePath(point, tempPath) && tempPath.complete;
}

TYPES(PatorlBaseUnit);

}  // namespace game::offline
