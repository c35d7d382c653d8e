#include "game/battle/hud/maps/MiniMapPanelView.h"

#include "engine/render/Camera.h"
#include "game/battle/hud/maps/PlanMap.h"

namespace game {

PanelTables MiniMapPanelView::Tables() {
  constexpr TxT kMap{19123};
  return {.captions = {{"txt_Title", kMap}},
          .clicks = {{"OpenMap", [this] { OpenMap(); }}, {"CloseMap", [this] { CloseMap(); }}}};
}

void MiniMapPanelView::OnCreated() {
  HOOK(&MiniMapPanelView::OnCreated, this);
  OpensAndClosesOn(PvP_MiniMapPanel::Show, PvP_MiniMapPanel::Hide);
  On<&MiniMapPanelView::SetTargetPos>(PvP_MiniMapPanel::SetTargetPos);
  On<&MiniMapPanelView::SetRoleTransform>(PvP_MiniMapPanel::SetRoleTransform);
}

void MiniMapPanelView::Initial() {
  HOOK_OVER(&MiniMapPanelView::Initial, HudPanel::Initial, this);
  HudPanel::Initial();
  CloseMap();
  SendMsgEasy(TeachPanel::SetSp_PVP);
}

void MiniMapPanelView::SetTargetPos(Vec3 target) {
  HOOK(&MiniMapPanelView::SetTargetPos, this, target);
  targetPos = target;
  isInitTarget = true;
}

void MiniMapPanelView::SetRoleTransform(Object* hero) {
  HOOK(&MiniMapPanelView::SetRoleTransform, this, hero);
  roleTrans = hero;
}

void MiniMapPanelView::OpenMap() {
  HOOK(&MiniMapPanelView::OpenMap, this);
  Child("MiddleMap").Show();
}

void MiniMapPanelView::CloseMap() {
  HOOK(&MiniMapPanelView::CloseMap, this);
  Child("MiddleMap").Hide();
}

void MiniMapPanelView::OnLate() {
  HOOK(&MiniMapPanelView::OnLate, this);
  if (!roleTrans || !IsVisible()) return;
  if (isInitTarget) ShowWay();
  if (Child("MiddleMap").Get()->IsActiveSelf()) ShowLargeMap();
}

void MiniMapPanelView::ShowWay() {
  const Vec3 way = targetPos - roleTrans->Position();
  const float yaw = Camera::Main() ? Camera::Main()->Owner().Rotation().EulerAngles().y : 0;
  angle = yaw - std::atan2(way.x, way.z) * kRadToDeg;
  dis = int(way.Length());
  Child("GPSArrow").Get()->SetLocalRotation(Quat::Euler({0, 0, angle}));
  Child("ShowDis").Text(TxT::pvpMiniMap_showDis, dis);
}

void MiniMapPanelView::ShowLargeMap() {
  PlanMap& map = Child("MiddleSize").As<PlanMap>();
  map.ShowAllOutdoors();
  Object& hero = *Child("Position").Get();
  hero.SetLocalPosition(map.PointOf(roleTrans->Position()));
  hero.SetLocalRotation(Quat::Euler({0, 0, -roleTrans->Rotation().EulerAngles().y}));
}

TYPES(MiniMapPanelView);

}  // namespace game
