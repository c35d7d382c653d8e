// Changes to the heroes: attributes, counted activities, training records, and what using an item does to them.
#include "game/audio/AudioController.h"
#include "game/data/depot/EmblemInfo.h"
#include "game/data/heroes/HeroEatPillInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/heroes/TrainInfo.h"
#include "game/net/handlers/JobSteps.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {
namespace {

// Both training stores take the same record under the hero's GUID, so a record must be filed
// through here to keep the two in step.
void FileTraining(const TrainItemNet& record) {
  model::Trains().AddTrainNetData(record.heroGUID, record);
  model::Trains().AddTrainNetData_New(record.heroGUID, record);
}

void FileTrainList(const JsonObject& reply) {
  for (const TrainItemNet& record : reply.Get<std::vector<TrainItemNet>>("trains")) FileTraining(record);
}

// A reply may bring one record under "train" instead of, or as well as, the list under "trains".
// Without that key nothing is filed.
void FileSingleTrain(const JsonObject& reply) {
  if (auto record = reply.Find<TrainItemNet>("train")) FileTraining(*record);
}

}  // namespace

NET_HANDLER(UpdateHeros, Silent) {
  model::Heroes().Analysis_Heros(reply);
}

NET_HANDLER(OnUpdateHeroActivity, TipAndGoOn) {
  for (const HeroActivityNet& activity : reply.Get<std::vector<HeroActivityNet>>("activities")) {
    model::Heroes().UpdateAccumulated(activity);
    model::Buildings().UpdatAccumulatedBuildEnhanceLimite(activity);
  }
}

NET_HANDLER(UpdateTrain, Silent) {
  // The raw object is kept beside the typed record, because the emblem calls take both.
  for (const JsonObject& data : reply.Objects("trains")) {
    const auto record = data.As<TrainItemNet>();
    // Emblem updates arrive in the same list as trainings but belong to the emblems, so they must
    // not reach the training stores.
    if (static_cast<TrainType>(record.trainType) != TrainType::EmblemUpdate) {
      FileTraining(record);
      continue;
    }
    model::Emblems().UpdateEmblemData(record, data);
    model::Emblems().UpdateBadgeData(record, data);
  }
}

// UpdateOnTrainOK says that a job has ended, and what its heroes have learnt.
NET_HANDLER(UpdateOnTrainOK, Silent) {
  const auto ended = reply.As<RepairBuildNet>();
  if (auto building = model::Buildings().Find(ended.building.buildingGUID)) {
    // The job ends before the status changes, and by the reply's own process id. SetStatus would
    // end just kMainJob, and that only for a site that is now finished.
    ClearHeroAttribute(*building, ended.process.processID);
    SetStatusAndRefresh(building, ended.building.status);
    Post(UITrainOrTreatmentPanel::UpdateShow);
  }
  // The records are filed even if the building is unknown, so what the heroes have learnt is not
  // lost with it.
  FileTrainList(reply);
  FileSingleTrain(reply);
  model::Heroes().Analysis_Heros(reply);
}

NET_HANDLER(UpdateOfflineTrainDone, StopWithTip) {
  RingAtHome();
  if (auto job = reply.Find<int>("processID")) EndJob(reply.Get<std::string>("buildingGUID"), *job);
  model::Heroes().Analysis_Heros(reply);
}

NET_HANDLER(UsePropResponse, StopWithTip) {
  AudioController::Instance().SoundPlay("Sound/drink");
  AnalysisItems(reply);
  // The push's handler runs on this same message, so an "activities" list in the answer is counted
  // just as if it had been pushed.
  OnUpdateHeroActivity(message);
  model::Heroes().Analysis_Heros(reply);
  FileTrainList(reply);
  const auto limit = reply.Find<HeroEatPillTimeLimitNet>("limit");
  if (limit) model::HeroLimits().AddEatPillLimitTimeData(*limit);
  // Only a reply with "trains" and no "limit" skips these two messages. A single record under
  // "train" does not count as "trains" here.
  if (limit || !reply.Has("trains")) {
    Post(UIUsePillRecord::Hide);
    Post(UIDepot::UpdatePillData);
  }
  if (limit) model::HeroLimits().EatPillRecordTimeBegin = true;
  FileSingleTrain(reply);
}

NET_HANDLER(HeroStatusResponse, Untested) {
  Log::Info("EmptyMethod");
}

}  // namespace game
