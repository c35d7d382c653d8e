// Headroom keeps the widgets that hang over the yard from covering each other. In every frame bars, signs and bubbles
// ask for their places. A widget whose place is taken is put on top of what is there, or beside a plate of the main
// screen. A building's sign stays at its building, and a bubble at its speaker, on whichever side has room.
#pragma once

#include "engine/ui/Geometry.h"
#include "game/Common.h"

namespace game {

struct GoalStep;

class Headroom {
 public:
  static constexpr Vec3 kOutOfSight{-9999, -9999, 0};

  enum class Side { Above, Below, Right, Left };

  // Stand is where a sign stands at its building, and for how many seconds a better side has had room.
  struct Stand {
    Side side = Side::Above;
    float waiting = 0;
  };

  // The place for a widget that wants to stand at the canvas point `wanted`. It is kOutOfSight if that point lies so
  // far behind a plate that the widget would have to move further than its own size. To be called in OnLate.
  static Vec3 Claim(Object& widget, Vec3 wanted);

  // ClaimAt is the place for the sign of a building that takes up the area `building` of the screen: on the first side
  // with room where the sign hides neither much of the building nor the `figure` beside it.
  static Vec3 ClaimAt(const ui::Area& building, const ui::Area& figure, Object& sign, Stand& stand);

  // ClaimTalk is the place for the bubble of somebody who takes up the area `speaker` of the screen. The bubble would
  // hang at the canvas point `wanted`. Where that place is taken, or the avatar stands there, it moves only as far as
  // its tail still reaches the speaker, or to another side of them, which it then keeps. Rather than hide the avatar or
  // a building's name, it moves a little further. Talk gives way to all that has asked before it in the frame.
  static Vec3 ClaimTalk(const ui::Area& speaker, Vec3 wanted, const ui::Area& field, Object& bubble, Side& side);

  // PointTail moves "Tail_n" along the edge of a sign or bubble that stands on that side of the point `at`, and turns
  // it towards the point.
  static void PointTail(Object& sign, Vec2 at, Side side);

  // KeepInSight makes the widget's plate translucent while it covers much of `thing`, and outlines the words on it, so
  // that both can be made out. To be called in every frame.
  static void KeepInSight(const ui::Area& thing, Object& widget);

  // FigureAt is the part of the screen that somebody takes up who stands at `feet`.
  static ui::Area FigureAt(Vec3 feet);
  // AreaOf is the part that the boxes around a building's models take up.
  static ui::Area AreaOf(const Object& building);
  // SubjectOf is the part that the building, figure or place takes up to which the step leads. It is empty if the step
  // leads to none.
  static ui::Area SubjectOf(const GoalStep& step);
  static float ShareBehind(const ui::Area& plate, const ui::Area& thing);

 private:
  struct Claims {
    std::vector<ui::Area> areas;
    int64_t frame = -1;
  };

  static std::vector<ui::Area>& OfThisFrame(Claims& claims);

  Claims fixtures_, talk_;
};

// HudPlate marks a part of the main screen that the widgets keep clear of. The part's template has "HudPlate": {}.
class HudPlate : public Component {
 public:
  FIELDS(HudPlate)

  void OnCreated() override;
  void OnDestroyed() override;
};

}  // namespace game
