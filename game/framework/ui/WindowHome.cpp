#include "game/framework/ui/WindowHome.h"

#include "game/Common.h"

namespace game {
namespace {

Dictionary<WindowID, WindowHome>& Homes() {
  static Dictionary<WindowID, WindowHome> homes;
  return homes;
}

}  // namespace

WindowHome HomeOf(WindowID window) {
  return Homes().Get(window);
}

bool Settle(WindowHome home, std::initializer_list<WindowID> windows) {
  for (const WindowID window : windows) Homes().Set(window, home);
  return true;
}

}  // namespace game
