// A picture for an Image: a vector icon, crisp at every size, or a texture.
#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/Math.h"

namespace engine {
class Texture;
}

namespace engine::ui {

class Svg;

struct Sprite {
  std::string name{};
  std::string path{};  // By which Load finds it again; empty if it was made in code.
  Vec2 size{};         // In canvas units.
  std::shared_ptr<const Svg> drawing{};
  std::shared_ptr<const Texture> texture{};  // Its first row is the top one.
  FIELDS(Sprite, name, path, size)

  // By path in the content folder, without extension. A bare name is one of content/Icons. Missing gives none.
  static std::shared_ptr<const Sprite> Load(std::string_view path);
  static std::shared_ptr<const Sprite> Find(std::string_view path);  // The same without a warning.

  // An atlas is a folder of pictures. What it lacks is looked for among the icons.
  static std::shared_ptr<const Sprite> Load(std::string_view atlas, std::string_view name);
};

using SpritePtr = std::shared_ptr<const Sprite>;

}  // namespace engine::ui
