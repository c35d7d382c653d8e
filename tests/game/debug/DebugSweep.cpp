#include "game/net/requests/GameMasterRequests.h"
#include "tests/game/battle/hud/BattleWithHud.h"
#include "tests/support/MotelTest.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(GM, MotelTest) {
  UIWindows::OpenWindow(WindowID::GM);
  std::vector<GetEvent> events;
  for (const EnumMember& event : TypeOf<TimeEvent>().members)
    events.push_back({std::string(event.name), int(event.value), 60, 0});
  events.push_back({"other", 99, 60, 0});
  MsgCenter::SendMsgEasy(UIGMView::GetEvents, events);
}

SWEEP(PVPGM, BattleWithHud) {
  VisitArena();
  UIWindows::OpenWindow(WindowID::PVPGM);
}

SWEEP(PosTestPanel, BattleWithHud) {
  Excuse("is not translated");  // figures and players' names
  VisitArena();
  UIWindows::ReadyWindow(WindowID::PosTestPanel);
  Post(TestPosPanel::Init);
  ui::Player::Press(Key::P);
}

}  // namespace
}  // namespace game
