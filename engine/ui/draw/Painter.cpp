#include "engine/ui/draw/Painter.h"

#include "engine/core/PerWorld.h"
#include "engine/render/Texture.h"
#include "engine/ui/text/Font.h"
#include "engine/ui/visuals/Image.h"

namespace engine::ui {
namespace {

constexpr float kLargestIcon = 768;  // In pixels; larger icons are stretched.
constexpr float kLargestGlyph = 256;
constexpr float kSeenMargin = 8;
constexpr float kLargeBox = 33;
constexpr float kPlainPixels = 60000;
constexpr int kMiddleSlice = 4;
constexpr Cut::Quad kCorners = Cut().quads[0];

Vec2 Rounded(Vec2 v) {
  return {std::floor(v.x + 0.5f), std::floor(v.y + 0.5f)};
}
int InSteps(float pixels) {
  return static_cast<int>(pixels * Atlas::kSteps + 0.5f);
}

// OnWholePixels moves the edges of large boxes to whole pixels, so that they meet their neighbours. Small boxes and
// pictures keep their size wherever they stand.
Area OnWholePixels(const Area& area, bool isPicture) {
  Area pixels{Rounded(area.min), Rounded(area.max)};
  for (const Axis axis : {kAcross, kUp}) {
    const float length = On(area.Size(), axis);
    if (isPicture || length < kLargeBox)
      On(pixels.max, axis) = On(pixels.min, axis) + std::max(std::round(length), 1.f);
  }
  return pixels;
}

// Slice returns one of the nine parts of the unit square, row by row.
Area Slice(int index, Vec2 inset) {
  const Vec2 lines[] = {{0, 0}, inset, Vec2{1, 1} - inset, {1, 1}};
  return {{lines[index % 3].x, lines[index / 3].y}, {lines[index % 3 + 1].x, lines[index / 3 + 1].y}};
}

// OnRim returns the point where a ray from the middle leaves the unit square; `turn` counts whole turns clockwise from
// the top.
Vec2 OnRim(float turn) {
  const Vec2 ray{std::sin(turn * 2 * kPi), std::cos(turn * 2 * kPi)};
  return Vec2{0.5f, 0.5f} + ray * (0.5f / std::max(std::abs(ray.x), std::abs(ray.y)));
}

Cut Sector(float share, float direction) {
  Cut cut{.count = 0};
  for (float from = 0; from < share; from += 0.25f) {
    const float corner = std::min(from + 0.125f, share);
    const float to = std::min(from + 0.25f, share);
    cut.quads[cut.count++] = {Vec2{0.5f, 0.5f}, OnRim(from * direction), OnRim(corner * direction),
                              OnRim(to * direction)};
  }
  return cut;
}

}  // namespace

Area FilledPart(FillWay way, float share) {
  return {{way == FillWay::Left ? 1 - share : 0, way == FillWay::Down ? 1 - share : 0},
          {way == FillWay::Right ? share : 1, way == FillWay::Up ? share : 1}};
}

Cut CutFor(FillWay way, float share) {
  if (share >= 1) return {};
  if (way >= FillWay::Clockwise) return Sector(share, way == FillWay::Clockwise ? 1 : -1);
  const Area part = FilledPart(way, share);
  return {{Cut::Quad{part.min, Vec2{part.max.x, part.min.y}, part.max, Vec2{part.min.x, part.max.y}}}, share > 0};
}

Painter::Painter(Atlas& atlas, DrawList& list, Vec2 screen)
    : atlas_(atlas),
      list_(list),
      font_(PerWorld<Font>()),
      white_{atlas.Pixels(), {atlas.White(), atlas.White()}},
      screen_{{}, screen} {}

bool Painter::MaySee(const Area& area) const {
  return !Shifted().BoundsOf(area).Grown(kSeenMargin).Within(brush.clip.area).Within(screen_).IsEmpty();
}

void Painter::Box(const Area& area, const BoxPaint& paint, const Cut& cut) {
  const bool blank = paint.top.a <= 0 && paint.bottom.a <= 0 && (paint.edge.a <= 0 || paint.edgeWidth <= 0);
  if (!blank) Shape(area, paint, white_, cut);
}

void Painter::Line(Vec2 from, Vec2 to, float width, Color color) {
  const Mapping outer = space;
  const Vec2 along = (to - from).Normalized();
  const float half = width / 2;
  space = {outer.Direction(along), outer.Direction({-along.y, along.x}), outer(from)};
  Box({{-half, -half}, {Distance(from, to) + half, half}}, {.top = color, .bottom = color, .radius = half});
  space = outer;
}

TexturePart Painter::PartFor(const Sprite& sprite, Vec2 size, bool white) {
  if (!sprite.drawing) return {sprite.texture, {{0, 1}, {1, 0}}};
  const auto pixels = [](float length) { return static_cast<int>(std::clamp(length, 1.f, kLargestIcon) + 0.5f); };
  const int width = pixels(size.x * space.x.Length());
  const int height = pixels(size.y * space.y.Length());
  return {white_.texture, atlas_.Icon(sprite.drawing, width, height, white).uv};
}

void Painter::Sliced(const Area& area, const TexturePart& whole, float border, Vec2 share, Color tint) {
  const Vec2 shown{std::min(border / area.Size().x, 0.5f), std::min(border / area.Size().y, 0.5f)};
  for (int slice = 0; slice < 9; ++slice) {
    Vertex quad[4];
    for (int i = 0; i < 4; ++i) {
      quad[i] = {.position = Shifted()(area.At(Slice(slice, shown).At(kCorners[i]))),
                 .uv = whole.uv.At(Slice(slice, share).At(kCorners[i])),
                 .fill = Pack(tint)};
    }
    list_.Add(quad, whole.texture, whole.texture != white_.texture, brush.clip);
  }
}

void Painter::Textured(const Area& area, const TexturePart& part, Color tint, float radius, const Cut& cut) {
  if (part.texture && tint.a > 0) Shape(area, {.top = tint, .bottom = tint, .radius = radius}, part, cut);
}

void Painter::Glyph(Vec2 pen, const Letter& letter, Color color, float grow) {
  if (letter.character <= U' ' || color.a <= 0) return;
  const float scale = std::min(space.Scale(), kLargestGlyph / letter.size);
  Mapping toScreen{space.x / scale, space.y / scale, Shifted()(pen)};
  int shift = 0;
  if (toScreen.IsUpright()) {
    const float x = std::floor(toScreen.origin.x * Atlas::kSteps + 0.5f);
    toScreen.origin = {std::floor(x / Atlas::kSteps), Rounded(toScreen.origin).y};
    shift = static_cast<int>(x - toScreen.origin.x * Atlas::kSteps);
  }
  const Atlas::Cell& cell =
      atlas_.Glyph(font_, {letter.character, letter.bold, InSteps(letter.size * scale), shift, InSteps(grow * scale)});
  if (cell.pixels.IsEmpty()) return;

  const Rgba8 packed = Pack(color);
  Vertex quad[4];
  for (int i = 0; i < 4; ++i) {
    quad[i] = {.position = toScreen(cell.pixels.At(kCorners[i])), .uv = cell.uv.At(kCorners[i]), .fill = packed};
  }
  list_.Add(quad, white_.texture, false, brush.clip);
}

Rgba8 Painter::Pack(Color color) const {
  const float alpha = Clamp01(color.a * brush.alpha);
  const auto byte = [alpha](float channel) { return static_cast<uint8_t>(Clamp01(channel) * alpha * 255 + 0.5f); };
  return {byte(color.r), byte(color.g), byte(color.b), byte(1)};
}

void Painter::Shape(const Area& area, const BoxPaint& paint, const TexturePart& part, const Cut& cut) {
  if (area.IsEmpty() || !MaySee(area)) return;
  Vec2 half = area.Size() * Vec2{space.x.Length(), space.y.Length()} / 2;
  Mapping toScreen{space.x.Normalized(), space.y.Normalized(), Shifted()(area.Center())};
  float fringe = 1;  // A slanted outline is smoothed, which takes a pixel more.
  if (space.IsUpright()) {
    const Area pixels = OnWholePixels(Shifted().BoundsOf(area), &part != &white_);
    half = pixels.Size() / 2;
    toScreen.origin = pixels.Center();
    fringe = 0;
  }
  const float scale = space.Scale();
  const Placed box{.toScreen = toScreen,
                   .drawn = Area{-half, half}.Grown(fringe),
                   .shape = {.halfSize = half,
                             .radius = std::min({paint.radius * scale, half.x, half.y}),
                             .edgeWidth = paint.edgeWidth * scale,
                             .edge = Pack(paint.edge)}};
  const bool mayBePlain = &part == &white_ && fringe == 0 && cut == Cut() && brush.clip == Clip();
  if (mayBePlain && 4 * half.x * half.y > kPlainPixels) return RimAndInside(box, paint);
  for (int i = 0; i < cut.count; ++i) Quad(box, paint, part, cut.quads[i]);
}

// RimAndInside draws the inside of a large box apart: it needs no outline worked out, which saves time without a
// graphics card.
void Painter::RimAndInside(const Placed& box, const BoxPaint& paint) {
  const float rim = std::ceil(std::max(box.shape.radius, box.shape.edgeWidth));
  const Vec2 inset{std::min(rim / box.drawn.Size().x, 0.5f), std::min(rim / box.drawn.Size().y, 0.5f)};
  const auto cornersOf = [&](int slice) {
    Cut::Quad corners = kCorners;
    for (Vec2& corner : corners) corner = Slice(slice, inset).At(corner);
    return corners;
  };
  Quad(box, paint, {}, cornersOf(kMiddleSlice));
  for (int slice = 0; slice < 9 && rim > 0; ++slice) {
    if (slice != kMiddleSlice) Quad(box, paint, white_, cornersOf(slice));
  }
}

void Painter::Quad(const Placed& box, const BoxPaint& paint, const TexturePart& part, const Cut::Quad& shares) {
  Vertex quad[] = {box.shape, box.shape, box.shape, box.shape};
  for (int i = 0; i < 4; ++i) {
    quad[i].local = box.drawn.At(shares[i]);
    quad[i].position = box.toScreen(quad[i].local);
    quad[i].uv = part.uv.At(shares[i]);
    quad[i].fill = Pack(Lerp(paint.bottom, paint.top, shares[i].y));
  }
  list_.Add(quad, part.texture, part.texture != white_.texture, brush.clip);
}

}  // namespace engine::ui
