/*
 * Gives the window a controller that lists no messages and does nothing with one that it is
 * handed.
 */
#include "game/framework/ui/scripted/Cover_View.h"

namespace game {

std::shared_ptr<UICtrl> Cover_View::NewCtrl() {
  HOOK(&Cover_View::NewCtrl, this);
  return std::make_shared<Cover_Ctrl>(this);
}

std::vector<MsgId> Cover_Ctrl::ListMsgs() {
  HOOK_OVER(&Cover_Ctrl::ListMsgs, UICtrl::ListMsgs, this);
  // An empty list, which matches the empty HandleEvent below.
  return {};
}

void Cover_Ctrl::HandleEvent(MsgBase* msg) {
  HOOK_OVER(&Cover_Ctrl::HandleEvent, UICtrl::HandleEvent, this, msg);
}

TYPES(Cover_View, Cover_Ctrl);

}  // namespace game
