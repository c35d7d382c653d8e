// The present frame as a PNG file: for the launcher, for tests and for scripts that play the game.
#pragma once

#include <string>

#include "engine/core/Signal.h"

namespace engine {

struct Screenshot {
  // Raised before drawing. Whoever owns the OpenGL context makes it current.
  static Signal<>& NeedsContext();

  // False if the file cannot be written.
  static bool Save(const std::string& file);
};

}  // namespace engine
