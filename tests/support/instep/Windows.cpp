#include <regex>

#include "engine/ui/Canvases.h"
#include "engine/ui/WidgetSearch.h"
#include "engine/ui/Widgets.h"
#include "game/framework/ui/UIPanel.h"
#include "tests/support/instep/Comparison.h"

namespace game {
namespace {

std::string WithoutRunningTimes(const std::string& words) {
  static const std::regex clock("\\d+(:\\d\\d)+");
  return std::regex_replace(words, clock, "0:00");
}

// By the place in the window.
std::map<std::string, std::string> WhatIsSaid(const Object& window) {
  std::map<std::string, std::string> said;
  for (const ui::Text* text : window.GetAllBelow<ui::Text>())
    if (ui::IsShown(text->Owner()))
      said[text->Owner().Path()] += WithoutRunningTimes(ui::WidgetSearch::WithoutTags(*text));
  for (const ui::Control* control : window.GetAllBelow<ui::Control>())
    if (ui::IsShown(control->Owner())) said[control->Owner().Path()] += control->interactable ? " (lit)" : " (grey)";
  return said;
}

void CompareSaid(const std::string& place, const std::string& before, const std::string& after,
                 std::vector<std::string>& differences) {
  if (before != after) differences.push_back(fmt::format("{} says {}, and filled anew {}", place, before, after));
}

}  // namespace

std::vector<std::string> OutdatedWindows() {
  std::vector<std::string> differences;
  for (UIPanel* window : UIWindows::canvas()->Owner().GetAllBelow<UIPanel>()) {
    if (!window->IsVisible() || !ui::IsShown(window->Owner())) continue;
    auto before = WhatIsSaid(window->Owner());
    window->FillAnew();
    auto after = WhatIsSaid(window->Owner());
    for (const auto& [place, words] : after) CompareSaid(place, before[place], words, differences);
    for (const auto& [place, words] : before)
      if (!after.contains(place)) CompareSaid(place, words, "", differences);
  }
  return differences;
}

}  // namespace game
