// RoleWorkSelectListView is the list of heroes that knows which emblem a job profits from. It can also choose by
// itself, without being shown.
#pragma once

#include "game/base/heroes/pickers/PersonManager.h"
#include "game/data/tables/rows/EmblemTypes.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

class RoleWorkSelectListCtrl : public Hookable {
 public:
  // Before the first job, `job` has an empty building record.
  RoleSelectParameter job{.buildingNet = std::make_shared<BuildingNet>()};
  RoleListDelegate roleListCallEvent;
  EmblemType emblemType = EmblemType::None;  // kept from the last job if the new job does not set it
  int workCount = 0;
  std::vector<int> canWorkRoleIDList;
  std::vector<int> selectedRoleList;  // in the order in which they were ticked
  FIELDS(RoleWorkSelectListCtrl, job, roleListCallEvent, emblemType, workCount, canWorkRoleIDList, selectedRoleList)

  void SetEmblem(const RoleSelectParameter& parameter, const RoleListDelegate& action);
  void SetEmblem(BuildType type, BuildFunc workType);  // for scripts: a job that has no building yet
  void GetCanWorkRoleIDProcess();
  int GetBuildingWorkerCountFunction(const BuildingNet& building, BuildFunc workType) const;
  int GetBuildingWorkerCountFunction(BuildType type) const;  // for scripts: at the first level
  void Tick(int heroId);  // or unticks; if there is one too many, the earliest choice is dropped
  void AutoSelectRoleDispose();
  bool SetReadAndTrainRole(int& heroId) const;
  float WorkPowerOf(int heroId) const;  // with the emblem's bonus
};

class RoleWorkSelectListView : public UIPanel {
 public:
  RoleWorkSelectListCtrl ctrl;
  FIELDS(RoleWorkSelectListView, ctrl)

  PanelTables Tables() override;
  void OnCreated() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override;

  void UpdateRoleState();
  void AutoSelectButtonCallBack();
  void OkButtonCallBack();
  void ClosePanelButtonCallBack();

 private:
  void Open(const RoleSelectParameter& parameter, const RoleListDelegate& action);
  void ChooseUnseen(const RoleSelectParameter& parameter, const RoleListDelegate& action);
  void ShowRow(kit::Node row, int heroId);
};

}  // namespace game
