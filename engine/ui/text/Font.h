// Font is the game's typeface, Noto Sans CJK SC in two weights: measures for layout, and glyph pictures at any pixel
// size.
#pragma once
#include <cstdint>
#include <memory>
#include <vector>

namespace engine::ui {

struct GlyphPicture {
  int width = 0;
  int height = 0;
  int left = 0;  // From the pen to the picture's left edge.
  int top = 0;   // From the baseline up to its top edge.
  std::vector<uint8_t> coverage{};
};

// Measures are fractions of the font size, so that a text breaks alike on every screen.
class Font {
 public:
  // kBaselineBelowMiddle is how far the baseline lies below the middle of a line.
  static constexpr float kBaselineBelowMiddle = 0.42f;

  // The constructor throws if the system has no font.
  Font();
  ~Font();

  float Advance(char32_t character, bool bold);
  float Kern(char32_t first, char32_t second, bool bold);

  // `shift` moves the glyph right by a part of a pixel; `grow` widens it all round, for outlines.
  GlyphPicture Rasterise(char32_t character, bool bold, float pixelSize, float shift = 0, float grow = 0);

 private:
  struct Faces;
  std::unique_ptr<Faces> faces_;
};

}  // namespace engine::ui
