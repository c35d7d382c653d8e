#include "game/base/yard/Proposal.h"

#include <climits>

#include "engine/physics/Collider.h"
#include "game/base/yard/BuildCell.h"
#include "game/base/yard/BuildSceneMap.h"
#include "game/base/yard/BuildingKind.h"
#include "game/base/yard/GameBuildSceneData.h"
#include "game/base/yard/GuestPoints.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/rules/Ground.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/Configs.h"

namespace game {
namespace {

// What is wrong with a place, as the number of cells that another place may be farther away and still be preferred.
constexpr int kNeighbour = 150;     // for each building without a gap: a figure that walks between them gets stuck
constexpr int kByTheDog = 1100;     // the action button would offer the building instead of the dog
constexpr int kByTheFire = 3000;    // people sit there
constexpr int kOnAsphalt = 12000;   // more than all that is wrong elsewhere
constexpr int kOnTheRoad = 1000;    // guests' cars have to drive round the building
constexpr int kBeforeABay = 350;    // for each bay that no car can reach any more
constexpr int kCleanLand = 1000;    // farm plots need it, and there is little
constexpr int kNoNewPlot = 40000;   // a purifier that makes no room for a farm plot, although it could elsewhere
constexpr int kLastNewPlot = 2500;  // a building on the last open ground for a purifier with a farm plot
constexpr int kFewerRooms = 300;    // for each later building that will have no room on open ground any more
constexpr int kFewerPlaces = 700;   // a building that leaves later ones no open ground; less if it leaves them some
constexpr int kUselessReach = 2;    // so many cells that a purifier would not clean anew count as one
constexpr int kInTheWay = 60;       // for each cell of a building that has to be moved first
constexpr int kKeptFree = 4;        // for each cell of asphalt or with a lantern
constexpr int kAtScenery = 20;      // for each cell beside the building, as it would stand inside a sign or a tree
constexpr int kAtASign = 600;       // for each side at which a sign stands, or something as broad
constexpr int kTurned = 10;         // the player sees the building from its side

constexpr int kSign = 3;    // the cells beside a building that a sign takes; the corner of a tree's bed takes two
constexpr int kBeside = 4;  // the most cells between a building and the clean land beside which it comes up

struct CellRange {
  Int2 from{}, to{};  // both included
  FIELDS(CellRange, from, to)
};

// The contents of content/Configs/ProposalData.json.
struct ProposalData {
  std::vector<CellRange> asphalt{}, campfire{}, lanterns{};
  FIELDS(ProposalData, asphalt, campfire, lanterns)
};

constexpr Int2 kStep{-1, 1};  // one cell more on both sides

int SharedLength(int from, int to, int otherFrom, int otherTo) {
  return std::max(0, std::min(to, otherTo) - std::max(from, otherFrom) + 1);
}

int CellsIn(const std::vector<CellRange>& ranges, const Footprint& place) {
  const auto [center, width, depth] = place;
  int cells = 0;
  for (const auto& [from, to] : ranges) {
    cells += SharedLength(center.x + width.x, center.x + width.y, from.x, to.x) *
             SharedLength(center.y + depth.x, center.y + depth.y, from.y, to.y);
  }
  return cells;
}

// Disturbance is how much any building there would be in the way of guests and of the dog. `reach` is where the action
// button offers it.
int Disturbance(const Footprint& place, const Bounds& reach) {
  int nuisance = kBeforeABay * GuestFixedPoint::Current().BaysBehind(reach);
  if (const auto data = Configs::Manager().GetData<ProposalData>()) {
    const int asphalt = CellsIn(data->asphalt, place);
    nuisance += kKeptFree * (asphalt + CellsIn(data->lanterns, place));
    if (asphalt > 0) nuisance += kOnAsphalt;
    if (CellsIn(data->campfire, place) > 0) nuisance += kByTheFire;
  }
  if (MatelSceneDogPosConfigData::DogStrollsIn(reach)) nuisance += kByTheDog;
  if (GuestFixedPoint::Current().RoadCrosses(reach)) nuisance += kOnTheRoad;
  return nuisance;
}

// Disturbance of a building that does not exist yet.
int Disturbance(const BuildSceneMap& map, const Footprint& place) {
  constexpr float kReach = 1.8f;  // from the middle of the outermost cells
  const auto [center, width, depth] = place;
  const Vec3 middle = map.GetNodeGrid(center)->nodePosition, edge = Vec3{1, 1, 1} * kReach;
  return Disturbance(place, {middle + Vec3{float(width.x), 0, float(depth.x)} - edge,
                             middle + Vec3{float(width.y), 0, float(depth.y)} + edge});
}

rules::Area AreaOf(const Footprint& place) {
  const auto [center, width, depth] = place;
  return rules::Area{width.x, depth.x, width.y, depth.y}.At(center.x, center.y);
}

// ForEachPlace calls `visit` for every cell of the map, with the footprint of a building there.
void ForEachPlace(const BuildSceneMap& map, const rules::Area& size, FunctionRef<void(const Footprint&)> visit) {
  const Int2 last = map.NearNode(INT_MAX, INT_MAX);
  for (Int2 at; at.x <= last.x; ++at.x)
    for (at.y = 0; at.y <= last.y; ++at.y) visit({at, {size.minX, size.maxX}, {size.minZ, size.maxZ}});
}

// Driveway knows the way of the guests' cars from the gate to the bays, which a new building must not close. If the
// player has closed it already, nothing can.
class Driveway {
 public:
  bool IsClosedBy(const BuildCell& cell) const { return IsClosedBy(cell.Owner().Position(), cell.TurnedFootprint()); }

  bool IsClosedBy(Vec3 middle, const Footprint& place) const {
    constexpr float kHalfACell = 0.5f, kHalfACar = 0.5f;  // a little less, as in GuestFixedPoint::IsOffRoad
    const auto [center, width, depth] = place;
    const Vec3 edge = Vec3{1, 1, 1} * (kHalfACell + kHalfACar);
    const Bounds land{middle + Vec3{float(width.x), 0, float(depth.x)} - edge,
                      middle + Vec3{float(width.y), 0, float(depth.y)} + edge};
    return std::ranges::any_of(way_, [&land](Vec3 point) { return land.Contains(point); }) &&
           GuestFixedPoint::Current().RoadToTheBays(land).empty();
  }

 private:
  const std::vector<Vec3> way_ = GuestFixedPoint::Current().RoadToTheBays();
};

// LaterBuildings judges how much open ground a building would leave to later ones. Ground is open where a building
// disturbs nobody. Heaps count as open ground, because players clear them. Most buildings are as large as a purifier.
class LaterBuildings {
 public:
  explicit LaterBuildings(const BuildSceneMap& map) {
    StaticData& tables = StaticData::Current();
    const auto* purifier = tables.StaticFix<BuildingFix>(int(BuildType::RadiationMachine));
    const auto* plot = tables.StaticFix<BuildingFix>(int(BuildType::VegetationPool));
    const auto* level = purifier ? tables.StaticFix<BuildingLvSpecialFix>(purifier->BuildingLvID) : nullptr;
    if (!plot || !level) return;
    const rules::Area size = rules::FootprintOf(*purifier), reach = rules::PurifiedBy(*level);
    places_ = OpenPlaces(map, size);
    for (const rules::Area& land : OpenPlaces(map, rules::FootprintOf(*plot)))
      for (const rules::Area& place : places_)
        if (!land.Touches(place) && reach.At(place.minX - size.minX, place.minZ - size.minZ).Holds(land))
          newPlots_.emplace_back(land, place);
    rooms_ = Rooms({});
  }

  int Nuisance(const Footprint& place) const {
    if (places_.empty()) return 0;
    const rules::Area taken = AreaOf(place);
    const auto touches = [&taken](const rules::Area& other) { return other.Touches(taken); };
    int nuisance = kFewerRooms * (rooms_ - Rooms(taken));
    nuisance += kFewerPlaces * int(std::ranges::count_if(places_, touches)) / int(places_.size());
    const bool isLast = !newPlots_.empty() && std::ranges::all_of(newPlots_, [&](const auto& plotAndPurifier) {
      return touches(plotAndPurifier.first) || touches(plotAndPurifier.second);
    });
    return nuisance + (isLast ? kLastNewPlot : 0);
  }

 private:
  static std::vector<rules::Area> OpenPlaces(const BuildSceneMap& map, const rules::Area& size) {
    const auto isOpen = [](const GridNodeBuild& cell) {
      if (cell.IsFree() || cell.buildingGUID.empty() || cell.IsUnderScenery()) return cell.IsFree();
      const auto building = model::Buildings().Find(cell.buildingGUID);
      return building && BuildingKind::Of(building->Kind()).IsHeap();
    };
    const int cells = (size.maxX - size.minX + 1) * (size.maxZ - size.minZ + 1);
    std::vector<rules::Area> places;
    ForEachPlace(map, size, [&](const Footprint& place) {
      if (map.CountCells(place.center, place.width, place.depth, isOpen) == cells &&
          Disturbance(map, place) < kByTheDog)
        places.push_back(AreaOf(place));
    });
    return places;
  }

  // Rooms counts how many buildings have room side by side.
  int Rooms(const std::optional<rules::Area>& taken) const {
    std::vector<rules::Area> built;
    if (taken) built.push_back(*taken);
    for (const rules::Area& place : places_)
      if (std::ranges::none_of(built, [&place](const rules::Area& other) { return other.Touches(place); }))
        built.push_back(place);
    return int(built.size()) - (taken ? 1 : 0);
  }

  std::vector<rules::Area> places_;  // of a purifier's size
  std::vector<std::pair<rules::Area, rules::Area>>
      newPlots_;  // a plot's place, and one for the purifier that cleans it
  int rooms_ = 0;
};

// NewLand judges what a purifier would do for the farm plots. Other buildings clean nothing.
class NewLand {
 public:
  NewLand(const BuildSceneMap& map, const Driveway& driveway, const BuildCell& cell) : map_(map) {
    StaticData& tables = StaticData::Current();
    const auto* type = tables.StaticFix<BuildingFix>(int(cell.buildingID));
    const auto* level = type ? tables.StaticFix<BuildingLvSpecialFix>(type->BuildingLvID) : nullptr;
    const auto* plot = tables.StaticFix<BuildingFix>(int(BuildType::VegetationPool));
    if (cell.buildingID != BuildType::RadiationMachine || !level || !plot) return;
    reach_ = rules::PurifiedBy(*level);
    FindPlots(rules::FootprintOf(*plot), driveway);
  }

  int Nuisance(const Footprint& purifier) const {
    if (!reach_) return 0;
    const rules::Area cleaned = reach_->At(purifier.center.x, purifier.center.y), taken = AreaOf(purifier);
    const auto best = std::ranges::find_if(
        plots_, [&](const Plot& plot) { return cleaned.Holds(plot.unclean) && !taken.Touches(plot.place); });
    return UselessCells(purifier.center) / kUselessReach + (best == plots_.end() ? kNoNewPlot : best->nuisance);
  }

 private:
  struct Plot {
    rules::Area place{}, unclean{};  // `unclean` encloses all cells of the place that are not clean yet
    int nuisance = 0;
  };

  // FindPlots finds all places where a plot would have room if the land there were clean. The best ones come first.
  void FindPlots(const rules::Area& size, const Driveway& driveway) {
    ForEachPlace(map_, size, [&](const Footprint& place) {
      const auto [at, width, depth] = place;
      if (!map_.HasRoom(at, width, depth) || map_.IsClean(at, width, depth)) return;
      if (driveway.IsClosedBy(map_.GetNodeGrid(at)->nodePosition, place)) return;
      rules::Area unclean{INT_MAX, INT_MAX, INT_MIN, INT_MIN};
      map_.CountCells(at, width, depth, [&unclean](const GridNodeBuild& cell) {
        if (cell.Purified()) return false;
        const auto [x, z] = cell.Node;
        unclean = {std::min(unclean.minX, x), std::min(unclean.minZ, z), std::max(unclean.maxX, x),
                   std::max(unclean.maxZ, z)};
        return true;
      });
      plots_.push_back({AreaOf(place), unclean, Disturbance(map_, place)});
    });
    std::ranges::stable_sort(plots_, {}, &Plot::nuisance);
  }

  // UselessCells counts the cells in reach that are clean already or beyond the fence.
  int UselessCells(Int2 center) const {
    const Int2 width{reach_->minX, reach_->maxX}, depth{reach_->minZ, reach_->maxZ};
    const int cells = (width.y - width.x + 1) * (depth.y - depth.x + 1);
    return cells - map_.CountCells(center, width, depth, [](const GridNodeBuild& at) { return !at.Purified(); });
  }

  const BuildSceneMap& map_;
  std::optional<rules::Area> reach_;  // of a purifier; empty for other buildings
  std::vector<Plot> plots_;
};

// OneMove judges places that would be free if the player cleared a single heap away or moved a single building to other
// free ground.
class OneMove {
 public:
  explicit OneMove(const BuildSceneMap& map) : map_(map) {}

  // Nuisance is smaller if the building in the way needs to go only a few cells aside, and if it disturbs nobody at its
  // new place. It is empty if no single move is enough.
  std::optional<int> Nuisance(const Footprint& place) {
    const auto [center, width, depth] = place;
    const std::vector<std::string> inTheWay = map_.GetSpaceBuildingGUID(center, width, depth);
    const auto building = inTheWay.size() == 1 ? model::Buildings().Find(inTheWay.front()) : nullptr;
    if (!building || !HasRoomWithout(*building, place)) return std::nullopt;
    const int toFree =
        kInTheWay * map_.CountCells(center, width, depth, [](const GridNodeBuild& cell) { return !cell.IsFree(); });
    if (BuildingKind::Of(building->Kind()).IsHeap()) return toFree;
    const auto [known, isNew] = newPlaces_.try_emplace(building->buildingGUID);
    if (isNew) known->second = NewPlacesOf(*building);
    const auto best = std::ranges::find_if(
        known->second, [taken = AreaOf(place)](const NewPlace& other) { return !other.place.Touches(taken); });
    return best == known->second.end() ? std::nullopt : std::optional(toFree + best->nuisance);
  }

 private:
  struct NewPlace {
    rules::Area place{};
    int nuisance = 0;
  };

  bool HasRoomWithout(const BuildingNet& building, const Footprint& place) const {
    const auto [center, width, depth] = place;
    const int cells = (width.y - width.x + 1) * (depth.y - depth.x + 1);
    return map_.CountCells(center, width, depth, [&building](const GridNodeBuild& cell) {
      return cell.IsFree() || (cell.buildingGUID == building.buildingGUID && !cell.IsUnderScenery());
    }) == cells;
  }

  // NewPlacesOf returns the best ones first. A purifier has none, because it would take its clean land along.
  std::vector<NewPlace> NewPlacesOf(const BuildingNet& building) const {
    std::vector<NewPlace> places;
    const auto* type = StaticData::Current().StaticFix<BuildingFix>(building.buildingID);
    if (!type || type->CanBeMoved == 0 || building.Kind() == BuildType::RadiationMachine) return places;
    for (const int turns : {0, 1}) {
      ForEachPlace(map_, rules::FootprintOf(*type).Turned(turns), [&](const Footprint& place) {
        const bool suits = !rules::NeedsPurifiedLand(*type) || map_.IsClean(place.center, place.width, place.depth);
        if (suits && HasRoomWithout(building, place)) places.push_back({AreaOf(place), Disturbance(map_, place)});
      });
    }
    std::ranges::stable_sort(places, {}, &NewPlace::nuisance);
    return places;
  }

  const BuildSceneMap& map_;
  std::map<std::string, std::vector<NewPlace>> newPlaces_;  // of each building in the way, by GUID
};

int Nuisance(const BuildSceneMap& map, const LaterBuildings& later, const NewLand& newLand, const BuildCell& cell) {
  constexpr auto isClean = [](const GridNodeBuild& at) { return at.Purified(); };
  constexpr auto isScenery = [](const GridNodeBuild& at) { return at.IsUnderScenery(); };
  const Footprint place = cell.TurnedFootprint();
  const auto [center, width, depth] = place;
  int nuisance = later.Nuisance(place) + newLand.Nuisance(place) + (cell.rotateRate == 0 ? 0 : kTurned);
  nuisance += kAtScenery * map.CountCells(center, width + kStep, depth + kStep, isScenery);
  for (const int side : {width.x - 1, width.y + 1})
    if (map.CountCells(center, {side, side}, depth + kStep, isScenery) >= kSign) nuisance += kAtASign;
  nuisance += kNeighbour * int(map.GetSpaceBuildingGUID(center, width + kStep, depth + kStep).size());
  if (!cell.needPurifyLand && map.CountCells(center, width, depth, isClean) > 0) nuisance += kCleanLand;
  return nuisance + (cell.cellCollider ? Disturbance(place, cell.cellCollider->WorldBounds()) : 0);
}

// Gap is the number of cells from the footprint to the nearest of the others; 0 if it covers or touches one.
int Gap(const Footprint& place, const std::vector<Int2>& others) {
  const auto beyond = [](int at, int from, int to) { return std::max({from - at, at - to, 0}); };
  const auto [center, width, depth] = place;
  int least = INT_MAX;
  for (const Int2 other : others) {
    const Int2 away = other - center;
    least =
        std::min(least, std::max(beyond(away.x, width.x - 1, width.y + 1), beyond(away.y, depth.x - 1, depth.y + 1)));
  }
  return least;
}

enum class Ground { Clean, CleanAfterOneMove, Any };

// MovesToTheBest also turns the building if it fits better that way. It returns false if there is no such ground.
// On any ground, a building that needs clean land comes as near to it as it can, whatever else is wrong there. If there
// is no room beside clean land either, the function returns false as well.
bool MovesToTheBest(const BuildSceneMap& map, const Driveway& driveway, BuildCell& cell, Int2 node, Ground ground) {
  OneMove oneMove(map);
  const auto priceOfRoom = [&](const Footprint& place) -> std::optional<int> {
    const auto [at, width, depth] = place;
    if (ground != Ground::Any && !map.IsClean(at, width, depth)) return std::nullopt;
    if (ground == Ground::CleanAfterOneMove) return oneMove.Nuisance(place);
    return map.HasRoom(at, width, depth) ? std::optional(0) : std::nullopt;
  };
  const Int2 last = map.NearNode(INT_MAX, INT_MAX);
  const LaterBuildings later(map);
  const NewLand newLand(map, driveway, cell);
  const bool besideCleanLand = cell.needPurifyLand && ground == Ground::Any;
  const std::vector<Int2> cleanCells = besideCleanLand ? map.CleanCells() : std::vector<Int2>{};
  constexpr std::pair kNowhere{INT_MAX, INT_MAX};
  std::pair<int, int> least = kNowhere;  // the gap to clean land, and then the distance with all that is wrong
  int bestTurns = 0;
  Int2 best = cell.node;
  for (const int turns : {0, 1}) {
    cell.Turn(turns);
    const auto [center, width, depth] = cell.TurnedFootprint();
    for (Int2 at; at.x <= last.x; ++at.x) {
      for (at.y = 0; at.y <= last.y; ++at.y) {
        const int distance = std::max(std::abs(at.x - node.x), std::abs(at.y - node.y));
        const std::optional<int> price = priceOfRoom({at, width, depth});
        if (!price) continue;
        const int gap = cleanCells.empty() ? 0 : Gap({at, width, depth}, cleanCells);
        if (gap > kBeside || std::pair{gap, distance} >= least) continue;
        cell.MoveTo(at);
        const std::pair cost{gap, distance + *price + Nuisance(map, later, newLand, cell)};
        if (cost >= least || driveway.IsClosedBy(cell)) continue;
        least = cost;
        best = at;
        bestTurns = turns;
      }
    }
  }
  cell.Turn(bestTurns);
  cell.MoveTo(best);
  return least != kNowhere;
}

// MoveToTheNarrowest moves the building to where the player can make room for it, and where the fewest cells are in its
// way.
void MoveToTheNarrowest(const BuildSceneMap& map, const Driveway& driveway, BuildCell& cell, Int2 node) {
  const auto [center, width, depth] = cell.TurnedFootprint();
  const auto isTaken = [](const GridNodeBuild& any) { return !any.IsFree(); };
  const auto staysTaken = [needsCleanLand = cell.needPurifyLand](const GridNodeBuild& any) {
    const bool isBuilding = !any.buildingGUID.empty() && !any.IsUnderScenery();
    return (!any.IsFree() && !isBuilding) || (needsCleanLand && !any.Purified());
  };
  const Int2 last = map.NearNode(INT_MAX, INT_MAX);
  std::tuple<int, int, int> least{INT_MAX, 0, 0};
  Int2 best = node;
  for (Int2 at{-width.x, 0}; at.x <= last.x - width.y; ++at.x) {
    for (at.y = -depth.x; at.y <= last.y - depth.y; ++at.y) {
      const std::tuple cost{map.CountCells(at, width, depth, staysTaken), map.CountCells(at, width, depth, isTaken),
                            std::max(std::abs(at.x - node.x), std::abs(at.y - node.y))};
      if (cost >= least) continue;
      cell.MoveTo(at);
      if (driveway.IsClosedBy(cell)) continue;
      least = cost;
      best = at;
    }
  }
  cell.MoveTo(best);
}

}  // namespace

// A building that needs clean land begins on clean land, however far away. If none is free, it begins where moving one
// other building would free some, so that the player learns which; then beside clean land, where the markers show what
// is missing. Without room there, or for other buildings anywhere, it begins where the markers show what could be
// moved.
void ProposePlace(const BuildSceneMap& map, BuildCell& cell, Int2 node) {
  const Driveway driveway;
  const auto moves = [&](Ground ground) { return MovesToTheBest(map, driveway, cell, node, ground); };
  if (cell.needPurifyLand && (moves(Ground::Clean) || moves(Ground::CleanAfterOneMove))) return;
  if (!moves(Ground::Any)) MoveToTheNarrowest(map, driveway, cell, node);
}

}  // namespace game
