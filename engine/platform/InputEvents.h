// Turns the system's key, mouse and touch events into ours.
#pragma once

#include <optional>

#include "engine/input/Input.h"

union SDL_Event;

namespace engine {

// The system counts the window's size in points, which on dense screens are several pixels. Other events are ignored.
void FeedInput(const SDL_Event& event, Vec2 windowPoints);

// The system's input method shows its words beside the place, which is in our pixels. Without one it gets no keys.
void PlaceInputMethod(const std::optional<Rect>& place, Vec2 windowPoints);

}  // namespace engine
