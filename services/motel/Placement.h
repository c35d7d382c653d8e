// Where a building may stand on the motel's grid.
#pragma once

#include "services/motel/Player.h"

namespace services {

// A rectangle of cells, both ends included.
struct Area {
  int minX = 0, minZ = 0, maxX = 0, maxZ = 0;

  bool Holds(const Area& a) const { return minX <= a.minX && a.maxX <= maxX && minZ <= a.minZ && a.maxZ <= maxZ; }
  bool Touches(const Area& a) const { return minX <= a.maxX && a.minX <= maxX && minZ <= a.maxZ && a.minZ <= maxZ; }
};

Area Footprint(const Player& player, const Building& building);
// Inside the build space, on no other building, and on purified land if its type needs that.
bool Fits(const Player& player, const Building& building);

}  // namespace services
