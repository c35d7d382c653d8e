// Conversions between the battle's space and its ground plane, whose second coordinate is the world's z. Angles are
// degrees and grow from +x towards +z.
#pragma once

#include "engine/fixed/FPVector.h"
#include "game/Common.h"

namespace game {

constexpr FPVec2 OnGround(FPVec3 point) {
  return {point.x, point.z};
}

constexpr FPVec3 InSpace(FPVec2 point) {
  return {point.x, 0, point.y};
}

constexpr FP ToDegrees(FP radians) {
  return radians * (180 / FP::Pi());
}

struct TSVectorExtensions {
  FIELDS(TSVectorExtensions)

  static Vec3 ToWorldVector(FPVec2 v);
  static FPVec3 ToWorldTSVector(FPVec2 v);
  static FPVec2 ToWorldTSVector2(FPVec3 p);
  static Quat ToSafeQuaternion(FPQuat q);  // a quaternion of zeros becomes one that does not turn

  static FP Cross(FPVec2 a, FPVec2 b);
  static FPVec2 DoRotate(FPVec2 v, FP angle);
  static FPVec2 SetMagnitude(FPVec2 v, FP length);

  // GetRotateAngle returns an angle from 0 to below 360.
  static FP GetRotateAngle(FPVec2 v);
  static FP GetRotateAngle(FPVec2 a, FPVec2 b);
  // GetAngle returns an angle from above -180 to 180.
  static FP GetAngle(FPVec2 v);
  static FP GetAngle(FPVec2 a, FPVec2 b);
};

}  // namespace game
