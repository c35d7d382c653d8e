#include <regex>

#include "engine/ui/Canvases.h"
#include "engine/ui/WidgetSearch.h"
#include "engine/ui/Widgets.h"
#include "game/framework/ui/UIPanel.h"
#include "tests/support/instep/Comparison.h"

namespace game {
namespace {

std::string WithoutRunningTimes(const std::string& words) {
  static const std::regex running("\\d+(:\\d\\d)+|\\d+ (min|s)\\b");
  return std::regex_replace(words, running, "0:00");
}

}  // namespace

Said WhatIsSaid(const Object& window) {
  Said said;
  for (const ui::Text* text : window.GetAllBelow<ui::Text>())
    if (ui::IsShown(text->Owner()))
      said[text->Owner().Path()] += WithoutRunningTimes(ui::WidgetSearch::WithoutTags(*text));
  for (const ui::Control* control : window.GetAllBelow<ui::Control>())
    if (ui::IsShown(control->Owner())) said[control->Owner().Path()] += control->interactable ? " (lit)" : " (grey)";
  return said;
}

std::vector<std::string> WhatDiffers(Said before, const Said& after) {
  std::vector<std::string> differences;
  for (const auto& [place, words] : after)
    if (before[place] != words)
      differences.push_back(fmt::format("{} says {}, and then {}", place, before[place], words));
  for (const auto& [place, words] : before)
    if (!words.empty() && !after.contains(place))
      differences.push_back(fmt::format("{} says {}, and then is gone", place, words));
  return differences;
}

std::vector<std::string> WhatIsOutdated(UIPanel& window) {
  const Said before = WhatIsSaid(window.Owner());
  window.FillAnew();
  return WhatDiffers(before, WhatIsSaid(window.Owner()));
}

std::vector<std::string> OutdatedWindows() {
  std::vector<std::string> differences;
  for (UIPanel* window : UIWindows::canvas()->Owner().GetAllBelow<UIPanel>())
    if (window->IsVisible() && ui::IsShown(window->Owner()))
      std::ranges::move(WhatIsOutdated(*window), std::back_inserter(differences));
  return differences;
}

}  // namespace game
