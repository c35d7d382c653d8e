/*
 * Works out the longer formulas behind the vectors, rotations, matrices, colours and boxes.
 * Turning a vector and building a matrix both take the quaternion to have length one. FromAxes and
 * SlerpUnclamped therefore end in Normalized, while a product of quaternions is not normalized
 * again. Products of rotations or matrices apply their right-hand side first.
 */
#include "engine/core/Math.h"

#include <charconv>
#include <limits>

namespace engine {
namespace {

constexpr float kTiny = 1e-5f;

template <class V>
V NormalizedOrZero(V vector) {
  const float length = vector.Length();
  // A length of 1e-5 or less counts as zero, and so does not-a-number, because the comparison
  // fails.
  return length > kTiny ? vector / length : V{};
}

template <class V>
V Shortened(V vector, float maxLength) {
  // Comparing squares saves the root for vectors that are short enough already.
  return vector.SqrLength() > maxLength * maxLength ? vector.Normalized() * maxLength : vector;
}

float Dot(const Quat& a, const Quat& b) {
  return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

// FromAxes returns the rotation that turns the three axes to these. It starts from the quaternion's largest component,
// which is the most exact.
Quat FromAxes(Vec3 right, Vec3 up, Vec3 forward) {
  // Each branch builds the quaternion times four times one of its components, and Normalized
  // removes that factor. Unturned axes have trace 3 and give w = 4, hence 1. A half turn about x
  // has trace -1 and would give only zeros here; the next branch gives x = 4.
  if (const float trace = right.x + up.y + forward.z; trace > 0)
    return Quat{up.z - forward.y, forward.x - right.z, right.y - up.x, 1 + trace}.Normalized();
  if (right.x >= up.y && right.x >= forward.z)
    return Quat{1 + right.x - up.y - forward.z, right.y + up.x, right.z + forward.x, up.z - forward.y}.Normalized();
  if (up.y > forward.z)
    return Quat{up.x + right.y, 1 + up.y - right.x - forward.z, forward.y + up.z, forward.x - right.z}.Normalized();
  return Quat{forward.x + right.z, forward.y + up.z, 1 + forward.z - right.x - up.y, right.y - up.x}.Normalized();
}

}  // namespace

float Repeat(float value, float length) {
  const float rest = value - std::floor(value / length) * length;
  // A tiny negative value can round up to length itself, and a length of 0 gives not-a-number;
  // both end as 0.
  return rest >= 0 && rest < length ? rest : 0;
}

float DeltaAngle(float from, float to) {
  // From 350 to 10 the difference of -340 becomes 20; from 10 to 350 it is 340, hence -20.
  const float delta = Repeat(to - from, 360);
  return delta > 180 ? delta - 360 : delta;
}

Vec2 Vec2::Normalized() const {
  return NormalizedOrZero(*this);
}

Vec3 Vec3::Normalized() const {
  return NormalizedOrZero(*this);
}

float Distance(Vec2 a, Vec2 b) {
  return (a - b).Length();
}

float Distance(Vec3 a, Vec3 b) {
  return (a - b).Length();
}

float Angle(Vec3 a, Vec3 b) {
  // atan2 needs no unit vectors and stays exact near 0 and 180 degrees, where an arccosine loses
  // digits.
  return std::atan2(Cross(a, b).Length(), Dot(a, b)) * kRadToDeg;
}

Vec2 ClampLength(Vec2 vector, float maxLength) {
  return Shortened(vector, maxLength);
}

Vec3 ClampLength(Vec3 vector, float maxLength) {
  return Shortened(vector, maxLength);
}

Vec3 MoveTowards(Vec3 from, Vec3 to, float maxStep) {
  // The last step returns the target itself, so repeated calls arrive instead of overshooting.
  return Distance(from, to) <= maxStep ? to : from + (to - from).Normalized() * maxStep;
}

Quat Quat::Euler(Vec3 angles) {
  return AngleAxis(angles.y, Vec3::Up()) * AngleAxis(angles.x, Vec3::Right()) * AngleAxis(angles.z, Vec3::Forward());
}

Quat Quat::AngleAxis(float angle, Vec3 axis) {
  if (angle == 0 || axis == Vec3{}) return {};
  // A quaternion holds half the angle: 90 degrees about y gives about 0.707 for both y and w.
  const float half = angle * kDegToRad / 2;
  const Vec3 part = axis.Normalized() * std::sin(half);
  return {part.x, part.y, part.z, std::cos(half)};
}

Quat Quat::LookRotation(Vec3 forward, Vec3 up) {
  forward = forward.Normalized();
  if (forward == Vec3{}) return {};
  Vec3 right = Cross(up, forward).Normalized();
  // If up is zero or parallel to forward, the double cross product takes the part of a helper axis
  // at right angles to forward. The 0.9 keeps the helper from being nearly parallel too. The
  // result can be shorter than one, so it is normalized next.
  if (right == Vec3{}) right = Cross(Cross(forward, std::abs(forward.x) < 0.9f ? Vec3::Right() : Vec3::Up()), forward);
  right = right.Normalized();
  return FromAxes(right, Cross(forward, right), forward);
}

Vec3 Quat::EulerAngles() const {
  const Vec3 right = *this * Vec3::Right();
  const Vec3 up = *this * Vec3::Up();
  const Vec3 forward = *this * Vec3::Forward();
  const float level = forward.Flat().Length();
  // level is never negative, so x stays between -90 and 90 degrees. Euler({100, 0, 0}) comes back
  // as 80, 180, 180, which is the same rotation.
  Vec3 angles{std::atan2(-forward.y, level), std::atan2(forward.x, forward.z), std::atan2(right.y, up.y)};
  if (level < 1e-4f) angles = {angles.x, std::atan2(-right.z, right.x), 0};  // straight up or down: y takes all
  angles *= kRadToDeg;
  return {Repeat(angles.x, 360), Repeat(angles.y, 360), Repeat(angles.z, 360)};
}

Quat Quat::Normalized() const {
  const float length = std::sqrt(Dot(*this, *this));
  return length > kTiny ? Quat{x / length, y / length, z / length, w / length} : Quat{};
}

Quat Quat::operator*(const Quat& first) const {
  const Vec3 a{x, y, z};
  const Vec3 b{first.x, first.y, first.z};
  const Vec3 part = b * w + a * first.w + Cross(a, b);
  return {part.x, part.y, part.z, w * first.w - Dot(a, b)};
}

Vec3 Quat::operator*(Vec3 vector) const {
  const Vec3 axis{x, y, z};
  // This is the product of quaternion, vector and inverse multiplied out, which holds only at
  // length one.
  const Vec3 twice = Cross(axis, vector) * 2;
  return vector + twice * w + Cross(axis, twice);
}

float Angle(const Quat& a, const Quat& b) {
  const Quat between = a.Inverse() * b;
  // A quaternion and its negative are the same rotation, so the sign of w is dropped and the
  // result stays within 0 to 180.
  return 2 * std::atan2(Vec3{between.x, between.y, between.z}.Length(), std::abs(between.w)) * kRadToDeg;
}

Quat SlerpUnclamped(const Quat& from, const Quat& to, float t) {
  const float cosine = Dot(from, to);
  float a = 1 - t;
  float b = t;
  // For nearly equal rotations both sines approach zero, so the plain weights serve instead. The
  // usual division by the sine of the angle is left out, because Normalized rescales the sum.
  if (std::abs(cosine) < 0.9995f) {
    const float angle = std::acos(std::abs(cosine));
    a = std::sin(a * angle);
    b = std::sin(b * angle);
  }
  if (cosine < 0) b = -b;  // the short way
  return Quat{from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b, from.w * a + to.w * b}.Normalized();
}

Quat RotateTowards(const Quat& from, const Quat& to, float maxAngle) {
  const float angle = Angle(from, to);
  // With 90 degrees between them and a maxAngle of 30, t is 1/3.
  return angle <= maxAngle ? to : SlerpUnclamped(from, to, maxAngle / angle);
}

Mat4 Mat4::Trs(Vec3 position, const Quat& rotation, Vec3 scale) {
  const auto [x, y, z, w] = rotation;
  // r, u and f are where the rotation takes the three axes, each stretched by its scale; they
  // become the first three columns.
  const Vec3 r = Vec3{1 - 2 * (y * y + z * z), 2 * (x * y + w * z), 2 * (x * z - w * y)} * scale.x;
  const Vec3 u = Vec3{2 * (x * y - w * z), 1 - 2 * (x * x + z * z), 2 * (y * z + w * x)} * scale.y;
  const Vec3 f = Vec3{2 * (x * z + w * y), 2 * (y * z - w * x), 1 - 2 * (x * x + y * y)} * scale.z;
  return {{r.x, r.y, r.z, 0, u.x, u.y, u.z, 0, f.x, f.y, f.z, 0, position.x, position.y, position.z, 1}};
}

Mat4 Mat4::Inverse() const {
  const Vec3 a = Column(0), b = Column(1), c = Column(2), d = Column(3);
  const float x = m[3], y = m[7], z = m[11], w = m[15];
  // The bottom row x, y, z, w takes part as well, so projections can be inverted, not only
  // placements.
  const Vec3 s = Cross(a, b), t = Cross(c, d), u = a * y - b * x, v = c * w - d * z;
  const float determinant = Dot(s, v) + Dot(t, u);
  const Vec3 rows[] = {Cross(b, v) + t * y, Cross(v, a) - t * x, Cross(d, u) + s * w, Cross(u, c) - s * z};
  Mat4 inverse{{rows[0].x, rows[1].x, rows[2].x, rows[3].x, rows[0].y, rows[1].y, rows[2].y, rows[3].y,  //
                rows[0].z, rows[1].z, rows[2].z, rows[3].z, -Dot(b, t), Dot(a, t), -Dot(d, s), Dot(c, s)}};
  // A determinant of zero or below the normal float range gives factor 0: a uniform scale of 1e-13
  // has 1e-39 and counts as having no inverse.
  const float factor = std::isnormal(determinant) ? 1 / determinant : 0;
  for (float& value : inverse.m) value *= factor;
  return inverse;
}

Mat4 Mat4::operator*(const Mat4& first) const {
  Mat4 product;
  for (int column = 0; column < 16; column += 4) {
    const float* c = first.m + column;
    for (int row = 0; row < 4; ++row)
      product.m[column + row] = m[row] * c[0] + m[4 + row] * c[1] + m[8 + row] * c[2] + m[12 + row] * c[3];
  }
  return product;
}

Vec4 Mat4::operator*(Vec4 v) const {
  const Vec3 part = TransformVector({v.x, v.y, v.z}) + Column(3) * v.w;
  return {part.x, part.y, part.z, m[3] * v.x + m[7] * v.y + m[11] * v.z + m[15] * v.w};
}

std::optional<Color> Color::Parse(std::string_view text) {
  if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return std::nullopt;
  uint32_t value = 0;
  const char* end = text.data() + text.size();
  // Parsing stops at the first character that is no hexadecimal digit, so the end is reached only
  // if all of them are.
  if (std::from_chars(text.data() + 1, end, value, 16).ptr != end) return std::nullopt;
  // "#FF800080" splits into the colour FF8000 and the alpha 80, which is 128 / 255 or about 0.5.
  return text.size() == 7 ? Hex(value) : Hex(value >> 8, float(value & 255) / 255);
}

Color Color::FromText(std::string_view text) {
  if (const auto color = Parse(text)) return *color;
  throw std::runtime_error("not a colour: " + std::string(text));
}

bool Bounds::Contains(Vec3 point) const {
  return Intersects({point, point});
}

bool Bounds::Intersects(const Bounds& other) const {
  return min.x <= other.max.x && max.x >= other.min.x && min.y <= other.max.y && max.y >= other.min.y &&
         min.z <= other.max.z && max.z >= other.min.z;
}

std::optional<float> Bounds::Hit(const Ray& ray) const {
  // Starting at 0 gives 0 from inside and rules out boxes behind the ray, whose leave is negative.
  float enter = 0;
  float leave = std::numeric_limits<float>::infinity();
  for (const auto axis : {&Vec3::x, &Vec3::y, &Vec3::z}) {
    const float origin = ray.origin.*axis;
    const float direction = ray.direction.*axis;
    // A ray parallel to these two faces never crosses them, so it only has to start between them.
    // Dividing could give 0 / 0.
    if (direction == 0) {
      if (origin < min.*axis || origin > max.*axis) return std::nullopt;
      continue;
    }
    const float a = (min.*axis - origin) / direction;
    const float b = (max.*axis - origin) / direction;
    // The ray is in the box while it is between the faces on all axes: from the latest entry to
    // the earliest exit. A negative direction swaps a and b, hence min and max.
    enter = std::max(enter, std::min(a, b));
    leave = std::min(leave, std::max(a, b));
  }
  return enter <= leave ? std::optional(enter) : std::nullopt;
}

void Bounds::Include(Vec3 point) {
  min = {std::min(min.x, point.x), std::min(min.y, point.y), std::min(min.z, point.z)};
  max = {std::max(max.x, point.x), std::max(max.y, point.y), std::max(max.z, point.z)};
}

}  // namespace engine
