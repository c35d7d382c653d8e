// The nodes of a behaviour tree. A task decides nothing about when it runs: a runner calls these hooks.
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

// While which branches a composite's finished conditions are asked again: its own, its later siblings', or both.
enum class AbortType { None, Self, LowerPriority, Both };
ENUM(AbortType, None, Self, LowerPriority, Both)

enum class TaskKind { Action, Conditional, Composite, Decorator, Reference };

// What a task may want to hear of the engine.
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

// For whoever watches a tree. Only the breakpoint has any effect.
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

  virtual void OnAwake() {}  // whenever its tree is enabled anew
  virtual void OnStart() {}
  virtual TaskStatus OnUpdate() { return TaskStatus::Success; }  // a condition may also be asked between its starts
  virtual void OnEnd() {}                                        // also when it is cut off
  virtual void OnPause(bool /*paused*/) {}
  virtual void OnBehaviorRestart() {}
  virtual void OnBehaviorComplete() {}
  virtual void OnFixedUpdate() {}
  virtual void OnLateUpdate() {}
  virtual bool Hears(TaskEvent) const { return false; }

  // Gives every field what it has in a new task of its class.
  void OnReset();

  bool IsParent() const { return kind == TaskKind::Composite || kind == TaskKind::Decorator; }
  std::string_view TypeName() const { return described ? described->name : "Task"; }
  std::string_view Title() const { return name.empty() ? TypeName() : name; }
  void EachSlot(FunctionRef<void(VariableSlot&)> visit);

  const TaskKind kind;
  const Type* described = nullptr;  // its class, if it was read from a file
  Behavior* Owner = nullptr;
  int ReferenceID = -1;  // its place in the runner's list

  std::string name;
  bool IsInstant = true;  // else its end takes a tick
  bool Disabled = false;
  TaskInspection inspection;
  FIELDS(Task, name, IsInstant, Disabled, inspection)
};

using TaskPointer = std::shared_ptr<Task>;

// Runs its children in turn, for as long as CanExecute holds. A parent is reset when it starts, not when it ends,
// because the branches that its end cuts off still report to it.
class ParentTask : public Task {
 public:
  using Task::Task;

  int MaxChildren() const;
  void AddChild(TaskPointer child, int position);
  void ReplaceAddChild(TaskPointer child, int position);

  virtual bool CanExecute() const = 0;
  virtual int CurrentChildIndex() const { return 0; }
  virtual bool CanRunParallelChildren() const { return false; }

  // The forms with a position are for parents whose children run side by side.
  virtual void OnChildStarted() {}
  virtual void OnChildStarted(int /*position*/) {}
  virtual void OnChildExecuted(TaskStatus) {}
  virtual void OnChildExecuted(int /*position*/, TaskStatus) {}

  virtual TaskStatus Decorate(TaskStatus ofChild) { return ofChild; }
  virtual TaskStatus OverrideStatus(TaskStatus ofChildren) { return ofChildren; }
  virtual TaskStatus OverrideStatus() { return TaskStatus::Failure; }  // when it is interrupted

  // Whether it wants a word at the start of every tick while it runs: a decorator is updated then, and interrupted if
  // it fails; a composite that agrees to OnReevaluationStarted is run.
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

// Stands for the roots of other files. Its variables take the place of theirs of the same names.
class TreeReference : public Task {
 public:
  TreeReference() : Task(TaskKind::Reference) {}

  std::vector<std::string> trees;  // paths
  std::vector<NamedVariable> variables;
  FIELDS(TreeReference, trees, variables)
};

}  // namespace engine::tree
