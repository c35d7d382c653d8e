// What the player means as one press: how far it may slide, and how soon it may be repeated.
#pragma once

namespace engine::ui {

// ClickReach returns how far a press may slide and still be a click, in pixels.
float ClickReach();

// A press within these seconds of the last one was meant for what was there then: the player has not seen yet that
// something else has taken its place.
inline constexpr double kInOneGo = 0.35;

}  // namespace engine::ui
