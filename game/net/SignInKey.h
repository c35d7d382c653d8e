// Each sign-in brings a new key. The player's lines to the game server and to the chat are opened with it.
#pragma once

namespace game {

constexpr int kKeyNoLongerFits = 900;  // the code that refuses a key, because a later sign-in has replaced it

}  // namespace game
