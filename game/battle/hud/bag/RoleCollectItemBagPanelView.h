// RoleCollectItemBagPanelView shows what the hero carries, and how near its weight is to the hero's limit. It never
// reads the hero's bag: every change is posted to it.
#pragma once

#include "game/battle/hud/HudPanel.h"
#include "game/battle/hud/bag/ItemCell.h"
#include "game/battle/rules/ComposeService.h"
#include "game/data/roles/HudSources.h"

namespace game {

class RoleCollectItemBagPanelView : public HudPanel {
 public:
  std::vector<RoleCollectItemData> itemDataList;  // in the order of the list
  float currWeight = 0, maxWeight = 0;            // grams
  int defaultWeight = 0;                          // grams; a `maxWeight` above it was won during the match
  int currInt = -1;                               // the index of the chosen entry
  int clickWhich = -1;                            // the index that a script chose last
  bool isShowCalculatePanel = false;
  FIELDS(RoleCollectItemBagPanelView, itemDataList, currWeight, maxWeight, defaultWeight, currInt, clickWhich,
         isShowCalculatePanel)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void Show() override;

  std::string SetCurrWeight(float grams);  // returns the text for this load
  void ShowWeightImage(float share);
  std::string GetTextString(float grams, float limit);
  void UpdateListData(const RoleCollectItemData& entry);
  void ShowListData();
  void WeightSortCallBack();
  void SetWhichShow(int index);
  void UpdateItemGrid();
  void SetMaxWeight(int grams);
  void DropPanelShow();
  void CleanSign();
  void Close();

 private:
  void OpenUnlessEmpty();
  void Shut();
  void SetItemData(const PvP_RoleCollectItemBagPanelView_ItemData& stack);
  void SetClickWhich(int index);
  void HideDropButton() { Child("DropItemBtn_Enable").Hide(); }
  void HideLoad() { Child("Weight").Hide(); }
  void WeighDressings(int count);
  void WeighMaterial(const RoleWeaponInfoPanelItemCurrNum& carried);
  void UpdateWeight();
  void CloseKeypad();
  void Sort(bool byQuality);

  bool byQuality_ = true;
  float dressings_ = 0;               // grams
  Dictionary<int, float> materials_;  // grams of each battle material
};

}  // namespace game
