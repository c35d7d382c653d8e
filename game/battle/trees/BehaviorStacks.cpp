// One tick of a tree. Any hook of a task may end the tree or remove stacks, so no reference to a stack is kept across a
// call.
#include "game/battle/trees/BehaviorController.h"

namespace game {
namespace {

// OpenStack takes only the vector from a spare stack, so the interruption index and the status
// start afresh. The vector is empty, because RemoveStack is called only for stacks that hold no
// task.
int OpenStack(BehaviorController::Run& run) {
  if (run.spareStacks.empty()) run.spareStacks.emplace_back();
  run.activeStack.push_back({std::move(run.spareStacks.back().tasks)});
  run.spareStacks.pop_back();
  return int(run.activeStack.size()) - 1;
}

// RemoveStack moves the later stacks down.
void RemoveStack(BehaviorController::Run& run, int stack) {
  run.spareStacks.push_back(std::move(run.activeStack[stack]));
  run.activeStack.erase(run.activeStack.begin() + stack);
}

}  // namespace

int BehaviorController::Run::Top(int stack) const {
  // Loops rely on the -1 for a stack that a hook has removed in the meantime. `stack` itself must
  // not be negative.
  return stack < int(activeStack.size()) && !activeStack[stack].tasks.empty() ? activeStack[stack].tasks.back() : -1;
}

void BehaviorController::Tick(Run& run) {
  run.executionCount = 0;
  ReevaluateParentTasks(run);
  ReevaluateConditionalTasks(run);
  // Going downwards keeps the lower indexes valid when a stack is removed. Stacks that are opened
  // during this walk lie above it and are first visited in the next tick.
  for (int stack = int(run.activeStack.size()) - 1; stack >= 0; --stack) {
    TaskStatus status = CarryOutInterruption(run, stack);
    // Say the stack holds 0 and 2, and the instant task 2 succeeds. The first pass pops 2, and the
    // second runs parent 0 with Success, which may start the next child. The loop ends when
    // something runs, or when the same task is on top twice, as with a task whose result waits.
    for (int previous = -1; status != TaskStatus::Running && run.IsEnabled();) {
      const int top = run.Top(stack);
      if (top < 0 || std::exchange(previous, top) == top) break;
      status = RunTask(run, top, stack, status);
    }
  }
}

TaskStatus BehaviorController::RunTask(Run& run, int index, int stack, TaskStatus previous) {
  HOOK(&BehaviorController::RunTask, this, run, index, stack, previous);
  tree::Task& task = *run.taskList[index];
  // Only a task that has not started is skipped. One that is disabled while it lies on top runs to
  // its end. The previous status is returned, so the parent's loop goes on as if the child were
  // not there.
  if (task.Disabled && run.Top(stack) != index) {
    SkipTask(run, index, stack);
    return previous;
  }
  TaskStatus status = run.activeStack[stack].nonInstantTaskStatus;
  // This is the second half of a task that is not instant: its result was stored in an earlier
  // call, and it is popped now without another OnUpdate.
  if (!task.IsInstant && (status == TaskStatus::Failure || status == TaskStatus::Success)) {
    PopTask(run, index, stack, status, true);
    return status;
  }

  // RunTask comes here for each update of a task. PushTask does nothing if the task is already on
  // top, so OnStart runs once for each push.
  PushTask(run, index, stack);
  if (breakpointTree) return TaskStatus::Running;
  status =
      task.IsParent() ? run.Parent(index).OverrideStatus(RunParentTask(run, index, stack, previous)) : task.OnUpdate();
  if (status == TaskStatus::Running) return status;
  if (task.IsInstant)
    PopTask(run, index, stack, status, true);
  else if (run.Top(stack) == index)
    run.activeStack[stack].nonInstantTaskStatus = status;
  return status;
}

void BehaviorController::SkipTask(Run& run, int task, int stack) {
  Trace(run, "Skip", task, stack, " (task disabled)");
  if (run.parentIndex[task] < 0) return;
  tree::ParentTask& parent = run.Parent(run.parentIndex[task]);
  if (!parent.CanRunParallelChildren()) return parent.OnChildExecuted(TaskStatus::Inactive);
  parent.OnChildExecuted(run.relativeChildIndex[task], TaskStatus::Inactive);
  // RunParentTask opened this stack for the skipped child alone, and nothing was pushed on it.
  RemoveStack(run, stack);
}

TaskStatus BehaviorController::RunParentTask(Run& run, int index, int stack, TaskStatus status) {
  HOOK(&BehaviorController::RunParentTask, this, run, index, stack, status);
  tree::ParentTask& parent = run.Parent(index);
  const bool parallel = parent.CanRunParallelChildren();
  // A parallel parent that answers Running starts no child in this call. Its branches are ticked
  // on their own stacks.
  if (parallel && parent.OverrideStatus(TaskStatus::Running) == TaskStatus::Running) return status;

  bool childRuns = false;
  for (int previous = -1; parent.CanExecute() && (parallel || !childRuns) && run.IsEnabled();) {
    const int child = parent.CurrentChildIndex();
    // A child that is not instant can return Success and still lie on the stack. If the parent
    // then names the same child again, say 0 after 0, NoDuplicates makes it wait until the next
    // tick.
    if (MustPause(run, std::exchange(previous, child) == child)) return TaskStatus::Running;
    const int childStack = parallel ? OpenStack(run) : stack;
    parallel ? parent.OnChildStarted(child) : parent.OnChildStarted();
    status = RunTask(run, run.childrenIndex[index][child], childStack, status);
    childRuns = status == TaskStatus::Running;
  }
  return status;
}

bool BehaviorController::MustPause(Run& run, bool sameChild) {
  if (executionsPerTick == ExecutionsPerTickType::NoDuplicates) return sameChild;
  // Tick sets the count to 0 and PushTask raises it. With a limit of 100, a child may still start
  // after 99 pushes, but not after 100.
  if (run.executionCount < maxTaskExecutionsPerTick) return false;
  Log::Warning(
      "{:.5f}: {}: More than the specified number of task executions per tick ({}) have executed, returning early.",
      Now(), run.behavior->source.behaviorName, maxTaskExecutionsPerTick);
  return true;
}

void BehaviorController::PushTask(Run& run, int index, int stack) {
  HOOK(&BehaviorController::PushTask, this, run, index, stack);
  if (!run.IsEnabled() || stack >= int(run.activeStack.size()) || run.Top(stack) == index) return;
  run.activeStack[stack].tasks.push_back(index);
  run.activeStack[stack].nonInstantTaskStatus = TaskStatus::Running;
  ++run.executionCount;

  tree::Task& task = *run.taskList[index];
  task.inspection.PushTime = Now();
  task.inspection.ExecutionStatus = TaskStatus::Running;
  if (task.inspection.IsBreakpoint) {
    breakpointTree = run.behavior;
    onTaskBreakpoint.Raise();
  }
  Trace(run, "Push", index, stack);
  task.OnStart();
  if (task.IsParent() && run.Parent(index).CanReevaluate()) run.parentReevaluate.push_back(index);
}

// `status` goes in as the task's result and comes back as what the parent made of it, as Running
// if a branch stack ended, or as Inactive if the root's stack did.
void BehaviorController::PopTask(Run& run, int index, int stack, TaskStatus& status, bool popChildren,
                                 bool notifyOnEmptyStack) {
  HOOK(&BehaviorController::PopTask, this, run, index, stack, status, popChildren, notifyOnEmptyStack);
  if (!run.IsEnabled() || run.Top(stack) != index) return;
  // The task leaves the stack before its OnEnd. If that hook ends the tree, EmptyStacks no longer
  // finds the task and cannot end it twice.
  run.activeStack[stack].tasks.pop_back();
  run.activeStack[stack].nonInstantTaskStatus = TaskStatus::Inactive;

  tree::Task& task = *run.taskList[index];
  StopThirdPartyTask(task);
  task.OnEnd();
  if (!run.IsEnabled()) return;
  task.inspection.PushTime = -1;
  task.inspection.PopTime = Now();
  task.inspection.ExecutionStatus = status;
  if (run.behavior->LogTaskChanges) Trace(run, "Pop", index, stack, " with status " + EnumName(status));

  if (run.parentIndex[index] >= 0) {
    if (task.kind == tree::TaskKind::Conditional) RecordConditional(run, index, stack, status);
    tree::ParentTask& parent = run.Parent(run.parentIndex[index]);
    if (parent.CanRunParallelChildren()) {
      parent.OnChildExecuted(run.relativeChildIndex[index], status);
    } else {
      // The parent hears the child's own result first. Decorate may then change it for the caller.
      parent.OnChildExecuted(status);
      status = parent.Decorate(status);
    }
  }
  if (task.IsParent()) {
    std::erase(run.parentReevaluate, index);
    if (task.kind == tree::TaskKind::Composite) HandOnRecords(run, index, run.Top(stack) < 0);
    if (popChildren) PopChildStacks(run, index, stack, notifyOnEmptyStack);
  }
  if (run.Top(stack) < 0) EndStack(run, stack, status, notifyOnEmptyStack);
}

void BehaviorController::PopChildStacks(Run& run, int task, int stack, bool notifyOnEmptyStack) {
  for (int other = int(run.activeStack.size()) - 1; other > stack; --other) {
    if (run.Top(other) < 0 || !run.IsParentTask(task, run.Top(other))) continue;
    TaskStatus status = TaskStatus::Failure;
    // The number is taken before the first pop, because the emptied stack is removed and the next
    // one takes its index. If stack 2 is the child's and stack 3 belongs to another branch, stack
    // 3 becomes 2, and a loop that asked Top would pop its tasks as well.
    for (size_t left = run.activeStack[other].tasks.size(); left > 0; --left)
      PopTask(run, run.Top(other), other, status, false, notifyOnEmptyStack);
  }
}

void BehaviorController::EndStack(Run& run, int stack, TaskStatus& status, bool notifyOnEmptyStack) {
  if (stack > 0) {
    RemoveStack(run, stack);
    // Running also ends the loop in Tick, whose index may now mean a stack that has already had
    // its turn.
    status = TaskStatus::Running;  // the parent is on a stack of its own, and goes on there
    return;
  }
  if (notifyOnEmptyStack && run.behavior->RestartWhenComplete) {
    Restart(run);
  } else if (notifyOnEmptyStack) {
    DisableBehavior(*run.behavior);
    // DestroyBehavior has set a status of its own, so the result is written after it. The behavior
    // is checked because listeners of OnBehaviorEnd have run by now.
    if (run.behavior) run.behavior->ExecutionStatus = status;
  }
  // After a restart the root is on top again, the same task that Tick has just run. So its loop
  // stops, and the tree starts anew in the next tick.
  status = TaskStatus::Inactive;
}

void BehaviorController::Trace(const Run& run, std::string_view verb, int index, int stack,
                               std::string_view more) const {
  if (!run.behavior->LogTaskChanges) return;
  const tree::Task& task = *run.taskList[index];
  Log::Info("{:.5f}: {}: {} task {} ({}, index {}) at stack index {}{}", Now(), run.behavior->source.behaviorName, verb,
            task.Title(), task.TypeName(), index, stack, more);
}

}  // namespace game
