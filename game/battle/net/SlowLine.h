// SlowLine is a network that testers can slow down, through the little window of SimulateRelayLockstepNetGui.
#pragma once

#include <string>

#include "engine/core/Random.h"
#include "game/Common.h"

namespace game {

struct SlowLine {
  bool simulateLag = false;
  int latency = 500, jitter = 100;  // milliseconds: of one way, and the most that chance adds to it

  int DrawDelay() const { return 2 * latency + Random::Range(0, jitter); }
  virtual int PingVal() const = 0;
  virtual std::string Statistics() const { return {}; }

 protected:
  ~SlowLine() = default;
};

}  // namespace game
