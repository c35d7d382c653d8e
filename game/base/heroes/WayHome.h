// The last steps of every outing that the game plays by itself.
#pragma once

#include "game/core/GameSceneID.h"
#include "game/data/tables/TxT.h"
#include "game/data/tables/rows/Outings.h"
#include "game/framework/MessageIds.h"
#include "game/net/NetMessage.h"

namespace game {

// RoadMap::AskToGoHome is the menu's way home during a drive: the road map takes the message, and asks the player
// first.
MESSAGE_GROUP(RoadMap, 41190, 41194, AskToGoHome)

// SettingOut::Choose is the main screen's way out, for other windows: it opens the board of outings, or says why no
// hero can leave.
MESSAGE_GROUP(SettingOut, 41195, 41199, Choose)

// IsOnTheRoad is true while the hero is shown away from the motel: at a stop, on the road map of a drive, or on the
// island.
bool IsOnTheRoad();
void GoTo(GameSceneID scene);

// For an outing that the server has refused: the hero turns round at the portal.
void TurnBack(TaskType outing);
// The player can give the hero orders again, and send heroes out through the portal.
void WelcomeHome(int heroId);
// TellHeroIsCarriedHome tells the player that the fallen hero is carried home, and what becomes of the bag. `how` says
// what the hero fell to; the player is told that at home, unless the player has read this notice.
void TellHeroIsCarriedHome(const std::string& outing, TxT how);

inline constexpr float kReportAgainAfter = 10;  // seconds until a result without an answer is sent again
inline constexpr int kNotSignedIn = 901;        // the server's answer to a request sent right after a reconnection

// For a scene that stands still until its result has been answered: waits for kReportAgainAfter, or less if a lost
// connection is restored before.
Until TimeToReportAgain();

// IsServerFault is true for a failure that may be over at the next attempt. Any other code is the server's last word.
bool IsServerFault(int code);

// The GUID of the outing that `answer` is about.
std::string OutingIn(const NetMessage& answer);

// IsSettled is true if the server has taken a result, or never will, so that the hero can go home. If false, the sender
// tries again. After a lost connection the player is told nothing here, because another notice has said so.
bool IsSettled(const NetMessage& answer);

}  // namespace game
