// WindowHome says how long a window stays. A window without a LIVES line is deleted with the scene in which it was
// loaded. Its source file may have one of these:
//   LIVES(InTheMotel, ChargeShop);  // loaded with the motel as well, so that it opens without a hitch
//   LIVES(Everywhere, MsgTip);      // stays when the scene changes
#pragma once

#include "engine/core/Fields.h"
#include "game/framework/ui/WindowID.h"

namespace game {

enum class WindowHome { OneScene, InTheMotel, Everywhere };

WindowHome HomeOf(WindowID window);
bool Settle(WindowHome home, std::initializer_list<WindowID> windows);  // before main starts

}  // namespace game

#define LIVES(home, ...)                                            \
  [[maybe_unused]] static const bool ENGINE_UNIQUE(kSettled) = [] { \
    using enum ::game::WindowID;                                    \
    return ::game::Settle(::game::WindowHome::home, {__VA_ARGS__}); \
  }()
