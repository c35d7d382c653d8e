#include "game/base/hud/Headroom.h"

#include "engine/ui/Rectangle.h"

namespace game {

Vec3 Headroom::Claim(Object& widget, Vec3 wanted) {
  constexpr float kGap = 4;  // pixels
  Headroom& room = PerWorld<Headroom>();
  if (std::exchange(room.frame_, Clock::FrameNumber()) != Clock::FrameNumber()) room.taken_.clear();

  const Vec3 step = wanted - widget.Position();
  const ui::Area asked = ui::Rectangle::Of(widget).ScreenArea().Moved({step.x, step.y});
  if (asked.IsEmpty()) return wanted;

  ui::Area area = asked;
  const auto inTheWay = [&area](const ui::Area& other) { return !area.Within(other).IsEmpty(); };
  for (auto other = room.taken_.end(); (other = std::ranges::find_if(room.taken_, inTheWay)) != room.taken_.end();)
    area = area.Moved({0, other->max.y + kGap - area.min.y});
  room.taken_.push_back(area);
  return wanted + Vec3::Up() * (area.min.y - asked.min.y);
}

}  // namespace game
