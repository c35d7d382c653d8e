// Colours as numbers, spans of time as text, and a little plane geometry.
#pragma once

#include <string>

#include "engine/core/Random.h"
#include "game/Common.h"

namespace game {

struct TextureTools {
  static Color HexToColor(const std::string& hex);  // "RRGGBBAA"; anything else throws
};

struct MathTools {
  // Packed colours have red in the highest byte and alpha in the lowest.
  static Color IntToColor(int32_t val);
  static Color HexToColor(uint32_t val);
  static int32_t ColorToInt(Color c);

  // SecondHours uses the shortest of three patterns that is enough for the time. In each pattern, {0} is the seconds,
  // {1} the minutes and {2} the hours; the last three arguments are their number patterns, such as "00".
  static std::string SecondHours(int second, const std::string& secondsFormat, const std::string& minutesFormat,
                                 const std::string& hoursFormat, const std::string& secondFormat = {},
                                 const std::string& minuteFormat = {}, const std::string& hourFormat = {});

  // RayCrossRect returns where a ray that starts inside the rectangle leaves it; (0, 0) if it starts outside.
  static Vec2 RayCrossRect(Vec2 rayOrigin, Vec2 rayDirect, Rect rect);

  template <class T>
  static std::vector<T> RandomSortList(std::vector<T> list) {
    for (int end = int(list.size()); end > 1; --end) std::swap(list[end - 1], list[Random::Range(0, end)]);
    return list;
  }

  // The sign of EvaluatePointToLine says on which side of the directed line the point lies.
  static float EvaluatePointToLine(Vec2 point, Vec2 from, Vec2 to);
  static bool IsCircleIntersectLineSeg(Vec2 centre, float radius, Vec2 from, Vec2 to);
  // The fan reaches from `apex` to `tip` and has an angle of `theta` radians in all.
  static bool IsCircleIntersectFan(Vec2 centre, float radius, Vec2 apex, Vec2 tip, float theta);
  static bool IsPointInTriangle(Vec2 point, Vec2 a, Vec2 b, Vec2 c);
};

}  // namespace game
