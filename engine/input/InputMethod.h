// InputMethod controls the system's input method, with which Chinese is written. The input method keeps the letters to
// itself until they make a word, so the window gives it the keys only while a text field wants words. Otherwise W, A, S
// and D would not steer the avatar.
#pragma once

#include <optional>

#include "engine/core/Math.h"

namespace engine {

struct InputMethod {
  // Want is called in every frame by code that reads Input::TypedText. Corners are pixels of the screen; the input
  // method shows its words beside them.
  static void Want(Vec2 lowerLeft, Vec2 upperRight);
  // KeepOut is called in every frame by code that waits for any key at all. Want has no effect in such a frame.
  static void KeepOut();
  // WantedAt returns the place that Want was given in the last frame.
  static std::optional<Rect> WantedAt();
};

}  // namespace engine
