// WindowLayout keeps in the preferences how the player has left the window: its size, or that it was maximised.
#pragma once

struct SDL_Window;

namespace engine {

// RestoreSize leaves the window as it is if no size is stored, or if the screen has become too small for it.
void RestoreSize(SDL_Window* window);
// RememberSize does nothing while the window fills the screen or is minimised.
void RememberSize(SDL_Window* window);

}  // namespace engine
