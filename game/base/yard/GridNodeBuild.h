// GridNodeBuild is one cell of the motel's grid: which building stands on it, whether its land is clean, and the marker
// that shows both.
#pragma once

#include "game/maps/grid/GridNode.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

enum class BuildGridNodeT { Outland, Obstacle, Normal };
ENUM(BuildGridNodeT, Outland, Obstacle, Normal)

enum class BuildGridNodeLandT { Normal, Occupied };
ENUM(BuildGridNodeLandT, Normal, Occupied)

class GridNodeBuild : public GridNode {
 public:
  BuildGridNodeT type = BuildGridNodeT::Outland;
  Ref<Object> nodeGO;        // the marker; only inside the build space
  std::string buildingGUID;  // empty while no building stands here
  BuildGridNodeLandT buildType = BuildGridNodeLandT::Normal;
  int purifiedLv = 0;  // the number of purifiers that reach the cell
  FIELDS(GridNodeBuild, type, nodeGO, buildingGUID, buildType, purifiedLv)

  bool IsFree() const { return type == BuildGridNodeT::Normal && buildType == BuildGridNodeLandT::Normal; }
  bool IsUnderScenery() const { return nodeType != kUsable; }  // such a cell can never be built on
  SpriteRenderer* Marker() const;

  bool Purified() const;
  void SetPurified(bool purified);  // counts one purifier more, or one fewer

  void SerializeNode(int graph, int x, int y, int nodeType) override;
};

}  // namespace game
