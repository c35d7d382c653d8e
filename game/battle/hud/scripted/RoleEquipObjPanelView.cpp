/*
 * SetData fills the tag, stores a point above the armour and opens the window. From then on OnLate
 * places the tag over that point every frame, until Shut clears isShowPosition.
 */
#include "game/battle/hud/scripted/RoleEquipObjPanelView.h"

namespace game {

void RoleEquipObjPanelView::OnCreated() {
  HOOK_OVER(&RoleEquipObjPanelView::OnCreated, Component::OnCreated, this);
  On<&UIPanel::OpenWindow>(PVP_RoleEquipObjPanel::Show);
  On<&RoleEquipObjPanelView::Shut>(PVP_RoleEquipObjPanel::Hide);
  On<&RoleEquipObjPanelView::SetData>(PVP_RoleEquipObjPanel::SetData);
}

void RoleEquipObjPanelView::SetData(const EquipObjData& armour) {
  HOOK(&RoleEquipObjPanelView::SetData, this, armour);
  // If the armour cannot be described, the tag stays as it was, open or closed.
  if (!DescribeArmour(Child("EquipObj"), armour)) return;
  SendMsgEasy(PVP_RoleObjTagIconPanel::SetHidePickTag, 0);
  barPosition = armour.Position + Vec3::Up() * offsetY;
  isShowPosition = true;
  OpenWindow();
}

void RoleEquipObjPanelView::Shut() {
  isShowPosition = false;
  CloseWindow();
}

void RoleEquipObjPanelView::OnLate() {
  HOOK_OVER(&RoleEquipObjPanelView::OnLate, Component::OnLate, this);
  if (isShowPosition) PlaceOver(*Child("EquipObj").Get(), barPosition);
}

TYPES(RoleEquipObjPanelView);

}  // namespace game
