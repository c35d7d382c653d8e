#include "engine/platform/FramePacer.h"

#include <algorithm>
#include <thread>
#include <utility>

namespace engine {

double FramePacer::Wait(int frameRate) {
  // Counting from when the last frame was due, not from when it began, keeps late wake-ups from adding up.
  // Frames that were missed are not made up for.
  const auto period = SteadyClock::duration(std::chrono::seconds(1)) / frameRate;
  due_ = std::max(due_ + period, SteadyClock::now());
  std::this_thread::sleep_until(due_);
  const SteadyClock::time_point now = SteadyClock::now();
  return std::chrono::duration<double>(now - std::exchange(last_, now)).count();
}

}  // namespace engine
