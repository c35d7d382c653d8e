/*
 * Lets the player choose heroes for a job, or chooses them without opening the window. The
 * controller holds the job, the heroes who can do it and the ticked ones; the view draws rows from
 * that state and sends clicks back to it. SetEmblem has to run first, since the choice depends on
 * the emblem, the worker count and the free heroes it works out. Confirming hands the ticked
 * heroes to the caller's callback, while closing only discards them.
 */
#include "game/base/heroes/pickers/RoleWorkSelectListView.h"

#include "game/base/work/HeroFacts.h"
#include "game/base/yard/BuildingKind.h"
#include "game/core/Provided.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/Care.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/ui/kit/Talk.h"

namespace game {
namespace {

constexpr TxT kWorkListTitle{12001}, kWorkListAuto{12002}, kNoHandFree{1166};

// The emblem that work at such a building profits from; empty if the building does not decide it.
std::optional<EmblemType> EmblemAt(BuildType type) {
  using enum BuildType;
  const BuildingKind& kind = BuildingKind::Of(type);
  if (kind.IsHeap()) return EmblemType::Build_BuildAbility;
  // The comparison relies on the order of the enum: a type placed between Fence and DefenseDoor is
  // treated as a craft building.
  if ((type >= Fence && type <= DefenseDoor) || type == Car) return rules::CraftOf(type);
  return {};
}

// The order of the tests matters. Work from Build to TakeDown comes first, so building a weapon
// factory profits from the building emblem, whatever workEmblem says. The last line reads the
// building, which must not be null; SetEmblem makes sure of that before it calls this.
std::optional<EmblemType> EmblemFor(const RoleSelectParameter& job) {
  if (job.workType >= BuildFunc::Build && job.workType <= BuildFunc::TakeDown) return EmblemType::Build_BuildAbility;
  if (job.workEmblem == BuildType_Emblem::WeaponFactory_Arm) return EmblemType::Build_MakeArm;
  if (job.workEmblem == BuildType_Emblem::WeaponFactory_Weapon) return EmblemType::Build_MakeWeapon;
  if (job.workType == BuildFunc::Move || job.workType == BuildFunc::Agent) return {};
  return EmblemAt(job.buildingNet->Kind());
}

// ThoseWithASessionLeft removes heroes who have had the day's session, because the server would refuse them. If all
// have, none is removed.
std::vector<int> ThoseWithASessionLeft(const RoleSelectParameter& job, const std::vector<int>& free) {
  const auto ration = rules::RationOfCourses(job.buildingNet->Kind());
  if (!ration || job.workType != BuildFunc::Make) return free;
  // The heroes are removed from a copy, so that the full list is still there to return if nobody
  // is left. Sessions left of 0, 1 and 2 keep the last two heroes; 0, 0 and 0 keep all three.
  std::vector<int> rested = free;
  std::erase_if(rested, [&ration](int id) { return heroes::Record(id).GetActivityCout(*ration) < 1; });
  return rested.empty() ? free : rested;
}

// Meant for when no hero could be offered or chosen. For a treatment, an irradiated hero anywhere
// in the model then means that those who need it are not free; otherwise nobody needs it.
TxT WhyNoHeroIsChosen(const RoleSelectParameter& job) {
  constexpr TxT kNoHeroIrradiated{1669}, kTheIrradiatedAreBusy{12036};
  if (!job.IsTreatment()) return kNoHandFree;
  const auto isIrradiated = [](const auto& hero) { return hero->currRadiation > 0; };
  return std::ranges::any_of(model::Heroes().allHeroNet.Values(), isIrradiated) ? kTheIrradiatedAreBusy
                                                                                : kNoHeroIrradiated;
}

}  // namespace

void RoleWorkSelectListCtrl::SetEmblem(const RoleSelectParameter& parameter, const RoleListDelegate& action) {
  using Form = void(const RoleSelectParameter&, const RoleListDelegate&);
  HOOK(script::overload<Form>(&RoleWorkSelectListCtrl::SetEmblem), this, parameter, action);
  job = parameter;
  // A job may come without a building. The empty record keeps the calls below from reading through
  // a null pointer.
  if (!job.buildingNet) job.buildingNet = std::make_shared<BuildingNet>();
  roleListCallEvent = action;
  emblemType = EmblemFor(job).value_or(emblemType);
  workCount = GetBuildingWorkerCountFunction(*job.buildingNet, job.workType);
  // The earlier choice is copied before the free heroes are gathered, because that step also
  // strikes out chosen heroes who can no longer do the job.
  selectedRoleList = job.chosen;
  GetCanWorkRoleIDProcess();
}

// Changes only the building, the kind of work and perhaps the emblem. The worker count and both
// lists of heroes stay as the last full job left them.
void RoleWorkSelectListCtrl::SetEmblem(BuildType type, BuildFunc workType) {
  HOOK(script::overload<void(BuildType, BuildFunc)>(&RoleWorkSelectListCtrl::SetEmblem), this, type, workType);
  if (job.buildingNet->Kind() != type) {
    // A new record is made because the old one is shared with whoever gave the job, and changing
    // it would change theirs.
    job.buildingNet = std::make_shared<BuildingNet>();
    job.buildingNet->buildingID = int(type);
  }
  job.workType = workType;
  if (workType >= BuildFunc::Build && workType <= BuildFunc::TakeDown) emblemType = EmblemType::Build_BuildAbility;
}

void RoleWorkSelectListCtrl::GetCanWorkRoleIDProcess() {
  HOOK(&RoleWorkSelectListCtrl::GetCanWorkRoleIDProcess, this);
  canWorkRoleIDList = model::Heroes().GetFreeHeros();
  // Only irradiated heroes can be treated, so the others are left out even when they are free.
  if (job.IsTreatment()) std::erase_if(canWorkRoleIDList, [](int id) { return heroes::Record(id).currRadiation == 0; });
  // Keeps the rule that each ticked hero is also in the list of those who can work.
  std::erase_if(selectedRoleList, [this](int id) { return std::ranges::count(canWorkRoleIDList, id) == 0; });
}

int RoleWorkSelectListCtrl::GetBuildingWorkerCountFunction(const BuildingNet& building, BuildFunc workType) const {
  using Form = int(const BuildingNet&, BuildFunc) const;
  HOOK(script::overload<Form>(&RoleWorkSelectListCtrl::GetBuildingWorkerCountFunction), this, building, workType);
  constexpr int kWithoutLevel = 2;
  const BuildingLvFix* level = building.Level();
  // Make has its own worker count, apart from that of other work. Without a level row or a kind of
  // work, the fallback of 2 is used and a warning is logged.
  if (level && workType != BuildFunc::None)
    return workType == BuildFunc::Make ? level->TaskWorkerCount : level->WorkerCount;
  Log::Warning("building \"{}\" does not say how many can work at it", building.buildingGUID);
  return kWithoutLevel;
}

int RoleWorkSelectListCtrl::GetBuildingWorkerCountFunction(BuildType type) const {
  HOOK(script::overload<int(BuildType) const>(&RoleWorkSelectListCtrl::GetBuildingWorkerCountFunction), this, type);
  if (type == BuildType::Desk && job.workType == BuildFunc::Make) return 1;
  // The row number is the last three digits of the type, followed by 01 for the first level: type
  // 1012 gives 12 * 100 + 1 = 1201. A type without such a row gives 0 workers.
  const auto* level = StaticData::Current().StaticFix<BuildingLvFix>(int(type) % 1000 * 100 + 1);
  return level ? level->WorkerCount : 0;
}

// With room for 2 and heroes 4 and 7 ticked, ticking 9 leaves 7 and 9, while ticking 7 again
// leaves only 4.
void RoleWorkSelectListCtrl::Tick(int heroId) {
  if (std::erase(selectedRoleList, heroId) > 0) return;
  selectedRoleList.push_back(heroId);
  if (int(selectedRoleList.size()) > workCount) selectedRoleList.erase(selectedRoleList.begin());
}

float RoleWorkSelectListCtrl::WorkPowerOf(int heroId) const {
  return rules::PointsAMinute(heroes::Attribute(heroId, HeroPROP::WORK), heroes::EmblemPercent(heroId, emblemType));
}

bool RoleWorkSelectListCtrl::SetReadAndTrainRole(int& heroId) const {
  HOOK(&RoleWorkSelectListCtrl::SetReadAndTrainRole, this, heroId);
  const BuildType type = job.buildingNet->Kind();
  const IHeroAdvice* advice = Provided<IHeroAdvice>();
  if (!advice || (type != BuildType::Desk && type != BuildType::Training)) return false;
  // heroId is overwritten even if the answer is false, so a caller may use it only after true. The
  // advised hero counts only if free for this job and, as far as the session rule applies, not yet
  // used up for the day.
  heroId = advice->AdvisedHero(type);
  return std::ranges::count(ThoseWithASessionLeft(job, canWorkRoleIDList), heroId) > 0;
}

void RoleWorkSelectListCtrl::AutoSelectRoleDispose() {
  HOOK(&RoleWorkSelectListCtrl::AutoSelectRoleDispose, this);
  // Treatment ranks heroes by their radiation, and other work by their work power with the
  // emblem's bonus.
  const auto merit = [this](int id) {
    return job.IsTreatment() ? float(heroes::Record(id).currRadiation) : WorkPowerOf(id);
  };
  const std::vector<int> able = ThoseWithASessionLeft(job, canWorkRoleIDList);
  // If there are no more able heroes than places, all are taken and neither advice nor merit is
  // asked. With 2 places, 2 able heroes are both chosen, but 3 lead to the advice. Advice that
  // holds fills one place only, even where there is room for more; without it, merit decides.
  if (int(able.size()) <= workCount)
    selectedRoleList = able;
  else if (int advised = 0; SetReadAndTrainRole(advised))
    selectedRoleList = {advised};
  else
    selectedRoleList = heroes::Best(able, workCount, merit);
}

PanelTables RoleWorkSelectListView::Tables() {
  return {.captions = {{"txt_Title", kWorkListTitle}, {"txt_Auto", kWorkListAuto}, {"OKTxt", TxT::panel_confirm}},
          .clicks = {{"ClosePanel", Act<&RoleWorkSelectListView::ClosePanelButtonCallBack>(this)},
                     {"AutoBtn", Act<&RoleWorkSelectListView::AutoSelectButtonCallBack>(this)},
                     {"SelectPersonOkBtn", Act<&RoleWorkSelectListView::OkButtonCallBack>(this)}}};
}

void RoleWorkSelectListView::OnCreated() {
  On<&RoleWorkSelectListView::Open>(UIRoleSelectList_New::Show);
  On<&RoleWorkSelectListView::ClosePanelButtonCallBack>(UIRoleSelectList_New::Hide);
  On<&RoleWorkSelectListView::ChooseUnseen>(UIRoleSelectList_New::AutoSelectRole);
}

void RoleWorkSelectListView::Open(const RoleSelectParameter& parameter, const RoleListDelegate& action) {
  // The job must be set before the window opens, because the rows are drawn from the controller.
  ctrl.SetEmblem(parameter, action);
  OpenWindow();
  if (ctrl.canWorkRoleIDList.empty()) kit::Tell(WhyNoHeroIsChosen(ctrl.job));
}

void RoleWorkSelectListView::Activate(const script::Values& args) {
  HOOK_OVER(&RoleWorkSelectListView::Activate, UIPanel::Activate, this, args);
  UpdateRoleState();
}

void RoleWorkSelectListView::FillAnew() {
  HOOK_OVER(&RoleWorkSelectListView::FillAnew, UIPanel::FillAnew, this);
  // Heroes may have become busy or free since the last drawing, so the list is gathered again, and
  // ticks that no longer hold are lost.
  ctrl.GetCanWorkRoleIDProcess();
  UpdateRoleState();
}

// Goes through the same two steps as the buttons, without opening the window. If no hero is found,
// the player is told and the callback still gets an empty list.
void RoleWorkSelectListView::ChooseUnseen(const RoleSelectParameter& parameter, const RoleListDelegate& action) {
  ctrl.SetEmblem(parameter, action);
  AutoSelectButtonCallBack();
  OkButtonCallBack();
}

void RoleWorkSelectListView::UpdateRoleState() {
  HOOK_AS("RoleWorkSelectListCtrl.UpdateRoleState", &RoleWorkSelectListView::UpdateRoleState, this);
  // All recruited heroes get a row, including the busy ones, whose toggles are disabled.
  kit::Node(this)["RoleInfoItem_c"].Repeat(heroes::Recruited(), [this](kit::Node row, int id) { ShowRow(row, id); });
}

void RoleWorkSelectListView::ShowRow(kit::Node row, int heroId) {
  const bool free = heroes::IsFree(heroId), ticked = std::ranges::count(ctrl.selectedRoleList, heroId) > 0;
  heroes::ShowFace(row["HeadIcon"], heroId);
  row["Name"].Text(heroes::Role(heroId).defaultName);
  row["Brand"].Text(heroes::Role(heroId).brand);
  row["BuildText"].Text(TxT::roleWorkSelect_State);
  row["Build"]
      .Text(free ? TxT::roleWorkSelect_Free : TxT::roleWorkSelect_Busy)
      .Tint(free ? kit::Ink::Good : kit::Ink::Short);
  row["WaterText"].Text(TxT::roleWorkSelect_Work);
  row["Water"].Text(heroes::AttributeText(heroId, HeroPROP::WORK));
  const bool hasCraft = ctrl.emblemType != EmblemType::None;
  // One pair of fields serves two purposes: health for a treatment, the emblem's level for other
  // work. It is hidden if the job is no treatment and has no emblem.
  for (const char* figure : {"HealthText", "Health"}) row[figure].Show(hasCraft || ctrl.job.IsTreatment());
  if (ctrl.job.IsTreatment()) {
    row["HealthText"].Text(TxT::roleWorkSelect_RadiationState);
    heroes::ShowHealth(row["Health"], heroId);
  } else if (hasCraft) {
    const int level = model::Heroes().GetHeroEmblemLv(heroId, ctrl.emblemType);
    row["HealthText"].Text(heroes::NameOf(ctrl.emblemType));
    row["Health"].Text(TxT::roleEquip_LV, level).Tint(kit::Ink::Text);
  }

  row["Tick_n"].Show(ticked);
  // Being free is not enough here: a free hero without radiation is shown as free in a treatment
  // list, but cannot be ticked.
  row["SelectPersonToggle"].Select(ticked).Enable(std::ranges::count(ctrl.canWorkRoleIDList, heroId) > 0);
  row["SelectPersonToggle"].OnClick([this, heroId] {
    ctrl.Tick(heroId);
    // All rows are drawn again, because one tick can push out the earliest choice, which is in
    // another row.
    UpdateRoleState();
  });
}

void RoleWorkSelectListView::AutoSelectButtonCallBack() {
  HOOK_AS("RoleWorkSelectListCtrl.AutoSelectButtonCallBack", &RoleWorkSelectListView::AutoSelectButtonCallBack, this);
  ctrl.AutoSelectRoleDispose();
  if (ctrl.selectedRoleList.empty()) kit::Tell(WhyNoHeroIsChosen(ctrl.job));
  UpdateRoleState();
}

void RoleWorkSelectListView::OkButtonCallBack() {
  HOOK_AS("RoleWorkSelectListCtrl.OkButtonCallBack", &RoleWorkSelectListView::OkButtonCallBack, this);
  // The choice and the callback are copied first, since closing clears the choice. The callback
  // runs last, so it may start another job without that job being closed or cleared here.
  const std::vector<int> chosen = PersonManager::GetInstance().selectedRoleList = ctrl.selectedRoleList;
  const RoleListDelegate callback = ctrl.roleListCallEvent;
  ClosePanelButtonCallBack();
  if (callback) callback(chosen);
}

void RoleWorkSelectListView::ClosePanelButtonCallBack() {
  HOOK_AS("RoleWorkSelectListCtrl.ClosePanelButtonCallBack", &RoleWorkSelectListView::ClosePanelButtonCallBack, this);
  CloseWindow();
  // Only the ticks are dropped. The callback is not called, so the caller hears nothing of a
  // cancelled choice.
  ctrl.selectedRoleList.clear();
}

TYPES(RoleWorkSelectListView, RoleWorkSelectListCtrl);

}  // namespace game
