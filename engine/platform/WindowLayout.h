// How the player has left the window: its size, or that it was maximised. The preferences keep it.
#pragma once

struct SDL_Window;

namespace engine {

// Leaves the window as it is if nothing is known, or if the screen has become too small for it.
void RestoreSize(SDL_Window* window);
// Does nothing while it fills the screen or is put away.
void RememberSize(SDL_Window* window);

}  // namespace engine
