#include "game/app/OutOfSight.h"

#include "engine/core/Clock.h"
#include "engine/scene/World.h"
#include "game/Common.h"
#include "game/app/GameProcess.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/net/NetBehaviour.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/AccountRequests.h"

namespace game {

void OutOfSight::OnFrame() {
  World& world = World::Current();
  const Answers here = AnswersFor(LevelScene::Here());
  const Unseen rule = here.unseen;
  world.SetRunsInBackground(rule != Unseen::Sleeps);
  const NetBehaviour* session = NetBehaviour::Instance();
  // A question takes the keys from the hero, and what it promises must still be true when the player answers.
  const bool isAsked = here.isDangerous && MsgBoxTipView::AwaitsAnAnswer();
  const bool canAct = world.IsSeen() && !(session && session->IsOver()) && !isAsked;
  StandStill(!canAct && rule == Unseen::StandsStill);
  const bool isReadingTheReport = UIWindows::IsVisible(WindowID::NightDefenceResultPanel);
  TellServer(isReadingTheReport || (!canAct && rule != Unseen::GoesOn));
}

void OutOfSight::StandStill(bool still) {
  if (still == usualPace_.has_value()) return;
  if (still) {
    usualPace_ = Clock::TimeScale();
    stillSince_ = Clock::RealTime();
    return Clock::SetTimeScale(0);
  }
  Clock::SetTimeScale(*std::exchange(usualPace_, {}));
  GameProcess::CatchUp(Clock::RealTime() - stillSince_);
}

// TellServer says whether the day at home waits: with the place that the player is in, and while the report of the
// night is open. The server forgets that with the line, so it is told anew on each line, and also after it has refused
// to hear it, for example because its disk was full.
void OutOfSight::TellServer(bool dayWaits) {
  const NetBehaviour* session = NetBehaviour::Instance();
  const int line = session ? session->Bursts() : 0;
  if (std::exchange(line_, line) != line) {
    serverKnows_ = false;
    notBefore_ = 0;
  }
  if (line == 0) return;
  model::Player().dayWaits = dayWaits;
  if (dayWaits == serverKnows_ || Clock::RealTime() < notBefore_) return;
  const auto tellAgainLater = [this] {
    constexpr double kPause = 2;
    serverKnows_.reset();
    notBefore_ = Clock::RealTime() + kPause;
  };
  serverKnows_ = dayWaits;
  UnseenRequest request;
  request.dayWaits = dayWaits;
  const bool isSent = RequestLock::Pay({}, request, {this, [tellAgainLater](const NetMessage& outcome) {
                                                       if (!outcome.OK()) tellAgainLater();
                                                     }});
  if (!isSent) tellAgainLater();
}

TYPES(OutOfSight);

}  // namespace game
