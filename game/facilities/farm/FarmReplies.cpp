// The server's replies and messages about the farm plots.
#include "game/facilities/farm/VegetationPool_Model.h"
#include "game/net/handlers/JobSteps.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {
namespace {

// FileGrowth updates the plot's job. A job that is ready and has no time left is removed, because its last crop has
// been picked.
void FileGrowth(const JsonObject& reply) {
  const auto job = reply.Find<BuildingProcessNet>("process");
  const auto plot = job ? model::Buildings().Find(job->buildingGUID) : nullptr;
  if (!plot) return;
  VegetationPool_Model::Current().newSeeds.Remove(plot->buildingGUID);
  if (job->status == BuildingProcessNet::kReady && job->buildLeftTime < 1)
    plot->RemoveProgress(job->processID);
  else
    model::Buildings().UpdateProcess(*job);
  if (const auto status = reply.Find<int>("status")) SetStatus(*plot, *status);
}

}  // namespace

// The answer names no plot, but its request does: the player may have gone on to another plot since.
NET_HANDLER(AddSeedsResponse, StopWithTip) {
  AnalysisItems(reply);
  const auto seeds = reply.Get<std::vector<int>>("seeds");
  VegetationPool_Model::Current().sownPlot = message.message.Get<std::string>("buildingGUID");
  if (!seeds.empty()) Post(VgtaionPoolDevelop::UpdateSeedItemData, seeds.front());
  Post(VgtaionPoolDevelop::UpdateMainPanel);
}

NET_HANDLER(StartPlantResponse, StopWithTip) {
  FileGrowth(reply);
  Post(VgtaionPoolDevelop::UpdateEnterPanel);
}

NET_HANDLER(UpdateOnPlantOK, Silent) {
  FileGrowth(reply);
  AnalysisItems(reply);
  if (UIWindows::IsVisible(WindowID::VegetationPoolEnterPanel)) Post(VgtaionPoolDevelop::UpdateEnterPanel);
}

NET_HANDLER(PlantResponse, Untested) {
  Post(UISeedList::SetBtnInteract);
  if (!Proceeds(message, OnError::StopWithTip)) return;
  const auto record = reply.Get<BuildingNet>("building");
  for (const BuildingProcessNet& job : reply.Get<std::vector<BuildingProcessNet>>("processes")) {
    const auto plot = model::Buildings().Find(job.buildingGUID);
    if (!plot) continue;
    SetStatus(*plot, record.status);
    plot->UpdateProgress(job);
    plot->radiationStatus = record.radiationStatus;
    Post(UIBuildInfo::UpdateShow, plot);
  }
  if (reply.Has("processes")) Post(UISeedPanel::ShowSeed);
  AnalysisItems(reply);
  Post(UISeedList::UpdateItemData);
}

NET_HANDLER(CollectResponse, StopWithTip) {
  const auto plot = model::Buildings().Find(reply.Get<std::string>("buildingGUID"));
  for (const int position : reply.Get<std::vector<int>>("processes")) {
    if (!plot) break;
    SetStatus(*plot, reply.Get<int>("status"));
    plot->RemoveProgress(position);
    Post(UIBuildInfo::UpdateShow, plot);
  }
  if (reply.Has("processes")) Post(UISeedPanel::ShowSeed);
  AnalysisItems(reply);
}

}  // namespace game
