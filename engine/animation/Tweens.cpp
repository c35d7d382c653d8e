/*
 * Builds tweens for an object's position, scale and rotation. Moves and scalings pair a getter
 * with a setter and leave the rest to Value; punches and shakes work out a list of offsets and
 * give it to Swing. The start value is read when the tween begins, not when it is made. The
 * closures hold the object by reference, which works because a tween calls nothing once its target
 * is gone.
 */
#include "engine/animation/Tweens.h"

#include "engine/animation/Scatter.h"

namespace engine::tween {
namespace {

// A Property is one of an object's three-number properties, such as its position.
struct Property {
  Vec3 (Object::*get)() const;
  void (Object::*set)(Vec3);
};
constexpr Property kPosition{&Object::Position, &Object::SetPosition};
constexpr Property kLocalPosition{&Object::LocalPosition, &Object::SetLocalPosition};
constexpr Property kScale{&Object::LocalScale, &Object::SetLocalScale};

Tween Whole(Object& object, Property property, Vec3 to, float seconds) {
  const auto get = [&object, property] { return (object.*property.get)(); };
  const auto set = [&object, property](Vec3 value) { (object.*property.set)(value); };
  return Value(object, get, set, to, seconds);
}

Tween OneAxis(Object& object, Property property, float Vec3::*axis, float to, float seconds) {
  const auto get = [&object, property, axis] { return (object.*property.get)().*axis; };
  const auto set = [&object, property, axis](float value) {
    // The other two axes are read afresh at each step; values kept from the start would undo what
    // other tweens do to them.
    Vec3 whole = (object.*property.get)();
    whole.*axis = value;
    (object.*property.set)(whole);
  };
  return Value(object, get, set, to, seconds);
}

// Swing goes through the offsets at an even pace, starting from the property's current value and ending on it.
Tween Swing(Object& object, Property property, std::vector<Vec3> offsets, float seconds) {
  // A zero offset at each end makes the swing start and stop at rest, and ensures that there is at
  // least one leg.
  offsets.insert(offsets.begin(), Vec3{});
  offsets.push_back({});
  const auto begin = [&object, property, offsets]() -> Tween::Show {
    return [&object, property, offsets, rest = (object.*property.get)()](float t) {
      // With three offsets given there are five points and four legs: t = 0.375 gives place 1.5,
      // the middle of the second leg. At t = 1 the leg is held at the last one, whose end is the
      // rest value.
      const float place = Clamp01(t) * float(offsets.size() - 1);
      const size_t leg = std::min(size_t(place), offsets.size() - 2);
      const float along = Eased(Ease::InOutSine, place - float(leg));
      (object.*property.set)(rest + Lerp(offsets[leg], offsets[leg + 1], along));
    };
  };
  // Each leg is eased by itself, so the default ease over the whole would make the later swings
  // slower.
  return Tween(object, seconds, begin).SetEase(Ease::Linear);
}

int SwingCount(float seconds, int vibrato) {
  // Half a second at 10 gives 5 swings; very short times still give 2, one to each side.
  return std::max(int(seconds * float(vibrato)), 2);
}

Tween Punch(Object& object, Property property, Vec3 punch, float seconds, int vibrato) {
  const int count = SwingCount(seconds, vibrato);
  std::vector<Vec3> offsets;
  // The sign changes and the size shrinks with each swing: a count of 5 gives 1, -0.8, 0.6, -0.4
  // and 0.2 of the punch.
  for (int i = 0; i < count; ++i) offsets.push_back(punch * (float(i % 2 ? i - count : count - i) / float(count)));
  return Swing(object, property, std::move(offsets), seconds);
}

}  // namespace

Tween Move(Object& object, Vec3 to, float seconds) {
  return Whole(object, kPosition, to, seconds);
}

Tween MoveLocal(Object& object, Vec3 to, float seconds) {
  return Whole(object, kLocalPosition, to, seconds);
}

Tween MoveAxis(Object& object, float Vec3::*axis, float to, float seconds) {
  return OneAxis(object, kPosition, axis, to, seconds);
}

Tween MoveLocalAxis(Object& object, float Vec3::*axis, float to, float seconds) {
  return OneAxis(object, kLocalPosition, axis, to, seconds);
}

Tween Scale(Object& object, Vec3 to, float seconds) {
  return Whole(object, kScale, to, seconds);
}

Tween Turn(Object& object, Vec3 to, float seconds) {
  const auto begin = [&object, to]() -> Tween::Show {
    const Vec3 from = object.LocalRotation().EulerAngles();
    // From 350 to 10 the way is 20, so the angle ends at 370, which is the same rotation as 10.
    const Vec3 way{DeltaAngle(from.x, to.x), DeltaAngle(from.y, to.y), DeltaAngle(from.z, to.z)};
    return [&object, from, way](float t) { object.SetLocalRotation(Quat::Euler(from + way * t)); };
  };
  return {object, seconds, begin};
}

Tween PunchPosition(Object& object, Vec3 punch, float seconds, int vibrato) {
  return Punch(object, kLocalPosition, punch, seconds, vibrato);
}

Tween PunchScale(Object& object, Vec3 punch, float seconds, int vibrato) {
  return Punch(object, kScale, punch, seconds, vibrato);
}

Tween Shake(Object& object, Vec3 strength, float seconds, int vibrato, float randomness, bool fadeOut) {
  const int count = SwingCount(seconds, vibrato);
  std::vector<Vec3> offsets;
  float angle = Scatter::Between(0, 360);
  for (int i = 0; i < count; ++i) {
    // All offsets are drawn when the tween is made, so a Restart repeats the same shake.
    angle += 180 + Scatter::Between(-randomness, randomness);
    const Vec3 direction = Quat::Euler({0, Scatter::Between(-randomness, randomness), angle}) * Vec3::Right();
    offsets.push_back(direction * strength * (fadeOut ? float(count - i) / float(count) : 1));
  }
  return Swing(object, kLocalPosition, std::move(offsets), seconds);
}

}  // namespace engine::tween
