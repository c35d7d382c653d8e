// Where the player wants to walk, on the screen: x to the right, z up. The direction keys come first; the stick counts
// when they are at rest or cancel each other. Nowhere while a window takes every click: it gets the keys, too.
#pragma once

#include "game/framework/ui/kit/Cover.h"
#include "game/input/KeyInput.h"

namespace game {

inline Vec3 AskedDirection() {
  const auto held = [](KeyBtn button) { return KeyInput::GetButton(button) ? 1.f : 0.f; };
  Vec3 way{held(KeyBtn::Right) - held(KeyBtn::Left), 0, held(KeyBtn::Up) - held(KeyBtn::Down)};
  if (way == Vec3{}) way = {KeyInput::GetAxis(KeyAxis::Joy1_Horizontal), 0, KeyInput::GetAxis(KeyAxis::Joy1_Vertical)};
  return way != Vec3{} && kit::CoveringWindow() ? Vec3{} : way;
}

}  // namespace game
