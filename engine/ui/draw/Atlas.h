// An Atlas is one texture for all glyphs and icons. Each is rasterised at the very size at which it is shown, when it
// is first needed. That keeps it crisp on every screen and lets a whole window be drawn in a few calls.
#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <unordered_map>

#include "engine/ui/Geometry.h"

namespace engine {
class Texture;
}

namespace engine::ui {

class Font;
class Svg;

class Atlas {
 public:
  // Glyph sizes, shifts and outline widths are counted in these parts of a pixel.
  static constexpr int kSteps = 3;

  struct Cell {
    Area pixels{};  // Around the glyph's pen, or from the icon's lower left corner.
    Area uv{};      // uv.min belongs to pixels.min.
  };

  struct GlyphKey {
    char32_t character = 0;
    bool bold = false;
    int size = 0;
    int shift = 0;
    int grow = 0;
  };

  Atlas();

  const Cell& Glyph(Font& font, const GlyphKey& key);
  const Cell& Icon(const std::shared_ptr<const Svg>& svg, int width, int height, bool white);
  Vec2 White() const { return white_; }
  const std::shared_ptr<Texture>& Pixels() const { return texture_; }

  // Overflowed tells whether a picture found no room. Its cell is then empty, until the atlas is cleared.
  bool Overflowed() const { return overflowed_; }
  void Clear();
  // Grow clears the atlas and doubles its side. It returns false if the atlas is as large as it may be.
  bool Grow();

 private:
  struct Shelf {
    int y = 0;
    int height = 0;
    int used = 0;
  };

  Cell Store(Vec2 corner, int width, int height, std::span<const uint8_t> rgba);
  Shelf* ShelfFor(int width, int height);
  Shelf* LowestShelf(int width, int least, int most);

  int side_ = 2048;
  std::shared_ptr<Texture> texture_;
  std::unordered_map<uint64_t, Cell> glyphs_;
  std::map<std::tuple<std::shared_ptr<const Svg>, int, int, bool>, Cell> icons_;
  std::vector<Shelf> shelves_;
  Vec2 white_{};
  bool overflowed_ = false;
};

}  // namespace engine::ui
