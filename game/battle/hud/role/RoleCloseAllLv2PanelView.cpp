/*
 * A press on CloseButton clears everything above this layer in one go: messages tell the bag, the
 * side panels and the description box to close, then the main menu's window and the layer's own
 * window are closed directly.
 */
#include "game/battle/hud/role/RoleCloseAllLv2PanelView.h"

#include "game/framework/ui/UIWindows.h"

namespace game {

PanelTables RoleCloseAllLv2PanelView::Tables() {
  return {.clicks = {{"CloseButton", [this] { CloseAll(); }}}};
}

void RoleCloseAllLv2PanelView::OnCreated() {
  HOOK_OVER(&RoleCloseAllLv2PanelView::OnCreated, Component::OnCreated, this);
  OpensAndClosesOn(PvP_RoleCloseAllLv2Panel::Show, PvP_RoleCloseAllLv2Panel::Hide);
}

void RoleCloseAllLv2PanelView::CloseAll() {
  HOOK(&RoleCloseAllLv2PanelView::CloseAll, this);
  SendMsgEasy(PvP_NewBag::CloseAll);
  SendMsgEasy(PvP_RoleLv2PanelControlPanel::CloseAll);
  SendMsgEasy(PVP_RoleEQMessageBoxPanel::Hide);
  UIWindows::CloseWindow(WindowID::Menu_Main);
  CloseWindow();
}

TYPES(RoleCloseAllLv2PanelView);

}  // namespace game
