#include "tests/support/MotelTest.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(BaseBuild, MotelTest) {
  MsgCenter::SendMsgEasy(UIBaseBuild::Show);
  for (int page = 1; ui::Player::Find("RightBtn")->Get<ui::Button>()->interactable; ++page) {
    Look(std::to_string(page));
    ui::Player::Click("RightBtn");
  }
}

}  // namespace
}  // namespace game
