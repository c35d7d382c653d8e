#include "game/base/work/WantedBuilding.h"

#include <numeric>

#include "game/base/building/BuildingKind.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"

namespace game {

const AchievementFixData* GoalInHand() {
  const AchievementInfo& goals = model::Achievements();
  const auto* goal = StaticData::Current().StaticFix<AchievementFixData>(goals.currAchieveID);
  return goal && !goals.allAchievement.Get(goal->achieveID).achieved ? goal : nullptr;
}

int BuildingWantedByGoal() {
  const AchievementFixData* goal = GoalInHand();
  if (!goal) return 0;
  if (goal->counts == "Level" && goal->achieveCount == 1) return goal->countsID;
  return model::Buildings().GetBuildingsWithType(BuildType(goal->place)).empty() ? goal->place : 0;
}

bool IsRubbishWantedByGoal() {
  const AchievementFixData* goal = GoalInHand();
  if (!goal || goal->counts != "Crushed") return false;
  const auto rubbish = model::Depot().depotItemDic.Get(ItemType::Material_Rubbish).Values();
  const int crushed = model::Achievements().allAchievement.Get(goal->achieveID).progress;
  if (std::accumulate(rubbish.begin(), rubbish.end(), crushed) >= goal->achieveCount) return false;
  return std::ranges::none_of(model::Buildings().allBuildings.Values(), [&](const auto& building) {
    const bool isAtWork = building->inTaskWork || !building->progressDict.Empty();
    return BuildingKind::Of(building->Kind()).IsHeap() || (building->buildingID == goal->place && isAtWork);
  });
}

bool IsMedicineForGoalInStock() {
  const AchievementFixData* goal = GoalInHand();
  return goal && goal->counts == "PillTaken" && DepotDataHelper::GetItemCount(ItemType::DIYPill, goal->countsID) > 0;
}

}  // namespace game
