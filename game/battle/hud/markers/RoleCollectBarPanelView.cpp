#include "game/battle/hud/markers/RoleCollectBarPanelView.h"

#include "engine/ui/Rectangle.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

void RoleCollectBarPanelView::OnCreated() {
  HOOK_OVER(&RoleCollectBarPanelView::OnCreated, Component::OnCreated, this);
  On<&UIPanel::OpenWindow>(PvP_RoleCollectBarPanel::Show);
  On<&RoleCollectBarPanelView::Stop>(PvP_RoleCollectBarPanel::Hide);
  On<&RoleCollectBarPanelView::StandOver>(PvP_RoleCollectBarPanel::UpdatePos);
  On<&RoleCollectBarPanelView::StandAt>(PvP_RoleCollectBarPanel::UpdatePos);
  On<&RoleCollectBarPanelView::Start>(PvP_RoleCollectBarPanel::UpdateData);
}

void RoleCollectBarPanelView::Stop() {
  isShowTime = false;
  CloseWindow();
}

void RoleCollectBarPanelView::StandOver(Vec3 world) {
  constexpr float kHigherInMatches = 0.42f;  // metres, because the hero's health hangs higher there than at stops
  isCavans = false;
  barPosition = world + Vec3::Up() * (offsetY + (HudActions::Current().IsStop() ? 0 : kHigherInMatches));
  OpenWindow();
}

void RoleCollectBarPanelView::StandAt(Vec3 anchored, bool) {
  isCavans = true;
  barPosition = anchored;
  OpenWindow();
}

void RoleCollectBarPanelView::Start(float seconds) {
  showTime = seconds;
  showTimeCache = 0;
  isShowTime = true;
}

void RoleCollectBarPanelView::OnLate() {
  HOOK_OVER(&RoleCollectBarPanelView::OnLate, Component::OnLate, this);
  if (!isShowTime) return;
  showTimeCache += Clock::Delta();
  showTimeCache >= showTime ? Stop() : ShowProgress();
}

// ShowProgress projects the point anew in every frame, because the camera may still be moving.
void RoleCollectBarPanelView::ShowProgress() {
  constexpr Vec2 kMiddle{0.5f, 0.5f}, kOverAnIcon{0.5f, -2.3f};  // on a house's map, the icon is at the point itself
  const kit::Node bar = Child("CollectBar");
  const float done = showTimeCache / showTime;
  bar["process"].Fill(done);
  bar["ShowTex"].Text(TxT::pvpTip_percentage, int(done * 100));
  bar.As<ui::Rectangle>().SetPivot(isCavans ? kOverAnIcon : kMiddle);
  if (isCavans)
    bar.As<ui::Rectangle>().SetAnchoredPosition({barPosition.x, barPosition.y});
  else
    PlaceOver(*bar.Get(), barPosition);
}

TYPES(RoleCollectBarPanelView);

}  // namespace game
