#include "game/battle/hud/MainPVPPanelView.h"

#include "engine/animation/Tweens.h"
#include "engine/render/Camera.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

void MainPVPPanelView::OnCreated() {
  HOOK_OVER(&MainPVPPanelView::OnCreated, Component::OnCreated, this);
  On<&MainPVPPanelView::Begin>(MainPVPView::Show);
  On<&UIPanel::CloseWindow>(MainPVPView::Hide);
  On<&MainPVPPanelView::DestroyAll>(MainPVPView::Delete);
  On<&MainPVPPanelView::Shake>(MainPVPView::Damage);
}

void MainPVPPanelView::Initial() {
  HOOK_OVER(&MainPVPPanelView::Initial, HudPanel::Initial, this);
  HudPanel::Initial();
  sharkDic = sharkDic * size;
}

void MainPVPPanelView::OnStarted() {
  HOOK_OVER(&MainPVPPanelView::OnStarted, HudPanel::OnStarted, this);
  HudPanel::OnStarted();
  InitPanel();
}

void MainPVPPanelView::Begin() {
  OpenWindow();
  InitPanel();
}

void MainPVPPanelView::InitPanel() {
  HOOK(&MainPVPPanelView::InitPanel, this);
  using Strip = PvP_RoleEquibInfoPanel;
  for (const MsgId id : std::initializer_list<MsgId>{
           PvP_RoleBatteryShowPanel::Show, PvP_RoleJoyStickPanel::Show, PvP_RoleLv2PanelControlPanel::Show,
           PvP_MiniMapPanel::Show, PvP_RoleMapDisPanel::Show, PvP_RoleSkillPanel::Show, Strip::Show,
           Strip::SetBody_Activit_False, Strip::SetHead_Activit_False, Strip::SetHand_Activit_False,
           Strip::SetWeapon_Activit_False, PVP_RoleKillsLivesPanel::Show})
    SendMsgEasy(id);
  UIWindows::OpenWindow(WindowID::PVP_RoleBloodTipAnimPanel);
  // The marks over things and the bars over figures move with them, so they must pass under the buttons and the clocks.
  // The marks lie lowest, because the window of the bars also has the hero's own large ones.
  for (const WindowID marks : {WindowID::RoleBloodBarOtherPanel, WindowID::RoleObjTagIconPanel})
    if (auto* window = dynamic_cast<UIPanel*>(UIWindows::Loaded(marks))) window->Owner().SetAsFirstSibling();
}

void MainPVPPanelView::DestroyAll() {
  HOOK(&MainPVPPanelView::DestroyAll, this);
  using W = WindowID;
  UIWindows::DeleteWindows({W::RoleCloseAllLv2Panel,    W::RoleOtherRoleTipPanel,
                            W::RoleBloodBarOtherPanel,  W::RoleEquibInfoPanel,
                            W::RoleMapDisPanel,         W::RoleLv2PanelControlPanel,
                            W::RoleJoyStickPanel,       W::RoleSkillPanel,
                            W::RoleKillsLivesPanel,     W::MiniMapPanel,
                            W::RoleLogTyperInfoPanel,   W::RoleEquipObjPanel,
                            W::RoleDamageInfoPanel,     W::RoleGameInfoAboutPanel,
                            W::RolePickItemInfoPanel,   W::RoleShowLog,
                            W::RoleObjTagIconPanel,     W::RoleBatteryShowPanel,
                            W::RoleCollectItemBagPanel, W::RoleCalculatePanel,
                            W::RoleCollectBarPanel,     W::RoleEQMessageBox,
                            W::RoleInfoDataPanel,       W::RoleItemListPanel,
                            W::RoleListPillPanel});
  SendMsgEasy(PvP_RoleWeaponInfoPanel::Delete);
  UIWindows::DeleteWindows({W::PVPBlackScreen, W::PVPGreenScreen, W::RoleKillBlood, W::PVP_NewBagBgPanel,
                            W::PVP_RoleInfoEquipPanel, W::PVP_RoleUseItemTipPanel, W::PVPCastItemShopPanel,
                            W::PVP_RoleBloodTipAnimPanel});
  SendMsgEasy(UIChat::Delet);
  UIWindows::DeleteWindow(W::MainPVPPanel);
}

void MainPVPPanelView::Shake() {
  if (Camera* camera = Camera::Main())
    tween::Shake(camera->Owner(), sharkDic == Vec3{} ? Vec3::One() : sharkDic, sharkTime);
}

int BatteryListSort::Compare(ui::Image* first, ui::Image* second) const {
  HOOK(&BatteryListSort::Compare, this, first, second);
  const auto number = [](const std::string& name) { return std::atoi(name.c_str() + (name.find('_') + 1)); };
  return std::clamp(number(first->Owner().name) - number(second->Owner().name), -1, 1);
}

TYPES(MainPVPPanelView, BatteryListSort);

}  // namespace game
