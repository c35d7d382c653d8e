#include "game/base/heroes/NpcMgr.h"

#include "game/base/heroes/DogMoveAI.h"
#include "game/base/heroes/Lesson.h"
#include "game/base/heroes/NpcView.h"
#include "game/base/work/BuildHelper.h"
#include "game/base/work/HeroFacts.h"
#include "game/base/yard/Yard.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/Resources.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/HeroRequests.h"

namespace game {
namespace {

constexpr float kLongestWalk = 30;  // seconds; enough to cross the yard twice

struct LatestNpcMgr {
  Ref<NpcMgr> manager;
};

bool IsCast(int heroId) {
  if (!IDExtensions::IsTeach(GameScene::CurrentGSID())) return true;
  const ILessonCast* lesson = Provided<ILessonCast>();
  return lesson && lesson->ShowsHero(heroId);
}

void Force(NpcView& figure, NpcAiState state) {
  figure.npcAiFsmMgr->ChangeFsmState(state, true);
}

// The hero's emblem for the craft shortens the work. At the weapon works, which know two crafts, the better emblem
// counts.
float SecondsOfWork(NpcAiState work, int heroId, const BuildingNet* building) {
  const BuildType craft = work == NpcAiState::WorkMake && building ? building->Kind() : BuildType::None;
  int percent = 0;
  for (const ArmWeaponType arm : {ArmWeaponType::Weapon, ArmWeaponType::Defense})
    percent = std::max(percent, heroes::EmblemPercent(heroId, EnumConversion::BuildTypeToEmblemType(craft, arm)));
  return float(ConfigExtensions::Value<int>(Config::HeroAnimTime)) * 100 / float(100 + percent);
}

}  // namespace

NpcMgr* NpcMgr::Instance() {
  HOOK_AS("NpcMgr.get_Instance", &NpcMgr::Instance);
  return PerWorld<LatestNpcMgr>().manager.Get();
}

void NpcMgr::OnCreated() {
  On<&NpcMgr::OnWork>(NpcEvent::SetNpcWork);
  On<&NpcMgr::OnStop>(NpcEvent::StopNpcWork);
  On<&NpcMgr::AddNewNpc>(NpcEvent::RegistNewNpc);
  On<&NpcMgr::OnWorkNow>(NpcEvent::SetNpcState_Now);
  On<&NpcMgr::RemoveNpc>(NpcEvent::RemoveNpc);
  PerWorld<LatestNpcMgr>().manager = this;
}

void NpcMgr::OnStarted() {
  if (isSimple) Initial();
}

void NpcMgr::ProcessEvent(MsgBase* msg) {
  HOOK_OVER(&NpcMgr::ProcessEvent, MsgProcess::ProcessEvent, this, msg);
  MsgProcess::ProcessEvent(msg);
}

void NpcMgr::Initial() {
  HOOK(&NpcMgr::Initial, this);
  for (const auto& [id, hero] : model::Heroes().allHeroNet) {
    if (hero->heroLockState == HeroLockState::Unlock && IsCast(id)) AddNewNpc(id);
  }
  if (!IDExtensions::IsMainBuild(GameScene::CurrentGSID())) return;
  dogIsOut_ = !model::Missions().dogAtHome;
  model::Player().dayType == DayType::Night ? NpcToSleep() : DogToBorn();
}

NpcView* NpcMgr::Figure(int heroId) const {
  return currActiveNpc.Get(heroId).Get();
}

Object* NpcMgr::NpcInstantiate(int heroId) {
  HOOK(&NpcMgr::NpcInstantiate, this, heroId);
  return Resources::LoadGO(fmt::format("Build_{0}_", heroId), "Character/Hero/");
}

void NpcMgr::AddNewNpc(int heroId) {
  HOOK(&NpcMgr::AddNewNpc, this, heroId);
  if (Figure(heroId) || !model::Heroes().Find(heroId)) return;
  Object* object = NpcInstantiate(heroId);
  if (!object) return;
  auto& figure = object->Add<NpcView>();
  figure.originalScale = object->LocalScale();
  figure.Initial(heroId);
  currActiveNpc.Set(heroId, &figure);
}

void NpcMgr::RemoveNpc(int heroId) {
  HOOK(&NpcMgr::RemoveNpc, this, heroId);
  if (NpcView* figure = Figure(heroId)) figure->Remove();
  currActiveNpc.Remove(heroId);
}

void NpcMgr::OnWork(const NpcMsgBase& order) {
  NpcView* figure = Figure(order.id);
  if (!figure) return;
  figure->SetPos(order.pos.x, order.pos.y, order.pos.z, false);
  figure->SetLookPos(order.lookAtPos.x, order.lookAtPos.y, order.lookAtPos.z, false);
  figure->SetUsePos(order.usePos.x, order.usePos.y, order.usePos.z, false);
  figure->SetUseLookPos(order.useLookPos.x, order.useLookPos.y, order.useLookPos.z, false);
  const bool isAChat = order.targetState == NpcAiState::ChatWithMainRole;  // a chat does not end the hero's job
  if (!isAChat) figure->currNpcData->currNpcState = order.targetState;
  Force(*figure, order.targetState);
}

void NpcMgr::OnWorkNow(const NpcMsgBase& order) {
  NpcView* figure = Figure(order.id);
  if (!figure) return;
  figure->ComeOut();
  figure->SetPos(order.pos.x, order.pos.y, order.pos.z, true);
  figure->SetLookPos(order.lookAtPos.x, order.lookAtPos.y, order.lookAtPos.z, true);
  figure->currNpcData->currNpcState = order.targetState;
  Force(*figure, order.targetState);
}

// If the job ends at night, the hero goes on sleeping.
void NpcMgr::OnStop(int heroId) {
  NpcView* figure = Figure(heroId);
  if (!figure) return;
  figure->currNpcData->currNpcState = NpcAiState::Think;
  figure->Owner().SetActive(true);
  Force(*figure, bedtime_ ? NpcAiState::Sleep : NpcAiState::Think);
  SaveNpcGrid();
}

void NpcMgr::SaveNpcGrid() {
  HOOK(&NpcMgr::SaveNpcGrid, this);
  const BuildSceneMap* map = BuildSceneMap::map();
  if (!map) return;
  HeroStatusRequest request;
  for (const auto& [id, figure] : currActiveNpc) {
    const Int2 cell = map->GetNodeOnMap(figure->LastSeenAt());
    request.statuses.push_back({figure->currNpcData->heroGUID, cell.x, cell.y});
  }
  request.Request();
}

void NpcMgr::NpcToSleep() {
  HOOK(&NpcMgr::NpcToSleep, this);
  bedtime_ = true;
  for (const auto& [id, figure] : currActiveNpc) Force(*figure, NpcAiState::Sleep);
  SaveNpcGrid();
  DogToSleep();
}

void NpcMgr::NpcToBorn() {
  HOOK(&NpcMgr::NpcToBorn, this);
  bedtime_ = false;
  for (const auto& [id, figure] : currActiveNpc) {
    const NpcAiState order = figure->currNpcData->currNpcState;
    if (order != NpcAiState::GoMarch && order != NpcAiState::GoPVP) Force(*figure, NpcAiState::Born);
  }
  SaveNpcGrid();
  DogToBorn();
}

void NpcMgr::DogToBorn() {
  HOOK(&NpcMgr::DogToBorn, this);
  if (dogAI || bedtime_ || !model::Missions().dogAtHome || !IDExtensions::IsMainBuild(GameScene::CurrentGSID())) return;
  const Object* dog = Resources::LoadGO("GermanShepherdLP", "Character/Dog/");
  dogAI = dog ? dog->Get<DogMoveAI>() : nullptr;
  if (!dogAI) return;
  dogAI->Arrive(std::exchange(dogIsOut_, false));
  SendMsgEasy(UIProgressBar::ShowDogPop, &dogAI->Owner());
}

void NpcMgr::DogToSleep() {
  HOOK(&NpcMgr::DogToSleep, this);
  if (!dogAI) return;
  dogIsOut_ = dogAI->outState;
  if (dogAI->isBesideOldMan) SendMsgEasy(UIMainPanel::HideFeedingDogBtn);  // a destroyed collider sends no exit
  Destroy(&std::exchange(dogAI, nullptr)->Owner());
}

Routine NpcMgr::DogReturnTimeRun2Wake(float waitTime) {
  HOOK_ROUTINE(&NpcMgr::DogReturnTimeRun2Wake, this, waitTime);
  const Ref<NpcMgr> self = this;  // the session runs this routine, and may outlive the base
  AWAIT(Seconds(waitTime));
  if (self && dogAI) dogAI->CalmDown();
}

void NpcMgr::Order(NpcAiState aiState, int heroID, const BuildingNet& building, Action<> act) {
  UIWindows::Outdate();  // the open windows must show the hero as busy and the order's goods as set aside
  if (NpcMgr* manager = Instance())
    manager->Run(manager->InvokeRequest(aiState, heroID, BuildCell::Of(building), std::move(act)));
  else if (act)
    act();
}

Routine NpcMgr::InvokeRequest(NpcAiState aiState, int heroID, Ref<BuildCell> cell, Action<> act) {
  HOOK_ROUTINE(&NpcMgr::InvokeRequest, this, aiState, heroID, cell, act);
  const auto task = std::make_shared<Task>();
  *task = {aiState, heroID, cell ? cell->Build() : nullptr, act};
  tasks_.push_back(task);
  const AtEnd finish(this, [task](NpcMgr& manager) { manager.Finish(task); });
  const Ref<NpcView> figure = Figure(heroID);
  if (!cell || !figure) co_return;

  if (task->building) task->building->inTaskWork = true;
  const FigurePoint point = cell->GetWorkPoint(1);
  const NpcMsgBase order{heroID, aiState, point.position, point.lookAt};
  SendMsgEasy(NpcEvent::SetNpcWork, order);
  const double giveUp = Clock::PreciseTime() + kLongestWalk;
  AWAIT(Until([=] {
    return !figure || figure->AiState() != aiState || !figure->IsOnTheWay() || Clock::PreciseTime() > giveUp;
  }));
  AWAIT(Seconds(SecondsOfWork(aiState, heroID, task->building.get())));
}

NpcAiState NpcMgr::TaskAt(const BuildingNet& building) {
  const NpcMgr* manager = Instance();
  if (!manager) return NpcAiState::None;
  for (const auto& task : manager->tasks_)
    if (task->building.get() == &building) return task->state;
  return NpcAiState::None;
}

void NpcMgr::FinishTasks() {
  for (const auto& task : std::vector(tasks_)) {
    if (!task->isDone && !Finish(task)) PerWorld<ForgottenOrders>().heroes.push_back(task->heroId);
    Release(task);
  }
}

// The hero, the building and the goods stay reserved until the server has answered. Otherwise the player could give the
// same order again, and pay twice.
bool NpcMgr::Finish(const std::shared_ptr<Task>& task) {
  if (std::exchange(task->isDone, true)) return true;
  task->messenger = &Owner().AddChild("Messenger");
  const RequestLock::Outcome answered{this, [this, task](const NetMessage&) { Release(task); }};
  const bool isSent = task->act && RequestLock::Around(task->messenger.Get(), task->act, answered);
  if (!isSent) Release(task);
  return isSent;
}

void NpcMgr::Release(const std::shared_ptr<Task>& task) {
  if (std::erase(tasks_, task) == 0) return;
  UIWindows::Outdate();
  if (task->messenger) Destroy(task->messenger.Get());
  task->act = nullptr;
  if (task->building) task->building->inTaskWork = false;
  const HeroAttribute* hero = model::Heroes().Find(task->heroId);
  if (!hero || hero->currNpcState != task->state) return;  // the hero has another order by now
  model::Heroes().StopNpcWork(task->heroId);
  SendMsgEasy(NpcEvent::StopNpcWork, task->heroId);
}

TYPES(NpcMgr);

}  // namespace game
