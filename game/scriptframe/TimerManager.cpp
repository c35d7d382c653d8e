/*
 * Runs pooled timers in three phases, driven by the callbacks that Startup registers. A request
 * takes a timer from the pool, sets it up and queues it in its phase; the caller then has to start
 * it. A phase's tick takes in its queued timers, updates the list in order and returns the
 * finished ones to the pool. The pool and the phases hold plain pointers, while all_ owns the
 * timers.
 */
#include "game/scriptframe/TimerManager.h"

#include "engine/script/Machine.h"
#include "game/core/Logger.h"

namespace game::scriptframe {
namespace {

const bool kTimerManagerExposed =
    script::Expose<&Timer::Init, &Timer::Start, &Timer::Pause, &Timer::Resume, &Timer::Stop, &Timer::Reset,
                   &Timer::IsOver, &TimerManager::Instance, &TimerManager::Startup, &TimerManager::Dispose,
                   &TimerManager::Cleanup, &TimerManager::Delete, &TimerManager::GetTimer, &TimerManager::GetLateTimer,
                   &TimerManager::GetFixedTimer>();

}  // namespace

void Timer::Init(float period, Func function, script::Value argument, bool oneShot, bool useFrame, bool useUnscaled) {
  func = std::move(function);
  obj = std::move(argument);
  obj_not_nil = !obj.IsNil();
  delay = period;
  one_shot = oneShot;
  use_frame = useFrame;
  unscaled = useUnscaled;
  started = false;
  over = false;
  // A pooled timer still has its last user's state, so Init sets every field. Reset comes last
  // because it reads the new delay.
  Reset();
}

void Timer::Start() {
  if (over) Logger::LogError("You can't start a overed timer, try add a new one!");
  // Starting a running timer does not rewind it. After Pause, Start begins a full period, whereas
  // Resume goes on with what was left.
  if (started) return;
  started = true;
  Reset();
}

void Timer::Stop() {
  // Dropping the function and its argument releases the script's values now, not when the timer is
  // reused. Setting over lets the next tick recycle it.
  func = nullptr;
  obj = nullptr;
  one_shot = use_frame = unscaled = started = false;
  left = 0;
  over = true;
}

void Timer::Reset() {
  left = delay;
  start_frame_count = Clock::FrameNumber();
}

bool Timer::Advance(bool is_fixed) {
  // A delay of 3 counted from frame 10 is due in frame 13.
  if (use_frame) return double(Clock::FrameNumber() - start_frame_count) >= delay;
  left -= is_fixed ? Clock::StepLength() : unscaled ? Clock::UnscaledDelta() : Clock::Delta();
  return left <= 0;
}

void Timer::Update(bool is_fixed) {
  if (!started || over || !Advance(is_fixed)) return;
  // The state is settled before the callback runs, so a Stop or Reset made inside it is not
  // overwritten.
  over = one_shot || !func;
  if (!over) {
    // With delay 1 and 0.2 left, a delta of 0.3 gives -0.1, and the next period starts at 0.9. A
    // tick makes one call at most; after a long frame, the calls still due follow in the next
    // ticks.
    if (!use_frame) left += delay;  // the overshoot carries over, so a late tick does not shift the later ones
    start_frame_count = Clock::FrameNumber();
  }
  try {
    func(script::Value(obj));  // a copy: the callback may stop the timer
  } catch (const std::exception& error) {
    // A repeating timer that throws ends here, or it could report the same error at every period.
    over = true;
    Logger::LogError("{0}\n{1}", error.what(), script::StackOf(error));
  }
}

void TimerManager::Startup() {
  // Without this, a second Startup would register the handlers twice and timers would run at
  // double speed.
  Dispose();
  handles_ = {Act<&TimerManager::UpdateHandle>(this), Act<&TimerManager::LateUpdateHandle>(this),
              Act<&TimerManager::FixedUpdateHandle>(this)};
  handles_.Register();
}

void TimerManager::Cleanup() {
  update_ = lateUpdate_ = fixedUpdate_ = {};
  pool_.clear();
  all_.clear();
}

void TimerManager::Delete() {
  Singleton::Delete();
  Cleanup();
}

Timer& TimerManager::GetTimer(float delay, Timer::Func func, script::Value obj, bool one_shot, bool use_frame,
                              bool unscaled) {
  Timer& timer = InnerGetTimer(update_);
  timer.Init(delay, std::move(func), std::move(obj), one_shot, use_frame, unscaled);
  return timer;
}

Timer& TimerManager::GetLateTimer(float delay, Timer::Func func, script::Value obj, bool one_shot, bool use_frame,
                                  bool unscaled) {
  Timer& timer = InnerGetTimer(lateUpdate_);
  timer.Init(delay, std::move(func), std::move(obj), one_shot, use_frame, unscaled);
  return timer;
}

Timer& TimerManager::GetFixedTimer(float delay, Timer::Func func, script::Value obj, bool one_shot, bool use_frame) {
  Timer& timer = InnerGetTimer(fixedUpdate_);
  timer.Init(delay, std::move(func), std::move(obj), one_shot, use_frame, false);
  return timer;
}

Timer& TimerManager::InnerGetTimer(Phase& phase) {
  if (pool_.empty()) pool_.push_back(all_.emplace_back(new Timer).get());
  // The timer is queued, not put in the running list, because a callback may ask for one while
  // Tick walks that list.
  phase.toAdd.push_back(pool_.back());
  pool_.pop_back();
  return *phase.toAdd.back();
}

void TimerManager::Tick(Phase& phase, bool is_fixed) {
  phase.timers.insert(phase.timers.end(), phase.toAdd.begin(), phase.toAdd.end());
  phase.toAdd.clear();
  // The index is checked against the current size each time, so the loop simply ends if a callback
  // empties the list; an iterator would dangle.
  for (size_t i = 0; i < phase.timers.size(); ++i) phase.timers[i]->Update(is_fixed);  // a callback may call Cleanup
  DelayRecycle(phase.timers);
}

void TimerManager::DelayRecycle(std::vector<Timer*>& timers) {
  // Going backwards puts the first finished timer into the pool last, so InnerGetTimer hands it
  // out first.
  for (auto timer = timers.rbegin(); timer != timers.rend(); ++timer) {
    if (!(*timer)->IsOver()) continue;
    (*timer)->Stop();
    pool_.push_back(std::exchange(*timer, nullptr));
  }
  std::erase(timers, nullptr);
}

LIVE_FIELDS(Timer, func);

}  // namespace game::scriptframe
