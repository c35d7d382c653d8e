// The sign follows its building after the camera has moved.
#include "game/base/hud/ProgressBarView.h"

#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"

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
  UpdateInteractTarget();
}

void ProgressBarView::UpdateInteractTarget() {
  HOOK(&ProgressBarView::UpdateInteractTarget, this);
  if (!target_) return;
  const Vec3 middle = targetCollider_ ? targetCollider_->WorldBounds().Center() : target_->Position();
  sign_->SetPosition(UIWindows::WorldToCanvasPoint(middle + Vec3::Up()));
}

}  // namespace game
