#include "engine/ui/text/Markup.h"

#include <algorithm>
#include <bit>
#include <charconv>
#include <optional>

#include "engine/core/Strings.h"

namespace engine::ui {
namespace {

constexpr char32_t kBrokenCharacter = 0xFFFD;
constexpr size_t kLongestTag = 24;
constexpr int kLargestSize = 200;

// The pure colours cannot be read on slate, so their names stand for the theme's nearest colours.
constexpr std::pair<std::string_view, uint32_t> kColourNames[] = {
    {"red", 0xFF9280FF},  {"green", 0xA6D391FF}, {"lime", 0xA6D391FF},  {"yellow", 0xFFC566FF}, {"orange", 0xF0A63CFF},
    {"blue", 0x9AD2F0FF}, {"cyan", 0x9AD2F0FF},  {"white", 0xF4EFE6FF}, {"grey", 0xBFCAD4FF},   {"black", 0x22170AFF},
};

char32_t TakeCharacter(std::string_view& text) {
  const auto lead = static_cast<uint8_t>(text[0]);
  const int length = std::countl_one(lead);
  text.remove_prefix(1);
  if (length == 0) return lead;
  if (length == 1 || length > 4) return kBrokenCharacter;
  char32_t character = lead & (0x7F >> length);
  for (int i = 1; i < length; ++i) {
    if (text.empty() || (text[0] & 0xC0) != 0x80) return kBrokenCharacter;
    character = character << 6 | (text[0] & 0x3F);
    text.remove_prefix(1);
  }
  return character > 0x10FFFF ? kBrokenCharacter : character;
}

std::optional<uint32_t> ParseNumber(std::string_view digits, int base) {
  uint32_t number = 0;
  const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number, base);
  if (error != std::errc() || end != digits.data() + digits.size()) return std::nullopt;
  return number;
}

std::optional<uint32_t> ParseColour(std::string_view value) {
  if (value.size() > 2 && (value[0] == '"' || value[0] == '\'')) value = value.substr(1, value.size() - 2);
  for (const auto& [name, rgba] : kColourNames) {
    if (name == value) return rgba;
  }
  if (!value.starts_with('#') || (value.size() != 7 && value.size() != 9)) return std::nullopt;
  const auto number = ParseNumber(value.substr(1), 16);
  return number && value.size() == 7 ? *number << 8 | 0xFF : number;
}

// WithLatinPunctuation writes quotation marks and the ellipsis as plain ASCII, because the typeface sets them the
// Chinese way, a whole square each.
std::vector<Letter> WithLatinPunctuation(const std::vector<Letter>& letters) {
  std::vector<Letter> latin;
  for (Letter letter : letters) {
    const char32_t character = letter.character;
    if (character == U'‘' || character == U'’') letter.character = U'\'';
    if (character == U'“' || character == U'”') letter.character = U'"';
    if (character == U'…') letter.character = U'.';
    latin.insert(latin.end(), character == U'…' ? 3 : 1, letter);
  }
  return latin;
}

// LookStack has the looks of the open tags, the plain one at the bottom.
class LookStack {
 public:
  explicit LookStack(const Letter& plain) : looks_{plain} {}

  const Letter& Top() const { return looks_.back(); }

  bool Apply(std::string_view tag) {
    if (tag == "/color" || tag == "/b" || tag == "/i" || tag == "/size") {
      if (looks_.size() > 1) looks_.pop_back();
      return true;
    }
    Letter look = Top();
    if (!Open(tag, look)) return false;
    looks_.push_back(look);
    return true;
  }

 private:
  static bool Open(std::string_view tag, Letter& look) {
    if (tag.starts_with("color=")) {
      const auto rgba = ParseColour(tag.substr(6));
      look.rgba = rgba.value_or(0);
      look.coloured = true;
      return rgba.has_value();
    }
    if (tag.starts_with("size=")) {
      const auto size = ParseNumber(tag.substr(5), 10);
      look.size = static_cast<float>(std::clamp<uint32_t>(size.value_or(0), 1, kLargestSize));
      return size.has_value();
    }
    look.bold |= tag == "b";
    return tag == "b" || tag == "i";  // The typeface has no italics.
  }

  std::vector<Letter> looks_;
};

}  // namespace

std::vector<Letter> ReadLetters(std::string_view text, const Letter& plain, bool tags) {
  std::vector<Letter> letters;
  letters.reserve(text.size());
  LookStack looks(plain);
  while (!text.empty()) {
    const size_t close = tags && text[0] == '<' ? text.substr(0, kLongestTag).find('>') : text.npos;
    if (close != text.npos && looks.Apply(text.substr(1, close - 1))) {
      text.remove_prefix(close + 1);
      continue;
    }
    letters.push_back(looks.Top());
    letters.back().character = TakeCharacter(text);
  }
  const bool chinese = std::any_of(letters.begin(), letters.end(), [](Letter l) { return IsChinese(l.character); });
  return tags && !chinese ? WithLatinPunctuation(letters) : letters;
}

std::u32string DecodeUtf8(std::string_view text) {
  std::u32string characters;
  while (!text.empty()) characters += TakeCharacter(text);
  return characters;
}

std::string EncodeUtf8(std::u32string_view characters) {
  std::string text;
  for (const char32_t character : characters) AppendCharacter(text, character);
  return text;
}

}  // namespace engine::ui
