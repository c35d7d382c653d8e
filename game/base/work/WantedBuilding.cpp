#include "game/base/work/WantedBuilding.h"

#include <numeric>

#include "game/base/building/BuildingKind.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/expeditions/MarchMissionInfo.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/Buildings.h"

namespace game {
namespace {

bool IsToBeBuilt(const AchievementFixData& goal) {
  return goal.counts == "Level" && goal.achieveCount == 1;
}

// Any facility can be strengthened, and a medicine is given in the warehouse.
bool NeedsNoSpecialBuilding(const AchievementFixData& goal) {
  return goal.counts == "Strengthened" || IsMedicineForGoalInStock();
}

// The building that it asks for, or in which its work is done, stands there but is not finished.
bool IsBeingBuilt(const AchievementFixData& goal) {
  if (NeedsNoSpecialBuilding(goal)) return false;
  const auto type = BuildType(IsToBeBuilt(goal) ? goal.countsID : goal.place);
  return !model::Buildings().GetBuildingsWithType(type).empty() &&
         model::Buildings().GetFinishBuildingsWithType(type).empty();
}

// The building that the goal's work is done in, if the player has taken it down; or none.
const BuildingFix* LostWorkplace(const AchievementFixData& goal) {
  if (IsToBeBuilt(goal) || NeedsNoSpecialBuilding(goal)) return nullptr;
  return model::Buildings().GetBuildingsWithType(BuildType(goal.place)).empty()
             ? StaticData::Current().StaticFix<BuildingFix>(goal.place)
             : nullptr;
}

}  // namespace

const AchievementFixData* GoalInHand() {
  const AchievementInfo& goals = model::Achievements();
  const auto* goal = StaticData::Current().StaticFix<AchievementFixData>(goals.currAchieveID);
  return goal && !goals.allAchievement.Get(goal->achieveID).achieved ? goal : nullptr;
}

int BuildingWantedByGoal() {
  const AchievementFixData* goal = GoalInHand();
  if (!goal) return 0;
  if (IsToBeBuilt(*goal)) return goal->countsID;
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

const Object* DogInTheYard() {
  const NpcMgr* figures = NpcMgr::Instance();
  return figures && figures->dogAI && model::Missions().dogAtHome ? &figures->dogAI->Owner() : nullptr;
}

std::string HowToReach(const AchievementFixData& goal) {
  constexpr TxT kDogIsOut{23017}, kBuildItFirst_f1{23018}, kBeingBuilt{23019};
  if (goal.leadsToDog && !model::Missions().dogAtHome) return TxTExtensions::txt(kDogIsOut);
  if (IsBeingBuilt(goal)) return TxTExtensions::txt(kBeingBuilt);
  const BuildingFix* lost = LostWorkplace(goal);
  return lost ? TxTExtensions::txt_f(kBuildItFirst_f1, lost->BuildingName) : goal.tutorial;
}

}  // namespace game
