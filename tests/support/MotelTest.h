// A new player who has signed in and stands in the motel.
#pragma once

#include "game/base/building/BuildCell.h"
#include "game/base/scene/BuildScene.h"
#include "tests/support/GameTest.h"

namespace game {

class MotelTest : public GameTest {
 protected:
  MotelTest();

  static BuildScene& Motel() { return *Ref<BuildScene>(BuildScene::Current()); }
  static Object& OldMan() { return *Motel().oldMan; }
  // The first of its type; throws if there is none.
  static std::shared_ptr<BuildingNet> Building(BuildType type);
  static BuildCell& CellOf(BuildType type) { return *Ref<BuildCell>(BuildCell::Of(*Building(type))); }

  // Holds the on-screen stick towards each corner of the walking grid's way. False if he gets stuck.
  [[nodiscard]] bool WalkByStick(Vec3 goal);
};

}  // namespace game
