/*
 * Computes the operations that the header only declares: unit vectors, rotations from angles in
 * degrees, and the two products of a quaternion.
 */
#include "engine/fixed/FPVector.h"

namespace engine {
namespace {

template <class V>
V NormalizedOrZero(V vector) {
  const FP length = vector.Length();
  // Components that are all smaller than 2^-16 have squares that round to 0, so such a tiny vector
  // gives zero too.
  return length == 0 ? V{} : vector / length;
}

}  // namespace

FPVec2 FPVec2::Normalized() const {
  return NormalizedOrZero(*this);
}

FPVec3 FPVec3::Normalized() const {
  return NormalizedOrZero(*this);
}

FPQuat FPQuat::Euler(FPVec3 angles) {
  return AngleAxis(angles.y, {0, 1, 0}) * AngleAxis(angles.x, {1, 0, 0}) * AngleAxis(angles.z, {0, 0, 1});
}

FPQuat FPQuat::AngleAxis(FP angle, FPVec3 axis) {
  // Half the angle in radians: 90 degrees become 90 * Pi / 360, which is Pi / 4.
  const FP half = angle * FP::Pi() / 360;
  const FPVec3 part = axis.Normalized() * Sin(half);
  return {part.x, part.y, part.z, Cos(half)};
}

FPQuat FPQuat::operator*(const FPQuat& first) const {
  const FPVec3 a{x, y, z};
  const FPVec3 b{first.x, first.y, first.z};
  const FPVec3 part = b * w + a * first.w + Cross(a, b);
  return {part.x, part.y, part.z, w * first.w - Dot(a, b)};
}

// Equals q * v * inverse(q) for a quaternion of length 1, without building that product.
FPVec3 FPQuat::operator*(FPVec3 vector) const {
  const FPVec3 axis{x, y, z};
  const FPVec3 twice = Cross(axis, vector) * 2;
  return vector + twice * w + Cross(axis, twice);
}

}  // namespace engine
