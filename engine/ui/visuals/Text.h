// A Text is a label. White, its default colour, stands for the ink of the plate under it. It is broken into lines only
// when its text, its type or its width has changed.
#pragma once
#include <string>

#include "engine/ui/text/TextLayout.h"
#include "engine/ui/visuals/Visual.h"

namespace engine::ui {

class Text final : public Visual {
 public:
  Align align = Align::Left;
  Align valign = Align::Middle;
  float outline = 0;  // The outline's width.
  Color outlineColor = Color::Hex(0x0D131A);
  FIELDS(Text, text, size, smallest, bold, tags, wraps, maxLines, align, valign, outline, outlineColor)

  // The Caret is shown while an input field is edited. The letters between its two ends are selected.
  struct Caret {
    size_t at = 0;
    size_t from = 0;
    double movedAt = 0;
  };
  std::optional<Caret> caret;

  Text() { catchesPointers = false; }

  const std::string& GetText() const { return text; }
  void SetText(const std::string& value) { ChangeLayout(text, value); }

  void SetFontSize(float value) { ChangeLayout(size, value); }
  void SetBold(bool on) { ChangeLayout(bold, on); }
  void SetWraps(bool on) { ChangeLayout(wraps, on); }

  // Switch tags off for texts that other players have typed.
  bool ReadsTags() const { return tags; }
  void SetReadsTags(bool on) { ChangeLayout(tags, on); }

  // PreferredWidth is the width of the longest unbroken line, and PreferredHeight the height at the rectangle's present
  // width.
  float PreferredWidth() { return Measure(kAcross, 0); }
  float PreferredHeight() { return Measure(kUp, Box().Size().x); }
  float Advance(char32_t character) const;

  // InkArea is the part of the rectangle that the lines take up. IsCut tells whether they end in an ellipsis, and
  // SplitsWord whether a word was too long for its line.
  Area InkArea();
  bool IsCut() { return Lines(Box().Size().x).cut; }
  bool SplitsWord() { return Lines(Box().Size().x).splitsWord; }

  // GapAt returns the gap between two letters that is nearest to a point of the rectangle.
  size_t GapAt(Vec2 localPoint);

  float Measure(Axis axis, float width) override;
  void Draw(Painter& painter, const Area& area) override;

 private:
  struct Source {
    std::string text{};
    float size = 0;
    bool bold = false;
    bool tags = false;
  };

  const TextLayout& Lines(float width);
  float LineHeight(const TextLine& line) const;
  float Height(const TextLayout& layout) const;
  Area LineArea(const TextLayout& layout, size_t line, const Area& area) const;
  Area GapArea(const TextLayout& layout, size_t gap, const Area& area) const;
  void KeepCaretInView(const TextLayout& layout, const Area& area);
  void DrawLetters(Painter& painter, const TextLayout& layout, const Area& area, bool asOutline) const;
  void DrawCaret(Painter& painter, const TextLayout& layout, const Area& area) const;

  std::string text;
  float size = 28;
  // Above 0, a line that does not fit is written smaller, down to this size, before it is cut.
  float smallest = 0;
  bool bold = false;
  bool tags = true;
  bool wraps = true;
  int maxLines = 0;  // Above 0, a longer text ends in an ellipsis.

  Source source_;  // The two layouts were made of this.
  TextLayout unbroken_;
  TextLayout broken_;
  std::optional<float> brokenWidth_;
  Vec2 scroll_{};
};

}  // namespace engine::ui
