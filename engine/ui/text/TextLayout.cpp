#include "engine/ui/text/TextLayout.h"

#include <algorithm>

namespace engine::ui {
namespace {

constexpr float kSlack = 0.01f;   // A box made exactly as wide as its text must not break it.
constexpr int kEllipsisDots = 3;  // The typeface's own ellipsis is Chinese: it floats in the middle of the line.
// The no-break space ties what stands on its two sides, Chinese or not.
constexpr std::u32string_view kNeverFirst = U"\u00A0,.!?:;%)]}，。！？：；、）】》」』”’…～％";
constexpr std::u32string_view kNeverLast = U"\u00A0([{（【《「『“‘";

bool IsBlank(char32_t c) {
  return c <= U' ' || c == U'\u3000';
}
bool IsAmong(char32_t c, std::u32string_view set) {
  return set.find(c) != set.npos;
}

bool MayBreakBetween(char32_t before, char32_t after) {
  if (IsBlank(after)) return false;
  if (IsBlank(before)) return true;
  if (IsAmong(after, kNeverFirst) || IsAmong(before, kNeverLast)) return false;
  return IsChinese(before) || IsChinese(after) || (before == U'-' && after > U'9');
}

float AdvanceOf(Font& font, const Letter& letter) {
  if (letter.character == U'\t') return letter.size;
  return letter.character < U' ' ? 0 : font.Advance(letter.character, letter.bold) * letter.size;
}

std::vector<PlacedLetter> Measure(Font& font, const std::vector<Letter>& letters) {
  std::vector<PlacedLetter> measured;
  measured.reserve(letters.size());
  for (const Letter& letter : letters) {
    if (!measured.empty() && measured.back().bold == letter.bold) {
      measured.back().advance += font.Kern(measured.back().character, letter.character, letter.bold) * letter.size;
    }
    measured.push_back({letter, 0, AdvanceOf(font, letter)});
  }
  return measured;
}

// IsTiedName says whether the line would end within a Chinese name that a no-break space ties to its number, or that
// stands in quotation marks.
bool IsTiedName(const std::vector<PlacedLetter>& letters, size_t next) {
  constexpr size_t kLongestName = 6;
  const auto isOfName = [](char32_t c) { return IsChinese(c) && !IsAmong(c, kNeverFirst) && !IsAmong(c, kNeverLast); };
  size_t end = next;
  while (end < std::min(letters.size(), next + kLongestName) && isOfName(letters[end].character)) ++end;
  return end > next && end < letters.size() && IsAmong(letters[end].character, U"\u00A0”") &&
         isOfName(letters[next - 1].character);
}

// BeforeTiedName breaks within a name only if the line has no earlier place for it.
size_t BeforeTiedName(const std::vector<PlacedLetter>& letters, size_t begin, size_t next) {
  size_t earlier = next;
  while (earlier > begin &&
         (IsTiedName(letters, earlier) || !MayBreakBetween(letters[earlier - 1].character, letters[earlier].character)))
    --earlier;
  return earlier > begin ? earlier : next;
}

// WithCompany keeps a Chinese character from standing alone on the last line: the one before it goes there, too, unless
// the box is tiny.
size_t WithCompany(const std::vector<PlacedLetter>& letters, size_t begin, size_t next) {
  constexpr size_t kLeast = 4;
  if (next < begin + kLeast || !IsChinese(letters[next].character) || !IsChinese(letters[next - 1].character))
    return next;
  size_t end = next + 1;
  while (end < letters.size() && IsAmong(letters[end].character, kNeverFirst)) ++end;
  const bool isAlone = end == letters.size() || letters[end].character == U'\n';
  return isAlone && MayBreakBetween(letters[next - 2].character, letters[next - 1].character) ? next - 1 : next;
}

size_t EndOfLine(const std::vector<PlacedLetter>& letters, size_t begin, float width) {
  size_t lastBreak = begin;
  float x = 0;
  for (size_t i = begin; i < letters.size(); ++i) {
    const char32_t character = letters[i].character;
    if (character == U'\n') return i + 1;
    if (i > begin && MayBreakBetween(letters[i - 1].character, character)) lastBreak = i;
    x += letters[i].advance;
    if (x > width + kSlack && i > begin && !IsBlank(character))
      return WithCompany(letters, begin, lastBreak > begin ? BeforeTiedName(letters, begin, lastBreak) : i);
  }
  return letters.size();
}

bool SplitsWordAt(const std::vector<PlacedLetter>& letters, size_t end) {
  if (end >= letters.size()) return false;
  const char32_t before = letters[end - 1].character, after = letters[end].character;
  return !IsBlank(before) && !IsBlank(after) && !MayBreakBetween(before, after);
}

TextLine PlaceLine(std::vector<PlacedLetter>& letters, size_t begin, size_t end) {
  TextLine line{begin, end};
  float x = 0;
  for (size_t i = begin; i < end; ++i) {
    letters[i].x = x;
    x += letters[i].advance;
    if (!IsBlank(letters[i].character)) line.width = x;
    line.size = std::max(line.size, letters[i].size);
  }
  return line;
}

// CutWithEllipsis drops the letters that do not fit on the line at `begin` together with an ellipsis.
void CutWithEllipsis(Font& font, std::vector<PlacedLetter>& letters, size_t begin, float width) {
  PlacedLetter dot = letters[begin];
  dot.character = U'.';
  dot.advance = AdvanceOf(font, dot);
  size_t end = begin;
  for (float x = dot.advance * kEllipsisDots; end < letters.size() && letters[end].character != U'\n'; ++end) {
    x += letters[end].advance;
    if (x > width + kSlack) break;
  }
  while (end > begin && IsBlank(letters[end - 1].character)) --end;
  letters.resize(end);
  letters.insert(letters.end(), kEllipsisDots, dot);
}

}  // namespace

TextLayout LayOutText(Font& font, const std::vector<Letter>& letters, float width, int maxLines) {
  TextLayout layout{Measure(font, letters)};
  size_t begin = 0;
  do {
    size_t end = EndOfLine(layout.letters, begin, width);
    if (end < layout.letters.size() && static_cast<int>(layout.lines.size()) + 1 == maxLines) {
      CutWithEllipsis(font, layout.letters, begin, width);
      end = layout.letters.size();
      layout.cut = true;
    }
    layout.splitsWord = layout.splitsWord || SplitsWordAt(layout.letters, end);
    layout.lines.push_back(PlaceLine(layout.letters, begin, end));
    layout.width = std::max(layout.width, layout.lines.back().width);
    begin = end;
  } while (begin < layout.letters.size());

  const bool endsInBreak = !layout.letters.empty() && layout.letters.back().character == U'\n';
  if (endsInBreak && static_cast<int>(layout.lines.size()) != maxLines) layout.lines.push_back({begin, begin});
  return layout;
}

}  // namespace engine::ui
