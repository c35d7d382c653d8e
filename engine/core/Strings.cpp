/*
 * Cuts, parses and measures text. The counting functions and FirstCharacters walk UTF-8 through
 * PopCharacter, which takes at least one byte per call, so their loops end on broken input too.
 * AppendCharacter goes the other way and shares EncodedLength with it.
 */
#include "engine/core/Strings.h"

#include <bit>
#include <charconv>
#include <cmath>

namespace engine {
namespace {

constexpr char32_t kBroken = 0xFFFD;

template <class T>
std::optional<T> ParseNumber(std::string_view text) {
  text = Trim(text);
  // from_chars accepts no plus sign, so one is dropped. "+-5" keeps its plus and fails.
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  T value{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  const bool isWhole = error == std::errc() && end == text.data() + text.size();
  // from_chars also reads "inf" and "nan", which are refused here.
  return isWhole && std::isfinite(double(value)) ? std::optional(value) : std::nullopt;
}

int EncodedLength(char32_t character) {
  return character < 0x80 ? 1 : character < 0x800 ? 2 : character < 0x10000 ? 3 : 4;
}

}  // namespace

std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  for (size_t end = text.find(separator); end != text.npos; end = text.find(separator)) {
    parts.push_back(text.substr(0, end));
    text.remove_prefix(end + 1);
  }
  parts.push_back(text);
  return parts;
}

std::string_view Trim(std::string_view text) {
  constexpr std::string_view kBlanks = " \t\r\n";
  const size_t first = text.find_first_not_of(kBlanks);
  return first == text.npos ? "" : text.substr(first, text.find_last_not_of(kBlanks) - first + 1);
}

std::string ReplaceAll(std::string_view text, std::string_view from, std::string_view to) {
  std::string result;
  // An empty `from` would match at 0 forever, so it leaves the text unchanged. Replaced text is
  // not searched again: "aaa" with "aa" to "b" gives "ba".
  for (size_t at = text.find(from); at != text.npos && !from.empty(); at = text.find(from)) {
    result.append(text.substr(0, at)).append(to);
    text.remove_prefix(at + from.size());
  }
  return result.append(text);
}

std::string ToLower(std::string_view text) {
  std::string lower(text);
  for (char& c : lower)
    if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
  return lower;
}

std::optional<int> ParseInt(std::string_view text) {
  return ParseNumber<int>(text);
}

std::optional<float> ParseFloat(std::string_view text) {
  return ParseNumber<float>(text);
}

// The text must not be empty. On a broken sequence only the lead byte is taken, so the next call
// starts at the byte after it.
char32_t PopCharacter(std::string_view& text) {
  const auto lead = static_cast<unsigned char>(text.front());
  text.remove_prefix(1);
  if (lead < 0x80) return lead;

  // The leading one bits give the length: 0xE2 has three, and the mask 0x7F >> 3 leaves 2. With
  // 0x82 and 0xAC following, the result is 0x20AC.
  const int length = std::countl_one(lead);
  if (length < 2 || length > 4 || text.size() < size_t(length - 1)) return kBroken;
  char32_t character = lead & (0x7F >> length);
  for (const char next : text.substr(0, length - 1)) {
    if ((next & 0xC0) != 0x80) return kBroken;
    character = character << 6 | (next & 0x3F);
  }
  const bool isSurrogate = character >= 0xD800 && character <= 0xDFFF;
  // The length test refuses overlong forms: C0 80 decodes to 0, which needs one byte, not two.
  if (EncodedLength(character) != length || character > 0x10FFFF || isSurrogate) return kBroken;
  text.remove_prefix(length - 1);
  return character;
}

void AppendCharacter(std::string& text, char32_t character) {
  constexpr unsigned char kLeads[] = {0x00, 0xC0, 0xE0, 0xF0};
  const int following = EncodedLength(character) - 1;
  text += char(kLeads[following] | character >> 6 * following);
  for (int i = following - 1; i >= 0; --i) text += char(0x80 | (character >> 6 * i & 0x3F));
}

int CountCharacters(std::string_view text) {
  int count = 0;
  for (; !text.empty(); ++count) PopCharacter(text);
  return count;
}

int CountUtf16Units(std::string_view text) {
  // Characters above 0xFFFF take a surrogate pair in UTF-16.
  int count = 0;
  while (!text.empty()) count += PopCharacter(text) > 0xFFFF ? 2 : 1;
  return count;
}

std::string_view FirstCharacters(std::string_view text, int count) {
  std::string_view rest = text;
  for (; count > 0 && !rest.empty(); --count) PopCharacter(rest);
  return text.substr(0, text.size() - rest.size());
}

}  // namespace engine
