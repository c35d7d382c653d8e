#include "engine/render/Halo.h"

#include "engine/core/PerWorld.h"
#include "engine/render/Lighting.h"
#include "engine/render/SceneList.h"

namespace engine {
namespace {

constexpr int kBeforeOtherQuads = -1;  // all halos are drawn together, by one call

struct HaloPaint {
  HaloPaint() {
    constexpr float kRadius = kSide / 2, kBrightest = 0.75f;
    material.additive = true;
    for (int y = 0; y < kSide; ++y) {
      for (int x = 0; x < kSide; ++x) {
        const float left = Clamp01(1 - Vec2{float(x) + 0.5f - kRadius, float(y) + 0.5f - kRadius}.Length() / kRadius);
        falloff.Write(x, y, 1, 1, std::array{uint8_t(255 * kBrightest * left * left)});
      }
    }
  }

  static constexpr int kSide = 64;
  Material material;
  Texture falloff{kSide, kSide, Texture::Format::R8};
};

}  // namespace

void Halo::Submit(SceneList& list, const Mat4& placement) const {
  const float lamps = PerWorld<Lighting>().sky.lamps;
  if (lamps <= 0) return;
  const HaloPaint& paint = PerWorld<HaloPaint>();
  const float half = width * placement.Column(0).Length() / 2;
  const Vec3 behindTheBulb = placement.TransformPoint(at) + list.Eye().Column(2) * (half / 5);
  list.AddRectangle(behindTheBulb, list.Eye().Column(0) * half, list.Eye().Column(1) * half, colour.WithAlpha(lamps),
                    {&paint.material, &paint.falloff}, kBeforeOtherQuads);
}

}  // namespace engine
