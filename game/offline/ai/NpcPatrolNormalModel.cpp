/*
 * Finds an NPC's next patrol stop and a place near it that can be reached. InitialPatrol stores
 * the gait, kind and origin and queues the route; startFirstPatorl is then set at once for
 * autoPatrol, or later when the right character enters triggerUnit. GetNextPatrolPath picks the
 * stop by patrolType, either about originPos or from patrolInfoQueue. The GetTargetPos overloads
 * check a spot through JudgePointIsItReachable, which overwrites the shared tempPath, so its
 * corners belong to the latest check alone.
 */
#include "game/offline/Offline.h"
#include "game/offline/units/CharactorUnit.h"

namespace game::offline {

NpcPatrolNormalModel::NpcPatrolNormalModel(NPCOfflineView* npc)
    : view(npc), carrier(npc->Owner().Get<NPCCarrierIdentification>()) {}

void NpcPatrolNormalModel::InitialPatrol() {
  HOOK(&NpcPatrolNormalModel::InitialPatrol, this);
  SetPatrolInfo(moveType, patrolType, patrolInfos);
  InitialTrigger();
  // The |= keeps a start that has already been given: a repeated InitialPatrol with autoPatrol off
  // does not take it back.
  startFirstPatorl |= autoPatrol;
}

void NpcPatrolNormalModel::SetPatrolInfo(NpcMoveCtrlTypeEnum gait, NpcPatrolType kind,
                                         const std::vector<PatrolInfo>& route) {
  using Short = void(NpcMoveCtrlTypeEnum, NpcPatrolType, const std::vector<PatrolInfo>&);
  HOOK(script::overload<Short>(&NpcPatrolNormalModel::SetPatrolInfo), this, gait, kind, route);
  // The origin is the NPC's position at the time of this call. A later call therefore moves the
  // centre of a random patrol to where the NPC then stands.
  SetPatrolInfo(gait, kind, route, view->Position(), {});
}

void NpcPatrolNormalModel::SetPatrolInfo(NpcMoveCtrlTypeEnum gait, NpcPatrolType kind,
                                         const std::vector<PatrolInfo>& route, Vec3 origin, Quat rotation) {
  using Long = void(NpcMoveCtrlTypeEnum, NpcPatrolType, const std::vector<PatrolInfo>&, Vec3, Quat);
  HOOK(script::overload<Long>(&NpcPatrolNormalModel::SetPatrolInfo), this, gait, kind, route, origin, rotation);
  // Current and next target both begin at the origin, so no goal of an earlier patrol is left
  // over.
  view->lifeData.currTargetPoint = view->lifeData.nextPatrolPoint = originPos = origin;
  moveType = gait;
  patrolType = kind;
  // An empty route, or a kind that does not follow points, leaves the queue as it was; it is not
  // cleared.
  if (!route.empty() && FollowsPoints(kind)) patrolInfoQueue = PointsOf(route);
}

void NpcPatrolNormalModel::InitialTrigger() {
  HOOK(&NpcPatrolNormalModel::InitialTrigger, this);
  if (!autoPatrol) CommonTriggerFun::Listen(triggerUnit, Act<&NpcPatrolNormalModel::OnTargetEnterTrigger>(this));
}

void NpcPatrolNormalModel::ClearTriggerAction() {
  HOOK(&NpcPatrolNormalModel::ClearTriggerAction, this);
  CommonTriggerFun::Forget(triggerUnit, Act<&NpcPatrolNormalModel::OnTargetEnterTrigger>(this));
}

void NpcPatrolNormalModel::ClearPatrol() {
  HOOK(&NpcPatrolNormalModel::ClearPatrol, this);
  ClearTriggerAction();
}

void NpcPatrolNormalModel::OnTargetEnterTrigger(Collider* other) {
  HOOK(&NpcPatrolNormalModel::OnTargetEnterTrigger, this, other);
  // The name is checked before the exchange, so that a character who is not meant does not use up
  // the single start. Later entries neither restart the patrol nor repeat the talk.
  if (!IsMeant(enterTriggerTargetName, other) || !std::exchange(firstEnterTrigger, false)) return;
  startFirstPatorl = true;
  DoPatrolTalkData();
}

void NpcPatrolNormalModel::DoPatrolTalkData() {
  HOOK(&NpcPatrolNormalModel::DoPatrolTalkData, this);
  view->Say(view->talkData.patrolInfo);
}

bool NpcPatrolNormalModel::GetNextPatrolPath(PatrolPointInfo& point) {
  HOOK(&NpcPatrolNormalModel::GetNextPatrolPath, this, point);
  if (patrolType == NpcPatrolType::Random) return GetNextRandomPath(point);
  if (patrolType == NpcPatrolType::Cycle) return GetNextCyclePath(point);
  // A kind other than the three gives false and leaves point as it was.
  return patrolType == NpcPatrolType::Once && GetNextOncePath(point);
}

bool NpcPatrolNormalModel::GetNextRandomPath(PatrolPointInfo& point) {
  HOOK(&NpcPatrolNormalModel::GetNextRandomPath, this, point);
  // With the defaults, the stop is drawn about originPos with range 15 and a stay of 3. If the
  // drawn spot cannot be reached, GetTargetPos gives back originPos, so there is always a stop and
  // the result is true.
  point = {GetTargetPos(originPos, randomPatrolRadius), randomPatrolFixedStayTime};
  return true;
}

bool NpcPatrolNormalModel::GetNextCyclePath(PatrolPointInfo& point) {
  HOOK(&NpcPatrolNormalModel::GetNextCyclePath, this, point);
  return TakeNext(patrolInfoQueue, NpcPatrolType::Cycle, point);
}

bool NpcPatrolNormalModel::GetNextOncePath(PatrolPointInfo& point) {
  HOOK(&NpcPatrolNormalModel::GetNextOncePath, this, point);
  return TakeNext(patrolInfoQueue, NpcPatrolType::Once, point);
}

Vec3 NpcPatrolNormalModel::GetTargetPos(const PatrolPointInfo& point) {
  HOOK(script::overload<Vec3(const PatrolPointInfo&)>(&NpcPatrolNormalModel::GetTargetPos), this, point);
  // A random stop has already been drawn and checked by the other overload in GetNextRandomPath.
  // It is returned unchanged, so it is not scattered a second time.
  if (!FollowsPoints(patrolType)) return point.patrolPoint;
  return EndOfWayTo(LNPCDecisionTools::GetRandomTargetPoint(point.patrolPoint), point.patrolPoint);
}

Vec3 NpcPatrolNormalModel::GetTargetPos(Vec3 position, float range) {
  HOOK(script::overload<Vec3(Vec3, float)>(&NpcPatrolNormalModel::GetTargetPos), this, position, range);
  return EndOfWayTo(LNPCDecisionTools::GetRondomPointWithOriginPoint(position, range), position);
}

Vec3 NpcPatrolNormalModel::EndOfWayTo(Vec3 position, Vec3 otherwise) {
  // The check has to run first, because it fills the tempPath whose corners are read next. The
  // result is the end of the computed way, which need not equal position. Without a way, or with
  // one that has no corners, the caller's fallback is returned.
  return JudgePointIsItReachable(position) && !tempPath.corners.empty() ? tempPath.corners.back() : otherwise;
}

bool NpcPatrolNormalModel::JudgePointIsItReachable(Vec3 position) {
  HOOK(&NpcPatrolNormalModel::JudgePointIsItReachable, this, position);
  // An NPC without an agent can reach nothing, so the GetTargetPos overloads then return the
  // unscattered point.
  return view->m_Agent && view->m_Agent->CalculatePath(position, tempPath);
}

struct PatrolAgent {
  static NavAgent* get_Agent(const NpcPatrolNormalModel& patrol) { return patrol.view->m_Agent.Get(); }
};
// The constant exists for its initialiser, which registers get_Agent when the program's static
// objects are set up. The getter reads the agent from the view at each call, so it may return
// null.
const bool kPatrolAgentExposed = script::Expose<&PatrolAgent::get_Agent>("NpcPatrolNormalModel");

}  // namespace game::offline
