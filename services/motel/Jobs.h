// Timed jobs on buildings: starting one, counting it down, and what its end brings.
#pragma once

#include "services/motel/Player.h"

namespace services {

// The activity that counts a hero's seconds of agent work.
inline constexpr int kAgentActivity = 1;

// Ok if there is such a building and it has no job, not even its construction.
Code CheckIdle(const Player& player, const Building* building);
Job& StartJob(Player& player, const Building& building, JobKind kind, int seconds, int gain = 0);
void AdvanceJobs(Player& player, int seconds);
// The push that tells of a job's end. A client that lost its line learns of it in no other way, so it may be repeated.
void TellJobEnd(Player& player, const Job& job);

// Pays the wages of agent work.
void EndAgentWork(Player& player, const Job& job);

}  // namespace services
