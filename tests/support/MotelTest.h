// MotelTest is the fixture of stories in the motel: a new player has signed in and stands there.
#pragma once

#include "game/base/scene/BuildScene.h"
#include "game/base/yard/BuildCell.h"
#include "tests/support/GameTest.h"

namespace game {

class MotelTest : public GameTest {
 protected:
  static constexpr Int2 kOpenGround{21, 23};  // far from all buildings

  MotelTest();

  static BuildScene& Motel() { return *Ref<BuildScene>(BuildScene::Current()); }
  static Object& OldMan() { return *Motel().oldMan; }
  // Building returns the first building of that type; it throws if there is none.
  static std::shared_ptr<BuildingNet> Building(BuildType type);
  static BuildCell& CellOf(BuildType type) { return *Ref<BuildCell>(BuildCell::Of(*Building(type))); }
  // Doorstep is a place in front of the building, within its trigger.
  static Vec3 Doorstep(const BuildCell& cell) {
    return cell.Owner().Position() + Vec3{0, 0, float(cell.depth.x) - 0.8f};
  }
  // Conjure puts up a building that the server does not know.
  static BuildCell& Conjure(BuildType type, Int2 cell, BuildState state = BuildState::Normal, int orientation = 0);
  static void ClearTheYard();  // removes all buildings and heroes
  void AttendTheMeeting();     // in the morning; there is none if the day began during a loss of the line
  void SignInOnceAskedTo();    // after a loss of the line, which holds again from then on

  // Visit steps up to the building, takes the main screen's offer there, and clicks the given widgets.
  void Visit(BuildType type, std::initializer_list<const char*> clicks = {});
  static void Click(std::initializer_list<const char*> widgets);

  // WalkByStick holds the on-screen stick towards each corner of the walking grid's path. False if the avatar gets
  // stuck.
  [[nodiscard]] bool WalkByStick(Vec3 goal);
};

}  // namespace game
