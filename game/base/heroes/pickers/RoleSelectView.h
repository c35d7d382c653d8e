// RoleSelectView is the strip beside a job's window: which heroes will do the job, and what the job will then take.
#pragma once

#include "game/base/heroes/pickers/PersonManager.h"
#include "game/base/work/BuildHelper.h"
#include "game/data/tables/rows/Recipes.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class RoleSelectView : public UIPanel {
 public:
  bool simpleModel = false;  // the strip is part of another panel, and sets itself up
  FIELDS(RoleSelectView, simpleModel, m_buildFunc, m_buildInfo, m_roleIdList, m_makeItemDict, weaponData, needTime,
         canUpdate)

  PanelTables Tables() override;
  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
  void FillAnew() override;

  void InitData(BuildFunc data, const std::shared_ptr<BuildingNet>& param);
  void DeleteData();
  void DeleteItem();
  void InitRoleInfo();
  void ShowSelectPerson(const HeroIds& list);
  void saveMakeItem(const ChosenItems& items);
  void SetTaskExpectPanel();  // clears the estimate
  void SetFinishTime();       // makes the estimate, if enough is known for it
  void RoleSelectBtnCallBack();
  void SelectPersonCallBack(EPersonSelectBtn button, const HeroIds& list);

 private:
  void Close();
  void Remove();
  void ShowWeapon(const std::shared_ptr<WeaponFactoryFixedData>& weapon);
  bool IsAt(BuildType type) const { return m_buildInfo && m_buildInfo->Kind() == type; }
  int FoodYield() const;

  BuildFunc m_buildFunc = BuildFunc::None;
  std::shared_ptr<BuildingNet> m_buildInfo;
  HeroIds m_roleIdList;
  ChosenItems m_makeItemDict;
  std::shared_ptr<WeaponFactoryFixedData> weaponData;
  int needTime = 0;
  bool canUpdate = false;  // true while there is an estimate
  Ref<Object> finishTime_;
};

}  // namespace game
