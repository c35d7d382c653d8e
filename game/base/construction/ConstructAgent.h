// Work for hire: each of four workshops has a hero of its own, its agent, who can be set to earn money there, and be
// paused.
#pragma once

#include "game/base/construction/Construct_Model.h"

namespace game {

class HeroAttribute;

class ConstructAgent_View : public UIView {
 public:
  Signal<> showAction, puseAction, workAction;
  FIELDS(ConstructAgent_View)

  std::shared_ptr<UICtrl> NewCtrl() override;
  PanelTables Tables() override;
  void Show() override;
};

class ConstructAgent_Ctrl : public UICtrl {
 public:
  FIELDS(ConstructAgent_Ctrl, roleID)

  explicit ConstructAgent_Ctrl(ConstructAgent_View* view);
  void FillAnew() override { ShowAction(); }

 private:
  void ShowAction();
  void ShowHero(const HeroAttribute& hero, const BuildingNet& building);
  void ShowJob(int status);
  void StartOrPause();
  void PushBtnCallBack();
  template <class Request>
  void SendForHero();

  int roleID = 0;  // the agent of the workshop that was shown last
};

}  // namespace game
