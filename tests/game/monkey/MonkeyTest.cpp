#include "tests/game/monkey/Monkey.h"

namespace game {
namespace {

TEST_F(Monkey, PlaysInTheMotel) {
  Play();
}

TEST_F(Monkey, PlaysInABattle) {
  Play("The station");
}

TEST_F(Monkey, PlaysOnAStop) {
  Play("The picnic place");
}

}  // namespace
}  // namespace game
