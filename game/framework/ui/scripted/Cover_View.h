// Cover_View is the topmost window. While it is open, nothing can be clicked. It does nothing else.
#pragma once

#include "game/framework/ui/UIView.h"

namespace game {

class Cover_View : public UIView {
 public:
  FIELDS(Cover_View)

  std::shared_ptr<UICtrl> NewCtrl() override;
};

class Cover_Ctrl : public UICtrl {
 public:
  FIELDS(Cover_Ctrl)

  using UICtrl::UICtrl;
  std::vector<MsgId> ListMsgs() override;
  void HandleEvent(MsgBase* msg) override;
};

}  // namespace game
