// MarchMissionInfo holds the dog's running errands, the radar's mission board, and how often each mission has been
// used.
#pragma once

#include "game/data/Countdowns.h"
#include "game/data/tables/rows/Outings.h"

namespace game {

struct MarchMissionNet {
  std::string eventGUID{};
  int areaID = 0, missionID = 0;
  int leftTime = 0, usedTime = 0;  // seconds
  FIELDS(MarchMissionNet, eventGUID, areaID, missionID, leftTime, usedTime)
};

struct MarchInfoNet {
  int missionID = 0, messageID = 0;
  FIELDS(MarchInfoNet, missionID, messageID)
};

struct MissionCountNet {
  int missionID = 0, used = 0;
  FIELDS(MissionCountNet, missionID, used)
};

// MissionHistory says how often a mission of the tutorial has been done.
struct MissionHistory {
  int missionID = 0, count = 0;
  FIELDS(MissionHistory, missionID, count)
};

// MarchMissionList is one entry of the board.
struct MarchMissionList {
  int marchInfoID = 0;
  std::shared_ptr<MarchMissionFix> item{};
  FIELDS(MarchMissionList, marchInfoID, item)
};

// MarchInfoSort sorts by the place on the board. MarchMissionTypeSort, for scripts, sorts by kind.
int MarchInfoSort(const MarchMissionList& x, const MarchMissionList& y);
int MarchMissionTypeSort(const MarchMissionFix& x, const MarchMissionFix& y);

class MarchMissionInfo : public Hookable {
 public:
  MarchMissionInfo();

  void AddMarchMissionData(const MarchMissionNet& mission);
  void RemoveMarchMissionData(const std::string& eventGUID);
  // A mission that is not under way is returned as all zeros.
  MarchMissionNet GetMarchMissionNetByEventID(const std::string& eventGUID) const;
  MarchMissionNet GetMarchMissionNetByMissionID(int missionID) const;

  void AddMissionCount(const MissionCountNet& count);
  MissionCountNet GetMissionCount(int missionID);
  MissionCountNet GetIsland();

  void AddMarchInfoData(const MarchInfoNet& info);
  // InitMarchInfo fills the board with the open missions, InitViturlInfo with those of the tutorial.
  void InitMarchInfo();
  void InitViturlInfo();

  bool IsTeachFinish() const;
  // GetCurrTeach returns the first mission of the tutorial that is still to be done, or -1.
  int GetCurrTeach();
  void SetTeachCount(int missionID, int count);

  void ClearFields();

  Dictionary<std::string, MarchMissionNet> allMarchMission;  // by event GUID
  std::vector<MarchMissionList> allMarchInfo;
  Dictionary<int, MissionCountNet> allMissionCount;
  std::vector<MissionHistory> teachList;
  bool dogAtHome = true, isFed = false, dogReload = false;
  bool missionRecordTimeBegin = false;  // the countdown runs
  float deltTime = 0;                   // the fraction of a second that is not counted yet

  FIELDS(MarchMissionInfo, allMarchMission, allMarchInfo, allMissionCount, teachList, dogAtHome, isFed, dogReload,
         missionRecordTimeBegin, deltTime)

 private:
  void StepCountdown();

  TimerActions timers_;
};

}  // namespace game
