// BuildSceneMapGaEv creates the markers for the map and the cells for the building records, both spread over many
// frames, so that loading never stops the picture.
#include "game/base/yard/BuildSceneMapGaEv.h"

#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Template.h"
#include "game/Common.h"
#include "game/audio/AudioController.h"
#include "game/base/yard/BuildingKind.h"
#include "game/base/yard/Yard.h"
#include "game/core/Logger.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

constexpr float kRescanAfterTear = 2;

}  // namespace

void BuildSceneMapGaEv::OnCreated() {
  using Self = BuildSceneMapGaEv;
  On<&Self::OnCreate>(BuildSceneBuilding::CreateConstruction);
  On<&Self::OnSelect>(BuildSceneBuilding::SelectConstruction);
  On<&Self::OnMove>(BuildSceneBuilding::MoveConstruction);
  On<&Self::OnRotate>(BuildSceneBuilding::RotateConstrucion);
  On<&Self::OnConfirm>(BuildSceneBuilding::EnsureConstructionRequest);
  On<&Self::OnAnswer>(BuildSceneBuilding::EnsureConstruction);
  On<&Self::OnCancel>(BuildSceneBuilding::CancelConstrucion);
  On<&Self::OnLoad>(BuildSceneBuilding::LoadConstruction);
  On<&Self::OnLevelUp>(BuildSceneBuilding::BuildLevelUp);
  On<&Self::OnRepair>(BuildSceneBuilding::BuildRepair);
  On<&Self::OnTear>(BuildSceneBuilding::BuildTear);
  On<&Self::OnRefusal>(PlaceAnswer::Refused);
}

void BuildSceneMapGaEv::ProcessEvent(MsgBase* msg) {
  HOOK_OVER(&BuildSceneMapGaEv::ProcessEvent, MsgProcess::ProcessEvent, this, msg);
  // A UIMsgBoxTip::Show without a number is a plain note, and not a refusal by the server.
  const bool isPlainNote = msg && msg->msgId == UIMsgBoxTip::Show && !msg->Get<int>();
  if (map && !isPlainNote) MsgProcess::ProcessEvent(msg);
}

void BuildSceneMapGaEv::StartCreateNodeGO(BuildSceneMap* grid, Int2 size) {
  HOOK(&BuildSceneMapGaEv::StartCreateNodeGO, this, grid, size);
  map = grid;
  Run(CreateNodeGO(size));
}

Routine BuildSceneMapGaEv::CreateNodeGO(Int2 size) {
  HOOK(&BuildSceneMapGaEv::CreateNodeGO, this, size);
  return CreateRows(size);
}

Routine BuildSceneMapGaEv::CreateRows(Int2 size) {
  const Ref<Object> marker = Resources::Load("Node_Square", "Scene/Build/Node/");
  if (!sceneMapNodes) sceneMapNodes = &Owner().AddChild("SceneMapNodes");
  if (!sceneBuilding) sceneBuilding = &Owner().AddChild("SceneBuilding");
  map->CheckBuildSpace();
  AWAIT(NextFrame());

  for (int x = 0; x < size.x; ++x) {
    for (int z = 0; z < size.y; ++z) {
      if (GridNodeBuild* cell = map->GetNodeGrid({x, z})) CreateMarker(*cell, marker.Get());
    }
    AWAIT(NextFrame());
  }
  SendMsgEasy(BuildSceneCheck::AllMapReady);
}

void BuildSceneMapGaEv::CreateMarker(GridNodeBuild& cell, const Object* marker) {
  if (!map->IsInBuildSpace(cell.Node)) {
    cell.type = BuildGridNodeT::Outland;
    cell.buildType = BuildGridNodeLandT::Occupied;
    return;
  }
  if (cell.IsUnderScenery()) cell.buildType = BuildGridNodeLandT::Occupied;
  if (!marker) return;
  cell.nodeGO = &Copy(*marker, cell.nodePosition, marker->LocalRotation(), sceneMapNodes.Get());
  cell.nodeGO->name = cell.ToString();
  if (SpriteRenderer* renderer = cell.Marker(); renderer && map->normalMaterial && map->obstacleMaterial)
    renderer->SetMaterial(cell.type == BuildGridNodeT::Normal ? map->normalMaterial : map->obstacleMaterial);
}

void BuildSceneMapGaEv::OnLoad(const std::vector<Building>& buildings) {
  Run(LoadConstruction(buildings));
}

Routine BuildSceneMapGaEv::LoadConstruction(std::vector<Building> buildings) {
  HOOK(&BuildSceneMapGaEv::LoadConstruction, this, buildings);
  return CreateCells(std::move(buildings));
}

Routine BuildSceneMapGaEv::CreateCells(std::vector<Building> buildings) {
  for (const Building& building : buildings) {
    // An error in one building's record must not keep the player out of the motel.
    Guarded("loading a building", [&] {
      if (!BuildCell::Of(*building)) BuildCreateCell(building);  // it exists if a late answer has created it
      InitBuildNPC(building);
    });
    AWAIT(EndOfFrame());
  }
  AWAIT(NextFrame());
  SendMsgEasy(BuildSceneCheck::AllBuildReady);
}

BuildCell* BuildSceneMapGaEv::NewCell(const std::string& path) {
  Object* object = Resources::LoadGO(path);
  if (!object) {
    Logger::LogError("There is no building prefab in path:{0}", path);
    return nullptr;
  }
  object->SetParent(sceneBuilding.Get());
  return &object->Add<BuildCell>();
}

BuildCell* BuildSceneMapGaEv::BuildCreateCell(const Building& building) {
  HOOK(&BuildSceneMapGaEv::BuildCreateCell, this, building);
  const auto* type = StaticData::Current().StaticFix<BuildingFix>(building->buildingID);
  BuildCell* cell = type ? NewCell(BuildCell::TemplatePath(*type, building->Level())) : nullptr;
  if (cell) BuildResetCell(building, cell);
  return cell;
}

void BuildSceneMapGaEv::BuildResetCell(const Building& building, BuildCell* cell) {
  HOOK(&BuildSceneMapGaEv::BuildResetCell, this, building, cell);
  const auto* type = StaticData::Current().StaticFix<BuildingFix>(building->buildingID);
  if (!type || !cell) return;
  cell->Turn(building->orientation);
  cell->SetBuild(building);
  cell->TakeType(*type);
  cell->SetState(building->State());
  cell->MoveTo({building->posX, building->posZ});
  cell->Occupy(building->buildingGUID);
  building->buildGO = cell;
}

void BuildSceneMapGaEv::InitBuildNPC(const Building& building) {
  HOOK(&BuildSceneMapGaEv::InitBuildNPC, this, building);
  BuildCell* cell = BuildCell::Of(*building);
  if (!cell || building->AgentState() != BuildingProcessNet::kRunning) return;

  const NpcAiState state = BuildingKind::WorkAt(*building);
  const std::vector<std::string> heroes = building->progressDict.begin()->second->heroIdList;
  for (int i = 0; i < int(heroes.size()); ++i) {
    const int id = model::Heroes().GetHeroIdFromGUID(heroes[i]);
    if (id == 0) continue;
    const FigurePoint work = cell->GetWorkPoint(i);
    const FigurePoint use = IsCare(state) ? cell->GetActPoint(i) : FigurePoint{};
    model::Heroes().SetHeroState({id, state, work.position, work.lookAt, use.position, use.lookAt});
  }
}

void BuildSceneMapGaEv::OnLevelUp(const Building& building) {
  BuildCell* cell = building ? BuildCell::Of(*building) : nullptr;
  if (!cell) return;
  AudioController::Instance().SoundPlay("Sound/level_up");
  Remove(*cell, 0);
  BuildCreateCell(building);
  if (currentConstruction) TestPlace();  // the place was free for a moment
  SendMsgEasy(UIBuildInfo::UpdateShow, building);
}

void BuildSceneMapGaEv::OnRepair(const Building& building) {
  BuildCell* cell = building ? BuildCell::Of(*building) : nullptr;
  if (!cell) return;
  AudioController::Instance().SoundPlay("Sound/repair");
  cell->SetState(building->State());
  SendMsgEasy(UIBuildInfo::UpdateShow, building);
}

void BuildSceneMapGaEv::OnTear(const Building& building) {
  BuildCell* cell = building ? BuildCell::Of(*building) : nullptr;
  if (!cell) return;
  AudioController::Instance().SoundPlay("Sound/build");
  Remove(*cell, kRescanAfterTear);
  SendMsgEasy(UIBuildInfo::UpdateShow, building);
}

void BuildSceneMapGaEv::Remove(BuildCell& cell, float rescanDelay) {
  if (currentConstruction == &cell) {
    OnCancel();
    SendMsgEasy(UIBuildConstruction::Hide);
  }
  cell.Release();
  Destroy(&cell.Owner());
  if (currentConstruction) TestPlace();
  if (Yard* scene = Yard::Current()) scene->DelayScanAstar(rescanDelay);
}

TYPES(BuildSceneMapGaEv);

}  // namespace game
