// Starve_View offers a meal outside supper time to heroes who starve.
#pragma once

#include "game/framework/ui/UIView.h"

namespace game {

class Starve_Ctrl : public UICtrl {
 public:
  using UICtrl::UICtrl;
  FIELDS(Starve_Ctrl)

  void OnRegister() override;
  void FillAnew() override { UpdateUI(); }
  static int CostNum();
  static int CurrFoodNum();
  void UpdateUI();
  void act_recoverHunger();

 private:
  static bool IsShort();  // whether there is too little food for a meal that is needed
};

class Starve_View : public UIView {
 public:
  Signal<> Act_show, Act_recoveryHunger;  // for the window's controller and for scripts
  FIELDS(Starve_View)

  std::shared_ptr<UICtrl> NewCtrl() override { return std::make_shared<Starve_Ctrl>(this); }
  PanelTables Tables() override;
  void Show() override;
  void SetCostResourceTxt(int cost, int food);
  void onChilk_recoveryHunger();
};

}  // namespace game
