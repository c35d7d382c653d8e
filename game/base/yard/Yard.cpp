// The Yard: the offer at the nearest building, the camera's two views, the music and the walking grid.
#include "game/base/yard/Yard.h"

#include <limits>

#include "engine/animation/ParticleSystem.h"
#include "engine/assets/Resources.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/navigation/NavGrid.h"
#include "engine/render/Lighting.h"
#include "engine/scene/World.h"
#include "game/Common.h"
#include "game/audio/AudioController.h"
#include "game/base/yard/BuildCell.h"
#include "game/base/yard/GuestPoints.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/UIPanel.h"
#include "game/input/camera/SceneCamera.h"
#include "game/maps/grid/GridNode.h"
#include "game/maps/grid/Int3.h"

namespace game {
namespace {

// Buildings are compared by their distance from a point this far ahead of the avatar, so that of two buildings the one
// that the avatar faces is offered.
constexpr float kProbeAhead = 1.8f;

BuildDiscPlayData NightMusic() {
  return {.id = 1601, .discName = "BGM_Night", .voluem = 1.35f};
}

IWindow* Hud(bool isMotel) {
  return UIWindows::Loaded(isMotel ? WindowID::MainPanel : WindowID::TeachMainPanle);
}

}  // namespace

void Yard::EnterBuildCell(BuildCell* cell) {
  HOOK(&Yard::EnterBuildCell, this, cell);
  if (cell && std::find(allTriggers_.begin(), allTriggers_.end(), cell) == allTriggers_.end())
    allTriggers_.push_back(cell);
}

void Yard::ExitBuildCell(BuildCell* cell) {
  HOOK(&Yard::ExitBuildCell, this, cell);
  std::erase(allTriggers_, cell);
}

void Yard::Update_BuildCell() {
  HOOK(&Yard::Update_BuildCell, this);
  if (!oldMan) return;
  std::erase_if(allTriggers_, [](const Ref<BuildCell>& cell) { return !cell || !cell->Build(); });
  if (allTriggers_.empty()) {
    if (showTrigger_) Offer(nullptr);
    return;
  }

  const Vec3 probe = oldMan->Position() + oldMan->Forward() * kProbeAhead;
  const auto nearest =
      std::min_element(allTriggers_.begin(), allTriggers_.end(), [probe](const auto& a, const auto& b) {
        return Distance(a->Owner().Position(), probe) < Distance(b->Owner().Position(), probe);
      });
  if (*nearest != currentTrigger_ || informedHud_ != Hud(IsMotel())) Offer(nearest->Get());
}

Vec3 Yard::PlaceToUse(BuildCell& building) const {
  constexpr int kFront = 1, kLeft = 2, kRight = 3;
  constexpr float kClearly = 1.5f;
  const NavGrid* ground = AStarGraph();
  const BuildingsInfo::List all = model::Buildings().allBuildings.Values();
  Vec3 bestPlace = building.GetWorkPoint(kFront).position;
  constexpr float kEndless = std::numeric_limits<float>::max();
  float best = -kEndless;
  for (const int side : {kFront, kLeft, kRight}) {
    const Vec3 place = building.GetWorkPoint(side).position;
    if (!ground || !ground->Nearest(place).walkable) continue;
    float neighbour = kEndless;
    for (const std::shared_ptr<BuildingNet>& record : all)
      if (const BuildCell* other = BuildCell::Of(*record); other && other != &building)
        neighbour = std::min(neighbour, Distance(place, other->Owner().Position()));
    const float lead = neighbour - Distance(place, building.Owner().Position());
    if (lead >= kClearly) return place;
    if (lead <= best) continue;
    best = lead;
    bestPlace = place;
  }
  return bestPlace;
}

// Offer tells the HUD which building to offer; null takes the offer back.
void Yard::Offer(BuildCell* cell) {
  currentTrigger_ = cell;
  showTrigger_ = cell != nullptr;
  informedHud_ = Hud(IsMotel());
  const MsgId hud = IsMotel() ? MsgId(UIMainPanel::ShowBuildInteractBtn) : MsgId(TeachMain::GetBuildInfo);
  MsgCenter::SendMsgEasy(hud, showTrigger_, cell ? cell->Build() : nullptr);
  MsgCenter::SendMsgEasy(UIProgressBar::InteractTarget, cell ? &cell->Owner() : nullptr,
                         cell ? int(cell->buildingID) : 0);
}

void Yard::CameraRole() {
  HOOK(&Yard::CameraRole, this);
  camera()->SetCameraRotation(sceneData->cameraRotation);
  camera()->SetFollowTarget(roleTrans_.Get(), sceneData->cameraOffset, false);
  PerWorld<Lighting>().fog = true;
}

void Yard::CameraBuild(Object* trans) {
  HOOK(&Yard::CameraBuild, this, trans);
  if (!trans) return;
  camera()->SetCameraRotation(sceneData->cameraRotationBuild);
  camera()->SetFollowTarget(trans, sceneData->cameraOffsetBuild, false);
  PerWorld<Lighting>().fog = false;
}

BuildDiscPlayData& Yard::DiscData() {
  HOOK_AS("BuildScene.get__DiscData", &Yard::DiscData, this);
  return discData;
}

void Yard::UpdateBgm() {
  HOOK(&Yard::UpdateBgm, this);
  if (parList_.empty()) {
    for (const char* name : {"MusicEft_1", "MusicEft_2"}) {
      if (const Object* effect = World::Current().FindByName(name)) parList_.push_back(effect->Get<ParticleSystem>());
    }
  }
  for (const Ref<ParticleSystem>& effect : parList_) {
    if (effect) effect->Play();
  }
  const BuildDiscPlayData night = NightMusic(), disc = Now() == Doing::Watch ? night : DiscData();
  // The night's music is loaded together with the motel, so that the first monster does not have to wait for it.
  if (IsMotel()) engine::Resources::Load<AudioClip>(AudioController::ResourcePath + ("BGM/" + night.discName));
  AudioController::Instance().BGMPlay(disc.id, disc.discName, disc.voluem);
}

NavGrid* Yard::AStarGraph() const {
  HOOK_AS("BuildScene.get_AStarGraph", &Yard::AStarGraph, this);
  return NavGrid::Active();
}

void Yard::ScanAStar() {
  HOOK(&Yard::ScanAStar, this);
  // The garden's lanterns make way for buildings.
  if (const Object* lanterns = World::Current().FindByName("Lanterns"))
    for (Object* each : lanterns->Children()) each->SetActive(!GuestFixedPoint::IsOnAPlot(each->Position()));
  NavGrid* grid = AStarGraph();
  if (!grid) return;
  grid->isOffRoad = &GuestFixedPoint::IsOffRoad;
  grid->Scan();
}

void Yard::DelayScanAstar(float delayTime) {
  HOOK(&Yard::DelayScanAstar, this, delayTime);
  Run(ScanAfter(delayTime));
}

Routine Yard::ScanAfter(float delay) {
  AWAIT(Seconds(delay));
  ScanAStar();
}

bool Yard::CheckAStarPos(Vec3 pos) const {
  HOOK(&Yard::CheckAStarPos, this, pos);
  return AStarGraph() && AStarGraph()->IsFree(pos);
}

Int2 Yard::GetAStarNearest(Vec3 pos) const {
  HOOK(&Yard::GetAStarNearest, this, pos);
  NavGrid* grid = AStarGraph();
  return grid ? GraphNodeExtensions::GetNodeXZ(grid->Nearest(pos), grid) : kNoCell;
}

Vec3 Yard::GetAStarRandomPos(Vec3 position, int radiusWidth, int radiusDepth) const {
  HOOK(&Yard::GetAStarRandomPos, this, position, radiusWidth, radiusDepth);
  const NavGrid* grid = AStarGraph();
  if (!grid) return position;

  // The search goes from cell to cell, because a free place behind a wall cannot be walked to. From a start inside an
  // obstacle it may leave the obstacle on any side.
  const Int2 middle = GetAStarNearest(position);
  const auto isNear = [&](Int2 cell) {
    return std::abs(cell.x - middle.x) <= radiusWidth && std::abs(cell.y - middle.y) <= radiusDepth &&
           std::min(cell.x, cell.y) >= 0 && cell.x < grid->width && cell.y < grid->depth;
  };
  std::vector<bool> seen(size_t(grid->width * grid->depth));
  seen[size_t(grid->Node(middle).index)] = true;
  std::vector<Int2> cells{middle};
  std::vector<Vec3> places;
  for (size_t i = 0; i < cells.size(); ++i) {
    const Int2 from = cells[i];
    for (const Int2 cell : {from + Int2{1, 0}, from + Int2{-1, 0}, from + Int2{0, 1}, from + Int2{0, -1}}) {
      const NavNode node = grid->Node(cell);
      if (!isNear(cell) || seen[size_t(node.index)] || (!node.walkable && grid->Node(from).walkable)) continue;
      seen[size_t(node.index)] = true;
      cells.push_back(cell);
      if (node.walkable) places.push_back(node.position);
    }
  }
  return places.empty() ? grid->NearestPoint(position) : places[Random::Range(0, int(places.size()))];
}

TYPES(Yard, BuildDiscPlayData);

}  // namespace game
