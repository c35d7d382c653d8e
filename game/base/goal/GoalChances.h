// GoalChances tells which goals and wishes the player can get on with now, as far as time, materials and the day's
// allowances go.
#pragma once

#include <span>
#include <vector>

#include "game/data/tables/rows/ItemType.h"

namespace game {

struct AchievementFixData;
struct Wanted;

// CanGetOnWith does not ask whether a hero is free or a building is idle, because that changes every minute. `gifts`
// count as if they were in stock.
bool CanGetOnWith(const AchievementFixData& goal, std::span<const ItemInfo> gifts = {});
bool CanGetOnWith(const Wanted& wish);

std::vector<ItemInfo> RewardOf(const AchievementFixData& goal);

}  // namespace game
