/*
 * Converts colours to and from packed integers, writes times as text, and answers questions of
 * plane geometry without keeping any state. The circle, fan and triangle tests build on each
 * other: EvaluatePointToLine gives the side of a line, IsCircleIntersectLineSeg the reach to an
 * edge, and the fan test combines both.
 */
#include "game/framework/tools/MathTools.h"

#include "engine/core/Format.h"
#include "engine/script/Value.h"

namespace game {
namespace {

// Turns from the x axis towards the y axis: (1, 0) by a quarter turn becomes (0, 1).
Vec2 Turned(Vec2 v, float radians) {
  return {v.x * std::cos(radians) - v.y * std::sin(radians), v.x * std::sin(radians) + v.y * std::cos(radians)};
}

const bool kMathToolsExposed = script::Expose<&MathTools::RandomSortList<script::Value>>("MathTools");

}  // namespace

Color TextureTools::HexToColor(const std::string& hex) {
  HOOK(&TextureTools::HexToColor, hex);
  if (hex.size() < 8) throw std::invalid_argument("not eight hexadecimal digits: " + hex);
  return Color::FromText("#" + hex.substr(0, 8));
}

// The cast keeps the bits, so -1 becomes 0xFFFFFFFF, opaque white. Shifting the signed value would
// drag its sign into red.
Color MathTools::IntToColor(int32_t val) {
  HOOK(&MathTools::IntToColor, val);
  return HexToColor(uint32_t(val));
}

Color MathTools::HexToColor(uint32_t val) {
  HOOK(&MathTools::HexToColor, val);
  return Color{float(val >> 24), float(val >> 16 & 255), float(val >> 8 & 255), float(val & 255)} * (1.0f / 255);
}

int32_t MathTools::ColorToInt(Color c) {
  HOOK(&MathTools::ColorToInt, c);
  // Rounding brings a channel made from n / 255 back to n, where cutting off could give n - 1.
  // Channels must be from 0 to 1 to stay within their eight bits.
  return RoundToInt(c.r * 255) << 24 | RoundToInt(c.g * 255) << 16 | RoundToInt(c.b * 255) << 8 | RoundToInt(c.a * 255);
}

std::string MathTools::SecondHours(int second, const std::string& secondsFormat, const std::string& minutesFormat,
                                   const std::string& hoursFormat, const std::string& secondFormat,
                                   const std::string& minuteFormat, const std::string& hourFormat) {
  HOOK(&MathTools::SecondHours, second, secondsFormat, minutesFormat, hoursFormat, secondFormat, minuteFormat,
       hourFormat);
  if (second <= -60) return "";
  const std::string& pattern = second >= 3600 ? hoursFormat : second >= 60 ? minutesFormat : secondsFormat;
  const auto written = [](int number, const std::string& format) { return Format("{0:" + format + "}", number); };
  // For 3725 the numbers are 5 seconds, 62 % 60 = 2 minutes and 1 hour. Division cuts towards
  // zero, so -59 to -1 come out as negative seconds in the shortest pattern.
  return Format(pattern, written(second % 60, secondFormat), written(second / 60 % 60, minuteFormat),
                written(second / 3600, hourFormat));
}

Vec2 MathTools::RayCrossRect(Vec2 rayOrigin, Vec2 rayDirect, Rect rect) {
  HOOK(&MathTools::RayCrossRect, rayOrigin, rayDirect, rect);
  if (!rect.Contains(rayOrigin)) return {};
  // The ray can only leave through the two sides it heads for, so one x and one y are enough.
  const Vec2 edge{rayDirect.x > 0 ? rect.Max().x : rect.x, rayDirect.y > 0 ? rect.Max().y : rect.y};
  if (rayDirect.x == 0) return {rayOrigin.x, edge.y};
  const float y = rayOrigin.y + rayDirect.y / rayDirect.x * (edge.x - rayOrigin.x);
  if (y >= rect.y && y <= rect.Max().y) return {edge.x, y};
  // The division is sound: with a level ray, y would equal the origin's y, which is inside, and
  // the line above would have returned.
  return {rayOrigin.x + rayDirect.x / rayDirect.y * (edge.y - rayOrigin.y), edge.y};
}

// Positive means right of the direction of travel, with y upwards: from (0, 0) to (0, 1), the
// point (1, 0) gives 1. Zero is on the line.
float MathTools::EvaluatePointToLine(Vec2 point, Vec2 from, Vec2 to) {
  HOOK(&MathTools::EvaluatePointToLine, point, from, to);
  return (to.y - from.y) * (point.x - from.x) - (to.x - from.x) * (point.y - from.y);
}

bool MathTools::IsCircleIntersectLineSeg(Vec2 centre, float radius, Vec2 from, Vec2 to) {
  HOOK(&MathTools::IsCircleIntersectLineSeg, centre, radius, from, to);
  const Vec2 direction = (to - from).Normalized();
  // The centre is projected onto the line, and the clamp holds the result between the two ends.
  const Vec2 nearest = from + direction * std::clamp(Dot(centre - from, direction), 0.0f, Distance(from, to));
  return (centre - nearest).SqrLength() <= radius * radius;
}

bool MathTools::IsCircleIntersectFan(Vec2 centre, float radius, Vec2 apex, Vec2 tip, float theta) {
  HOOK(&MathTools::IsCircleIntersectFan, centre, radius, apex, tip, theta);
  if (Distance(centre, apex) > Distance(tip, apex) + radius) return false;
  const Vec2 a = apex + Turned(tip - apex, theta / 2);
  const Vec2 b = apex + Turned(tip - apex, -theta / 2);
  // The second edge is taken towards the apex, so that "inside" is the same sign for both. A
  // centre outside the wedge can still touch an edge, which the segment tests find.
  return (EvaluatePointToLine(centre, apex, a) >= 0 && EvaluatePointToLine(centre, b, apex) >= 0) ||
         IsCircleIntersectLineSeg(centre, radius, apex, a) || IsCircleIntersectLineSeg(centre, radius, apex, b);
}

bool MathTools::IsPointInTriangle(Vec2 point, Vec2 a, Vec2 b, Vec2 c) {
  HOOK(&MathTools::IsPointInTriangle, point, a, b, c);
  const auto [least, most] = std::minmax(
      {EvaluatePointToLine(point, a, b), EvaluatePointToLine(point, b, c), EvaluatePointToLine(point, c, a)});
  // Equal signs mean the same side of all three edges, whichever way round the corners are given.
  // A zero lets points on an edge count as inside.
  return least >= 0 || most <= 0;
}

}  // namespace game
