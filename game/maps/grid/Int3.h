// Int3 is a position in whole millimetres, the step between fixed point and a grid's cells. All conversions pass
// through single precision on purpose, because every client must round alike.
#pragma once

#include "engine/fixed/FPVector.h"
#include "engine/navigation/NavGrid.h"
#include "game/Common.h"

namespace game {

struct Int3 {
  int x = 0;
  int y = 0;
  int z = 0;
  FIELDS(Int3, x, y, z)

  static Int3 FromMetres(Vec3 v) { return {RoundToInt(v.x * 1000), RoundToInt(v.y * 1000), RoundToInt(v.z * 1000)}; }
  Vec3 ToMetres() const { return Vec3{float(x), float(y), float(z)} * 0.001f; }

  bool operator==(const Int3&) const = default;
  Int3 operator+(Int3 b) const { return {Sum(x, b.x), Sum(y, b.y), Sum(z, b.z)}; }
  Int3 operator-(Int3 b) const { return {Gap(x, b.x), Gap(y, b.y), Gap(z, b.z)}; }

 private:
  // Sum and Gap wrap round far beyond the map, because that must give the same result on every client.
  static int Sum(int a, int b) { return int(unsigned(a) + unsigned(b)); }
  static int Gap(int a, int b) { return int(unsigned(a) - unsigned(b)); }
};

struct Int3Extensions {
  FIELDS(Int3Extensions)

  static Int3 ToInt3(FPVec3 ob);
  static FPVec3 ToTSVector(Int3 ob);
  // GetVector3 returns metres, after cutting to a multiple of 10 ^ decimalNumber millimetres.
  static Vec3 GetVector3(Int3 ob, int decimalNumber);
  static Vec3 ReserveDecimal(Vec3 ob, int decimalNumber);
  static Int2 ToInt2(Int2 ob);
};

struct GraphNodeData {
  uint32_t GraphIndex = 0;
  int NodeIndex = 0;
  bool Walkable = false;
  Vec3 Position{};
  FIELDS(GraphNodeData, GraphIndex, NodeIndex, Walkable, Position)
};

struct GraphNodeExtensions {
  FIELDS(GraphNodeExtensions)

  static GraphNodeData GetNodeData(const NavNode& node);
  static Int2 GetNodeXZ(const NavNode& node, NavGrid* graph);  // (-1, -1) without a graph
};

}  // namespace game
