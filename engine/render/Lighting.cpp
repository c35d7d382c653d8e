#include "engine/render/Lighting.h"

namespace engine {
namespace {

float ToLinear(float painted) {
  return painted < 0.04045f ? painted / 12.92f : std::pow((painted + 0.055f) / 1.055f, 2.4f);
}

float ToPainted(float linear) {
  return linear < 0.0031308f ? linear * 12.92f : 1.055f * std::pow(linear, 1 / 2.4f) - 0.055f;
}

}  // namespace

Vec3 Glow::Linear() const {
  return Vec3{ToLinear(colour.r), ToLinear(colour.g), ToLinear(colour.b)} * strength;
}

Glow Glow::FromLinear(Vec3 light) {
  const float strength = std::max({light.x, light.y, light.z, 1.0f});
  return {{ToPainted(light.x / strength), ToPainted(light.y / strength), ToPainted(light.z / strength)}, strength};
}

Color Sky::OnSmoke() const {
  constexpr Vec3 kLampsNearby{0.2f, 0.11f, 0.05f};
  return Glow::FromLinear(above.Linear() + sun.Linear() * 0.7f + kLampsNearby * lamps).colour;
}

}  // namespace engine
