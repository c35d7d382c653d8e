// BuildSceneMap: footprints on the motel's grid, and the markers that show them while a building is being placed.
#include "game/base/yard/BuildSceneMap.h"

#include <climits>

#include "engine/core/Random.h"
#include "engine/physics/Physics.h"
#include "engine/render/SpriteRenderer.h"
#include "game/Common.h"
#include "game/base/yard/BuildSceneMapGaEv.h"
#include "game/data/rules/Ground.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/Resources.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

constexpr float kBlockerRadius = 0.2f;

struct LiveMap {
  Ref<BuildSceneMap> map;
};

void ShowTexture(const GridNodeBuild& cell, const std::shared_ptr<const Texture>& texture) {
  if (SpriteRenderer* marker = cell.Marker(); marker && texture) marker->SetTexture(texture);
}

}  // namespace

BuildSceneMap* BuildSceneMap::map() {
  HOOK(&BuildSceneMap::map);
  return PerWorld<LiveMap>().map.Get();
}

void BuildSceneMap::OnCreated() {
  PerWorld<LiveMap>().map = this;
  OnComplete.Add(Act<&BuildSceneMap::StartCreateNodeGO>(this));
  build = &Owner().Add<BuildSceneMapGaEv>();
}

void BuildSceneMap::StartCreateNodeGO() {
  HOOK(&BuildSceneMap::StartCreateNodeGO, this);
  if (!allMap.empty())
    build->StartCreateNodeGO(this, {allMap[0].width, allMap[0].depth});
  else if (IDExtensions::IsTeach(GameScene::CurrentGSID()))
    build->StartCreateNodeGO(this, {});  // a lesson may have no grid
}

void BuildSceneMap::CheckBuildSpace() {
  HOOK(&BuildSceneMap::CheckBuildSpace, this);
  if (buildSpaceMin.x > buildSpaceMax.x) std::swap(buildSpaceMin.x, buildSpaceMax.x);
  if (buildSpaceMin.y > buildSpaceMax.y) std::swap(buildSpaceMin.y, buildSpaceMax.y);
}

bool BuildSceneMap::IsInBuildSpace(Int2 cell) const {
  return cell.x >= buildSpaceMin.x && cell.x <= buildSpaceMax.x && cell.y >= buildSpaceMin.y &&
         cell.y <= buildSpaceMax.y;
}

BuildMoveArrow BuildSceneMap::GetLockButton(Int2 center, int mapId) const {
  HOOK(&BuildSceneMap::GetLockButton, this, center, mapId);
  int locks = 0;
  if (center.x <= buildSpaceMin.x) locks |= int(BuildMoveArrow::LockLeft);
  if (center.x >= buildSpaceMax.x) locks |= int(BuildMoveArrow::LockRight);
  if (center.y <= buildSpaceMin.y) locks |= int(BuildMoveArrow::LockDown);
  if (center.y >= buildSpaceMax.y) locks |= int(BuildMoveArrow::LockUp);
  return BuildMoveArrow(locks);
}

std::vector<Int2> BuildSceneMap::CenterRotate(Int2 width, Int2 depth, int angleReate) const {
  HOOK(&BuildSceneMap::CenterRotate, this, width, depth, angleReate);
  const int quarters = (angleReate < 0 ? angleReate + 4 : angleReate) % 4;
  if (quarters < 0) return {Int2{}, Int2{}};
  const rules::Area area = rules::Area{width.x, depth.x, width.y, depth.y}.Turned(quarters);
  return {Int2{area.minX, area.maxX}, Int2{area.minZ, area.maxZ}};
}

bool BuildSceneMap::WalkFootprint(Int2 center, Int2 width, Int2 depth, int mapId, Visit visit) const {
  bool whole = true;
  for (int x = width.x; x <= width.y; ++x) {
    for (int z = depth.x; z <= depth.y; ++z) {
      GridNodeBuild* cell = GetNodeGrid(center + Int2{x, z}, mapId);
      if (cell) visit(*cell);
      whole &= cell != nullptr;
    }
  }
  return whole;
}

void BuildSceneMap::WalkAll(int mapId, Visit visit) const {
  const Int2 last = NearNode(INT32_MAX, INT32_MAX, mapId);
  WalkFootprint({}, {0, last.x}, {0, last.y}, mapId, visit);
}

void BuildSceneMap::Paint(GridNodeBuild& cell, const std::shared_ptr<Material>& material) const {
  if (SpriteRenderer* marker = cell.Marker()) marker->SetMaterial(material);
  ShowTexture(cell, normalTex);
}

bool BuildSceneMap::ShowNodeState(Int2 center, Int2 width, Int2 depth, bool needPurifyLand, int mapId) {
  HOOK(&BuildSceneMap::ShowNodeState, this, center, width, depth, needPurifyLand, mapId);
  bool free = true;
  const bool whole = WalkFootprint(center, width, depth, mapId, [&](GridNodeBuild& cell) {
    ShowTexture(cell, normalUsingTex);
    free &= cell.buildType == BuildGridNodeLandT::Normal && (!needPurifyLand || cell.Purified());
  });
  return whole && free;
}

bool BuildSceneMap::IsClean(Int2 center, Int2 width, Int2 depth) const {
  bool clean = true;
  return WalkFootprint(center, width, depth, 0, [&](GridNodeBuild& cell) { clean &= cell.Purified(); }) && clean;
}

int BuildSceneMap::CountCells(Int2 center, Int2 width, Int2 depth, Test test) const {
  int count = 0;
  WalkFootprint(center, width, depth, 0, [&](GridNodeBuild& cell) { count += test(cell); });
  return count;
}

void BuildSceneMap::ClearNodeState(Int2 center, Int2 width, Int2 depth, int mapId) {
  HOOK(&BuildSceneMap::ClearNodeState, this, center, width, depth, mapId);
  WalkFootprint(center, width, depth, mapId, [this](GridNodeBuild& cell) { ShowTexture(cell, normalTex); });
}

void BuildSceneMap::ShowMapNodeGO(bool showNode, int mapId) {
  HOOK(&BuildSceneMap::ShowMapNodeGO, this, showNode, mapId);
  WalkAll(mapId, [showNode](GridNodeBuild& cell) {
    if (!cell.nodeGO) return;
    for (SpriteRenderer* sign : cell.nodeGO->GetAllBelow<SpriteRenderer>(Inactive::Include)) sign->SetEnabled(showNode);
  });
}

void BuildSceneMap::OccupyConstructedNode(Int2 center, Int2 width, Int2 depth, const std::string& buildingGUID,
                                          int mapId) {
  HOOK(&BuildSceneMap::OccupyConstructedNode, this, center, width, depth, buildingGUID, mapId);
  const ColliderFilter blockers{.layers = Layers::Mask({"TransparentFX"})};
  WalkFootprint(center, width, depth, mapId, [&](GridNodeBuild& cell) {
    cell.buildType = BuildGridNodeLandT::Occupied;
    cell.buildingGUID = buildingGUID;
    const bool blocked = cell.nodeGO && !Physics::OverlapSphere(cell.nodePosition, kBlockerRadius, blockers).empty();
    if (blocked) cell.type = BuildGridNodeT::Obstacle;
    Paint(cell, blocked ? obstacleMaterial : occupyMaterial);
  });
}

void BuildSceneMap::ReleaseConstructedNode(Int2 center, Int2 width, Int2 depth, int mapId) {
  HOOK(&BuildSceneMap::ReleaseConstructedNode, this, center, width, depth, mapId);
  WalkFootprint(center, width, depth, mapId, [this](GridNodeBuild& cell) {
    cell.buildingGUID.clear();
    if (!IsInBuildSpace(cell.Node)) return;  // land outside the build space stays closed
    if (cell.IsUnderScenery()) return Paint(cell, obstacleMaterial);
    cell.buildType = BuildGridNodeLandT::Normal;
    cell.type = BuildGridNodeT::Normal;
    Paint(cell, normalMaterial);
  });
}

void BuildSceneMap::PurifyNode(Int2 center, Int2 width, Int2 depth, bool purified, int mapId) {
  HOOK(&BuildSceneMap::PurifyNode, this, center, width, depth, purified, mapId);
  WalkFootprint(center, width, depth, mapId, [purified](GridNodeBuild& cell) { cell.SetPurified(purified); });
}

std::vector<std::string> BuildSceneMap::GetSpaceBuildingGUID(Int2 center, Int2 width, Int2 depth, int mapId) const {
  HOOK(&BuildSceneMap::GetSpaceBuildingGUID, this, center, width, depth, mapId);
  std::vector<std::string> guids;
  WalkFootprint(center, width, depth, mapId, [&guids](GridNodeBuild& cell) {
    const bool listed = std::find(guids.begin(), guids.end(), cell.buildingGUID) != guids.end();
    if (!cell.buildingGUID.empty() && !listed) guids.push_back(cell.buildingGUID);
  });
  return guids;
}

GridNodeBuild* BuildSceneMap::GetRandomNodeWithNode(Vec3 position, int radiusWidth, int radiusDepth, int mapId) const {
  HOOK(&BuildSceneMap::GetRandomNodeWithNode, this, position, radiusWidth, radiusDepth, mapId);
  const GridNodeBuild* middle = GetNodeGridOnMap(position, mapId);
  if (!middle) return nullptr;

  const Int2 least = NearNode(middle->Node - Int2{radiusWidth, radiusDepth}, mapId);
  const Int2 most = NearNode(middle->Node + Int2{radiusWidth, radiusDepth}, mapId);
  std::vector<GridNodeBuild*> free;
  WalkFootprint({}, {least.x, most.x}, {least.y, most.y}, mapId, [&](GridNodeBuild& cell) {
    if (&cell != middle && cell.IsFree()) free.push_back(&cell);
  });
  return free.empty() ? nullptr : free[Random::Range(0, int(free.size()))];
}

void BuildSceneMap::DrawMapInfo(int mapId) const {
  HOOK(&BuildSceneMap::DrawMapInfo, this, mapId);
  WalkAll(mapId, [](GridNodeBuild& cell) {
    Object* tile = Resources::LoadGO("WalkTrigger");
    if (!tile) return;
    tile->SetPosition(cell.nodePosition);
    if (auto* renderer = tile->GetBelow<Renderer>()) renderer->colour = Color::Hex(cell.IsFree() ? 0x00CAFF : 0);
    tile->name = fmt::format("{0}{1}-{2}:{3} -- {4}", tile->name, cell.x + 1, cell.y + 1, EnumName(cell.type),
                             EnumName(cell.buildType));
  });
}

TYPES(BuildSceneMap, BuildMoveArrow);
LIVE_FIELDS(BuildSceneMap, build, normalMaterial, occupyMaterial, obstacleMaterial, normalTex, normalUsingTex);

}  // namespace game
