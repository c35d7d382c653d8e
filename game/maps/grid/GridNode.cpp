// How the map's loader fills a cell.
#include "game/maps/grid/GridNode.h"

namespace game {

// Cell x 3, y 7 gives "[3,7]".
std::string GridNode::ToString() const {
  HOOK(&GridNode::ToString, this);
  return fmt::format("[{},{}]", x, y);
}

// `Node` repeats x and y as a pair, so the three must change together.
void GridNode::SerializeNode(int graph, int x, int y, int nodeType) {
  HOOK(&GridNode::SerializeNode, this, graph, x, y, nodeType);
  this->graph = graph;
  this->x = x;
  this->y = y;
  this->nodeType = nodeType;
  Node = {x, y};
}

// Neither position is derived from the other, so the caller must pass the same point in both
// forms.
void GridNode::SerializePosition(Vec3 nodePosition, FPVec3 nodeTSPosition) {
  HOOK(&GridNode::SerializePosition, this, nodePosition, nodeTSPosition);
  this->nodePosition = nodePosition;
  this->nodeTSPosition = nodeTSPosition;
}

TYPES(GridNode);

}  // namespace game
