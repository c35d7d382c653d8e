#include "engine/ui/visuals/Text.h"

#include "engine/core/Clock.h"
#include "engine/core/PerWorld.h"
#include "engine/scene/TypeTable.h"
#include "engine/ui/draw/Painter.h"
#include "engine/ui/text/SmallPrint.h"

namespace engine::ui {
namespace {

constexpr Color kCaretColor = Color::Hex(0xFFC566);
constexpr Color kSelectionColor = kCaretColor.WithAlpha(0.35f);
constexpr float kCaretWidth = 3;
constexpr double kBlinkSeconds = 1.06;

// Softened replaces the pure colours for shortages, shares and the quality of items: on slate those glare, so texts get
// the theme's shades.
uint32_t Softened(uint32_t rgb) {
  constexpr std::pair<uint32_t, uint32_t> kShades[] = {{0xFF0000, 0xFF9280}, {0x00FF00, 0xA6D391}, {0x00A9FF, 0x9AD2F0},
                                                       {0xFF00FF, 0xD3A5F2}, {0x7F00FF, 0xD3A5F2}, {0xFFFF00, 0xFFC566},
                                                       {0xFFA400, 0xFFC566}};
  for (const auto& [pure, soft] : kShades)
    if (rgb == pure) return soft;
  return rgb;
}

Color ColorOf(uint32_t rgba) {
  return Color::Hex(Softened(rgba >> 8), static_cast<float>(rgba & 255) / 255);
}

float Legible(float size) {
  return std::max(size, PerWorld<SmallPrint>().size);
}

float GapX(const TextLayout& layout, const TextLine& line, size_t gap) {
  if (gap <= line.begin || line.begin == line.end) return 0;
  const PlacedLetter& before = layout.letters[std::min(gap, line.end) - 1];
  return before.x + before.advance;
}

}  // namespace

float Text::Advance(char32_t character) const {
  return PerWorld<Font>().Advance(character, bold) * Legible(size);
}

float Text::Measure(Axis axis, float width) {
  if (text.empty()) return axis == kAcross ? 0 : LineHeight({});
  return axis == kAcross ? std::ceil(Lines(kUnlimited).width) : Height(Lines(width));
}

const TextLayout& Text::Lines(float width) {
  const auto layOut = [this](float room, float height) {
    std::vector<Letter> letters = ReadLetters(text, {.size = height, .bold = bold}, tags);
    // While the player is typing, the latest letter is not the last one of the text, so it must not take the letter
    // before it to the next line.
    if (caret) letters.push_back({.size = height});
    return LayOutText(PerWorld<Font>(), letters, room, maxLines);
  };
  const float legible = Legible(size);
  if (unbroken_.lines.empty() || source_.text != text || source_.size != legible || source_.bold != bold ||
      source_.tags != tags) {
    source_ = {text, legible, bold, tags};
    unbroken_ = layOut(kUnlimited, legible);
    brokenWidth_.reset();
  }
  if (!wraps || width <= 0 || width >= unbroken_.width) return unbroken_;
  const float fitting = std::max(smallest, std::floor(legible * width / unbroken_.width));
  if (std::exchange(brokenWidth_, width) != width) {
    broken_ = layOut(width, smallest > 0 ? fitting : legible);
    if ((broken_.cut || broken_.splitsWord) && legible > size) broken_ = layOut(width, size);
  }
  return broken_;
}

float Text::LineHeight(const TextLine& line) const {
  const float largest = line.size > 0 ? line.size : Legible(size);
  return largest + (largest <= 24 ? 8 : 12);
}

float Text::Height(const TextLayout& layout) const {
  float height = 0;
  for (const TextLine& line : layout.lines) height += LineHeight(line);
  return height;
}

Area Text::LineArea(const TextLayout& layout, size_t line, const Area& area) const {
  float top = area.max.y - (area.Size().y - Height(layout)) * RoomBefore(valign);
  for (size_t i = 0; i < line; ++i) top -= LineHeight(layout.lines[i]);
  const TextLine& own = layout.lines[line];
  const float left = area.min.x + (area.Size().x - own.width) * RoomBefore(align);
  return Area{{left, top - LineHeight(own)}, {left + own.width, top}}.Moved(scroll_);
}

Area Text::InkArea() {
  const Area area = Box().LocalArea();
  const TextLayout& layout = Lines(area.Size().x);
  const float left = area.min.x + (area.Size().x - layout.width) * RoomBefore(align);
  const float top = LineArea(layout, 0, area).max.y;
  return {{left, top - Height(layout)}, {left + layout.width, top}};
}

Area Text::GapArea(const TextLayout& layout, size_t gap, const Area& area) const {
  size_t line = 0;
  while (line + 1 < layout.lines.size() && gap >= layout.lines[line].end) ++line;
  const Area row = LineArea(layout, line, area);
  const float x = row.min.x + GapX(layout, layout.lines[line], gap);
  return {{x, row.min.y + 3}, {x + kCaretWidth, row.max.y - 3}};
}

size_t Text::GapAt(Vec2 localPoint) {
  const Area area = Box().LocalArea();
  const TextLayout& layout = Lines(area.Size().x);
  size_t index = 0;
  while (index + 1 < layout.lines.size() && localPoint.y < LineArea(layout, index, area).min.y) ++index;

  const TextLine& line = layout.lines[index];
  const float x = localPoint.x - LineArea(layout, index, area).min.x;
  const size_t last = index + 1 < layout.lines.size() ? line.end - 1 : line.end;
  size_t gap = line.begin;
  while (gap < last && x > layout.letters[gap].x + layout.letters[gap].advance / 2) ++gap;
  return gap;
}

void Text::Draw(Painter& painter, const Area& area) {
  if (text.empty() && !caret) return;
  const TextLayout& layout = Lines(area.Size().x);
  KeepCaretInView(layout, area);
  if (caret) DrawCaret(painter, layout, area);
  if (outline > 0) DrawLetters(painter, layout, area, true);
  DrawLetters(painter, layout, area, false);
}

void Text::KeepCaretInView(const TextLayout& layout, const Area& area) {
  const Vec2 before = std::exchange(scroll_, {});
  if (!caret) return;
  const Area gap = GapArea(layout, caret->at, area);
  const Area end = GapArea(layout, layout.letters.size(), area);
  const float across = std::max(before.x, std::min(0.f, area.max.x - end.max.x));
  scroll_.x = std::min(std::max(across, area.min.x - gap.min.x), area.max.x - gap.max.x);
  if (layout.lines.size() > 1) scroll_.y = std::min(std::max(before.y, area.min.y - gap.min.y), area.max.y - gap.max.y);
}

void Text::DrawLetters(Painter& painter, const TextLayout& layout, const Area& area, bool asOutline) const {
  const Color fade = CrossFade() * Color::White().WithAlpha(color.a);
  const Color plain = painter.brush.InkFor(color.WithAlpha(1));
  const Area first = LineArea(layout, 0, area);
  float top = first.max.y;
  for (const TextLine& line : layout.lines) {
    const float left = first.min.x + (layout.lines[0].width - line.width) * RoomBefore(align);
    const Area row{{left, top - LineHeight(line)}, {left + line.width, top}};
    top = row.min.y;
    if (!painter.MaySee(row)) continue;

    const Vec2 start{left, row.Center().y - line.size * Font::kBaselineBelowMiddle};
    for (size_t i = line.begin; i < line.end; ++i) {
      const PlacedLetter& letter = layout.letters[i];
      const Color ink = asOutline ? outlineColor : letter.coloured ? ColorOf(letter.rgba) : plain;
      painter.Glyph(start + Vec2{letter.x, 0}, letter, ink * fade, asOutline ? outline : 0);
    }
  }
}

void Text::DrawCaret(Painter& painter, const TextLayout& layout, const Area& area) const {
  const auto [low, high] = std::minmax(caret->from, caret->at);
  for (size_t i = 0; i < layout.lines.size() && low != high; ++i) {
    const Area row = LineArea(layout, i, area);
    const Vec2 from{row.min.x + GapX(layout, layout.lines[i], low), row.min.y};
    const Vec2 to{row.min.x + GapX(layout, layout.lines[i], high), row.max.y};
    painter.Box({from, to}, {.top = kSelectionColor, .bottom = kSelectionColor, .radius = 4});
  }
  if (std::fmod(Clock::RealTime() - caret->movedAt, kBlinkSeconds) < kBlinkSeconds / 2) {
    painter.Box(GapArea(layout, caret->at, area), {.top = kCaretColor, .bottom = kCaretColor});
  }
}

TYPES(Text);

}  // namespace engine::ui
