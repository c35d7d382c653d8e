#include "engine/tree/Composites.h"

#include "engine/scene/TypeTable.h"

namespace engine::tree {

void OneByOne::OnChildExecuted(TaskStatus status) {
  ++next_;
  settled_ = status == settledBy_;
}

TaskStatus OneByOne::OverrideStatus(TaskStatus) {
  if (CanExecute()) return TaskStatus::Running;
  return settled_ ? settledBy_ : StatusOf(settledBy_ == TaskStatus::Failure);
}

void OneByOne::OnConditionalAbort(int position) {
  next_ = position;
  settled_ = false;
}

void SideBySide::OnChildStarted(int) {
  ++started_;
  ++running_;
}

void SideBySide::OnChildExecuted(int, TaskStatus status) {
  --running_;
  const bool settles = status == TaskStatus::Failure || (status == TaskStatus::Success && settledBySuccess_);
  if (settles && result_ == TaskStatus::Inactive) result_ = status;
}

TaskStatus SideBySide::OverrideStatus(TaskStatus) {
  if (result_ != TaskStatus::Inactive) return result_;
  return running_ > 0 ? TaskStatus::Running : TaskStatus::Success;
}

void SideBySide::OnConditionalAbort(int) {
  started_ = running_ = 0;
  result_ = TaskStatus::Inactive;
}

TYPES(Sequence, Selector, Parallel, Race);

}  // namespace engine::tree
