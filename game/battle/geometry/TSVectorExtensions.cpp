/*
 * Turns flat vectors into spatial ones and back, and measures or applies turns on the ground. The
 * two forms of GetAngle fold the full-circle result of GetRotateAngle into a signed one, so a
 * change to the latter reaches both. Nothing here keeps state between calls.
 */
#include "game/battle/geometry/TSVectorExtensions.h"

namespace game {
namespace {

// 270 becomes -90, while exactly 180 stays 180.
FP SignedAngle(FP angle) {
  return angle > 180 ? angle - 360 : angle;
}

}  // namespace

using script::overload;

Vec3 TSVectorExtensions::ToWorldVector(FPVec2 v) {
  HOOK(&TSVectorExtensions::ToWorldVector, v);
  return InSpace(v).ToFloat();
}

FPVec3 TSVectorExtensions::ToWorldTSVector(FPVec2 v) {
  HOOK(&TSVectorExtensions::ToWorldTSVector, v);
  return InSpace(v);
}

FPVec2 TSVectorExtensions::ToWorldTSVector2(FPVec3 p) {
  HOOK(&TSVectorExtensions::ToWorldTSVector2, p);
  return OnGround(p);
}

Quat TSVectorExtensions::ToSafeQuaternion(FPQuat q) {
  HOOK(&TSVectorExtensions::ToSafeQuaternion, q);
  // The comparison is exact: a quaternion with even one tiny component is converted as it is.
  return q == FPQuat{0, 0, 0, 0} ? Quat{} : q.ToFloat();
}

FP TSVectorExtensions::Cross(FPVec2 a, FPVec2 b) {
  HOOK(&TSVectorExtensions::Cross, a, b);
  return a.x * b.y - b.x * a.y;
}

FPVec2 TSVectorExtensions::DoRotate(FPVec2 v, FP angle) {
  HOOK(&TSVectorExtensions::DoRotate, v, angle);
  const FP radians = angle * (FP::Pi() / 180);
  const FP cos = Cos(radians), sin = Sin(radians);
  // A quarter turn takes (1, 0) to (0, 1), up to rounding.
  return {v.x * cos - v.y * sin, v.y * cos + v.x * sin};
}

FPVec2 TSVectorExtensions::SetMagnitude(FPVec2 v, FP length) {
  HOOK(&TSVectorExtensions::SetMagnitude, v, length);
  // v must not be zero, because its length is the divisor. For (3, 4) and a length of 10 the
  // factor is 2, which gives (6, 8).
  return v * (length / v.Length());
}

FP TSVectorExtensions::GetRotateAngle(FPVec2 v) {
  HOOK(overload<FP(FPVec2)>(&TSVectorExtensions::GetRotateAngle), v);
  // Acos covers only half a circle, so the sign of y picks the half: (0, -1) gives 90 here and 270
  // below. The cap removes rounding above 180.
  const FP angle = std::min<FP>(ToDegrees(Acos(v.x / v.Length())), 180);
  return v.y < 0 ? 360 - angle : angle;
}

FP TSVectorExtensions::GetRotateAngle(FPVec2 a, FPVec2 b) {
  HOOK(overload<FP(FPVec2, FPVec2)>(&TSVectorExtensions::GetRotateAngle), a, b);
  constexpr FP kTolerance = FP(1) / 1'000'000;
  a = a.Normalized();
  b = b.Normalized();
  const FP cosine = Dot(a, b);
  // Nearly parallel vectors snap to exactly 0 or 180, so a cosine that rounding has pushed
  // slightly past 1 or -1 does not reach Acos.
  if (Abs(cosine - 1) <= kTolerance) return 0;
  if (Abs(cosine + 1) <= kTolerance) return 180;
  const FP angle = Acos(cosine);
  // A negative cross product means that b lies on the far side of a: from (1, 0) to (0, -1) it is
  // -1, and 90 becomes 270.
  return ToDegrees(Cross(a, b) < 0 ? FP::Pi() * 2 - angle : angle);
}

FP TSVectorExtensions::GetAngle(FPVec2 v) {
  HOOK(overload<FP(FPVec2)>(&TSVectorExtensions::GetAngle), v);
  return SignedAngle(GetRotateAngle(v));
}

FP TSVectorExtensions::GetAngle(FPVec2 a, FPVec2 b) {
  HOOK(overload<FP(FPVec2, FPVec2)>(&TSVectorExtensions::GetAngle), a, b);
  return SignedAngle(GetRotateAngle(a, b));
}

TYPES(TSVectorExtensions);

}  // namespace game
