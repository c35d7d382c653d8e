// The server's clock of days and nights, the result of a night, and what comes with a morning: jobs, guests and tips.
#include "game/core/LevelScene.h"
#include "game/data/buildings/NightResultInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/NetBehaviour.h"
#include "game/net/News.h"
#include "game/net/handlers/BaseScene.h"
#include "game/net/handlers/JobSteps.h"
#include "game/net/handlers/NightNews.h"
#include "game/net/handlers/SharedReaders.h"
#include "game/net/handlers/TellAtHome.h"

namespace game {
namespace {

constexpr TxT kEverybodyStarves{1440};

void UpdateBgm() {
  if (auto* base = dynamic_cast<IBaseScene*>(LevelScene::scene())) base->UpdateBgm();
}

void ShowTimeOfDay() {
  UpdateBgm();
  Post(DayEvent::UpdateDay);
  Post(UIMainPanel::UpdateDay);
}

void FileGuests(const JsonObject& reply) {
  if (!reply.Has("guests")) return;
  const auto listed = reply.Get<std::vector<GuestNet>>("guests");
  PlayerInfo& player = model::Player();
  // A guest who has checked out and is no longer listed has left for good.
  std::erase_if(player.guestInfo, [&](const auto& known) {
    const bool gone = known->checkOut == 1 && !std::ranges::count(listed, known->guestGUID, &GuestNet::guestGUID);
    return gone && player.guestInfos.Remove(known->guestGUID);
  });
  for (const GuestNet& guest : listed) player.UpdateGuest(guest);
}

void Analysis_NightBuildings(const JsonObject& result) {
  HOOK_AS("NetBehaviour.Analysis_NightBuildings", &Analysis_NightBuildings, result);
  for (const BuildingInfoPartNet& record : result.Get<std::vector<BuildingInfoPartNet>>("buildings")) {
    auto building = model::Buildings().Find(record.buildingGUID);
    if (!building) {
      Log::Warning("the night's result names the unknown building {}", record.buildingGUID);
      continue;
    }
    building->curHp = record.curHp;
    SetStatus(*building, record.status);
  }
}

void Analysis_NightResult(const JsonObject& reply) {
  HOOK_AS("NetBehaviour.Analysis_NightResult", &Analysis_NightResult, reply);
  auto result = reply.Object("nightResult");
  if (!result) return;
  Analysis_NightBuildings(*result);
  AnalysisResouce(*result);
  result->Take("usedFuel", model::Player().useFuel);
  result->Take("hurt", model::NightResult().hurt);
  model::NightResult().UpdateNightResultFlags(result->As<NightResultNet>());
}

void TakeNightsEnd(const JsonObject& reply) {
  Analysis_NightResult(reply);
  model::Player().Analysis_Day(reply);
  model::Player().Analysis_Tips(reply);
}

// Right after a sign-in, the motel has no windows yet that could hear a message.
Routine PostAtHome(std::function<void()> post) {
  AWAIT(Until([] { return UIWindows::IsVisible(WindowID::RoleState); }));
  post();
}

bool IsStarvingByDay() {
  const PlayerInfo& player = model::Player();
  return player.currHopeValue == 0 && player.IsDay();
}

// Scripts call it after the morning's meeting.
void TellThatAllStarve() {
  HOOK_AS("NetBehaviour.TellThatAllStarve", &TellThatAllStarve);
  TellAtHome(TxTExtensions::txt(kEverybodyStarves), "", IsStarvingByDay);
}

void PatchMorningJobs(const std::vector<AppointedPersonResponse>& jobs) {
  for (const AppointedPersonResponse& job : jobs) {
    auto building = model::Buildings().Find(job.buildingGUID);
    if (!building) continue;
    PatchJob(*building, job);
    Post(UIBuildInfo::UpdateShow, building);
  }
  Post(UISeedPanel::ShowSeed);
}

}  // namespace

NET_HANDLER(OnUpdateDayData, Silent) {
  PlayerInfo& player = model::Player();
  player.Analysis_Day(reply);
  ShowTimeOfDay();
  // On the first day the clock waits until the motel asks for the day.
  const bool firstDay = player.currDays == 1;
  if (!firstDay) player.recordTime = true;

  const bool pausedByDay = player.dayType == DayType::Day && player.pause == 1;
  if (player.DayHasRunOut()) {
    Post(NightNews::DayRanOut);
    player.canStartNight = true;
  } else if (player.dayType == DayType::Night || (pausedByDay && !firstDay)) {
    player.reconnect2Day = true;
  }
}

NET_HANDLER(DayResponseCallBack, Untested) {
  // The clock goes on after a lost line, too: the day push has set it, and sets it again after the reconnection.
  if (message.code != NetCode::LINE_LOST && !Proceeds(message, OnError::StopWithTip))
    return Log::Error("asked for the day, the server said {}", message.code);
  if (reply.Has("totalTime")) model::Player().UpdateDayData(reply.As<DayResponse>());
  ShowTimeOfDay();
  model::Player().recordTime = true;
}

NET_HANDLER(UpdateDay, Silent) {
  const auto record = reply.As<DayResponse>();
  PlayerInfo& player = model::Player();
  player.UpdateDayData(record);
  AnalysisResouce(reply);
  UpdateBgm();
  Post(DayEvent::UpdateDay);
  if (player.dayType == DayType::Night)
    Post(BuildShowTime::ShowNight, player.currAssestsData[IdentityValueType::Food], player.currDays);
  if (player.dayType == DayType::Day) Post(BuildShowTime::ShowAlpha, player.currDays, player.nickName);
  Post(UIMainPanel::UpdateDay);
  player.recordTime = true;
  if (record.dailyFoodStatus == 1) TellThatAllStarve();
}

NET_HANDLER(StartNightResponse, StopWithTip) {
  model::Player().Analysis_Day(reply);
  model::Player().allowSkipDefenceModule = true;
  AnalysisResouce(reply);
  Post(DayEvent::UpdateDay);
  Post(Advice::CloseDescribeUI);
}

NET_HANDLER(SendDefenceModuleResultResponse, StopWithTip) {
  TakeNightsEnd(reply);
}

NET_HANDLER(SkipNightResponse, TipAndGoOn) {
  if (message.OK()) return TakeNightsEnd(reply);
  model::Player().allowSkipDefenceModule = false;
}

NET_HANDLER(StartDayResponse, StopWithTip) {
  PlayerInfo& player = model::Player();
  player.Analysis_Day(reply);
  Analysis_NightResult(reply);
  for (const MissionCountNet& count : reply.Get<std::vector<MissionCountNet>>("missionCounts"))
    model::Missions().AddMissionCount(count);
  if (auto jobs = reply.Find<std::vector<AppointedPersonResponse>>("processes")) PatchMorningJobs(*jobs);
  if (reply.Has("guests")) {
    FileGuests(reply);
    player.getGuestNetPush = player.getGuestDayPush = true;
  }
  Post(DayEvent::UpdateDay);
  UpdateBgm();
  Post(NightDefenceMainUI::Hide);
  if (reply.Get<DayNet>("day").isChange == 1) {
    PerWorld<MorningNews>().isToCome = true;
    Post(WorkSuggest::ShowMeeting, false);
  }
  Post(Advice::Regain);
}

NET_HANDLER(OnNightOver, Silent) {
  if (!News::IsNew(reply)) return;
  NightResultInfo& night = model::NightResult();
  night.UpdateNightResultFlags(reply.As<NightResultNet>());
  reply.Take("usedFuel", model::Player().useFuel);
  reply.Take("hurt", night.hurt);
  reply.Take("guid", night.result);
  night.isMissed = reply.Get<bool>("isMissed");
  const bool hasSeenItOut = !reply.Get<bool>("isLate") || LevelScene::Here() == Doing::Morning;
  if (!night.isMissed && hasSeenItOut) return Post(NightNews::Reported);
  NetBehaviour::Instance()->Run(PostAtHome([] { Post(NightNews::Missed); }));
}

// OnMeeting tells a game that was closed when the day began about the morning's meeting, and about the night that the
// meeting is about. A running game has called the meeting already, with the answer that began the day. There, the
// meeting waits for this push, because the night's result comes between the two if the player has missed it.
NET_HANDLER(OnMeeting, Silent) {
  if (!News::IsNew(reply)) return;
  NightResultInfo& night = model::NightResult();
  reply.Take("gateDestroyed", night.gateDestroyed);
  reply.Take("towerDestroyed", night.towerDestroyed);
  reply.Take("guid", night.meeting);
  NetBehaviour::Instance()->Run(PostAtHome([isLate = reply.Get<bool>("isLate")] {
    PerWorld<MorningNews>().isToCome = false;
    if (isLate) Post(WorkSuggest::ShowMeeting, false);
  }));
}

NET_HANDLER(UpdateTip, Silent) {
  model::Player().Analysis_Tips(reply);
}

NET_HANDLER(UpdateGuest, Silent) {
  model::Player().getGuestNetPush = true;
  FileGuests(reply);
}

}  // namespace game
