#include "launcher/SystemPicture.h"

#include "engine/ui/Sprite.h"
#include "engine/ui/vector/Svg.h"

namespace launcher {

using namespace engine;

std::shared_ptr<const Texture> SystemPicture(const std::string& spriteName, float scale) {
  const ui::SpritePtr sprite = spriteName.empty() ? nullptr : ui::Sprite::Load(spriteName);
  if (!sprite) return nullptr;
  if (sprite->texture) return sprite->texture;

  const int width = RoundToInt(sprite->size.x * scale), height = RoundToInt(sprite->size.y * scale);
  std::vector<uint8_t> pixels = sprite->drawing->Rasterise(width, height);
  // Vector pictures have colours that are multiplied by their alpha, but the system wants plain ones.
  for (size_t i = 0; i < pixels.size(); ++i) {
    const int alpha = pixels[i | 3];
    if (i % 4 != 3 && alpha > 0) pixels[i] = uint8_t(std::min(255, pixels[i] * 255 / alpha));
  }
  return std::make_shared<Texture>(width, height, Texture::Format::Rgba8, pixels);
}

}  // namespace launcher
