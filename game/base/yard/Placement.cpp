// Placing a new building or moving one. A placement is final only when the server has answered. Every answer is applied
// to the building that it names, even if the player has cancelled or begun another placement meanwhile.
#include "engine/physics/Collider.h"
#include "game/audio/AudioController.h"
#include "game/base/yard/BuildSceneMapGaEv.h"
#include "game/base/yard/GameTrigger.h"
#include "game/base/yard/Proposal.h"
#include "game/base/yard/Yard.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/outings/Teach_PveModel.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/Face.h"
#include "game/input/camera/SceneCamera.h"
#include "game/net/requests/BuildingRequests.h"

namespace game {
namespace {

constexpr float kPreviewDistance = 3;
constexpr double kAnswerPatience = 10;
constexpr const char* kLessonGUID = "teachShuiBeng";

bool IsAnswerTo(const BuildCell& cell, const BuildingNet& answer) {
  if (cell.Build()) return cell.Build()->buildingGUID == answer.buildingGUID;
  return cell.buildingID == answer.Kind() && cell.node == Int2{answer.posX, answer.posZ};
}

// RefreshTriggers makes the building's triggers check again whether the avatar stands inside them at their new place.
void RefreshTriggers(BuildCell& cell) {
  // A collider that is switched off sends no exit.
  if (Yard* scene = Yard::Current()) scene->ExitBuildCell(&cell);
  for (Collider* collider : cell.Owner().GetAll<Collider>()) {
    if (!collider->isTrigger) continue;
    Collider_ext::SetEnable(collider, false);
    Collider_ext::SetEnable(collider, true);
  }
}

}  // namespace

bool BuildSceneMapGaEv::CanAdjust() const {
  return currentConstruction && Clock::RealTime() >= answerDue_;
}

void BuildSceneMapGaEv::OnCreate(int type, Object* avatar) {
  const auto* row = StaticData::Current().StaticFix<BuildingFix>(type);
  if (currentConstruction || !row || !avatar) return;
  BuildCell* cell = NewCell(BuildCell::TemplatePath(*row, nullptr));
  if (!cell) return;
  cell->TakeType(*row);
  if (cell->buildingID == BuildType::RadiationMachine) cell->SetDispelRange(row->BuildingLvID);
  ProposePlace(*map, *cell, map->GetNodeOnMap(avatar->Position() + avatar->Forward() * kPreviewDistance));
  BeginPlacing(*cell);
}

void BuildSceneMapGaEv::OnSelect(BuildCell* cell) {
  if (currentConstruction || !cell) return;
  cell->Release();
  BeginPlacing(*cell);
}

void BuildSceneMapGaEv::BeginPlacing(BuildCell& cell) {
  currentConstruction = &cell;
  answerDue_ = 0;
  map->ShowMapNodeGO(true);
  cell.ShowPlan(true);
  TestPlace();
  SendMsgEasy(UIBuildConstruction::Show);
  if (Yard* scene = Yard::Current()) scene->CameraBuild(&cell.Owner());
}

void BuildSceneMapGaEv::TestPlace() {
  const auto [center, width, depth] = currentConstruction->TurnedFootprint();
  const bool placeable = map->ShowNodeState(center, width, depth, currentConstruction->needPurifyLand);
  SendMsgEasy(UIBuildConstruction::ConstructionState, placeable, map->GetLockButton(center));
}

void BuildSceneMapGaEv::ClearPlace() {
  const auto [center, width, depth] = currentConstruction->TurnedFootprint();
  map->ClearNodeState(center, width, depth);
}

void BuildSceneMapGaEv::OnMove(Int2 step) {
  if (!CanAdjust()) return;
  ClearPlace();
  currentConstruction->MoveTo(map->NearNode(currentConstruction->node + step));
  TestPlace();
}

void BuildSceneMapGaEv::OnRotate(int turns) {
  if (!CanAdjust()) return;
  ClearPlace();
  currentConstruction->Turn(((currentConstruction->rotateRate + turns) % 4 + 4) % 4);
  TestPlace();
}

void BuildSceneMapGaEv::OnConfirm() {
  if (!CanAdjust()) return;
  const GameSceneID scene = GameScene::CurrentGSID();
  if (IDExtensions::IsTeachMainBuild(scene)) return PlaceForLesson();
  if (IDExtensions::IsMainBuild(scene) && SendPlace()) answerDue_ = Clock::RealTime() + kAnswerPatience;
}

bool BuildSceneMapGaEv::SendPlace() const {
  const BuildCell& cell = *currentConstruction;
  const auto send = [&cell](auto request) {
    request.posX = cell.node.x;
    request.posZ = cell.node.y;
    request.orientation = cell.rotateRate;
    return request.Request();
  };
  if (cell.Build()) {
    MoveConstructionRequest move;
    move.buildingGUID = cell.Build()->buildingGUID;
    return send(move);
  }
  BuildConstructionRequest build;
  build.buildingID = int(cell.buildingID);
  return send(build);
}

void BuildSceneMapGaEv::OnRefusal() {
  answerDue_ = 0;
}

// A lesson's building exists in the client only: neither the server nor the player's records know of it.
void BuildSceneMapGaEv::PlaceForLesson() {
  BuildCell& cell = *currentConstruction;
  auto building = std::make_shared<BuildingNet>();
  building->buildingGUID = kLessonGUID;
  building->buildingID = int(cell.buildingID);
  building->posX = cell.node.x;
  building->posZ = cell.node.y;
  building->orientation = cell.rotateRate;
  building->buildGO = &cell;
  cell.SetBuild(building);
  cell.Occupy(kLessonGUID);

  RefreshTriggers(cell);
  EndPlacing();
  if (Yard* scene = Yard::Current()) scene->ScanAStar();
  Face::facade().ModifyModel<Teach_PveModel>().building = building;
  SendMsgEasy(UIBuildConstruction::Hide);
}

void BuildSceneMapGaEv::OnAnswer(const Building& answer) {
  if (!answer) return;
  const Building building = model::Buildings().Place(answer);  // an answer from a script is not in the records yet
  const bool wasAwaited = currentConstruction && IsAnswerTo(*currentConstruction, *building);
  if (wasAwaited) OnCancel();

  BuildCell* cell = BuildCell::Of(*building);
  if (cell) {
    cell->Release();
    BuildResetCell(building, cell);
  } else {
    cell = BuildCreateCell(building);
  }
  if (cell) RefreshTriggers(*cell);
  AudioController::Instance().SoundPlay("Sound/build");
  if (Yard* scene = Yard::Current()) {
    scene->ScanAStar();
    if (cell && wasAwaited) scene->camera()->GlanceAt(cell->Owner().Position());
  }

  // Every answer closes the placement panel. If it was not the answer to the placement under way, the panel opens
  // again.
  if (currentConstruction) {
    TestPlace();
    SendMsgEasy(UIBuildConstruction::Show);
  }
}

void BuildSceneMapGaEv::OnCancel() {
  if (!currentConstruction) return;
  ClearPlace();
  if (const Building building = currentConstruction->Build())
    BuildResetCell(building, currentConstruction.Get());
  else
    DestroyNow(&currentConstruction->Owner());
  EndPlacing();
}

void BuildSceneMapGaEv::EndPlacing() {
  if (currentConstruction) currentConstruction->ShowPlan(false);
  map->ShowMapNodeGO(false);
  currentConstruction = nullptr;
  if (Yard* scene = Yard::Current()) scene->CameraRole();
}

}  // namespace game
