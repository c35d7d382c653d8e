// BuildingNet is one building of the motel as the server has reported it, with the jobs that run on it. Later messages
// patch the record in place, so it may be kept.
#pragma once

#include "game/data/buildings/BuildingFigure.h"
#include "game/data/buildings/BuildingRecords.h"

namespace game {

struct BuildingLvFix;

struct BuildingNet : Hookable {
  std::string buildingGUID;
  int buildingID = 0;  // a BuildType
  int posX = 0, posZ = 0, orientation = 0;
  int status = 0;        // a BuildState
  int buildingLvID = 0;  // 0 before the first level stands
  int curHp = 0;
  int maxHP = 0;  // of the level being built; MaxHP() is that of the level that stands
  int enhanceTimes = 0;
  int radiationStatus = 0, skillLvID = 0;
  int enhance = 0, enhanceValue = 0, enhanceLevel = 0;

  // These belong to the client and never come from the server.
  Ref<IBuildingFigure> buildGO;
  Dictionary<int, std::shared_ptr<BuildingProcessNet>> progressDict;  // by process id
  bool inTaskWork = false;                                            // a hero is on the way to start a job here

  BuildType Kind() const { return static_cast<BuildType>(buildingID); }
  BuildState State() const { return static_cast<BuildState>(status); }
  bool IsFinished() const { return State() > BuildState::Building; }
  // BuildGO returns the building's figure while the motel, or one of the tutorial's, is shown; otherwise null.
  IBuildingFigure* BuildGO() const;
  void TakePlaceOf(const BuildingNet& moved);

  // These read the row of the building's level. Without a level they return null or 0.
  const BuildingLvFix* Level() const;
  int MaxHP() const;
  int CurrHpPercent() const;
  bool IsSound() const;  // sound enough to be used
  int BuildingLv() const;
  int BuuildingPoint() const;

  // AgentState returns the status of the first job, or 0.
  int AgentState() const;
  BuildingProcessNet* FindProgress(int processID) const;
  // UpdateProgress adds or replaces a job and hands it to its heroes.
  void UpdateProgress(const BuildingProcessNet& job);
  void RemoveProgress(int processID);
  // RemoveAll forgets the jobs without telling their heroes.
  void RemoveAll();

  FIELDS(BuildingNet, buildingGUID, buildingID, posX, posZ, orientation, status, buildingLvID, curHp, maxHP,
         enhanceTimes, radiationStatus, skillLvID, enhance, enhanceValue, enhanceLevel)
};

struct RepairBuildNet {
  BuildingNet building{};
  AppointedPersonResponse process{};
  FIELDS(RepairBuildNet, building, process)
};

}  // namespace game
