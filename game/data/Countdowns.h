// What the records share that count the server's times down between two of its messages.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "game/Common.h"
#include "game/framework/CenterTimer.h"

namespace game {

// A record's actions on the central timer. They stop with Detach or with the record, even in the middle of a round.
class TimerActions {
 public:
  TimerActions() = default;
  TimerActions(const TimerActions&) = delete;
  TimerActions& operator=(const TimerActions&) = delete;
  ~TimerActions() { Detach(); }

  void Attach(TimerAction kind, std::function<void()> step);
  void Detach();

 private:
  struct Attached {
    TimerAction kind{};
    Action<> action;
    std::shared_ptr<std::function<void()>> step;
  };
  std::vector<Attached> attached_;
};

// Moves seconds from what is left of a timer to what it has used, unless it has run out.
inline void CountDown(int& leftTime, int& usedTime, int seconds = 1) {
  if (leftTime < 1) return;
  leftTime -= seconds;
  usedTime += seconds;
}

// Adds this frame's game time, or whatever has passed, to `gathered`; once that is above a second, takes the whole
// seconds out of it.
int TakeWholeSeconds(float& gathered, float passed = Clock::Delta());

}  // namespace game
