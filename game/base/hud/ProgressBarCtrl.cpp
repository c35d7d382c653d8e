#include "game/base/hud/ProgressBarCtrl.h"

#include "engine/animation/Tweens.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvases.h"
#include "game/base/hud/BarWidgets.h"
#include "game/base/yard/Yard.h"
#include "game/data/Model.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/framework/ui/HpBar_EnemyController.h"
#include "game/framework/ui/UIPanel.h"
#include "game/input/camera/SceneCamera.h"

namespace game {

void NoteBar(IProgressBar& owner, Object* bar) {
  owner.progressBar = bar;
  owner.buildProgress = bar ? bar->Get<BuildProgress>() : nullptr;
  owner.showHpBar = bar != nullptr;
}

void NoteBar(IWaterPump& owner, Object* bar) {
  owner.waterProgress = bar;
}

void NoteBar(IHpBar& owner, Object* bar) {
  owner.HpBar = bar;
  owner.ScreenShow = bar != nullptr;
}

ProgressBarCtrl::ProgressBarCtrl(UIBases* panel)
    : uiBase(panel),
      interactTarget(panel->GetGameObject("InteractTarget")),
      selectTarget(panel->GetGameObject("SelectTarget")),
      dogPopUI(panel->GetGameObject("DogPop")) {
  HOOK_NEW(panel);
  objPool.Use(panel->GetGameObject("BuildingProgress"));
  hpObjPool.Use(panel->GetGameObject("MonsterHpBar"));
  waterProgressPool.Use(panel->GetGameObject("WaterProgress"));
  if (selectTarget) selectTarget->SetActive(false);
  HideDogPopUI();
}

// The widget that asks first keeps its place. The sign comes after the bars, because it comes and goes, and the dog's
// badge gives way to all of them.
void ProgressBarCtrl::Update() {
  HOOK(&ProgressBarCtrl::Update, this);
  const Yard* yard = Yard::Current();
  avatar_ = yard && yard->oldMan ? Headroom::FigureAt(yard->oldMan->Position()) : ui::Area{};
  UpdateJobBars();
  FixUpdateWaterProgress();
  FixedHpUpdate();
  UpdateInteractTarget();
  UpdateUIPos();
}

bool ProgressBarCtrl::OutScreenSpace(Vec2 point) const {
  HOOK(&ProgressBarCtrl::OutScreenSpace, this, point);
  const Vec2 screen = ui::ScreenSize();
  return std::abs(point.x - screen.x / 2) > 0.6f * screen.x || std::abs(point.y - screen.y / 2) > 0.6f * screen.y;
}

void ProgressBarCtrl::AddShowItems(IProgressBar* owner) {
  HOOK(&ProgressBarCtrl::AddShowItems, this, owner);
  jobs_.Add(owner);
}

void ProgressBarCtrl::RemoveShowItems(IProgressBar* owner) {
  HOOK(&ProgressBarCtrl::RemoveShowItems, this, owner);
  jobs_.Remove(owner);
}

Object* ProgressBarCtrl::GetFreeProgressBar() {
  HOOK(&ProgressBarCtrl::GetFreeProgressBar, this);
  return objPool.Take();
}

void ProgressBarCtrl::ReleaseProgressBar(Object* bar) {
  HOOK(&ProgressBarCtrl::ReleaseProgressBar, this, bar);
  objPool.GiveBack(bar);
}

// ShowBarAt returns false if the bar is hidden and needs no further update.
bool ProgressBarCtrl::ShowBarAt(Object& bar, bool shown, Vec3 point, bool isNew) const {
  constexpr float kBriskness = 50;
  const bool wasShown = !isNew && bar.LocalScale().x != 0;
  if (isNew || shown != wasShown) ShowByScale(&bar, shown);
  if (!shown) return false;
  const Vec3 place = Headroom::Claim(bar, point);
  const bool glides = wasShown && place != Headroom::kOutOfSight && bar.Position() != Headroom::kOutOfSight;
  bar.SetPosition(glides ? Lerp(bar.Position(), place, Clamp01(Clock::Delta() * kBriskness)) : place);
  Headroom::KeepInSight(avatar_, bar);
  return true;
}

void ProgressBarCtrl::UpdateJobBars() {
  jobs_.Pass(InView(), [this](IProgressBar& owner, Object& bar, Vec3 point, bool isNew) {
    if (!ShowBarAt(bar, !owner.LayerHide(), point, isNew)) return;
    bar.Get<BuildProgress>()->ShowHpBar_Rate(owner.Progress(), owner.ShownTime(), owner.RoleId());
  });
}

void ProgressBarCtrl::AddHpShowItems(IHpBar* owner) {
  HOOK(&ProgressBarCtrl::AddHpShowItems, this, owner);
  units_.Add(owner);
}

void ProgressBarCtrl::RemoveHpShowItems(IHpBar* owner) {
  HOOK(&ProgressBarCtrl::RemoveHpShowItems, this, owner);
  units_.Remove(owner);
}

Object* ProgressBarCtrl::GetFreeHpBar() {
  HOOK(&ProgressBarCtrl::GetFreeHpBar, this);
  return hpObjPool.Take();
}

void ProgressBarCtrl::ReleaseHpBar(Object* bar) {
  HOOK(&ProgressBarCtrl::ReleaseHpBar, this, bar);
  hpObjPool.GiveBack(bar);
}

// Health bars always stay over their units, even if they overlap: in a crowd, the player could not tell which unit a
// moved bar belongs to.
void ProgressBarCtrl::FixedHpUpdate() {
  HOOK(&ProgressBarCtrl::FixedHpUpdate, this);
  units_.Pass(InView(), [](IHpBar& owner, Object& bar, Vec3 point, bool) {
    bar.Get<HpBar_EnemyController>()->ShowHpBar_Rate(owner.HpRate());
    bar.SetPosition(point);
    ShowByScale(&bar, !owner.LayerHide());
  });
}

void ProgressBarCtrl::AddWaterProgress(IWaterPump* owner) {
  HOOK(&ProgressBarCtrl::AddWaterProgress, this, owner);
  pumps_.Add(owner);
}

void ProgressBarCtrl::RemoveWaterProgress(IWaterPump* owner) {
  HOOK(&ProgressBarCtrl::RemoveWaterProgress, this, owner);
  pumps_.Remove(owner);
}

Object* ProgressBarCtrl::GetFreeWaterProgress() {
  HOOK(&ProgressBarCtrl::GetFreeWaterProgress, this);
  return waterProgressPool.Take();
}

void ProgressBarCtrl::HideWaterProgress(Object* bar) {
  HOOK(&ProgressBarCtrl::HideWaterProgress, this, bar);
  waterProgressPool.GiveBack(bar);
}

void ProgressBarCtrl::FixUpdateWaterProgress() {
  HOOK(&ProgressBarCtrl::FixUpdateWaterProgress, this);
  pumps_.Pass(InView(), [this](IWaterPump& pump, Object& bar, Vec3 point, bool isNew) {
    if (!ShowBarAt(bar, !pump.WaterLayerHide(), point, isNew)) return;
    BuildProgress& gauge = *bar.Get<BuildProgress>();
    gauge.ShowHpBar_Rate(pump.WaterProgress(), BuildProgress::kNoTime, 0);
    gauge.SetUseTime(pump.UsedTime());
  });
}

void ProgressBarCtrl::SetInteractTarget(Object* target) {
  HOOK(&ProgressBarCtrl::SetInteractTarget, this, target);
  if (!interactTarget) return;
  targetTrans = target;
  signStand_ = {};
  targetCollider = target ? target->GetBelow<Collider>() : nullptr;
  interactTarget->SetActive(false);  // so that the sign also fades in over the next building
  interactTarget->SetActive(target != nullptr);
  if (target) ui::Rectangle::Of(*interactTarget).ForceLayout();
  MarkPlot();
}

// MarkPlot has four corners close in on the building's plot, from the edge of the trigger that offers the building.
void ProgressBarCtrl::MarkPlot() {
  constexpr Vec3 kReachBeyondPlot{1.3f, 0, 1.3f};
  constexpr float kClosingSeconds = 0.18f;
  Destroy(std::exchange(plotMark_, nullptr).Get());
  if (!targetCollider || !(plotMark_ = CopyTemplate("Scene/Props/PlotMark"))) return;
  const Bounds reach = targetCollider->WorldBounds();
  plotMark_->SetPosition(reach.Center().Flat());
  for (Object* corner : plotMark_->Children()) {
    const Vec3 side = corner->LocalPosition();
    corner->SetLocalPosition(side * reach.Size() / 2);
    tween::MoveLocal(*corner, side * (reach.Size() / 2 - kReachBeyondPlot), kClosingSeconds);
  }
}

void ProgressBarCtrl::UpdateInteractTarget() {
  HOOK(&ProgressBarCtrl::UpdateInteractTarget, this);
  constexpr Vec3 kAboveOldMan{0, 2, 0};
  const Camera* camera = Camera::Main();
  if (!targetTrans || !camera) return Destroy(std::exchange(plotMark_, nullptr).Get());
  // While the camera is elsewhere, as at night, the sign and the mark are hidden.
  Yard* scene = Yard::Current();
  const bool isWatched = !scene || scene->camera()->followTarget == scene->oldMan;
  interactTarget->SetActive(isWatched);
  if (plotMark_) plotMark_->SetActive(isWatched);
  if (!isWatched) return;
  // The middle of a building's trigger lies at half the building's height.
  const Vec3 middle = targetCollider ? targetCollider->WorldBounds().Center() : targetTrans->Position();
  Vec3 point = camera->WorldToScreen(middle + Vec3::Up() * middle.y);
  // When the avatar stands behind the building, the sign above it moves up, so that it does not cover the avatar, and
  // when the avatar stands in front of the building, the sign below it moves down.
  if (scene && scene->oldMan)
    point.y = std::max(point.y, camera->WorldToScreen(scene->oldMan->Position() + kAboveOldMan).y);
  ui::Area building = Headroom::AreaOf(*targetTrans);
  if (building.IsEmpty()) building = {{point.x, point.y}, {point.x, point.y}};  // a lesson's spot has no model
  building.max.y = point.y;
  constexpr float kRing = 0.5f;  // the part of the avatar's height by which the ring reaches below the avatar's feet
  if (!avatar_.IsEmpty()) building.min.y = std::min(building.min.y, avatar_.min.y - kRing * avatar_.Size().y);
  const Headroom::Side side = signStand_.side;
  interactTarget->SetPosition(Headroom::ClaimAt(building, avatar_, *interactTarget, signStand_));
  if (signStand_.side != side) {  // the sign fades in at its new place
    interactTarget->SetActive(false);
    interactTarget->SetActive(true);
  }
  Headroom::PointTail(*interactTarget, building.Center(), signStand_.side);
  Headroom::KeepInSight(avatar_, *interactTarget);
}

void ProgressBarCtrl::AddSelectTarget(Object* target) {
  HOOK(&ProgressBarCtrl::AddSelectTarget, this, target);
  if (!selectTarget || !target) return;
  Object& marker = Copy(*selectTarget, &uiBase->Owner());
  marker.SetActive(true);
  if (auto* follower = marker.Get<Feature_Follow>()) follower->SetFollowTarget(target);
}

void ProgressBarCtrl::ShowDogPopUI(Object* dog) {
  HOOK(&ProgressBarCtrl::ShowDogPopUI, this, dog);
  dogTransform = dog;
}

void ProgressBarCtrl::HideDogPopUI() {
  HOOK(&ProgressBarCtrl::HideDogPopUI, this);
  dogTransform = nullptr;
  ShowByScale(dogPopUI.Get(), false);
}

bool ProgressBarCtrl::IsOnDogPopUI(Vec2 onScreen) const {
  return dogPopUI && ui::IsShown(*dogPopUI) && ui::Rectangle::Of(*dogPopUI).ScreenArea().Contains(onScreen);
}

void ProgressBarCtrl::UpdateUIPos() {
  HOOK(&ProgressBarCtrl::UpdateUIPos, this);
  constexpr Vec3 kAboveHerEars{0, 1.2f, 0};
  const bool begs = dogPopUI && dogTransform && !model::Missions().isFed && model::Missions().dogAtHome;
  ShowByScale(dogPopUI.Get(), begs);
  if (!begs) return;
  const Vec3 place = dogTransform->Position(), point = UIWindows::WorldToCanvasPoint(place + kAboveHerEars);
  Headroom::Side side{};
  dogPopUI->SetPosition(Headroom::ClaimTalk(Headroom::FigureAt(place), point, {{}, ui::ScreenSize()}, *dogPopUI, side));
}

TYPES(ProgressBarCtrl);
LIVE_FIELDS(ProgressBarCtrl, objPool, hpObjPool, waterProgressPool);

}  // namespace game
