/*
 * Sweeps a bare launch and one that also opens the loading window.
 */
#include "tests/support/GameTest.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(Login, GameTest) {
  Launch();
}

SWEEP(kLoadingWindow, GameTest) {
  Launch();
  UIWindows::OpenWindow(kLoadingWindow);
}

}  // namespace
}  // namespace game
