// The system's events arrive with our key numbers and in our pixels.
#include "engine/platform/InputEvents.h"

#include <SDL.h>

#include "engine/input/InputMethod.h"
#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

using InputEventsTest = WorldTest;

// The symbol decides which key is meant, not the place on the keyboard: every event here carries
// the scancode of W, and yet A, 7 or F12 arrive.
TEST_F(InputEventsTest, KeysKeepTheNumbersThatBindingsStore) {
  // A letter that has no key number of its own. For such symbols the scancode steps in, so
  // bindings keep working on a keyboard with another alphabet.
  constexpr SDL_Keycode kCyrillicTse = 0x446;
  const std::pair<SDL_Keycode, Key> kCases[] = {{SDLK_a, Key::A},
                                                {SDLK_7, Key::Alpha7},
                                                {SDLK_ESCAPE, Key::Escape},
                                                {SDLK_UP, Key::UpArrow},
                                                {SDLK_LEFT, Key::LeftArrow},
                                                {SDLK_KP_0, Key::Keypad0},
                                                {SDLK_KP_9, Key::Keypad9},
                                                {SDLK_KP_PLUS, Key::KeypadPlus},
                                                {SDLK_KP_ENTER, Key::KeypadEnter},
                                                {SDLK_HOME, Key::Home},
                                                {SDLK_F12, Key::F12},
                                                {SDLK_LCTRL, Key::LeftControl},
                                                {kCyrillicTse, Key::W}};
  for (const auto& [symbol, key] : kCases) {
    SDL_Event event{.key = {.type = SDL_KEYDOWN, .keysym = {.scancode = SDL_SCANCODE_W, .sym = symbol}}};
    FeedInput(event, {1920, 1080});
    RunFrames();
    EXPECT_TRUE(Input::WentDown(key)) << int(key);
  }
}

TEST_F(InputEventsTest, AClickOnADenseScreenIsCountedInPixelsFromBelow) {
  SDL_Event event{.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_RIGHT, .x = 100, .y = 40}};
  // The window is 960 by 540 in the system's units and twice that in pixels. The middle of the
  // unit is taken: 100.5 * 2 = 201 across, and 1080 - 40.5 * 2 = 999 up, since we count from the
  // bottom.
  FeedInput(event, {960, 540});
  RunFrames();
  EXPECT_TRUE(Input::IsHeld(Key::Mouse1));
  EXPECT_LT(Distance(Input::PointerPosition(), {201, 999}), 0.01f);
}

TEST_F(InputEventsTest, TheInputMethodGetsTheKeysOnlyInFramesThatWantWords) {
  // Does what is due once a frame, handing the current wish to the system, and then asks SDL
  // whether text input is on.
  const auto getsKeys = [] {
    PlaceInputMethod(InputMethod::WantedAt(), {1920, 1080});
    return SDL_IsTextInputActive() == SDL_TRUE;
  };
  // SDL's driver without a display, so that the test can run on a machine that has none.
  SDL_VideoInit("dummy");
  RunFrames();
  EXPECT_FALSE(getsKeys());
  // A wish holds for the current frame. Whoever wants words has to ask again in each one, and
  // after the next RunFrames the keys go back to the game.
  InputMethod::Want({100, 40}, {400, 90});
  EXPECT_TRUE(getsKeys());
  RunFrames();
  EXPECT_FALSE(getsKeys());
  SDL_VideoQuit();
}

}  // namespace
}  // namespace engine
