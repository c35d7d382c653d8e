#include "game/account/rewards/GasBonusPanel_View.h"

#include "engine/core/Strings.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/AccountRequests.h"

namespace game {

std::shared_ptr<UICtrl> GasBonusPanel_View::NewCtrl() {
  HOOK(&GasBonusPanel_View::NewCtrl, this);
  return std::make_shared<GasBonusPanel_Ctrl>(this);
}

PanelTables GasBonusPanel_View::Tables() {
  constexpr TxT kNextCan{23028};
  return {.captions = {{"txt_Title", TxT::MsgBoxTitle_Tip},
                       {"txt_ReceiveBtn", TxT::build_gasBonus},
                       {"txt_NextCan", kNextCan}},
          .clicks = {{"ReceiveBtn", [this] { onReceiveClick_btn(); }}, {"CloseBtn", [this] { CloseWindow(); }}}};
}

void GasBonusPanel_View::Show() {
  HOOK_OVER(&GasBonusPanel_View::Show, UIPanel::Show, this);
  UIPanel::Show();
  SendMsgEasy(UIMsgBoxTip::Hide);
  ShowAction.Raise();
}

void GasBonusPanel_View::Hide() {
  HOOK_OVER(&GasBonusPanel_View::Hide, UIPanel::Hide, this);
  UIPanel::Hide();
  CloseAction.Raise();
}

void GasBonusPanel_View::onReceiveClick_btn() {
  HOOK(&GasBonusPanel_View::onReceiveClick_btn, this);
  Receive_btn.Raise();
}

GasBonusPanel_Ctrl::GasBonusPanel_Ctrl(GasBonusPanel_View* view) : UICtrl(view) {
  HOOK_NEW(view);
  view->UpdateAction.Add(Act<&GasBonusPanel_Ctrl::Update>(this));
  view->ShowAction.Add(Act<&GasBonusPanel_Ctrl::UpdateState>(this));
  view->Receive_btn.Add(Act<&GasBonusPanel_Ctrl::Receive>(this));
  view->CloseAction.Add(Act<&GasBonusPanel_Ctrl::CloseWindows>(this));
  On<&GasBonusPanel_Ctrl::UpdateState>(GasBonusPanel::UpdateState);
  On<&GasBonusPanel_Ctrl::Explain>(GasBonusPanel::ShowString);
}

void GasBonusPanel_Ctrl::Explain(const std::string& words) {
  kit::Node(ViewComponent)["txt_ShowText"].Text(ReplaceAll(words, "*n", "\n"));
}

void GasBonusPanel_Ctrl::UpdateState() {
  HOOK(&GasBonusPanel_Ctrl::UpdateState, this);
  const int state = model::Player().gasState;
  const bool held = state & PlayerInfo::kGasBonusHeld, open = state & PlayerInfo::kGasOfDayOpen;
  const kit::Node window(ViewComponent);
  window["ReceiveBtn"].Show(held && open);
  window["Wait_n"].Show(!(held && open));
  if (held) window["txt_WaitForReceive"].Text(TxT::GasBonus_CantGetGas_Day);
  isUpdate = !held;  // counts down to the next can
  window["txt_NextCan"].Show(isUpdate);
  Update();
}

void GasBonusPanel_Ctrl::Update() {
  HOOK(&GasBonusPanel_Ctrl::Update, this);
  if (!isUpdate) return;
  kit::Node(ViewComponent)["txt_WaitForReceive"].Text(
      FormatClock(model::Player().gasNextTimeLeft, ClockStyle::HoursMinutesSeconds));
}

void GasBonusPanel_Ctrl::Receive() {
  HOOK(&GasBonusPanel_Ctrl::Receive, this);
  RequestLock::Send(ViewComponent->GetGameObject("ReceiveBtn"), ReceiveGasRequset());
}

void GasBonusPanel_Ctrl::CloseWindows() {
  HOOK(&GasBonusPanel_Ctrl::CloseWindows, this);
  isUpdate = false;
}

TYPES(GasBonusPanel_View, GasBonusPanel_Ctrl);
LIVE_FIELDS(GasBonusPanel_View, UpdateAction, ShowAction, Receive_btn, CloseAction);
LIVES(InTheMotel, GasBonusPanel);

}  // namespace game
