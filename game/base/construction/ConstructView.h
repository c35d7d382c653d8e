// The construction window: what it takes or gives to raise, repair or tear down Construct_Model's building, and which
// hero does it. ConstructView shows the lists; ConstructCtrl keeps what the player has chosen, and sends the hero.
#pragma once

#include "game/base/work/BuildHelper.h"
#include "game/data/depot/BuildMakeItemListData.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class ConstructView;
class Sub_SelectHero;

class ConstructCtrl : public Hookable {
 public:
  BuildFunc m_buildFunc = BuildFunc::None;
  std::shared_ptr<BuildingNet> m_buildInfo;
  ChosenItems m_makeItemDict;  // the chosen repair items, by id
  bool cost_enough = false;    // whether there is enough water
  bool m_bMeterialEnough = false;
  FIELDS(ConstructCtrl, m_buildFunc, m_buildInfo, m_makeItemDict, cost_enough, m_bMeterialEnough)

  explicit ConstructCtrl(ConstructView& owner) : view(owner) {}

  ConstructView* View() const { return &view; }

  void ShowWorkSurface();
  void FillAnew();
  void saveMakeItem(const ChosenItems& reported);
  int MostUseful(int itemID) const;  // the most of a repair item that still repairs something
  void SetFinishTime();              // writes the water line
  void SetTaskExpectPanel();         // empties the water line
  void CheckExecuteBtnState();
  void ExecuteBtnCallBack();

 private:
  void InitView2();
  void ShowRepairPreview();
  void executeTask();

  ConstructView& view;
};

class ConstructView : public UIPanel {
 public:
  int selectHero = 0;
  FIELDS(ConstructView, selectHero, buildMakeItemListData)

  void InitMeterialList(BuildFunc action, const BuildingNet& building);
  int MostUseful(int itemID) const { return ctrl->MostUseful(itemID); }

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void Show() override;
  void FillAnew() override;
  void Hide() override;
  void OnFrame() override;

 private:
  void ShowPrice(const std::vector<ItemInfo>& items, bool isRefund, bool touchesStock);
  void ShowRepairItems();
  void OfferMaterialList();
  void OnItemsChosen(const ChosenItems& reported);
  void OnNoItemChosen();
  void OnShowTaskExpectPanel();
  void OnMaterialEnough(bool enough);

  std::shared_ptr<ConstructCtrl> ctrl;
  std::optional<BuildMakeItemListData> buildMakeItemListData;  // the materials of a level-up
  Ref<Sub_SelectHero> sub_select;
};

// ConstructItem is the counter of one repair item.
class ConstructItem : public Component {
 public:
  static constexpr int m_maxItemCount = 100;
  FIELDS(ConstructItem, m_itemId, m_itemType, m_itemCount, m_depotCount)

  void InitMakeItem(ItemType type, int itemID, int count = 0);
  void ShowCount();
  static std::string GetColorString(int quality, const std::string& name);

 private:
  void CheckCount();

  int m_itemId = 0;
  ItemType m_itemType{};
  int m_itemCount = 0, m_depotCount = 0;
};

}  // namespace game
