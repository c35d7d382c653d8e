/*
 * Creates NPCs in waves and keeps count of them through a monitor on each pooled NPC. The clock,
 * the trigger and a hit all just set bornOrder; BornOrderMonitor sees it in OnFrame and starts
 * NpcGenerate once. Each birth raises curAliveCount and bornNum in configData, and a death
 * reported by the monitor lowers only curAliveCount. Initial must have set configData before the
 * first frame, and OnDestroyed takes the factory's listeners off the trigger and the monitors.
 */
#include "game/offline/units/NpcUnitFactory.h"

#include "game/framework/tools/PoolManager.h"
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

NpcPatrolType KindFor(NpcPatrolType kind, const NpcUnitFactory::Route& route) {
  // A route without entries cannot be followed, so Cycle and Once become Random; None stays None.
  return route.empty() && FollowsPoints(kind) ? NpcPatrolType::Random : kind;
}

}  // namespace

void UnitFactoryMonitor::DeadStateMonitor() {
  HOOK(&UnitFactoryMonitor::DeadStateMonitor, this);
  // The factory's listener removes itself from this signal while it is being raised.
  Act_OnUnitDead.Raise(this);
}

void UnitFactoryMonitor::SetDeadState() {
  HOOK(&UnitFactoryMonitor::SetDeadState, this);
  // The death is reported before the NPC goes back, so its old life is settled before the pool can
  // hand it out again. The pool is found by the object's name; if there is none under that name,
  // the NPC stays where it is.
  DeadStateMonitor();
  if (const auto pool = PoolManager::PoolDic().Get(Owner().name)) pool->Despawn(&Owner(), false);
}

void UnitFactoryMonitor::CallBackExample() {
  HOOK(&UnitFactoryMonitor::CallBackExample, this);
  DeadStateMonitor();
}

void UnitFactoryMonitor::OnDestroyed() {
  // Covers NPCs destroyed without SetDeadState. After an earlier report the factory is no longer
  // listening, so the death is not counted twice.
  DeadStateMonitor();
  Act_OnUnitDead.Clear();
}

void NpcUnitFactoryConfigData::ReSetReferenceConfigItem() {
  HOOK(&NpcUnitFactoryConfigData::ReSetReferenceConfigItem, this);
  for (Ref<Object>& npc : npcList) MakeTemplate(npc);
  BringIntoScene(bornPos);
  for (PatrolInfo& info : bornUnitPatrolPos) BringIntoScene(info.patrolPoint);
  // Must happen before InitialTrigger, or the factory would listen to the template instead of the
  // object in the scene.
  BringIntoScene(triggerUnit);
}

void NpcUnitFactory::Initial() {
  HOOK(&NpcUnitFactory::Initial, this);
  configData = &Owner().GetOrAdd<NpcUnitFactoryConfigData>();
  InitialTrigger();
}

void NpcUnitFactory::InitialTrigger() {
  HOOK(&NpcUnitFactory::InitialTrigger, this);
  CommonTriggerFun::Listen(configData->triggerUnit, Act<&NpcUnitFactory::OnTargetEnterTrigger>(this));
}

void NpcUnitFactory::ClearTriggerAction() {
  HOOK(&NpcUnitFactory::ClearTriggerAction, this);
  // configData is still null if the factory is destroyed before Initial has run.
  if (configData) CommonTriggerFun::Forget(configData->triggerUnit, Act<&NpcUnitFactory::OnTargetEnterTrigger>(this));
}

void NpcUnitFactory::OnFrame() {
  // The clock runs from the factory's first frame, not from the first wave, so time spent waiting
  // for a start uses up lifeTime too.
  currTime += Clock::Delta();
  JudgeAutoBorn();
  BornOrderMonitor();
  DestroyJudgement();
}

void NpcUnitFactory::OnDestroyed() {
  UnLoadMonitor();
  ClearTriggerAction();
}

void NpcUnitFactory::JudgeAutoBorn() {
  HOOK(&NpcUnitFactory::JudgeAutoBorn, this);
  // The time is tested first, so isAuto is used up only when the moment has come.
  if (configData->autoBornTime < currTime && std::exchange(configData->isAuto, false)) SetOpenBornOrder();
}

void NpcUnitFactory::OnTargetEnterTrigger(Collider* other) {
  HOOK(&NpcUnitFactory::OnTargetEnterTrigger, this, other);
  // Other objects may pass without using up firstCtrl, because the name is tested first.
  if (IsMeant(configData->enterTriggerTargetName, other) && std::exchange(firstCtrl, false)) SetOpenBornOrder();
}

void NpcUnitFactory::OnSelfBeHurt() {
  HOOK(&NpcUnitFactory::OnSelfBeHurt, this);
  // Repeated hits do no harm, since BornOrderMonitor starts the waves only once.
  if (configData->selfObjBeHurt) SetOpenBornOrder();
}

void NpcUnitFactory::SetOpenBornOrder() {
  HOOK(&NpcUnitFactory::SetOpenBornOrder, this);
  configData->bornOrder = true;
}

void NpcUnitFactory::BornOrderMonitor() {
  HOOK(&NpcUnitFactory::BornOrderMonitor, this);
  if (configData->bornOrder && std::exchange(firstBornOrder, false))
    Run(NpcGenerate(configData->npcBornInterval, configData->turnbornNum));
}

Routine NpcUnitFactory::NpcGenerate(float npcBornInterval, int turnbornNum) {
  HOOK_ROUTINE(&NpcUnitFactory::NpcGenerate, this, npcBornInterval, turnbornNum);
  // With the default limits and no deaths, five waves of two bring ten NPCs. After that the waves
  // pass empty until deaths make room, and the routine ends at the fifteenth birth or when
  // lifeTime is over.
  while (WhetherInTheLifeCycle()) {
    AWAIT(Seconds(npcBornInterval));
    for (int born = 0; born < turnbornNum && WhetherContinueToCreate(); ++born) {
      const Object& place = configData->bornPos ? *configData->bornPos : Owner();
      Object* kind = GetNpcObj();
      CreateNpcUnit(kind, place.Position(), place.Rotation(), true);
      // A missing template ends the waves for good, because firstBornOrder has already been used
      // up.
      if (!kind) co_return;
    }
    AWAIT(NextFrame());
  }
}

void NpcUnitFactory::WhetherCanCreate() {
  HOOK(&NpcUnitFactory::WhetherCanCreate, this);
}

bool NpcUnitFactory::WhetherInTheLifeCycle() {
  HOOK(&NpcUnitFactory::WhetherInTheLifeCycle, this);
  return configData->bornNum != configData->maxBornNum && currTime <= configData->lifeTime;
}

bool NpcUnitFactory::WhetherContinueToCreate() {
  HOOK(&NpcUnitFactory::WhetherContinueToCreate, this);
  return configData->bornNum < configData->maxBornNum && configData->curAliveCount < configData->curAliveMaxCount;
}

Object* NpcUnitFactory::GetNpcObj() {
  HOOK(&NpcUnitFactory::GetNpcObj, this);
  const std::vector<Ref<Object>>& kinds = configData->npcList;
  if (kinds.empty()) return nullptr;
  // The remainder keeps the index valid even if the list has become shorter since the last birth.
  Object* next = kinds[size_t(currFlag) % kinds.size()].Get();
  GetNextListPos(int(kinds.size()), currFlag);
  return next;
}

int NpcUnitFactory::GetNextListPos(int length, int& position) {
  HOOK(&NpcUnitFactory::GetNextListPos, this, length, position);
  // With length 3 the positions run 0, 1, 2, 0. The new position is both stored and returned.
  return position = position + 1 >= length ? 0 : position + 1;
}

void NpcUnitFactory::CreateNpcUnit(Object* npcObj, Vec3 pos, Quat rotation, bool useObjectPool) {
  HOOK(script::overload<void(Object*, Vec3, Quat, bool)>(&NpcUnitFactory::CreateNpcUnit), this, npcObj, pos, rotation,
       useObjectPool);
  const Vec3 scattered = LNPCDecisionTools::GetRondomPointWithOriginPoint(pos, configData->randomBornRange);
  Object* npc = PoolManager::GetPrefabFromCachePool(npcObj, scattered, rotation, nullptr);
  // Without an NPC nothing is counted, so the birth does not use up a place.
  if (!npc) return;
  const Vec3 start = GetReachableTargetPos(npc, scattered, pos);
  npc->SetPosition(start);  // an NPC could never return to a place inside a wall
  SetNpcPatrolInfo(npc, configData->moveType, configData->childPatrolType, configData->bornUnitPatrolPos, start,
                   rotation);
  AddMonitorToUnitWithObjSharePool(npc);
  CountBirth();
}

void NpcUnitFactory::CreateNpcUnit(Object* npcObj, Vec3 pos, Quat rotation) {
  HOOK(script::overload<void(Object*, Vec3, Quat)>(&NpcUnitFactory::CreateNpcUnit), this, npcObj, pos, rotation);
  if (!npcObj) return;
  Object& npc =
      Copy(*npcObj, LNPCDecisionTools::GetRondomPointWithOriginPoint(pos, configData->randomBornRange), rotation);
  // Templates are kept inactive, so the copy has to be switched on.
  npc.SetActive(true);
  SetNpcPatrolInfo(&npc, configData->moveType, configData->childPatrolType, configData->bornUnitPatrolPos);
  AddMonitorToUnit(&npc);
  CountBirth();
}

void NpcUnitFactory::CreateNpcUnit() {
  HOOK(script::overload<void()>(&NpcUnitFactory::CreateNpcUnit), this);
  if (configData->npcList.empty()) return;
  Copy(*configData->npcList.front(), Owner().Position(), Owner().Rotation()).SetActive(true);
  CountBirth();
}

void NpcUnitFactory::CountBirth() {
  // curAliveCount limits how many live at once and falls with deaths; bornNum limits the total and
  // does not.
  ++configData->curAliveCount;
  ++configData->bornNum;
}

Vec3 NpcUnitFactory::GetReachableTargetPos(Object* npc, Vec3 targetPos, Vec3 originPos) {
  HOOK(&NpcUnitFactory::GetReachableTargetPos, this, npc, targetPos, originPos);
  auto* agent = npc->Get<NavAgent>();
  NavMeshPath path;
  // The end of the path is used, not targetPos itself, since the path may stop short of it.
  // Without an agent, a path or corners, originPos is the fallback.
  return agent && agent->CalculatePath(targetPos, path) && !path.corners.empty() ? path.corners.back() : originPos;
}

void NpcUnitFactory::SetNpcPatrolInfo(Object* npc, NpcMoveCtrlTypeEnum gait, NpcPatrolType kind, const Route& route,
                                      Vec3 pos, Quat rotation) {
  using Long = void(Object*, NpcMoveCtrlTypeEnum, NpcPatrolType, const Route&, Vec3, Quat);
  HOOK(script::overload<Long>(&NpcUnitFactory::SetNpcPatrolInfo), this, npc, gait, kind, route, pos, rotation);
  auto* view = npc->Get<NPCOfflineView>();
  if (!view) return;
  // A pooled NPC may bring state from an earlier life, so it is reset before it gets its new
  // route. The shorter overload, used for fresh copies, leaves this out.
  view->ReSet();
  if (const auto& patrol = view->normalModel->patrolInfo)
    patrol->SetPatrolInfo(gait, KindFor(kind, route), route, pos, rotation);
}

void NpcUnitFactory::SetNpcPatrolInfo(Object* npc, NpcMoveCtrlTypeEnum gait, NpcPatrolType kind, const Route& route) {
  using Short = void(Object*, NpcMoveCtrlTypeEnum, NpcPatrolType, const Route&);
  HOOK(script::overload<Short>(&NpcUnitFactory::SetNpcPatrolInfo), this, npc, gait, kind, route);
  const auto* view = npc->Get<NPCOfflineView>();
  if (view && view->normalModel->patrolInfo)
    view->normalModel->patrolInfo->SetPatrolInfo(gait, KindFor(kind, route), route);
}

void NpcUnitFactory::SetNpcPatrolInfo(Object* npc, NpcPatrolType kind, int length,
                                      const std::vector<Ref<Object>>& points, float stayTime) {
  using ByPoints = void(Object*, NpcPatrolType, int, const std::vector<Ref<Object>>&, float);
  HOOK(script::overload<ByPoints>(&NpcUnitFactory::SetNpcPatrolInfo), this, npc, kind, length, points, stayTime);
}

void NpcUnitFactory::AddMonitorToUnit(Object* npc) {
  HOOK(&NpcUnitFactory::AddMonitorToUnit, this, npc);
  auto& monitor = npc->GetOrAdd<UnitFactoryMonitor>();
  // A pooled NPC can come back with the same monitor, so both the list and the signal take an
  // entry only once. A doubled listener would count one death twice.
  AddOnce(monitors, &monitor);
  JudgeAction(monitor.Act_OnUnitDead, Act<&NpcUnitFactory::OnCreateUnitDead>(this));
}

void NpcUnitFactory::AddMonitorToUnitWithObjSharePool(Object* npc) {
  HOOK(&NpcUnitFactory::AddMonitorToUnitWithObjSharePool, this, npc);
  AddMonitorToUnit(npc);
}

void NpcUnitFactory::AddMonitorToUnitWithObjPool(Object* npc) {
  HOOK(&NpcUnitFactory::AddMonitorToUnitWithObjPool, this, npc);
  // Looked up before AddMonitorToUnit, so that only NPCs that already had a monitor are logged.
  const auto* present = npc->Get<UnitFactoryMonitor>();
  AddMonitorToUnit(npc);
  if (present) Log::Info("{} Action数量", present->Act_OnUnitDead.Size());
}

void NpcUnitFactory::JudgeAction(Signal<UnitFactoryMonitor*>& listeners, const DeathListener& listener) {
  HOOK(&NpcUnitFactory::JudgeAction, this, listeners, listener);
  listeners.AddOnce(listener);
}

void NpcUnitFactory::OnCreateUnitDead(UnitFactoryMonitor* monitor) {
  HOOK(&NpcUnitFactory::OnCreateUnitDead, this, monitor);
  std::erase(monitors, monitor);
  // With the listener gone, further reports from this life have no effect; AddMonitorToUnit adds
  // it again at the next birth.
  monitor->Act_OnUnitDead.Remove(Act<&NpcUnitFactory::OnCreateUnitDead>(this));
  configData->curAliveCount = std::max(configData->curAliveCount - 1, 0);
}

void NpcUnitFactory::UnLoadMonitor() {
  HOOK(&NpcUnitFactory::UnLoadMonitor, this);
  // The NPCs live on after the factory, and their monitors must not call an object that is gone. A
  // monitor may itself have vanished with its NPC, hence the test.
  for (const Ref<UnitFactoryMonitor>& monitor : monitors)
    if (monitor) monitor->Act_OnUnitDead.Remove(Act<&NpcUnitFactory::OnCreateUnitDead>(this));
}

void NpcUnitFactory::DestroyJudgement() {
  HOOK(&NpcUnitFactory::DestroyJudgement, this);
  // Takes the whole owning object along, not just this component. It runs last in OnFrame, after
  // the other steps have used configData.
  if (currTime > configData->lifeTime) Destroy(&Owner());
}

Routine NpcUnitFactory::EndlessLoop() {
  HOOK_ROUTINE(&NpcUnitFactory::EndlessLoop, this);
  // test1 is a member and keeps its value: the first run logs ten times and leaves it at 11, so a
  // later run goes straight to the last message.
  while (++test1 <= 10) {
    Log::Info("while一次");
    AWAIT(NextFrame());
  }
  Log::Info("跳出循环1");
}

TYPES(NpcUnitFactory, NpcUnitFactoryConfigData, UnitFactoryMonitor);

}  // namespace game::offline
