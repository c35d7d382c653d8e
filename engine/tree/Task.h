// Tasks are the nodes of a behaviour tree. A task does not decide when it runs: a runner calls its hooks.
#pragma once

#include <vector>

#include "engine/core/Math.h"
#include "engine/tree/Variables.h"

namespace engine::tree {

class Behavior;

enum class TaskStatus { Inactive, Failure, Success, Running };
ENUM(TaskStatus, Inactive, Failure, Success, Running)

constexpr TaskStatus StatusOf(bool succeeded) {
  return succeeded ? TaskStatus::Success : TaskStatus::Failure;
}

// AbortType states which branches, while they run, have a composite's finished conditions asked again: the composite's
// own, its later siblings', or both.
enum class AbortType { None, Self, LowerPriority, Both };
ENUM(AbortType, None, Self, LowerPriority, Both)

enum class TaskKind { Action, Conditional, Composite, Decorator, Reference };

// TaskEvent lists the events of the engine that a task may hear.
enum class TaskEvent {
  CollisionEnter,
  CollisionExit,
  TriggerEnter,
  TriggerExit,
  CollisionEnter2D,
  CollisionExit2D,
  TriggerEnter2D,
  TriggerExit2D,
  ControllerColliderHit,
  LateUpdate,
  FixedUpdate,
  Count
};

// TaskInspection is for tools that watch a tree. Only the breakpoint has any effect.
struct TaskInspection {
  float PushTime = -1, PopTime = -1, InterruptTime = -1;
  TaskStatus ExecutionStatus{};
  bool IsReevaluating = false, IsBreakpoint = false, Collapsed = false;
  Vec2 Offset{};
  FIELDS(TaskInspection, PushTime, PopTime, InterruptTime, ExecutionStatus, IsReevaluating, IsBreakpoint, Collapsed,
         Offset)
};

class Task : public Hookable {
 public:
  explicit Task(TaskKind is) : kind(is) {}
  virtual ~Task() = default;

  virtual void OnAwake() {}  // whenever the tree is enabled anew
  virtual void OnStart() {}
  virtual TaskStatus OnUpdate() { return TaskStatus::Success; }  // a condition may also be asked between its starts
  virtual void OnEnd() {}                                        // also when the task is cut off
  virtual void OnPause(bool /*paused*/) {}
  virtual void OnBehaviorRestart() {}
  virtual void OnBehaviorComplete() {}
  virtual void OnFixedUpdate() {}
  virtual void OnLateUpdate() {}
  virtual bool Hears(TaskEvent) const { return false; }

  // OnReset gives every field the value that it has in a new task of the same class.
  void OnReset();

  bool IsParent() const { return kind == TaskKind::Composite || kind == TaskKind::Decorator; }
  std::string_view TypeName() const { return described ? described->name : "Task"; }
  std::string_view Title() const { return name.empty() ? TypeName() : name; }
  void EachSlot(FunctionRef<void(VariableSlot&)> visit);

  const TaskKind kind;
  const Type* described = nullptr;  // the task's class, if it was read from a file
  Behavior* Owner = nullptr;
  int ReferenceID = -1;  // the task's place in the runner's list

  std::string name;
  bool IsInstant = true;  // otherwise the task's end takes a tick
  bool Disabled = false;
  TaskInspection inspection;
  FIELDS(Task, name, IsInstant, Disabled, inspection)
};

using TaskPointer = std::shared_ptr<Task>;

// A ParentTask runs its children in turn, for as long as CanExecute holds. It is reset when it starts, not when it
// ends, because the branches that its end cuts off still report to it.
class ParentTask : public Task {
 public:
  using Task::Task;

  int MaxChildren() const;
  void AddChild(TaskPointer child, int position);
  void ReplaceAddChild(TaskPointer child, int position);

  virtual bool CanExecute() const = 0;
  virtual int CurrentChildIndex() const { return 0; }
  virtual bool CanRunParallelChildren() const { return false; }

  // The overloads with a position are for parents whose children run side by side.
  virtual void OnChildStarted() {}
  virtual void OnChildStarted(int /*position*/) {}
  virtual void OnChildExecuted(TaskStatus) {}
  virtual void OnChildExecuted(int /*position*/, TaskStatus) {}

  virtual TaskStatus Decorate(TaskStatus ofChild) { return ofChild; }
  virtual TaskStatus OverrideStatus(TaskStatus ofChildren) { return ofChildren; }
  virtual TaskStatus OverrideStatus() { return TaskStatus::Failure; }  // when the parent is interrupted

  // CanReevaluate tells whether the runner calls the parent at the start of every tick while the parent runs: a
  // decorator is updated then, and interrupted if it fails; a composite that agrees to OnReevaluationStarted is run.
  virtual bool CanReevaluate() const { return false; }
  virtual bool OnReevaluationStarted() { return false; }
  virtual void OnReevaluationEnded(TaskStatus) {}
  virtual void OnConditionalAbort(int /*position*/) {}

  std::vector<TaskPointer> children;
  FIELDS(ParentTask)
};

class Composite : public ParentTask {
 public:
  Composite() : ParentTask(TaskKind::Composite) {}

  AbortType abort{};
  FIELDS(Composite, abort)
};

// A TreeReference stands for the roots of other files. Its variables replace the files' variables of the same names.
class TreeReference : public Task {
 public:
  TreeReference() : Task(TaskKind::Reference) {}

  std::vector<std::string> trees;  // paths
  std::vector<NamedVariable> variables;
  FIELDS(TreeReference, trees, variables)
};

}  // namespace engine::tree
