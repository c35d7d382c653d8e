// GoalChances tells which goals and wishes the player can get on with now, as far as time, materials and the day's
// allowances go.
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

// CanGetOnWith does not ask whether a hero is free or a building is idle, because that changes every minute.
bool CanGetOnWith(const AchievementFixData& goal, const Means& means = {});
bool CanGetOnWith(const Wanted& wish);
// CanBeginAt tells whether the place is idle, and whether there is something to do there for the goal at this moment.
// It does not ask for materials.
bool CanBeginAt(const BuildingNet& place, const AchievementFixData& goal);

// PriceOfNextStep is empty if the step costs no materials, or if they have been paid. Of several products, it is that
// of the one that lacks the least. It includes the materials of the parts that the workshop still has to make.
std::vector<ItemInfo> PriceOfNextStep(const AchievementFixData& goal);

// EasiestAt is the price of the product that lacks the least there, or of the medicine `pill`. It is empty if the
// building makes nothing of materials.
std::vector<ItemInfo> EasiestAt(const BuildingNet& workshop, int pill = 0);

std::vector<ItemInfo> RewardOf(const AchievementFixData& goal);

}  // namespace game
