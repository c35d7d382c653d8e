#include "game/framework/ui/UIWindows.h"
#include "tests/support/MotelTest.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(GuestDetailedInfos, MotelTest) {
  UIWindows::OpenWindow(WindowID::GuestDetailedInfos);
}

SWEEP(MotelGuestSimulation, MotelTest) {
  UIWindows::OpenWindow(WindowID::MotelGuestSimulation);
  RunSeconds(0.5);
  ui::Player::Click("Simu_8Btn");
}

}  // namespace
}  // namespace game
