#include "game/battle/hud/scripted/RoleLv2PanelControlPanelView.h"

namespace game {
namespace {

constexpr struct {
  ShowWhichPanel which;
  const char* button;
  MsgId show, hide;
} kSidePanels[] = {
    {ShowWhichPanel::Weapon, "WeaponBtn", PvP_RoleWeaponInfoPanel::Show, PvP_RoleWeaponInfoPanel::Hide},
    {ShowWhichPanel::CollectBag, "BagBtn", PvP_RoleCollectItemBagPanel::Show, PvP_RoleCollectItemBagPanel::Hide},
    {ShowWhichPanel::RoleDataPanel, "RoleStateBtn", PvP_RoleInfoDataPanel::Show, PvP_RoleInfoDataPanel::Hide},
    {ShowWhichPanel::RoleListPillPanel, "AidBoxBtn", PvP_RoleListPillPanel::Show, PvP_RoleListPillPanel::Hide}};

}  // namespace

PanelTables RoleLv2PanelControlPanelView::Tables() {
  PanelTables tables{.clicks = {{"ChatBtn", [this] { SendMsgEasy(UIChat::Show); }}}};
  for (const auto& side : kSidePanels)
    tables.clicks.push_back({side.button, [this, which = side.which] { OnClickShowWhichPanel(which); }});
  return tables;
}

void RoleLv2PanelControlPanelView::OnCreated() {
  HOOK_OVER(&RoleLv2PanelControlPanelView::OnCreated, Component::OnCreated, this);
  using Message = PvP_RoleLv2PanelControlPanel;
  OpensAndClosesOn(Message::Show, Message::Hide);
  On<&RoleLv2PanelControlPanelView::ShowUpdate>(Message::ShowUpdate);
  On<&RoleLv2PanelControlPanelView::ShowTip>(Message::ShowTip);
  On<&RoleLv2PanelControlPanelView::CloseAll>(Message::CloseAll);
  On<&RoleLv2PanelControlPanelView::OnClickShowWhichPanel>(Message::ShowWhich);
}

void RoleLv2PanelControlPanelView::CloseAll() {
  HOOK(&RoleLv2PanelControlPanelView::CloseAll, this);
  SendMsgEasy(PVP_RoleEQMessageBoxPanel::Hide);
  OnClickShowWhichPanel(ShowWhichPanel::None);
}

void RoleLv2PanelControlPanelView::OnClickShowWhichPanel(ShowWhichPanel which) {
  HOOK(&RoleLv2PanelControlPanelView::OnClickShowWhichPanel, this, which);
  if (size_t(which) > std::size(kSidePanels)) return;
  if (which == ShowWhichPanel::Weapon)
    for (const char* badge : {"WeaponUpdate", "WeaponTip"}) Child(badge).Hide();
  const ShowWhichPanel before = std::exchange(nowPanel, nowPanel == which ? ShowWhichPanel::None : which);
  for (const auto& side : kSidePanels) {
    Child(side.button).Select(side.which == nowPanel);
    if (side.which == before || which == ShowWhichPanel::None) SendMsgEasy(side.hide);
  }
  if (nowPanel == ShowWhichPanel::None) return SendMsgEasy(PvP_RoleCloseAllLv2Panel::Hide);
  SendMsgEasy(kSidePanels[int(nowPanel) - 1].show);
  SendMsgEasy(PvP_RoleCloseAllLv2Panel::Show);
}

void RoleLv2PanelControlPanelView::ShowUpdate() {
  HOOK(&RoleLv2PanelControlPanelView::ShowUpdate, this);
  Child("WeaponUpdate").Show();
}

void RoleLv2PanelControlPanelView::ShowTip() {
  HOOK(&RoleLv2PanelControlPanelView::ShowTip, this);
  Child("WeaponTip").Show();
}

TYPES(RoleLv2PanelControlPanelView, ShowWhichPanel);

}  // namespace game
