// Markup turns UTF-8 text into characters with their look. Tags: <color=#RRGGBB>, <color=red>, <b>, <i>, <size=36>.
// Anything else in angle brackets is ordinary text.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine::ui {

struct Letter {
  char32_t character = 0;
  float size = 0;
  uint32_t rgba = 0;  // Counts only if `coloured`.
  bool coloured = false;
  bool bold = false;
};

inline bool IsChinese(char32_t character) {
  return character >= 0x2E80;
}

// `plain` gives the look outside all tags. Without `tags` there is one letter for each character, as it stands.
std::vector<Letter> ReadLetters(std::string_view text, const Letter& plain, bool tags);

// DecodeUtf8 turns broken bytes into U+FFFD.
std::u32string DecodeUtf8(std::string_view text);
std::string EncodeUtf8(std::u32string_view characters);

}  // namespace engine::ui
