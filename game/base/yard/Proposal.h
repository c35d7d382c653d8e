// ProposePlace puts a new building where it first appears: near `node`, and if possible on ground that nothing else
// needs. The player may then move it to any other free place.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Int2.h"

namespace game {

class BuildCell;
class BuildSceneMap;

// PlacesWithRoom are those where the building fits, turned by so many quarters, and leaves guests' cars their way.
std::vector<engine::Int2> PlacesWithRoom(const BuildSceneMap& map, const BuildCell& cell, int turns);

// A place where the building would fit if others made way.
struct Clearing {
  engine::Int2 place{};
  int turns = 0;
  std::vector<std::string> toMove{};  // GUIDs
};

// FewestMoves returns the nearest of the places where the fewest others have to make way, and can: a heap is cleared
// away, and a building needs another place.
std::optional<Clearing> FewestMoves(const BuildSceneMap& map, const BuildCell& cell, engine::Int2 node);

// FewestMovesForAPlot does so for the next farm plot, as if the new purifier stood where it is now, and worked.
std::optional<Clearing> FewestMovesForAPlot(const BuildSceneMap& map, const BuildCell& purifier);

void ProposePlace(const BuildSceneMap& map, BuildCell& cell, engine::Int2 node);

}  // namespace game
