// Replies about paid discs that begin and end.
#include "game/base/scene/BuildScene.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/facilities/courses/Courses.h"
#include "game/net/handlers/JobSteps.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {
namespace {

std::shared_ptr<BuildingNet> GramophoneIn(const JsonObject& reply) {
  return model::Buildings().Find(reply.Get<BuildingNet>("building").buildingGUID);
}

void PutOn(const DiscDataFix* disc) {
  BuildScene* scene = BuildScene::Current();
  if (!scene || !disc) return;
  scene->DiscData() = {disc->DiscId, disc->DiscAssets, float(disc->DefaultVolume) / 100};
  scene->UpdateBgm();
}

}  // namespace

// The disc's job is kept in the building's record, so that the disc still plays when the player comes back from an
// outing.
NET_HANDLER(GramophoneResponse, StopWithTip) {
  const auto gramophone = GramophoneIn(reply);
  const auto job = reply.Get<BuildingProcessNet>("process");
  const auto* disc = StaticData::Current().StaticFix<DiscDataFix>(NumberInJob(job.data, "discID"));
  if (gramophone && disc) {
    gramophone->UpdateProgress(job);
    Post(GramophonePanel::PlayPbMusic, disc->DiscId, disc->DiscTime);
    PutOn(disc);
  }
  AnalysisResouce(reply);
  Post(UIFuelDevice::UpdateGramophone);
}

// The server's list of jobs has arrived before this, and tells whether the disc is playing.
ANSWER_LOST(GramophoneResponse) {
  const auto gramophone = model::Buildings().Find(lost.message.Get<std::string>("buildingGUID"));
  if (!gramophone) return;
  for (const auto& job : gramophone->progressDict.Values())
    if (const auto* disc = StaticData::Current().StaticFix<DiscDataFix>(NumberInJob(job->data, "discID"))) {
      Post(GramophonePanel::PlayPbMusic, disc->DiscId, job->buildLeftTime);
      PutOn(disc);
    }
}

NET_HANDLER(OnMusicOKReaspon, StopWithTip) {
  if (GramophoneIn(reply)) {
    Post(GramophonePanel::PlayFreeMusic);
    PutOn(StaticData::Current().StaticFix<DiscDataFix>(BuildDiscPlayData::kFreeDisc));
  }
  AnalysisResouce(reply);
}

NET_HANDLER(UpdateMusicOK, StopWithTip) {
  if (const auto gramophone = GramophoneIn(reply)) {
    SetStatusAndRefresh(gramophone, reply.Get<BuildingNet>("building").status);
    const auto job = reply.Find<AppointedPersonResponse>("process");
    if (job && gramophone->FindProgress(job->processID) && PatchJob(*gramophone, *job).buildLeftTime <= 0)
      gramophone->RemoveProgress(job->processID);
  }
  Post(UIFuelDevice::UpdateGramophone);
  AnalysisResouce(reply);
}

}  // namespace game
