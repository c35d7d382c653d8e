// The cells of the motel's grid that a building covers, and those that a purifier cleans.
#pragma once

#include "game/data/tables/rows/Buildings.h"

namespace game::rules {

// A rectangle of cells, both ends included.
struct Area {
  int minX = 0, minZ = 0, maxX = 0, maxZ = 0;
  FIELDS(Area, minX, minZ, maxX, maxZ)

  bool Holds(const Area& a) const { return minX <= a.minX && a.maxX <= maxX && minZ <= a.minZ && a.maxZ <= maxZ; }
  bool Touches(const Area& a) const { return minX <= a.maxX && a.minX <= maxX && minZ <= a.maxZ && a.minZ <= maxZ; }
  Area At(int x, int z) const { return {minX + x, minZ + z, maxX + x, maxZ + z}; }

  // Turned returns the area after so many quarter turns to the right about the cell (0, 0).
  Area Turned(int quarters) const {
    Area area = *this;
    for (int turn = 0; turn < quarters; ++turn) area = {area.minZ, -area.maxX, area.maxZ, -area.minX};
    return area;
  }
};

// FootprintOf and PurifiedBy return areas relative to the building's own cell.
inline Area FootprintOf(const BuildingFix& type) {
  return {-type.AnchorX, -type.AnchorZ, type.RangeX - type.AnchorX - 1, type.RangeZ - type.AnchorZ - 1};
}

inline Area PurifiedBy(const BuildingLvSpecialFix& level) {
  return {-level.DispelRange, -level.DispelRange, level.DispelRange, level.DispelRange};
}

inline bool NeedsPurifiedLand(const BuildingFix& type) {
  return type.RadiationAction == 1;
}

}  // namespace game::rules
