// How a Timer counts down.
#include "game/framework/Timer.h"

#include "game/Common.h"
#include "game/framework/CenterTimer.h"

namespace game {

// The length is kept for the first Start; nothing runs before that call.
Timer::Timer(float duration) : Duration(duration) {
  HOOK_NEW(duration);
}

float Timer::Ratio() const {
  HOOK(&Timer::Ratio, this);
  return IsStart ? Share() : 0;
}

void Timer::Start() {
  HOOK(&Timer::Start, this);
  IsStart = true;
  // With a Duration of 2 started at 10, EndTime is 12, and at CurTime 11 Share gives 1 - 1 / 2 =
  // 0.5.
  StartTime = CurTime = Clock::Time();
  EndTime = StartTime + Duration;
  CenterTimer::AddTimer(this);
  ++StartCount;
  OnStart.Raise();
}

void Timer::Update() {
  HOOK(&Timer::Update, this);
  if (!IsStart || IsPause) return;
  CurTime += Clock::Delta();
  // Rate is set before the end is tested, so the last frame can leave it above 1, and OnUpdateRate
  // is not raised for that value.
  Rate = Share();
  if (CurTime > EndTime) return End();
  // An OnUpdate listener may delete the timer, so `self` is tested before another member is
  // touched.
  const Ref<Timer> self = this;
  OnUpdate.Raise();
  if (self) OnUpdateRate.Raise(Rate);
}

void Timer::End() {
  HOOK(&Timer::End, this);
  // The timer is removed from the list first, because its end action may restart or delete it.
  IsStart = false;
  CenterTimer::RemoveTimer(this);
  const Ref<Timer> self = this;
  OnEnd.Raise();
  if (self) ++FinishCount;
}

void Timer::Cancel() {
  HOOK(&Timer::Cancel, this);
  IsStart = false;
  CenterTimer::RemoveTimer(this);
  OnCancel.Raise();
}

void Timer::Pause() {
  HOOK(&Timer::Pause, this);
  IsPause = true;
  OnPause.Raise();
}

void Timer::Continue() {
  HOOK(&Timer::Continue, this);
  IsPause = false;
  OnContinue.Raise();
}

void Timer::Reset(float duration) {
  HOOK(&Timer::Reset, this, duration);
  Duration = duration;
}

TYPES(Timer);

}  // namespace game
