#include "game/net/handlers/TellAtHome.h"

#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetHandler.h"

namespace game {
namespace {

Routine TellOnceHome(std::string words) {
  while (!UIWindows::IsVisible(WindowID::RoleState)) AWAIT(RealSeconds(0.5f));
  Post(UIMsgBoxTip::Show, words);
}

}  // namespace

void TellAtHome(const std::string& words) {
  NetBehaviour::Instance()->Run(TellOnceHome(words));
}

// The services have something to say for themselves: that they cannot save, or have found their book damaged.
NET_HANDLER(OnServiceNotice, Silent) {
  TellAtHome(TxTExtensions::txt(TxT(reply.Get<int>("text"))));
}

}  // namespace game
