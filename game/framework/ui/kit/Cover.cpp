#include "game/framework/ui/kit/Cover.h"

#include "engine/ui/Canvases.h"
#include "game/framework/ui/UIPanel.h"

namespace game::kit {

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

}  // namespace game::kit
