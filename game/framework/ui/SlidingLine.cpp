/*
 * Animates one notice with tweens: Slide moves it sideways and StepDown moves it down, starting
 * from the height that Slide stored.
 */
#include "game/framework/ui/SlidingLine.h"

#include "engine/animation/Tweens.h"
#include "engine/ui/Rectangle.h"

namespace game {

Tween SlidingLine::Slide(Vec2 from, float restX, float exitX) {
  Tween::KillAll(Owner());  // the line may be used again while it is still moving
  Owner().SetLocalPosition({from.x, from.y, 0});
  loaclY = from.y;
  slide_ = Tween::Sequence(Owner())
               .Append(tween::MoveLocalAxis(Owner(), &Vec3::x, restX, 0.3f).SetEase(Ease::OutBack))
               .Wait(1.5f)
               .Append(tween::MoveLocalAxis(Owner(), &Vec3::x, exitX, 0.25f));
  return slide_;
}

void SlidingLine::StepDown() {
  // The step counts from the target height, not the current one, so overlapping steps add up: with
  // a height of 40, two calls from 0 lead to -41 and then -82.
  loaclY -= ui::Rectangle::Of(Owner()).Size().y + 1;
  tween::MoveLocalAxis(Owner(), &Vec3::y, loaclY, kSecondsApart);
}

TYPES(SlidingLine);

}  // namespace game
