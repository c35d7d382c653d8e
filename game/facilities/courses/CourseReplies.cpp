// Replies about courses that begin or end, and about books that have been bought.
#include "game/data/depot/ItemNet.h"
#include "game/data/heroes/HeroEatPillInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/heroes/TrainInfo.h"
#include "game/data/tables/rows/ItemType.h"
#include "game/net/handlers/JobSteps.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {
namespace {

// BeginCourse returns the building, or null if the client does not know it.
std::shared_ptr<BuildingNet> BeginCourse(const JsonObject& reply, NpcAiState state) {
  const auto reported = reply.Get<BuildingNet>("building");
  const auto building = model::Buildings().Find(reported.buildingGUID);
  if (!building) return nullptr;
  SetStatus(*building, reported.status);

  auto job = reply.Get<BuildingProcessNet>("process");
  job.buildingGUID = building->buildingGUID;
  if (job.status == 0) job.status = BuildingProcessNet::kRunning;
  building->UpdateProgress(job);
  SendToUsePoints(*building, job, state);
  for (const int hero : HeroesOf(job)) Post(UIRoleState_Panel::Refresh, hero, TaskType::None);
  return building;
}

void EndCourse(const JsonObject& reply, int processID) {
  const auto reported = reply.Get<BuildingNet>("building");
  const auto building = model::Buildings().Find(reported.buildingGUID);
  if (!building) return;
  ClearHeroAttribute(*building, processID);
  SetStatusAndRefresh(building, reported.status);
}

}  // namespace

NET_HANDLER(TrainResponse, StopWithTip) {
  if (const auto building = BeginCourse(reply, NpcAiState::Train)) {
    Post(UIBuildInfo::UpdateShow, building);
    Post(UITrainOrTreatmentPanel::Hide);
    Post(UIBuildInfo::Hide);
    Post(UIWorkMainPanel::Hide);
    Post(UIRoleStatePanel::Show);
  }
  AnalysisResouce(reply);
  AnalysisItems(reply);
}

NET_HANDLER(TreatResponse, StopWithTip) {
  BeginCourse(reply, NpcAiState::Treat);
  AnalysisResouce(reply);
  AnalysisItems(reply);
  Post(UITrainOrTreatmentPanel::Hide);
  Post(UIBuildInfo::Hide);
  Post(UIMake::Hide);
  Post(UIWorkMainPanel::Hide);
  Post(UIRoleStatePanel::Show);
}

NET_HANDLER(ReadResponse, StopWithTip) {
  BeginCourse(reply, NpcAiState::Reading);
  if (auto limit = reply.Find<HeroEatPillTimeLimitNet>("limit")) model::HeroLimits().AddEatPillLimitTimeData(*limit);
  Post(UITrainOrTreatmentPanel::UpdateShow);
  Post(UIRoleStatePanel::Show);
}

NET_HANDLER(UpdateReadOK, Silent) {
  EndCourse(reply, reply.Get<AppointedPersonResponse>("process").processID);
  for (const TrainItemNet& record : reply.Get<std::vector<TrainItemNet>>("trains")) {
    model::Trains().AddTrainNetData(record.heroGUID, record);
    model::Trains().AddTrainNetData_New(record.heroGUID, record);
  }
  model::Heroes().Analysis_Heros(reply);
  Post(UITrainOrTreatmentPanel::UpdateShow, true);
}

NET_HANDLER(UpdateTreatOK, Untested) {
  EndCourse(reply, kMainJob);
  model::Heroes().Analysis_Heros(reply);
}

NET_HANDLER(ShopsResponse, StopWithTip) {
  AnalysisResouce(reply);
  AnalysisItems(reply);
  const auto items = reply.Get<std::vector<ItemNet>>("items");
  if (!items.empty() && ItemType(items.front().itemType) == ItemType::Book) Post(BuildReadPanel::UpdateData);
}

}  // namespace game
