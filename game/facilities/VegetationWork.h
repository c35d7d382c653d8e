// One bed of a farm plot. It knows its building; the crops are still part of the plot's model.
#pragma once

#include "game/data/buildings/BuildingNet.h"

namespace game {

struct VegetationWork : Component {
  std::shared_ptr<BuildingNet> building;
  FIELDS(VegetationWork, building)

  void InitData(const std::shared_ptr<BuildingNet>& plot) {
    HOOK_INLINE(&VegetationWork::InitData, this, plot);
    building = plot;
  }
};

}  // namespace game
