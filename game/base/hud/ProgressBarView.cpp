#include "game/base/hud/ProgressBarView.h"

#include "game/base/hud/ProgressBarCtrl.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

// No code opens this window: it is visible from the start.
void ProgressBarView::Initial() {
  HOOK_OVER(&ProgressBarView::Initial, UIPanel::Initial, this);
  InitialBases();
  ctrl = std::make_shared<ProgressBarCtrl>(this);
  ctrl->SetInteractTarget(nullptr);
  ListenToTheYard();
}

void ProgressBarView::ListenToTheYard() {
  using Self = ProgressBarView;
  On<&Self::AddJob>(UIProgressBar::AddShowItems);
  On<&Self::RemoveJob>(UIProgressBar::RemoveShowItems);
  On<&Self::ShowSign>(UIProgressBar::InteractTarget);
  On<&Self::SetUnit>(UIProgressBar::MonsterHpBar);
  On<&Self::Mark>(UIProgressBar::SelectTarget);
  On<&Self::SetPump>(UIProgressBar::WaterProgress);
  On<&Self::ShowDog>(UIProgressBar::ShowDogPop);
  On<&Self::HideDog>(UIProgressBar::HideDogPop);
  On<&UIPanel::ReShow>(UIProgressBar::ReShow);
  On<&UIPanel::Hide>(UIProgressBar::AllHide);
  On<&Self::DeleteItself>(UIProgressBar::Delete);
}

void ProgressBarView::OnStarted() {
  if (simpleModel) Initial();
}

void ProgressBarView::OnLate() {
  if (ctrl && IsShownByScale(Owner())) ctrl->Update();
}

void ProgressBarView::Delete() {
  HOOK_OVER(&ProgressBarView::Delete, UIPanel::Delete, this);
  ctrl->HideDogPopUI();
  ctrl->SetInteractTarget(nullptr);  // destroys the plot's mark, which is in the scene
  UIPanel::Delete();
}

void ProgressBarView::AddJob(IProgressBar* owner) {
  ctrl->AddShowItems(owner);
}

void ProgressBarView::RemoveJob(IProgressBar* owner) {
  ctrl->RemoveShowItems(owner);
}

void ProgressBarView::SetPump(IWaterPump* owner, bool shown) {
  shown ? ctrl->AddWaterProgress(owner) : ctrl->RemoveWaterProgress(owner);
}

void ProgressBarView::SetUnit(IHpBar* owner, bool shown) {
  shown ? ctrl->AddHpShowItems(owner) : ctrl->RemoveHpShowItems(owner);
}

void ProgressBarView::ShowSign(Object* target, int buildingType) {
  const auto* type = StaticData::Current().StaticFix<BuildingFix>(buildingType);
  const kit::Node sign = GetGameObject("InteractTarget");
  sign["txt_Name"].Text(type ? type->BuildingName : "");
  sign["txt_Dec"].Text(type ? type->InteractingDesc : "");
  sign["img_Icon"].Icon(type ? Sprite(type->Atlas, type->Sprite) : nullptr);
  ctrl->SetInteractTarget(target);
}

void ProgressBarView::Mark(Object* target) {
  ctrl->AddSelectTarget(target);
}

void ProgressBarView::ShowDog(Object* dog) {
  ctrl->ShowDogPopUI(dog);
}

void ProgressBarView::HideDog() {
  ctrl->HideDogPopUI();
}

void ProgressBarView::DeleteItself() {
  UIWindows::DeleteWindow(WindowID::ProgressBar);
}

TYPES(ProgressBarView);
LIVE_FIELDS(ProgressBarView, ctrl);
LIVES(InTheMotel, ProgressBar);

}  // namespace game
