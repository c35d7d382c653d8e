// How CenterTimer runs a frame: first its list of actions, then the timers, then the real seconds that are due.
#include "game/framework/CenterTimer.h"

#include <algorithm>

#include "game/Common.h"
#include "game/framework/Timer.h"

namespace game {
namespace {

// Shared is apart from CenterTimer, because timers can be added before the component exists.
struct Shared {
  Ref<CenterTimer> instance;
  std::vector<Ref<Timer>> timers;  // null for a timer that was removed during the present pass
};

}  // namespace

CenterTimer* CenterTimer::Instance() {
  HOOK(&CenterTimer::Instance);
  Shared* shared = PerWorldIfMade<Shared>();
  return shared ? shared->instance.Get() : nullptr;
}

Signal<>* CenterTimer::ListOf(TimerAction type) {
  CenterTimer* self = Instance();
  return self && size_t(type) < self->lists_.size() ? &self->lists_[size_t(type)] : nullptr;
}

void CenterTimer::AttachTimerAction(TimerAction type, const Action<>& update) {
  HOOK(&CenterTimer::AttachTimerAction, type, update);
  Signal<>* list = ListOf(type);
  if (list && update) list->AddOnce(update);
}

void CenterTimer::RemoveTimerAction(TimerAction type, const Action<>& update) {
  HOOK(&CenterTimer::RemoveTimerAction, type, update);
  if (Signal<>* list = ListOf(type)) list->Remove(update);
}

void CenterTimer::AddTimer(Timer* timer) {
  HOOK(&CenterTimer::AddTimer, timer);
  auto& timers = PerWorld<Shared>().timers;
  if (std::find(timers.begin(), timers.end(), timer) == timers.end()) timers.push_back(timer);
}

void CenterTimer::RemoveTimer(Timer* timer) {
  HOOK(&CenterTimer::RemoveTimer, timer);
  for (Ref<Timer>& listed : PerWorld<Shared>().timers) {
    if (listed == timer) listed = nullptr;
  }
}

void CenterTimer::RunRoutine(Routine routine) {
  HOOK(&CenterTimer::RunRoutine, routine);
  if (CenterTimer* self = Instance()) self->Run(std::move(routine));
}

void CenterTimer::SecondUpdate() {
  HOOK(&CenterTimer::SecondUpdate, this);
  RunList(TimerAction::OneSecond);
}

void CenterTimer::SecondRealtimeUpdate() {
  HOOK(&CenterTimer::SecondRealtimeUpdate, this);
  RunList(TimerAction::OneSecondRealtime);
}

void CenterTimer::OnCreated() {
  HOOK_OVER(&CenterTimer::OnCreated, Component::OnCreated, this);
  PerWorld<Shared>().instance = this;
  unscaledTime_ = int(Clock::RealTime());
}

void CenterTimer::OnStarted() {
  HOOK_OVER(&CenterTimer::OnStarted, Component::OnStarted, this);
  CallAfter(1, Act<&CenterTimer::SecondUpdate>(this), 1);
}

void CenterTimer::OnStep() {
  HOOK_OVER(&CenterTimer::OnStep, Component::OnStep, this);
  RunList(TimerAction::OnFixedUpdate);
}

void CenterTimer::OnFrame() {
  HOOK_OVER(&CenterTimer::OnFrame, Component::OnFrame, this);
  RunList(TimerAction::OnUpdate);
  AdvanceTimers();
  while (unscaledTime_ < int(Clock::RealTime())) {
    ++unscaledTime_;
    SecondRealtimeUpdate();
  }
}

void CenterTimer::AdvanceTimers() {
  // The loop counts, because a callback may add timers, which are reached in the same pass. No timer is advanced twice
  // in a frame; otherwise a short timer that restarts itself would never let the frame end.
  auto& timers = PerWorld<Shared>().timers;
  for (size_t i = 0; i < timers.size(); ++i) {
    Timer* timer = timers[i].Get();
    if (timer && std::exchange(timer->lastFrame_, Clock::FrameNumber()) != Clock::FrameNumber()) timer->Update();
  }
  std::erase(timers, nullptr);
}

TYPES(CenterTimer, TimerAction);
LIVE_FIELDS(CenterTimer, unscaledTime_);

}  // namespace game
