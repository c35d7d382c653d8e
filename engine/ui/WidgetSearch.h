// Finds what a player sees on the canvases: for tests and for scripts that play the game.
#pragma once
#include <string>
#include <string_view>

#include "engine/scene/Object.h"

namespace engine::ui {

// A widget is named by its name or by the end of its path, "LoginView/OkBtn", and is the first such object that is
// shown. If there is none, all but Find throw.
class WidgetSearch {
 public:
  static Object* Find(std::string_view widget);
  static Vec2 MiddleOf(std::string_view widget);
  static std::string Read(std::string_view widget);  // The first text at or below it.
  static bool Sees(std::string_view words);          // In any text that is shown.

  // Where a click reaches it. Throws if something else lies on top.
  static Vec2 PointToClick(std::string_view widget);
};

}  // namespace engine::ui
