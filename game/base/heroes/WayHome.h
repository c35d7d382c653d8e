// The last steps of every outing that the game plays by itself.
#pragma once

#include "game/core/GameSceneID.h"
#include "game/data/tables/TxT.h"
#include "game/data/tables/rows/Expeditions.h"
#include "game/framework/MessageIds.h"
#include "game/net/NetMessage.h"

namespace game {

// The menu's way home, on a trip: the road map takes it, and asks first.
MESSAGE_GROUP(TripMap, 41190, 41194, AskToGoHome)

// The main screen's way out, for other windows: it opens the board, or says why nobody can go.
MESSAGE_GROUP(WayOut, 41195, 41199, Choose)

// Is the hero shown away from the motel: at a stop, on the map of a trip or on the island?
bool IsOnTheRoad();
void GoTo(GameSceneID scene);

// The server has not let them out: the hero turns round at the portal.
void TurnBack(TaskType outing);
// The player can order the hero about again, and send him out through the portal.
void WelcomeHome(int heroId);
// To the player whose hero has fallen out there: what becomes of him and his bag. What he fell to is told at home,
// unless he has read this.
void SayHeIsFetched(TxT how);

inline constexpr float kReportAgainAfter = 10;  // seconds, for a result that has not been answered
inline constexpr int kNotSignedIn = 901;        // an answer from right after a reconnection

// For a scene that stands still until its result has been answered: that time, or less if a lost line is back before.
Until TimeToReportAgain();

// A failure that may be over at the next attempt; any other code is the server's last word.
bool IsServerFault(int code);

// The run that a report was about.
std::string RunOf(const NetMessage& answer);

// Whether a result has been taken, or never will be, so that nothing is left but the way home. Else whoever has sent it
// tries again; for a lost line without a word, because the player has heard of that.
bool IsSettled(const NetMessage& answer);

}  // namespace game
