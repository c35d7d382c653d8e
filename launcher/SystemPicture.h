// SystemPicture makes a picture for the desktop from a sprite: the pointer, or the window's icon.
#pragma once

#include <memory>
#include <string>

#include "engine/render/Texture.h"

namespace launcher {

// A texture keeps its own size; a vector picture is drawn at `scale` times its size. The result is null for an empty or
// unknown name.
std::shared_ptr<const engine::Texture> SystemPicture(const std::string& spriteName, float scale = 1);

}  // namespace launcher
