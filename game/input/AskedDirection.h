// Where the player wants to walk, on the screen: x to the right, z up. The direction keys come first; the stick counts
// when they are at rest or cancel each other.
#pragma once

#include "game/input/KeyInput.h"

namespace game {

inline Vec3 AskedDirection() {
  const auto held = [](KeyBtn button) { return KeyInput::GetButton(button) ? 1.f : 0.f; };
  const Vec3 keys{held(KeyBtn::Right) - held(KeyBtn::Left), 0, held(KeyBtn::Up) - held(KeyBtn::Down)};
  if (keys != Vec3{}) return keys;
  return {KeyInput::GetAxis(KeyAxis::Joy1_Horizontal), 0, KeyInput::GetAxis(KeyAxis::Joy1_Vertical)};
}

}  // namespace game
