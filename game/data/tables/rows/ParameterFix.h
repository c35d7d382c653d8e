// ParameterFix is a constant of the battle's formulas.
#pragma once

#include "game/data/tables/rows/StaticFix.h"

namespace game {

enum class CommonData_Unit { None, CentiMeter, Meter };
ENUM(CommonData_Unit, None, CentiMeter, Meter)

struct ParameterFix : StaticFix {
  int id = 0;
  std::string paraDesc{};
  int value = 0;
  CommonData_Unit commonUint{};
  std::string use{};
  FIELDS(ParameterFix, id, paraDesc, value, commonUint, use)

  int Index() const override { return id; }
};

}  // namespace game
