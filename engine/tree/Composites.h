// Composites are parents of several children. Each runs until a child gives the answer that settles the composite's
// own.
#pragma once

#include "engine/tree/Task.h"

namespace engine::tree {

class OneByOne : public Composite {
 public:
  explicit OneByOne(TaskStatus settledBy) : settledBy_(settledBy) {}

  void OnStart() override { OnConditionalAbort(0); }
  bool CanExecute() const override { return !settled_ && next_ < int(children.size()); }
  int CurrentChildIndex() const override { return next_; }
  void OnChildExecuted(TaskStatus status) override;
  TaskStatus OverrideStatus(TaskStatus ofChildren) override;
  void OnConditionalAbort(int position) override;

 private:
  const TaskStatus settledBy_;
  int next_ = 0;
  bool settled_ = false;
};

// A Sequence fails with the first child that fails.
struct Sequence : OneByOne {
  Sequence() : OneByOne(TaskStatus::Failure) {}
  FIELDS(Sequence)
};

// A Selector succeeds with the first child that succeeds.
struct Selector : OneByOne {
  Selector() : OneByOne(TaskStatus::Success) {}
  FIELDS(Selector)
};

// In a SideBySide, the child that settles the answer cuts the others off.
class SideBySide : public Composite {
 public:
  explicit SideBySide(bool settledBySuccess) : settledBySuccess_(settledBySuccess) {}

  void OnStart() override { OnConditionalAbort(0); }
  bool CanRunParallelChildren() const override { return true; }
  bool CanExecute() const override { return result_ == TaskStatus::Inactive && started_ < int(children.size()); }
  int CurrentChildIndex() const override { return started_; }
  void OnChildStarted(int position) override;
  void OnChildExecuted(int position, TaskStatus status) override;
  TaskStatus OverrideStatus(TaskStatus ofChildren) override;
  void OnConditionalAbort(int position) override;

 private:
  const bool settledBySuccess_;
  int started_ = 0, running_ = 0;
  TaskStatus result_{};
};

// A Parallel fails as soon as one child does, and succeeds when all have.
struct Parallel : SideBySide {
  Parallel() : SideBySide(false) {}
  FIELDS(Parallel)
};

// A Race ends as the first of its children ends.
struct Race : SideBySide {
  Race() : SideBySide(true) {}
  FIELDS(Race)
};

}  // namespace engine::tree
