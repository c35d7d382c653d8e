#include "game/base/yard/Proposal.h"

#include "engine/core/FunctionRef.h"
#include "game/base/yard/BuildCell.h"
#include "game/base/yard/BuildSceneMap.h"
#include "game/base/yard/BuildingKind.h"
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

// FreeRoad is the ground that guests' cars need on their ways to the bays. No building is proposed there.
class FreeRoad {
 public:
  explicit FreeRoad(const BuildSceneMap& map) : map_(map) {
    const GuestFixedPoint& guests = GuestFixedPoint::Current();
    for (const Vec3 bay : guests.Slots()) {
      for (const Vec3 car : guests.RoadTo(bay)) {
        const auto [x, z] = map.GetNodeOnMap(car);
        cars_.push_back({x - 1, z - 1, x + 1, z + 1});
      }
    }
  }

  // PlacesBeside are those in the yard where the building leaves the road free and all cells below it are good.
  std::vector<Int2> PlacesBeside(const Area& building, BuildSceneMap::Test isGood) const {
    const Int2 width{building.minX, building.maxX}, depth{building.minZ, building.maxZ},
        last = map_.NearNode(map_.buildSpaceMax);
    const int cells = (width.y - width.x + 1) * (depth.y - depth.x + 1);
    std::vector<Int2> places;
    for (int x = -building.minX; x <= last.x - building.maxX; ++x)
      for (int z = -building.minZ; z <= last.y - building.maxZ; ++z)
        if (map_.CountCells({x, z}, width, depth, isGood) == cells &&
            std::ranges::none_of(cars_, [land = building.At(x, z)](const Area& car) { return car.Touches(land); }))
          places.push_back({x, z});
    return places;
  }

 private:
  const BuildSceneMap& map_;
  std::vector<Area> cars_;
};

const BuildingFix& TypeOf(const BuildingNet& building) {
  return *StaticData::Current().StaticFix<BuildingFix>(building.buildingID);
}

// CanMakeWay is false for a purifier, because the land around it would not stay clean.
bool CanMakeWay(const GridNodeBuild& cell) {
  const auto building = cell.IsUnderScenery() ? nullptr : model::Buildings().Find(cell.buildingGUID);
  return building && building->Kind() != BuildType::RadiationMachine &&
         (TypeOf(*building).CanBeMoved != 0 || BuildingKind::Of(building->Kind()).IsHeap());
}

// Elsewhere finds other places for buildings that are in the way of a new one.
class Elsewhere {
 public:
  explicit Elsewhere(const FreeRoad& road) : road_(road) {}

  // HasRoomFor is true if all of them fit there at once. A heap needs no other place, because it is cleared away.
  bool HasRoomFor(const std::vector<std::string>& buildings, std::vector<Area> taken) {
    return std::ranges::all_of(buildings, [&](const std::string& guid) {
      const auto building = model::Buildings().Find(guid);
      if (BuildingKind::Of(building->Kind()).IsHeap()) return true;
      const std::vector<Area>& places = PlacesOf(*building);
      const auto place = std::ranges::find_if(places, [&taken](const Area& land) {
        return std::ranges::none_of(taken, [&land](const Area& other) { return other.Touches(land); });
      });
      if (place == places.end()) return false;
      taken.push_back(*place);
      return true;
    });
  }

 private:
  const std::vector<Area>& PlacesOf(const BuildingNet& building) {
    const auto [known, isNew] = places_.try_emplace(building.buildingGUID);
    if (!isNew) return known->second;
    const bool needsCleanLand = rules::NeedsPurifiedLand(TypeOf(building));
    const auto isGood = [&](const GridNodeBuild& cell) {
      const bool isItsOwn = cell.buildingGUID == building.buildingGUID && !cell.IsUnderScenery();
      return (cell.IsFree() || isItsOwn) && (cell.Purified() || !needsCleanLand);
    };
    for (const int turns : {0, 1}) {
      const Area size = rules::FootprintOf(TypeOf(building)).Turned(turns);
      for (const Int2 at : road_.PlacesBeside(size, isGood)) known->second.push_back(size.At(at.x, at.y));
    }
    return known->second;
  }

  const FreeRoad& road_;
  std::map<std::string, std::vector<Area>> places_;  // by GUID
};

int SquaredDistance(Int2 a, Int2 b) {
  const auto [x, z] = a - b;
  return x * x + z * z;
}

// SizeOf returns the cells that the building covers, relative to its own, after so many quarter turns.
Area SizeOf(const BuildCell& cell, int turns) {
  return Area{cell.width.x, cell.depth.x, cell.width.y, cell.depth.y}.Turned(turns);
}

Area SizeOfAPlot() {
  return rules::FootprintOf(*StaticData::Current().StaticFix<BuildingFix>(int(BuildType::VegetationPool)));
}

// ReachOfAPurifier returns the cells that a new purifier cleans, relative to its own.
Area ReachOfAPurifier() {
  StaticData& tables = StaticData::Current();
  const auto& type = *tables.StaticFix<BuildingFix>(int(BuildType::RadiationMachine));
  return rules::PurifiedBy(*tables.StaticFix<BuildingLvSpecialFix>(type.BuildingLvID));
}

// FewestMovesOn looks only at land that suits the building, and leaves `taken` free.
std::optional<Clearing> FewestMovesOn(const BuildSceneMap& map, const Area& building, Int2 node,
                                      BuildSceneMap::Test suits, std::vector<Area> taken) {
  const FreeRoad road(map);
  const auto canBeFree = [&](const GridNodeBuild& under) {
    return (under.IsFree() || CanMakeWay(under)) && suits(under);
  };
  std::vector<Clearing> clearings;
  for (const int turns : {0, 1}) {
    const Area size = building.Turned(turns);
    for (const Int2 at : road.PlacesBeside(size, canBeFree))
      clearings.push_back({at, turns, map.GetSpaceBuildingGUID(at, {size.minX, size.maxX}, {size.minZ, size.maxZ})});
  }
  std::ranges::stable_sort(clearings, {}, [node](const Clearing& clearing) {
    return std::pair{clearing.toMove.size(), SquaredDistance(clearing.place, node)};
  });
  Elsewhere elsewhere(road);
  taken.emplace_back();
  const auto best = std::ranges::find_if(clearings, [&](const Clearing& clearing) {
    taken.back() = building.Turned(clearing.turns).At(clearing.place.x, clearing.place.y);
    return elsewhere.HasRoomFor(clearing.toMove, taken);
  });
  return best == clearings.end() ? std::nullopt : std::optional(*best);
}

// LandForPlots is where farm plots would have room if the land were clean.
std::vector<Area> LandForPlots(const BuildSceneMap& map) {
  const Area plot = SizeOfAPlot();
  std::vector<Area> land;
  for (const Int2 at : FreeRoad(map).PlacesBeside(plot, [](const GridNodeBuild& cell) { return cell.IsFree(); }))
    if (!map.IsClean(at, {plot.minX, plot.maxX}, {plot.minZ, plot.maxZ})) land.push_back(plot.At(at.x, at.y));
  return land;
}

}  // namespace

std::vector<Int2> PlacesWithRoom(const BuildSceneMap& map, const BuildCell& cell, int turns) {
  return FreeRoad(map).PlacesBeside(SizeOf(cell, turns), [&cell](const GridNodeBuild& under) {
    return under.IsFree() && (under.Purified() || !cell.needPurifyLand);
  });
}

std::optional<Clearing> FewestMoves(const BuildSceneMap& map, const BuildCell& cell, Int2 node) {
  const auto suits = [&cell](const GridNodeBuild& under) { return under.Purified() || !cell.needPurifyLand; };
  return FewestMovesOn(map, SizeOf(cell, 0), node, suits, {});
}

std::optional<Clearing> FewestMovesForAPlot(const BuildSceneMap& map, const BuildCell& purifier) {
  const auto [x, z] = purifier.node;
  const Area cleaned = ReachOfAPurifier().At(x, z), taken = SizeOf(purifier, purifier.rotateRate).At(x, z);
  const auto willSuit = [&](const GridNodeBuild& under) {
    const Area cell{under.x, under.y, under.x, under.y};
    return (under.Purified() || cleaned.Holds(cell)) && !taken.Holds(cell);
  };
  return FewestMovesOn(map, SizeOfAPlot(), purifier.node, willSuit, {taken});
}

// The nearest place is the one before the old man. The wishes come in the order of their weight, and one that no place
// grants is given up.
void ProposePlace(const BuildSceneMap& map, BuildCell& cell, Int2 node) {
  std::vector<Int2> places = PlacesWithRoom(map, cell, 0);
  if (places.empty()) {
    places = PlacesWithRoom(map, cell, 1);
    if (places.empty()) {
      const Clearing clearing = FewestMoves(map, cell, node).value_or(Clearing{map.NearNode(node)});
      cell.Turn(clearing.turns);
      return cell.MoveTo(clearing.place);
    }
    cell.Turn(1);
  }
  std::ranges::stable_sort(places, {}, [node](Int2 at) { return SquaredDistance(at, node); });
  const Area size = SizeOf(cell, cell.rotateRate);
  const Int2 width{size.minX, size.maxX}, depth{size.minZ, size.maxZ}, step{-1, 1};
  const auto wish = [&places](FunctionRef<bool(Int2)> isGranted) {
    std::vector<Int2> good;
    std::ranges::copy_if(places, std::back_inserter(good), isGranted);
    if (!good.empty()) places = std::move(good);
  };

  if (cell.buildingID == BuildType::RadiationMachine) {
    const std::vector<Area> land = LandForPlots(map);
    const Area reach = ReachOfAPurifier();
    wish([&](Int2 at) {
      return std::ranges::any_of(land, [&](const Area& plot) {
        return reach.At(at.x, at.y).Holds(plot) && !plot.Touches(size.At(at.x, at.y));
      });
    });
  }
  if (const auto data = Configs::Manager().GetData<ProposalData>())
    for (const Area& land : data->keptFree) wish([&](Int2 at) { return !land.Touches(size.At(at.x, at.y)); });
  if (!cell.needPurifyLand)
    wish([&](Int2 at) {
      return map.CountCells(at, width, depth, [](const auto& under) { return under.Purified(); }) == 0;
    });
  wish([&](Int2 at) { return map.GetSpaceBuildingGUID(at, width + step, depth + step).empty(); });
  cell.MoveTo(places.front());
}

}  // namespace game
