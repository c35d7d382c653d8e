#include "engine/platform/FramePacer.h"

#include <algorithm>
#include <thread>
#include <utility>

namespace engine {

double FramePacer::Wait(int frameRate) {
  // The next frame is due one period after the last one was due, and not after it began, so that late wake-ups do not
  // add up. Frames that were missed are not made up for.
  const auto period = SteadyClock::duration(std::chrono::seconds(1)) / frameRate;
  due_ = std::max(due_ + period, SteadyClock::now());
  std::this_thread::sleep_until(due_);
  const SteadyClock::time_point now = SteadyClock::now();
  return std::chrono::duration<double>(now - std::exchange(last_, now)).count();
}

}  // namespace engine
