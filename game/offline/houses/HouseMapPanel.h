// HouseMapPanel is the window of a house that the hero has entered. Closing it in any way puts the hero outside again.
#pragma once

#include "game/framework/ui/UIView.h"
#include "game/offline/Names.h"

namespace game::offline {

class HouseMapPanel_View : public UIView {
 public:
  Signal<> updateAction, hideAction;
  FIELDS(HouseMapPanel_View, updateAction, hideAction)

  PanelTables Tables() override;
  std::shared_ptr<UICtrl> NewCtrl() override;
  void Activate(const script::Values& args) override;
  void Deactivate() override;
  void Show() override;
  void Hide() override;
  void onClick_btn();
  void InterButton();

  void OnFrame() override { updateAction.Raise(); }

 private:
  void LetHeroOut();
};

class HouseMapPanel_Ctrl : public UICtrl {
 public:
  Dictionary<std::string, Ref<Object>> mapPerfabDic;  // maps that belong to the template
  std::vector<Ref<HouseMapData>> mapList;             // maps that have been shown
  Ref<Object> MapParent, showGameobject, closeBtn;
  Ref<HouseMapAStarPlayer> playerIcon;
  Ref<HouseMapData> currMap;
  FIELDS(HouseMapPanel_Ctrl, mapPerfabDic, mapList, MapParent, showGameobject, closeBtn, playerIcon, currMap)

  explicit HouseMapPanel_Ctrl(HouseMapPanel_View* view);

  void Deactivate() override;
  void ShowMap(HouseMapData* map);
  void HideCallBack();

 private:
  void Enter(HouseMapData* map);
  void GoOut();
  void StandStill();
  void Adopt(HouseMapData& map);
  void LinkPoints(Object& points);
  void ShowCollect(float seconds);
  void Refresh();
  void HandKeysOn();

  Subscription hiding_, updating_;
};

}  // namespace game::offline
