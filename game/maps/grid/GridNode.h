// GridNode is one cell of a scene's grid. The base and the battle derive their own cells from it.
#pragma once

#include "engine/core/Int2.h"
#include "engine/fixed/FPVector.h"
#include "game/Common.h"

namespace game {

inline constexpr Int2 kNoCell{-1, -1};

class GridNode : public Hookable {
 public:
  static constexpr int kUsable = 1;

  int graph = 0;  // the map id
  int x = 0;
  int y = 0;  // the cell's number along the world's z
  int nodeType = 0;
  Int2 Node;
  Vec3 nodePosition;  // the middle of the cell
  FPVec3 nodeTSPosition;
  FIELDS(GridNode, graph, x, y, nodeType, Node, nodePosition, nodeTSPosition)

  virtual ~GridNode() = default;
  virtual std::string ToString() const;
  // An override must call the base's method first.
  virtual void SerializeNode(int graph, int x, int y, int nodeType);
  virtual void SerializePosition(Vec3 nodePosition, FPVec3 nodeTSPosition);
};

}  // namespace game
