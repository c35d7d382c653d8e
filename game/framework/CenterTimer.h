// CenterTimer is the one clock of the game's own code: four lists of actions, the countdown timers, and routines for
// code that is no component. It is on the application root and runs first in the frame. Without it, attaching an action
// does nothing.
#pragma once

#include <array>

#include "engine/core/Signal.h"
#include "engine/scene/Component.h"

namespace game {

class Timer;

enum class TimerAction { OnUpdate, OnFixedUpdate, OneSecond, OneSecondRealtime };
ENUM(TimerAction, OnUpdate, OnFixedUpdate, OneSecond, OneSecondRealtime)

class CenterTimer : public engine::Component {
 public:
  static constexpr int kOrder = -1000;
  FIELDS(CenterTimer)

  static CenterTimer* Instance();

  // An action is in a list at most once. Write it as Act<&Class::Method>(target), so that it can be removed again.
  static void AttachTimerAction(TimerAction type, const engine::Action<>& update);
  static void RemoveTimerAction(TimerAction type, const engine::Action<>& update);

  static void AddTimer(Timer* timer);
  static void RemoveTimer(Timer* timer);

  static void RunRoutine(engine::Routine routine);

  void SecondUpdate();
  void SecondRealtimeUpdate();

  void OnCreated() override;
  void OnStarted() override;
  void OnStep() override;
  void OnFrame() override;

 private:
  static engine::Signal<>* ListOf(TimerAction type);
  void RunList(TimerAction type) { lists_[size_t(type)].Raise(); }
  void AdvanceTimers();

  std::array<engine::Signal<>, 4> lists_;
  int unscaledTime_ = 0;  // the real second up to which OneSecondRealtime has run
};

}  // namespace game
