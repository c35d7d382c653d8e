#include "game/data/outings/MarchMissionInfo.h"

#include <algorithm>

#include "game/Common.h"
#include "game/data/GameData.h"
#include "game/data/tables/StaticData.h"

namespace game {
namespace {

constexpr int kIslandMission = 5000;
constexpr int kTutorialMissions[] = {7001, 7002};

const MarchMissionFix* MissionRow(int missionID) {
  return GameData::Static().StaticFix<MarchMissionFix>(missionID);
}

int OrderOf(const MissionHistory& history) {
  const MarchMissionFix* row = MissionRow(history.missionID);
  return row ? row->MissionOrder : 0;
}

// TeachSort puts the tutorial's missions in the board's order.
int TeachSort(const MissionHistory& x, const MissionHistory& y) {
  HOOK_AS("TeachSort.Compare", &TeachSort, x, y);
  return OrderOf(x) - OrderOf(y);
}

}  // namespace

int MarchInfoSort(const MarchMissionList& x, const MarchMissionList& y) {
  HOOK_AS("MarchInfoSort.Compare", &MarchInfoSort, x, y);
  return x.item->MissionOrder - y.item->MissionOrder;
}

int MarchMissionTypeSort(const MarchMissionFix& x, const MarchMissionFix& y) {
  HOOK_AS("MarchMissionTypeSort.Compare", &MarchMissionTypeSort, x, y);
  return x.BehaviorType - y.BehaviorType;
}

MarchMissionInfo::MarchMissionInfo() {
  HOOK_NEW();
  timers_.Attach(TimerAction::OnUpdate, [this] { StepCountdown(); });
}

void MarchMissionInfo::ClearFields() {
  HOOK(&MarchMissionInfo::ClearFields, this);
  timers_.Detach();
}

void MarchMissionInfo::StepCountdown() {
  if (!missionRecordTimeBegin) return;
  if (int seconds = TakeWholeSeconds(deltTime))
    for (auto& [event, mission] : allMarchMission) CountDown(mission.leftTime, mission.usedTime, seconds);
}

void MarchMissionInfo::AddMarchMissionData(const MarchMissionNet& mission) {
  HOOK(&MarchMissionInfo::AddMarchMissionData, this, mission);
  allMarchMission.Set(mission.eventGUID, mission);
}

void MarchMissionInfo::RemoveMarchMissionData(const std::string& eventGUID) {
  HOOK(&MarchMissionInfo::RemoveMarchMissionData, this, eventGUID);
  allMarchMission.Remove(eventGUID);
}

MarchMissionNet MarchMissionInfo::GetMarchMissionNetByEventID(const std::string& eventGUID) const {
  HOOK(&MarchMissionInfo::GetMarchMissionNetByEventID, this, eventGUID);
  return allMarchMission.Get(eventGUID);
}

MarchMissionNet MarchMissionInfo::GetMarchMissionNetByMissionID(int missionID) const {
  HOOK(&MarchMissionInfo::GetMarchMissionNetByMissionID, this, missionID);
  for (const auto& [event, mission] : allMarchMission)
    if (mission.missionID == missionID) return mission;
  return {};
}

void MarchMissionInfo::AddMissionCount(const MissionCountNet& count) {
  HOOK(&MarchMissionInfo::AddMissionCount, this, count);
  allMissionCount.Set(count.missionID, count);
}

MissionCountNet MarchMissionInfo::GetMissionCount(int missionID) {
  HOOK(&MarchMissionInfo::GetMissionCount, this, missionID);
  allMissionCount.Add(missionID, {.missionID = missionID});
  return allMissionCount[missionID];
}

MissionCountNet MarchMissionInfo::GetIsland() {
  HOOK(&MarchMissionInfo::GetIsland, this);
  return GetMissionCount(kIslandMission);
}

void MarchMissionInfo::AddMarchInfoData(const MarchInfoNet& info) {
  HOOK(&MarchMissionInfo::AddMarchInfoData, this, info);
  const auto* row = GameData::Static().AllStaticFix<MarchMissionFix>().Find(info.missionID);
  if (!row) return;
  auto listed = std::ranges::find(allMarchInfo, info.missionID, &MarchMissionList::marchInfoID);
  if (listed != allMarchInfo.end())
    listed->item = *row;
  else
    allMarchInfo.push_back({info.missionID, *row});
}

void MarchMissionInfo::InitMarchInfo() {
  HOOK(&MarchMissionInfo::InitMarchInfo, this);
  allMarchInfo.clear();
  for (const auto& [id, row] : GameData::Static().AllStaticFix<MarchMissionFix>())
    if (row->IsOpen != 0) allMarchInfo.push_back({id, row});
}

void MarchMissionInfo::InitViturlInfo() {
  HOOK(&MarchMissionInfo::InitViturlInfo, this);
  allMarchInfo.clear();
  for (int id : kTutorialMissions) AddMarchInfoData({.missionID = id});
}

bool MarchMissionInfo::IsTeachFinish() const {
  HOOK(&MarchMissionInfo::IsTeachFinish, this);
  return std::ranges::find(teachList, 0, &MissionHistory::count) == teachList.end();
}

int MarchMissionInfo::GetCurrTeach() {
  HOOK(&MarchMissionInfo::GetCurrTeach, this);
  std::ranges::stable_sort(teachList, [](auto& x, auto& y) { return TeachSort(x, y) < 0; });
  for (const MissionHistory& history : teachList) {
    if (!MissionRow(history.missionID))
      Log::Error("ErroID:{}", history.missionID);
    else if (history.count == 0)
      return history.missionID;
  }
  return -1;
}

void MarchMissionInfo::SetTeachCount(int missionID, int count) {
  HOOK(&MarchMissionInfo::SetTeachCount, this, missionID, count);
  auto history = std::ranges::find(teachList, missionID, &MissionHistory::missionID);
  if (history != teachList.end()) history->count = count;
}

TYPES(MarchMissionInfo, MarchMissionNet, MarchInfoNet, MissionCountNet, MissionHistory);

}  // namespace game
