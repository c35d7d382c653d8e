/*
 * Turns each thing a routine awaits into a request to its runner and a Pause, which suspends the
 * coroutine unless passes is set.
 */
#include "engine/scene/Routine.h"

#include "engine/scene/Scheduler.h"

namespace engine {

using Promise = Routine::promise_type;

bool RoutineHandle::IsRunning() const {
  const auto routine = routine_.lock();
  return routine && !routine->IsOver();
}

void RoutineHandle::Stop() const {
  if (const auto routine = routine_.lock()) routine->Stop();
}

void Routine::OnEachWait(std::function<void()> action) {
  if (coroutine_) coroutine_.promise().onEachWait = std::move(action);
}

void Promise::Pause::await_resume() const {
  runner->RethrowFailure();
}

void Promise::unhandled_exception() {
  runner->Fail(std::current_exception());
}

Promise::Pause Promise::await_transform(Wait wait) {
  runner->WaitFor(wait);
  return {runner};
}

Promise::Pause Promise::await_transform(Until&& until) {
  // If the condition holds already, the runner is told nothing and the coroutine goes on without
  // suspending.
  if (until.condition()) return {runner, true};
  runner->WaitFor({Wait::Kind::Condition}, std::move(until.condition));
  return {runner};
}

Promise::Pause Promise::await_transform(std::shared_ptr<const Operation> operation) {
  // The captured shared_ptr keeps the operation alive while the condition exists. A null operation
  // counts as done.
  return await_transform(Until([operation] { return !operation || operation->IsDone(); }));
}

Promise::Pause Promise::await_transform(RoutineHandle other) {
  // An empty handle counts as ended.
  return await_transform(Until([other] { return !other.IsRunning(); }));
}

Promise::Pause Promise::await_transform(Routine&& nested) {
  runner->Push(std::move(nested));
  return {runner};
}

}  // namespace engine
