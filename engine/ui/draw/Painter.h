// A Painter turns boxes, pictures and glyphs into the triangles of a draw list. Upright ones are set on whole pixels.
#pragma once
#include "engine/ui/Sprite.h"
#include "engine/ui/Theme.h"
#include "engine/ui/draw/Atlas.h"
#include "engine/ui/draw/DrawList.h"
#include "engine/ui/text/Markup.h"

namespace engine::ui {

class Control;
enum class FillWay;

// A Brush is what an object hands down to its children.
struct Brush {
  Vec2 offset{};  // In pixels.
  float alpha = 1;
  float dim = 1;
  Color ink = kTextInk;
  Clip clip{};
  const Control* control = nullptr;

  // InkFor takes white to mean the ink.
  Color InkFor(Color own) const { return own.WithAlpha(1) == Color::White() ? ink * own : own; }
};

struct BoxPaint {
  Color top = Color::Clear();
  Color bottom = Color::Clear();
  Color edge = Color::Clear();
  float radius = 0;
  float edgeWidth = 0;
};

// A Cut is the part of an area that is drawn: up to four quads, in shares of the area.
struct Cut {
  using Quad = std::array<Vec2, 4>;
  std::array<Quad, 4> quads{Quad{Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 1}}};
  int count = 1;

  bool operator==(const Cut&) const = default;
};
Area FilledPart(FillWay way, float share);  // For the straight ways.
Cut CutFor(FillWay way, float share);

struct TexturePart {
  std::shared_ptr<const Texture> texture{};
  Area uv{};
};

class Painter {
 public:
  Mapping space;  // Maps the points given to the painter to the screen.
  Brush brush;

  Painter(Atlas& atlas, DrawList& list, Vec2 screen);

  // Prepare adds a pass that must draw into a texture before the canvas can show it.
  void Prepare(std::function<void()> pass) { list_.preparations.push_back(std::move(pass)); }

  bool MaySee(const Area& area) const;

  void Box(const Area& area, const BoxPaint& paint, const Cut& cut = {});
  void Line(Vec2 from, Vec2 to, float width, Color color);
  void Picture(const Area& area, const Sprite& sprite, Color tint) {
    Textured(area, PartFor(sprite, area.Size()), tint);
  }
  // PartFor returns the sprite at the size at which it will be shown. A `white` icon keeps only its outline, to be
  // tinted.
  TexturePart PartFor(const Sprite& sprite, Vec2 size, bool white = false);
  // `border` is in the area's units, and `share` is the border's share of the picture.
  void Sliced(const Area& area, const TexturePart& whole, float border, Vec2 share, Color tint);
  void Textured(const Area& area, const TexturePart& part, Color tint, float radius = 0, const Cut& cut = {});
  void Glyph(Vec2 pen, const Letter& letter, Color color, float grow = 0);

 private:
  // Placed is a box in pixels around its middle.
  struct Placed {
    Mapping toScreen{};
    Area drawn{};
    Vertex shape{};
  };

  Mapping Shifted() const { return {space.x, space.y, space.origin + brush.offset}; }
  Rgba8 Pack(Color color) const;
  void Shape(const Area& area, const BoxPaint& paint, const TexturePart& part, const Cut& cut);
  void RimAndInside(const Placed& box, const BoxPaint& paint);
  void Quad(const Placed& box, const BoxPaint& paint, const TexturePart& part, const Cut::Quad& shares);

  Atlas& atlas_;
  DrawList& list_;
  Font& font_;
  TexturePart white_;
  Area screen_;
};

}  // namespace engine::ui
