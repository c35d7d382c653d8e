// Steers the old man as a thumb would.
#include "tests/support/MotelTest.h"

#include "engine/input/Input.h"
#include "engine/navigation/NavGrid.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "tests/support/engine/Player.h"

namespace game {

MotelTest::MotelTest() {
  Launch();
  SignIn();
}

std::shared_ptr<BuildingNet> MotelTest::Building(BuildType type) {
  return model::Buildings().GetBuildingsWithType(type).at(0);
}

bool MotelTest::WalkByStick(Vec3 goal) {
  constexpr float kThumbReach = 100;
  constexpr float kNearEnough = 0.1f;
  std::optional<NavPath> path;
  Motel().AStarGraph()->RequestPath(OldMan().Position(), goal, [&path](const NavPath& found) { path = found; });
  if (!RunUntil([&path] { return path.has_value(); }) || path->error) return false;

  const Vec2 middle = ui::Player::MiddleOf("StickBack_n");
  const Quat toScreen = Quat::Euler({0, -Motel().sceneData->cameraRotation.y, 0});
  Input::FeedTouch(0, middle, TouchPhase::Began);
  const auto reach = [&](Vec3 corner) {
    return RunUntil(
        [&] {
          const Vec3 way = (corner - OldMan().Position()).Flat();
          const Vec3 push = toScreen * way.Normalized() * kThumbReach;
          Input::FeedTouch(0, middle + Vec2{push.x, push.z}, TouchPhase::Moved);
          return way.Length() < kNearEnough;
        },
        60);
  };
  const bool arrived = std::all_of(path->corners.begin(), path->corners.end(), reach);
  Input::FeedTouch(0, middle, TouchPhase::Ended);
  RunFrames(3);
  return arrived;
}

}  // namespace game
