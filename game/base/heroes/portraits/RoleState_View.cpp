#include "game/base/heroes/portraits/RoleState_View.h"

#include "game/base/work/BuildingCheck.h"
#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/heroes/HerosInfo.h"

namespace game {
namespace {

constexpr std::pair<const char*, ActivityType> kAllowanceTexts[] = {{"txt_ReadCout", ActivityType::Read},
                                                                    {"txt_TrainValue", ActivityType::Train},
                                                                    {"txt_TreatValue", ActivityType::Treat},
                                                                    {"txt_PVPValue", ActivityType::OutCout}};

}  // namespace

PanelTables RoleState_View::Tables() {
  return {.captions = {{"txt_PanelTitle", TxT::UIState_Title},
                       {"txt_ReadTitle", TxT::UIState_ReadKey},
                       {"txt_TrainKey", TxT::UIState_TrainKey},
                       {"txt_TreatKey", TxT::UIState_TreatKey},
                       {"txt_AgentKey", TxT::UIState_AgentKey},
                       {"txt_PVPKey", TxT::UIState_PVPKey},
                       {"txt_NowStateKey", TxT::UIState_CurrStateKey},
                       {"txt_NowKey", TxT::UIState_CurrTaskKey},
                       {"txt_WorkBtn", TxT::UIState_BtnContinue}}};
}

RoleState_Ctrl::RoleState_Ctrl(UIView* view) : UICtrl(view) {
  HOOK_NEW(view);
  On<&RoleState_Ctrl::TakeTask>(UIRoleState_Panel::Refresh);
  const kit::Node window(view);
  window["CloseBtn"].OnClick([this] { CloseCallBack(); });
  window["WorkBtn"].OnClick([this] { WorkCallBack(); });
  window["PushBtn"].OnClick([this] { PushCallBack(); });
  for (const int id : model::Heroes().allHeroNet.Keys()) {
    const kit::Node portrait = window.Find(fmt::format("Role{}", id));
    if (!portrait) continue;
    roleDic.Add(id, &portrait.Get()->GetOrAdd<UIRoleStateItem>());
    portrait["Button"].OnClick(
        [this, id] { SelectHero && SelectHero->heroId == id ? CloseCallBack() : OpenStatePanel(id); });
  }
  FillAnew();
  ShowSelection();
}

void RoleState_Ctrl::FillAnew() {
  HOOK_OVER(&RoleState_Ctrl::FillAnew, UICtrl::FillAnew, this);
  for (const int id : roleDic.Keys()) Refresh(TaskType::None, id);
}

void RoleState_Ctrl::Refresh(TaskType type, int id) {
  HOOK(&RoleState_Ctrl::Refresh, this, type, id);
  const Ref<UIRoleStateItem> portrait = roleDic.Get(id);
  const auto hero = model::Heroes().allHeroNet.Get(id);
  if (!portrait || !hero) return;
  kit::Node(portrait).Show(hero->IsRecruited());
  portrait->Refresh(hero, type);
  if (SelectHero == hero) OpenStatePanel(id);
}

void RoleState_Ctrl::OpenStatePanel(int roleID) {
  HOOK(&RoleState_Ctrl::OpenStatePanel, this, roleID);
  if (!roleDic.Contains(roleID)) return;
  SelectHero = roleDic[roleID]->roleData;
  ShowAllowances();
  ShowTask();
  ShowSelection();
}

void RoleState_Ctrl::ShowAllowances() const {
  const kit::Node window(ViewComponent);
  for (const auto& [name, activity] : kAllowanceTexts) {
    const int left = SelectHero->GetActivityCout(activity);
    window[name].Text(Format("{0}/{1}", left, left + SelectHero->heroActivityAccumulated.Get(activity)));
  }
  window["txt_AgentValue"].Text(
      FormatClock(SelectHero->GetActivityCout(ActivityType::Oem), ClockStyle::HoursMinutesSeconds));
}

void RoleState_Ctrl::ShowTask() const {
  const UIRoleStateItem& portrait = *roleDic.Get(SelectHero->heroId);
  const bool leaving = portrait.IsPVPE();
  const int status = !leaving && SelectHero->processNet ? SelectHero->processNet->status : 0;
  const bool running = status == BuildingProcessNet::kRunning, paused = status == BuildingProcessNet::kPaused;
  const std::optional<TxT> job = leaving ? std::nullopt : portrait.JobName();
  const bool free = heroes::IsFree(SelectHero->heroId);

  const kit::Node window(ViewComponent);
  window["txt_NowStateValue"].Text(leaving            ? TxT::UIState_PVPing
                                   : paused           ? TxT::UIState_Push
                                   : running || !free ? TxT::UIState_Ing
                                                      : TxT::UIState_BtnFree);
  window["txt_NowValue"].Text(job ? TxTExtensions::txt(*job) : "--");
  const auto site = paused ? model::Buildings().Find(SelectHero->processNet->buildingGUID) : nullptr;
  const int bar = site ? BuildingCheck::Instance().IsResumeCheck(*site) : 0;
  window["txt_Desc"].Text(bar != 0 ? TxT(bar) : TxT::UIState_Desc);
  window["WorkBtn"].Show(paused && job).Enable(free && bar == 0);
  window["PushBtn"].Show(leaving || (running && job)).Text(leaving ? TxT::UIState_BtnCancel : TxT::UIState_BtnPush);
}

void RoleState_Ctrl::ShowSelection() const {
  kit::Node(ViewComponent)["RoleState"].Show(SelectHero != nullptr);
  for (const auto& [id, portrait] : roleDic)
    kit::Node(portrait)["Button"].Select(SelectHero && SelectHero->heroId == id);
}

void RoleState_Ctrl::PushCallBack() {
  HOOK(&RoleState_Ctrl::PushCallBack, this);
  if (SelectHero) roleDic[SelectHero->heroId]->PushCallBack();
  CloseCallBack();
}

void RoleState_Ctrl::WorkCallBack() {
  HOOK(&RoleState_Ctrl::WorkCallBack, this);
  if (SelectHero) roleDic[SelectHero->heroId]->WorkCallBack();
  CloseCallBack();
}

void RoleState_Ctrl::CloseCallBack() {
  HOOK(&RoleState_Ctrl::CloseCallBack, this);
  SelectHero = nullptr;
  ShowSelection();
}

TYPES(RoleState_View, RoleState_Ctrl);
LIVES(InTheMotel, RoleState);

}  // namespace game
