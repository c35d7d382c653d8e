#include "game/base/construction/ConstructAgent.h"

#include "engine/core/Strings.h"
#include "game/base/construction/BuildingCare.h"
#include "game/base/work/BuildingCheck.h"
#include "game/base/work/HeroFacts.h"
#include "game/base/yard/BuildingKind.h"
#include "game/data/Model.h"
#include "game/data/depot/Stock.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/heroes/TrainInfo.h"
#include "game/data/rules/HiredWork.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/framework/ui/kit/Node.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/HeroRequests.h"

namespace game {
namespace {

constexpr int kNoJob = 0;

// An agent's job has the process id 1, or 2 where the server lets it wait beside a repair. The running job of a
// building site is the construction, and not an agent's.
const BuildingProcessNet* AgentJobAt(const BuildingNet* building) {
  if (!building || !building->IsFinished()) return nullptr;
  for (const int processID : {2, 1})
    if (const BuildingProcessNet* job = building->FindProgress(processID)) return job;
  return nullptr;
}

int AgentJobStatus() {
  const BuildingProcessNet* job = AgentJobAt(Construct_Model::Current().InteractTarget.get());
  return job ? job->status : kNoJob;
}

const OemMissionFixed* WorkOf(int heroId) {
  for (const auto& [id, mission] : StaticData::Current().AllStaticFix<OemMissionFixed>())
    if (mission->characterID == heroId) return mission.get();
  return nullptr;
}

int SecondsPerOrder(const HeroAttribute& hero, const BuildingNet& building) {
  StaticData& tables = StaticData::Current();
  return rules::SecondsPerOrder(hero.bioLevel, building.BuildingLv(), tables.AllStaticFix<WorkLevelFixData>(),
                                tables.AllStaticFix<BuildingEnhanceFixData>());
}

}  // namespace

std::shared_ptr<UICtrl> ConstructAgent_View::NewCtrl() {
  HOOK(&ConstructAgent_View::NewCtrl, this);
  return std::make_shared<ConstructAgent_Ctrl>(this);
}

PanelTables ConstructAgent_View::Tables() {
  constexpr TxT kTheShiftPays{11019};
  return {.captions = {{"txt_Agent", TxT::UIAgent_PanelTitle},
                       {"txt_Revenue", TxT::UIAgent_PayTitle},
                       {"txt_LeftTimeKey", TxT::UIAgent_LastTime},
                       {"txt_SingleTimeKey", TxT::UIAgent_SingleTime},
                       {"txt_FullRewardKey", TxT::UIAgent_Pay},
                       {"txt_ShiftKey", kTheShiftPays},
                       {"txt_Work", TxT::UIAgent_Work},
                       {"txt_Push", TxT::UIAgent_Push}},
          .clicks = {{"btn_Work", [this] { workAction.Raise(); }},
                     {"btn_Push", [this] { puseAction.Raise(); }},
                     {"btn_Close", Act<&UIPanel::CloseWindow>(this)}}};
}

void ConstructAgent_View::Show() {
  HOOK_OVER(&ConstructAgent_View::Show, UIView::Show, this);
  UIView::Show();
  kit::Node(this)["txt_RevenueInfo"].Text(ReplaceAll(TxTExtensions::txt(TxT::UIAgent_AgetnDesc), "*n", "\n"));
  showAction.Raise();
}

ConstructAgent_Ctrl::ConstructAgent_Ctrl(ConstructAgent_View* view) : UICtrl(view) {
  HOOK_NEW(view);
  view->showAction.Add(Act<&ConstructAgent_Ctrl::ShowAction>(this));
  view->puseAction.Add(Act<&ConstructAgent_Ctrl::PushBtnCallBack>(this));
  view->workAction.Add(Act<&ConstructAgent_Ctrl::StartOrPause>(this));
  On<&ConstructAgent_Ctrl::ShowAction>(UIAgent_Panel::Refresh);
}

void ConstructAgent_Ctrl::ShowAction() {
  HOOK(&ConstructAgent_Ctrl::ShowAction, this);
  const std::shared_ptr<BuildingNet> building = Construct_Model::Current().InteractTarget;
  BindTo(*ViewComponent, building);
  if (!building) return;
  if (const auto& agent = BuildingKind::Of(building->Kind()).agent) {
    roleID = agent->heroId;
    kit::Node(ViewComponent)["txt_AgentInfo"].Text(agent->offer);
  }
  const HeroAttribute* hero = model::Heroes().Find(roleID);
  if (!hero) return;
  ShowHero(*hero, *building);
  ShowJob(AgentJobStatus());
  const int bar = BuildingCheck::Instance().WhatBarsHiring(*building);
  if (bar != 0 && AgentJobStatus() != BuildingProcessNet::kRunning) {
    constexpr TxT kNobodyElse{11035};
    const kit::Node state = kit::Node(ViewComponent)["txt_WorkState"].Text(TxT(bar)).Tint(kit::Ink::Short);
    if (bar == BuildingCheck::kHandsFull) state.Text(kNobodyElse, heroes::Role(roleID).defaultName);
    kit::Node(ViewComponent)["btn_Work"].Enable(false);
  }
}

void ConstructAgent_Ctrl::ShowHero(const HeroAttribute& hero, const BuildingNet& building) {
  constexpr ClockStyle kStyle = ClockStyle::HoursMinutesSeconds;
  const kit::Node window(ViewComponent);
  if (const auto* role = StaticData::Current().StaticFix<RoleFix>(roleID)) {
    window["HeroIcon"].Icon(role->bigIconAtlasName, role->bigIconSpriteName);
    window["txt_HeroName"].Text(role->defaultName);
  }
  const int workLevel = model::Trains().GetTrainNetData(hero.heroGUID, int(TrainType::WorkLV), 0).level;
  window["txt_WorkLevel"].Text(TxT::roleEquip_LV, workLevel);
  const OemMissionFixed* work = WorkOf(roleID);
  const int leftToday = hero.GetActivityCout(ActivityType::Oem);
  const int nextJob = work ? std::min(work->timeLimit, leftToday) : leftToday;
  window["txt_LeftTimeValue"].Countdown(
      [site = Construct_Model::Current().InteractTarget, nextJob] {
        const BuildingProcessNet* job = AgentJobAt(site.get());
        return job ? job->buildLeftTime : nextJob;
      },
      kStyle);
  const int anOrder = SecondsPerOrder(hero, building);
  window["txt_SingleTimeValue"].Text(FormatClock(anOrder, kStyle));
  const int pay = StaticData::Current().GetOemBonusNumFromRoleId(roleID);
  window["txt_FullRewardValue"].Text(pay);
  const BuildingProcessNet* job = AgentJobAt(&building);
  const int shift = job ? job->usedTime + job->buildLeftTime : nextJob;
  window["txt_ShiftValue"].Text(anOrder > 0 ? shift / anOrder * pay : 0);
  const Item_Fix* wage = work ? Stock::RowOf({ItemType(work->bonusType), work->bonusID}) : nullptr;
  if (!wage) return;
  for (const char* icon : {"img_Reward", "img_Wages"}) window[icon].Icon(*wage).Tip(wage->itemName);
}

void ConstructAgent_Ctrl::ShowJob(int status) {
  constexpr TxT kByStatus[] = {TxT::UIAgent_StartWork, TxT::UIAgent_Complete, TxT::UIAgent_Working, TxT::UIAgent_Push};
  if (status < 0 || status >= int(std::size(kByStatus))) return;
  const bool working = status == BuildingProcessNet::kRunning;
  const kit::Node window(ViewComponent);
  window["txt_WorkState"].Text(kByStatus[status]).Tint(working ? kit::Ink::Good : kit::Ink::Soft);
  window["btn_Work"].Show(!working).Enable(true);
  window["btn_Push"].Show(working);
}

template <class Request>
void ConstructAgent_Ctrl::SendForHero() {
  const HeroAttribute* hero = model::Heroes().Find(roleID);
  if (!hero) return;
  Request request;
  request.heroGUID = hero->heroGUID;
  RequestLock::Send(kit::Node(ViewComponent)["Buttons_n"].Get(), request);
}

void ConstructAgent_Ctrl::StartOrPause() {
  HOOK(&ConstructAgent_Ctrl::StartOrPause, this);
  const int status = AgentJobStatus();
  if (status == kNoJob || status == BuildingProcessNet::kReady) SendForHero<OemHandlerStartRequest>();
  if (status == BuildingProcessNet::kPaused) SendForHero<OemHandlerResumeRequest>();
}

void ConstructAgent_Ctrl::PushBtnCallBack() {
  HOOK(&ConstructAgent_Ctrl::PushBtnCallBack, this);
  SendForHero<OemHandlerPauseRequest>();
}

TYPES(ConstructAgent_View, ConstructAgent_Ctrl);
LIVE_FIELDS(ConstructAgent_View, showAction, puseAction, workAction);
LIVES(InTheMotel, ConstructAgent);

}  // namespace game
