/*
 * Finds sprites by their short names in atlases and keeps loaded atlases in a cache for each
 * world. GetAtalsSprite asks GetAtals for the atlas, which calls LoadAtals if the cache has none,
 * and then searches its list of sprite paths. The atlas holds paths, and a sprite is loaded when
 * it is asked for.
 */
#include "game/framework/ui/UIAtlas.h"

#include "engine/assets/ContentChanged.h"
#include "engine/ui/visuals/Image.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

struct Atlases {
  Atlases() {
    // Cached atlases hold lists of names that may be out of date after a content change, so the
    // next request loads them again.
    ContentChanged().Add([this] { byName.Clear(); });
  }

  Dictionary<std::string, std::shared_ptr<UIAtlas>> byName;
};

std::string_view NameOf(std::string_view path) {
  // For icons/coin this gives coin. Without a slash, rfind returns npos, and adding 1 wraps it to
  // 0, so the whole path is returned. The result is a view into the caller's string.
  return path.substr(path.rfind('/') + 1);
}

}  // namespace

ui::SpritePtr UIAtlas::GetSprite(const std::string& spritename) const {
  HOOK(&UIAtlas::GetSprite, this, spritename);
  // If two paths end in the same name, the first in the list wins.
  for (const std::string& sprite : spriteLists)
    if (NameOf(sprite) == spritename) return ui::Sprite::Load(sprite);
  return nullptr;
}

void UIAtlas::SetSprite(ui::Image* image, const std::string& spritename) const {
  HOOK(&UIAtlas::SetSprite, this, image, spritename);
  if (!image) return;
  // If the sprite is not found, the image keeps what it shows.
  if (ui::SpritePtr sprite = GetSprite(spritename))
    image->SetOverrideSprite(std::move(sprite));
  else
    Log::Info("The atlas does not have a corresponding image:{}", spritename);
}

std::vector<std::string> UIAtlas::GetListOfSprites() const {
  HOOK(&UIAtlas::GetListOfSprites, this);
  std::vector<std::string> names;
  for (const std::string& sprite : spriteLists) names.emplace_back(NameOf(sprite));
  return names;
}

std::shared_ptr<UIAtlas> AtlasCache::GetAtals(const std::string& atlasName) {
  HOOK(&AtlasCache::GetAtals, atlasName);
  const std::shared_ptr<UIAtlas> cached = PerWorld<Atlases>().byName.Get(atlasName);
  return cached ? cached : LoadAtals(atlasName);
}

// This loads even if the atlas is cached and then replaces the entry, while holders of the earlier
// atlas keep theirs. A failed load is not cached, so the next GetAtals tries again.
std::shared_ptr<UIAtlas> AtlasCache::LoadAtals(const std::string& atlasName) {
  HOOK(&AtlasCache::LoadAtals, atlasName);
  const std::shared_ptr<UIAtlas> file = Resources::Load<UIAtlas>(atlasName);
  if (!file) return nullptr;
  // The sprites are added to a copy, so that the loaded resource keeps its own list and a repeated
  // load does not add them to it twice.
  const auto atlas = std::make_shared<UIAtlas>(*file);
  if (!atlas->path.empty())
    for (std::string& sprite : Resources::Names(atlas->path, ".svg")) atlas->spriteLists.push_back(std::move(sprite));
  PerWorld<Atlases>().byName.Set(atlasName, atlas);
  return atlas;
}

ui::SpritePtr AtlasCache::GetAtalsSprite(const std::string& atlasName, const std::string& spriteName) {
  HOOK(&AtlasCache::GetAtalsSprite, atlasName, spriteName);
  const std::shared_ptr<UIAtlas> atlas = GetAtals(atlasName);
  ui::SpritePtr sprite = atlas ? atlas->GetSprite(spriteName) : nullptr;
  // An empty sprite name gives null without a warning, and so does a missing atlas.
  if (atlas && !sprite && !spriteName.empty()) Log::Warning("{} has no sprite \"{}\"", atlasName, spriteName);
  return sprite;
}

TYPES(UIAtlas);

}  // namespace game
