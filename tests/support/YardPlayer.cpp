#include "tests/support/YardPlayer.h"

#include "engine/navigation/NavGrid.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/scene/BuildScene.h"
#include "game/data/tables/TxTExtensions.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

constexpr TxT kFeed{11517};

Vec3 OldMansPlace() {
  return BuildScene::Current()->oldMan->Position();
}

std::vector<Vec3> WayThroughTheYard(Vec3 goal) {
  std::optional<std::vector<Vec3>> corners;
  BuildScene::Current()->AStarGraph()->RequestPath(OldMansPlace(), goal,
                                                   [&](const NavPath& found) { corners = found.corners; });
  (void)OnFoot::Await([&] { return corners.has_value(); }, 5);
  return corners.value();
}

const OnFoot kOldMan{.place = OldMansPlace, .wayTo = WayThroughTheYard};

}  // namespace

bool YardPlayer::WalkTo(Vec3 goal, FunctionRef<bool()> arrived) {
  return kOldMan.WalkTo(goal, arrived);
}

bool YardPlayer::GoTo(const BuildCell& building) {
  const Vec3 middle = building.Owner().Position(), doorstep = middle + Vec3{0, 0, float(building.depth.x) - 0.8f};
  return WalkTo(doorstep, [&] { return Distance(doorstep.Flat(), OldMansPlace().Flat()) < 0.3f; }) &&
         WalkTo(middle, [] { return ui::Player::Find("Touch_KeyBtn") != nullptr; });
}

// GoToTheDog follows the dog, which wanders about. Beside a building, the main screen would offer that first.
bool YardPlayer::GoToTheDog() {
  const auto isOffered = [] {
    return ui::Player::Find("Touch_KeyBtn") && ui::Player::Read("Touch_KeyBtn") == TxTExtensions::txt(kFeed);
  };
  for (int attempt = 0; attempt < 60 && !isOffered(); ++attempt) {
    const Ref<DogMoveAI> dog = NpcMgr::Instance()->dogAI;
    if (!dog) return false;
    const Vec3 seen = dog->Owner().Position();
    (void)WalkTo(seen, [&] { return !dog || isOffered() || Distance(seen, dog->Owner().Position()) > 1; });
    OnFoot::Live(0.5);
  }
  return isOffered();
}

}  // namespace game
