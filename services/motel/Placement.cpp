/*
 * Decides whether a building can stand where its record says. Fits turns the type's footprint,
 * moves it to its place and tests it against the build space, the scenery, the other buildings
 * and, for some types, purified land. Areas are counted in grid cells and include both edges.
 */
#include "services/motel/Placement.h"

#include <algorithm>

#include "game/data/tables/rows/BuildType.h"

namespace services {
namespace {

// The two corners may be configured in either order; sorting them keeps each minimum at or below
// its maximum.
Area BuildSpace(const Design& design) {
  const int x1 = design.Value(Config::BuildSpaceMinX), x2 = design.Value(Config::BuildSpaceMaxX);
  const int z1 = design.Value(Config::BuildSpaceMinZ), z2 = design.Value(Config::BuildSpaceMaxZ);
  return {std::min(x1, x2), std::min(z1, z2), std::max(x1, x2), std::max(z1, z2)};
}

// One finished machine that reaches the cell is enough, so different machines may cover the cells
// of one footprint.
bool IsPurified(const Player& player, int x, int z) {
  return std::any_of(player.account.buildings.begin(), player.account.buildings.end(), [&](const Building& machine) {
    if (!machine.Is(BuildType::RadiationMachine) || !machine.Finished()) return false;
    const auto* level = player.design.Find<game::BuildingLvSpecialFix>(machine.buildingLvID);
    return level && game::rules::PurifiedBy(*level).At(machine.posX, machine.posZ).Holds({x, z, x, z});
  });
}

template <class Test>
bool AllCellsOf(const Area& area, Test test) {
  // Both edges count: minX 2 and maxX 4 visit three columns.
  for (int x = area.minX; x <= area.maxX; ++x) {
    for (int z = area.minZ; z <= area.maxZ; ++z) {
      if (!test(x, z)) return false;
    }
  }
  return true;
}

}  // namespace

Area Footprint(const Player& player, const Building& building) {
  return game::rules::FootprintOf(player.TypeOf(building))
      .Turned(building.orientation)
      .At(building.posX, building.posZ);
}

bool Fits(const Player& player, const Building& building) {
  const Area space = BuildSpace(player.design);
  if (building.orientation < 0 || building.orientation > 3) return false;
  if (!space.Holds({building.posX, building.posZ, building.posX, building.posZ})) return false;  // a sum could overflow

  const Area area = Footprint(player, building);
  if (!space.Holds(area)) return false;
  if (!AllCellsOf(area, [&](int x, int z) { return !player.design.IsUnderScenery(x, z); })) return false;
  for (const Building& other : player.account.buildings) {
    // A building that is being moved is already in the account, and its old place must not block
    // it.
    if (other.buildingGUID != building.buildingGUID && area.Touches(Footprint(player, other))) return false;
  }
  return !game::rules::NeedsPurifiedLand(player.TypeOf(building)) ||
         AllCellsOf(area, [&](int x, int z) { return IsPurified(player, x, z); });
}

}  // namespace services
