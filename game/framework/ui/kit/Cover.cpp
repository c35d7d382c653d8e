#include "game/framework/ui/kit/Cover.h"

#include "engine/ui/Canvases.h"
#include "game/framework/ui/UIPanel.h"

namespace game::kit {
namespace {

// A script's window is no panel, and has its own canvas.
const Object* AboveTheFixedLayer(const Object& part) {
  if (const auto* panel = part.GetAbove<UIPanel>())
    return panel->Fix() && panel->Fix()->UIType != WindowType::Fixed ? &panel->Owner() : nullptr;
  const auto* canvas = part.GetAbove<ui::Canvas>();
  const bool isAbove =
      canvas && canvas->overrideSorting && canvas->sortingOrder > UIWindows::OrderOf(WindowType::Fixed);
  return isAbove ? &canvas->Owner() : nullptr;
}

}  // namespace

// Only a window with a shade lies over two opposite corners of the picture.
const Object* CoveringWindow() {
  const ui::Canvas* canvas = UIWindows::canvas();
  if (!canvas) return nullptr;
  const Vec2 reach = Vec2{UIWindows::developWidth, UIWindows::developHeight} * 0.499f * canvas->Owner().WorldScale().x;
  const Vec2 middle = ui::ScreenSize() * 0.5f;
  Object* hit = PerWorld<ui::Canvases>().HitAt(middle - reach);
  return hit && ui::Rectangle::Of(*hit).ContainsScreenPoint(middle + reach) ? AboveTheFixedLayer(*hit) : nullptr;
}

}  // namespace game::kit
