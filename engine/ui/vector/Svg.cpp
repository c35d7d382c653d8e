/*
 * Parse walks through the text tag by tag and turns each drawable element into up to two
 * flat-coloured areas, kept in document order. Rasterise scales the points to pixels and paints
 * the areas one after another, later ones over earlier ones. One Filler serves them all: the edges
 * of a shape go in, then its rows are taken out from top to bottom, which leaves the Filler empty
 * for the next shape.
 */
#include "engine/ui/vector/Svg.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>

namespace engine::ui {
namespace {

constexpr int kLinesPerPixel = 16;

// An Element is what stands between "<" and ">".
struct Element {
  // A view into the text given to Parse, so an Element must not outlive it.
  std::string_view text{};

  // A closing tag starts with a slash, so its name is empty and matches no shape.
  std::string_view Name() const { return text.substr(0, text.find_first_of(" \t\r\n/")); }

  std::string_view operator[](std::string_view attribute) const {
    for (size_t at = text.find(attribute, 1); at != text.npos; at = text.find(attribute, at + 1)) {
      const std::string_view rest = text.substr(at + attribute.size());
      // White space before and an equals sign after make it a whole name: "x" is not found inside
      // "rx". The search starts at 1, so there is a character before each match.
      if (std::isspace(static_cast<unsigned char>(text[at - 1])) && rest.starts_with("=\"")) {
        return rest.substr(2, rest.find('"', 2) - 2);
      }
    }
    return {};
  }

  float Number(std::string_view attribute, float absent = 0) const {
    const std::string_view value = (*this)[attribute];
    // If there is no number to read, `absent` keeps its value. Text after the number is ignored:
    // "12px" gives 12.
    std::from_chars(value.data(), value.data() + value.size(), absent);
    return std::isfinite(absent) ? absent : 0;
  }

  Vec2 Point(std::string_view x, std::string_view y) const { return {Number(x), Number(y)}; }
};

// Takes six hexadecimal digits after "#". Other values, such as "none" or a missing attribute,
// mean that this part is not painted.
std::optional<uint32_t> ParsePaint(std::string_view paint) {
  uint32_t rgb = 0;
  if (paint.size() != 7 || paint[0] != '#') return std::nullopt;
  std::from_chars(paint.data() + 1, paint.data() + paint.size(), rgb, 16);
  return rgb;
}

Outline OutlineOf(const Element& e) {
  const std::string_view name = e.Name();
  if (name == "path") return ParsePath(e["d"]);
  if (name == "rect") return {RoundedBoxContour(e.Point("x", "y"), e.Point("width", "height"), e.Number("rx"))};
  if (name == "circle") return {EllipseContour(e.Point("cx", "cy"), e.Point("r", "r"))};
  if (name == "ellipse") return {EllipseContour(e.Point("cx", "cy"), e.Point("rx", "ry"))};
  if (name == "polygon" || name == "polyline") return {Contour{ParsePoints(e["points"]), name == "polygon"}};
  if (name == "line") return {Contour{{e.Point("x1", "y1"), e.Point("x2", "y2")}, false}};
  return {};
}

void AddShapes(std::vector<Svg::Shape>& shapes, const Element& element) {
  const Outline outline = OutlineOf(element);
  if (outline.empty()) return;
  // The fill goes in first, so that the stroke lies on top of it.
  if (const auto fill = ParsePaint(element["fill"])) shapes.push_back({outline, *fill});
  if (const auto stroke = ParsePaint(element["stroke"])) {
    const Pen pen{element.Number("stroke-width", 1), element["stroke-linecap"] == "round",
                  element["stroke-linejoin"] == "round"};
    shapes.push_back({Stroke(outline, pen), *stroke});
  }
}

// Filler fills by the non-zero rule along many lines per row of pixels; across a line the coverage is exact.
class Filler {
 public:
  // The row has one entry to spare, because TakeLine also writes to the pixel after the one it is
  // in.
  Filler(int width, int height) : width_(width), lines_(height * kLinesPerPixel), row_(width + 1) {}

  void AddEdge(Vec2 from, Vec2 to) {
    const int winding = from.y < to.y ? 1 : -1;
    if (winding < 0) std::swap(from, to);
    // The end line is left out, so a corner shared by two edges counts once. A level edge covers
    // no lines, which also avoids dividing by its zero height.
    for (int line = LineAt(from.y), end = LineAt(to.y); line < end; ++line) {
      const float y = (static_cast<float>(line) + 0.5f) / kLinesPerPixel;
      const float x = from.x + (to.x - from.x) * (y - from.y) / (to.y - from.y);
      // A crossing left of the picture moves to 0 rather than being dropped, since the winding to
      // its right depends on it.
      lines_[line].push_back({x > 0 ? std::min(x, static_cast<float>(width_)) : 0, winding});
    }
  }

  // TakeRow returns the coverage of one row, or null if nothing touches it. It uses the row's edges up.
  const float* TakeRow(int y) {
    const auto first = lines_.begin() + y * kLinesPerPixel;
    if (std::all_of(first, first + kLinesPerPixel, [](const Line& line) { return line.empty(); })) return nullptr;
    std::fill(row_.begin(), row_.end(), 0.f);
    std::for_each(first, first + kLinesPerPixel, [this](Line& line) { TakeLine(line); });
    // Up to here the row holds changes in coverage; the sum turns them into coverage.
    for (int x = 1; x < width_; ++x) row_[x] += row_[x - 1];
    return row_.data();
  }

 private:
  struct Crossing {
    float x = 0;
    int winding = 0;
  };
  using Line = std::vector<Crossing>;

  // The first line whose middle is at or below y: 1.0 gives ceil(15.5) = 16.
  int LineAt(float y) const {
    const float line = std::ceil(y * kLinesPerPixel - 0.5f);
    return line > 0 ? static_cast<int>(std::min(line, static_cast<float>(lines_.size()))) : 0;
  }

  // TakeLine notes where coverage begins and ends; the running sum in TakeRow fills what lies between.
  void TakeLine(Line& line) {
    std::sort(line.begin(), line.end(), [](Crossing a, Crossing b) { return a.x < b.x; });
    int winding = 0;
    for (const Crossing crossing : line) {
      const bool wasInside = winding != 0;
      winding += crossing.winding;
      const int pixel = static_cast<int>(crossing.x);
      // Crossings inside an area that is already covered change nothing; only steps from or to
      // zero winding count.
      if (wasInside == (winding != 0) || pixel >= width_) continue;
      const float step = (wasInside ? -1.f : 1.f) / kLinesPerPixel;
      const float late = crossing.x - static_cast<float>(pixel);
      // Coverage that begins at 2.25 adds 0.75 of a step to pixel 2 and 0.25 to pixel 3, so the
      // sums are 0.75 there and 1 from then on.
      row_[pixel] += step * (1 - late);
      row_[pixel + 1] += step * late;
    }
    line.clear();
  }

  int width_;
  std::vector<Line> lines_;
  std::vector<float> row_;
};

void PaintRow(uint8_t* pixel, const float* coverage, int width, uint32_t rgb) {
  // The fourth value treats alpha as a colour of 255, so the blend yields premultiplied pixels:
  // white at alpha 128 on an empty pixel gives 128 four times.
  const uint32_t paint[] = {rgb >> 16, (rgb >> 8) & 255, rgb & 255, 255};
  for (int x = 0; x < width; ++x, pixel += 4) {
    const auto alpha = static_cast<uint32_t>(std::clamp(coverage[x], 0.f, 1.f) * 255 + 0.5f);
    for (int c = 0; c < 4; ++c) {
      pixel[c] = static_cast<uint8_t>((paint[c] * alpha + pixel[c] * (255 - alpha) + 127) / 255);
    }
  }
}

}  // namespace

std::optional<Svg> Svg::Parse(std::string_view text) {
  Svg svg;
  for (size_t open = text.find('<'); open != text.npos; open = text.find('<', open + 1)) {
    const Element element{text.substr(open + 1, text.find('>', open) - open - 1)};
    if (element.Name() != "svg") {
      AddShapes(svg.shapes_, element);
      continue;
    }
    const std::vector<Vec2> box = ParsePoints(element["viewBox"]);
    // The four numbers of the box read as two points, corner and size: "0 0 24 24" gives {0, 0}
    // and {24, 24}.
    svg.origin_ = box.size() == 2 ? box[0] : Vec2{};
    svg.size_ = box.size() == 2 ? box[1] : element.Point("width", "height");
  }
  // Rasterise divides by the size, so it has to be above zero.
  if (svg.size_.x <= 0 || svg.size_.y <= 0) return std::nullopt;
  return svg;
}

std::vector<uint8_t> Svg::Rasterise(int width, int height) const {
  // Width and height scale separately, so a target of another aspect stretches the picture.
  const auto toPixels = [&](Vec2 point) {
    return Vec2{(point.x - origin_.x) * static_cast<float>(width) / size_.x,
                (point.y - origin_.y) * static_cast<float>(height) / size_.y};
  };
  std::vector<uint8_t> pixels(static_cast<size_t>(width) * height * 4);
  Filler filler(width, height);
  for (const Shape& shape : shapes_) {
    for (const Contour& contour : shape.area) {
      const std::vector<Vec2>& points = contour.points;
      // The last point is joined to the first, so open contours are filled as if closed.
      for (size_t i = 0; i < points.size(); ++i) {
        filler.AddEdge(toPixels(points[i]), toPixels(points[(i + 1) % points.size()]));
      }
    }
    for (int y = 0; y < height; ++y) {
      if (const float* coverage = filler.TakeRow(y)) PaintRow(&pixels[y * width * 4], coverage, width, shape.rgb);
    }
  }
  return pixels;
}

}  // namespace engine::ui
