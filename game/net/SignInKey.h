// Each sign-in brings a new key, with which the player's lines to the game server and to the chat are opened.
#pragma once

namespace game {

constexpr int kKeyNoLongerFits = 900;  // the code of the refusal: a later sign-in has made it worthless

}  // namespace game
