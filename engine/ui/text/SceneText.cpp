#include "engine/ui/text/SceneText.h"

#include <map>

#include "engine/core/Int2.h"
#include "engine/scene/TypeTable.h"
#include "engine/ui/text/TextLayout.h"

namespace engine::ui {
namespace {

constexpr float kPixels = 64;  // one size serves all distances, through mipmaps
constexpr int kMargin = 4;
constexpr int kSheetSide = 1024;
constexpr float kLineHeight = 1.25f;

// GlyphTextures keeps glyphs in rows on a few sheets, so that a text is drawn by one call.
class GlyphTextures {
 public:
  struct Glyph {
    Rect pixels{};  // from the pen
    const Texture* sheet = nullptr;
    Rect uv{};
  };

  const Glyph& Of(const Letter& letter) {
    const auto [entry, isNew] = glyphs_.try_emplace({letter.character, letter.bold});
    if (isNew) entry->second = Make(PerWorld<Font>().Rasterise(letter.character, letter.bold, kPixels));
    return entry->second;
  }

 private:
  Glyph Make(const GlyphPicture& drawn) {
    const int width = drawn.width + 2 * kMargin, height = drawn.height + 2 * kMargin;
    const Int2 at = Reserve(width, height);
    sheets_.back()->Write(at.x + kMargin, at.y + kMargin, drawn.width, drawn.height, drawn.coverage);
    const auto share = [](int pixels) { return float(pixels) / kSheetSide; };
    return {{float(drawn.left - kMargin), float(drawn.top + kMargin - height), float(width), float(height)},
            sheets_.back().get(),
            {share(at.x), share(at.y), share(width), share(height)}};
  }

  Int2 Reserve(int width, int height) {
    if (next_.x + width > kSheetSide) next_ = {0, rowEnd_};
    if (sheets_.empty() || next_.y + height > kSheetSide) {
      sheets_.push_back(std::make_unique<Texture>(kSheetSide, kSheetSide, Texture::Format::R8));
      sheets_.back()->filter = Texture::Filter::Mipmaps;
      next_ = {};
      rowEnd_ = 0;
    }
    rowEnd_ = std::max(rowEnd_, next_.y + height);
    return std::exchange(next_, Int2{next_.x + width, next_.y});
  }

  std::vector<std::unique_ptr<Texture>> sheets_;
  Int2 next_;
  int rowEnd_ = 0;
  std::map<std::pair<char32_t, bool>, Glyph> glyphs_;
};

}  // namespace

void SceneText::Submit(SceneList& list) {
  if (laidOut_.first != text || laidOut_.second != bold) LayOut();
  const Mat4& placement = Owner().WorldMatrix();
  const auto [right, up] = SurfaceAxes(facing, placement, list.Eye());
  for (const PlacedGlyph& glyph : glyphs_) {
    const Vec2 middle = glyph.place.Center() * size, half = glyph.place.Size() * (size / 2);
    list.AddRectangle(placement.Column(3) + right * middle.x + up * middle.y, right * half.x, up * half.y,
                      glyph.colour ? glyph.colour->WithAlpha(glyph.colour->a * colour.a) : colour,
                      {.texture = glyph.picture}, order, glyph.uv);
  }
}

void SceneText::LayOut() {
  laidOut_ = {text, bold};
  glyphs_.clear();
  const TextLayout layout = LayOutText(PerWorld<Font>(), ReadLetters(text, {.size = kPixels, .bold = bold}, true));
  float baseline = float(layout.lines.size() - 1) * kLineHeight / 2 - Font::kBaselineBelowMiddle;
  for (const TextLine& line : layout.lines) {
    for (size_t i = line.begin; i < line.end; ++i) {
      const PlacedLetter& letter = layout.letters[i];
      if (letter.character <= U' ') continue;
      const GlyphTextures::Glyph& glyph = PerWorld<GlyphTextures>().Of(letter);
      const float scale = letter.size / (kPixels * kPixels);
      const Vec2 corner = Vec2{(letter.x - line.width / 2) / kPixels, baseline} + glyph.pixels.Min() * scale;
      std::optional<Color> own;
      if (letter.coloured) own = Color::Hex(letter.rgba >> 8, float(letter.rgba & 255) / 255);
      glyphs_.push_back(
          {{corner.x, corner.y, glyph.pixels.width * scale, glyph.pixels.height * scale}, own, glyph.sheet, glyph.uv});
    }
    baseline -= kLineHeight;
  }
}

TYPES(SceneText);

}  // namespace engine::ui
