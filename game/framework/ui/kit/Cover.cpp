#include "game/framework/ui/kit/Cover.h"

#include "engine/ui/Canvases.h"
#include "engine/ui/controls/Button.h"
#include "game/framework/ui/UIPanel.h"

namespace game::kit {
namespace {

ui::Button* CrossOf(const UIPanel& window) {
  const Object* frame = window.Owner().FindBelow("Frame_n");
  if (!frame || window.Fix()->UIType != WindowType::Normal) return nullptr;
  for (const Object* child : frame->Children())
    if (auto* cross = child->Get<ui::Button>()) return cross;
  return nullptr;
}

}  // namespace

// Only a window with a shade lies over two opposite corners of the picture.
const UIPanel* CoveringWindow() {
  ui::Canvas* canvas = UIWindows::canvas();
  if (!canvas) return nullptr;
  const Vec2 reach = Vec2{UIWindows::developWidth, UIWindows::developHeight} * 0.499f * canvas->Owner().WorldScale().x;
  const Vec2 middle = ui::ScreenSize() * 0.5f;
  Object* hit = PerWorld<ui::Canvases>().HitAt(middle - reach);
  if (!hit || !ui::Rectangle::Of(*hit).ContainsScreenPoint(middle + reach)) return nullptr;
  const auto* window = hit->GetAbove<UIPanel>();
  return window && window->Fix() && window->Fix()->UIType != WindowType::Fixed ? window : nullptr;
}

void CloseCoveringWindows() {
  const UIPanel* last = nullptr;
  for (const UIPanel* top = CoveringWindow(); top && top != last; top = CoveringWindow()) {
    last = top;
    if (ui::Button* cross = CrossOf(*top)) cross->clicked.Raise();
  }
}

}  // namespace game::kit
