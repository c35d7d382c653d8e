#include "game/framework/ui/kit/Front.h"

#include "engine/ui/Canvases.h"
#include "engine/ui/controls/WindowFrame.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/WayBack.h"

namespace game::kit {
namespace {

void LeaveThose(bool (*isMeant)(const UIPanel* window)) {
  for (const Ref<ui::WindowFrame>& frame : OpenFrames()) {  // leaving one may close others
    const UIPanel* window = frame ? WindowOf(*frame) : nullptr;
    if (!frame || !frame->IsOpen() || !isMeant(window)) continue;
    if (window) ForgetWayBack(*window);
    frame->Leave();
  }
}

}  // namespace

std::vector<int> HeightOf(const Object& object) {
  std::vector<int> height;
  for (const Object* at = &object; at; at = at->Parent()) {
    const auto* canvas = at->Get<ui::Canvas>();
    const bool isLayer = canvas && (canvas->overrideSorting || canvas->IsRoot());
    height.insert(height.begin(), isLayer ? canvas->sortingOrder : at->SiblingIndex());
    if (isLayer) break;
  }
  return height;
}

bool LiesAbove(const Object& window, const Object& other) {
  return HeightOf(window) > HeightOf(other);
}

std::vector<Ref<ui::WindowFrame>> OpenFrames() {
  std::vector<ui::WindowFrame*> open = ui::WindowFrame::All();
  std::erase_if(open, [](const auto* frame) { return !frame->IsOpen(); });
  std::ranges::sort(open, [](const auto* one, const auto* other) { return LiesAbove(one->Owner(), other->Owner()); });
  return {open.begin(), open.end()};
}

const UIPanel* WindowOf(const ui::WindowFrame& frame) {
  return frame.Owner().GetAbove<UIPanel>();
}

const UIPanel* WindowInFrontOfAllBut(const UIPanel& own) {
  for (const Ref<ui::WindowFrame>& frame : OpenFrames())
    if (const UIPanel* window = WindowOf(*frame); window && window != &own && window->IsVisible()) return window;
  return nullptr;
}

void LeaveWindows() {
  LeaveThose([](const UIPanel* window) { return window && window->Fix()->UIType != WindowType::Overlay; });
}

void LeaveEveryWindow() {
  LeaveThose([](const UIPanel*) { return true; });
}

}  // namespace game::kit
