// How positions become whole millimetres. Halves are rounded to the even millimetre; the functions with `decimalNumber`
// cut toward zero.
#include "game/maps/grid/Int3.h"

#include "game/maps/grid/GridNode.h"

namespace game {
namespace {

// An exponent of 0 or less gives 1. Above 9 the result stays at 10 ^ 9, because the next power
// would overflow an int.
int PowerOfTen(int exponent) {
  int power = 1;
  for (int i = 0; i < std::min(exponent, 9); ++i) power *= 10;
  return power;
}

}  // namespace

Int3 Int3Extensions::ToInt3(FPVec3 ob) {
  HOOK(&Int3Extensions::ToInt3, ob);
  return Int3::FromMetres(ob.ToFloat());
}

FPVec3 Int3Extensions::ToTSVector(Int3 ob) {
  HOOK(&Int3Extensions::ToTSVector, ob);
  return FPVec3::FromFloat(ob.ToMetres());
}

// Integer division does the cutting: -1234 mm with decimalNumber 2 is divided by 100 to -12, which
// comes back as -1.2 m.
Vec3 Int3Extensions::GetVector3(Int3 ob, int decimalNumber) {
  HOOK(&Int3Extensions::GetVector3, ob, decimalNumber);
  const int unit = PowerOfTen(decimalNumber);
  return Int3{ob.x / unit, ob.y / unit, ob.z / unit}.ToMetres() * float(unit);
}

// Here decimalNumber counts the decimals of a metre that are kept, so 1.239 with 2 becomes 1.23.
Vec3 Int3Extensions::ReserveDecimal(Vec3 ob, int decimalNumber) {
  HOOK(&Int3Extensions::ReserveDecimal, ob, decimalNumber);
  const float scale = float(PowerOfTen(decimalNumber));
  return Vec3{std::trunc(ob.x * scale), std::trunc(ob.y * scale), std::trunc(ob.z * scale)} / scale;
}

Int2 Int3Extensions::ToInt2(Int2 ob) {
  HOOK(&Int3Extensions::ToInt2, ob);
  return ob;
}

// The position is cut to whole decimetres: 1.26 m becomes 1.2 m.
GraphNodeData GraphNodeExtensions::GetNodeData(const NavNode& node) {
  HOOK(&GraphNodeExtensions::GetNodeData, node);
  const Vec3 position = Int3Extensions::GetVector3(Int3::FromMetres(node.position), 2);
  return {uint32_t(node.graphIndex), node.index, node.walkable, position};
}

// Cells are numbered row by row along x: in a graph 10 wide, index 23 is cell (3, 2). SceneMap
// stores its own cells the other way round, along z first. A width of 0 must be refused, as it is
// the divisor.
Int2 GraphNodeExtensions::GetNodeXZ(const NavNode& node, NavGrid* graph) {
  HOOK(&GraphNodeExtensions::GetNodeXZ, node, graph);
  if (!graph || graph->width <= 0) return kNoCell;
  return {node.index % graph->width, node.index / graph->width};
}

TYPES(Int3, Int3Extensions, GraphNodeData, GraphNodeExtensions);

}  // namespace game
