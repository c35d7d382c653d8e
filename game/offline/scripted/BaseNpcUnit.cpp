#include "game/offline/scripted/BaseNpcUnit.h"

#include "game/offline/Offline.h"

namespace game::offline {

bool INpcBag::AddContent(int id, int number) {
  HOOK(&INpcBag::AddContent, this, id, number);
  content.Set(id, content.Get(id) + number);
  return true;
}

bool INpcBag::SubContent(int id, int number) {
  HOOK(&INpcBag::SubContent, this, id, number);
  int* count = content.Find(id);
  if (!count) return false;
  if (*count <= number) return content.Remove(id);
  *count -= number;
  return true;
}

OffLineCharactorView* BaseNpcUnit::view() const {
  HOOK_AS("BaseNpcUnit.get_view", &BaseNpcUnit::view, this);
  return &*_view;
}

// Other units may find this one before it has started.
void BaseNpcUnit::OnCreated() {
  _view = Owner().Get<NPCOfflineView>();
  SensorUnit::OnCreated();
}

void BaseNpcUnit::OnStarted() {
  InitialByteCamp();
  _view->lifeData.pos = &Owner();
  originPos = Owner().Position();
  patrolQueue = PointsOf(patrolPoints);
  npcState = NpcStateEnum::Patrol;
  InitialNpcState();
  SetHP(_view->Numbers().maxHp = float(tempHP));
  content = {};
  isPatrol = true;
  SetOutForNextPoint("开始__得到新巡逻目标");
}

void BaseNpcUnit::OnFrame() {
  UpdateNpcState();
  OnPursuit.Raise();
  UnitDead();
  AttackJudgement.Raise();
  if (!_view->lifeData.isPathfinding || npcState == NpcStateEnum::Dead) return;
  _view->m_Agent->isStopped = false;  // the registry has stopped the agent at the end of the last walk
  _view->ctrl.CtrlNormalMove(NpcMoveCtrlTypeEnum::Run);
}

void BaseNpcUnit::SensorUpdete() {
  HOOK_OVER(&BaseNpcUnit::SensorUpdete, SensorUnit::SensorUpdete, this);
  if (openSearchCollect) SeachCollectionBox();
  if (openSearchMonster) SeachBattleUnit();
  TempBattleUnitJudge();
}

void BaseNpcUnit::InitialNpcState() {
  HOOK(&BaseNpcUnit::InitialNpcState, this);
  using enum NpcStateEnum;
  allState = {{Patrol, 0}, {Collect, 1}, {Battle, 2}, {Dead, 3}, {Escape, 4}};
  priorityTab = {{1, 1, 1, 1, 0}, {1, 0, 1, 1, 0}, {1, 0, 0, 1, 1}, {0, 0, 0, 0, 0}, {1, 0, 0, 1, 0}};
}

bool BaseNpcUnit::ChangeNpcState(NpcStateEnum target) {
  HOOK(&BaseNpcUnit::ChangeNpcState, this, target);
  const int *from = allState.Find(npcState), *to = allState.Find(target);
  if (!from || !to || !priorityTab.at(*from).at(*to)) return false;
  beforNpcState = std::exchange(npcState, target);
  ClearBeforeState(beforNpcState);
  ExcuteTargetNpcState(target);
  return true;
}

void BaseNpcUnit::ClearBeforeState(NpcStateEnum left) {
  HOOK(&BaseNpcUnit::ClearBeforeState, this, left);
  if (left == NpcStateEnum::Battle) {
    Log::Info("将战斗对象置空");
    _view->lifeData.battleTarget = nullptr;
  } else if (left == NpcStateEnum::Collect) {
    Log::Info("将采集目标置空");
    searchTargetUnit = nullptr;
  }
}

void BaseNpcUnit::ExcuteTargetNpcState(NpcStateEnum entered) {
  HOOK(&BaseNpcUnit::ExcuteTargetNpcState, this, entered);
  OffLineNpcLifeCycleData& life = _view->lifeData;
  if (entered == NpcStateEnum::Battle) {
    pathfindingType = PathfindingTypeEnum::Pursuit;
  } else if (entered == NpcStateEnum::Collect) {
    pathfindingType = PathfindingTypeEnum::Collect;
    life.searchOver = false;  // left over from a search that a fight has interrupted
  } else if (entered == NpcStateEnum::Patrol) {
    pathfindingType = PathfindingTypeEnum::Patrol;
    // An NPC without a route has no point to go back to, and would walk to the world's origin.
    life.currTargetPoint = life.nextPatrolPoint == Vec3{} ? originPos : life.nextPatrolPoint;
  } else {
    return;
  }
  life.isPathfinding = true;
}

void BaseNpcUnit::UpdateNpcState() {
  HOOK(&BaseNpcUnit::UpdateNpcState, this);
  if (npcState == NpcStateEnum::Collect) return UpdateCollectState();
  if (npcState != NpcStateEnum::Battle) return;
  BattleTargetWithNull();
  BattleEscape();
  if (_view->lifeData.isPathfinding) UpdateBattleTargetPos();
}

void BaseNpcUnit::BeHurt(IBattleAgent* sender, HurtSendType hurtType) {
  HOOK(script::overload<void(IBattleAgent*, HurtSendType)>(&BaseNpcUnit::BeHurt), this, sender, hurtType);
  SetHP(HP() - std::trunc(sender->senderDmg()));
  HP() > 0 ? _view->CtrlHurt() : _view->CtrlDie();
}

void BaseNpcUnit::BeHurt() {
  HOOK(script::overload<void()>(&BaseNpcUnit::BeHurt), this);
  _view->CtrlHurt();
}

void BaseNpcUnit::UnitDead() {
  HOOK(&BaseNpcUnit::UnitDead, this);
  if (HP() > 0 || !ChangeNpcState(NpcStateEnum::Dead)) return;
  Log::Info("成功切到死亡状态");
  _view->UnitDead();
  LNPCGlobalInfo::Manager().UnRegisterUnit(this);
  _view->m_Agent->SetEnabled(false);
  Run(DelayDestoryObj());
}

Routine BaseNpcUnit::DelayDestoryObj() {
  HOOK_ROUTINE(&BaseNpcUnit::DelayDestoryObj, this);
  Log::Info("销毁");
  AWAIT(Seconds(5));
  Destroy(&Owner());
}

void BaseNpcUnit::Attack() {
  HOOK(&BaseNpcUnit::Attack, this);
}

struct StateProperties {
  static NpcStateEnum& get_CurrNpcState(BaseNpcUnit& unit) { return unit.npcState; }
  static NpcStateEnum& get_BeforeNpcState(BaseNpcUnit& unit) { return unit.beforNpcState; }
};
const bool kNpcStatesExposed =
    script::Expose<&StateProperties::get_CurrNpcState, &StateProperties::get_BeforeNpcState>("BaseNpcUnit");

TYPES(BaseNpcUnit, AI_State, NpcStateEnum, BattleType, StrategyState);

}  // namespace game::offline
