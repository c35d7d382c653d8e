// The life of a tree: it is enabled, paused, restarted and destroyed.
#include "game/battle/trees/BehaviorController.h"

namespace game {

BehaviorController::~BehaviorController() {
  DisableAll();
}

void BehaviorController::DisableAll() {
  // Each DisableBehavior ends a tree and takes it off the list, and its hooks may end others too.
  // So the loop runs from the back and checks `i` against the size again before it uses it.
  for (size_t i = behaviorTrees.size(); i-- > 0;)
    if (i < behaviorTrees.size() && behaviorTrees[i]->behavior) DisableBehavior(*behaviorTrees[i]->behavior);
}

// RunOf hands out a shared pointer, not a reference, so the caller's copy keeps the run alive when
// a later step erases it from its list.
BehaviorController::RunPointer BehaviorController::RunOf(const tree::Behavior& behavior) const {
  for (const auto* runs : {&behaviorTrees, &pausedBehaviorTrees})
    for (const RunPointer& run : *runs)
      if (run->behavior == &behavior) return run;
  return nullptr;
}

bool BehaviorController::IsBehaviorEnabled(tree::Behavior& behavior) const {
  HOOK(&BehaviorController::IsBehaviorEnabled, this, behavior);
  // Both halves are needed, because a paused tree still has a run, but its status is Inactive.
  return behavior.ExecutionStatus == TaskStatus::Running && RunOf(behavior);
}

void BehaviorController::EnableBehavior(tree::Behavior& behavior) {
  HOOK(&BehaviorController::EnableBehavior, this, behavior);
  if (IsBehaviorEnabled(behavior)) return;
  // A paused tree goes on where it stopped: it is not flattened again, its tasks get no second
  // OnAwake, and its stacks are as they were.
  if (const RunPointer paused = RunOf(behavior)) return Resume(paused);

  behavior.CheckForSerialization();
  // A tree that cannot run leaves here before it is listed, so no run has to be taken back.
  std::optional<FlatTree> flat = Flatten(behavior);
  if (!flat) return;
  const auto run = std::make_shared<Run>();
  static_cast<FlatTree&>(*run) = std::move(*flat);
  run->behavior = &behavior;
  // Stack 0 belongs to the root. PushTask does nothing for a stack that does not exist, so it must
  // be there before the push below.
  run->activeStack.emplace_back();
  dirty = true;
  if (behavior.ResetValuesOnRestart) behavior.SaveResetValues();

  for (const tree::TaskPointer& task : run->taskList) {
    if (behavior.LogTaskChanges)
      Log::Info("{:.5f}: Task {} ({}, index {}) {}", Now(), task->Title(), task->TypeName(), task->ReferenceID,
                fmt::ptr(task.get()));
    task->OnAwake();
  }
  // IsEnabled asks for `registered`, a behavior and the status Running. PushTask returns at once
  // while one is missing, so the status is set before the root is pushed.
  run->registered = true;
  behaviorTrees.push_back(run);
  onEnableBehavior.Raise();
  behavior.OnBehaviorStart.Raise();
  behavior.ExecutionStatus = TaskStatus::Running;
  PushTask(*run, 0, 0);
}

// A resumed tree goes to the end of the list, so it now ticks after the trees that kept running.
// The caller must pass a pointer of its own: a reference into `pausedBehaviorTrees` would change
// under the erase.
void BehaviorController::Resume(const RunPointer& run) {
  behaviorTrees.push_back(run);
  std::erase(pausedBehaviorTrees, run);
  run->behavior->ExecutionStatus = TaskStatus::Running;
  for (const tree::TaskPointer& task : run->taskList) task->OnPause(false);
}

void BehaviorController::DisableBehavior(tree::Behavior& behavior, bool paused) {
  HOOK(&BehaviorController::DisableBehavior, this, behavior, paused);
  const RunPointer run = RunOf(behavior);
  // Only a running tree can be paused, but a paused one can still be disabled for good.
  if (!run || (paused && !run->IsEnabled())) return;
  if (behavior.LogTaskChanges)
    Log::Info("{:.5f}: {} {}", Now(), paused ? "Pausing" : "Disabling", behavior.source.behaviorName);
  if (!paused) return DestroyBehavior(behavior);

  pausedBehaviorTrees.push_back(run);
  // The stacks stay filled for Resume. When a task pauses its own tree, this status is what makes
  // IsEnabled false and stops the loops in Tick and RunParentTask.
  behavior.ExecutionStatus = TaskStatus::Inactive;
  for (const tree::TaskPointer& task : run->taskList) task->OnPause(true);
  std::erase(behaviorTrees, run);
}

void BehaviorController::DestroyBehavior(tree::Behavior& behavior) {
  HOOK(&BehaviorController::DestroyBehavior, this, behavior);
  const RunPointer run = RunOf(behavior);
  if (!run) return;
  // PopTask refuses to work on a run that is not enabled, so a paused tree has to be resumed
  // before its stacks can be emptied.
  if (!run->IsEnabled()) Resume(run);
  // A tree that is cut off gets Inactive, which EndStack writes when stack 0 empties. A tree that
  // came to its own end has nothing left to pop and gets Success here, and EndStack puts the real
  // result in its place afterwards.
  const TaskStatus status = EmptyStacks(*run);
  RemoveChildConditionalReevaluate(*run, -1);
  for (const tree::TaskPointer& task : run->taskList) task->OnBehaviorComplete();
  // If the same tree is enabled again, it gets a new run and the status Running. Callers that
  // still hold the old run can tell only by this flag that it is over.
  run->registered = false;
  std::erase(behaviorTrees, run);
  behavior.ExecutionStatus = status;
  behavior.OnBehaviorEnd.Raise();
}

void BehaviorController::RestartBehavior(tree::Behavior& behavior) {
  HOOK(&BehaviorController::RestartBehavior, this, behavior);
  const RunPointer run = RunOf(behavior);
  if (!run || !run->IsEnabled()) return;
  EmptyStacks(*run);
  Restart(*run);
}

// EmptyStacks pops without notice, so EndStack neither restarts nor disables the tree, and the
// caller decides what follows. It goes from the last stack to the first, because an emptied branch
// stack is removed and would shift the ones after it.
TaskStatus BehaviorController::EmptyStacks(Run& run) {
  TaskStatus status = TaskStatus::Success;
  for (int stack = int(run.activeStack.size()) - 1; stack >= 0; --stack)
    while (run.IsEnabled() && run.Top(stack) >= 0) PopTask(run, run.Top(stack), stack, status, true, false);
  return status;
}

void BehaviorController::Restart(Run& run) {
  tree::Behavior& behavior = *run.behavior;
  if (behavior.LogTaskChanges) Log::Info("{:.5f}: Restarting {}", Now(), behavior.source.behaviorName);
  RemoveChildConditionalReevaluate(run, -1);
  if (behavior.ResetValuesOnRestart) behavior.SaveResetValues();
  for (const tree::TaskPointer& task : run.taskList) task->OnBehaviorRestart();
  behavior.OnBehaviorRestart.Raise();
  // This needs stack 0 to exist and to be empty. EndStack never removes it, and both callers have
  // popped its tasks.
  PushTask(run, 0, 0);
}

// OnUpdate checks the list after each tick, because a tree that ends in its tick leaves the list, and the next one must
// not lose its turn.
void BehaviorController::OnUpdate() {
  HOOK(&BehaviorController::OnUpdate, this);
  for (size_t i = 0; i < behaviorTrees.size();) {
    const RunPointer run = behaviorTrees[i];
    if (run->IsEnabled()) Tick(*run);
    // Say the list is A, B, C and the tick of B ends A. Then C stands at index 1, which is not B,
    // so `i` stays 1 and C is next.
    if (i < behaviorTrees.size() && behaviorTrees[i] == run) ++i;
  }
}

void BehaviorController::OnFixedUpdate() {
  HOOK(&BehaviorController::OnFixedUpdate, this);
  TellTops(tree::TaskEvent::FixedUpdate, &tree::Task::OnFixedUpdate);
}

void BehaviorController::OnLateUpdate() {
  HOOK(&BehaviorController::OnLateUpdate, this);
  TellTops(tree::TaskEvent::LateUpdate, &tree::Task::OnLateUpdate);
}

void BehaviorController::TellTops(tree::TaskEvent event, void (tree::Task::*hook)()) {
  // The loop goes over a copy, because a hook may enable or end trees. IsEnabled then leaves out
  // those that have ended meanwhile.
  for (const RunPointer& run : std::vector(behaviorTrees)) {
    if (!run->IsEnabled() || !run->behavior->HasEvent[size_t(event)]) continue;
    for (int stack = int(run->activeStack.size()) - 1; stack >= 0; --stack)
      if (const int top = run->Top(stack); top >= 0) (*run->taskList[top].*hook)();
  }
}

std::vector<tree::TaskPointer> BehaviorController::GetActiveTasks(tree::Behavior& behavior) const {
  HOOK(&BehaviorController::GetActiveTasks, this, behavior);
  std::vector<tree::TaskPointer> actions;
  const RunPointer run = RunOf(behavior);
  for (int stack = 0; run && run->IsEnabled() && stack < int(run->activeStack.size()); ++stack)
    if (const int top = run->Top(stack); top >= 0 && run->taskList[top]->kind == tree::TaskKind::Action)
      actions.push_back(run->taskList[top]);
  return actions;
}

std::vector<tree::TaskPointer> BehaviorController::GetTaskList(tree::Behavior& behavior) const {
  HOOK(&BehaviorController::GetTaskList, this, behavior);
  return IsBehaviorEnabled(behavior) ? RunOf(behavior)->taskList : std::vector<tree::TaskPointer>();
}

bool BehaviorController::MapObjectToTask(Entry& object, tree::Task& task, int objectType) {
  HOOK(&BehaviorController::MapObjectToTask, this, object, task, objectType);
  // StopThirdPartyTask uses the kind as an index into `stopThirdParty`, so no other value may get
  // into the list.
  if (objectType < 0 || objectType >= kThirdPartyKinds) return false;
  if (TaskForObject(object)) {
    Log::Error("Only one behavior can be mapped to the same instance of the outside object of kind {}.", objectType);
    return false;
  }
  thirdPartyTasks_.push_back({&object, &task, objectType});
  return true;
}

tree::Task* BehaviorController::TaskForObject(Entry& object) const {
  HOOK(&BehaviorController::TaskForObject, this, object);
  for (const ThirdPartyTask& mapped : thirdPartyTasks_)
    if (mapped.object == &object) return mapped.task;
  return nullptr;
}

void BehaviorController::StopThirdPartyTask(tree::Task& task) {
  const auto mapped = std::ranges::find(thirdPartyTasks_, &task, &ThirdPartyTask::task);
  if (mapped == thirdPartyTasks_.end()) return;
  const int kind = mapped->thirdPartyObjectType;
  // The entry goes before the signal is raised, so a listener already finds the object free to be
  // mapped again. The kind is copied first, because the erase ends the iterator.
  thirdPartyTasks_.erase(mapped);
  stopThirdParty[kind].Raise(task);
}

const bool kTreesExposed =
    script::Expose<&FlatTree::IsParentTask, &tree::Task::OnBehaviorRestart, &tree::Task::OnBehaviorComplete>();
LIVE_FIELDS(BehaviorController, onEnableBehavior, onTaskBreakpoint, behaviorTrees, pausedBehaviorTrees);
TYPES(BehaviorController, BehaviorController::ThirdPartyTask);

}  // namespace game
