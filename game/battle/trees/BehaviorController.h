// BehaviorController runs behaviour trees, one tick for each OnUpdate and always in the same order, so that every
// client decides alike. A tree is flattened into a list. Its running tasks lie on stacks, one for the root and one for
// each branch that runs beside it. A parent learns of a child's end when the child is popped.
#pragma once

#include "engine/tree/Behavior.h"
#include "game/Common.h"

namespace game {

using tree::TaskStatus;

// FlatTree holds a tree's tasks in pre-order, and for each the indexes of its relatives, or -1.
struct FlatTree : Hookable {
  tree::ParentTask& Parent(int index) const { return static_cast<tree::ParentTask&>(*taskList[index]); }
  tree::AbortType AbortOf(int composite) const { return static_cast<tree::Composite&>(*taskList[composite]).abort; }

  int FindLCA(int first, int second) const;
  bool IsChild(int task, int of) const;  // also true if both are the same task
  bool IsParentTask(int parent, int child) const { return parent != child && IsChild(child, parent); }

  std::vector<tree::TaskPointer> taskList;
  std::vector<int> parentIndex, relativeChildIndex, parentCompositeIndex;
  std::vector<std::vector<int>> childrenIndex, childConditionalIndex;
  FIELDS(FlatTree, taskList, parentIndex, relativeChildIndex, parentCompositeIndex, childrenIndex,
         childConditionalIndex)
};

class BehaviorController : public Entry {
 public:
  // ExecutionsPerTickType says what stops a parent whose children all end at once: the same child twice in a row, or a
  // count of tasks.
  enum class ExecutionsPerTickType { NoDuplicates, Count };

  // ConditionalReevaluate is a finished condition that is asked again.
  struct ConditionalReevaluate {
    int compositeIndex = -1;  // the composite whose branch it watches; -1 while it rests
    int index = 0;
    int stackIndex = -1;
    TaskStatus taskStatus{};
    FIELDS(ConditionalReevaluate, compositeIndex, index, stackIndex, taskStatus)
  };

  struct TaskStack {
    std::vector<int> tasks{};
    int interruptionIndex = -1;
    TaskStatus nonInstantTaskStatus{};  // the result of a task that has ended and waits to be popped
    FIELDS(TaskStack, tasks, interruptionIndex, nonInstantTaskStatus)
  };

  // Run is one enabled or paused tree.
  struct Run : FlatTree {
    bool IsEnabled() const { return registered && behavior && behavior->ExecutionStatus == TaskStatus::Running; }
    int Top(int stack) const;  // -1 if the stack is empty or does not exist

    Ref<tree::Behavior> behavior;
    bool registered = false;
    std::vector<TaskStack> activeStack;
    std::vector<TaskStack> spareStacks;  // ended stacks, kept to use their memory again
    std::vector<ConditionalReevaluate> conditionalReevaluate;
    std::vector<int> parentReevaluate;
    int executionCount = 0;
    FIELDS(Run, behavior, activeStack, conditionalReevaluate, parentReevaluate, executionCount)
  };

  // ThirdPartyTask is something outside the tree that a task has started. It is stopped when the task ends.
  static constexpr int kThirdPartyKinds = 5;
  struct ThirdPartyTask {
    Ref<Entry> object{};
    tree::Task* task = nullptr;
    int thirdPartyObjectType = 0;
    FIELDS(ThirdPartyTask, object, task, thirdPartyObjectType)
  };

  ~BehaviorController() override;

  void EnableBehavior(tree::Behavior& behavior);
  void DisableBehavior(tree::Behavior& behavior, bool paused = false);
  void DestroyBehavior(tree::Behavior& behavior);
  void RestartBehavior(tree::Behavior& behavior);
  bool IsBehaviorEnabled(tree::Behavior& behavior) const;

  void OnUpdate();
  void OnFixedUpdate();
  void OnLateUpdate();

  // Interrupt cuts every stack that runs the task back to it, in the next tick.
  void Interrupt(tree::Behavior& behavior, tree::Task& task, tree::Task* interruptionTask = nullptr);

  // GetActiveTasks returns the actions that are running, GetTaskList all tasks. Both are empty for a tree that is not
  // enabled.
  std::vector<tree::TaskPointer> GetActiveTasks(tree::Behavior& behavior) const;
  std::vector<tree::TaskPointer> GetTaskList(tree::Behavior& behavior) const;

  bool MapObjectToTask(Entry& object, tree::Task& task, int objectType);
  tree::Task* TaskForObject(Entry& object) const;

  ExecutionsPerTickType executionsPerTick{};
  int maxTaskExecutionsPerTick = 100;
  Ref<tree::Behavior> breakpointTree;  // while set, no task gets further than its start
  bool dirty = false;
  FIELDS(BehaviorController, executionsPerTick, maxTaskExecutionsPerTick, breakpointTree, dirty)

  Signal<> onEnableBehavior, onTaskBreakpoint;
  std::array<Signal<tree::Task&>, kThirdPartyKinds> stopThirdParty;

 protected:
  virtual float Now() const { return 0; }  // for the log and the inspection
  void DisableAll();

 private:
  using RunPointer = std::shared_ptr<Run>;

  RunPointer RunOf(const tree::Behavior& behavior) const;
  void Resume(const RunPointer& run);
  void Restart(Run& run);
  TaskStatus EmptyStacks(Run& run);
  void TellTops(tree::TaskEvent event, void (tree::Task::*hook)());

  void Tick(Run& run);
  TaskStatus RunTask(Run& run, int task, int stack, TaskStatus previous);
  TaskStatus RunParentTask(Run& run, int parent, int stack, TaskStatus status);
  bool MustPause(Run& run, bool sameChild);
  void SkipTask(Run& run, int task, int stack);
  void PushTask(Run& run, int task, int stack);
  void PopTask(Run& run, int task, int stack, TaskStatus& status, bool popChildren, bool notifyOnEmptyStack = true);
  void PopChildStacks(Run& run, int task, int stack, bool notifyOnEmptyStack);
  void EndStack(Run& run, int stack, TaskStatus& status, bool notifyOnEmptyStack);
  void StopThirdPartyTask(tree::Task& task);

  // These functions change the tree's mind; they are in BehaviorAborts.cpp.
  void ReevaluateParentTasks(Run& run);
  void ReevaluateConditionalTasks(Run& run);
  void Abort(Run& run, int record, TaskStatus answer);
  TaskStatus CarryOutInterruption(Run& run, int stack);
  static void RecordConditional(Run& run, int task, int stack, TaskStatus status);
  static void HandOnRecords(Run& run, int composite, bool stackIsEmpty);
  static void RemoveChildConditionalReevaluate(Run& run, int compositeIndex);

  void Trace(const Run& run, std::string_view verb, int task, int stack, std::string_view more = {}) const;

  std::vector<RunPointer> behaviorTrees, pausedBehaviorTrees;  // `behaviorTrees` is in the order of the ticks
  std::vector<ThirdPartyTask> thirdPartyTasks_;
};
ENUM(BehaviorController::ExecutionsPerTickType, NoDuplicates, Count)

// Flatten turns a tree into a list, with the tasks of the files that it refers to. It returns nothing, and logs an
// error, for a tree that cannot run.
std::optional<FlatTree> Flatten(tree::Behavior& behavior);

}  // namespace game
