#include "game/net/SessionEnd.h"

#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/Situations.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/dialogs/BoxDetails.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"

namespace game {
namespace {

constexpr TxT kSignInAgain{28108};

// MayInterrupt is also false between two places: no window can show the box there, and the next place may be dangerous.
bool MayInterrupt() {
  const Doing here = LevelScene::Here();
  return here != Doing::Between && !AnswersFor(here).isDangerous;
}

}  // namespace

void SessionEnd::Offer(int reason, Action<> wayOut) {
  reason_ = reason;
  wayOut_ = std::move(wayOut);
  state_ = State::Waits;
  if (MayInterrupt()) Tell();
}

void SessionEnd::Feel() {
  if (state_ == State::Waits && MayInterrupt()) Tell();
  if (state_ == State::Told && !MsgBoxTipView::IsUp()) TakeWayOut();
}

// State::Interrupts stops the time where nobody else plays. That takes effect in the next frame, and only then the box
// may take the keys from the hero.
Routine SessionEnd::InterruptOnceLoaded() {
  AWAIT(Until([] { return model::Player().loadIsDone; }));
  if (state_ != State::Waits) co_return;
  state_ = State::Interrupts;
  AWAIT(NextFrame());
  AWAIT(NextFrame());
  if (state_ == State::Interrupts) Tell();
}

bool SessionEnd::TellAgain() {
  if ((state_ != State::Missed && state_ != State::Told) || !wayOut_) return false;
  Tell();
  return true;
}

void SessionEnd::Forget() {
  state_ = State::SessionGoesOn;
  wayOut_ = nullptr;
}

void SessionEnd::Tell() {
  const Action<> ok(session_, [this] { TakeWayOut(); });
  MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowOK, reason_, BoxDetails{.ok = ok, .okName = kSignInAgain});
  state_ = MsgBoxTipView::IsUp() ? State::Told : State::Missed;
}

// The session stays over until the next sign-in, so wayOut_ says whether the player has gone.
void SessionEnd::TakeWayOut() {
  if (const Action<> wayOut = std::exchange(wayOut_, nullptr)) wayOut();
}

}  // namespace game
