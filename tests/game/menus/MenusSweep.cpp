#include "tests/support/MotelTest.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(Menu_Main, MotelTest) {
  ui::Player::Press(Key::Escape);
}

SWEEP(Menu_Sys, MotelTest) {
  UIWindows::OpenWindow(WindowID::Menu_Sys);
}

SWEEP(Menu_Key, MotelTest) {
  Excuse("BtnBT \"");  // keys are shown by the engine's names
  UIWindows::OpenWindow(WindowID::Menu_Key);
  ui::Player::Click("BtnB");
}

SWEEP(KeyInput, MotelTest) {
  Excuse("is not translated");  // the phone's buttons have one name only
  UIWindows::OpenWindow(WindowID::KeyInput);
  Look("buttons");
  ui::Player::Click("AxisNB");
}

}  // namespace
}  // namespace game
