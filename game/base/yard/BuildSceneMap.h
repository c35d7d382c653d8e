// BuildSceneMap is the grid that the motel's buildings stand on. A footprint is a centre cell and two inclusive ranges
// of offsets, `width` along x and `depth` along z, already turned by CenterRotate. Cells of a footprint that lie beyond
// the map are skipped.
#pragma once

#include <array>

#include "engine/core/FunctionRef.h"
#include "engine/render/Material.h"
#include "game/base/yard/GridNodeBuild.h"
#include "game/maps/grid/SceneMap.h"

namespace game {

class BuildSceneMapGaEv;

// BuildMoveArrow has a bit for each arrow of the placement panel that would lead out of the build space.
enum class BuildMoveArrow { None = 0, LockLeft = 1, LockRight = 2, LockUp = 4, LockDown = 8 };
ENUM(BuildMoveArrow, None, LockLeft, LockRight, LockUp, LockDown)

class BuildSceneMap : public SceneMapOf<GridNodeBuild> {
 public:
  using Test = FunctionRef<bool(const GridNodeBuild&)>;

  Ref<BuildSceneMapGaEv> build;
  std::shared_ptr<Material> normalMaterial, occupyMaterial, obstacleMaterial;
  std::shared_ptr<const Texture> normalTex, normalUsingTex;  // at rest, and under the building being placed
  Vec3 cameraOffsetBuild;                                    // for scripts
  Int2 buildSpaceMin{0, 0};
  Int2 buildSpaceMax{99, 99};  // inclusive
  FIELDS(BuildSceneMap, cameraOffsetBuild, buildSpaceMin, buildSpaceMax)

  // The map that was created last; null outside the base.
  static BuildSceneMap* map();

  void StartCreateNodeGO();
  void CheckBuildSpace();  // makes buildSpaceMin the lower corner
  bool IsInBuildSpace(Int2 cell) const;
  BuildMoveArrow GetLockButton(Int2 center, int mapId = 0) const;

  // The offsets after `angleReate` quarter turns to the right: the width, then the depth.
  std::vector<Int2> CenterRotate(Int2 width, Int2 depth, int angleReate) const;

  bool IsClean(Int2 center, Int2 width, Int2 depth) const;  // does not ask whether there is room
  int CountCells(Int2 center, Int2 width, Int2 depth, Test test) const;
  // ShowNodeState lights the markers of the footprint, and returns whether a building may be placed there.
  bool ShowNodeState(Int2 center, Int2 width, Int2 depth, bool needPurifyLand, int mapId = 0);
  void ClearNodeState(Int2 center, Int2 width, Int2 depth, int mapId = 0);
  void ShowMapNodeGO(bool showNode, int mapId = 0);

  void OccupyConstructedNode(Int2 center, Int2 width, Int2 depth, const std::string& buildingGUID, int mapId = 0);
  void ReleaseConstructedNode(Int2 center, Int2 width, Int2 depth, int mapId = 0);
  void PurifyNode(Int2 center, Int2 width, Int2 depth, bool purified, int mapId = 0);
  std::vector<std::string> GetSpaceBuildingGUID(Int2 center, Int2 width, Int2 depth, int mapId = 0) const;

  // A free cell around the position, but not the cell under it; null if there is none.
  GridNodeBuild* GetRandomNodeWithNode(Vec3 position, int radiusWidth, int radiusDepth, int mapId = 0) const;
  void DrawMapInfo(int mapId = 0) const;  // for debugging

  void OnCreated() override;

 private:
  using Visit = FunctionRef<void(GridNodeBuild&)>;

  // WalkFootprint returns false if a part of the footprint is not on the map.
  bool WalkFootprint(Int2 center, Int2 width, Int2 depth, int mapId, Visit visit) const;
  void WalkAll(int mapId, Visit visit) const;
  void Paint(GridNodeBuild& cell, const std::shared_ptr<Material>& material) const;
};

}  // namespace game
