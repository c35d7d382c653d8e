/*
 * Runs coroutines and delayed calls for components. Each routine is a stack of coroutines: Resume
 * drives the innermost until one calls WaitFor or the stack is empty, and IsDue decides in later
 * passes when to go on. Routines and calls may start, stop or cancel others while the lists are
 * being walked, so the loops go by index up to the count at their start, and finished entries are
 * erased only after the loop.
 */
#include "engine/scene/Scheduler.h"

#include <algorithm>

#include "engine/core/Clock.h"

namespace engine {

RunningRoutine::RunningRoutine(Component& owner, Routine routine) : owner_(&owner) {
  Push(std::move(routine));
}

RunningRoutine::~RunningRoutine() {
  Unwind();
}

void RunningRoutine::ResumeIfDue(bool atEndOfFrame) {
  if (!IsOver() && !busy_ && IsDue(atEndOfFrame)) Resume();
}

bool RunningRoutine::IsDue(bool atEndOfFrame) {
  if (atEndOfFrame != (waitKind_ == Wait::Kind::EndOfFrame)) return false;
  // A wait begun in frame 7 is due in frame 8 at the earliest, even one of 0 seconds.
  const bool laterFrame = Clock::FrameNumber() > waitingSince_;
  switch (waitKind_) {
    case Wait::Kind::NextFrame:
      return laterFrame;
    case Wait::Kind::Seconds:
      return laterFrame && Clock::PreciseTime() >= wakeTime_;
    case Wait::Kind::RealSeconds:
      return laterFrame && Clock::RealTime() >= wakeTime_;
    case Wait::Kind::EndOfFrame:
      return true;
    case Wait::Kind::Condition:
      break;
  }
  busy_ = true;  // the condition may look at the routine's locals, and may stop it
  bool holds = true;
  try {
    holds = condition_();
    if (!holds) TellOfWait();
  } catch (const std::exception&) {
    // A condition that throws counts as fulfilled, so the routine is resumed with the error stored
    // instead of waiting on.
    error_ = std::current_exception();
  }
  busy_ = false;
  // A routine stopped by its own condition also counts as due, because Resume then does the
  // unwinding that Stop had to put off.
  return holds || stopped_;
}

void RunningRoutine::Resume() {
  busy_ = true;
  waiting_ = false;
  condition_ = nullptr;
  while (!IsOver() && !waiting_) {
    // The handle is copied, because a nested Push may move the stack's storage during the resume.
    const Routine::Coroutine innermost = stack_.back();
    innermost.resume();
    if (!innermost.done()) continue;  // the routine waits, or has pushed a nested one
    stack_.pop_back();
    innermost.destroy();
  }
  busy_ = false;
  if (stopped_) Unwind();
  // An error still stored when the last level has ended was taken by no one, so it is raised here,
  // inside Guarded.
  if (stack_.empty()) Guarded("a routine", [&] { RethrowFailure(); });
}

void RunningRoutine::Stop() {
  stopped_ = true;
  // A coroutine must not be destroyed while it runs. If it is busy, only the flag is set, and
  // Resume unwinds once control is back.
  if (!busy_) Unwind();
}

void RunningRoutine::Unwind() {
  while (!stack_.empty()) {
    const Routine::Coroutine innermost = stack_.back();
    // The level leaves the stack before it is destroyed, so if its locals call Stop as they end,
    // the inner Unwind goes on with the next level and destroys none twice.
    stack_.pop_back();
    innermost.destroy();
  }
  condition_ = nullptr;
}

void RunningRoutine::Push(Routine nested) {
  const Routine::Coroutine coroutine = nested.Release();
  if (!coroutine) return;
  coroutine.promise().runner = this;
  stack_.push_back(coroutine);
}

void RunningRoutine::WaitFor(Wait wait, std::function<bool()> condition) {
  waiting_ = true;
  waitKind_ = wait.kind;
  waitingSince_ = Clock::FrameNumber();
  // Seconds and RealSeconds use different clocks, and IsDue must compare with the same one: 2
  // seconds begun at 10 wake at 12. The other kinds ignore this value.
  wakeTime_ = (wait.kind == Wait::Kind::RealSeconds ? Clock::RealTime() : Clock::PreciseTime()) + wait.seconds;
  condition_ = std::move(condition);
  TellOfWait();
}

void RunningRoutine::TellOfWait() {
  for (const Routine::Coroutine& level : stack_)
    if (const auto& action = level.promise().onEachWait) Guarded("a waiting routine", action);
}

void RunningRoutine::RethrowFailure() {
  if (error_) std::rethrow_exception(std::exchange(error_, nullptr));
}

RoutineHandle Scheduler::Start(Component& owner, Routine routine) {
  const auto running = std::make_shared<RunningRoutine>(owner, std::move(routine));
  routines_.push_back(running);
  // The routine runs up to its first wait within this call, so the handle returned may belong to
  // one that is already over.
  running->Resume();
  return RoutineHandle(running);
}

void Scheduler::StopRoutines(const Component& owner) {
  // The loop goes by index, because a routine's locals may start other routines as they end.
  for (size_t i = 0, count = routines_.size(); i < count; ++i)
    if (routines_[i]->BelongsTo(owner)) routines_[i]->Stop();
}

void Scheduler::ResumeRoutines(bool atEndOfFrame) {
  for (size_t i = 0, count = routines_.size(); i < count; ++i) routines_[i]->ResumeIfDue(atEndOfFrame);
  std::erase_if(routines_, [](const auto& routine) { return routine->IsOver(); });
}

void Scheduler::CancelCalls(const Component& owner, CallFilter matches) {
  // The entry is only marked, since RunDueCalls may be in the middle of the list; it erases the
  // marked ones at its end.
  for (DelayedCall& call : calls_)
    if (call.owner == &owner && matches(call)) call.owner = nullptr;
}

bool Scheduler::HasCall(const Component& owner, CallFilter matches) const {
  return std::any_of(calls_.begin(), calls_.end(),
                     [&](const DelayedCall& call) { return call.owner == &owner && matches(call); });
}

void Scheduler::RunDueCalls() {
  const double now = Clock::PreciseTime();
  for (size_t i = 0, count = calls_.size(); i < count; ++i) {
    while (calls_[i].owner && calls_[i].dueTime <= now) {  // a long frame makes up missed repeats
      // The copy keeps the action alive if it adds calls and the vector moves. The entry is
      // updated before the action runs, so an action can cancel its own repeats. With interval
      // 0.5, due time 1.0 and now 2.1, it runs three times and is next due at 2.5.
      const DelayedCall call = calls_[i];
      calls_[i].dueTime += call.interval;
      if (call.interval <= 0) calls_[i].owner = nullptr;
      Guarded("a delayed call", call.action);
    }
  }
  std::erase_if(calls_, [](const DelayedCall& call) { return !call.owner; });
}

}  // namespace engine
