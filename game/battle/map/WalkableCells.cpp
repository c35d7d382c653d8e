/*
 * Asks the given test about the cells of map 0 one by one, and enters a missing cell as not
 * walkable without asking.
 */
#include "game/battle/map/WalkableCells.h"

namespace game {

WalkMap WalkableCells(const PVPSceneMap& map, FunctionRef<bool(const GridNodePVP&)> isWalkable) {
  const CellGrid& cells = map.allMap[0];
  WalkMap ground(cells.width, cells.depth);
  for (int x = 0; x < cells.width; ++x) {
    for (int y = 0; y < cells.depth; ++y) {
      const GridNodePVP* cell = CellAt(cells, {x, y});
      ground.SetWalkable({x, y}, cell && isWalkable(*cell));
    }
  }
  return ground;
}

}  // namespace game
