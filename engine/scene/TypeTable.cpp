/*
 * Collects registration functions in a sorted list through List, then lets AddListed run them to
 * fill the current table, where types and component classes are found by name.
 */
#include "engine/scene/TypeTable.h"

#include <algorithm>

namespace engine {
namespace {

struct TypesLine {
  std::string_view file;
  int line = 0;
  void (*add)(TypeTable&) = nullptr;
};

std::vector<TypesLine>& TypesLines() {
  // A static inside the function is made at first use, so List works even while other files'
  // globals are still starting up.
  static std::vector<TypesLine> lines;
  return lines;
}

}  // namespace

// The lines are sorted, because the order in which source files start up is the linker's choice.
bool TypeTable::List(const char* file, int line, void (*add)(TypeTable&)) {
  const auto before = [](const TypesLine& a, const TypesLine& b) {
    return std::tie(a.file, a.line) < std::tie(b.file, b.line);
  };
  std::vector<TypesLine>& lines = TypesLines();
  const TypesLine entry{file, line, add};
  lines.insert(std::upper_bound(lines.begin(), lines.end(), entry, before), entry);
  return true;
}

void TypeTable::AddListed() {
  for (const TypesLine& line : TypesLines()) line.add(Current());
}

const Type* TypeTable::Find(std::string_view name) const {
  return rows_.Get(name).type;
}

const ComponentClass* TypeTable::FindComponent(std::string_view name) const {
  return rows_.Get(name).component;
}

void TypeTable::AddRow(std::string_view name, Row row) {
  if (name.empty()) throw std::logic_error("an enumeration needs its ENUM line to be registered");
  // Registering the same type again under its name does no harm; a different type under that name
  // throws.
  if (!rows_.Add(name, row) && Find(name) != row.type)
    throw std::logic_error("two types are registered as " + std::string(name));
}

}  // namespace engine
