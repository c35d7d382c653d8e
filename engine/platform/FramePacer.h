// FramePacer limits the frame rate, and measures the real time between frames.
#pragma once

#include <chrono>

namespace engine {

class FramePacer {
 public:
  // Wait sleeps until the next frame is due, and returns the seconds since the last call.
  double Wait(int frameRate);

 private:
  using SteadyClock = std::chrono::steady_clock;

  SteadyClock::time_point last_ = SteadyClock::now();
  SteadyClock::time_point due_ = last_;
};

}  // namespace engine
