// Fixed-point vectors and rotations, with the axes and the degrees of Math.h.
#pragma once

#include "engine/core/Math.h"
#include "engine/fixed/FP.h"

namespace engine {

struct FPVec2 {
  FP x{};
  FP y{};
  FIELDS(FPVec2, x, y)

  static constexpr FPVec2 FromFloat(Vec2 v) { return {FP::FromFloat(v.x), FP::FromFloat(v.y)}; }
  // A float has 24 significant bits, so FromFloat does not always lead back to the same vector.
  constexpr Vec2 ToFloat() const { return {x.ToFloat(), y.ToFloat()}; }

  // The sum saturates just below 2^31, so this and Length are right only for vectors up to about
  // 46,340 long.
  constexpr FP SqrLength() const { return x * x + y * y; }
  FP Length() const { return Sqrt(SqrLength()); }
  FPVec2 Normalized() const;  // zero stays zero

  // Compares bit for bit, with no tolerance for rounding.
  constexpr bool operator==(const FPVec2&) const = default;
  constexpr FPVec2 operator-() const { return {-x, -y}; }
  constexpr FPVec2 operator+(FPVec2 b) const { return {x + b.x, y + b.y}; }
  constexpr FPVec2 operator-(FPVec2 b) const { return {x - b.x, y - b.y}; }
  constexpr FPVec2 operator*(FP k) const { return {x * k, y * k}; }
  // Division by zero follows FP: {3, 0} / 0 gives {FP::Max(), 0}.
  constexpr FPVec2 operator/(FP k) const { return {x / k, y / k}; }
  constexpr FPVec2& operator+=(FPVec2 b) { return *this = *this + b; }
  constexpr FPVec2& operator-=(FPVec2 b) { return *this = *this - b; }
};

struct FPVec3 {
  FP x{};
  FP y{};
  FP z{};
  FIELDS(FPVec3, x, y, z)

  static constexpr FPVec3 FromFloat(Vec3 v) { return {FP::FromFloat(v.x), FP::FromFloat(v.y), FP::FromFloat(v.z)}; }
  constexpr Vec3 ToFloat() const { return {x.ToFloat(), y.ToFloat(), z.ToFloat()}; }

  constexpr FP SqrLength() const { return x * x + y * y + z * z; }
  FP Length() const { return Sqrt(SqrLength()); }
  FPVec3 Normalized() const;  // zero stays zero

  constexpr bool operator==(const FPVec3&) const = default;
  constexpr FPVec3 operator-() const { return {-x, -y, -z}; }
  constexpr FPVec3 operator+(FPVec3 b) const { return {x + b.x, y + b.y, z + b.z}; }
  constexpr FPVec3 operator-(FPVec3 b) const { return {x - b.x, y - b.y, z - b.z}; }
  constexpr FPVec3 operator*(FP k) const { return {x * k, y * k, z * k}; }
  constexpr FPVec3 operator/(FP k) const { return {x / k, y / k, z / k}; }
  constexpr FPVec3& operator+=(FPVec3 b) { return *this = *this + b; }
  constexpr FPVec3& operator-=(FPVec3 b) { return *this = *this - b; }
};

// Dot is a template, so that Dot({…}, {…}) still means the floating-point one.
template <std::same_as<FPVec2> V>
constexpr FP Dot(V a, V b) {
  // Each product is rounded down by itself, so the sum may lie up to two steps of 2^-32 below the
  // exact value.
  return a.x * b.x + a.y * b.y;
}

template <std::same_as<FPVec3> V>
constexpr FP Dot(V a, V b) {
  return a.x * b.x + a.y * b.y + a.z * b.z;
}

template <std::same_as<FPVec3> V>
constexpr V Cross(V a, V b) {
  // The order matters, for swapping a and b flips the sign: x cross y gives {0, 0, 1}, y cross x
  // gives {0, 0, -1}.
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

// A rotation whose x, y, z are the unit axis times the sine of half the angle, and whose w is the
// cosine. Turning vectors relies on a length of 1, and no operator here restores it after
// rounding.
struct FPQuat {
  FP x{};
  FP y{};
  FP z{};
  // With x, y and z at 0, this makes the default the rotation that changes nothing.
  FP w = 1;
  FIELDS(FPQuat, x, y, z, w)

  static FPQuat Euler(FPVec3 angles);  // turns about z, then x, then y
  static FPQuat AngleAxis(FP angle, FPVec3 axis);

  constexpr Quat ToFloat() const { return {x.ToFloat(), y.ToFloat(), z.ToFloat(), w.ToFloat()}; }
  // Flipping the axis undoes the turn. This is the inverse only for length 1, as nothing is
  // divided.
  constexpr FPQuat Inverse() const { return {-x, -y, -z, w}; }

  // q and its negation turn vectors alike but compare unequal.
  constexpr bool operator==(const FPQuat&) const = default;
  // The right operand acts first: (a * b) * v turns v by b, then by a.
  FPQuat operator*(const FPQuat& first) const;
  FPVec3 operator*(FPVec3 vector) const;
};

}  // namespace engine
