/*
 * Turns a pattern and its arguments into text, working on decimal digits rather than binary
 * numbers. FormatList scans the pattern from left to right and hands the text between braces to
 * FillPlace, which picks the argument, has Written spell it and pads the result. A number with a
 * pattern becomes a plain decimal string first; LetterStyle or PictureStyle reads the pattern into
 * a NumberStyle, and Styled rounds and decorates the digits by it. FormatClock uses none of these
 * steps.
 */
#include "engine/core/Format.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Strings.h"

namespace engine {
namespace {

// Bounds field widths and the digit count of a hexadecimal pattern, so that a pattern cannot ask
// for an arbitrarily long text.
constexpr int kWidest = 200;

// The prefix and suffix are views into the pattern or a literal, so a style must not outlive its
// pattern.
struct NumberStyle {
  int leastWholeDigits = 1;
  int leastDecimals = 0;
  int mostDecimals = 0;
  bool grouped = false;
  bool percent = false;
  std::string_view prefix{};
  std::string_view suffix{};
};

// LetterStyle reads patterns of a letter and digits: "D2", "F1", "N2", "P0".
std::optional<NumberStyle> LetterStyle(std::string_view pattern) {
  // A lone letter gets two decimals, so "N" equals "N2", while a lone "D" asks for one digit. If
  // something other than a number follows the letter, the pattern is left to PictureStyle.
  const std::optional<int> digits = ParseInt(pattern.substr(1));
  if (pattern.size() > 1 && !digits) return std::nullopt;
  const int count = std::clamp(digits.value_or(2), 0, 30);
  switch (std::toupper(pattern.front())) {
    case 'D':
      return NumberStyle{.leastWholeDigits = digits ? std::max(count, 1) : 1};
    case 'F':
      return NumberStyle{.leastDecimals = count, .mostDecimals = count};
    case 'N':
      return NumberStyle{.leastDecimals = count, .mostDecimals = count, .grouped = true};
    case 'P':
      return NumberStyle{.leastDecimals = count, .mostDecimals = count, .percent = true, .suffix = "%"};
    default:
      return std::nullopt;
  }
}

// PictureStyle reads patterns that show the number's form: "00", "0.00", "#,##0.#", "0%".
NumberStyle PictureStyle(std::string_view pattern) {
  const size_t first = pattern.find_first_of("0#.");
  // Without a placeholder the default style applies: the number is rounded to a whole one and the
  // pattern's own text is dropped.
  if (first == pattern.npos) return {};
  const size_t end = pattern.find_last_of("0#.") + 1;
  const std::string_view picture = pattern.substr(first, end - first);
  const std::string_view whole = picture.substr(0, picture.find('.'));
  const std::string_view decimals = picture.substr(std::min(whole.size() + 1, picture.size()));
  // For "#,##0.#" this gives one whole digit at least, grouping, and between none and one decimal.
  return {.leastWholeDigits = int(std::count(whole.begin(), whole.end(), '0')),
          .leastDecimals = int(std::count(decimals.begin(), decimals.end(), '0')),
          .mostDecimals = int(decimals.size()),
          .grouped = whole.find(',') != whole.npos,
          .percent = pattern.find('%') != pattern.npos,
          .prefix = pattern.substr(0, first),
          .suffix = pattern.substr(end)};
}

// PlainDecimal writes the number as a person would, so that 0.1f reads 0.1 and 2.675 rounds up to 2.68, although its
// binary value is slightly smaller.
std::string PlainDecimal(double number, int significantDigits) {
  char text[400];
  // Writing and rereading with few digits drops the binary tail: 0.1f widened to double is
  // slightly more than 0.1, is spelled "0.1" and comes back as the double nearest to 0.1.
  std::from_chars(text, std::to_chars(text, std::end(text), number, std::chars_format::general, significantDigits).ptr,
                  number);
  // Fixed notation has no exponent, which Styled relies on. Negative zero equals 0 and is replaced
  // by it, so "-0" does not appear.
  return {text, std::to_chars(text, std::end(text), number == 0 ? 0 : number, std::chars_format::fixed).ptr};
}

// RoundDigits cuts a run of digits to a length, rounding the last one up if need be. The run may grow at the front.
void RoundDigits(std::string& digits, size_t length) {
  const bool up = digits.size() > length && digits[length] >= '5';
  digits.resize(length, '0');
  if (!up) return;
  size_t at = length;
  while (at > 0 && digits[at - 1] == '9') digits[--at] = '0';
  // The carry ran past the front: "995" cut to two digits becomes "00" and then "100".
  if (at == 0)
    digits.insert(0, 1, '1');
  else
    ++digits[at - 1];
}

std::string Styled(std::string_view decimal, const NumberStyle& style) {
  const bool negative = decimal.starts_with('-');
  if (negative) decimal.remove_prefix(1);
  // A percentage moves the point two places instead of multiplying: 0.5 has the digits "05" and
  // now wants three whole ones, so RoundDigits pads to "050", which ends as 50.
  const size_t wholeDigits = std::min(decimal.find('.'), decimal.size()) + (style.percent ? 2 : 0);
  std::string digits = ReplaceAll(decimal, ".", "");
  RoundDigits(digits, wholeDigits + style.mostDecimals);

  // The split counts from the end because rounding may add a digit in front: 9.995 with two
  // decimals goes from "9995" to "1000", hence "10" and "00".
  std::string whole = digits.substr(0, digits.size() - style.mostDecimals);
  std::string decimals = digits.substr(whole.size());
  whole.erase(0, whole.find_first_not_of('0'));
  if (int(whole.size()) < style.leastWholeDigits) whole.insert(0, style.leastWholeDigits - whole.size(), '0');
  // Commas go in from right to left, so that an inserted one does not shift the places still to
  // come. Padding zeros are already there and are grouped too.
  for (int at = int(whole.size()) - 3; style.grouped && at > 0; at -= 3) whole.insert(size_t(at), 1, ',');
  while (int(decimals.size()) > style.leastDecimals && decimals.back() == '0') decimals.pop_back();

  // The sign is judged after rounding: -0.4 without decimals reads "0", not "-0".
  const bool showsSign = negative && digits.find_first_not_of('0') != digits.npos;
  return fmt::format("{}{}{}{}{}{}", showsSign ? "-" : "", style.prefix, whole, decimals.empty() ? "" : ".", decimals,
                     style.suffix);
}

std::string Written(const FormatArgument& argument, std::string_view pattern) {
  if (const auto* text = std::get_if<std::string>(&argument.value)) return *text;
  std::string decimal;
  if (const auto* whole = std::get_if<int64_t>(&argument.value)) {
    const int width = pattern.empty() ? 0 : std::clamp(ParseInt(pattern.substr(1)).value_or(0), 0, kWidest);
    if (pattern.starts_with('X')) return fmt::format("{:0{}X}", *whole, width);
    if (pattern.starts_with('x')) return fmt::format("{:0{}x}", *whole, width);
    // Whole numbers skip the conversion to double, which would lose digits of large ones.
    decimal = std::to_string(*whole);
  } else {
    const auto* single = std::get_if<float>(&argument.value);
    const double number = single ? *single : std::get<double>(argument.value);
    if (!std::isfinite(number)) return "--";
    decimal = PlainDecimal(number, single ? 7 : 15);
  }
  return pattern.empty() ? decimal : Styled(decimal, LetterStyle(pattern).value_or(PictureStyle(pattern)));
}

// FillPlace fills one place of a pattern. `place` is the text between its braces: index[,width][:pattern].
std::optional<std::string> FillPlace(std::string_view place, std::span<const FormatArgument> arguments) {
  // Only the part before the first colon is searched for a comma, so the one in "{0:#,##0}" is not
  // taken for a width.
  const std::string_view head = place.substr(0, place.find(':'));
  const std::string_view pattern = place.substr(std::min(head.size() + 1, place.size()));
  const size_t comma = head.find(',');
  const std::optional<int> index = ParseInt(head.substr(0, comma));
  if (!index || *index < 0 || size_t(*index) >= arguments.size()) return std::nullopt;

  std::string text = Written(arguments[size_t(*index)], pattern);
  const int width =
      comma == head.npos ? 0 : std::clamp(ParseInt(head.substr(comma + 1)).value_or(0), -kWidest, kWidest);
  const int padding = std::abs(width) - CountCharacters(text);
  // A positive width pads in front and a negative one behind. Longer text is not cut.
  if (padding > 0) text.insert(width > 0 ? 0 : text.size(), size_t(padding), ' ');
  return text;
}

}  // namespace

std::string FormatList(std::string_view pattern, std::span<const FormatArgument> arguments) {
  std::string result;
  for (std::string_view rest = pattern; !rest.empty();) {
    // An opening brace that is never closed is copied as a plain character. Doubled braces are
    // tested before places, so "{{0}}" yields "{0}".
    const size_t close = rest.starts_with('{') ? rest.find('}') : rest.npos;
    size_t used = 2;
    if (rest.starts_with("*n")) {
      result += '\n';
    } else if (rest.starts_with("{{") || rest.starts_with("}}")) {
      result += rest.front();
    } else if (close == rest.npos) {
      result += rest.front();
      used = 1;
    } else {
      used = close + 1;
      const std::optional<std::string> filled = FillPlace(rest.substr(1, close - 1), arguments);
      if (!filled) Log::Warning("no argument for {} in \"{}\"", rest.substr(0, used), pattern);
      result += filled ? *filled : rest.substr(0, used);
    }
    rest.remove_prefix(used);
  }
  return result;
}

std::string FormatClock(double seconds, ClockStyle style) {
  if (!std::isfinite(seconds)) return "--";
  // The clamp keeps the conversion to int64_t within range. Fractions are cut, not rounded, so
  // 59.9 reads 0:59.
  const int64_t whole = int64_t(std::clamp(seconds, 0.0, 1e15));
  const int64_t hours = whole / 3600;
  const int64_t minute = whole / 60 % 60;
  const int64_t second = whole % 60;
  switch (style) {
    case ClockStyle::MinutesSeconds:
      return fmt::format("{:02}:{:02}", whole / 60, second);
    case ClockStyle::HoursMinutes:
      return fmt::format("{:02}:{:02}", hours, minute);
    case ClockStyle::HoursMinutesSeconds:
      return fmt::format("{:02}:{:02}:{:02}", hours, minute, second);
    case ClockStyle::Short:
      break;
  }
  return hours > 0 ? fmt::format("{}:{:02}:{:02}", hours, minute, second) : fmt::format("{}:{:02}", minute, second);
}

}  // namespace engine
