#include "game/base/work/WantedBuilding.h"

#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"

namespace game {

int BuildingWantedByGoal() {
  const AchievementInfo& goals = model::Achievements();
  const auto* goal = StaticData::Current().StaticFix<AchievementFixData>(goals.currAchieveID);
  if (!goal || goals.allAchievement.Get(goal->achieveID).achieved) return 0;
  if (goal->counts == "Level" && goal->achieveCount == 1) return goal->countsID;
  return model::Buildings().GetBuildingsWithType(BuildType(goal->place)).empty() ? goal->place : 0;
}

}  // namespace game
