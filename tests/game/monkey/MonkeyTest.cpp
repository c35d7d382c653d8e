#include "tests/game/monkey/Monkey.h"

namespace game {
namespace {

TEST_F(Monkey, PlaysInTheMotel) {
  Play();
}

TEST_F(Monkey, PlaysInABattle) {
  Play({"The station", "The lighthouse", "The park", "The dump", "The hospital", "The market", "The cave"});
}

TEST_F(Monkey, PlaysOnAStop) {
  Play({"The picnic place", "Last petrol", "Best kept village", "The maize maze", "A drive", "The island"});
}

}  // namespace
}  // namespace game
