/*
 * Turns a panel's tables into the JSON text of a window that holds one list of widgets.
 * FirstLayout settles on one widget type for each name, and Line writes each name as a row, using
 * kLooks to translate the type into a part of the theme.
 */
#include "game/framework/ui/FirstLayout.h"

namespace game {
namespace {

// Look is the part of the theme that brings a kind of widget, and whether the part takes a text.
struct Look {
  std::string_view widget{};
  std::string_view part{};
  bool hasText = false;
};

constexpr Look kLooks[] = {{"Text", "Text", true}, {"Button", "Button", true}, {"InputField", "Input"},
                           {"Toggle", "Switch"},   {"Slider", "Slider"},       {"Dropdown", "Dropdown"},
                           {"Image", "Icon"},      {"Ring", "Ring"},           {"ScrollView", "List"}};

// The name also serves as the text: a Button called Ok gives {"name": "Ok", "use": "Button",
// "text": "Ok"}. Doubled braces in the formats are single ones in the output.
std::string Line(std::string_view name, std::string_view widget) {
  const std::string start = fmt::format(R"({{"name": "{}")", name);
  for (const Look& look : kLooks) {
    if (look.widget != widget) continue;
    const std::string text = look.hasText ? fmt::format(R"(, "text": "{}")", name) : "";
    return fmt::format(R"({}, "use": "{}"{}}})", start, look.part, text);
  }
  // A component without an entry in kLooks becomes a column that carries it, as in "use":
  // "Column", "Foo": {}. A child that is just an object becomes a bare column.
  return start + R"(, "use": "Column")" + (widget.empty() ? "}" : fmt::format(R"(, "{}": {{}}}})", widget));
}

}  // namespace

std::string FirstLayout(std::string_view title, const PanelTables& tables) {
  Dictionary<std::string, std::string_view> widgets;
  for (const PanelTables::Child& row : tables.children)
    widgets.Add(row.name, row.component ? row.component->type().name : "");
  // These come after the children to replace their types, and clicks come last, so a name in both
  // tables ends as a Button.
  for (const PanelTables::Caption& row : tables.captions) widgets.Set(row.name, "Text");
  for (const PanelTables::Click& row : tables.clicks) widgets.Set(row.name, "Button");

  std::vector<std::string> lines;
  for (const auto& [name, widget] : widgets) lines.push_back("      " + Line(name, widget));
  return fmt::format(R"({{
  "use": "Window", "title": "{}", "height": 960,
  "children": [
    {{"use": "List", "Rectangle": {{"grow": 1}}, "children": [
{}
    ]}}
  ]
}}
)",
                     title, fmt::join(lines, ",\n"));
}

}  // namespace game
