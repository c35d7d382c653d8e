/*
 * Path data and simple shapes become runs of points here, and strokes become areas to fill.
 * PathReader takes letters and numbers from its Scanner and carries the current point from command
 * to command; lines, curves and arcs end in LineTo, which appends to the last contour. Stroke
 * covers an outline with overlapping pieces: a quadrilateral for a line, a join for a corner, a
 * circle for a round end. The pieces wind the same way, so a non-zero fill merges them where they
 * overlap.
 */
#include "engine/ui/vector/Outline.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>

namespace engine::ui {
namespace {

constexpr int kCurveSteps = 24;
// A full circle takes about 96 lines, a quarter about 24.
constexpr float kArcStep = kPi / 48;
constexpr float kMitreLimit = 4;

// Positive if b turns from a the way the y axis turns from the x axis: {1, 0} and {0, 1} give 1.
float Turn(Vec2 a, Vec2 b) {
  return a.x * b.y - a.y * b.x;
}
Vec2 Turned(Vec2 v, float angle) {
  return {v.x * std::cos(angle) - v.y * std::sin(angle), v.x * std::sin(angle) + v.y * std::cos(angle)};
}

// Adds both ends of the arc, so steps + 1 points. At least one step keeps a zero sweep from
// dividing by zero.
void AddArc(std::vector<Vec2>& points, Vec2 centre, Vec2 radii, float from, float sweep, float tilt = 0) {
  const int steps = std::max(1, static_cast<int>(std::ceil(std::abs(sweep) / kArcStep)));
  for (int i = 0; i <= steps; ++i) {
    const float angle = from + sweep * static_cast<float>(i) / static_cast<float>(steps);
    points.push_back(centre + Turned({radii.x * std::cos(angle), radii.y * std::sin(angle)}, tilt));
  }
}

class Scanner {
 public:
  explicit Scanner(std::string_view text) : rest_(text) {}

  // Once a number has failed this answers false, which ends the reading loops even if text is
  // left.
  bool More() {
    while (!rest_.empty() && (rest_[0] == ',' || std::isspace(static_cast<unsigned char>(rest_[0])))) {
      rest_.remove_prefix(1);
    }
    return !failed_ && !rest_.empty();
  }
  bool Failed() const { return failed_; }
  bool AtLetter() { return More() && std::isalpha(static_cast<unsigned char>(rest_[0])); }

  char Letter() {
    const char letter = rest_[0];
    rest_.remove_prefix(1);
    return letter;
  }

  // Reads as far as the number goes, so "10-5" gives 10 and then -5. A failure sticks: from then
  // on the result is 0.
  float Number() {
    More();
    float value = 0;
    const auto [end, error] = std::from_chars(rest_.data(), rest_.data() + rest_.size(), value);
    failed_ |= error != std::errc() || !std::isfinite(value);
    rest_.remove_prefix(end - rest_.data());
    return failed_ ? 0 : value;
  }

  // The braces fix the order of evaluation, x before y.
  Vec2 Point() { return Vec2{Number(), Number()}; }

 private:
  std::string_view rest_;
  bool failed_ = false;
};

class PathReader {
 public:
  explicit PathReader(std::string_view data) : in_(data) {}

  Outline Read() {
    char command = 0;
    while (in_.More()) {
      if (in_.AtLetter()) command = in_.Letter();
      if (!Run(command)) break;
      if (command == 'M' || command == 'm') --command;  // Further pairs are lines: 'L' is the letter before 'M'.
      // Z reads no numbers, so repeating it for a stray number would never end; with 0, Run
      // returns false instead.
      if (command == 'Z' || command == 'z') command = 0;
    }
    return std::move(outline_);
  }

 private:
  bool Run(char command) {
    const Vec2 origin = std::islower(static_cast<unsigned char>(command)) ? at_ : Vec2{};
    // Taken before leaving_ is cleared. After a command other than C or S it equals the current
    // point, which then serves S as its first control point.
    const Vec2 mirrored = at_ + leaving_;
    leaving_ = {};
    switch (std::toupper(static_cast<unsigned char>(command))) {
      case 'M':
        at_ = origin + in_.Point();
        outline_.push_back({{at_}, false});
        return true;
      case 'L':
        return LineTo(origin + in_.Point());
      case 'H':
        return LineTo({origin.x + in_.Number(), at_.y});
      case 'V':
        return LineTo({at_.x, origin.y + in_.Number()});
      case 'C':
        return Cubic(origin + in_.Point(), origin);
      case 'S':
        return Cubic(mirrored, origin);
      case 'Q':
        return Quadratic(origin);
      case 'A':
        return Arc(origin);
      case 'Z':
        return Close();
      default:
        return false;
    }
  }

  // After Z the next line opens a new contour at the point to which Close returned.
  std::vector<Vec2>& Points() {
    if (outline_.empty() || outline_.back().closed) outline_.push_back({{at_}, false});
    return outline_.back().points;
  }

  // A number that failed is caught here, before its point reaches the outline.
  bool LineTo(Vec2 point) {
    if (in_.Failed()) return false;
    Points().push_back(point);
    at_ = point;
    return true;
  }

  bool Close() {
    at_ = Points().front();
    outline_.back().closed = true;
    return true;
  }

  bool Curve(Vec2 first, Vec2 second, Vec2 end) {
    const Vec2 start = at_;
    // Stops one step short, so that the last point is `end` itself, free of rounding.
    for (int i = 1; i < kCurveSteps; ++i) {
      const float t = static_cast<float>(i) / kCurveSteps;
      const float u = 1 - t;
      LineTo(start * (u * u * u) + first * (3 * u * u * t) + second * (3 * u * t * t) + end * (t * t * t));
    }
    return LineTo(end);
  }

  bool Cubic(Vec2 first, Vec2 origin) {
    const Vec2 second = origin + in_.Point();
    const Vec2 end = origin + in_.Point();
    // With second {8, 4} and end {10, 0} this is {2, -4}, so a following S gets {12, -4} as its
    // first control point.
    leaving_ = end - second;
    return Curve(first, second, end);
  }

  bool Quadratic(Vec2 origin) {
    const Vec2 control = origin + in_.Point();
    const Vec2 end = origin + in_.Point();
    // The same curve as a cubic one: its control points lie two thirds of the way from each end to
    // the single control point.
    return Curve(at_ + (control - at_) * (2.f / 3), end + (control - end) * (2.f / 3), end);
  }

  // Arc works on the unit circle: the chord is scaled by the radii, which grow if they cannot span it.
  bool Arc(Vec2 origin) {
    Vec2 radii = in_.Point();
    const float tilt = in_.Number() * kPi / 180;
    const bool large = in_.Number() != 0;
    const bool forward = in_.Number() != 0;
    const Vec2 end = origin + in_.Point();
    if (radii.x <= 0 || radii.y <= 0 || end == at_ || in_.Failed()) return LineTo(end);

    Vec2 half = Turned((at_ - end) * 0.5f, -tilt);
    half = {half.x / radii.x, half.y / radii.y};
    // Radii of 5 for a chord of 20 give a reach of 2: the radii become 10 and the arc a half
    // circle.
    if (const float reach = half.Length(); reach > 1) {
      radii = radii * reach;
      half = half * (1 / reach);
    }
    // How far the centre lies from the chord's middle, in lengths of `half`: a length of 0.6 gives
    // 1.33, and 1.33 * 0.6 = 0.8. Rounding could take the root's argument below zero, hence the
    // max.
    const float aside = std::sqrt(std::max(0.f, 1 / (half.x * half.x + half.y * half.y) - 1));
    const Vec2 centre = Vec2{half.y, -half.x} * (large == forward ? -aside : aside);
    const float from = std::atan2(half.y - centre.y, half.x - centre.x);
    float sweep = std::atan2(-half.y - centre.y, -half.x - centre.x) - from;
    // The difference of two angles may run the wrong way round; a full turn gives it the sign that
    // `forward` asks for.
    if (forward != (sweep > 0)) sweep += forward ? 2 * kPi : -2 * kPi;
    if (!std::isfinite(sweep)) return LineTo(end);

    const Vec2 middle = (at_ + end) * 0.5f + Turned({centre.x * radii.x, centre.y * radii.y}, tilt);
    AddArc(Points(), middle, radii, from, sweep, tilt);
    // The arc's last point makes way for the exact end, which LineTo adds while it moves at_.
    Points().pop_back();
    return LineTo(end);
  }

  Scanner in_;
  Outline outline_;
  Vec2 at_{};
  Vec2 leaving_{};  // Direction in which the last cubic curve ended.
};

// Needs at least three points, the first three not in one line, since that corner alone decides
// the direction.
void AddConvex(Outline& area, std::vector<Vec2> points) {
  if (Turn(points[1] - points[0], points[2] - points[1]) < 0) std::reverse(points.begin(), points.end());
  area.push_back({std::move(points), true});
}

// The two points must differ, or the length divides by zero; Stroke ensures this through
// DistinctPoints. A negative distance gives the other side.
Vec2 SideOf(Vec2 from, Vec2 to, float distance) {
  const Vec2 along = to - from;
  return Vec2{-along.y, along.x} * (distance / along.Length());
}

void AddJoin(Outline& area, Vec2 before, Vec2 corner, Vec2 after, const Pen& pen) {
  const float radius = pen.width / 2;
  // The gap between two lines opens on the side away from the turn.
  const float outwards = Turn(corner - before, after - corner) > 0 ? -radius : radius;
  const Vec2 in = SideOf(before, corner, outwards);
  const Vec2 out = SideOf(corner, after, outwards);
  const Vec2 between = (in + out) * 0.5f;
  // A line that doubles back has opposite sides, so `between` is zero there and the floor keeps
  // the division finite.
  const float stretch = radius / std::max(between.Length(), 1e-6f);
  // Below 1.01, a turn of about 16 degrees, the pointed join looks the same and spares a whole
  // circle at each step of a curve.
  if (pen.roundJoins && stretch > 1.01f) {
    area.push_back(EllipseContour(corner, {radius, radius}));
  } else if (stretch > kMitreLimit) {
    AddConvex(area, {corner, corner + in, corner + out});
  } else {
    // The tip of the mitre: for radius 2 with sides {0, 2} and {2, 0}, `between` is {1, 1},
    // stretch squared is 2 and the tip lies at {2, 2}.
    AddConvex(area, {corner, corner + in, corner + between * (stretch * stretch), corner + out});
  }
}

std::vector<Vec2> DistinctPoints(const Contour& contour) {
  const auto same = [](Vec2 a, Vec2 b) { return Distance(a, b) < 1e-3f; };
  std::vector<Vec2> points = contour.points;
  points.erase(std::unique(points.begin(), points.end(), same), points.end());
  // The closing line is implied, so a repeated first point would only add a line of no length.
  if (contour.closed && points.size() > 1 && same(points.front(), points.back())) points.pop_back();
  return points;
}

}  // namespace

Outline ParsePath(std::string_view data) {
  return PathReader(data).Read();
}

std::vector<Vec2> ParsePoints(std::string_view list) {
  std::vector<Vec2> points;
  for (Scanner in(list); in.More();) {
    const Vec2 point = in.Point();
    if (!in.Failed()) points.push_back(point);
  }
  return points;
}

Contour EllipseContour(Vec2 centre, Vec2 radii) {
  Contour contour{{}, true};
  AddArc(contour.points, centre, radii, 0, 2 * kPi);
  return contour;
}

Contour RoundedBoxContour(Vec2 corner, Vec2 size, float radius) {
  // A box of 10 by 4 with radius 3 gets radii of 3 and 2, so opposite corners never overlap.
  const Vec2 radii{std::min(radius, size.x / 2), std::min(radius, size.y / 2)};
  const Vec2 low = corner + radii;
  const Vec2 high = corner + size - radii;
  Contour contour{{}, true};
  float angle = 0;
  for (const Vec2 centre : {high, Vec2{low.x, high.y}, low, Vec2{high.x, low.y}}) {
    AddArc(contour.points, centre, radii, angle, kPi / 2);
    angle += kPi / 2;
  }
  return contour;
}

Outline Stroke(const Outline& outline, const Pen& pen) {
  const float radius = pen.width / 2;
  Outline area;
  for (const Contour& contour : outline) {
    const std::vector<Vec2> points = DistinctPoints(contour);
    const size_t count = points.size();
    if (count == 0) continue;
    // A closed square has 4 lines, an open run of 4 points has 3. Two points give one line even if
    // closed, and a single point none, so only round caps can show it.
    const size_t lines = contour.closed && count > 2 ? count : count - 1;
    for (size_t i = 0; i < lines; ++i) {
      const Vec2 from = points[i];
      const Vec2 to = points[(i + 1) % count];
      const Vec2 side = SideOf(from, to, radius);
      AddConvex(area, {from + side, to + side, to - side, from - side});
      // The last line of an open contour has no join; in a closed one the indices wrap round to
      // the first lines.
      if (i + 1 < lines || lines == count) AddJoin(area, from, to, points[(i + 2) % count], pen);
    }
    if (pen.roundCaps && !contour.closed) {
      area.push_back(EllipseContour(points.front(), {radius, radius}));
      area.push_back(EllipseContour(points.back(), {radius, radius}));
    }
  }
  return area;
}

}  // namespace engine::ui
