/*
 * Turns the seen texts of the current world into lines of place and words, and picture places back
 * into screen points. The screen counts y from its lower edge, so both functions flip it: on a
 * screen 720 high, a text at y 700 is listed at 20, and FromPicture makes 700 of 20 again.
 */
#include "tests/support/hand/Screen.h"

#include <algorithm>

#include "engine/scene/World.h"
#include "engine/ui/WidgetSearch.h"
#include "engine/ui/Widgets.h"

namespace game {

using namespace engine;

namespace {

struct Line {
  int x = 0, y = 0;
  std::string text{};
};

std::string Marked(const ui::Text& text) {
  const std::string said = ui::WidgetSearch::WithoutTags(text);
  const auto* control = text.Owner().GetAbove<ui::Control>();
  if (!control) return said;
  return control->IsInteractable() ? "[" + said + "]" : "(" + said + ")";
}

}  // namespace

std::vector<std::string> ReadScreen() {
  std::vector<Line> lines;
  for (ui::Text* text : World::Current().FindAllByType<ui::Text>()) {
    if (text->GetText().empty() || !ui::WidgetSearch::IsSeen(*text)) continue;
    const Vec2 place = text->Box().ToScreen().BoundsOf(text->InkArea()).Center();
    lines.push_back({RoundToInt(place.x), RoundToInt(ui::ScreenSize().y - place.y), Marked(*text)});
  }
  // Texts in the same row are listed from left to right, and those at the same place stay in the
  // order found.
  std::ranges::stable_sort(lines, {}, [](const Line& line) { return std::pair(line.y, line.x); });

  std::vector<std::string> written;
  for (const Line& line : lines) written.push_back(fmt::format("{},{}  {}", line.x, line.y, line.text));
  return written;
}

Vec2 FromPicture(float x, float y) {
  return {x, ui::ScreenSize().y - y};
}

}  // namespace game
