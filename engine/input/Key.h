// Key numbers the keys and mouse buttons. Players' key bindings store these numbers, so they never change.
#pragma once

#include "engine/core/Type.h"

namespace engine {

// clang-format off
enum class Key {
  // A key without a number is one more than the key before it: Comma is 44, so Slash is 47. A key
  // put into the middle of such a run would renumber those behind it, so a new one needs a free
  // number of its own.
  None = 0, Backspace = 8, Tab = 9, Return = 13, Pause = 19, Escape = 27, Space = 32,
  Quote = 39, Comma = 44, Minus, Period, Slash,
  Alpha0 = 48, Alpha1, Alpha2, Alpha3, Alpha4, Alpha5, Alpha6, Alpha7, Alpha8, Alpha9,
  Semicolon = 59, Equals = 61, LeftBracket = 91, Backslash, RightBracket, BackQuote = 96,
  A = 97, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
  Delete = 127,
  Keypad0 = 256, Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9,
  KeypadPeriod, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter, KeypadEquals,
  UpArrow = 273, DownArrow, RightArrow, LeftArrow, Insert, Home, End, PageUp, PageDown,
  F1 = 282, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
  Numlock = 300, CapsLock, ScrollLock, RightShift, LeftShift, RightControl, LeftControl, RightAlt, LeftAlt,
  // Mouse6 comes to 329, which makes kKeyCount 330, enough for an array with the key as its index.
  // Mouse6 has to stay the highest number for that.
  Mouse0 = 323, Mouse1, Mouse2, Mouse3, Mouse4, Mouse5, Mouse6,
};
// The names are listed again without their numbers, so a key added above has to be entered here as
// well.
ENUM(Key,
  None, Backspace, Tab, Return, Pause, Escape, Space, Quote, Comma, Minus, Period, Slash,
  Alpha0, Alpha1, Alpha2, Alpha3, Alpha4, Alpha5, Alpha6, Alpha7, Alpha8, Alpha9,
  Semicolon, Equals, LeftBracket, Backslash, RightBracket, BackQuote,
  A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z, Delete,
  Keypad0, Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9,
  KeypadPeriod, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter, KeypadEquals,
  UpArrow, DownArrow, RightArrow, LeftArrow, Insert, Home, End, PageUp, PageDown,
  F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
  Numlock, CapsLock, ScrollLock, RightShift, LeftShift, RightControl, LeftControl, RightAlt, LeftAlt,
  Mouse0, Mouse1, Mouse2, Mouse3, Mouse4, Mouse5, Mouse6)
// clang-format on

inline constexpr int kKeyCount = int(Key::Mouse6) + 1;

// This holds while the mouse buttons have consecutive numbers, 323 to 329.
constexpr bool IsMouseButton(Key key) {
  return key >= Key::Mouse0 && key <= Key::Mouse6;
}

}  // namespace engine
