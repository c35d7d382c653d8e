// BuildingPlan is the building, or the next level of one, that the player has noted. The device keeps for each account
// which one it is, so the plan outlasts outings and the game itself. What it takes is read from the tables each time.
#pragma once

#include "game/data/depot/BuildMakeItemListData.h"

namespace game {

struct BuildingPlan {
  // Note replaces the plan that was noted before.
  static void Note(const BuildMakeItemListData& plan);
  // Noted returns nothing before the motel's buildings are known, and once the plan has been carried out or no building
  // is left that could be raised.
  static std::optional<BuildMakeItemListData> Noted();
};

}  // namespace game
