// Replies about tasks that go on while the player is away: training in a care building, and work for hire.
#include "game/base/yard/BuildingKind.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/facilities/strengthen/Facility.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/handlers/JobSteps.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {
namespace {

NpcAiState GetNpcAiState(const BuildingNet& building) {
  HOOK_AS("NetBehaviour.GetNpcAiState", &GetNpcAiState, building);
  const auto& crew = BuildingKind::Of(building.Kind()).crew;
  return crew && Facility::Of(building.Kind()) ? NpcAiState(crew->atWork) : NpcAiState::Think;
}

void StartRoleTask(const BuildingProcessNet& job) {
  HOOK_AS("NetBehaviour.StartRoleTask", &StartRoleTask, job);
  auto building = model::Buildings().Find(job.buildingGUID);
  IBuildingFigure* figure = building ? building->BuildGO() : nullptr;
  if (!figure) return;
  figure->SetState(building->State());
  SendToUsePoints(*building, job, GetNpcAiState(*building));
}

void StopRoleTask(const BuildingProcessNet& job) {
  HOOK_AS("NetBehaviour.StopRoleTask", &StopRoleTask, job);
  ReleaseHeroes(job);
}

void RefreshPortraits(const BuildingProcessNet& job) {
  for (int hero : HeroesOf(job)) Post(UIRoleState_Panel::Refresh, hero, TaskType::None);
}

void UpdateUI(const BuildingProcessNet& job) {
  HOOK_AS("NetBehaviour.UpdateUI", &UpdateUI, job);
  RefreshPortraits(job);
  auto building = model::Buildings().Find(job.buildingGUID);
  if (!building || !building->BuildGO()) return;
  if (const Facility* facility = Facility::Of(building->Kind())) {
    Post(facility->messages.updateMain);
    Post(facility->messages.updateEnter);
  }
}

using HeroStep = void (*)(const BuildingProcessNet&);

void ApplyTraining(const JsonObject& reply, HeroStep moveHeroes) {
  auto job = reply.Find<BuildingProcessNet>("process");
  if (!job) return;
  model::Buildings().UpdateProcess(*job);
  moveHeroes(*job);
  UpdateUI(*job);
}

void StartAgentWork(const BuildingProcessNet& job) {
  if (auto building = model::Buildings().Find(job.buildingGUID)) SendToWorkPoints(*building, job, NpcAiState::WorkMake);
}

void ApplyAgentWork(const JsonObject& reply, HeroStep moveHeroes) {
  auto job = reply.Find<BuildingProcessNet>("process");
  if (!job || !model::Buildings().Find(job->buildingGUID)) return;
  model::Buildings().UpdateProcess(*job);
  moveHeroes(*job);
  RefreshPortraits(*job);
}

bool CountActivity(const JsonObject& reply) {
  auto activity = reply.Find<HeroActivityNet>("activity");
  if (activity) model::Heroes().UpdateAccumulated(*activity);
  return activity.has_value();
}

void CloseAgentWindow() {
  UIWindows::CloseWindow(WindowID::ConstructAgent);
}

}  // namespace

NET_HANDLER(StartTrainResponse, StopWithTip) {
  ApplyTraining(reply, StartRoleTask);
  CountActivity(reply);
}

NET_HANDLER(PauseTrainResponse, StopWithTip) {
  ApplyTraining(reply, StopRoleTask);
}

NET_HANDLER(ResumeTrainResponse, StopWithTip) {
  ApplyTraining(reply, StartRoleTask);
}

NET_HANDLER(OemHandlerStartReponse, TipAndGoOn) {
  ApplyAgentWork(reply, StartAgentWork);
  if (CountActivity(reply)) CloseAgentWindow();
}

NET_HANDLER(OemHandlerPauseReponse, TipAndGoOn) {
  ApplyAgentWork(reply, CallOffHeroes);
  CloseAgentWindow();
}

NET_HANDLER(OemHandlerResumeReponse, TipAndGoOn) {
  ApplyAgentWork(reply, StartAgentWork);
  CloseAgentWindow();
}

NET_HANDLER(OemHandlerResume, StopWithTip) {}

NET_HANDLER(OnStartOffline, TipAndGoOn) {
  if (auto job = reply.Find<BuildingProcessNet>("process")) {
    model::Buildings().UpdateProcess(*job);
    if (job->status == BuildingProcessNet::kRunning) StartAgentWork(*job);
  }
  CountActivity(reply);
  CloseAgentWindow();
}

NET_HANDLER(OnOfflineDone, TipAndGoOn) {
  AnalysisResouce(reply);
  if (!reply.Has("workLevel") || !reply.Has("buildingGUID") || !reply.Has("processID")) return;
  EndJob(reply.Get<std::string>("buildingGUID"), reply.Get<int>("processID"));
  CloseAgentWindow();
}

}  // namespace game
