// What the records share that count down the server's timers between two of its messages.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "game/Common.h"
#include "game/framework/CenterTimer.h"

namespace game {

// TimerActions are a record's actions on the central timer. They stop with Detach or with the record, even while the
// timer is calling its actions.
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

// CountDown moves seconds from what is left of a timer to what it has used, unless it has run out.
inline void CountDown(int& leftTime, int& usedTime, int seconds = 1) {
  if (leftTime < 1) return;
  leftTime -= seconds;
  usedTime += seconds;
}

// TakeWholeSeconds adds `passed`, by default this frame's game time, to `gathered`. Once that is above a second, the
// whole seconds are taken out of it and returned.
int TakeWholeSeconds(float& gathered, float passed = Clock::Delta());

}  // namespace game
