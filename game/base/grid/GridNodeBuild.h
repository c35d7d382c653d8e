// One cell of the motel's grid: who stands on it, whether its land is clean, and the marker that shows both.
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
  Ref<Object> nodeGO;        // only inside the build space
  std::string buildingGUID;  // empty while nothing stands here
  BuildGridNodeLandT buildType = BuildGridNodeLandT::Normal;
  int purifiedLv = 0;  // how many purifiers reach it
  FIELDS(GridNodeBuild, type, nodeGO, buildingGUID, buildType, purifiedLv)

  bool IsFree() const { return type == BuildGridNodeT::Normal && buildType == BuildGridNodeLandT::Normal; }
  bool IsUnderScenery() const { return nodeType != kUsable; }  // taken for ever
  SpriteRenderer* Marker() const;

  bool Purified() const;
  void SetPurified(bool purified);  // one purifier more, or one fewer

  void SerializeNode(int graph, int x, int y, int nodeType) override;
};

}  // namespace game
