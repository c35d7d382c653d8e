/*
 * Finds the variable slots inside a value by walking its runtime type description, and puts
 * variables into them. EachSlot asks AsSlot about every value it reaches, then goes on into own
 * variables, record fields or elements.
 */
#include "engine/tree/Variables.h"

#include "engine/scene/TypeTable.h"

namespace engine::tree {

bool VariableSlot::Bind(const std::shared_ptr<SharedVariable>& other) {
  // An empty slot takes any kind. With a filled one, `other` must not be null, since its type is
  // read.
  if (variable && *variable->ValueType().info != *other->ValueType().info) return false;
  variable = other;
  return true;
}

VariableSlot* AsSlot(const Type& type, void* value) {
  if (*type.info == typeid(VariableSlot)) return static_cast<VariableSlot*>(value);
  // Climbing the bases also finds types derived from VariableSlot; toBase keeps the address in
  // step with the type.
  return type.base ? AsSlot(type.base(), type.toBase(value)) : nullptr;
}

void EachSlot(const Type& type, void* value, FunctionRef<void(VariableSlot&)> visit) {
  if (VariableSlot* slot = AsSlot(type, value)) {
    visit(*slot);
    // Only the slots in a task's own variable are visited: the tree's variables may hold one another.
    if (slot->variable && slot->variable->Name.empty())
      EachSlot(slot->variable->ValueType(), slot->variable->ValueAddress(), visit);
  } else if (type.kind == Kind::Record) {
    EachField(type, value, [&](const Field& field, void* place) { EachSlot(field.type(), place, visit); });
  } else if (type.kind == Kind::List || type.kind == Kind::Optional) {
    for (size_t i = 0; i < type.count(value); ++i) EachSlot(type.element(), type.at(value, i), visit);
  }
}

TYPES(SharedBool, SharedInt, SharedFloat, SharedNamedVariable, SharedGenericVariable);

}  // namespace engine::tree
