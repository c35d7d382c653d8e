#include "engine/scene/TypeTable.h"

namespace engine {

const Type* TypeTable::Find(std::string_view name) const {
  return rows_.Get(name).type;
}

const ComponentClass* TypeTable::FindComponent(std::string_view name) const {
  return rows_.Get(name).component;
}

void TypeTable::AddRow(std::string_view name, Row row) {
  if (name.empty()) throw std::logic_error("an enumeration needs its ENUM line to be registered");
  if (!rows_.Add(name, row) && Find(name) != row.type)
    throw std::logic_error("two types are registered as " + std::string(name));
}

}  // namespace engine
