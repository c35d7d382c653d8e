/*
 * Timer actions here hold their step only weakly, so dropping the record's own pointer silences
 * them.
 */
#include "game/data/Countdowns.h"

namespace game {

void TimerActions::Attach(TimerAction kind, std::function<void()> step) {
  auto owned = std::make_shared<std::function<void()>>(std::move(step));
  Action<> action = [watched = std::weak_ptr(owned)] {
    // The lock keeps the step alive until it returns, even if it calls Detach itself.
    if (auto alive = watched.lock()) (*alive)();
  };
  CenterTimer::AttachTimerAction(kind, action);
  attached_.push_back({kind, std::move(action), std::move(owned)});
}

void TimerActions::Detach() {
  for (const Attached& entry : attached_) CenterTimer::RemoveTimerAction(entry.kind, entry.action);
  attached_.clear();
}

int TakeWholeSeconds(float& gathered, float passed) {
  gathered += passed;
  // Exactly 1 still returns 0. With 0.75 gathered and 0.5 passed, 1.25 gives 1 and leaves 0.25.
  if (gathered <= 1) return 0;
  int seconds = static_cast<int>(gathered);
  gathered -= static_cast<float>(seconds);
  return seconds;
}

}  // namespace game
