// CommonShuoMingView is the older construction window, which only scripts open: it explains one action on a building
// and carries it out at once, without a hero's walk. A script has to make the window ready before it posts the messages
// of UICommonShuoMing, which drive it.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/data/tables/rows/ItemType.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class CommonShuoMingCtrl : public Hookable {
 public:
  BuildFunc m_buildFunc = BuildFunc::None;
  std::shared_ptr<BuildingNet> m_buildInfo;
  bool m_bMeterialEnough = false;
  bool m_bMaterialInit = false;
  std::vector<int> m_roleIdList;
  FIELDS(CommonShuoMingCtrl, m_buildFunc, m_buildInfo, m_bMeterialEnough, m_bMaterialInit, m_roleIdList)

  explicit CommonShuoMingCtrl(UIPanel& view) : uiBase(view) {}

  UIPanel* UiBase() const { return &uiBase; }

  void InitData(BuildFunc action, const std::shared_ptr<BuildingNet>& building);
  void InitMeterialList(BuildFunc action, const BuildingNet& building);
  void InitView();
  void ExecuteBtnCallBack();

 private:
  void executeTask();

  UIPanel& uiBase;
};

class CommonShuoMingView : public UIPanel {
 public:
  bool simpleModel = false;  // the view sets itself up, without the window manager
  FIELDS(CommonShuoMingView, simpleModel)

  PanelTables Tables() override;
  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
  void FillAnew() override;

 private:
  void Open(BuildFunc action, const std::shared_ptr<BuildingNet>& building);
  void OnHeroes(const std::vector<int>& heroIds) { m_ctrl->m_roleIdList = heroIds; }
  void OnNoHeroes() { m_ctrl->m_roleIdList.clear(); }
  void OnMaterialEnough(bool enough) { m_ctrl->m_bMeterialEnough = enough; }

  std::shared_ptr<CommonShuoMingCtrl> m_ctrl;
};

}  // namespace game
