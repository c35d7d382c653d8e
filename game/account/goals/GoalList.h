// GoalList has the order in which the achievements follow each other.
#pragma once

#include "game/data/tables/rows/Account.h"

namespace game {

// Sorted by `order`, the first goal first.
std::vector<std::shared_ptr<AchievementFixData>> GoalsInOrder();

}  // namespace game
