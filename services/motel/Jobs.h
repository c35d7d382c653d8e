// Jobs are the timers that the game shows on a building. Those of a kind with `isJob` are in the login burst.
#pragma once

#include "services/motel/Timers.h"

namespace services {

// Ok if there is such a building and nothing blocks it, not even its construction.
Code CheckIdle(const Player& player, const Building* building);
// The same for a hero, and for a crew of at least one.
Code CheckFree(const Player& player, const Hero* hero);
Code CheckCrew(const Player& player, const std::vector<std::string>& heroGUIDs);

// The game keeps one job for each process id of a building. A job that can pause, or runs beside others, needs an id
// other than 1.
Timer& StartJob(Player& player, const TimerKind& kind, const Building& building, int seconds,
                std::vector<std::string> heroGUIDs = {}, int processID = 1);
// Both refuse a job that is null or already so. A paused job blocks nothing, so what it needs may be taken meanwhile.
Code PauseJob(Timer* job);
Code ResumeJob(Player& player, Timer* job);
// Before a building is torn down. It takes its timers with it, but neither their earnings nor their prices.
void CancelJobsAt(Player& player, const Building& building);

// What the game reads under "process".
json::value JobRecord(const Player& player, const Timer& job);

}  // namespace services
