#include "game/base/work/GoalStep.h"

#include <numeric>

#include "game/base/building/BuildingKind.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/buildings/Strengthening.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/Buildings.h"

namespace game {
namespace {

// The first building without a running job or a hero on the way to it; null if there is none.
std::shared_ptr<BuildingNet> FirstIdle(const BuildingsInfo::List& buildings) {
  const auto runs = [](const auto& job) { return job->status == BuildingProcessNet::kRunning; };
  for (const auto& building : buildings)
    if (!building->inTaskWork && std::ranges::none_of(building->progressDict.Values(), runs)) return building;
  return nullptr;
}

// LacksRubbish is true if the player has thrown away so much rubbish that the goal cannot be reached, and no heap is
// left that would yield more.
bool LacksRubbish(const AchievementFixData& goal) {
  const auto rubbish = model::Depot().depotItemDic.Get(ItemType::Material_Rubbish).Values();
  const int crushed = model::Achievements().allAchievement.Get(goal.achieveID).progress;
  if (std::accumulate(rubbish.begin(), rubbish.end(), crushed) >= goal.achieveCount) return false;
  return std::ranges::none_of(model::Buildings().allBuildings.Values(), [&](const auto& building) {
    const bool isAtWork = building->inTaskWork || !building->progressDict.Empty();
    return BuildingKind::Of(building->Kind()).IsHeap() || (building->buildingID == goal.place && isAtWork);
  });
}

// The buildings that can be strengthened today, those of the goal's own type first. If there are none, all buildings of
// the goal's type, so that the player is led there all the same.
BuildingsInfo::List ToStrengthen(const AchievementFixData& goal) {
  BuildingsInfo::List open = model::Buildings().allBuildings.Values();
  std::erase_if(open, [](const auto& building) { return !CanBeStrengthenedToday(*building); });
  std::stable_partition(open.begin(), open.end(),
                        [&](const auto& building) { return building->buildingID == goal.place; });
  return open.empty() ? model::Buildings().GetBuildingsWithType(BuildType(goal.place)) : open;
}

GoalStep ToTheDog(const AchievementFixData& goal) {
  constexpr TxT kDogIsOut{23017};
  if (!model::Missions().dogAtHome) return {.words = TxTExtensions::txt(kDogIsOut)};
  const NpcMgr* figures = NpcMgr::Instance();
  const bool isSeen = figures && figures->dogAI;
  return {.place = isSeen ? std::optional(figures->dogAI->Owner().Position()) : std::nullopt, .words = goal.tutorial};
}

GoalStep ToBuild(const AchievementFixData& goal) {
  constexpr TxT kBuildItFirst_f1{23018};
  const auto* type = StaticData::Current().StaticFix<BuildingFix>(goal.place);
  const bool isItsWorkplace = type && goal.way != GoalWay::Build;
  return {.button = MainBtnType::BaseBuild,
          .toBuild = goal.place,
          .words = isItsWorkplace ? TxTExtensions::txt_f(kBuildItFirst_f1, type->BuildingName) : goal.tutorial};
}

GoalStep ToABuilding(const AchievementFixData& goal) {
  constexpr TxT kBeingBuilt{23019};
  const auto buildings = goal.way == GoalWay::Strengthen
                             ? ToStrengthen(goal)
                             : model::Buildings().GetBuildingsWithType(BuildType(goal.place));
  const int needed = goal.way == GoalWay::Build ? goal.achieveCount : 1;
  if (int(buildings.size()) < needed) return ToBuild(goal);
  const auto idle = FirstIdle(buildings);
  GoalStep step{.building = idle ? idle : buildings.front(), .words = goal.tutorial};
  if (IBuildingFigure* figure = idle ? idle->BuildGO() : nullptr) step.place = figure->GetWorkPoint(1).position;
  if (std::ranges::none_of(buildings, &BuildingNet::IsFinished)) step.words = TxTExtensions::txt(kBeingBuilt);
  return step;
}

struct WishInHand {
  std::shared_ptr<const AchievementFixData> wish;
};

}  // namespace

void ShowWish(std::shared_ptr<const AchievementFixData> wish) {
  PerWorld<WishInHand>().wish = std::move(wish);
}

const AchievementFixData* GoalInHand() {
  if (const auto& wish = PerWorld<WishInHand>().wish) return wish.get();
  const AchievementInfo& goals = model::Achievements();
  const auto* goal = StaticData::Current().StaticFix<AchievementFixData>(goals.currAchieveID);
  return goal && !goals.allAchievement.Get(goal->achieveID).achieved ? goal : nullptr;
}

GoalStep NextStepOf(const AchievementFixData* goal) {
  constexpr TxT kNothingToCrush{23020};
  if (!goal) return {};
  if (goal->way == GoalWay::FeedDog) return ToTheDog(*goal);
  if (goal->way == GoalWay::GoOut) return {.button = MainBtnType::OuterTask, .words = goal->tutorial};
  if (goal->way == GoalWay::Crush && LacksRubbish(*goal))
    return {.button = MainBtnType::OuterTask, .words = TxTExtensions::txt(kNothingToCrush)};
  if (goal->way == GoalWay::HandOut && DepotDataHelper::GetItemCount(ItemType::DIYPill, goal->countsID) > 0)
    return {.button = MainBtnType::BigWareHouse, .words = goal->tutorial};
  if (goal->place != 0) return ToABuilding(*goal);
  return {.place = goal->hasPos ? std::optional(Vec3{goal->PosX, 0, goal->PosZ}) : std::nullopt,
          .words = goal->tutorial};
}

}  // namespace game
