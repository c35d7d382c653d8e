#include "engine/render/PaintedRenderer.h"

#include "engine/assets/Resources.h"

namespace engine {

const std::shared_ptr<Material>& PaintedRenderer::GetMaterial() {
  if (!material_) material_ = material.empty() ? nullptr : Resources::Load<Material>(material);
  return *material_;
}

const std::shared_ptr<const Texture>& PaintedRenderer::GetTexture() {
  if (!texture_) texture_ = texture.empty() ? nullptr : Resources::Load<Texture>(texture);
  return *texture_ || !GetMaterial() ? *texture_ : GetMaterial()->MainTexture();
}

}  // namespace engine
