// Math.h has floating-point vectors, rotations, matrices and colours. Axes are left-handed with y up; angles are
// degrees.
// In files a vector is written [x, y, z] and a colour "#RRGGBB" or "#RRGGBBAA".
#pragma once

#include <algorithm>
#include <cmath>
#include <string_view>

#include "engine/core/Type.h"

namespace engine {

inline constexpr float kPi = 3.14159265358979f;
// The trigonometric functions take radians, so angles are converted just before and after them.
inline constexpr float kDegToRad = kPi / 180;
inline constexpr float kRadToDeg = 180 / kPi;

// Clamp01 returns 0 for not-a-number.
constexpr float Clamp01(float value) {
  // A comparison with not-a-number is false, which leads to the final 0.
  return value > 0 ? (value < 1 ? value : 1) : 0;
}

// A t outside 0 to 1 goes on past the ends: from 2 to 6 with t = 1.5 gives 8. T needs +, - and *
// by a float, so Quat has SlerpUnclamped instead.
template <class T>
constexpr T LerpUnclamped(const T& from, const T& to, float t) {
  return from + (to - from) * t;
}

// From 2 to 6, t = 0.25 gives 3 and t = 1.5 stops at 6.
template <class T>
constexpr T Lerp(const T& from, const T& to, float t) {
  return LerpUnclamped(from, to, Clamp01(t));
}

// from may be the larger one: from 10 to 0, the value 4 gives 0.6. Equal ends give 0, which avoids
// dividing by zero.
constexpr float InverseLerp(float from, float to, float value) {
  return from == to ? 0 : Clamp01((value - from) / (to - from));
}

// Repeated calls stop exactly at to: from 3 to 10 in steps of 4 gives 7, then 10. A negative
// maxStep moves away from it.
constexpr float MoveTowards(float from, float to, float maxStep) {
  return from < to ? std::min(from + maxStep, to) : std::max(from - maxStep, to);
}

// Repeat(-30, 360) is 330. A length of zero or less gives 0.
float Repeat(float value, float length);  // into [0, length)
float DeltaAngle(float from, float to);   // the short way, -180 to 180

// RoundToInt rounds halves to the even neighbour.
inline int RoundToInt(float value) {
  // In the default rounding mode 2.5 becomes 2 and 3.5 becomes 4.
  return int(std::lrint(value));
}

struct Vec2 {
  float x = 0;
  float y = 0;
  FIELDS(Vec2, x, y)

  constexpr float SqrLength() const { return x * x + y * y; }
  // To compare lengths, SqrLength with a squared limit is enough and saves the root.
  float Length() const { return std::sqrt(SqrLength()); }
  Vec2 Normalized() const;  // zero stays zero

  // This is exact, without a tolerance, so results that differ only by rounding are unequal.
  constexpr bool operator==(const Vec2&) const = default;
  constexpr Vec2 operator-() const { return {-x, -y}; }
  constexpr Vec2 operator+(Vec2 b) const { return {x + b.x, y + b.y}; }
  constexpr Vec2 operator-(Vec2 b) const { return {x - b.x, y - b.y}; }
  // Multiplies component by component; Dot gives the scalar product.
  constexpr Vec2 operator*(Vec2 b) const { return {x * b.x, y * b.y}; }
  constexpr Vec2 operator*(float k) const { return {x * k, y * k}; }
  constexpr Vec2 operator/(float k) const { return {x / k, y / k}; }
  constexpr Vec2& operator+=(Vec2 b) { return *this = *this + b; }
  constexpr Vec2& operator-=(Vec2 b) { return *this = *this - b; }
  constexpr Vec2& operator*=(float k) { return *this = *this * k; }
};

struct Vec3 {
  float x = 0;
  float y = 0;
  float z = 0;
  FIELDS(Vec3, x, y, z)

  static constexpr Vec3 One() { return {1, 1, 1}; }
  static constexpr Vec3 Right() { return {1, 0, 0}; }
  // Cross(Up(), Forward()) is Right(), the order that LookRotation relies on.
  static constexpr Vec3 Up() { return {0, 1, 0}; }
  static constexpr Vec3 Forward() { return {0, 0, 1}; }

  constexpr float SqrLength() const { return x * x + y * y + z * z; }
  float Length() const { return std::sqrt(SqrLength()); }
  Vec3 Normalized() const;                           // zero stays zero
  constexpr Vec3 Flat() const { return {x, 0, z}; }  // the part along the ground

  constexpr bool operator==(const Vec3&) const = default;
  constexpr Vec3 operator-() const { return {-x, -y, -z}; }
  constexpr Vec3 operator+(Vec3 b) const { return {x + b.x, y + b.y, z + b.z}; }
  constexpr Vec3 operator-(Vec3 b) const { return {x - b.x, y - b.y, z - b.z}; }
  constexpr Vec3 operator*(Vec3 b) const { return {x * b.x, y * b.y, z * b.z}; }
  constexpr Vec3 operator*(float k) const { return {x * k, y * k, z * k}; }
  constexpr Vec3 operator/(float k) const { return {x / k, y / k, z / k}; }
  constexpr Vec3& operator+=(Vec3 b) { return *this = *this + b; }
  constexpr Vec3& operator-=(Vec3 b) { return *this = *this - b; }
  constexpr Vec3& operator*=(float k) { return *this = *this * k; }
};

// As the operand of a Mat4, w = 1 makes it a point that is moved, and w = 0 a direction that is
// only turned and scaled.
struct Vec4 {
  float x = 0;
  float y = 0;
  float z = 0;
  float w = 0;
  FIELDS(Vec4, x, y, z, w)

  constexpr bool operator==(const Vec4&) const = default;
};

constexpr float Dot(Vec2 a, Vec2 b) {
  return a.x * b.x + a.y * b.y;
}

// For unit vectors this is the cosine of the angle between them: 1 if they are the same, 0 at
// right angles, -1 if opposite.
constexpr float Dot(Vec3 a, Vec3 b) {
  return a.x * b.x + a.y * b.y + a.z * b.z;
}

// Swapping a and b flips the sign. Parallel vectors give zero, which LookRotation uses to notice
// an unusable up.
constexpr Vec3 Cross(Vec3 a, Vec3 b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

float Distance(Vec2 a, Vec2 b);
float Distance(Vec3 a, Vec3 b);
// The result is 0 to 180 degrees and does not tell the direction of the turn.
float Angle(Vec3 a, Vec3 b);
Vec2 ClampLength(Vec2 vector, float maxLength);
Vec3 ClampLength(Vec3 vector, float maxLength);
Vec3 MoveTowards(Vec3 from, Vec3 to, float maxStep);

// The default turns nothing. A rotation has length one, and its negative is the same rotation,
// although == calls the two different.
struct Quat {
  float x = 0;
  float y = 0;
  float z = 0;
  float w = 1;
  FIELDS(Quat, x, y, z, w)

  static Quat Euler(Vec3 angles);  // turns about z, then x, then y
  static Quat AngleAxis(float angle, Vec3 axis);
  // forward is met exactly; up is only a hint, since the real up must be at right angles to it.
  static Quat LookRotation(Vec3 forward, Vec3 up = Vec3::Up());

  Vec3 EulerAngles() const;  // each 0 to 360
  Quat Normalized() const;
  // Negating the axis part gives the inverse only at length one.
  constexpr Quat Inverse() const { return {-x, -y, -z, w}; }

  constexpr bool operator==(const Quat&) const = default;
  // a * b turns by b first, then by a.
  Quat operator*(const Quat& first) const;
  Vec3 operator*(Vec3 vector) const;
};

float Angle(const Quat& a, const Quat& b);
// t is not clamped, so values outside 0 to 1 turn beyond from or to.
Quat SlerpUnclamped(const Quat& from, const Quat& to, float t);
Quat RotateTowards(const Quat& from, const Quat& to, float maxAngle);

// Mat4 keeps column after column, as GL takes them: m[column * 4 + row].
struct Mat4 {
  // The default is the identity. A translation is in m[12] to m[14].
  float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

  // Scales first, then rotates, then moves.
  static Mat4 Trs(Vec3 position, const Quat& rotation, Vec3 scale);

  // The fourth value of the column, from the bottom row, is left out.
  Vec3 Column(int index) const { return {m[index * 4], m[index * 4 + 1], m[index * 4 + 2]}; }
  Vec3 TransformVector(Vec3 v) const { return Column(0) * v.x + Column(1) * v.y + Column(2) * v.z; }
  // There is no division by w, so a projection needs the product with a Vec4 instead.
  Vec3 TransformPoint(Vec3 point) const { return TransformVector(point) + Column(3); }
  Mat4 Inverse() const;  // all zero if there is none

  Mat4 operator*(const Mat4& first) const;
  Vec4 operator*(Vec4 vector) const;
};

// A Color is as painted (sRGB), each channel 0 to 1.
struct Color {
  float r = 1;
  float g = 1;
  float b = 1;
  float a = 1;
  FIELDS(Color, r, g, b, a)

  static constexpr Color Hex(uint32_t rgb, float alpha = 1) {
    // 0xFF8000 gives 1, about 0.5 and 0. Dividing by 255 makes a full channel exactly 1, and bits
    // above the lowest 24 are ignored.
    return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
  }
  static constexpr Color White() { return {1, 1, 1, 1}; }
  static constexpr Color Black() { return {0, 0, 0, 1}; }
  static constexpr Color Clear() { return {0, 0, 0, 0}; }
  static std::optional<Color> Parse(std::string_view text);  // "#RRGGBB" or "#RRGGBBAA"
  static Color FromText(std::string_view text);              // the same, or throws

  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

  constexpr bool operator==(const Color&) const = default;
  // The operators include alpha and do not clamp, so a sum can exceed 1; LerpUnclamped builds on
  // them.
  constexpr Color operator+(Color c) const { return {r + c.r, g + c.g, b + c.b, a + c.a}; }
  constexpr Color operator-(Color c) const { return {r - c.r, g - c.g, b - c.b, a - c.a}; }
  constexpr Color operator*(Color c) const { return {r * c.r, g * c.g, b * c.b, a * c.a}; }
  constexpr Color operator*(float k) const { return {r * k, g * k, b * k, a * k}; }
};

// A Rect extends from its lower left corner.
struct Rect {
  float x = 0;
  float y = 0;
  float width = 0;
  float height = 0;
  FIELDS(Rect, x, y, width, height)

  constexpr Vec2 Min() const { return {x, y}; }
  // This corner itself is outside by Contains, so rectangles side by side do not share points.
  constexpr Vec2 Max() const { return {x + width, y + height}; }
  constexpr Vec2 Size() const { return {width, height}; }
  constexpr Vec2 Center() const { return Min() + Size() / 2; }

  // Points on the lower edges are inside, points on the upper ones outside.
  constexpr bool Contains(Vec2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
  constexpr bool operator==(const Rect&) const = default;
};

// direction may have any length: At and Bounds::Hit both measure in multiples of it, so At(*Hit)
// is the point of entry.
struct Ray {
  Vec3 origin{};
  Vec3 direction = Vec3::Forward();
  FIELDS(Ray, origin, direction)

  constexpr Vec3 At(float distance) const { return origin + direction * distance; }
};

// Bounds is a box along the axes.
struct Bounds {
  // min must not exceed max on any axis. The default is the single point at the origin, which
  // stays inside when Include adds others.
  Vec3 min{};
  Vec3 max{};
  FIELDS(Bounds, min, max)

  constexpr Vec3 Center() const { return (min + max) / 2; }
  constexpr Vec3 Size() const { return max - min; }
  // Points on any face are inside, unlike with Rect, and boxes that only touch do intersect.
  bool Contains(Vec3 point) const;
  bool Intersects(const Bounds& other) const;
  std::optional<float> Hit(const Ray& ray) const;  // the distance along the ray; 0 from inside
  void Include(Vec3 point);
};

}  // namespace engine
