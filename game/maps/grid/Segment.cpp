/*
 * Tests circles against a wall by projecting the centre onto its direction and measuring to the
 * nearest point. The FPVec3 overload drops the height and uses the flat one. `Touch` is
 * overwritten on every check, even when the circle misses.
 */
#include "game/maps/grid/Segment.h"

#include "engine/script/ExposeAs.h"

namespace game {

bool Segment::CheckCircle(FPVec2 center, FP radius) {
  HOOK(script::overload<bool(FPVec2, FP)>(&Segment::CheckCircle), this, center, radius);
  const FP along = Dot(center - A, Normal);
  // Beyond either end the nearest point is that end itself.
  Touch = along <= 0 ? -1 : along >= length ? 1 : 0;
  const FPVec2 nearest = Touch < 0 ? A : Touch > 0 ? B : A + Normal * along;
  return (center - nearest).SqrLength() <= radius * radius;
}

bool Segment::CheckCircle(FPVec3 center, FP radius) {
  HOOK(script::overload<bool(FPVec3, FP)>(&Segment::CheckCircle), this, center, radius);
  return CheckCircle(FPVec2{center.x, center.z}, radius);
}

const bool kSegmentExposed =
    script::ExposeNew<Segment, FPVec2, FPVec2>() && script::ExposeNew<Segment, FPVec3, FPVec3>();
TYPES(Segment);

const bool kTouchExposed = script::ExposeAs<&Segment::Touch>("Segment", "get_touch");

}  // namespace game
