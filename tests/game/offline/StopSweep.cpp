#include "tests/support/StopTest.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

using offline::StopTest;

SWEEP(PVENPCTalk, StopTest) {
  Enter("PVE024");
  SendAway("trader");  // the wardens' speech goes beyond the edge of the screen
  PutHero(People("trader").at(0)->Position() - Vec3{0, 0, 2.5f});
  RunSeconds(1);
}

SWEEP(HouseMapPanel, StopTest) {
  Enter("PVE023");
  SendAway();
  ASSERT_TRUE(GoIn(*world.FindByType<offline::SearchDoorObj>()));
}

}  // namespace
}  // namespace game
