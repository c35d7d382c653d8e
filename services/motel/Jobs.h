// Jobs are the timers that the game shows on a building. Those of a kind with `isJob` are in the login burst.
#pragma once

#include "services/motel/Timers.h"

namespace services {

// CheckIdle returns Ok if there is such a building and nothing blocks it, not even its construction.
Code CheckIdle(const Player& player, const Building* building);
// CheckFree does the same for a hero, and CheckCrew for a crew of at least one.
Code CheckFree(const Player& player, const Hero* hero);
Code CheckCrew(const Player& player, const std::vector<std::string>& heroGUIDs);

// StartJob needs a `processID` other than 1 for a job that can pause, or that runs beside others: the game keeps one
// job for each process id of a building.
Timer& StartJob(Player& player, const TimerKind& kind, const Building& building, int seconds,
                std::vector<std::string> heroGUIDs = {}, int processID = 1);
// PauseJob and ResumeJob refuse a null job, and one that is paused or running already. A paused job blocks nothing, so
// its building and heroes may be busy when it resumes.
Code PauseJob(Timer* job);
Code ResumeJob(Player& player, Timer* job);
// CancelJobsAt is called before a building is torn down. It removes the building's timers; what each one earns or gives
// back is up to its `breaksOff`.
void CancelJobsAt(Player& player, const Building& building);

// JobRecord is what the game reads under "process".
json::value JobRecord(const Player& player, const Timer& job);

}  // namespace services
