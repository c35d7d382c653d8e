#include "game/framework/ui/kit/WayBack.h"

#include <map>

#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/WindowFrame.h"
#include "game/framework/ui/UIPanel.h"

namespace game::kit {
namespace {

struct Way {
  WindowID from{};                   // the window that has led on
  std::vector<Subscription> leaves;  // to the crosses of the window that it has led to
};

struct WaysBack {
  std::optional<WindowID> leading;  // the window whose LeadOn is calling `open`
  std::map<WindowID, Way> ways;     // by the window that `open` has opened
  bool isComingBack = false;
};

UIPanel* PanelOf(WindowID window) {
  return dynamic_cast<UIPanel*>(UIWindows::Loaded(window));
}

WindowID IdOf(const UIPanel& window) {
  return WindowID(window.Fix()->UIID);
}

// GoBack runs after the window's own answer to the press. If the window is still open then, the cross belongs to a part
// of it, or has asked something.
void GoBack(WindowID left) {
  auto& [leading, ways, isComingBack] = PerWorld<WaysBack>();
  const auto way = ways.find(left);
  if (way == ways.end() || UIWindows::IsVisible(left)) return;
  UIPanel* first = PanelOf(way->second.from);
  ways.erase(way);
  if (!first) return;
  isComingBack = true;
  Guarded("GoBack", [first] { first->OpenWindow(); });
  isComingBack = false;
}

}  // namespace

void LeadOn(UIPanel& from, const Action<>& open) {
  from.CloseWindow();
  PerWorld<WaysBack>().leading = IdOf(from);
  Guarded("LeadOn", [&open] { open(); });
  PerWorld<WaysBack>().leading.reset();
}

void LeadOnFrom(WindowID from, const Action<>& open) {
  HOOK_AS("UIWindows.LeadOn", &LeadOnFrom, from, open);
  if (UIPanel* window = PanelOf(from)) LeadOn(*window, open);
}

void LeaveWindow(UIPanel& window) {
  window.CloseWindow();
  GoBack(IdOf(window));
}

bool IsComingBack() {
  return PerWorld<WaysBack>().isComingBack;
}

void ForgetWayBack(const UIPanel& window) {
  PerWorld<WaysBack>().ways.erase(IdOf(window));
}

// Only the first window that `open` opens leads back, because any other lies on top of it. A window that comes back
// keeps its own way back.
void NoteOpening(WindowID window) {
  auto& [leading, ways, isComingBack] = PerWorld<WaysBack>();
  if (isComingBack || UIWindows::IsVisible(window)) return;
  ways.erase(window);
  const std::optional<WindowID> from = std::exchange(leading, std::nullopt);
  const UIPanel* panel = PanelOf(window);
  if (!from || *from == window || !panel) return;
  Way& way = ways[window];
  way.from = *from;
  for (const ui::WindowFrame* frame : panel->Owner().GetAllBelow<ui::WindowFrame>(Inactive::Include))
    if (ui::Button* cross = frame->LeaveButton())
      way.leaves.push_back(cross->clicked.Subscribe([window] { GoBack(window); }));
}

void ForgetWaysTo(const std::string& thing) {
  std::erase_if(PerWorld<WaysBack>().ways, [&thing](const auto& way) {
    const UIPanel* first = PanelOf(way.second.from);
    return first && first->Subject() == thing;
  });
}

}  // namespace game::kit
