// The rule book of building actions.
#pragma once

#include "game/base/work/BuildHelper.h"

namespace game {

class BuildingCheck : public Hookable {
 public:
  FIELDS(BuildingCheck)

  static BuildingCheck& Instance() { return PerWorld<BuildingCheck>(); }

  bool IsNumLimit(BuildType type);
  bool IsMeterialEnough(BuildType type);

  int GetMakeTime(const BuildingNet& building, const HeroIds& heroes, const ChosenItems& items, EmblemType emblem);
};

}  // namespace game
