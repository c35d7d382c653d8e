// Scheduler is the world's list of running routines and delayed calls. Only the scene folder uses it.
#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace engine {

// A RunningRoutine is one started routine with the routines nested in it. A loop resumes the innermost one, so the call
// stack stays flat.
class RunningRoutine {
 public:
  RunningRoutine(Component& owner, Routine routine);
  ~RunningRoutine();

  bool IsOver() const { return stopped_ || stack_.empty(); }
  bool BelongsTo(const Component& component) const { return owner_ == &component; }
  void ResumeIfDue(bool atEndOfFrame);
  void Resume();
  void Stop();

  // Push and WaitFor are called from inside the routine.
  void Push(Routine nested);
  void WaitFor(Wait wait, std::function<bool()> condition = {});
  void Fail(std::exception_ptr error) { error_ = error; }
  void RethrowFailure();

 private:
  bool IsDue(bool atEndOfFrame);
  void TellOfWait();
  void Unwind();

  Ref<Component> owner_;
  std::vector<Routine::Coroutine> stack_;
  Wait::Kind waitKind_ = Wait::Kind::NextFrame;
  int64_t waitingSince_ = 0;  // number of the frame in which the wait began
  double wakeTime_ = 0;
  std::function<bool()> condition_;
  std::exception_ptr error_;
  bool waiting_ = false;
  bool busy_ = false;
  bool stopped_ = false;
};

struct DelayedCall {
  Ref<Component> owner{};
  Action<> action{};
  double dueTime = 0;
  float interval = 0;
};

class Scheduler {
 public:
  using CallFilter = FunctionRef<bool(const DelayedCall&)>;

  RoutineHandle Start(Component& owner, Routine routine);
  void StopRoutines(const Component& owner);
  void ResumeRoutines(bool atEndOfFrame);

  void AddCall(DelayedCall call) { calls_.push_back(std::move(call)); }
  void CancelCalls(const Component& owner, CallFilter matches);
  bool HasCall(const Component& owner, CallFilter matches) const;
  void RunDueCalls();

 private:
  std::vector<std::shared_ptr<RunningRoutine>> routines_;
  std::vector<DelayedCall> calls_;  // a call without owner is over
};

}  // namespace engine
