#include "game/base/heroes/portraits/UIRoleStateItem.h"

#include "game/base/building/BuildingKind.h"
#include "game/base/heroes/HeroFacts.h"
#include "game/base/heroes/Outing.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/expeditions/DungeonInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/net/requests/HeroRequests.h"

namespace game {
namespace {

constexpr TxT kPortraitAsleep{12005}, kPortraitLeaving{12006}, kPortraitOutings{12007}, kPortraitCompany{12029};

}  // namespace

void UIRoleStateItem::Refresh(const std::shared_ptr<HeroAttribute>& hero, TaskType type) {
  HOOK(&UIRoleStateItem::Refresh, this, hero, type);
  if (isUpdate) return;
  roleData = hero;
  task = type;
  isUpdate = IsPVPE();
  cacheTime = 0;
  const kit::Node portrait(this);
  heroes::ShowFace(portrait["Icon"], hero->heroId);
  portrait["txt_Name"].Text(heroes::Role(hero->heroId).defaultName);
  portrait["txt_HeartCout"].Text(hero->GetActivityCout(ActivityType::OutCout));
  portrait["Outings_n"].Tip(TxTExtensions::txt(kPortraitOutings));
  ShowState();
  if (isUpdate) ShowCount(0, Outing::kCountdown);
}

bool UIRoleStateItem::IsPVPE() const {
  HOOK_AS("UIRoleStateItem.get_IsPVPE", &UIRoleStateItem::IsPVPE, this);
  return task != TaskType::None;
}

void UIRoleStateItem::OnFrame() {
  cacheTime += Clock::Delta();
  if (!roleData || cacheTime < 1) return;
  cacheTime -= 1;
  isUpdate ? CountSecond() : ShowState();
}

void UIRoleStateItem::CountSecond() {
  if (heroes::IsFree(roleData->heroId)) {  // somebody else has called the outing off
    if (task == TaskType::OffLineMap) model::Dungeon().recordOfflineMapCancel = false;
    return CancelPVPE();
  }
  if (Outing::IsExpedition(task)) {
    ShowCount(++nowTime, Outing::kCountdown);
    if (nowTime < Outing::kCountdown) return;
    Outing::Start(task, roleData->heroId);
    return CancelPVPE();
  }
  const IWaitingRoom::Seats seats = Outing::Seats();
  if (task != TaskType::PVPTask || seats.all == 0) return;
  ShowCount(seats.ready, seats.all);
  if (seats.ready == seats.all) CancelPVPE();
}

// The ring fills; the number is the seconds until an expedition leaves, or the players who are ready for a match.
void UIRoleStateItem::ShowCount(int count, int of) {
  const kit::Node portrait(this);
  portrait["Radal"].Fill(float(count) / float(of));
  portrait["PVPCout"].Text(Outing::IsExpedition(task) ? of - count : count);
  ShowCompany();
}

// Who waits for a match sees who else has come.
void UIRoleStateItem::ShowCompany() const {
  const IWaitingRoom::Seats seats = task == TaskType::PVPTask ? Outing::Seats() : IWaitingRoom::Seats{};
  kit::Node(this)["Company"].Show(seats.all > 0).Text(kPortraitCompany, seats.ready, seats.all);
}

void UIRoleStateItem::ShowState() {
  const BuildingProcessNet* job = IsPVPE() ? nullptr : roleData->processNet.get();
  const int length = job ? job->usedTime + job->buildLeftTime : 0;
  const kit::Node portrait(this);
  portrait["RadalObj"].Show(IsPVPE());
  ShowCompany();
  portrait["BusyIcon"].Show(job && job->status == BuildingProcessNet::kRunning);
  portrait["PushIcon"].Show(job && job->status == BuildingProcessNet::kPaused && heroes::IsFree(roleData->heroId));
  portrait["Radal"].Fill(length > 0 ? float(job->usedTime) / float(length) : 0);
  portrait["txt_State"].Text(StateLine());
}

std::string UIRoleStateItem::StateLine() const {
  const auto words = TxTExtensions::txt;
  const BuildingProcessNet* job = roleData->processNet.get();
  const NpcAiState order = roleData->currNpcState;
  if (IsPVPE()) return kit::Inked(words(kPortraitLeaving), kit::Ink::Amber);
  if (IsOut(order)) return words(TxT::role_out);
  if (job && job->status == BuildingProcessNet::kRunning) {
    const TxT doing = JobName() == TxT::UIState_Agent ? TxT::role_inWork : JobName().value_or(TxT::role_inWork);
    return fmt::format("{} <b>{}</b>", words(doing), FormatClock(job->buildLeftTime));
  }
  if (!heroes::IsFree(roleData->heroId)) return words(TxT::role_inWork);
  if (job && job->status == BuildingProcessNet::kPaused) return words(TxT::UIState_Push);
  if (model::Player().dayType == DayType::Night) return words(kPortraitAsleep);
  if (roleData->currRadiation < 1) return words(TxT::UIState_BtnFree);
  return kit::Inked(TxTExtensions::txt_f(TxT::roleProp_radiate_f1, roleData->currRadiation), kit::Ink::Short);
}

std::optional<TxT> UIRoleStateItem::JobName() const {
  const auto building = roleData->processNet ? model::Buildings().Find(roleData->processNet->buildingGUID) : nullptr;
  const auto& crew = BuildingKind::Of(building ? building->Kind() : BuildType::None).crew;
  return crew ? std::optional<TxT>(crew->portrait) : std::nullopt;
}

template <class CareRequest, class AgentRequest>
void UIRoleStateItem::SendForJob() const {
  if (JobName() == TxT::UIState_Agent) {
    AgentRequest request;
    request.heroGUID = roleData->heroGUID;
    request.Request();
  } else if (JobName()) {
    CareRequest request;
    request.heroGUID = roleData->heroGUID;
    request.buildingGUID = roleData->processNet->buildingGUID;
    request.Request();
  }
}

void UIRoleStateItem::PushCallBack() {
  HOOK(&UIRoleStateItem::PushCallBack, this);
  if (task == TaskType::OffLine || task == TaskType::PVETask) return CancelPVE();
  if (task == TaskType::OffLineMap) return kit::Ask(TxT::UIState_PVEReturn, Act<&UIRoleStateItem::CancelPVE>(this));
  if (task == TaskType::PVPTask) return kit::Ask(TxT::UIState_PVPReturn, Act<&UIRoleStateItem::CancelPVP>(this));
  SendForJob<PauseOfflineTrainRequest, OemHandlerPauseRequest>();
}

void UIRoleStateItem::WorkCallBack() {
  HOOK(&UIRoleStateItem::WorkCallBack, this);
  SendForJob<ResumeOfflineTrainRequest, OemHandlerResumeRequest>();
}

void UIRoleStateItem::CancelPVE() {
  HOOK(&UIRoleStateItem::CancelPVE, this);
  CallOff();
}

void UIRoleStateItem::CancelPVP() {
  HOOK(&UIRoleStateItem::CancelPVP, this);
  CallOff();
}

// The outing may have started while the question stood.
void UIRoleStateItem::CallOff() {
  if (IsPVPE()) Outing::CallOff(task, roleData->heroId);
  CancelPVPE();
}

void UIRoleStateItem::CancelPVPE() {
  HOOK(&UIRoleStateItem::CancelPVPE, this);
  isUpdate = false;
  nowTime = 0;
  Refresh(roleData, TaskType::None);
}

TYPES(UIRoleStateItem);

}  // namespace game
