#include "engine/tree/Decorators.h"

#include "engine/scene/TypeTable.h"

namespace engine::tree {

void Decorator::OnStart() {
  runs_ = 0;
  latest_ = TaskStatus::Inactive;
}

void Decorator::OnChildExecuted(TaskStatus status) {
  ++runs_;
  latest_ = status;
}

bool Repeater::CanExecute() const {
  return (*count == 0 || runs_ < *count) && !(endOnFailure && latest_ == TaskStatus::Failure);
}

TYPES(Inverter, AlwaysSucceed, Repeater, UntilFailure, UntilSuccess);

}  // namespace engine::tree
