// Decorators are parents of one child. Those that repeat the child start it at most once in a tick.
#pragma once

#include "engine/tree/Task.h"

namespace engine::tree {

class Decorator : public ParentTask {
 public:
  Decorator() : ParentTask(TaskKind::Decorator) {}

  void OnStart() override;
  bool CanExecute() const override { return runs_ == 0; }
  void OnChildExecuted(TaskStatus status) override;

 protected:
  int runs_ = 0;
  TaskStatus latest_{};
};

struct Inverter : Decorator {
  TaskStatus Decorate(TaskStatus ofChild) override { return StatusOf(ofChild == TaskStatus::Failure); }
  FIELDS(Inverter)
};

struct AlwaysSucceed : Decorator {
  TaskStatus Decorate(TaskStatus) override { return TaskStatus::Success; }
  FIELDS(AlwaysSucceed)
};

// A Repeater ends as the last run of its child did.
struct Repeater : Decorator {
  bool CanExecute() const override;

  Var<SharedInt> count;  // 0: for ever
  bool endOnFailure = false;
  FIELDS(Repeater, count, endOnFailure)
};

// UntilFailure and UntilSuccess succeed when the child has answered so.
struct UntilFailure : AlwaysSucceed {
  bool CanExecute() const override { return latest_ != TaskStatus::Failure; }
  FIELDS(UntilFailure)
};

struct UntilSuccess : AlwaysSucceed {
  bool CanExecute() const override { return latest_ != TaskStatus::Success; }
  FIELDS(UntilSuccess)
};

}  // namespace engine::tree
