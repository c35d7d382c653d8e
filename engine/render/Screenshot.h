// Screenshot saves the present frame as a PNG file: for the launcher, for tests and for scripts that play the game.
#pragma once

#include <string>

#include "engine/core/Signal.h"

namespace engine {

struct Screenshot {
  // NeedsContext is raised before drawing. The owner of the OpenGL context then makes it current.
  static Signal<>& NeedsContext();

  // Save returns false if the file cannot be written.
  static bool Save(const std::string& file);
};

}  // namespace engine
