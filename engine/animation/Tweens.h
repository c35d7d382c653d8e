// These functions make tweens of an object's placement, and of any value that can be read and written.
#pragma once

#include "engine/animation/Tween.h"
#include "engine/scene/Object.h"

namespace engine::tween {

// Value starts from what `get` returns when the tween begins. Neither `get` nor `set` is called once the target is
// gone.
template <class T, class Get, class Set>
Tween Value(const Entry& target, Get get, Set set, T to, float seconds) {
  return {target, seconds, [=]() -> Tween::Show {
            return [=, from = T(get())](float t) { set(t == 1 ? to : LerpUnclamped(from, to, t)); };
          }};
}

Tween Move(Object& object, Vec3 to, float seconds);
Tween MoveLocal(Object& object, Vec3 to, float seconds);
// MoveAxis and MoveLocalAxis move along one axis, such as &Vec3::y; other tweens may move the other two.
Tween MoveAxis(Object& object, float Vec3::*axis, float to, float seconds);
Tween MoveLocalAxis(Object& object, float Vec3::*axis, float to, float seconds);
Tween Scale(Object& object, Vec3 to, float seconds);
// Turn leads to local Euler angles, each the short way.
Tween Turn(Object& object, Vec3 to, float seconds);

// PunchPosition and PunchScale swing around the local value and end on it. `vibrato` is the number of swings a second.
Tween PunchPosition(Object& object, Vec3 punch, float seconds, int vibrato = 10);
Tween PunchScale(Object& object, Vec3 punch, float seconds, int vibrato = 10);
// Each swing of a Shake goes the opposite way of the last, give or take `randomness` degrees.
Tween Shake(Object& object, Vec3 strength, float seconds, int vibrato = 10, float randomness = 90, bool fadeOut = true);

}  // namespace engine::tween
