// WidgetSearch finds what a player sees on the canvases: for tests and for scripts that play the game.
#pragma once
#include <string>
#include <string_view>

#include "engine/scene/Object.h"
#include "engine/ui/Geometry.h"

namespace engine::ui {

class Text;

// A widget is named by its name or by the end of its path, "LoginView/OkBtn". A step in single quotes names a text by
// its words: "'Water'" is that text, and "'Kitchen'/BuildBtn" the BuildBtn nearest to it, so the one in the same row.
// Of several that are shown the first counts, but a text with exactly these words comes before one with more. If there
// is none, all functions but Find throw.
class WidgetSearch {
 public:
  static Object* Find(std::string_view widget);
  static Vec2 MiddleOf(std::string_view widget);
  static std::string Read(std::string_view widget);  // The first text at or below the widget, with its tags.
  static bool Sees(std::string_view words);          // Whether any text that IsSeen has the words.

  // PointToClick returns the point where a click reaches the widget, once the widget has been scrolled into view. It
  // throws if something else lies on top.
  static Vec2 PointToClick(std::string_view widget);

  // ObstacleTo returns the path of what a click would hit instead, or "nothing"; it is empty if the click reaches the
  // widget. It scrolls, too.
  static std::string ObstacleTo(Object& widget);
  // IsSeen is true for a text that is shown, not scrolled off and not covered.
  static bool IsSeen(Text& text);
  // Unclipped returns what the screen and the masks above the widget leave of an area.
  static Area Unclipped(const Object& widget, Area onScreen);
  static std::string WithoutTags(const Text& text);
};

}  // namespace engine::ui
