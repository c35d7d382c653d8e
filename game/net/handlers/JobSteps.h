// The steps that the replies about buildings and their jobs have in common. Those on a figure are skipped where the
// building has none, and those on a hero where the roster does not know the GUID.
#pragma once

#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/heroes/NpcMsgBase.h"

namespace game {

// The one job of a building that has only one at a time.
inline constexpr int kMainJob = 1;

// Sets the building's status and shows it on the figure. Construction ends with the site.
void SetStatus(BuildingNet& building, int status);
// The same, and refreshes the building's window if there is a figure.
void SetStatusAndRefresh(const std::shared_ptr<BuildingNet>& building, int status);
// Each known building takes that of its record.
void TakeRadiationStatuses(const std::vector<BuildingNet>& records);
// Take `maxHP` from a level's row, if there is one.
void TakeMaxHP(BuildingNet& building, int levelID);
void TakeMaxHPOfFirstLevel(BuildingNet& building);

// The building's job of that id, made if it is missing, with the reply's times and data.
BuildingProcessNet& PatchJob(BuildingNet& building, const AppointedPersonResponse& reported);

// The roster's ids of the job's heroes.
std::vector<int> HeroesOf(const BuildingProcessNet& job);
// What a hero does to a building in that state.
NpcAiState WorkStateFor(BuildState state);
void SendToWorkPoints(const BuildingNet& building, const BuildingProcessNet& job, NpcAiState state);
// To the bed, the seat or the place to train.
void SendToUsePoints(const BuildingNet& building, const BuildingProcessNet& job, NpcAiState state);
// Tells the figures of the job's heroes to stop; ReleaseHeroes also frees them in the roster.
void CallOffHeroes(const BuildingProcessNet& job);
void ReleaseHeroes(const BuildingProcessNet& job);
// Releases the heroes and removes the job, if the building and the job are known.
void EndJob(const std::string& buildingGUID, int processID);

}  // namespace game
