#include "engine/render/Material.h"

#include "engine/assets/Resources.h"

namespace engine {

const std::shared_ptr<const Texture>& Material::MainTexture() const {
  if (!mainTexture_) mainTexture_ = texture.empty() ? nullptr : Resources::Load<Texture>(texture);
  return *mainTexture_;
}

}  // namespace engine
