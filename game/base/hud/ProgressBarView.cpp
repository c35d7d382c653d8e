// The sign follows its building after the camera has moved.
#include "game/base/hud/ProgressBarView.h"

#include "engine/animation/Tweens.h"
#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "game/base/scene/BuildScene.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/Common.h"

namespace game {

void ProgressBarView::OnCreated() {
  On<&ProgressBarView::SetInteractTarget>(UIProgressBar::InteractTarget);
  On<&UIPanel::ReShow>(UIProgressBar::ReShow);
  On<&UIPanel::Hide>(UIProgressBar::AllHide);
}

PanelTables ProgressBarView::Tables() {
  return {.children = {{"InteractTarget", sign_}, {"img_Icon", icon_}, {"txt_Name", name_}, {"txt_Dec", description_}}};
}

// Nobody opens this window: it is shown from the start.
void ProgressBarView::Initial() {
  HOOK_OVER(&ProgressBarView::Initial, UIPanel::Initial, this);
  InitialBases();
  SetInteractTarget(nullptr, 0);
}

void ProgressBarView::SetInteractTarget(Object* target, int buildingType) {
  HOOK(&ProgressBarView::SetInteractTarget, this, target, buildingType);
  const auto* type = StaticData::Current().StaticFix<BuildingFix>(buildingType);
  target_ = target;
  targetCollider_ = target ? target->GetBelow<Collider>() : nullptr;
  name_->SetText(type ? type->BuildingName : "");
  description_->SetText(type ? type->InteractingDesc : "");
  icon_->SetSprite(type ? Sprite(type->Atlas, type->Sprite) : nullptr);
  sign_->SetActive(false);  // so that it makes its entrance over the next building, too
  sign_->SetActive(target != nullptr);
  MarkPlot();
  UpdateInteractTarget();
}

// Four corners close in on the plot, from the edge of the trigger in which the building offers itself.
void ProgressBarView::MarkPlot() {
  constexpr Vec3 kReachBeyondPlot{1.3f, 0, 1.3f};
  constexpr float kClosingSeconds = 0.18f;
  Destroy(std::exchange(plotMark_, nullptr).Get());
  if (!targetCollider_ || !(plotMark_ = CopyTemplate("Scene/Props/PlotMark"))) return;
  const Bounds reach = targetCollider_->WorldBounds();
  plotMark_->SetPosition(reach.Center().Flat());
  for (Object* corner : plotMark_->Children()) {
    const Vec3 side = corner->LocalPosition();
    corner->SetLocalPosition(side * reach.Size() / 2);
    tween::MoveLocal(*corner, side * (reach.Size() / 2 - kReachBeyondPlot), kClosingSeconds);
  }
}

void ProgressBarView::UpdateInteractTarget() {
  HOOK(&ProgressBarView::UpdateInteractTarget, this);
  constexpr Vec3 kAboveHisCap{0, 2, 0};
  const Camera* camera = Camera::Main();
  if (!target_ || !camera) return Destroy(std::exchange(plotMark_, nullptr).Get());
  // A building's trigger has its middle at half the building's height.
  const Vec3 middle = targetCollider_ ? targetCollider_->WorldBounds().Center() : target_->Position();
  Vec3 point = camera->WorldToScreen(middle + Vec3::Up() * middle.y);
  // The sign never covers the old man: when he is behind the building, it rides above his head.
  if (const BuildScene* scene = BuildScene::Current(); scene && scene->oldMan)
    point.y = std::max(point.y, camera->WorldToScreen(scene->oldMan->Position() + kAboveHisCap).y);
  sign_->SetPosition(UIWindows::ScreenToCanvasPoint(point));
}

TYPES(ProgressBarView);

}  // namespace game
