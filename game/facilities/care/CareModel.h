// CareModel is the model of a building that looks after heroes, one at a time: how far each hero is with today's
// session.
#pragma once

#include "game/data/rules/Care.h"
#include "game/facilities/strengthen/FacilityModel.h"

namespace game {

enum class RoleBuildingTaskState { NonUse, Used, Playing, Suspend };
ENUM(RoleBuildingTaskState, NonUse, Used, Playing, Suspend)

enum class DeskUseState { Idel, Using, Suspend };
ENUM(DeskUseState, Idel, Using, Suspend)

enum class TrainBtnState { Start, Pause, Resume, Occupied };
ENUM(TrainBtnState, Start, Pause, Resume, Occupied)

struct RoleBuildingTaskStateInfo : Hookable {
  int roleID = 0;
  RoleBuildingTaskState state = RoleBuildingTaskState::NonUse;
  int taskTimes = 0;  // sessions left today
  int leftTime = 0, usedTime = 0;
  std::shared_ptr<BuildingProcessNet> processNet;
  FIELDS(RoleBuildingTaskStateInfo, roleID, state, taskTimes, leftTime, usedTime, processNet)

  int Progress() const;  // percent
  void TakeTimesFromJob();
};

class CareModel : public FacilityModel {
 public:
  const rules::CareSession& session;
  int selectRoleID = 1001;
  Dictionary<int, RoleBuildingTaskStateInfo> buildingTaskInfo;  // of each recruited hero, as of the last update
  DeskUseState deskState{};  // for scripts; BuildingState says what happens in the building
  FIELDS(CareModel, selectRoleID, buildingTaskInfo, deskState, strengthenState, deskDevelLv, currLvLimit,
         currStrengthenValue, maxStrengthenValue)

  explicit CareModel(BuildType type)
      : FacilityModel(type), session(*rules::SessionAt(type)), deskDevelLv(FirstGrade()) {}

  void UpdateGetBuildingTaskFormNet();
  // SetSelectRole selects the hero who has a session here, or else the free hero who wishes for one, or else the first
  // free hero.
  void SetSelectRole();
  bool GetRoleBusyState(int roleID) const;
  bool HasReadingRole(int& roleID) const;   // the hero whose session runs
  bool GetOccupyRoleID(int& roleID) const;  // the hero whose session runs or is paused
  TrainBtnState GetTrainBtnState() const;
  int onceTotalTime() const;

  // A trial of strengthening without the servers, which only scripts use. The windows use GetStrengthenState instead.
  DeskStrengthenState strengthenState{};
  int deskDevelLv, currLvLimit = 0, currStrengthenValue = 0, maxStrengthenValue = 0;
  void TestNetOnce();
  void SetStrengthenState();

 private:
  int FirstGrade() const { return RisesByWholeGrades() ? 1 : 0; }
};

struct Train_Model : CareModel {
  Train_Model() : CareModel(BuildType::Training) {}
  FIELDS(Train_Model)
};

struct TreatMent_Model : CareModel {
  TreatMent_Model() : CareModel(BuildType::TreatMent) {}
  FIELDS(TreatMent_Model)
};

struct Desk_Model : CareModel {
  Desk_Model() : CareModel(BuildType::Desk) {}
  FIELDS(Desk_Model)
};

}  // namespace game
