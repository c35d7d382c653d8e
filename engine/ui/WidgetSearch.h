// Finds what a player sees on the canvases: for tests and for scripts that play the game.
#pragma once
#include <string>
#include <string_view>

#include "engine/scene/Object.h"
#include "engine/ui/Geometry.h"

namespace engine::ui {

class Text;

// A widget is named by its name or by the end of its path, "LoginView/OkBtn". A step in single quotes names a text by
// what it says: "'Water'" is that text, and "'Kitchen'/BuildBtn" the nearest BuildBtn beside it, so the one of its row.
// Of several that are shown the first counts, but a text that says just that comes before one that says more.
// If there is none, all but Find throw.
class WidgetSearch {
 public:
  static Object* Find(std::string_view widget);
  static Vec2 MiddleOf(std::string_view widget);
  static std::string Read(std::string_view widget);  // The first text at or below it, with its tags.
  static bool Sees(std::string_view words);          // In any text that IsSeen.

  // Where a click reaches it, once it has been scrolled into view. Throws if something else lies on top.
  static Vec2 PointToClick(std::string_view widget);

  // What a click would hit instead, "nothing" included; empty if it reaches the widget. This scrolls, too.
  static std::string ObstacleTo(Object& widget);
  // Shown, not scrolled off and not covered.
  static bool IsSeen(Text& text);
  // What the screen and the masks above the widget leave of an area.
  static Area Unclipped(const Object& widget, Area onScreen);
  static std::string WithoutTags(const Text& text);
};

}  // namespace engine::ui
