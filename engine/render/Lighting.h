// Lighting is the light of the scene, one per world: surface x (ambient + sun x shadow + lamps), then fog.
// Daylight sets most of it by the hour; without a Daylight it is a plain noon.
#pragma once

#include "engine/core/Math.h"

namespace engine {

struct Glow {
  Color colour{};
  float strength = 1;
  FIELDS(Glow, colour, strength)

  Vec3 Linear() const;
  static Glow FromLinear(Vec3 light);
};

struct Sky {
  Vec3 toSun{0.63f, 0.73f, -0.26f};
  Glow sun{Color::Hex(0xFFE4B8), 1.02f};
  Glow above{Color::Hex(0xAFC8E2), 0.62f};  // the ambient light on faces turned up
  Glow below{Color::Hex(0x9A846E), 0.42f};
  Color fog = Color::Hex(0xCBD3D3);  // also the background
  float lamps = 0;                   // how strongly lamps burn, 0 to 1
  FIELDS(Sky, toSun, sun, above, below, fog, lamps)

  // OnSmoke returns the colour of white smoke under this sky.
  Color OnSmoke() const;
};

// A Clearing is the clear rectangle around which fog lies on the land. The fog does not depend on the distance from the
// eye.
struct Clearing {
  Vec2 middle{};  // x and z
  Vec2 size{100000, 100000};
  float fogStart = 3;  // metres outside the rectangle
  float fogEnd = 52;
  FIELDS(Clearing, middle, size, fogStart, fogEnd)
};

struct Lighting {
  Sky sky{};
  Clearing clearing{};
  bool fog = true;
  bool shadows = true;
};

}  // namespace engine
