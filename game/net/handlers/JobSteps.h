// JobSteps are steps that the replies about buildings and their jobs have in common. Steps on a figure are skipped if
// the building has none, and steps on a hero if the roster does not know the GUID.
#pragma once

#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/heroes/NpcMsgBase.h"

namespace game {

// The job's id in a building that has only one job at a time.
inline constexpr int kMainJob = 1;

// SetStatus sets the building's status and shows it on the figure. If the building is no longer a site, its
// construction job ends.
void SetStatus(BuildingNet& building, int status);
// SetStatus, and refreshes the building's window if there is a figure.
void SetStatusAndRefresh(const std::shared_ptr<BuildingNet>& building, int status);
// TakeRadiationStatuses gives each known building the radiation status of its record.
void TakeRadiationStatuses(const std::vector<BuildingNet>& records);
// TakeMaxHP sets the building's maxHP from a level's row, if the row exists.
void TakeMaxHP(BuildingNet& building, int levelID);
void TakeMaxHPOfFirstLevel(BuildingNet& building);

// PatchJob gives the building's job the reply's times and data, and returns the job. A missing job is made.
BuildingProcessNet& PatchJob(BuildingNet& building, const AppointedPersonResponse& reported);

// The ids of the job's heroes in the roster.
std::vector<int> HeroesOf(const BuildingProcessNet& job);
// What a hero does at a building in that state.
NpcAiState WorkStateFor(BuildState state);
void SendToWorkPoints(const BuildingNet& building, const BuildingProcessNet& job, NpcAiState state);
// SendToUsePoints sends the job's heroes to the bed, the seat or the place to train.
void SendToUsePoints(const BuildingNet& building, const BuildingProcessNet& job, NpcAiState state);
// CallOffHeroes tells the figures of the job's heroes to stop; ReleaseHeroes also frees them in the roster.
void CallOffHeroes(const BuildingProcessNet& job);
void ReleaseHeroes(const BuildingProcessNet& job);
// EndJob releases the heroes and removes the job, if the building and the job are known.
void EndJob(const std::string& buildingGUID, int processID);

}  // namespace game
