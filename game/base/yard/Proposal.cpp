#include "game/base/yard/Proposal.h"

#include "engine/core/FunctionRef.h"
#include "game/base/yard/BuildCell.h"
#include "game/base/yard/BuildSceneMap.h"
#include "game/base/yard/GuestPoints.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/rules/Ground.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/Configs.h"

namespace game {
namespace {

using rules::Area;

// The contents of content/Configs/ProposalData.json.
struct ProposalData {
  std::vector<Area> keptFree{};
  FIELDS(ProposalData, keptFree)
};

// PlacesOffTheRoad are those in the yard where the building would leave guests' cars their way to all bays.
std::vector<Int2> PlacesOffTheRoad(const BuildSceneMap& map, const Area& building) {
  const GuestFixedPoint& guests = GuestFixedPoint::Current();
  std::vector<Area> road;
  for (const Vec3 bay : guests.Slots()) {
    for (const Vec3 car : guests.RoadTo(bay)) {
      const auto [x, z] = map.GetNodeOnMap(car);
      road.push_back({x - 1, z - 1, x + 1, z + 1});
    }
  }
  std::vector<Int2> places;
  const Int2 last = map.NearNode(map.buildSpaceMax);
  for (int x = -building.minX; x <= last.x - building.maxX; ++x)
    for (int z = -building.minZ; z <= last.y - building.maxZ; ++z)
      if (std::ranges::none_of(road, [&](const Area& car) { return car.Touches(building.At(x, z)); }))
        places.push_back({x, z});
  return places;
}

// LandForPlots is where farm plots would have room if the land were clean.
std::vector<Area> LandForPlots(const BuildSceneMap& map, const Area& plot) {
  const Int2 width{plot.minX, plot.maxX}, depth{plot.minZ, plot.maxZ};
  std::vector<Area> land;
  for (const Int2 at : PlacesOffTheRoad(map, plot))
    if (map.HasRoom(at, width, depth) && !map.IsClean(at, width, depth)) land.push_back(plot.At(at.x, at.y));
  return land;
}

// Stays is true for what the player cannot move away to make room, or only to no avail.
bool Stays(const GridNodeBuild& under, bool forAPlot) {
  const auto building = model::Buildings().Find(under.buildingGUID);
  const bool isFarm =
      building && (building->Kind() == BuildType::VegetationPool || building->Kind() == BuildType::RadiationMachine);
  return under.IsUnderScenery() || (forAPlot && (isFarm || !under.Purified()));
}

void SortByDistance(std::vector<Int2>& places, Int2 node) {
  std::ranges::stable_sort(places, {}, [node](Int2 at) {
    const auto [x, z] = at - node;
    return x * x + z * z;
  });
}

// PlaceToClear is where the player has least to move away, and can.
Int2 PlaceToClear(const BuildSceneMap& map, const BuildCell& cell, Int2 node) {
  const auto count = [&](Int2 at, BuildSceneMap::Test test) {
    return map.CountCells(at, cell.width, cell.depth, test);
  };
  std::vector<Int2> places = PlacesOffTheRoad(map, {cell.width.x, cell.depth.x, cell.width.y, cell.depth.y});
  if (places.empty()) return node;
  SortByDistance(places, node);
  const bool isPlot = cell.needPurifyLand;
  return *std::ranges::min_element(places, {}, [&](Int2 at) {
    return std::pair{count(at, [isPlot](const auto& under) { return Stays(under, isPlot); }),
                     count(at, [](const auto& under) { return !under.IsFree(); })};
  });
}

}  // namespace

std::vector<Int2> PlacesWithRoom(const BuildSceneMap& map, const BuildCell& cell, int turns) {
  const std::vector<Int2> ranges = map.CenterRotate(cell.width, cell.depth, turns);
  const Int2 width = ranges.at(0), depth = ranges.at(1);
  std::vector<Int2> places = PlacesOffTheRoad(map, {width.x, depth.x, width.y, depth.y});
  std::erase_if(places, [&](Int2 at) {
    return !map.HasRoom(at, width, depth) || (cell.needPurifyLand && !map.IsClean(at, width, depth));
  });
  return places;
}

// The nearest place is the one before the old man. The wishes come in the order of their weight, and one that no place
// grants is given up.
void ProposePlace(const BuildSceneMap& map, BuildCell& cell, Int2 node) {
  std::vector<Int2> places = PlacesWithRoom(map, cell, 0);
  if (places.empty()) {
    places = PlacesWithRoom(map, cell, 1);
    if (places.empty()) return cell.MoveTo(PlaceToClear(map, cell, node));
    cell.Turn(1);
  }
  SortByDistance(places, node);
  const Footprint turned = cell.TurnedFootprint();
  const Int2 width = turned.width, depth = turned.depth, step{-1, 1};
  const bool isPlot = cell.needPurifyLand;
  const Area building{width.x, depth.x, width.y, depth.y};
  const auto landAt = [&building](Int2 at) { return building.At(at.x, at.y); };
  const auto wish = [&places](FunctionRef<bool(Int2)> isGranted) {
    std::vector<Int2> good;
    std::ranges::copy_if(places, std::back_inserter(good), isGranted);
    if (!good.empty()) places = std::move(good);
  };

  if (cell.buildingID == BuildType::RadiationMachine) {
    StaticData& tables = StaticData::Current();
    const auto& purifier = *tables.StaticFix<BuildingFix>(int(BuildType::RadiationMachine));
    const Area reach = rules::PurifiedBy(*tables.StaticFix<BuildingLvSpecialFix>(purifier.BuildingLvID));
    const Area plot = rules::FootprintOf(*tables.StaticFix<BuildingFix>(int(BuildType::VegetationPool)));
    const std::vector<Area> plots = LandForPlots(map, plot);
    wish([&](Int2 at) {
      return std::ranges::any_of(
          plots, [&](const Area& land) { return reach.At(at.x, at.y).Holds(land) && !land.Touches(landAt(at)); });
    });
  }
  if (const auto data = Configs::Manager().GetData<ProposalData>())
    for (const Area& land : data->keptFree) wish([&](Int2 at) { return !land.Touches(landAt(at)); });
  wish([&](Int2 at) {
    return isPlot || map.CountCells(at, width, depth, [](const auto& under) { return under.Purified(); }) == 0;
  });
  wish([&](Int2 at) { return map.GetSpaceBuildingGUID(at, width + step, depth + step).empty(); });
  cell.MoveTo(places.front());
}

}  // namespace game
