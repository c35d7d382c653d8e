// TeachMainView is the main screen of the tutorial's scenes: the stocks, the next task, and buttons for the spot that
// the avatar stands at.
#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/visuals/Text.h"
#include "game/data/buildings/BuildingNet.h"
#include "game/data/tables/rows/IdentityValueType.h"
#include "game/framework/ui/UIPanel.h"
#include "game/tutorial/lesson/TeachBuildData.h"

namespace game {

class TeachMainView : public UIPanel {
 public:
  Ref<ui::Text> foodVal, waterVal, enertyVal, moneyVal, scoreVal;
  Ref<Object> buildBtn, trgBtn, fixBtn;  // the buttons for the spots
  Ref<Object> parent, redar, build;
  std::shared_ptr<BuildingNet> m_buildingInfo;
  std::shared_ptr<TeachBuildData> m_trgInfo;
  std::vector<TeachRepairItem> m_fixInfo;
  Dictionary<std::string, Ref<Object>> componentDic;  // the parts that steps switch on and off; their names end in "_p"
  bool isBuildShow = false, isTrgShow = false, isFixShow = false;
  FIELDS(TeachMainView, foodVal, waterVal, enertyVal, moneyVal, scoreVal, buildBtn, trgBtn, fixBtn, parent, redar,
         build, m_buildingInfo, m_trgInfo, m_fixInfo, componentDic, isBuildShow, isTrgShow, isFixShow)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void OnFrame() override;

  void BuildInteractBtnCallBack();
  void TrgInteractBtnCallBack();
  void FixInteractBtnCallBack();

 private:
  void ShowValue(IdentityValueType kind, int amount);
  void ShowValues(bool shown);
  void ShowOutingButton(bool shown);
  void ShowBuildButton(bool shown);
  void OfferTrigger(bool open, const std::shared_ptr<TeachBuildData>& job);
  void OfferRepair(bool open, const std::vector<TeachRepairItem>& materials);
  void OfferBuilding(bool open, const std::shared_ptr<BuildingNet>& building);
  void ShowComponent(const std::string& name);
  void HideComponent(const std::string& name);
  void HideComponents();
  Object* ComponentNamed(const std::string& name) const;
};

}  // namespace game
