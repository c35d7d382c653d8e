// GoalChances tells which goals and wishes the player can get on with now. It asks for what is left of the day's
// allowances, and for all that the server takes: goods, water, fuel and money.
#pragma once

#include <vector>

#include "game/data/tables/rows/ItemType.h"

namespace game {

struct AchievementFixData;
struct BuildingNet;
struct Wanted;

struct Means {
  std::vector<ItemInfo> gifts{};  // count as if they were in stock
  std::vector<ItemInfo> kept{};   // for another purpose: nothing that costs one of these may leave less of it
};

// CanGetOnWith does not ask whether a hero is free or a building is idle, because that changes every minute. Only a
// plot in which something grows counts as busy.
bool CanGetOnWith(const Wanted& wanted, const Means& means = {});

// PriceOfNextStep is empty if the step is free, or if it has been paid. It includes the materials of the parts that the
// workshop still has to make.
std::vector<ItemInfo> PriceOfNextStep(const Wanted& wanted);

// WhatIsLackingAt lists what the player lacks there: "Water X2" or, if other things would do as well, "Rubble X1 or the
// like". Of several choices it takes the one that lacks the least.
std::string WhatIsLackingAt(const BuildingNet& place, const Wanted& wanted);

std::vector<ItemInfo> RewardOf(const AchievementFixData& goal);

}  // namespace game
