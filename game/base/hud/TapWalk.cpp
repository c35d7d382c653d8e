#include "game/base/hud/TapWalk.h"

#include "engine/navigation/NavGrid.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "game/base/avatar/CharactorView.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/hud/MainPanelView.h"
#include "game/base/hud/ProgressBarCtrl.h"
#include "game/base/hud/ProgressBarView.h"
#include "game/base/hud/SmallTalkPanelView.h"
#include "game/base/yard/WorkSpot.h"
#include "game/base/yard/Yard.h"
#include "game/data/Model.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/framework/ui/kit/Hearing.h"
#include "game/input/KeyInput.h"
#include "game/input/camera/SceneCamera.h"

namespace game {
namespace {

bool Meets(const Ray& ray, Vec3 middle, float radius) {
  return Distance(ray.At(Dot(middle - ray.origin, ray.direction)), middle) < radius;
}

// The sign over the dog counts as the dog.
Object* BeggingDogAt(Vec2 onScreen) {
  constexpr Vec3 kToHerMiddle{0, 0.45f, 0};
  constexpr float kSize = 0.7f;
  const NpcMgr* figures = NpcMgr::Instance();
  const Camera* camera = Camera::Main();
  if (!camera || !figures || !figures->dogAI || model::Missions().isFed) return nullptr;
  Object& dog = figures->dogAI->Owner();
  const auto* signs = World::Current().FindByType<ProgressBarView>();
  if (signs && signs->ctrl && signs->ctrl->IsOnDogPopUI(onScreen)) return &dog;
  return Meets(camera->ScreenToRay(onScreen), dog.Position() + kToHerMiddle, kSize) ? &dog : nullptr;
}

// MarkedHeroAt finds the hero under the talk mark, who is always in reach.
Object* MarkedHeroAt(Vec2 onScreen) {
  const auto* talk = World::Current().FindByType<SmallTalkPanelView>();
  return talk ? talk->TargetAt(onScreen) : nullptr;
}

// PlaceAt returns a building or a WorkSpot. Each counts with the ground around it from which it can be used, and a
// spot's sign counts as the spot.
Object* PlaceAt(const Ray& ray, const std::optional<RayHit>& hit) {
  constexpr float kSignSize = 1;
  const std::vector<WorkSpot*> spots = World::Current().FindAllByType<WorkSpot>();
  for (WorkSpot* spot : spots) {
    const Object* sign = spot->Owner().FindChild(WorkSpot::kSign);
    if (sign && sign->IsActive() && Meets(ray, sign->Position(), kSignSize)) return &spot->Owner();
  }
  if (!hit) return nullptr;
  Object* nearest = nullptr;
  const auto away = [&hit](const Object& place) { return Distance(place.Position().Flat(), hit->point.Flat()); };
  const auto consider = [&](Object& place, const Collider* ground) {
    if (!ground) return;
    const Bounds reach = ground->WorldBounds();
    const bool isInReach = hit->point.x > reach.min.x && hit->point.x < reach.max.x && hit->point.z > reach.min.z &&
                           hit->point.z < reach.max.z;
    if (isInReach && (!nearest || away(place) < away(*nearest))) nearest = &place;
  };
  for (BuildCell* cell : World::Current().FindAllByType<BuildCell>())
    if (cell->Build()) consider(cell->Owner(), cell->cellCollider.Get());
  for (WorkSpot* spot : spots) consider(spot->Owner(), spot->Owner().Get<Collider>());
  return nearest;
}

// A lesson's spot is the middle of a building, or free ground.
Vec3 PlaceBeside(Object& thing) {
  if (auto* building = thing.Get<BuildCell>()) return Yard::Current()->PlaceToUse(*building);
  const Object* front = thing.FindChild("WorkPoint1");
  return front ? front->Position() : thing.Position();
}

bool IsBeside(const Object& thing) {
  if (thing.Get<NpcView>()) return true;
  if (const auto* dog = thing.Get<DogMoveAI>()) return dog->isBesideOldMan;
  if (const auto* spot = thing.Get<WorkSpot>()) return spot->isOffered;
  return Yard::Current()->OfferedBuilding() == thing.Get<BuildCell>();
}

// Beside a building, the main screen's button offers the building, even if the dog or a hero stands there, too.
void Use(const Object& thing) {
  if (auto* spot = thing.Get<WorkSpot>()) return spot->Use();
  const bool isHero = thing.Get<NpcView>();
  if (!isHero && !thing.Get<DogMoveAI>()) return Yard::Current()->input()->TakeOffer();
  auto* mainScreen = World::Current().FindByType<MainPanelView>();
  if (!mainScreen) return;
  if (isHero) return mainScreen->Touch_SmallTalkBtnCallBack();
  mainScreen->ShowDogFeedingPanel();
}

}  // namespace

void TapWalk::OnFrame() {
  const std::optional<Vec2> tap = taps_.OfThisFrame();
  const Yard* scene = Yard::Current();
  auto* view = Owner().Get<CharactorView>();
  // While the camera is elsewhere, a building is being placed, or it is night.
  const bool isWatched = scene && scene->camera()->followTarget == &Owner();
  if (!view || !isWatched || !kit::GameHearsKeys() || KeyInput::GetWay() != Vec3{}) return way_.clear();
  if (tap) {
    constexpr float kRayLength = 500;
    const Ray ray = Camera::Main()->ScreenToRay(*tap);
    const auto hit = Physics::Raycast(ray, kRayLength, {.triggers = false, .movers = false});
    Object* thing = MarkedHeroAt(*tap);
    if (!thing) thing = BeggingDogAt(*tap);
    if (!thing) thing = PlaceAt(ray, hit);
    if (thing || hit) Choose(thing, hit ? hit->point : Vec3{});
  }
  if (!way_.empty()) Follow(*view);
}

void TapWalk::Choose(Object* thing, Vec3 ground) {
  way_.clear();
  if (thing && IsBeside(*thing)) return Use(*thing);
  goal_ = thing;
  end_ = ground;
  stuckFor_ = 0;
  PlanWay();
}

void TapWalk::PlanWay() {
  if (goal_) end_ = PlaceBeside(*goal_);
  Yard::Current()->AStarGraph()->RequestPath(Owner().Position(), end_,
                                             {this, [this, goal = goal_](const NavPath& path) {
                                                if (goal_ == goal)
                                                  way_.assign(path.corners.rbegin(), path.corners.rend());
                                              }});
}

void TapWalk::Follow(CharactorView& view) {
  constexpr float kNear = 0.3f, kStroll = 1;
  const Vec3 here = Owner().Position().Flat();
  while (!way_.empty() && Distance(way_.back().Flat(), here) < kNear) way_.pop_back();
  if (goal_ && IsBeside(*goal_)) {
    way_.clear();
    // The dog strolls on, and beside a building the main screen's button does not offer to feed her.
    if (goal_->Get<DogMoveAI>()) Use(*goal_);
    return;
  }
  if (IsStuck()) way_.clear();
  // Of two buildings that are as near, the one that the avatar faces is offered.
  if (way_.empty() && goal_) Owner().LookAt(goal_->Position().Flat());
  if (way_.empty()) return;
  if (goal_ && Distance(PlaceBeside(*goal_), end_) > kStroll) PlanWay();
  view.charactorCtrl->Move((way_.back().Flat() - here).Normalized());
}

// A hero may stand in the way.
bool TapWalk::IsStuck() {
  constexpr float kPatience = 1, kLeastSpeed = 0.5f;
  const float moved = Distance(std::exchange(last_, Owner().Position()), Owner().Position());
  stuckFor_ = moved < kLeastSpeed * Clock::Delta() ? stuckFor_ + Clock::Delta() : 0;
  return stuckFor_ > kPatience;
}

TYPES(TapWalk);

}  // namespace game
