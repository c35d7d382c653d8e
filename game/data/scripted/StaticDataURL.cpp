/*
 * Answers lookups between row type names, positions and file paths from one constant array, which
 * the preprocessor builds out of TableList.def. An index is a position in that list, so it changes
 * when the list is reordered. GetValue finds its entry through GetFieldIndex.
 */
#include "game/data/scripted/StaticDataURL.h"

#include "game/Common.h"

namespace game {
namespace {

struct RegistryEntry {
  std::string_view name{};
  std::string_view path{};
};

// Both macros have to exist before the include, and both drop all but name and path. #Row turns
// the type's name into the text that GetFieldIndex compares.
constexpr RegistryEntry kEntries[] = {
#define TABLE(Row, path, key) {#Row, path},
#define NAME_ONLY(Row, path) {#Row, path},
#include "game/data/tables/rows/TableList.def"
#undef NAME_ONLY
#undef TABLE
};

}  // namespace

int StaticDataURL::FieldsLength() {
  HOOK(&StaticDataURL::FieldsLength);
  return int(std::size(kEntries));
}

int StaticDataURL::GetFieldIndex(const std::string& name) {
  HOOK(&StaticDataURL::GetFieldIndex, name);
  for (int index = 0; index < FieldsLength(); ++index)
    if (kEntries[index].name == name) return index;
  return -1;
}

std::optional<std::string> StaticDataURL::GetFieldName(int index) {
  HOOK(&StaticDataURL::GetFieldName, index);
  if (index < 0 || index >= FieldsLength()) return std::nullopt;
  return std::string(kEntries[index].name);
}

std::optional<std::string> StaticDataURL::GetValue(const std::string& name) {
  HOOK(&StaticDataURL::GetValue, name);
  const int index = GetFieldIndex(name);
  if (index >= 0) return std::string(kEntries[index].path);
  Log::Error("{}", name);
  return std::nullopt;
}

}  // namespace game
