/*
 * Turns keyed curves into changes of a part's pose: FromText resolves a channel's name to member
 * pointers, At reads a curve at a given second, and Set writes that number through the pointers.
 */
#include "engine/animation/Clip.h"

#include <stdexcept>

#include "engine/animation/Ease.h"

namespace engine {

Channel Channel::FromText(std::string_view text) {
  constexpr std::pair<std::string_view, Vec3 PartPose::*> kValues[] = {
      {"at", &PartPose::at}, {"turn", &PartPose::turn}, {"size", &PartPose::size}, {"spin", &PartPose::spin}};
  constexpr std::pair<std::string_view, float Vec3::*> kAxes[] = {
      {"", nullptr}, {" x", &Vec3::x}, {" y", &Vec3::y}, {" z", &Vec3::z}};
  for (const auto& [valueName, value] : kValues)
    for (const auto& [axisName, axis] : kAxes)
      if (text.starts_with(valueName) && text.substr(valueName.size()) == axisName) return {value, axis};
  throw std::runtime_error("no curve can change \"" + std::string(text) + "\"");
}

void Channel::Set(PartPose& pose, float to) const {
  if (axis)
    (pose.*value).*axis = to;
  else
    pose.*value = {to, to, to};
}

float Curve::At(float seconds) const {
  if (keys.empty()) return 0;
  if (repeats && keys.back().x > 0) seconds = Repeat(seconds, keys.back().x);
  // Keys must ascend in time. Of two keys at the same second the later one wins, which makes a
  // jump. Before the first key and after the last, the curve keeps their values.
  const auto next = std::find_if(keys.begin(), keys.end(), [seconds](Vec2 key) { return key.x > seconds; });
  if (next == keys.begin()) return next->y;
  const Vec2 last = *(next - 1);
  if (next == keys.end()) return last.y;
  const float t = InverseLerp(last.x, next->x, seconds);
  return Lerp(last.y, next->y, Eased(linear ? Ease::Linear : Ease::InOutSine, t));
}

}  // namespace engine
