#include "game/facilities/care/CareModel.h"

#include "game/base/heroes/pickers/PersonManager.h"
#include "game/base/work/HeroFacts.h"
#include "game/core/Provided.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/net/handlers/JobSteps.h"

namespace game {
namespace {

RoleBuildingTaskState TaskStateOf(const BuildingProcessNet& job) {
  const bool known = job.status >= BuildingProcessNet::kReady && job.status <= BuildingProcessNet::kPaused;
  return known ? RoleBuildingTaskState(job.status) : RoleBuildingTaskState::NonUse;
}

}  // namespace

int RoleBuildingTaskStateInfo::Progress() const {
  HOOK_AS("RoleBuildingTaskStateInfo.get_Progress", &RoleBuildingTaskStateInfo::Progress, this);
  return leftTime + usedTime > 0 ? 100 * usedTime / (leftTime + usedTime) : 0;
}

void RoleBuildingTaskStateInfo::TakeTimesFromJob() {
  if (!processNet) return;
  leftTime = processNet->buildLeftTime;
  usedTime = processNet->usedTime;
}

int CareModel::onceTotalTime() const {
  HOOK_AS("CareModel.get_onceTotalTime", &CareModel::onceTotalTime, this);
  return ConfigExtensions::Value<int>(session.seconds);
}

// The list is made anew each time, because the model outlives a change of account.
void CareModel::UpdateGetBuildingTaskFormNet() {
  HOOK(&CareModel::UpdateGetBuildingTaskFormNet, this);
  buildingTaskInfo.Clear();
  for (const int id : heroes::Recruited()) {
    RoleBuildingTaskStateInfo& task = buildingTaskInfo[id];
    task.roleID = id;
    task.taskTimes = std::max(heroes::Record(id).GetActivityCout(session.activity), 0);
    task.state = task.taskTimes > 0 ? RoleBuildingTaskState::NonUse : RoleBuildingTaskState::Used;
    task.leftTime = task.taskTimes > 0 ? onceTotalTime() : 0;
  }

  const auto building = Building();
  if (!building) return;
  for (const auto& [processID, job] : building->progressDict) {
    for (const int id : HeroesOf(*job)) {
      RoleBuildingTaskStateInfo& task = buildingTaskInfo[id];
      task.state = TaskStateOf(*job);
      task.processNet = job;
      task.TakeTimesFromJob();
    }
  }
}

void CareModel::SetSelectRole() {
  HOOK(&CareModel::SetSelectRole, this);
  if (GetOccupyRoleID(selectRoleID)) return;
  const std::vector<int> free = model::Heroes().GetFreeHeros();
  if (free.empty()) return;
  const IHeroAdvice* advice = Provided<IHeroAdvice>();
  const int advised = advice ? advice->AdvisedHero(session.building) : 0;
  selectRoleID = std::ranges::count(free, advised) > 0 ? advised : free.front();
}

bool CareModel::GetRoleBusyState(int roleID) const {
  HOOK(&CareModel::GetRoleBusyState, this, roleID);
  return !heroes::IsFree(roleID);
}

bool CareModel::HasReadingRole(int& roleID) const {
  HOOK(&CareModel::HasReadingRole, this, roleID);
  for (const auto& [id, task] : buildingTaskInfo) {
    if (task.state != RoleBuildingTaskState::Playing) continue;
    roleID = id;
    return true;
  }
  return false;
}

bool CareModel::GetOccupyRoleID(int& roleID) const {
  HOOK(&CareModel::GetOccupyRoleID, this, roleID);
  for (const auto& [id, task] : buildingTaskInfo) {
    if (task.state != RoleBuildingTaskState::Playing && task.state != RoleBuildingTaskState::Suspend) continue;
    roleID = id;
    return true;
  }
  return false;
}

TrainBtnState CareModel::GetTrainBtnState() const {
  HOOK_AS("CareModel.get_TrainBtnState", &CareModel::GetTrainBtnState, this);
  int occupant = 0;
  if (BuildingState() == TrainBuildingState::Idle || !GetOccupyRoleID(occupant)) return TrainBtnState::Start;
  if (occupant != selectRoleID) return TrainBtnState::Occupied;
  return BuildingState() == TrainBuildingState::Using ? TrainBtnState::Pause : TrainBtnState::Resume;
}

void CareModel::TestNetOnce() {
  HOOK(&CareModel::TestNetOnce, this);
  constexpr int kStep = 10, kWhole = 500;
  currLvLimit += Row().ProgressEachEnhance;
  if (currLvLimit >= Row().GetLimitWithLv(model::Buildings().SignalTowerLevel())) ++deskDevelLv;
  maxStrengthenValue = kWhole;
  currStrengthenValue += kStep;
  SetCurrSourceValue(CurrSourceValue() - needConsume());
  SetStrengthenState();
}

void CareModel::SetStrengthenState() {
  HOOK(&CareModel::SetStrengthenState, this);
  const int risen = deskDevelLv - FirstGrade();
  if (risen >= kTopGrade)
    strengthenState = DeskStrengthenState::ArrivedMax;
  else if (risen == model::Buildings().SignalTowerLevel())
    strengthenState = DeskStrengthenState::NeedUpLv;
  else
    strengthenState = DeskStrengthenState::IsPass;
}

TYPES(Train_Model, TreatMent_Model, Desk_Model, RoleBuildingTaskStateInfo, RoleBuildingTaskState, DeskUseState,
      TrainBtnState);

}  // namespace game
