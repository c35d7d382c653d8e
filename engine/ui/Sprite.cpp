#include "engine/ui/Sprite.h"

#include <map>

#include "engine/assets/ContentChanged.h"
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/PerWorld.h"
#include "engine/render/Texture.h"
#include "engine/ui/vector/Svg.h"

namespace engine::ui {
namespace {

struct LoadedSprites {
  LoadedSprites() {
    ContentChanged().Add([this] { byPath.clear(); });
  }

  std::map<std::string, SpritePtr> byPath;
};

SpritePtr Read(const std::string& path) {
  Sprite sprite{path.substr(path.rfind('/') + 1), path};
  if (const auto text = Resources::ReadFile(path + ".svg")) {
    std::optional<Svg> drawing = Svg::Parse(*text);
    if (!drawing) return nullptr;
    sprite.size = drawing->Size();
    sprite.drawing = std::make_shared<Svg>(std::move(*drawing));
  } else {
    sprite.texture = Resources::Find<Texture>(path);
    if (!sprite.texture) return nullptr;
    sprite.size = {static_cast<float>(sprite.texture->Width()), static_cast<float>(sprite.texture->Height())};
  }
  return std::make_shared<Sprite>(std::move(sprite));
}

}  // namespace

SpritePtr Sprite::Find(std::string_view path) {
  const std::string whole = (path.find('/') == path.npos ? "Icons/" : "") + std::string(path);
  SpritePtr& sprite = PerWorld<LoadedSprites>().byPath[whole];
  if (!sprite) sprite = Read(whole);
  return sprite;
}

SpritePtr Sprite::Load(std::string_view path) {
  SpritePtr sprite = Find(path);
  if (!sprite) Log::Warning("there is no sprite \"{}\"", path);
  return sprite;
}

SpritePtr Sprite::Load(std::string_view atlas, std::string_view name) {
  const SpritePtr own = Find(std::string(atlas) + "/" + std::string(name));
  return own ? own : Load(name);
}

bool Sprite::IsLarge() const {
  constexpr float kLargeArea = 512 * 512;
  return texture && size.x * size.y > kLargeArea;
}

void Sprite::ForgetUnused() {
  std::erase_if(PerWorld<LoadedSprites>().byPath, [](const auto& entry) {
    const auto& [path, sprite] = entry;
    const bool isUnused = sprite && sprite->IsLarge() && sprite.use_count() == 1;
    if (isUnused) Resources::Unload(path);
    return isUnused;
  });
}

}  // namespace engine::ui
