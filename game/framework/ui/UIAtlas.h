// UIAtlas has the named sprites from which windows take their icons. An atlas is the file "<name>.json", which lists
// its sprites or names a folder of them.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ui/Sprite.h"
#include "game/Common.h"

namespace engine::ui {
class Image;
}

namespace game {

class UIAtlas : public Hookable {
 public:
  std::string path;                      // a folder: all its pictures belong to the atlas
  std::vector<std::string> spriteLists;  // paths; a sprite's name is the last part of its path
  FIELDS(UIAtlas, path, spriteLists)

  ui::SpritePtr GetSprite(const std::string& spritename) const;
  // SetSprite shows the sprite in place of the image's own.
  void SetSprite(ui::Image* image, const std::string& spritename) const;
  std::vector<std::string> GetListOfSprites() const;
};

// AtlasCache keeps an atlas until the game ends. A missing atlas is looked for again.
struct AtlasCache {
  static std::shared_ptr<UIAtlas> GetAtals(const std::string& atlasName);
  static std::shared_ptr<UIAtlas> LoadAtals(const std::string& atlasName);
  static ui::SpritePtr GetAtalsSprite(const std::string& atlasName, const std::string& spriteName);
};

}  // namespace game
