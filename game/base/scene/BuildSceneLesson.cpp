// The one building of a lesson, which no server knows: its job is counted down and finished here.
#include "engine/core/Format.h"
#include "game/base/scene/BuildScene.h"
#include "game/base/yard/BuildCell.h"
#include "game/base/yard/BuildSceneMapGaEv.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/Teach_PveModel.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/Face.h"
#include "game/framework/MsgCenter.h"

namespace game {
namespace {

constexpr int kLessonLevel = 5401;
constexpr int kBuildOkText = 1001;

bool IsAtWork(BuildState state) {
  return state == BuildState::Building || (state >= BuildState::LevelUping && state <= BuildState::Tearing);
}

void ReleaseHeroes(BuildingProcessNet& job) {
  for (const std::string& guid : std::exchange(job.heroIdList, {})) {
    const int hero = model::Heroes().GetHeroIdFromGUID(guid);
    if (hero == 0) continue;
    model::Heroes().StopNpcWork(hero);
    MsgCenter::SendMsgEasy(NpcEvent::StopNpcWork, hero);
  }
}

}  // namespace

void BuildScene::OnBuildOk() {
  HOOK(&BuildScene::OnBuildOk, this);
  const std::shared_ptr<BuildingNet> building = Face::facade().ModifyModel<Teach_PveModel>().building;
  if (!building || !IsAtWork(building->State())) return;
  for (const auto& [id, job] : building->progressDict) {
    if (job->buildLeftTime < 1) return FinishLessonBuilding(building);
    --job->buildLeftTime;
    ++job->usedTime;
  }
}

void BuildScene::FinishLessonBuilding(const std::shared_ptr<BuildingNet>& building) {
  StaticData& tables = StaticData::Current();
  if (BuildingProcessNet* job = building->FindProgress(1)) ReleaseHeroes(*job);
  building->RemoveAll();  // otherwise the building would go on showing how much time is left
  MsgCenter::SendMsgEasy(UIRoleStatePanel::Show);
  building->buildingLvID = kLessonLevel;
  building->curHp = building->MaxHP();
  building->status = int(BuildState::Normal);

  BuildCell* cell = BuildCell::Of(*building);
  MsgCenter::SendMsgEasy<IProgressBar*>(UIProgressBar::RemoveShowItems, cell);
  if (cell) {
    ResetBuildGO(building);
    const auto* level = tables.StaticFix<BuildingLvSpecialFix>(kLessonLevel);
    if (const int reach = level ? level->DispelRange : 0; reach > 0 && building->Kind() == BuildType::RadiationMachine)
      buildMap->PurifyNode(cell->node, {-reach, reach}, {-reach, reach}, true);
    MsgCenter::SendMsgEasy(UIBuildInfo::UpdateShow, building);
  }

  const auto* text = tables.StaticFix<MessageCenterFix>(kBuildOkText);
  const auto* type = tables.StaticFix<BuildingFix>(building->buildingID);
  if (text && type) MsgCenter::SendMsgEasy(BuildMessageLog::ShowString, Format(text->value, type->BuildingName));
  MsgCenter::SendMsgEasy(EventSceneCheck::FinishAction);
  CancelCall(Act<&BuildScene::OnBuildOk>(this));
}

// ResetBuildGO replaces the building's object by that of its present level. The building keeps its cells on the grid.
void BuildScene::ResetBuildGO(const std::shared_ptr<BuildingNet>& building) {
  HOOK(&BuildScene::ResetBuildGO, this, building);
  BuildCell* old = building ? BuildCell::Of(*building) : nullptr;
  if (!old || !building->Level()) return;
  const auto* type = StaticData::Current().StaticFix<BuildingFix>(building->buildingID);
  BuildCell* cell = type ? buildMap->build->NewCell(BuildCell::TemplatePath(*type, building->Level())) : nullptr;
  if (!cell) return;

  cell->SetBuild(building);
  cell->TakePlaceOf(*old);
  cell->SetState(building->State());
  Destroy(&old->Owner());
  building->buildGO = cell;
}

}  // namespace game
