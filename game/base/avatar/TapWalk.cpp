#include "game/base/avatar/TapWalk.h"

#include "engine/navigation/NavGrid.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "game/base/avatar/CharactorView.h"
#include "game/base/scene/BuildScene.h"
#include "game/framework/ui/kit/Hearing.h"
#include "game/input/KeyInput.h"
#include "game/input/camera/SceneCamera.h"

namespace game {

void TapWalk::OnFrame() {
  const std::optional<Vec2> tap = taps_.OfThisFrame();
  const BuildScene* scene = BuildScene::Current();
  auto* view = Owner().Get<CharactorView>();
  // While the camera is elsewhere, a building is being placed, or it is night.
  const bool isWatched = scene && scene->camera()->followTarget == &Owner();
  if (!view || !isWatched || !kit::GameHearsKeys() || KeyInput::GetWay() != Vec3{}) return way_.clear();
  if (BuildCell* building = tap ? BuildingAt(*tap) : nullptr) Choose(*building);
  if (!way_.empty()) Follow(*view);
}

// A building counts with the ground around it from which it can be used.
BuildCell* TapWalk::BuildingAt(Vec2 onScreen) {
  constexpr float kRayLength = 500;
  const Camera* camera = Camera::Main();
  const auto hit =
      camera ? Physics::Raycast(camera->ScreenToRay(onScreen), kRayLength, {.triggers = false, .movers = false})
             : std::nullopt;
  if (!hit) return nullptr;
  BuildCell* nearest = nullptr;
  const auto away = [&hit](const BuildCell& cell) {
    return Distance(cell.Owner().Position().Flat(), hit->point.Flat());
  };
  for (BuildCell* cell : World::Current().FindAllByType<BuildCell>()) {
    if (!cell->Build() || !cell->cellCollider) continue;
    const Bounds reach = cell->cellCollider->WorldBounds();
    const bool isInReach = hit->point.x > reach.min.x && hit->point.x < reach.max.x && hit->point.z > reach.min.z &&
                           hit->point.z < reach.max.z;
    if (isInReach && (!nearest || away(*cell) < away(*nearest))) nearest = cell;
  }
  return nearest;
}

void TapWalk::Choose(BuildCell& building) {
  const BuildScene& scene = *BuildScene::Current();
  way_.clear();
  if (scene.OfferedBuilding() == &building) return scene.input()->TakeOffer();
  goal_ = &building;
  stuckFor_ = 0;
  scene.AStarGraph()->RequestPath(Owner().Position(), building.GetWorkPoint(1).position,
                                  {this, [this, goal = goal_](const NavPath& path) {
                                     if (goal_ == goal && !path.error)
                                       way_.assign(path.corners.rbegin(), path.corners.rend());
                                   }});
}

void TapWalk::Follow(CharactorView& view) {
  constexpr float kNear = 0.3f;
  const Vec3 here = Owner().Position().Flat();
  while (!way_.empty() && Distance(way_.back().Flat(), here) < kNear) way_.pop_back();
  if (!goal_ || BuildScene::Current()->OfferedBuilding() == goal_.Get() || IsStuck()) way_.clear();
  if (!way_.empty()) view.charactorCtrl->Move((way_.back().Flat() - here).Normalized());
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
