/*
 * Matches the start and end of each key, gathers the elapsed seconds and condenses them into one
 * mean each time more than half a second has built up.
 */
#include "game/battle/lockstep/TimeDelay.h"

#include <numeric>

namespace game {

void TimeDelay::StartTime(int key) {
  HOOK(&TimeDelay::StartTime, this, key);
  started_.Set(key, Clock::RealTime());
}

void TimeDelay::EndTime(int key) {
  HOOK(&TimeDelay::EndTime, this, key);
  const double* start = started_.Find(key);
  if (!start) return;
  delays_.push_back(float(Clock::RealTime() - *start));
  started_.Remove(key);
}

void TimeDelay::UpdateDelayVal() {
  HOOK(&TimeDelay::UpdateDelayVal, this);
  delayTimer_ += Clock::UnscaledDelta();
  if (delayTimer_ <= 0.5f) return;
  delayTimer_ = 0;
  if (log) {
    std::string lines = log_title + "\n";
    for (const float delay : delays_) lines += fmt::format("{:.0f}ms\n", delay * 1000);
    Log::Info("{}", lines);
  }
  // Delays of 0.25 and 0.5 give 0.75 * 1000 / 2 = 375. The divisor is at least 1, so a period
  // without delays gives 0.
  DelayVal =
      int(std::accumulate(delays_.begin(), delays_.end(), 0.f) * 1000 / float(std::max<size_t>(delays_.size(), 1)));
  delays_.clear();
}

LIVE_FIELDS(TimeDelay, delays_, delayTimer_);

}  // namespace game
