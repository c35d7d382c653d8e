// The grammar of table cells that hold lists: entries between commas, fields between dashes. Nothing is trimmed and
// empty pieces stay, so an empty cell is one empty entry, and a negative number cannot be a field.
#pragma once

#include <charconv>
#include <cmath>
#include <optional>
#include <string_view>
#include <vector>

namespace game::cells {

inline constexpr char kEventSplit = ',';
inline constexpr char kParamSplit = '-';

inline std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> pieces;
  for (size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + 1))
    pieces.push_back(text.substr(0, end));
  pieces.push_back(text);
  return pieces;
}

inline std::string_view Trimmed(std::string_view text) {
  constexpr std::string_view kBlanks = " \t\r\n\v\f";
  const size_t first = text.find_first_not_of(kBlanks);
  return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(kBlanks) - first + 1);
}

// A decimal number that fits T, with an optional sign and blanks around it, and nothing else.
template <class T>
std::optional<T> ToNumber(std::string_view text) {
  text = Trimmed(text);
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  T number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(number)) return std::nullopt;
  return number;
}

inline std::optional<int> ToInt(std::string_view text) {
  return ToNumber<int>(text);
}

inline std::optional<float> ToFloat(std::string_view text) {
  return ToNumber<float>(text);
}

// Reads the fields of one entry in turn. One that is missing or malformed gives 0 and spoils the entry.
class Entry {
 public:
  explicit Entry(std::string_view text, char separator = kParamSplit) : fields_(Split(text, separator)) {}

  std::string_view Head() const { return fields_.front(); }
  void Skip() { ++next_; }
  int Int() { return Next<int>(); }
  float Float() { return Next<float>(); }
  bool IsSound() const { return sound_; }

 private:
  template <class T>
  T Next() {
    const std::optional<T> number = next_ < fields_.size() ? ToNumber<T>(fields_[next_++]) : std::nullopt;
    sound_ = sound_ && number;
    return number.value_or(0);
  }

  std::vector<std::string_view> fields_;
  size_t next_ = 0;
  bool sound_ = true;
};

}  // namespace game::cells
