#include "game/base/heroes/portraits/UIRoleStateItem.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/events/EventSystem.h"
#include "game/base/heroes/Departure.h"
#include "game/base/work/HeroFacts.h"
#include "game/base/yard/BuildingKind.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/ui/kit/Focus.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/net/requests/HeroRequests.h"

namespace game {
namespace {

constexpr TxT kPortraitAsleep{12005}, kPortraitLeaving{12006}, kPortraitMatches{12007}, kPortraitCompany{12029},
    kPortraitHungry{12040};
constexpr Color kAway = Color::Hex(0xFFFFFF, 0.35f);
constexpr float kTellSeconds = 4;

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
  portrait["Matches_n"].Tip(TxTExtensions::txt(kPortraitMatches));
  ShowState();
  if (isUpdate) ShowCount(0, Departure::kCountdown);
}

bool UIRoleStateItem::IsPVPE() const {
  HOOK_AS("UIRoleStateItem.get_IsPVPE", &UIRoleStateItem::IsPVPE, this);
  return task != TaskType::None;
}

void UIRoleStateItem::OnFrame() {
  tellsFor_ -= Clock::Delta();
  Unfold();
  cacheTime += Clock::Delta();
  if (!roleData || cacheTime < 1) return;
  cacheTime -= 1;
  isUpdate ? CountSecond() : ShowState();
}

void UIRoleStateItem::CountSecond() {
  if (heroes::IsFree(roleData->heroId)) {  // the outing has been called off elsewhere
    if (task == TaskType::OffLineMap) model::Dungeon().recordOfflineMapCancel = false;
    return CancelPVPE();
  }
  if (Departure::IsSolo(task)) {
    ShowCount(++nowTime, Departure::kCountdown);
    if (nowTime < Departure::kCountdown) return;
    Departure::Start(task, roleData->heroId);
    return CancelPVPE();
  }
  const IWaitingRoom::Seats seats = Departure::Seats();
  if (task != TaskType::PVPTask || seats.all == 0) return;
  ShowCount(seats.ready, seats.all);
  if (seats.ready == seats.all) CancelPVPE();
}

// The ring fills up. The number is the seconds until the outing starts, or, for a match, the players who are ready.
void UIRoleStateItem::ShowCount(int count, int of) {
  const kit::Node portrait(this);
  portrait["Radal"].Fill(float(count) / float(of));
  portrait["PVPCout"].Text(Departure::IsSolo(task) ? of - count : count);
  ShowCompany();
}

// While the hero waits for a match, the portrait shows how many of its players are there.
void UIRoleStateItem::ShowCompany() const {
  const IWaitingRoom::Seats seats = task == TaskType::PVPTask ? Departure::Seats() : IWaitingRoom::Seats{};
  kit::Node(this)["Company"].Show(seats.all > 0).Text(kPortraitCompany, seats.ready, seats.all);
}

// The lower mark tells what the hero is doing, or how often the hero may still leave today. The upper mark tells
// whether the hero is hurt or hungry.
void UIRoleStateItem::ShowState() {
  const BuildingProcessNet* job = IsPVPE() ? nullptr : roleData->processNet.get();
  const int length = job ? job->usedTime + job->buildLeftTime : 0;
  const bool isRunning = job && job->status == BuildingProcessNet::kRunning;
  const bool isFree = heroes::IsFree(roleData->heroId) && !isRunning;
  const bool isPaused = isFree && job && job->status == BuildingProcessNet::kPaused;
  const bool isOut = !IsPVPE() && IsOut(roleData->currNpcState);
  const kit::Node portrait(this);
  portrait["RadalObj"].Show(IsPVPE());
  ShowCompany();
  portrait["AwayIcon"].Show(isOut);
  portrait["BusyIcon"].Show(!isFree && !isOut && !IsPVPE());
  portrait["PushIcon"].Show(isPaused);
  portrait["Matches_n"].Show(isFree && !isPaused && !IsPVPE());
  portrait["HurtIcon"].Show(IsHurt());
  portrait["HungryIcon"].Show(IsHungry() && !IsHurt());
  portrait["Icon"].Tint(isOut ? kAway : Color::White());
  portrait["Radal"].Fill(length > 0 ? float(job->usedTime) / float(length) : 0);

  const std::string state = StateLine();
  if (told_.empty()) told_ = TxTExtensions::txt(TxT::UIState_BtnFree);  // being free is no news at first
  if (std::exchange(told_, state) != state) tellsFor_ = kTellSeconds;
  const bool counts = isRunning && !isOut;
  portrait["txt_State"].Text(counts ? fmt::format("{} <b>{}</b>", state, FormatClock(job->buildLeftTime)) : state);
}

void UIRoleStateItem::Unfold() {
  const kit::Node portrait(this), button = portrait["Button"];
  const bool isPointedAt = PerWorld<ui::EventSystem>().IsPointerInside(*button.Get()) || kit::Focus() == button.Get();
  portrait["Words_n"].Show(isPointedAt || tellsFor_ > 0 || IsPVPE() || button.As<ui::Button>().selected);
}

bool UIRoleStateItem::IsHurt() const {
  return roleData->currRadiation >= 1;
}

// All heroes go hungry at the same time.
bool UIRoleStateItem::IsHungry() const {
  return model::Player().currHopeValue <= 0;
}

std::string UIRoleStateItem::StateLine() const {
  const auto words = TxTExtensions::txt;
  const BuildingProcessNet* job = roleData->processNet.get();
  if (IsPVPE()) return kit::Inked(words(kPortraitLeaving), kit::Ink::Amber);
  if (IsOut(roleData->currNpcState)) return words(TxT::role_out);
  if (job && job->status == BuildingProcessNet::kRunning)
    return words(JobName() == TxT::UIState_Agent ? TxT::role_inWork : JobName().value_or(TxT::role_inWork));
  if (!heroes::IsFree(roleData->heroId)) return words(TxT::role_inWork);
  if (job && job->status == BuildingProcessNet::kPaused) return words(TxT::UIState_Push);
  if (model::Player().dayType == DayType::Night) return words(kPortraitAsleep);
  if (IsHurt())
    return kit::Inked(TxTExtensions::txt_f(TxT::roleProp_radiate_f1, roleData->currRadiation), kit::Ink::Short);
  return IsHungry() ? kit::Inked(words(kPortraitHungry), kit::Ink::Short) : words(TxT::UIState_BtnFree);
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

// The outing may have started while the question was open.
void UIRoleStateItem::CallOff() {
  if (IsPVPE()) Departure::CallOff(task, roleData->heroId);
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
