/*
 * Packs glyphs and icons into one square texture, so that they can be drawn from it together.
 * Glyph and Icon look up a cell by its key and, if it is new, rasterise the picture and have Store
 * put it on a shelf, a row of the texture. If there is no room, Store sets overflowed_ and the
 * empty cell stays under its key until Clear. Grow doubles the side and clears everything, so
 * cells obtained earlier no longer match the texture.
 */
#include "engine/ui/draw/Atlas.h"

#include "engine/render/Texture.h"
#include "engine/ui/text/Font.h"
#include "engine/ui/vector/Svg.h"

namespace engine::ui {
namespace {

constexpr int kLargestSide = 4096;  // Some phones take only smaller textures.
constexpr int kGap = 1;             // Keeps neighbours out of filtered samples.
constexpr int kShelfStep = 8;

float InPixels(int steps) {
  return static_cast<float>(steps) / Atlas::kSteps;
}
Vec2 Point(int x, int y) {
  return {static_cast<float>(x), static_cast<float>(y)};
}

}  // namespace

Atlas::Atlas() {
  Clear();
}

void Atlas::Clear() {
  // A new texture, since fading windows still draw with the old one.
  texture_ = std::make_shared<Texture>(side_, side_);
  glyphs_.clear();
  icons_.clear();
  shelves_.clear();
  overflowed_ = false;
  // Must follow the resets, as it takes the first place on a new shelf. Its centre has white on
  // all sides, so filtering there gives pure white.
  white_ = Store({}, 4, 4, std::vector<uint8_t>(4 * 4 * 4, 255)).uv.Center();
}

bool Atlas::Grow() {
  if (side_ == kLargestSide) return false;
  side_ *= 2;
  Clear();
  return true;
}

const Atlas::Cell& Atlas::Glyph(Font& font, const GlyphKey& key) {
  // Each part needs bits of its own, or two glyphs would share a cell: grow has 12, shift 4, size
  // 23 and bold 1, with the character above them.
  const uint64_t code = uint64_t{key.character} << 40 | uint64_t{key.bold} << 39 | uint64_t(key.size) << 16 |
                        uint64_t(key.shift) << 12 | uint64_t(key.grow);
  const auto [entry, isNew] = glyphs_.try_emplace(code);
  if (!isNew) return entry->second;

  const GlyphPicture picture =
      font.Rasterise(key.character, key.bold, InPixels(key.size), InPixels(key.shift), InPixels(key.grow));
  std::vector<uint8_t> rgba;
  rgba.reserve(picture.coverage.size() * 4);
  // Coverage goes into all four channels, which makes white with premultiplied alpha. Icon does
  // the same for white icons.
  for (const uint8_t coverage : picture.coverage) rgba.insert(rgba.end(), 4, coverage);
  return entry->second = Store(Point(picture.left, picture.top - picture.height), picture.width, picture.height, rgba);
}

const Atlas::Cell& Atlas::Icon(const std::shared_ptr<const Svg>& svg, int width, int height, bool white) {
  const auto [entry, isNew] = icons_.try_emplace({svg, width, height, white});
  if (!isNew) return entry->second;

  std::vector<uint8_t> rgba = svg->Rasterise(width, height);
  for (size_t i = 0; white && i < rgba.size(); i += 4) std::fill_n(&rgba[i], 3, rgba[i + 3]);
  return entry->second = Store({}, width, height, rgba);
}

Atlas::Cell Atlas::Store(Vec2 corner, int width, int height, std::span<const uint8_t> rgba) {
  // An empty picture needs no room and does not count as an overflow.
  if (rgba.empty()) return {};
  Shelf* shelf = ShelfFor(width + kGap, height + kGap);
  overflowed_ |= !shelf;
  if (!shelf) return {};

  const int x = shelf->used;
  shelf->used += width + kGap;
  texture_->Write(x, shelf->y, width, height, rgba);
  const float texel = 1.f / float(side_);
  // Rows run downwards in the texture, so the lower corner takes the larger y.
  return {{corner, corner + Point(width, height)},
          {Point(x, shelf->y + height) * texel, Point(x + width, shelf->y) * texel}};
}

// ShelfFor prefers a shelf that is a little too high: it wastes less than another shelf of the right height. If there
// is no room for another, any shelf that is high enough will do.
Atlas::Shelf* Atlas::ShelfFor(int width, int height) {
  // Rounding up lets similar heights share a shelf: 21 becomes 24, and shelves up to 30 are
  // accepted.
  height = (height + kShelfStep - 1) / kShelfStep * kShelfStep;
  if (Shelf* shelf = LowestShelf(width, height, height + height / 4)) return shelf;
  const int y = shelves_.empty() ? kGap : shelves_.back().y + shelves_.back().height;
  if (y + height > side_ || kGap + width > side_) return LowestShelf(width, height, side_);
  shelves_.push_back({y, height, kGap});
  // Points into the vector, so it holds only until the next shelf is added.
  return &shelves_.back();
}

Atlas::Shelf* Atlas::LowestShelf(int width, int least, int most) {
  Shelf* lowest = nullptr;
  for (Shelf& shelf : shelves_) {
    const bool fits = shelf.height >= least && shelf.height <= most && shelf.used + width <= side_;
    if (fits && (!lowest || shelf.height < lowest->height)) lowest = &shelf;
  }
  return lowest;
}

}  // namespace engine::ui
