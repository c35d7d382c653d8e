// A Sprite is a picture for an Image: a vector icon, crisp at every size, or a texture.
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
  std::string path{};  // Load finds the sprite by this path; empty if it was made in code.
  Vec2 size{};         // In canvas units.
  std::shared_ptr<const Svg> drawing{};
  std::shared_ptr<const Texture> texture{};  // Its first row is the top one.
  FIELDS(Sprite, name, path, size)

  // Load takes a path in the content folder, without extension. A bare name is one of content/Icons. A missing picture
  // gives null.
  static std::shared_ptr<const Sprite> Load(std::string_view path);
  static std::shared_ptr<const Sprite> Find(std::string_view path);  // The same without a warning.

  // An atlas is a folder of pictures. A picture that it lacks is looked for among the icons.
  static std::shared_ptr<const Sprite> Load(std::string_view atlas, std::string_view name);

  // Load keeps every picture for the next time. A large one takes megabytes, so ForgetUnused drops those that no image
  // holds any more.
  bool IsLarge() const;
  static void ForgetUnused();
};

using SpritePtr = std::shared_ptr<const Sprite>;

}  // namespace engine::ui
