// A new player who has signed in and stands in the motel.
#pragma once

#include "game/base/building/BuildCell.h"
#include "game/base/scene/BuildScene.h"
#include "tests/support/GameTest.h"

namespace game {

class MotelTest : public GameTest {
 protected:
  static constexpr Int2 kOpenGround{21, 23};  // far from all buildings

  MotelTest();

  static BuildScene& Motel() { return *Ref<BuildScene>(BuildScene::Current()); }
  static Object& OldMan() { return *Motel().oldMan; }
  // The first of its type; throws if there is none.
  static std::shared_ptr<BuildingNet> Building(BuildType type);
  static BuildCell& CellOf(BuildType type) { return *Ref<BuildCell>(BuildCell::Of(*Building(type))); }
  // Within its trigger, in front of it.
  static Vec3 Doorstep(const BuildCell& cell) {
    return cell.Owner().Position() + Vec3{0, 0, float(cell.depth.x) - 0.8f};
  }
  // Puts up a building that the server knows nothing of.
  static BuildCell& Conjure(BuildType type, Int2 cell, BuildState state = BuildState::Normal, int orientation = 0);
  static void ClearTheYard();  // of all buildings and heroes
  void AttendTheMeeting();     // of the morning; there is none if the day has come while the line was gone
  // Game time passes meanwhile, and the servers answer. Throws if it is in vain.
  void Await(const std::string& what, FunctionRef<bool()> condition, double frame = 0.05);
  void SignInOnceAskedTo();  // after a loss of the line, which holds again from then on

  // Steps up to the building, takes what the main screen offers there, and clicks on.
  void Visit(BuildType type, std::initializer_list<const char*> clicks = {});
  static void Click(std::initializer_list<const char*> widgets);

  // Holds the on-screen stick towards each corner of the walking grid's way. False if he gets stuck.
  [[nodiscard]] bool WalkByStick(Vec3 goal);
};

}  // namespace game
