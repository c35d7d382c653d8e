// The first child of a cell's marker is the sign of clean land.
#include "game/base/yard/GridNodeBuild.h"

#include "engine/render/SpriteRenderer.h"
#include "game/Common.h"

namespace game {

SpriteRenderer* GridNodeBuild::Marker() const {
  return nodeGO ? nodeGO->Get<SpriteRenderer>() : nullptr;
}

bool GridNodeBuild::Purified() const {
  HOOK_AS("GridNodeBuild.get_Purified", &GridNodeBuild::Purified, this);
  return purifiedLv > 0;
}

void GridNodeBuild::SetPurified(bool purified) {
  HOOK_AS("GridNodeBuild.set_Purified", &GridNodeBuild::SetPurified, this, purified);
  purifiedLv = std::max(purifiedLv + (purified ? 1 : -1), 0);
  if (nodeGO && nodeGO->ChildCount() > 0) nodeGO->Child(0).SetActive(purifiedLv > 0 && type != BuildGridNodeT::Outland);
}

void GridNodeBuild::SerializeNode(int graph, int x, int y, int nodeType) {
  HOOK_OVER(&GridNodeBuild::SerializeNode, GridNode::SerializeNode, this, graph, x, y, nodeType);
  GridNode::SerializeNode(graph, x, y, nodeType);
  if (nodeType == kUsable) type = BuildGridNodeT::Normal;
}

TYPES(GridNodeBuild, BuildGridNodeT, BuildGridNodeLandT);

}  // namespace game
