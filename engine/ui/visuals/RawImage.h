// A RawImage shows a texture that is made at run time: a map, a portrait, a render target.
#pragma once
#include "engine/ui/visuals/Visual.h"

namespace engine {
class Material;
class RenderTarget;
class Texture;
}  // namespace engine

namespace engine::ui {

class RawImage final : public Visual {
 public:
  std::shared_ptr<const Texture> texture;  // Its first row is the lowest. Without one nothing is shown.
  // With a material, the image shows what the material's shader and values make of the texture.
  std::shared_ptr<Material> material;
  Rect uv{0, 0, 1, 1};
  float radius = 0;
  FIELDS(RawImage, uv, radius)

  void Draw(Painter& painter, const Area& area) override;

 private:
  std::shared_ptr<const Texture> Shaded(Painter& painter, Vec2 pixels);

  std::shared_ptr<RenderTarget> target_;
};

}  // namespace engine::ui
