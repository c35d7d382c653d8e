// The records of a scene's map file, "SceneMap/<scene>.as.json". README.md in this folder shows one.
#pragma once

#include "game/Common.h"

namespace game {

struct GridGraphData {
  int ID = 0;
  std::string Guid{};
  std::string Name{};
  int Width = 0;
  int Depth = 0;
  Vec3 WorldPoint{};
  std::string NodesJson{};  // the node types as the text of an array [x][z]
  Vec2 unclampedSize{};
  float isometricAngle = 0;
  Vec3 rotation{};
  Vec3 center{};
  float aspectRatio = 0;
  float nodeSize = 0;
  FIELDS(GridGraphData, ID, Guid, Name, Width, Depth, WorldPoint, NodesJson, unclampedSize, isometricAngle, rotation,
         center, aspectRatio, nodeSize)
};

// Each text is an array of lines, and each line an array of one coordinate of its points.
struct PolylinePointGraphData {
  int ID = 0;
  std::string Guid{};
  std::string Name{};
  int precision = 0;  // stored units in a metre
  std::string OpenLines_X_Json{}, OpenLines_Y_Json{}, OpenLines_Z_Json{};
  std::string CloseLines_X_Json{}, CloseLines_Y_Json{}, CloseLines_Z_Json{};
  FIELDS(PolylinePointGraphData, ID, Guid, Name, precision, OpenLines_X_Json, OpenLines_Y_Json, OpenLines_Z_Json,
         CloseLines_X_Json, CloseLines_Y_Json, CloseLines_Z_Json)
};

struct AllGraphNodeData {
  std::vector<GridGraphData> graphs{};  // by map id
  std::vector<PolylinePointGraphData> polylines{};
  FIELDS(AllGraphNodeData, graphs, polylines)
};

}  // namespace game
