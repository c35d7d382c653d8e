#include "game/net/handlers/TellAtHome.h"

#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetHandler.h"
#include "game/net/News.h"

namespace game {
namespace {

bool HasRoomForNews() {
  if (!UIWindows::IsVisible(WindowID::RoleState)) return false;
  UIWindows::CloseWindowsAbout(kOnlyThatItHasEnded);
  return !MsgBoxTipView::IsUp();
}

// TellOnceHome waits until no box is open, because a new notice would replace the one before.
Routine TellOnceHome(std::string words, std::string news) {
  while (!HasRoomForNews()) AWAIT(RealSeconds(0.5f));
  Post(UIMsgBoxTip::Show, words);
  if (news.empty()) co_return;
  AWAIT(Until([] { return !MsgBoxTipView::IsUp(); }));
  News::HaveShown(news);
}

}  // namespace

void TellAtHome(const std::string& words, const std::string& news) {
  NetBehaviour::Instance()->Run(TellOnceHome(words, news));
}

// OnServiceNotice says what the player must know about the saved game: for example that it cannot be saved, or that it
// had to go on from an earlier state.
NET_HANDLER(OnServiceNotice, Silent) {
  TellAtHome(TxTExtensions::txt(TxT(reply.Get<int>("text"))));
}

}  // namespace game
