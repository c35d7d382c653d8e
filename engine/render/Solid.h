// A Solid is flat-coloured and convex; all models are made of solids. content/Models/README.md explains the fields.
#pragma once

#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

enum class SolidShape { box, cylinder, cone, sphere, dome, capsule, plane, outline };
ENUM(SolidShape, box, cylinder, cone, sphere, dome, capsule, plane, outline)

struct Solid {
  SolidShape shape = SolidShape::box;
  std::string part{};
  Vec3 at{};
  Vec3 turn{};
  Vec3 size = Vec3::One();
  int sides = 10;
  float bottom = 1;
  float top = 1;
  int detail = 1;
  bool smooth = false;
  std::vector<Vec2> points{};
  float depth = 1;
  std::string colour = "#FFFFFF";
  bool glow = false;
  std::string night{};
  float halo = 0;  // the halo's width
  FIELDS(Solid, shape, part, at, turn, size, sides, bottom, top, detail, smooth, points, depth, colour, glow, night,
         halo)
};

// A SolidFace is a convex polygon, in either order.
using SolidFace = std::vector<Vec3>;

// FacesOf returns the faces around the solid's own middle, at its size, not yet turned.
std::vector<SolidFace> FacesOf(const Solid& solid);

// PaletteColour takes a name of the palette or "#RRGGBB". An unknown name is logged and shows magenta.
Color PaletteColour(std::string_view name);

}  // namespace engine
