// How SceneMap finds the cell of a position. On the border of two cells a position belongs to the even one.
#include "game/maps/grid/SceneMap.h"

namespace game {

using script::overload;

// The map id must name a grid, which the callers check first. Taking off half a cell turns
// rounding to the nearest into the cell's number: 2300 thousandths become 1800, then 1.8, then
// cell 2.
Int2 SceneMap::CellOf(FPVec3 position, int mapId) const {
  const Int3 local = allMapTransform[mapId].ToGraph(Int3Extensions::ToInt3(position));
  const Vec3 metres = (local - Int3{500, 0, 500}).ToMetres();
  return {RoundToInt(metres.x), RoundToInt(metres.z)};
}

// This one does not round to millimetres first, so very near a border the two can differ: a graph
// x of 3.0004 is cell 3 here, but cell 2 in fixed point.
Int2 SceneMap::CellOf(Vec3 position, int mapId) const {
  const Vec3 local = allMapTransform[mapId].ToGraph(position);
  return {RoundToInt(local.x - 0.5f), RoundToInt(local.z - 0.5f)};
}

// Tells only whether the numbers lie within the grid; the cell there may still be null. HasMap
// comes first because it guards the indexing of allMap.
bool SceneMap::IsOnMap(int nodeX, int nodeZ, int mapId) const {
  HOOK(overload<bool(int, int, int) const>(&SceneMap::IsOnMap), this, nodeX, nodeZ, mapId);
  return HasMap(mapId) && nodeX >= 0 && nodeZ >= 0 && nodeX < allMap[mapId].width && nodeZ < allMap[mapId].depth;
}

bool SceneMap::IsOnMap(Int2 node, int mapId) const {
  HOOK(overload<bool(Int2, int) const>(&SceneMap::IsOnMap), this, node, mapId);
  return IsOnMap(node.x, node.y, mapId);
}

bool SceneMap::IsOnMap(FPVec3 position, int mapId) const {
  HOOK(overload<bool(FPVec3, int) const>(&SceneMap::IsOnMap), this, position, mapId);
  // CellOf indexes the transforms without a check, so HasMap must be asked before it.
  return HasMap(mapId) && IsOnMap(CellOf(position, mapId), mapId);
}

bool SceneMap::IsOnMap(Vec3 position, int mapId) const {
  HOOK(overload<bool(Vec3, int) const>(&SceneMap::IsOnMap), this, position, mapId);
  return HasMap(mapId) && IsOnMap(CellOf(position, mapId), mapId);
}

// Moves each number to the nearest edge: with a width of 10, -3 becomes 0 and 12 becomes 9. A grid
// of width 0 gives -1. std::clamp would not do, since its behaviour is undefined when the upper
// bound is below the lower.
Int2 SceneMap::NearNode(int nodeX, int nodeZ, int mapId) const {
  HOOK(overload<Int2(int, int, int) const>(&SceneMap::NearNode), this, nodeX, nodeZ, mapId);
  if (!HasMap(mapId)) return kNoCell;
  const CellGrid& grid = allMap[mapId];
  return {std::min(std::max(nodeX, 0), grid.width - 1), std::min(std::max(nodeZ, 0), grid.depth - 1)};
}

Int2 SceneMap::NearNode(Int2 node, int mapId) const {
  HOOK(overload<Int2(Int2, int) const>(&SceneMap::NearNode), this, node, mapId);
  return NearNode(node.x, node.y, mapId);
}

Int2 SceneMap::GetNodeOnMap(FPVec3 position, int mapId) const {
  HOOK(overload<Int2(FPVec3, int) const>(&SceneMap::GetNodeOnMap), this, position, mapId);
  return HasMap(mapId) ? NearNode(CellOf(position, mapId), mapId) : kNoCell;
}

Int2 SceneMap::GetNodeOnMap(Vec3 position, int mapId) const {
  HOOK(overload<Int2(Vec3, int) const>(&SceneMap::GetNodeOnMap), this, position, mapId);
  return HasMap(mapId) ? NearNode(CellOf(position, mapId), mapId) : kNoCell;
}

// Unlike GetNodeOnMap, this does not move to the edge: a position beside the map gives null.
GridNode* SceneMap::GetNodeGridOnMap(FPVec3 position, int mapId) const {
  HOOK(overload<GridNode*(FPVec3, int) const>(&SceneMap::GetNodeGridOnMap), this, position, mapId);
  return HasMap(mapId) ? GetNodeGrid(CellOf(position, mapId), mapId) : nullptr;
}

GridNode* SceneMap::GetNodeGridOnMap(Vec3 position, int mapId) const {
  HOOK(overload<GridNode*(Vec3, int) const>(&SceneMap::GetNodeGridOnMap), this, position, mapId);
  return HasMap(mapId) ? GetNodeGrid(CellOf(position, mapId), mapId) : nullptr;
}

// Null can mean an unknown map, a cell outside the grid, or one that the file does not describe.
GridNode* SceneMap::GetNodeGrid(Int2 node, int mapId) const {
  HOOK(&SceneMap::GetNodeGrid, this, node, mapId);
  return IsOnMap(node, mapId) ? allMap[mapId].At(node) : nullptr;
}

// Gives a reference, so it throws where there is no cell. For an unknown map NearNode returns
// kNoCell, which GetNodeGrid turns into null, and so that throws too. The message names the cell
// asked for, not the one it was moved to.
const GridNode& SceneMap::ClampedNode(Int2 node, int mapId) const {
  const GridNode* cell = GetNodeGrid(NearNode(node, mapId), mapId);
  if (!cell) throw std::out_of_range(fmt::format("map {} has no cell at [{},{}]", mapId, node.x, node.y));
  return *cell;
}

// The point halfway between two cells' middles, at height 0: x 2.5 and 4.5 give 3.5. A cell beside
// the map counts as the nearest edge cell.
FPVec3 SceneMap::GetCenterTSPosition(Int2 from, Int2 to, int mapId) const {
  HOOK(&SceneMap::GetCenterTSPosition, this, from, to, mapId);
  const FPVec3 sum = ClampedNode(from, mapId).nodeTSPosition + ClampedNode(to, mapId).nodeTSPosition;
  return {sum.x / 2, 0, sum.z / 2};
}

// The same midpoint in single precision, taken from nodePosition.
Vec3 SceneMap::GetCenterPosition(Int2 from, Int2 to, int mapId) const {
  HOOK(&SceneMap::GetCenterPosition, this, from, to, mapId);
  return (ClampedNode(from, mapId).nodePosition + ClampedNode(to, mapId).nodePosition).Flat() * 0.5f;
}

}  // namespace game
