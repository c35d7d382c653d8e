#include "engine/render/Solid.h"

#include "engine/assets/Resources.h"
#include "engine/core/Dictionary.h"
#include "engine/core/Log.h"

namespace engine {
namespace {

constexpr int kDomeRings = 4;
constexpr int kCapsuleRings = 3;

// A Ring is a circle around the y axis, as shares of the solid's size.
struct Ring {
  float radius = 0;
  float height = 0;
};

std::vector<SolidFace> Lathe(const std::vector<Ring>& rings, int sides) {
  const auto corner = [sides](Ring ring, int side) {
    const float angle = (float(side) + 0.5f) * 2 * kPi / float(sides);
    return Vec3{std::sin(angle) * ring.radius, ring.height, std::cos(angle) * ring.radius};
  };
  std::vector<SolidFace> faces;
  for (size_t i = 1; i < rings.size(); ++i) {
    const Ring low = rings[i - 1], high = rings[i];
    for (int side = 0; side < sides; ++side) {
      SolidFace& face = faces.emplace_back(SolidFace{corner(low, side), corner(high, side)});
      if (high.radius > 0) face.push_back(corner(high, side + 1));
      if (low.radius > 0) face.push_back(corner(low, side + 1));
    }
  }
  for (const Ring end : {rings.front(), rings.back()}) {
    if (end.radius <= 0) continue;
    SolidFace& lid = faces.emplace_back();
    for (int side = 0; side < sides; ++side) lid.push_back(corner(end, side));
  }
  return faces;
}

// Cap returns the rings from the rim to the pole.
std::vector<Ring> Cap(int steps, float rimHeight, float rise) {
  std::vector<Ring> rings;
  for (int step = 0; step < steps; ++step) {
    const float angle = kPi / 2 * float(step) / float(steps);
    rings.push_back({0.5f * std::cos(angle), rimHeight + rise * std::sin(angle)});
  }
  rings.push_back({0, rimHeight + rise});
  return rings;
}

std::vector<Ring> CapsuleRings(Vec3 size) {
  const float rise = size.y > size.x ? 0.5f * size.x / size.y : 0.5f;
  std::vector<Ring> rings = Cap(kCapsuleRings, rise - 0.5f, -rise);
  std::reverse(rings.begin(), rings.end());
  for (const Ring ring : Cap(kCapsuleRings, 0.5f - rise, rise)) rings.push_back(ring);
  return rings;
}

std::vector<SolidFace> Prism(const std::vector<Vec2>& points) {
  const auto corner = [&](size_t i, float z) { return Vec3{points[i].x, points[i].y, z}; };
  std::vector<SolidFace> faces(2);
  for (size_t i = 0; i < points.size(); ++i) {
    const size_t next = (i + 1) % points.size();
    faces[0].push_back(corner(i, -0.5f));
    faces[1].push_back(corner(i, 0.5f));
    faces.push_back({corner(i, -0.5f), corner(next, -0.5f), corner(next, 0.5f), corner(i, 0.5f)});
  }
  return faces;
}

std::vector<SolidFace> Icosphere(int cuts) {
  constexpr float g = 1.618034f;
  constexpr Vec3 kCorners[] = {{-1, g, 0},  {1, g, 0},  {-1, -g, 0}, {1, -g, 0}, {0, -1, g},  {0, 1, g},
                               {0, -1, -g}, {0, 1, -g}, {g, 0, -1},  {g, 0, 1},  {-g, 0, -1}, {-g, 0, 1}};
  constexpr int kTriangles[][3] = {{0, 11, 5},  {0, 5, 1},  {0, 1, 7},  {0, 7, 10}, {0, 10, 11}, {1, 5, 9}, {5, 11, 4},
                                   {11, 10, 2}, {10, 7, 6}, {7, 1, 8},  {3, 9, 4},  {3, 4, 2},   {3, 2, 6}, {3, 6, 8},
                                   {3, 8, 9},   {4, 9, 5},  {2, 4, 11}, {6, 2, 10}, {8, 6, 7},   {9, 8, 1}};
  std::vector<SolidFace> faces;
  for (const auto& triangle : kTriangles) {
    const Vec3 a = kCorners[triangle[0]], b = kCorners[triangle[1]], c = kCorners[triangle[2]];
    const auto at = [&](int i, int j) {
      return (a * float(cuts - i - j) + b * float(i) + c * float(j)).Normalized() * 0.5f;
    };
    for (int i = 0; i < cuts; ++i) {
      for (int j = 0; i + j < cuts; ++j) {
        faces.push_back({at(i, j), at(i + 1, j), at(i, j + 1)});
        if (i + j + 1 < cuts) faces.push_back({at(i + 1, j), at(i + 1, j + 1), at(i, j + 1)});
      }
    }
  }
  return faces;
}

std::vector<SolidFace> UnitFaces(const Solid& solid) {
  const int sides = std::clamp(solid.sides, 3, 64);
  switch (solid.shape) {
    case SolidShape::box:
      return Prism({{-0.5f, -0.5f}, {0.5f, -0.5f}, {0.5f, 0.5f}, {-0.5f, 0.5f}});
    case SolidShape::cylinder:
      return Lathe({{solid.bottom / 2, -0.5f}, {solid.top / 2, 0.5f}}, sides);
    case SolidShape::cone:
      return Lathe({{0.5f, -0.5f}, {0, 0.5f}}, sides);
    case SolidShape::sphere:
      return Icosphere(std::clamp(solid.detail, 0, 8) + 1);
    case SolidShape::dome:
      return Lathe(Cap(kDomeRings, -0.5f, 1), sides);
    case SolidShape::capsule:
      return Lathe(CapsuleRings(solid.size), sides);
    case SolidShape::plane:
      return {{{-0.5f, 0, -0.5f}, {-0.5f, 0, 0.5f}, {0.5f, 0, 0.5f}, {0.5f, 0, -0.5f}}};
    case SolidShape::outline:
      return Prism(solid.points);
  }
  return {};
}

}  // namespace

std::vector<SolidFace> FacesOf(const Solid& solid) {
  const Vec3 size = solid.shape == SolidShape::outline ? Vec3{1, 1, solid.depth} : solid.size;
  std::vector<SolidFace> faces = UnitFaces(solid);
  std::erase_if(faces, [](const SolidFace& face) { return face.size() < 3; });
  for (SolidFace& face : faces)
    for (Vec3& corner : face) corner = corner * size;
  return faces;
}

Color PaletteColour(std::string_view name) {
  if (const auto colour = Color::Parse(name)) return *colour;
  const auto palette = Resources::Load<Dictionary<std::string, Color>>("Models/palette");
  if (const Color* colour = palette ? palette->Find(std::string(name)) : nullptr) return *colour;
  Log::Warning("the palette has no colour \"{}\"", name);
  return Color::Hex(0xFF00FF);
}

}  // namespace engine
