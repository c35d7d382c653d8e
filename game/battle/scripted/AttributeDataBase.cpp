/*
 * Adds the two stored parts anew on each read, so a change by either setter shows in the next
 * PointValue without a sum to refresh.
 */
#include "game/battle/scripted/AttributeDataBase.h"

namespace game {

FP AttributeDataBase::PointValue() const {
  HOOK(&AttributeDataBase::PointValue, this);
  return basePoint + growthPoint;
}

void AttributeDataBase::SetBasePoint(FP value) {
  HOOK(&AttributeDataBase::SetBasePoint, this, value);
  basePoint = value;
}

void AttributeDataBase::SetGrowthPoint(FP value) {
  HOOK(&AttributeDataBase::SetGrowthPoint, this, value);
  growthPoint = value;
}

TYPES(AttributeDataBase);

}  // namespace game
