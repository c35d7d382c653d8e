#include "game/data/Model.h"
#include "tests/support/MotelTest.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(Lobby, MotelTest) {
  UIWindows::ReadyWindow(WindowID::Lobby);
  MsgCenter::SendMsgEasy(UILobby::Show);
  RunSeconds(0.5);
  ui::Player::Click("1002_Hero");
  Look("choosing");
  MsgCenter::SendMsgEasy(UILobby::StartWaitTime, true);
  MsgCenter::SendMsgEasy(UILobby::UpdateReadyCount, 2, 6);
  RunSeconds(75);
}

}  // namespace
}  // namespace game
