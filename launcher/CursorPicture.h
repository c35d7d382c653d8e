// Makes the pointer's picture from a sprite.
#pragma once

#include <memory>
#include <string>

#include "engine/render/Texture.h"

namespace launcher {

// At the sprite's own size. None for an empty or unknown name.
std::shared_ptr<const engine::Texture> CursorPicture(const std::string& spriteName);

}  // namespace launcher
