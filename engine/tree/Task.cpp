#include "engine/tree/Task.h"

#include <limits>

#include "engine/scene/TypeTable.h"

namespace engine::tree {

void Task::OnReset() {
  if (!described) return;
  const std::unique_ptr<void, void* (*)(void*)> fresh(described->make(nullptr), described->make);
  char* const own = static_cast<char*>(dynamic_cast<void*>(this));
  EachField(*described, fresh.get(), [&](const Field& field, void* from) {
    void* const to = own + (static_cast<char*>(from) - static_cast<char*>(fresh.get()));
    if (VariableSlot* slot = AsSlot(field.type(), to))
      *slot = *AsSlot(field.type(), from);
    else
      CopyValue(field.type(), to, from);
  });
}

void Task::EachSlot(FunctionRef<void(VariableSlot&)> visit) {
  if (described) tree::EachSlot(*described, dynamic_cast<void*>(this), visit);
}

int ParentTask::MaxChildren() const {
  return kind == TaskKind::Decorator ? 1 : std::numeric_limits<int>::max();
}

void ParentTask::AddChild(TaskPointer child, int position) {
  children.insert(children.begin() + position, std::move(child));
}

void ParentTask::ReplaceAddChild(TaskPointer child, int position) {
  if (position < int(children.size()))
    children[position] = std::move(child);
  else
    children.push_back(std::move(child));
}

TYPES(TaskStatus, AbortType, TreeReference);

}  // namespace engine::tree
