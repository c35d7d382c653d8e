#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/ui/UIWindows.h"
#include "services/motel/Player.h"
#include "tests/support/MotelTest.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(GuestDetailedInfos, MotelTest) {
  OnServer([](services::Player& player) { player.account.resource.hope = 0; });
  Await("hunger, which makes the terms longer", [] { return model::Player().currHopeValue == 0; });
  UIWindows::OpenWindow(WindowID::GuestDetailedInfos);
}

SWEEP(MotelGuestSimulation, MotelTest) {
  UIWindows::OpenWindow(WindowID::MotelGuestSimulation);
  RunSeconds(0.5);
  ui::Player::Click("Simu_8Btn");
}

}  // namespace
}  // namespace game
