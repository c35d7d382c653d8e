#include "game/account/goals/GoalList.h"

#include <algorithm>

#include "game/data/tables/StaticData.h"

namespace game {

std::vector<std::shared_ptr<AchievementFixData>> GoalsInOrder() {
  auto goals = StaticData::Current().AllStaticFix<AchievementFixData>().Values();
  std::ranges::stable_sort(goals, {}, [](const auto& goal) { return goal->order; });
  return goals;
}

}  // namespace game
