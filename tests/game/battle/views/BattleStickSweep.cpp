/*
 * Readies the stick panel's window, then sends it the message to show itself.
 */
#include "tests/support/Sweep.h"
#include "tests/support/WindowTest.h"

namespace game {
namespace {

SWEEP(RoleJoyStickPanel, WindowTest) {
  UIWindows::ReadyWindow(WindowID::RoleJoyStickPanel);
  MsgCenter::SendMsgEasy(PvP_RoleJoyStickPanel::Show);
}

}  // namespace
}  // namespace game
