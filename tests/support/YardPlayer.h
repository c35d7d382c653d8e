// YardPlayer leads the avatar about the yard by the keys.
#pragma once

#include "game/base/yard/BuildCell.h"
#include "tests/support/OnFoot.h"

namespace game {

struct YardPlayer {
  [[nodiscard]] static bool WalkTo(Vec3 goal, FunctionRef<bool()> arrived);
  // Both walk until the building or the dog offers itself on the main screen.
  [[nodiscard]] static bool GoTo(const BuildCell& building);
  [[nodiscard]] static bool GoToTheDog();
};

}  // namespace game
