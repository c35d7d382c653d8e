/*
 * Judges and trims names character by character, not byte by byte. The two functions use different
 * sets: trimming removes four kinds of space, while the test for blankness covers many more
 * invisible characters, so a name of tabs survives trimming and is still blank.
 */
#include "game/data/rules/Names.h"

#include <algorithm>

#include "engine/core/Strings.h"

namespace game::rules {
namespace {

struct Range {
  char32_t first = 0, last = 0;
};
// kUnseen lists blanks, marks of zero width, fillers and tags.
constexpr Range kUnseen[] = {{0, 0x20},        {0x7F, 0xA0},     {0xAD, 0xAD},     {0x34F, 0x34F},
                             {0x61C, 0x61C},   {0x115F, 0x1160}, {0x1680, 0x1680}, {0x17B4, 0x17B5},
                             {0x180B, 0x180F}, {0x2000, 0x200F}, {0x2028, 0x202F}, {0x205F, 0x206F},
                             {0x2800, 0x2800}, {0x3000, 0x3000}, {0x3164, 0x3164}, {0xFE00, 0xFE0F},
                             {0xFEFF, 0xFEFF}, {0xFFA0, 0xFFA0}, {0xFFF0, 0xFFFB}, {0xE0000, 0xE0FFF}};

}  // namespace

// One character outside every range settles it; an empty name is blank.
bool IsBlank(std::string_view name) {
  while (!name.empty()) {
    const char32_t character = engine::PopCharacter(name);
    const auto holds = [character](Range range) { return character >= range.first && character <= range.last; };
    if (std::ranges::none_of(kUnseen, holds)) return false;
  }
  return true;
}

std::string_view Trimmed(std::string_view name) {
  constexpr char32_t kSpaces[] = {' ', 0xA0, 0x202F, 0x3000};
  // Both stay null if there are only spaces, which gives an empty view. Otherwise the result
  // points into the caller's text and must not outlive it.
  const char *first = nullptr, *end = nullptr;
  while (!name.empty()) {
    const char* const here = name.data();
    if (std::ranges::count(kSpaces, engine::PopCharacter(name))) continue;
    if (!first) first = here;
    // Only a character that is no space moves the end, so inner spaces stay: " a b " becomes "a
    // b".
    end = name.data();
  }
  return {first, size_t(end - first)};
}

}  // namespace game::rules
