// GuestDetailedInfos_View is the list of the motel's rooms. It is filled when it is shown, and changes nothing.
#pragma once

#include "game/base/guests/rooms/GuestRooms.h"
#include "game/framework/ui/UIView.h"

namespace game {

class GuestDetailedInfos_View : public UIView {
 public:
  Signal<> Act_onShow;
  FIELDS(GuestDetailedInfos_View, Act_onShow)

  std::shared_ptr<UICtrl> NewCtrl() override;
  PanelTables Tables() override;
  void Show() override;
  void UpdateScorlView(const Dictionary<int, GuestRoomItemInfo>& rooms);
  std::string SetTimeFormat(int seconds) const;  // for scripts

 private:
  void SetSubItemUI(Object& item, const GuestRoomItemInfo& room);
};

class GuestDetailedInfos_Ctrl : public UICtrl {
 public:
  FIELDS(GuestDetailedInfos_Ctrl)

  using UICtrl::UICtrl;

  void OnRegister() override;
  void FillAnew() override { act_onShow(); }

 private:
  void act_onShow();

  Subscription shown_;
};

}  // namespace game
