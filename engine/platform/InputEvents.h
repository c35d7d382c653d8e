// InputEvents turns the system's key, mouse and touch events into those of engine/input.
#pragma once

#include <optional>

#include "engine/input/Input.h"

union SDL_Event;

namespace engine {

// FeedInput needs the window's size in points, because the system counts in them; on dense screens a point is several
// pixels. Events of other kinds are ignored.
void FeedInput(const SDL_Event& event, Vec2 windowPoints);

// PlaceInputMethod tells the system's input method the place, in our pixels, beside which it shows its words. Without a
// place the input method gets no keys.
void PlaceInputMethod(const std::optional<Rect>& place, Vec2 windowPoints);

}  // namespace engine
