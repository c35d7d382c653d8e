// The server's messages about the dog's errands, which the messages call marches.
#include "game/base/heroes/NpcMgr.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/net/NetBehaviour.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {
namespace {

constexpr TxT kDogSetsOut{21701}, kDogIsBack{21702};
constexpr float kHomecomingSeconds = 15;

void ShowOnTheBoard(const MarchMissionNet& march) {
  Post(UIExpedition::ShowTaskScrollView, march.areaID, false);
  Post(UIExpedition::ShowTaskDetail, march.missionID, false);
}

// An errand that the client never knew has no area, so there is no news of it.
void TellNewsOf(const MarchMissionNet& march, TxT news) {
  if (const auto* area = StaticData::Current().StaticFix<MarchAreaFix>(march.areaID))
    Post(BuildMessageLog::ShowString, TxTExtensions::txt_f(news, area->AreaName));
}

void AddMarchInfo(const JsonObject& reply) {
  if (const auto info = reply.Find<MarchInfoNet>("marchInfo")) model::Missions().AddMarchInfoData(*info);
}

// BringDogHome also works while the dog is still at its bowl or on its way to the gate.
void BringDogHome() {
  model::Missions().dogAtHome = true;
  NpcMgr* figures = NpcMgr::Instance();
  if (!figures) return;
  if (figures->dogAI) figures->dogAI->TurnBack();
  figures->DogToBorn();
  NetBehaviour::Instance()->Run(figures->DogReturnTimeRun2Wake(kHomecomingSeconds));
}

// The main screen sends the dog off before the server has answered, so a refusal has to bring the dog back. If only the
// answer was lost, the next burst says that the dog is out.
void TakeBackTheMeal() {
  model::Missions().isFed = false;
  if (!model::Missions().dogAtHome) return;
  BringDogHome();
  if (const NpcMgr* figures = NpcMgr::Instance(); figures && figures->dogAI)
    Post(UIProgressBar::ShowDogPop, &figures->dogAI->Owner());
}

}  // namespace

NET_HANDLER(MarchStartResponse, TipAndGoOn) {
  if (!message.OK()) return TakeBackTheMeal();
  MarchMissionInfo& missions = model::Missions();
  missions.dogAtHome = false;
  AnalysisResouce(reply);
  const auto march = reply.Find<MarchMissionNet>("mission");
  if (!march) return;
  missions.AddMarchMissionData(*march);
  model::Player().eventGUID = march->eventGUID;
  missions.missionRecordTimeBegin = true;
  ShowOnTheBoard(*march);
  TellNewsOf(*march, kDogSetsOut);
}

NET_HANDLER(MarchCancelResponse, StopWithTip) {
  const auto event = reply.Find<std::string>("eventGUID");
  if (!event) return;
  const MarchMissionNet march = model::Missions().GetMarchMissionNetByEventID(*event);
  model::Missions().RemoveMarchMissionData(*event);
  ShowOnTheBoard(march);
}

NET_HANDLER(MarchFinishResponse, StopWithTip) {
  if (const auto event = reply.Find<std::string>("eventGUID")) model::Missions().RemoveMarchMissionData(*event);
  AnalysisItems(reply);
  AnalysisResouce(reply);
  AddMarchInfo(reply);
  Post(UIRoleStatePanel::Show);
}

NET_HANDLER(MarchMissionOK, Silent) {
  if (const auto event = reply.Find<std::string>("eventGUID")) {
    const MarchMissionNet march = model::Missions().GetMarchMissionNetByEventID(*event);
    ShowOnTheBoard(march);
    model::Missions().RemoveMarchMissionData(*event);
    TellNewsOf(march, kDogIsBack);
    BringDogHome();
  }
  AnalysisDogsFinds(reply);
  AnalysisResouce(reply);
  AddMarchInfo(reply);
}

// This push says that the dog is out, even without a mission in it.
NET_HANDLER(UpdateMarchMission, Silent) {
  MarchMissionInfo& missions = model::Missions();
  for (const MarchMissionNet& mission : reply.Get<std::vector<MarchMissionNet>>("missions"))
    missions.AddMarchMissionData(mission);
  missions.dogAtHome = false;
  missions.dogReload = missions.missionRecordTimeBegin = true;
  if (NpcMgr* figures = NpcMgr::Instance()) figures->DogToSleep();
}

NET_HANDLER(UpdateMarchInfo, Silent) {
  for (const MarchInfoNet& info : reply.Get<std::vector<MarchInfoNet>>("marchInfos"))
    model::Missions().AddMarchInfoData(info);
  model::Missions().missionRecordTimeBegin = true;
}

}  // namespace game
