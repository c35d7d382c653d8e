// SharedReaders apply the pieces that many replies carry, one function for each piece. Absent keys change nothing.
#pragma once

#include "game/data/Model.h"
#include "game/net/NetHandler.h"

namespace game {

struct BuildingNet;

// Applies "resource".
void AnalysisResouce(const JsonObject& reply);
// Applies "item" and "items", which are new totals, and announces the gains in "delta".
void AnalysisItems(const JsonObject& reply);
// Applies "weapons" and "weapon".
void AnalysisArms(const JsonObject& reply);
// Applies "train", if it is about an emblem.
void AnalysisEmblem(const JsonObject& reply);
// Applies the contribution and the radiation in "hero".
void AnalysisHerosPVP(const JsonObject& reply);

// Ends a job and frees its heroes.
void ClearHeroAttribute(BuildingNet& building, int processID);
// Rings the bell on the desk, if the player is in the motel to hear it.
void RingAtHome();
// Closes the motel's windows about work.
void SetUIHide();

}  // namespace game
