/*
 * Fills the room list each time the window is shown and closes it again from any of its buttons.
 * Show writes the terms and raises Act_onShow; the controller, subscribed since OnRegister, then
 * has the model hand out the rooms anew and passes roomsList back to the view, which draws one row
 * per room. The view keeps no room data of its own, so what it shows is as old as the last
 * act_onShow.
 */
#include "game/base/guests/rooms/GuestDetailedInfos_View.h"

#include "engine/core/Strings.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

constexpr TxT kToday{15011}, kTomorrow{15012}, kHungryHost{16007};

}  // namespace

std::shared_ptr<UICtrl> GuestDetailedInfos_View::NewCtrl() {
  HOOK(&GuestDetailedInfos_View::NewCtrl, this);
  return std::make_shared<GuestDetailedInfos_Ctrl>(this);
}

PanelTables GuestDetailedInfos_View::Tables() {
  const Action<> close = Act<&UIPanel::CloseWindow>(this);
  return {.captions = {{"titleTxt", TxT::building_guestInfo_titleTxt},
                       {"LeftOKBtnTxt", TxT::building_guestInfo_LeftOKBtnTxt},
                       {"LeftCancelBtnTxt", TxT::building_guestInfo_LeftCancelBtnTxt},
                       {"roomidTitleTxt", TxT::building_guestInfo_roomidTitleTxt},
                       {"roomStateTitleTxt", TxT::building_guestInfo_roomStateTitleTxt},
                       {"roomStartTimeTitleTxt", TxT::building_guestInfo_roomStartTimeTitleTxt},
                       {"roomLeaveTimeTitleTxt", TxT::building_guestInfo_roomLeaveTimeTitleTxt},
                       {"roomRevenueTitleTxt", TxT::building_guestInfo_roomRevenueTitleTxt}},
          .clicks = {{"CancelBtn", close}, {"CloseBtn", close}, {"OKBtn", close}}};
}

void GuestDetailedInfos_View::Show() {
  HOOK_OVER(&GuestDetailedInfos_View::Show, UIView::Show, this);
  UIView::Show();
  kit::Node(this)["CancelBtn"].Hide();  // it does the same as "OK"
  // The text marks its line breaks as "*n", so they are replaced before anything is appended.
  std::string terms = ReplaceAll(TxTExtensions::txt(TxT::building_guestInfo_DescTxt), "*n", "\n");
  // Zero already counts as hungry, and the warning goes on a line of its own below the terms.
  if (model::Player().currHopeValue <= 0) terms += "\n" + kit::Inked(TxTExtensions::txt(kHungryHost), kit::Ink::Short);
  kit::Node(this)["DescTxt"].Text(terms);
  Act_onShow.Raise();
  items::ScrollToTop(kit::Node(this)["Scroll View"]);
}

void GuestDetailedInfos_View::UpdateScorlView(const Dictionary<int, GuestRoomItemInfo>& rooms) {
  HOOK(&GuestDetailedInfos_View::UpdateScorlView, this, rooms);
  const kit::Node window(this);
  // Item_c is repeated once per room, and SetSubItemUI fills each row from its room's record.
  window["Item_c"].Repeat(rooms.Values(), [this](kit::Node row, const auto& room) { SetSubItemUI(*row.Get(), room); });
}

void GuestDetailedInfos_View::SetSubItemUI(Object& item, const GuestRoomItemInfo& room) {
  HOOK(&GuestDetailedInfos_View::SetSubItemUI, this, item, room);
  const kit::Node row(&item);
  // Free is the case in which both flags are false. The texts and tints below are set in every
  // case, so a row does not depend on what it showed before.
  const bool locked = room.roomState == GuestRoomState::NonLock, taken = room.roomState == GuestRoomState::Useing;
  row["roomidTxt"].Text(room.roomId);
  row["LockMaskImg"].Show(locked);
  row["LockMaskTxt"].Text(TxT::building_guestInfo_lockStateDesc, room.unlockLv);
  row["Stay_n"].Show(!locked);
  row["roomStateTxt"].Text(taken ? TxT::building_guestInfo_using : TxT::building_guestInfo_free);
  row["roomStateTxt"].Tint(taken ? kit::Ink::Amber : kit::Ink::Soft);
  // The list says "today" and "tomorrow" instead of hours, because a day lasts only minutes and every guest stays for
  // one night.
  row["roomStartTimeTxt"].Text(taken ? TxTExtensions::txt(kToday) : "--");
  row["roomLeaveTimeTxt"].Text(taken ? TxTExtensions::txt(kTomorrow) : "--");
  row["roomRevenueTxt"]
      .Text(taken ? std::to_string(room.RoomRevenue()) : "--")
      .Tint(taken ? kit::Ink::Good : kit::Ink::Soft);
}

std::string GuestDetailedInfos_View::SetTimeFormat(int seconds) const {
  HOOK(&GuestDetailedInfos_View::SetTimeFormat, this, seconds);
  // Zero and negative times give "--"; a clock is shown from one second up.
  return seconds < 1 ? "--" : FormatClock(seconds, ClockStyle::HoursMinutesSeconds);
}

void GuestDetailedInfos_Ctrl::OnRegister() {
  HOOK_OVER(&GuestDetailedInfos_Ctrl::OnRegister, UICtrl::OnRegister, this);
  Face::facade().ModifyModel<GuestDetailedInfos_Model>();
  // The handler captures this, so the subscription is kept in the controller's own member shown_.
  shown_ = ViewAs<GuestDetailedInfos_View>().Act_onShow.Subscribe([this] { act_onShow(); });
}

// FillAnew comes here too, so the rows can be refreshed while the terms and the scroll position,
// which Show sets, stay as they are. UpdateRoom must run before the rows are drawn, or they would
// show the previous occupancy.
void GuestDetailedInfos_Ctrl::act_onShow() {
  HOOK(&GuestDetailedInfos_Ctrl::act_onShow, this);
  GuestDetailedInfos_Model& rooms = Face::facade().ModifyModel<GuestDetailedInfos_Model>();
  rooms.UpdateRoom();
  ViewAs<GuestDetailedInfos_View>().UpdateScorlView(rooms.roomsList);
}

TYPES(GuestDetailedInfos_View, GuestDetailedInfos_Ctrl);
LIVES(InTheMotel, GuestDetailedInfos);

}  // namespace game
