#include "game/base/construction/BuildingCare.h"
#include "game/base/construction/ConstructControl.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/work/BuildCI.h"
#include "game/base/work/BuildingCheck.h"
#include "game/base/work/LevelGains.h"
#include "game/base/yard/BuildingKind.h"
#include "game/data/rules/NightRules.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Defence.h"
#include "game/framework/ui/kit/Node.h"
#include "game/framework/ui/kit/WayBack.h"

namespace game {
namespace {

constexpr TxT kClearAway{11014}, kNothingToRepair{911}, kWhatATurretTakes{11036};

constexpr std::pair<const char*, TxT> kControlCaptions[] = {
    {"txt_LevelUp", TxT::building_base_lvUp},      {"txt_Move", TxT::building_base_Move},
    {"txt_Agent", TxT::building_base_Agent},       {"txt_Repair", TxT::building_base_Repair},
    {"txt_TakeDown", TxT::building_base_TakeDown}, {"txt_LevelKey", TxT::build_level},
    {"txt_DegreeKey", TxT::build_degree},          {"txt_DurabilityKey", TxT::Construct_BuildHp},
    {"txt_AgentEfficacyKey", TxT::agent_efficacy}, {"txt_AgentTaskKey", TxT::UIAgent_PanelTitle}};

// The work on the building itself, not in it, that a hero is on the way to do.
std::optional<TxT> CareUnderWay(const BuildingNet& building) {
  switch (NpcMgr::TaskAt(building)) {
    case NpcAiState::WorkLevelUp:
      return TxT::building_base_lvUp;
    case NpcAiState::WorkRepair:
      return TxT::building_base_Repair;
    case NpcAiState::WorkTakeDown:
      return TxT::building_base_TakeDown;
    default:
      return std::nullopt;
  }
}

}  // namespace

std::shared_ptr<UICtrl> ConstructControl_View::NewCtrl() {
  HOOK(&ConstructControl_View::NewCtrl, this);
  return std::make_shared<ConstructControl_Ctrl>(this);
}

void ConstructControl_View::Initial() {
  HOOK_OVER(&ConstructControl_View::Initial, UIView::Initial, this);
  UIView::Initial();
  const kit::Node window(this);
  for (const auto& [name, text] : kControlCaptions) window.Find(name).Text(text);
  const std::pair<const char*, Signal<>*> buttons[] = {{"btn_LevelUp", &Act_LevelUp}, {"btn_Move", &Act_Move},
                                                       {"btn_Agent", &Act_Agent},     {"btn_Work", &Act_Work},
                                                       {"btn_Repair", &Act_Repair},   {"btn_TakeDown", &Act_TakeDown}};
  for (const auto& button : buttons) {
    window.Find(button.first).OnClick([this, action = button.second] {
      kit::LeadOn(*this, [action] { action->Raise(); });
    });
  }
  window.Find("btn_Close").OnClick(Act<&UIPanel::CloseWindow>(this));
}

void ConstructControl_View::Show() {
  HOOK_OVER(&ConstructControl_View::Show, UIView::Show, this);
  UIView::Show();
  isSite_ = false;
  FillAnew();
}

void ConstructControl_View::FillAnew() {
  HOOK_OVER(&ConstructControl_View::FillAnew, UIView::FillAnew, this);
  const std::shared_ptr<BuildingNet> building = Construct_Model::Current().InteractTarget;
  BindTo(*this, building);
  if (!building) return;
  const auto& enter = BuildingKind::Of(building->Kind()).enter;
  if (std::exchange(isSite_, !building->IsFinished()) && building->IsFinished() && enter) {
    CloseWindow();
    return enter(building);  // the construction is finished: open the building's own window
  }
  ShowFacts(*building);
  ShowTasks(*building);
  ShowButtons(*building);
}

void ConstructControl_View::ShowFacts(const BuildingNet& building) {
  const auto* type = StaticData::Current().StaticFix<BuildingFix>(building.buildingID);
  const BuildingLvFix* level = BuildCI::LevelOf(building);
  if (!type || !level) return;
  const kit::Node window(this);
  window.Find("txt_Title").Text(type->BuildingName);
  window.Find("TagIcon_n").Icon(type->Atlas, type->Sprite);
  constexpr float kPlanned = 0.6f;  // a site is seen through, because the building does not stand yet
  ShowStanding(window["Standing_n"], level);
  window["Standing_n"].Tint(Color::White().WithAlpha(building.IsFinished() ? 1 : kPlanned));
  window.Find("txt_Desc").Text(type->Desc);
  window.Find("txt_LevelValue").Text(TxT::Construct_BuildLV, level->BuildingLv);
  const std::string durability = Format("{0}/{1}", building.curHp, level->HP);
  const bool isDoor = building.Kind() == BuildType::DefenseDoor;
  window.Find("txt_DegreeValue").Text(isDoor ? durability : std::to_string(level->BuildPointPlus * level->BuildingLv));
  window.Find("txt_DurabilityValue").Text(durability);
  const kit::Node bar = window.Find("DurabilityBar").Fill(InverseLerp(0, float(level->HP), float(building.curHp)));
  bar.Find("Bar_n").Style(building.IsSound() ? "GoodBar" : "HealthBar");
  window.Find("txt_AgentEfficacyValue").Text(TxT::item_percent_f1, PaceOfHiredWork(level->BuildingLv));

  // The server refuses to move or to tear down a building whose type does not allow it.
  window.Find("btn_Move").Show(type->CanBeMoved);
  window.Find("btn_TakeDown").Show(type->CanBeRemoved);
  if (!BuildingKind::Of(building.Kind()).IsHeap()) return;
  window.Find("btn_TakeDown").Style("MainButton");  // the only main button of a heap, so that Enter presses it
  window.Find("txt_TakeDown").Text(kClearAway);
}

void ConstructControl_View::ShowTasks(const BuildingNet& building) {
  const kit::Node window(this);
  const BuildingKind::Work work = BuildingKind::Of(building.Kind()).work.value_or(BuildingKind::Work{.open = nullptr});
  const std::optional<TxT> care = CareUnderWay(building);
  window.Find("txt_WorkTaskKey").Text(TxTExtensions::String(int(care.value_or(work.task))));
  window.Find("txt_Work").Text(TxTExtensions::String(int(work.button)));
  // The improvement of a car goes on for a while after the hero has left it.
  const bool improves = building.Kind() == BuildType::Car && building.AgentState() == BuildingProcessNet::kRunning;
  window.Find("txt_WorkTaskValue").Text(building.inTaskWork || improves ? TxT::UIState_Ing : TxT::UIState_BtnFree);
  const auto* turret = building.Kind() == BuildType::DefenseDoor
                           ? StaticData::Current().StaticFix<DefenseGateFix>(
                                 rules::WeaponRowOf(building.buildingLvID, building.skillLvID))
                           : nullptr;
  if (turret && !care) window.Find("txt_WorkTaskValue").Text(TxT::Construct_BuildLV, turret->Level);
  const int agent = building.IsFinished() ? building.AgentState() : 0;  // a site's job is its construction
  window.Find("txt_AgentTaskValue")
      .Text(agent == BuildingProcessNet::kRunning  ? TxT::UIState_Ing
            : agent == BuildingProcessNet::kPaused ? TxT::UIState_Push
                                                   : TxT::UIState_BtnFree);
}

void ConstructControl_View::ShowButtons(const BuildingNet& building) {
  const kit::Node window(this);
  WorkButtons buttons{.raise = {window.Find("btn_LevelUp")},
                      .workOn = {window.Find("btn_Repair"), window.Find("btn_TakeDown")}};
  (building.Kind() == BuildType::DefenseDoor ? buttons.workOn : buttons.workInIt).push_back(window.Find("btn_Work"));
  // Work for hire can be looked into while other work is going on, but not taken up in a broken building.
  if (building.State() == BuildState::Broken) buttons.enter = {window.Find("btn_Agent")};
  ShowWhatMayBegin(window, building, buttons);
  const bool isWhole = !BuildingCheck::Instance().IsNeedRepair(building);
  const kit::Node repair = window.Find("btn_Repair").Tip(isWhole ? TxTExtensions::txt(kNothingToRepair) : "");
  if (isWhole) repair.Enable(false);
  if (building.Kind() == BuildType::DefenseDoor) {
    const bool mayArm = ConstructControl_Ctrl::WhyNotArm(building).empty();
    window.Find("btn_Work").Style(mayArm ? "MainButton" : "Button");
    if (!mayArm) window.Find("txt_Work").Text(kWhatATurretTakes);
  }
  window.Find("btn_Move").Enable(BuildingCheck::Instance().MayBeMoved(building));
}

TYPES(ConstructControl_View);
LIVE_FIELDS(ConstructControl_View, Act_LevelUp, Act_Move, Act_Agent, Act_Work, Act_Repair, Act_TakeDown);

}  // namespace game
