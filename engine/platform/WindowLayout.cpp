/*
 * Carries the window's size and whether it was maximised from one run to the next by way of
 * Preferences.
 */
#include "engine/platform/WindowLayout.h"

#include <SDL.h>

#include "engine/core/Preferences.h"

namespace engine {
namespace {

constexpr const char *kMaximized = "window_maximized", *kWidth = "window_width", *kHeight = "window_height";

}  // namespace

void RestoreSize(SDL_Window* window) {
  SDL_Rect desktop{};
  const int width = Preferences::GetInt(kWidth), height = Preferences::GetInt(kHeight);
  if (width > 0 && height > 0 && SDL_GetDisplayUsableBounds(0, &desktop) == 0 && width <= desktop.w &&
      height <= desktop.h) {
    SDL_SetWindowSize(window, width, height);
    SDL_SetWindowPosition(window, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
  }
  // Maximising comes last, so that the restored size is the one the window shrinks back to.
  if (Preferences::GetInt(kMaximized)) SDL_MaximizeWindow(window);
}

void RememberSize(SDL_Window* window) {
  const Uint32 state = SDL_GetWindowFlags(window);
  if (state & (SDL_WINDOW_FULLSCREEN | SDL_WINDOW_MINIMIZED)) return;
  const bool maximized = state & SDL_WINDOW_MAXIMIZED;
  Preferences::SetInt(kMaximized, maximized);
  // The size of a maximised window is not stored; the older one stays, for the time when the
  // player shrinks it again.
  if (!maximized) {
    int width = 0, height = 0;
    SDL_GetWindowSize(window, &width, &height);
    Preferences::SetInt(kWidth, width);
    Preferences::SetInt(kHeight, height);
  }
  Preferences::Flush();
}

}  // namespace engine
