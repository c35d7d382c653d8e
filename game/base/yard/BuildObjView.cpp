// The messages BuildObj::… come from the figures in the yard when the heroes' car leaves, and from the code of the
// outings when it comes home.
#include "game/base/yard/BuildObjView.h"

#include "engine/scene/World.h"
#include "game/Common.h"
#include "game/base/yard/Yard.h"

namespace game {

BuildObjCtrl::BuildObjCtrl() {
  HOOK_NEW();
  if (Object* car = World::Current().FindByName("CarPika02_1001")) portalTween = &car->GetOrAdd<PortalTween>();
}

void BuildObjCtrl::SetPortal(bool IsShow) {
  HOOK(&BuildObjCtrl::SetPortal, this, IsShow);
  if (!portalTween) return;
  if (!IsShow) return portalTween->Hide();
  portalTween->Show();
  if (Yard* scene = Yard::Current()) scene->ScanAStar();
}

void BuildObjCtrl::SetPortalMove() {
  HOOK(&BuildObjCtrl::SetPortalMove, this);
  if (portalTween) portalTween->DoMove();
}

void BuildObjCtrl::SetIdio() {
  HOOK(&BuildObjCtrl::SetIdio, this);
  if (portalTween) portalTween->DoIdio();
}

void BuildObjView::OnCreated() {
  UIPanel::OnCreated();
  On<&BuildObjView::OnDelete>(BuildObj::Delete);
  On<&BuildObjView::OnShowCar>(BuildObj::SetPortal);
  On<&BuildObjView::OnMoveCar>(BuildObj::SetPortalMove);
}

void BuildObjView::Initial() {
  HOOK_OVER(&BuildObjView::Initial, UIPanel::Initial, this);
  InitialBases();
  ctrl = std::make_shared<BuildObjCtrl>();
}

void BuildObjView::OnDelete() {
  Destroy(&Owner());
}

void BuildObjView::OnShowCar(bool show) {
  if (ctrl) ctrl->SetPortal(show);
}

void BuildObjView::OnMoveCar(bool move) {
  if (ctrl) move ? ctrl->SetPortalMove() : ctrl->SetIdio();
}

TYPES(BuildObjView);
LIVES(InTheMotel, BuildObj);

}  // namespace game
