#include "game/battle/hud/maps/MiniMapPanelView.h"

#include "engine/render/Camera.h"
#include "game/battle/hud/maps/PlanMap.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/scene/GameScene.h"

namespace game {

PanelTables MiniMapPanelView::Tables() {
  constexpr TxT kMap{19123};
  return {.captions = {{"txt_Title", kMap}, {"txt_Teach", TxT::outTask_gamePlayNotes_playTitle}},
          .clicks = {{"OpenMap", [this] { IsMapOpen() ? CloseMap() : OpenMap(); }},
                     {"CloseMap", [this] { CloseMap(); }},
                     {"Teach", [this] { Teach(); }}}};
}

void MiniMapPanelView::OnCreated() {
  HOOK_OVER(&MiniMapPanelView::OnCreated, Component::OnCreated, this);
  OpensAndClosesOn(PvP_MiniMapPanel::Show, PvP_MiniMapPanel::Hide);
  On<&MiniMapPanelView::SetTargetPos>(PvP_MiniMapPanel::SetTargetPos);
  On<&MiniMapPanelView::SetRoleTransform>(PvP_MiniMapPanel::SetRoleTransform);
}

void MiniMapPanelView::Initial() {
  HOOK_OVER(&MiniMapPanelView::Initial, HudPanel::Initial, this);
  HudPanel::Initial();
  CloseMap();
  SetTxtContent();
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

bool MiniMapPanelView::IsMapOpen() const {
  return Child("MiddleMap").Get()->IsActiveSelf();
}

void MiniMapPanelView::OpenMap() {
  HOOK_AS("MiniMapPanelCtrl.OpenMap", &MiniMapPanelView::OpenMap, this);
  Child("MiddleMap").Show();
}

void MiniMapPanelView::CloseMap() {
  HOOK_AS("MiniMapPanelCtrl.CloseMap", &MiniMapPanelView::CloseMap, this);
  Child("MiddleMap").Hide();
}

void MiniMapPanelView::Teach() {
  CloseMap();
  SendMsgEasy(TeachPanel::Open);
}

void MiniMapPanelView::OnLate() {
  HOOK_OVER(&MiniMapPanelView::OnLate, Component::OnLate, this);
  if (!roleTrans || !IsVisible()) return;
  if (isInitTarget) ShowWay();
  SetPosition();
  if (IsMapOpen()) ShowLargeMap();
}

// SetPosition shows a small map in place of the radar when the radar is closed.
void MiniMapPanelView::SetPosition() {
  HOOK_AS("MiniMapPanelCtrl.SetPosition", &MiniMapPanelView::SetPosition, this);
  constexpr float kUnitsPerMetre = 6;
  const bool shown = !UIWindows::IsVisible(WindowID::PVEMiniMapPanel);
  Child("MapMask").Show(shown);
  if (shown) Child("MiniMap").As<PlanMap>().LookAt(roleTrans->Position(), kUnitsPerMetre);
}

// SetTxtContent shows names of places in the town only, because the other maps are too small for them.
void MiniMapPanelView::SetTxtContent() {
  HOOK_AS("MiniMapPanelCtrl.SetTxtContent", &MiniMapPanelView::SetTxtContent, this);
  Child("MiddleTip").Show(GameScene::CurrentGSID() == GameSceneID::PVP_Pharos_Wsl);
  int quarter = 0;
  for (const TxT name :
       {TxT::pvpMiniMpa_place1, TxT::pvpMiniMpa_place2, TxT::pvpMiniMpa_place3, TxT::pvpMiniMpa_place4})
    Child(fmt::format("txt_{}", ++quarter)).Text(name);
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
