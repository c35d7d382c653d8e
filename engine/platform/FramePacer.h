// Holds the frame rate down, and measures the real time between frames.
#pragma once

#include <chrono>

namespace engine {

class FramePacer {
 public:
  // Sleeps until the next frame is due. Returns the seconds since the last call.
  double Wait(int frameRate);

 private:
  using SteadyClock = std::chrono::steady_clock;

  SteadyClock::time_point last_ = SteadyClock::now();
  SteadyClock::time_point due_ = last_;
};

}  // namespace engine
