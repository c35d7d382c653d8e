// Format fills the patterns that texts for players are written in, and FormatClock writes times.
//
//   "{0}"   "{0,5}" "{0,-5}" (width)   "{{" "}}"   "{0:D2}" "{0:N2}" "{0:F1}" "{0:P0}" "{0:X}"   "{0:0.00}" "{0:0.#}"
//
// Number patterns round halves away from zero. A float without a pattern is written as short as seven digits allow.
// "*n" in the text is a line break.
#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "engine/core/Type.h"

namespace engine {

struct FormatArgument {
  FormatArgument(std::string_view text) : value(std::string(text)) {}
  FormatArgument(const char* text) : value(std::string(text)) {}
  FormatArgument(std::string text) : value(std::move(text)) {}
  FormatArgument(float number) : value(number) {}
  FormatArgument(double number) : value(number) {}
  FormatArgument(bool flag) : value(std::string(flag ? "True" : "False")) {}

  template <std::integral T>
  FormatArgument(T number) : value(int64_t(number)) {}

  template <class E>
  requires std::is_enum_v<E> FormatArgument(E member) : value(EnumName(member)) {}

  std::variant<std::string, int64_t, float, double> value;
};

// A place without an argument is logged and stays as it is written.
std::string FormatList(std::string_view pattern, std::span<const FormatArgument> arguments);

template <class... A>
std::string Format(std::string_view pattern, const A&... arguments) {
  return FormatList(pattern, std::array<FormatArgument, sizeof...(A)>{FormatArgument(arguments)...});
}

enum class ClockStyle {
  Short,                // 0:42, and 1:02:03 from an hour on
  MinutesSeconds,       // 62:03
  HoursMinutes,         // 01:02
  HoursMinutesSeconds,  // 01:02:03
};

// FormatClock writes whole seconds and never cuts off the first number. Negative times read as 0, infinite and
// undefined ones as "--".
std::string FormatClock(double seconds, ClockStyle style = ClockStyle::Short);

}  // namespace engine
