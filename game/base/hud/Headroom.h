// Headroom keeps the widgets that hang over the yard from covering each other. In every frame bars, signs and bubbles
// ask for their places. A widget whose place is taken is put on top of what is there, or beside a plate of the main
// screen.
#pragma once

#include "engine/ui/Geometry.h"
#include "game/Common.h"

namespace game {

class Headroom {
 public:
  static constexpr Vec3 kOutOfSight{-9999, -9999, 0};

  // The place for a widget that wants to stand at the canvas point `wanted`. It is kOutOfSight if that point lies so
  // far behind a plate that the widget would have to move further than its own size. `aside` is the part of its width
  // by which it may move sideways. To be called in OnLate.
  static Vec3 Claim(Object& widget, Vec3 wanted, float aside = 1);

  // PointTail moves the widget's "Tail_n" along its edge, so that it still points at `x` if the widget had to move.
  static void PointTail(Object& widget, float x);

  // KeepInSight makes the widget's plate translucent while it covers much of one of the `things`, and outlines the
  // words on it, so that both can be made out. To be called in every frame.
  static void KeepInSight(std::initializer_list<ui::Area> things, Object& widget);

  // FigureAt is the part of the screen that somebody takes up who stands at `feet`.
  static ui::Area FigureAt(Vec3 feet);
  // AreaOf is the part that the boxes around a building's models take up.
  static ui::Area AreaOf(const Object& building);
  static float ShareBehind(const ui::Area& plate, const ui::Area& thing);

 private:
  std::vector<ui::Area> taken_;
  int64_t frame_ = -1;
};

// HudPlate marks a part of the main screen that the widgets keep clear of. The part's template has "HudPlate": {}.
class HudPlate : public Component {
 public:
  FIELDS(HudPlate)

  void OnCreated() override;
  void OnDestroyed() override;
};

}  // namespace game
