// Makes a picture for the desktop from a sprite: the pointer, or the window's icon.
#pragma once

#include <memory>
#include <string>

#include "engine/render/Texture.h"

namespace launcher {

// At the sprite's own size, or a drawing at so many times that. None for an empty or unknown name.
std::shared_ptr<const engine::Texture> SystemPicture(const std::string& spriteName, float scale = 1);

}  // namespace launcher
