/*
 * Translates SDL's events into calls of Input, and tells SDL where text is being typed. Mouse
 * positions arrive in window points and fingers in shares of the window, both counted from the
 * top. Pixel turns either into screen pixels counted from the bottom, and PlaceInputMethod goes
 * the opposite way. Events of other types are ignored.
 */
#include "engine/platform/InputEvents.h"

#include <SDL.h>

#include "engine/core/Device.h"

namespace engine {
namespace {

// A KeyRun is a range of keys that are neighbours both in the system's numbering and in ours.
struct KeyRun {
  SDL_Keycode first = 0;
  Key key = Key::None;
  int count = 1;
};

// SDL numbers the keypad's 1 to 9 before its 0, so 0 needs a run of its own. A count of 2 at the
// right arrow takes in the left one, which follows it.
constexpr KeyRun kKeyRuns[] = {{SDLK_KP_0, Key::Keypad0},
                               {SDLK_KP_1, Key::Keypad1, 9},
                               {SDLK_KP_PERIOD, Key::KeypadPeriod},
                               {SDLK_KP_DIVIDE, Key::KeypadDivide, 5},
                               {SDLK_KP_EQUALS, Key::KeypadEquals},
                               {SDLK_UP, Key::UpArrow},
                               {SDLK_DOWN, Key::DownArrow},
                               {SDLK_RIGHT, Key::RightArrow, 2},
                               {SDLK_INSERT, Key::Insert, 2},
                               {SDLK_END, Key::End},
                               {SDLK_PAGEUP, Key::PageUp},
                               {SDLK_PAGEDOWN, Key::PageDown},
                               {SDLK_F1, Key::F1, 12},
                               {SDLK_PAUSE, Key::Pause},
                               {SDLK_NUMLOCKCLEAR, Key::Numlock},
                               {SDLK_CAPSLOCK, Key::CapsLock},
                               {SDLK_SCROLLLOCK, Key::ScrollLock},
                               {SDLK_RSHIFT, Key::RightShift},
                               {SDLK_LSHIFT, Key::LeftShift},
                               {SDLK_RCTRL, Key::RightControl},
                               {SDLK_LCTRL, Key::LeftControl},
                               {SDLK_RALT, Key::RightAlt},
                               {SDLK_LALT, Key::LeftAlt}};

// The index is SDL's button number, which counts left, middle, right from 1. The middle button
// therefore becomes Mouse2 and the right one Mouse1.
constexpr Key kMouseButtons[] = {Key::None, Key::Mouse0, Key::Mouse2, Key::Mouse1, Key::Mouse3, Key::Mouse4};

Key KeyOf(const SDL_Keysym& key) {
  // Up to SDLK_DELETE, SDL's key codes are ASCII characters and Key has the same numbers, so they
  // need no table.
  if (key.sym > 0 && key.sym <= SDLK_DELETE) return Key(key.sym);
  for (const KeyRun& run : kKeyRuns)
    if (key.sym >= run.first && key.sym < run.first + run.count) return Key(int(run.key) + key.sym - run.first);
  // On a keyboard without Latin letters, a key counts as the letter that an English keyboard has in its place.
  const bool isLetter = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
  // The scancode names the place of the key, whatever letter is printed on it: the place of C is 2
  // after that of A and gives Key::A + 2.
  return isLetter ? Key(int(Key::A) + key.scancode - SDL_SCANCODE_A) : Key::None;
}

// Pixel takes shares of the window, counted from its upper left corner.
Vec2 Pixel(float x, float y) {
  // With a screen 800 pixels high, a y of 0.25 from the top becomes 0.75 * 800 = 600 from the
  // bottom.
  return {x * float(Device::ScreenWidth()), (1 - y) * float(Device::ScreenHeight())};
}

void FeedFinger(const SDL_TouchFingerEvent& finger, TouchPhase phase) {
  Input::FeedTouch(int(finger.fingerId), Pixel(finger.x, finger.y), phase);
}

}  // namespace

void FeedInput(const SDL_Event& event, Vec2 windowPoints) {
  // Adding half aims at the middle of a point. In a window 100 points wide with 200 pixels, x = 0
  // gives 0.5 / 100 * 200 = 1, the middle of the two pixels it covers.
  const auto feedPointer = [windowPoints](int x, int y) {
    Input::FeedPointer(Pixel((float(x) + 0.5f) / windowPoints.x, (float(y) + 0.5f) / windowPoints.y));
  };
  switch (event.type) {
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      return Input::FeedKey(KeyOf(event.key.keysym), event.type == SDL_KEYDOWN, event.key.repeat);
    case SDL_TEXTINPUT:
      return Input::FeedText(event.text.text);
    case SDL_MOUSEMOTION:
      return feedPointer(event.motion.x, event.motion.y);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.button >= std::size(kMouseButtons)) return;
      // The pointer is moved first, so that the press counts at the place where it happened.
      feedPointer(event.button.x, event.button.y);
      return Input::FeedKey(kMouseButtons[event.button.button], event.type == SDL_MOUSEBUTTONDOWN);
    case SDL_MOUSEWHEEL:
      return Input::FeedWheel({event.wheel.preciseX, event.wheel.preciseY});
    case SDL_FINGERDOWN:
      return FeedFinger(event.tfinger, TouchPhase::Began);
    case SDL_FINGERMOTION:
      return FeedFinger(event.tfinger, TouchPhase::Moved);
    case SDL_FINGERUP:
      return FeedFinger(event.tfinger, TouchPhase::Ended);
  }
}

void PlaceInputMethod(const std::optional<Rect>& place, Vec2 windowPoints) {
  if (!place) return SDL_StopTextInput();
  const float right = windowPoints.x / float(Device::ScreenWidth()),
              down = windowPoints.y / float(Device::ScreenHeight());
  // SDL wants points counted from the top. In a window of 400 points with 800 pixels, a place
  // whose upper edge is at pixel 600 starts at 400 - 600 * 0.5 = 100.
  const SDL_Rect rect{RoundToInt(place->x * right), RoundToInt(windowPoints.y - place->Max().y * down),
                      RoundToInt(place->width * right), RoundToInt(place->height * down)};
  SDL_StartTextInput();
  SDL_SetTextInputRect(&rect);
}

}  // namespace engine
