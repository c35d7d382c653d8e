// How a tree changes its mind while a long task runs: by conditions that are asked again, and by interruptions.
#include "game/battle/trees/BehaviorController.h"

namespace game {
namespace {

using TreeRun = BehaviorController::Run;
using Watcher = BehaviorController::ConditionalReevaluate;
using tree::AbortType;

// The pointer leads into the vector, so it must not be kept while records are added or erased.
// Null means that the conditional has no record.
Watcher* WatcherOf(TreeRun& run, int conditional) {
  const auto found = std::ranges::find(run.conditionalReevaluate, conditional, &Watcher::index);
  return found == run.conditionalReevaluate.end() ? nullptr : &*found;
}

// A composite of -1 puts the record to sleep: it keeps its last status, but
// ReevaluateConditionalTasks passes over it. The task's IsReevaluating flag is set along with it.
void Watch(TreeRun& run, Watcher& record, int composite) {
  record.compositeIndex = composite;
  run.taskList[record.index]->inspection.IsReevaluating = composite >= 0;
}

template <class Test>
void DropWatchers(TreeRun& run, int from, Test&& test) {
  // Going backwards keeps the positions still to be visited valid after an erase. Records before
  // `from` are not touched.
  for (int i = int(run.conditionalReevaluate.size()) - 1; i >= from; --i) {
    if (!test(run.conditionalReevaluate[i])) continue;
    Watch(run, run.conditionalReevaluate[i], -1);
    run.conditionalReevaluate.erase(run.conditionalReevaluate.begin() + i);
  }
}

void DropWatchersBelow(TreeRun& run, int from, int composite) {
  DropWatchers(run, from, [&](const Watcher& record) { return run.IsChild(record.index, composite); });
}

// CompositeTowards returns the first composite on the way down from the child of `top` that leads to the conditional,
// or -1.
int CompositeTowards(const TreeRun& run, int top, int conditional) {
  for (int task : run.childrenIndex[top]) {
    if (!run.IsParentTask(task, conditional)) continue;
    while (run.taskList[task]->kind == tree::TaskKind::Decorator) task = run.childrenIndex[task].front();
    // The way may lead through decorators alone to the conditional itself; then there is no
    // composite to name, and the result is -1.
    return run.taskList[task]->kind == tree::TaskKind::Composite ? task : -1;
  }
  return -1;
}

// RebindEarlierWatchers handles the conditions before the one that changed: they belong to a branch that is about to
// run again.
void RebindEarlierWatchers(TreeRun& run, int before, const Watcher& changed) {
  const int own = run.parentCompositeIndex[changed.index];
  // The list may have become shorter while tasks were popped, so the start is held within its
  // present size.
  for (int i = std::min(before, int(run.conditionalReevaluate.size())) - 1; i >= 0; --i) {
    Watcher& record = run.conditionalReevaluate[i];
    if (run.parentCompositeIndex[record.index] != own) continue;
    if (run.AbortOf(own) == AbortType::LowerPriority)
      Watch(run, record, -1);
    else if (const int composite = CompositeTowards(run, changed.compositeIndex, record.index); composite >= 0)
      record.compositeIndex = composite;
  }
}

// TellParents tells each parent, from `top` down, through which of its children the way to the task leads.
void TellParents(TreeRun& run, int top, int task) {
  // The recursion comes before the call, so the topmost parent is told first. If the task is child
  // 1 of B, and B is child 0 of `top`, then `top` hears 0 and B hears 1. `top` must be an ancestor
  // of the task, because the climb stops nowhere else.
  const int parent = run.parentIndex[task];
  if (parent != top) TellParents(run, top, parent);
  run.Parent(parent).OnConditionalAbort(run.relativeChildIndex[task]);
}

}  // namespace

// Keeps the status a conditional has just returned, to compare later answers with. Under a
// LowerPriority composite the record sleeps at first, and HandOnRecords wakes it for the composite
// above; with the other abort types it is watched at once.
void BehaviorController::RecordConditional(Run& run, int task, int stack, TaskStatus status) {
  const int composite = run.parentCompositeIndex[task];
  if (composite < 0 || run.AbortOf(composite) == AbortType::None) return;
  Watcher* record = WatcherOf(run, task);
  // A conditional has one record at most: running it again renews the status but keeps the stack
  // of the first time.
  if (!record) record = &run.conditionalReevaluate.emplace_back(Watcher{.index = task, .stackIndex = stack});
  record->taskStatus = status;
  Watch(run, *record, run.AbortOf(composite) == AbortType::LowerPriority ? -1 : composite);
}

void BehaviorController::HandOnRecords(Run& run, int composite, bool stackIsEmpty) {
  const AbortType abort = run.AbortOf(composite);
  if (abort == AbortType::None || abort == AbortType::Self || stackIsEmpty)
    return RemoveChildConditionalReevaluate(run, composite);

  const int above = run.parentCompositeIndex[composite];
  const std::vector<int>& conditionals = run.childConditionalIndex[composite];
  for (int i = 0; above >= 0 && i < int(conditionals.size()); ++i) {
    Watcher* record = WatcherOf(run, conditionals[i]);
    if (record)
      run.Parent(above).CanRunParallelChildren() ? DropWatchersBelow(run, i, above) : Watch(run, *record, above);
  }
  // Records that came up from deeper composites move on as well. With no composite above they get
  // -1 and are not asked again.
  for (Watcher& record : run.conditionalReevaluate)
    if (record.compositeIndex == composite) record.compositeIndex = above;
}

void BehaviorController::RemoveChildConditionalReevaluate(Run& run, int compositeIndex) {
  HOOK(&BehaviorController::RemoveChildConditionalReevaluate, run, compositeIndex);
  DropWatchers(run, 0, [&](const Watcher& record) { return record.compositeIndex == compositeIndex; });
}

void BehaviorController::ReevaluateConditionalTasks(Run& run) {
  for (int i = int(run.conditionalReevaluate.size()) - 1; i >= 0 && run.IsEnabled(); --i) {
    // One abort can drop several records, so the position is checked anew before it is used.
    if (i >= int(run.conditionalReevaluate.size()) || run.conditionalReevaluate[i].compositeIndex < 0) continue;
    // This is a copy, because the update or the abort may change the list under a reference.
    const Watcher record = run.conditionalReevaluate[i];
    const TaskStatus answer = run.taskList[record.index]->OnUpdate();
    // Any answer other than the recorded one aborts: Success then Failure does, Success twice does
    // not. The run is asked again because the update may have disabled it.
    if (answer != record.taskStatus && run.IsEnabled()) Abort(run, i, answer);
  }
}

// Takes the tree back to the conditional: it pops what runs beside it, puts the records in order,
// and then points the parents at the branch that leads there.
void BehaviorController::Abort(Run& run, int position, TaskStatus answer) {
  const Watcher record = run.conditionalReevaluate[position];
  tree::Task& conditional = *run.taskList[record.index];
  if (run.behavior->LogTaskChanges) {
    const tree::Task& composite = *run.taskList[record.compositeIndex];
    Log::Info(
        "{:.5f}: {}: Conditional abort with task {} ({}, index {}) because of conditional task {} ({}, index {}) with "
        "status {}",
        Now(), run.behavior->source.behaviorName, composite.Title(), composite.TypeName(), record.compositeIndex,
        conditional.Title(), conditional.TypeName(), record.index, EnumName(answer));
  }

  for (int stack = int(run.activeStack.size()) - 1; stack >= 0; --stack) {
    if (run.Top(stack) < 0) continue;
    const int common = run.FindLCA(record.index, run.Top(stack));
    // A stack that meets the conditional only outside the watching composite's branch is left
    // running.
    if (!run.IsChild(common, record.compositeIndex)) continue;
    const size_t stacks = run.activeStack.size();
    // The common ancestor itself stays active. If T runs under decorator D in sequence S, and the
    // conditional is in S too, T and D are popped and S is kept. The loop also ends when the
    // number of stacks changes, because `stack` may then mean another one.
    for (int task = run.Top(stack); task != common && task >= 0 && run.activeStack.size() == stacks;
         task = run.parentIndex[task]) {
      TaskStatus status = TaskStatus::Failure;
      PopTask(run, task, stack, status, false);
    }
  }
  // This starts at the changed record, so the earlier ones survive for RebindEarlierWatchers.
  DropWatchersBelow(run, position, record.compositeIndex);
  RebindEarlierWatchers(run, position, record);
  TellParents(run, record.compositeIndex, record.index);
  conditional.inspection.InterruptTime = Now();
}

void BehaviorController::ReevaluateParentTasks(Run& run) {
  for (int i = int(run.parentReevaluate.size()) - 1; i >= 0 && run.IsEnabled(); --i) {
    if (i >= int(run.parentReevaluate.size())) continue;
    const int index = run.parentReevaluate[i];
    tree::ParentTask& parent = run.Parent(index);
    if (parent.kind == tree::TaskKind::Decorator) {
      // A decorator that now fails interrupts its own branch; other parents instead run their
      // choice of child again on stack 0.
      if (parent.OnUpdate() == TaskStatus::Failure) Interrupt(*run.behavior, parent);
    } else if (parent.OnReevaluationStarted()) {
      parent.OnReevaluationEnded(RunParentTask(run, index, 0, TaskStatus::Inactive));
    }
  }
}

// Only marks the stacks that are running something below the task; CarryOutInterruption does the
// popping. The interruptionTask, if given, merely receives the time stamp in place of the task.
void BehaviorController::Interrupt(tree::Behavior& behavior, tree::Task& task, tree::Task* interruptionTask) {
  HOOK(&BehaviorController::Interrupt, this, behavior, task, interruptionTask);
  const RunPointer run = RunOf(behavior);
  for (int stack = 0; run && run->IsEnabled() && stack < int(run->activeStack.size()); ++stack) {
    if (!run->IsChild(run->Top(stack), task.ReferenceID)) continue;
    run->activeStack[stack].interruptionIndex = task.ReferenceID;
    if (behavior.LogTaskChanges)
      Log::Info("{:.5f}: {}: Interrupt task {} ({}) with index {} at stack index {}", Now(),
                behavior.source.behaviorName, task.Title(), task.TypeName(), task.ReferenceID, stack);
    (interruptionTask ? *interruptionTask : task).inspection.InterruptTime = Now();
  }
}

TaskStatus BehaviorController::CarryOutInterruption(Run& run, int stack) {
  TaskStatus status = TaskStatus::Inactive;
  // The mark is taken away as it is read, so one interruption is carried out once.
  const int target = run.Top(stack) < 0 ? -1 : std::exchange(run.activeStack[stack].interruptionIndex, -1);
  if (target < 0) return status;
  // `left` counts the tasks still on the stack before each pop. With three tasks and the target at
  // the bottom, two pops reach it. If the target is not on this stack, the third pop happens with
  // `left` at 1, and the function returns before it touches the emptied stack again.
  for (size_t left = run.activeStack[stack].tasks.size(); run.Top(stack) != target; --left) {
    PopTask(run, run.Top(stack), stack, status, true);
    if (left == 1) return status;
  }
  // A parent may name the status it ends with; a target without children ends as Inactive.
  if (run.taskList[target]->IsParent()) status = run.Parent(target).OverrideStatus();
  PopTask(run, target, stack, status, true);
  return status;
}

}  // namespace game
