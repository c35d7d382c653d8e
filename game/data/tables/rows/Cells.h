// The grammar of table cells that hold lists: entries between commas, fields between dashes. Nothing is trimmed and
// empty pieces stay, so an empty cell is one empty entry, and a negative number cannot be a field.
#pragma once

#include "engine/core/Strings.h"

namespace game::cells {

inline constexpr char kEventSplit = ',';
inline constexpr char kParamSplit = '-';

// Entry reads the fields of one entry in turn. A field that is missing or malformed is read as 0, and IsSound is false
// from then on.
class Entry {
 public:
  explicit Entry(std::string_view text, char separator = kParamSplit) : fields_(engine::Split(text, separator)) {}

  std::string_view Head() const { return fields_.front(); }
  void Skip() { ++next_; }
  int Int() { return Next(engine::ParseInt); }
  float Float() { return Next(engine::ParseFloat); }
  bool IsSound() const { return sound_; }

 private:
  template <class T>
  T Next(std::optional<T> (*parse)(std::string_view)) {
    const std::optional<T> number = next_ < fields_.size() ? parse(fields_[next_++]) : std::nullopt;
    sound_ = sound_ && number;
    return number.value_or(0);
  }

  std::vector<std::string_view> fields_;
  size_t next_ = 0;
  bool sound_ = true;
};

}  // namespace game::cells
