// StaticDataURL finds the files of the design tables by the name of their row type.
#pragma once

#include <optional>
#include <string>

namespace game {

class StaticDataURL {
 public:
  static int FieldsLength();
  static int GetFieldIndex(const std::string& name);  // -1 for an unknown name
  static std::optional<std::string> GetFieldName(int index);
  static std::optional<std::string> GetValue(const std::string& name);  // the path; an unknown name is logged
};

}  // namespace game
