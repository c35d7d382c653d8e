// The system's input method, with which Chinese is written. It keeps the letters to itself until they make a word, so
// the window lets it have the keys only while words are wanted. Otherwise W, A, S and D would steer nobody.
#pragma once

#include <optional>

#include "engine/core/Math.h"

namespace engine {

struct InputMethod {
  // For whoever reads Input::TypedText, in every frame in which he does. Corners are pixels of the screen, and what the
  // method has to show stands beside them.
  static void Want(Vec2 lowerLeft, Vec2 upperRight);
  // For whoever waits for any key at all, in every frame in which he does: it then counts for nothing who wants words.
  static void KeepOut();
  // Where the last frame has wanted it.
  static std::optional<Rect> WantedAt();
};

}  // namespace engine
