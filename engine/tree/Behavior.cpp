#include "engine/tree/Behavior.h"

#include "engine/scene/TypeTable.h"

namespace engine::tree {
namespace {

void VisitFrom(Task* task, FunctionRef<void(Task&)> visit) {
  if (!task) return;
  visit(*task);
  if (!task->IsParent()) return;
  for (const TaskPointer& child : static_cast<ParentTask*>(task)->children) VisitFrom(child.get(), visit);
}

}  // namespace

void Behavior::CheckForSerialization() {
  if (std::exchange(hasSerialized, true)) return;
  source.RootTask = nullptr;
  if (externalBehavior) Guarded("reading a behaviour tree", [this] { source.Read(*externalBehavior); });
}

void Behavior::SetVariable(const std::string& name, std::shared_ptr<SharedVariable> variable) {
  variable->Name = name;
  const std::shared_ptr<SharedVariable> former = std::exchange(source.variables[name], variable);
  if (!former) return;
  EachTask([&](Task& task) {
    task.EachSlot([&](VariableSlot& slot) {
      if (slot.variable == former) slot.Bind(variable);
    });
  });
}

void Behavior::SaveResetValues() {
  for (const auto& [name, variable] : source.variables) {
    const Type& type = variable->ValueType();
    std::shared_ptr<void>& saved = resetValues_[name];
    if (saved) {
      CopyValue(type, variable->ValueAddress(), saved.get());
    } else {
      saved = {type.make(nullptr), type.make};
      CopyValue(type, saved.get(), variable->ValueAddress());
    }
  }
}

void Behavior::EachTask(FunctionRef<void(Task&)> visit) const {
  VisitFrom(source.RootTask.get(), visit);
}

TYPES(EventReceived);

}  // namespace engine::tree
