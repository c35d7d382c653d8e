// AttributeDataBase holds a hero's points in one attribute, as born and as grown. It is for scripts; no rule reads it.
#pragma once

#include "engine/fixed/FP.h"
#include "game/Common.h"

namespace game {

struct AttributeDataBase : Hookable {
  FP basePoint{}, growthPoint{};
  FIELDS(AttributeDataBase, basePoint, growthPoint)

  FP PointValue() const;
  void SetBasePoint(FP value);
  void SetGrowthPoint(FP value);
};

}  // namespace game
