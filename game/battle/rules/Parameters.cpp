#include "game/battle/rules/Parameters.h"

#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/ParameterFix.h"

namespace game {

int Whole(Parameter id) {
  const ParameterFix* row = StaticData::Current().StaticFix<ParameterFix>(int(id));
  if (!row) Log::Error("the battle's parameter {} is missing", int(id));
  return row ? row->value : 0;
}

}  // namespace game
