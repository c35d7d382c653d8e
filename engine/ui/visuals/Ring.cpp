#include "engine/ui/visuals/Ring.h"

#include "engine/scene/TypeTable.h"
#include "engine/ui/draw/Painter.h"

namespace engine::ui {

void Ring::Draw(Painter& painter, const Area& area) {
  const float outer = std::min(area.Size().x, area.Size().y) / 2;
  const float halfWidth = outer * kPi / static_cast<float>(bars) * 0.52f;
  const Area bar{{-halfWidth, outer * 0.84f}, {halfWidth, outer}};
  const float lit = ShownFill(StayedInView()) * static_cast<float>(bars);
  const Mapping space = painter.space;

  for (int i = 0; i < bars; ++i) {
    const float angle = 2 * kPi * (static_cast<float>(i) + 0.5f) / static_cast<float>(bars);
    const Vec2 up{std::sin(angle), std::cos(angle)};
    painter.space = {space.Direction({up.y, -up.x}), space.Direction(up), space(area.Center())};
    const Color own = i < std::ssize(barColors) ? barColors[i] : color;
    const Color shown = Lerp(unlit, own, lit - static_cast<float>(i)) * CrossFade();
    painter.Box(bar, {.top = shown, .bottom = shown, .radius = halfWidth * 0.6f});
  }
  painter.space = space;
}

TYPES(Ring);

}  // namespace engine::ui
