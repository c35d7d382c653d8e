// The reasons for which a BaseNpcUnit walks: its patrol, an enemy, a box.
#include "game/offline/Offline.h"
#include "game/offline/scripted/BaseNpcUnit.h"

namespace game::offline {

bool BaseNpcUnit::GetNextPatrolPath(Vec3& point) {
  HOOK(&BaseNpcUnit::GetNextPatrolPath, this, point);
  if (patrolType == NpcPatrolType::Random) return GetNextRandomPath(point);
  if (patrolType == NpcPatrolType::Cycle) return GetNextCyclePath(point);
  return patrolType == NpcPatrolType::Once && GetNextOncePath(point);
}

bool BaseNpcUnit::GetNextRandomPath(Vec3& point) {
  HOOK(&BaseNpcUnit::GetNextRandomPath, this, point);
  point = LNPCDecisionTools::GetRondomPointWithOriginPoint(originPos, randomPatrolRadius);
  return true;
}

bool BaseNpcUnit::GetNextCyclePath(Vec3& point) {
  HOOK(&BaseNpcUnit::GetNextCyclePath, this, point);
  return TakeNext(patrolQueue, NpcPatrolType::Cycle, point);
}

bool BaseNpcUnit::GetNextOncePath(Vec3& point) {
  HOOK(&BaseNpcUnit::GetNextOncePath, this, point);
  return TakeNext(patrolQueue, NpcPatrolType::Once, point);
}

bool BaseNpcUnit::SetOutForNextPoint(const char* logLine) {
  if (!GetNextPatrolPath(currTargetPoint)) return false;
  _view->lifeData.currTargetPoint = _view->lifeData.nextPatrolPoint = currTargetPoint;
  Log::Info("{}", logLine);
  PathfindingStart();
  return true;
}

void BaseNpcUnit::PathfindingStart() {
  HOOK(&BaseNpcUnit::PathfindingStart, this);
  _view->lifeData.isPathfinding = true;
  pathfindingType = PathfindingTypeEnum::Patrol;
  _view->CtrlMove();
}

void BaseNpcUnit::ArrivePatrolPoint() {
  HOOK(&BaseNpcUnit::ArrivePatrolPoint, this);
  Log::Info("{}到达巡逻目标", Owner().name);
  if (SetOutForNextPoint("得到新巡逻目标")) return;
  Log::Info("得不到新的巡逻目标");
  _view->CtrlIdle();
}

IBattleAgent* BaseNpcUnit::BattleTarget() const {
  HOOK_AS("BaseNpcUnit.get_BattleTarget", &BaseNpcUnit::BattleTarget, this);
  return _view->lifeData.battleTarget.Get();
}

void BaseNpcUnit::SetRecordBT(IBattleAgent* found) {
  _view->lifeData.recordBT = found;
}

void BaseNpcUnit::SeachBattleUnit() {
  HOOK(&BaseNpcUnit::SeachBattleUnit, this);
  LNPCGlobalInfo::Manager().SearchEnemyBattleUnit(this);
}

void BaseNpcUnit::OnSearchBattleUnit() {
  HOOK_OVER(&BaseNpcUnit::OnSearchBattleUnit, IBattleAgent::OnSearchBattleUnit, this);
  Log::Info("搜索到敌对单位");
  if (!ChangeNpcState(NpcStateEnum::Battle)) return;
  Log::Info("可切换到战斗状态");
  OffLineNpcLifeCycleData& life = _view->lifeData;
  life.battleTarget = life.recordBT;
  life.currTargetPoint = life.battleTarget->Pos()->Position();
  _view->CtrlMove();
}

void BaseNpcUnit::TempBattleUnitJudge() {
  HOOK(&BaseNpcUnit::TempBattleUnitJudge, this);
  if (BattleTarget() && BattleTarget()->HP() <= 0) _view->lifeData.battleTarget = nullptr;
}

void BaseNpcUnit::BattleTargetWithNull() {
  HOOK(&BaseNpcUnit::BattleTargetWithNull, this);
  if (npcState != NpcStateEnum::Battle || BattleTarget() || !ChangeNpcState(NpcStateEnum::Patrol)) return;
  Log::Info("目标死亡,成功切换到巡逻态");
  _view->CtrlMove();
}

void BaseNpcUnit::BattleEscape() {
  HOOK(&BaseNpcUnit::BattleEscape, this);
}

void BaseNpcUnit::UpdateBattleTargetPos() {
  HOOK(&BaseNpcUnit::UpdateBattleTargetPos, this);
  Log::Info("更新寻路目标为战斗目标的位置");
  if (!BattleTarget() || pathfindingType != PathfindingTypeEnum::Pursuit) return;
  _view->m_Agent->isStopped = false;
  _view->m_Agent->SetDestination(_view->lifeData.currTargetPoint = BattleTarget()->Pos()->Position());
}

void BaseNpcUnit::ArriveBattlePoint() {
  HOOK(&BaseNpcUnit::ArriveBattlePoint, this);
  Log::Info("到达攻击位置");
  Strike();
  AttackJudgement.AddOnce(Act<&BaseNpcUnit::UpdateJudgeAttack>(this));
}

void BaseNpcUnit::UpdateJudgeAttack() {
  HOOK(&BaseNpcUnit::UpdateJudgeAttack, this);
  if (!BattleTarget()) return;
  const bool outOfReach = DistanceToTarget() >= _view->lifeData.endReachedDis;
  _view->lifeData.isPathfinding = outOfReach;
  outOfReach ? _view->CtrlMove() : Strike();
}

void BaseNpcUnit::ExitAttackAction() {
  HOOK(&BaseNpcUnit::ExitAttackAction, this);
  if (!BattleTarget()) return;
  LNPCDecisionTools::RotateTarget(&Owner(), BattleTarget()->Pos(), 90);
  if (DistanceToTarget() < endReachedDis) {
    Log::Info("此次攻击结束，在范围内");
    return Strike();
  }
  Log::Info("此次攻击结束，重新寻路");
  _view->m_Agent->isStopped = false;
  _view->lifeData.isPathfinding = true;
}

void BaseNpcUnit::Strike() {
  _view->Wishes().atkVote = BattleTarget() ? BattleTarget()->Pos()->Position() : _view->lifeData.currTargetPoint;
  _view->CtrlAttack();
}

float BaseNpcUnit::DistanceToTarget() const {
  return GroundDistance(Owner().Position(), BattleTarget()->Pos()->Position());
}

void BaseNpcUnit::SeachCollectionBox() {
  HOOK(&BaseNpcUnit::SeachCollectionBox, this);
  LNPCGlobalInfo::Manager().SearchCollection(this);
}

void BaseNpcUnit::OnSearchCollectUnit() {
  HOOK(&BaseNpcUnit::OnSearchCollectUnit, this);
  if (!ChangeNpcState(NpcStateEnum::Collect)) return;
  searchTargetUnit = searchedUnit;
  _view->lifeData.currTargetPoint = searchTargetUnit->Pos()->Position();
  _view->CtrlMove();
}

void BaseNpcUnit::ArriveCurrTargetPoint() {
  HOOK(&BaseNpcUnit::ArriveCurrTargetPoint, this);
  Log::Info("{}到达目标", Owner().name);
  _view->CtrlSearch();
  currState = AI_State::Collect;
}

void BaseNpcUnit::UpdateCollectState() {
  HOOK(&BaseNpcUnit::UpdateCollectState, this);
  if (npcState != NpcStateEnum::Collect || !std::exchange(_view->lifeData.searchOver, false)) return;
  Log::Info("采集结束");
  FinishCollecting("采集状态结束，成功切换到巡逻状态");
}

void BaseNpcUnit::ExitSearchAction() {
  HOOK(&BaseNpcUnit::ExitSearchAction, this);
  Log::Info("事件退出采集");
  FinishCollecting("采集结束后成功切换到巡逻态");
}

void BaseNpcUnit::FinishCollecting(const char* logLine) {
  if (searchTargetUnit) searchTargetUnit->isEmpty = true;
  if (!ChangeNpcState(NpcStateEnum::Patrol)) return;
  Log::Info("{}", logLine);
  _view->CtrlMove();
}

}  // namespace game::offline
