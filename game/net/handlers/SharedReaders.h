// The pieces that many replies carry, each with the one function that applies it. Absent keys change nothing.
#pragma once

#include "game/data/Model.h"
#include "game/net/NetHandler.h"

namespace game {

struct BuildingNet;

// "resource".
void AnalysisResouce(const JsonObject& reply);
// "item" and "items" are new totals; "delta" only announces gains.
void AnalysisItems(const JsonObject& reply);
// "weapons" and "weapon".
void AnalysisArms(const JsonObject& reply);
// "train", if it is about an emblem.
void AnalysisEmblem(const JsonObject& reply);
// The contribution and the radiation of "hero".
void AnalysisHerosPVP(const JsonObject& reply);

// Ends a job and lets its heroes go.
void ClearHeroAttribute(BuildingNet& building, int processID);
// The bell on the desk, if the player is there to hear it.
void RingAtHome();
// Closes the motel's work windows.
void SetUIHide();

}  // namespace game
