#include "game/offline/scripted/Walkers.h"

#include "game/offline/Offline.h"

namespace game::offline {

bool AgentWalk::OverPathJudge(NavAgent* walker, Vec3 self, Vec3 target) {
  HOOK(&AgentWalk::OverPathJudge, this, walker, self, target);
  return walker->Corners().size() <= 1 || GetWithTargetDic(self, target) < endReachedDis;
}

float AgentWalk::GetWithTargetDic(Vec3 a, Vec3 b) {
  HOOK(&AgentWalk::GetWithTargetDic, this, a, b);
  return GroundDistance(a, b);
}

void AgentWalk::TakeAgentOf(Object& owner) {
  agent = owner.Get<NavAgent>();
  patrolQueue = PointsOf(patrolPoints);
}

bool AgentWalk::HasArrived() {
  return OverPathJudge(&*agent, agent->Owner().Position(), currTargetPoint);
}

void AgentWalk::HeadFor(Vec3 point) {
  agent->SetDestination(currTargetPoint = point);
}

Vec3 FixedPatrolUnit::GetPatrolPoint() {
  HOOK(&FixedPatrolUnit::GetPatrolPoint, this);
  Vec3 next = Owner().Position();
  TakeNext(patrolQueue, NpcPatrolType::Cycle, next);
  return next;
}

void FixedPatrolUnit::UpdateRePath() {
  HOOK(&FixedPatrolUnit::UpdateRePath, this);
  if (HasArrived()) HeadFor(GetPatrolPoint());
}

void RandomPatrolUnit::OnStarted() {
  TakeAgentOf(Owner());
  originPos = Owner().Position();
  HeadFor(GetRondomPointWithOriginPoint(originPos, radius));
}

Vec3 RandomPatrolUnit::GetRondomPointWithOriginPoint(Vec3 origin, float range) {
  HOOK(&RandomPatrolUnit::GetRondomPointWithOriginPoint, this, origin, range);
  const Vec3 point = LNPCDecisionTools::GetRondomPointWithOriginPoint(origin, range);
  Log::Info("取得的点({}, 0,{})", point.x - origin.x, point.z - origin.z);
  return point;
}

void RandomPatrolUnit::RotateTarget(Object* self, Object* target, float speed) {
  HOOK(&RandomPatrolUnit::RotateTarget, this, self, target, speed);
  LNPCDecisionTools::RotateTarget(self, target, speed);
}

void RandomPatrolUnit::UpdateRePath() {
  HOOK(&RandomPatrolUnit::UpdateRePath, this);
  if (HasArrived()) HeadFor(GetRondomPointWithOriginPoint(originPos, radius));
}

void FixedOncePatrolUnit::OnStarted() {
  TakeAgentOf(Owner());
  triggerFun = CommonTriggerFun::Serve(*this);
}

Vec3 FixedOncePatrolUnit::GetPatrolPoint() {
  HOOK(script::overload<Vec3()>(&FixedOncePatrolUnit::GetPatrolPoint), this);
  if (Vec3 next; GetPatrolPoint(next)) return next;
  throw std::out_of_range("the route has no point left");
}

bool FixedOncePatrolUnit::GetPatrolPoint(Vec3& point) {
  HOOK(script::overload<bool(Vec3&)>(&FixedOncePatrolUnit::GetPatrolPoint), this, point);
  return TakeNext(patrolQueue, NpcPatrolType::Once, point);
}

void FixedOncePatrolUnit::EnterTrigger(Collider* other) {
  HOOK(&FixedOncePatrolUnit::EnterTrigger, this, other);
  testStartPatrol = true;
}

void FixedOncePatrolUnit::ExitTrigger(Collider* other) {
  HOOK(&FixedOncePatrolUnit::ExitTrigger, this, other);
}

void FixedOncePatrolUnit::StayTrigger(Collider* other) {
  HOOK(&FixedOncePatrolUnit::StayTrigger, this, other);
}

void FixedOncePatrolUnit::UpdateRePath() {
  HOOK(&FixedOncePatrolUnit::UpdateRePath, this);
  if (!testStartPatrol || !HasArrived()) return;
  if (patrolQueue.empty()) return Log::Info("Finish");
  HeadFor(GetPatrolPoint());
  LNPCGlobalInfo::Manager().TestExecuteNotice(this);
}

void FixedOncePatrolPassiveUnit::OnNotice(UnitsBase* target) {
  HOOK(&FixedOncePatrolPassiveUnit::OnNotice, this, target);
  Log::Info("收到commander通告");
  if (!commander) return;
  currTargetPoint = commander->currTargetPoint;
  testStartPatrol = true;
}

void FixedOncePatrolPassiveUnit::UpdatePatrolState() {
  HOOK(&FixedOncePatrolPassiveUnit::UpdatePatrolState, this);
  if (HasArrived()) testStartPatrol = false;
}

void FixedOncePatrolPassiveUnit::UpdateRePath() {
  HOOK(&FixedOncePatrolPassiveUnit::UpdateRePath, this);
  if (std::exchange(testStartPatrol, false)) HeadFor(currTargetPoint);
}

void BattlePatrolUnit::OnStarted() {
  TakeAgentOf(Owner());
  currTargetPoint = Owner().Position();  // the sensor runs first, and would lead the unit to the world's origin
  camp = Camp::Yellow;
  enemyCamp = {Camp::Red};
  friendCamp = {Camp::Green};
}

OffLineCharactorView* BattlePatrolUnit::view() {
  HOOK_AS("BattlePatrolUnit.get_view", &BattlePatrolUnit::view, this);
  if (!_view) _view = Owner().Get<OffLineCharactorView>();
  return _view.Get();
}

bool BattlePatrolUnit::GetPatrolPoint(Vec3& point) {
  HOOK(&BattlePatrolUnit::GetPatrolPoint, this, point);
  return TakeNext(patrolQueue, NpcPatrolType::Once, point);
}

void BattlePatrolUnit::UpdateRePath() {
  HOOK(&BattlePatrolUnit::UpdateRePath, this);
  if (battleTarget || !HasArrived()) return;  // reaching a target is no arrival
  GetPatrolPoint(currTargetPoint) ? HeadFor(currTargetPoint) : Log::Info("Finish");
}

void BattlePatrolUnit::SensorUpdete() {
  HOOK_OVER(&BattlePatrolUnit::SensorUpdete, SensorUnit::SensorUpdete, this);
  if (!agent) return;
  if (!battleTarget) {
    Log::Info("设置了目标");
    isInterrupt = true;
    currPatrolPoint = currTargetPoint;
  }
  SetBattleTargetPath();
  BattleUpdate();
  SimulationBattle();
}

void BattlePatrolUnit::SetBattleTargetPath() {
  HOOK(&BattlePatrolUnit::SetBattleTargetPath, this);
  if (battleTarget)
    agent->SetDestination(battleTarget->Pos()->Position());
  else if (std::exchange(isInterrupt, false))
    agent->SetDestination(currPatrolPoint);
}

void BattlePatrolUnit::BattleUpdate() {
  HOOK(&BattlePatrolUnit::BattleUpdate, this);
  if (!battleTarget || battleTarget->HP() > 0) return;
  LNPCGlobalInfo::Manager().TestRemoveBattleUnit(std::exchange(battleTarget, nullptr).Get());
  agent->SetDestination(currTargetPoint);
  Log::Info("设置目标为空");
}

void BattlePatrolUnit::SimulationBattle() {
  HOOK(&BattlePatrolUnit::SimulationBattle, this);
  if (!battleTarget || (timer += Clock::Delta()) <= 1) return;
  timer = 0;
  battleTarget->SetHP(battleTarget->HP() - 2);
}

void BattleMonsterUnit::OnStarted() {
  agent = Owner().Get<NavAgent>();
  camp = Camp::Red;
  enemyCamp = {Camp::Yellow};
  friendCamp = {Camp::Green};
}

const bool kBattlePatrolUnitConstants = script::Expose<&BattlePatrolUnit::atkAngle, &BattlePatrolUnit::senderDmg>();
TYPES(FixedPatrolUnit, RandomPatrolUnit, FixedOncePatrolUnit, FixedOncePatrolPassiveUnit, BattlePatrolUnit,
      BattleMonsterUnit);

}  // namespace game::offline
