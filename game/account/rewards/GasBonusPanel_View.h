// GasBonusPanel_View hands out the day's petrol, or shows how long it takes until the next.
#pragma once

#include "game/framework/ui/UIView.h"

namespace game {

class GasBonusPanel_View : public UIView {
 public:
  Signal<> UpdateAction, ShowAction, Receive_btn, CloseAction;
  FIELDS(GasBonusPanel_View)

  std::shared_ptr<UICtrl> NewCtrl() override;
  PanelTables Tables() override;
  void Show() override;
  void Hide() override;
  void OnFrame() override { UpdateAction.Raise(); }

  void onReceiveClick_btn();
};

class GasBonusPanel_Ctrl : public UICtrl {
 public:
  bool isUpdate = false;  // the countdown runs
  FIELDS(GasBonusPanel_Ctrl, isUpdate)

  explicit GasBonusPanel_Ctrl(GasBonusPanel_View* view);

  void FillAnew() override { UpdateState(); }

  void UpdateState();
  void Update();
  void Receive();
  void CloseWindows();

 private:
  void Explain(const std::string& words);
};

}  // namespace game
