// The order in which the achievements lead on.
#pragma once

#include "game/data/tables/rows/Account.h"

namespace game {

// By `order`, the first goal first.
std::vector<std::shared_ptr<AchievementFixData>> GoalsInOrder();

}  // namespace game
