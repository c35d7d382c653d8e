/*
 * Averages the time between StartTime and EndTime of the same key, and publishes it as DelayVal
 * about every half second.
 */
#include "game/battle/net/TimeDelay.h"

namespace game {

void TimeDelay::StartTime(int key) {
  HOOK(&TimeDelay::StartTime, this, key);
  started_.Set(key, Clock::RealTime());
}

void TimeDelay::EndTime(int key) {
  HOOK(&TimeDelay::EndTime, this, key);
  const double* start = started_.Find(key);
  if (!start) return;
  sum_ += Clock::RealTime() - *start;
  ++count_;
  started_.Remove(key);
}

void TimeDelay::UpdateDelayVal() {
  HOOK(&TimeDelay::UpdateDelayVal, this);
  timer_ += Clock::UnscaledDelta();
  if (timer_ <= 0.5f) return;
  // Seconds become milliseconds: two trips of 0.3 s together give 150. If no trip ended, the
  // divisor 1 avoids a division by zero and gives 0.
  DelayVal = int(sum_ * 1000 / std::max(count_, 1));
  timer_ = 0;
  sum_ = count_ = 0;
}

LIVE_FIELDS(TimeDelay, count_);

}  // namespace game
