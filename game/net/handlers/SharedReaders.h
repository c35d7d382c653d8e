// SharedReaders apply the pieces that many replies carry, one function for each piece. Absent keys change nothing.
#pragma once

#include "game/data/Model.h"
#include "game/net/NetHandler.h"

namespace game {

struct BuildingNet;

// AnalysisResouce applies "resource".
void AnalysisResouce(const JsonObject& reply);
// AnalysisItems applies "item" and "items", which are new totals, and announces the gains in "delta".
void AnalysisItems(const JsonObject& reply);
// AnalysisDogsFinds does the same for what the dog has brought, and says so.
void AnalysisDogsFinds(const JsonObject& reply);
// AnalysisArms applies "weapons" and "weapon".
void AnalysisArms(const JsonObject& reply);
// AnalysisEmblem applies "train", if it is about an emblem.
void AnalysisEmblem(const JsonObject& reply);
// AnalysisHerosPVP applies the contribution and the radiation in "hero".
void AnalysisHerosPVP(const JsonObject& reply);

// ClearHeroAttribute ends a job and frees its heroes.
void ClearHeroAttribute(BuildingNet& building, int processID);
// RingAtHome rings the bell on the desk, if the player is in the motel to hear it.
void RingAtHome();
// SetUIHide closes the motel's windows about work.
void SetUIHide();

}  // namespace game
