#include "tests/support/MotelTest.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(MainPanel, MotelTest) {}

SWEEP(Input, MotelTest) {
  MsgCenter::SendMsgEasy(UIInputPanel::Show);
}

SWEEP(BuildObj, MotelTest) {}

SWEEP(ProgressBar, MotelTest) {
  OldMan().SetPosition(CellOf(BuildType::Cook).Owner().Position());
  RunSeconds(2, 0.1);
}

}  // namespace
}  // namespace game
