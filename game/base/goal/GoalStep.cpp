#include "game/base/goal/GoalStep.h"

#include <map>
#include <numeric>

#include "game/base/goal/GoalChances.h"
#include "game/base/heroes/Departure.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/work/BuildCI.h"
#include "game/base/work/BuildingCheck.h"
#include "game/base/work/HeroFacts.h"
#include "game/base/work/PlanNeeds.h"
#include "game/base/yard/BuildingKind.h"
#include "game/base/yard/Yard.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/buildings/Strengthening.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/depot/Stock.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/rules/Refusal.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/kit/ItemLook.h"

namespace game {
namespace {

constexpr TxT kStillNeeds_f2{23023};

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

// The buildings where the goal can be reached, those of its own type first. If there are none now, all buildings of its
// type, so that the player is led there all the same.
BuildingsInfo::List PlacesFor(const Wanted& wanted) {
  BuildingsInfo::List open;
  if (wanted.way == GoalWay::Strengthen || wanted.way == GoalWay::Hire) open = model::Buildings().allBuildings.Values();
  std::erase_if(open, [&](const auto& building) {
    return wanted.way == GoalWay::Hire ? BuildingCheck::Instance().WhatBarsHiring(*building) != 0
                                       : !CanBeStrengthenedToday(*building);
  });
  std::stable_partition(open.begin(), open.end(),
                        [&](const auto& building) { return building->buildingID == wanted.kind; });
  return open.empty() ? model::Buildings().GetBuildingsWithType(BuildType(wanted.kind)) : open;
}

bool LacksHero(GoalWay way, const BuildingNet& building) {
  const std::vector<int> free = model::Heroes().GetFreeHeros();
  const rules::CareSession* session = rules::SessionAt(building.Kind());
  switch (way) {
    case GoalWay::Hire:
      return BuildingCheck::Instance().WhatBarsHiring(building) == BuildingCheck::kHandsFull;
    case GoalWay::Work: {
      const auto hasATurn = [session](int hero) {
        return !session || heroes::Record(hero).GetActivityCout(session->activity) > 0;
      };
      return std::ranges::none_of(free, hasATurn) && std::ranges::any_of(heroes::Recruited(), hasATurn);
    }
    case GoalWay::Raise:
    case GoalWay::Repair:
    case GoalWay::Crush:
    case GoalWay::HandOut:
      return free.empty();
    case GoalWay::Visit:
      return building.Kind() == BuildType::Car && free.empty();
    case GoalWay::Build:
    case GoalWay::Strengthen:
    case GoalWay::RaiseEmblems:
    case GoalWay::GoOut:
    case GoalWay::FeedDog:
    case GoalWay::Wait:
      return false;
  }
  return false;
}

GoalStep ToTheDog(const Wanted& wanted) {
  constexpr TxT kDogIsOut{23017};
  if (!model::Missions().dogAtHome) return {.words = TxTExtensions::txt(kDogIsOut)};
  const NpcMgr* figures = NpcMgr::Instance();
  const bool isSeen = figures && figures->dogAI;
  return {.spot = isSeen ? std::optional(figures->dogAI->Owner().Position()) : std::nullopt, .words = wanted.words};
}

// AfterWhatItLacks puts before the words what is still lacking for or at the building.
std::string AfterWhatItLacks(const BuildingFix* building, const std::string& lacks, const std::string& words) {
  if (!building || lacks.empty()) return words;
  return TxTExtensions::txt_f(kStillNeeds_f2, building->BuildingName, lacks) + "*n" + words;
}

GoalStep ToBuild(const Wanted& wanted) {
  constexpr TxT kBuildItFirst_f1{23018};
  const auto* type = StaticData::Current().StaticFix<BuildingFix>(wanted.kind);
  const bool isItsWorkplace = type && wanted.way != GoalWay::Build;
  const std::string words = isItsWorkplace ? TxTExtensions::txt_f(kBuildItFirst_f1, type->BuildingName) : wanted.words;
  return {.button = MainBtnType::BaseBuild,
          .toBuild = wanted.kind,
          .words = type ? AfterWhatItLacks(type, items::ListOf(Stock::Missing(type->BuildMaterials())), words) : words};
}

GoalStep ToABuilding(const Wanted& wanted) {
  constexpr TxT kBeingBuilt{23019}, kNobodyIsFree{23021};
  const auto buildings = PlacesFor(wanted);
  const int needed = wanted.way == GoalWay::Build ? wanted.count : 1;
  if (int(buildings.size()) < needed) return ToBuild(wanted);
  const auto idle = FirstIdle(buildings);
  GoalStep step{.building = idle ? idle : buildings.front(), .words = wanted.words};
  const Yard* motel = Yard::Current();
  if (BuildCell* cell = motel && idle ? BuildCell::Of(*idle) : nullptr) step.spot = motel->PlaceToUse(*cell);
  if (std::ranges::none_of(buildings, &BuildingNet::IsFinished))
    step.words = TxTExtensions::txt(kBeingBuilt);
  else if (LacksHero(wanted.way, *step.building))
    step.words = TxTExtensions::txt(kNobodyIsFree);
  else if (idle)  // a job that runs has been paid for
    step.words = AfterWhatItLacks(StaticData::Current().StaticFix<BuildingFix>(step.building->buildingID),
                                  WhatIsLackingAt(*step.building, wanted), wanted.words);
  return step;
}

// ToRaise leads to the signal tower if the building is already as high as the tower.
GoalStep ToRaise(const Wanted& wanted) {
  constexpr TxT kNothingMissing_f1{23024}, kTowerFirst{23025}, kWhatAddsPoints{23022};
  GoalStep step = ToABuilding(wanted);
  BuildingCheck& check = BuildingCheck::Instance();
  if (!step.building || check.IsIdleCheck(*step.building) != 0) return step;
  const BuildingNet& building = *step.building;
  if (check.IsLevelCheck(building) == int(rules::Refusal::TowerTooLow))
    return ToRaise({.way = wanted.way, .kind = int(BuildType::SignalTower), .words = TxTExtensions::txt(kTowerFirst)});
  const auto* next =
      StaticData::Current().StaticFix<BuildingLvFix>(ColumnOf(building.Level(), &BuildingLvFix::NextBuildingLvID));
  if (!next) return step;
  const int points = check.PointsMissing(building);
  const std::string lacks = ListOfLacks(points, Stock::Missing(check.PriceOf(BuildFunc::LevelUp, building)));
  const std::string hint = points > 0 ? TxTExtensions::txt(kWhatAddsPoints) : wanted.words;
  if (!lacks.empty())
    step.words = TxTExtensions::txt_f(kStillNeeds_f2, next->BuildingLvName, lacks) + "*n" + hint;
  else if (!LacksHero(wanted.way, building))
    step.words = TxTExtensions::txt_f(kNothingMissing_f1, next->BuildingLvName);
  return step;
}

// ToRepair leads nowhere while the building is whole.
GoalStep ToRepair(const Wanted& wanted) {
  constexpr TxT kIsWhole{23026};
  GoalStep step = ToABuilding(wanted);
  if (!step.building || !step.building->IsFinished() || BuildingCheck::Instance().IsNeedRepair(*step.building))
    return step;
  return {.building = step.building, .words = TxTExtensions::txt(kIsWhole)};
}

// ToGoOut leads nowhere while no hero may set out, and while one is setting out.
GoalStep ToGoOut(const Wanted& wanted) {
  if (IsSettingOut()) return {.words = wanted.words};
  if (const TxT reason = Departure::WhyNobodyGoes(); reason != TxT::null_null)
    return {.words = TxTExtensions::txt(reason)};
  return {.button = MainBtnType::OuterTask, .words = wanted.words};
}

// A player who has thrown all rubbish away is sent out for more.
Wanted WantedBy(const AchievementFixData& goal) {
  constexpr TxT kNothingToCrush{23020};
  if (goal.way == GoalWay::Crush && LacksRubbish(goal))
    return {.way = GoalWay::GoOut, .words = TxTExtensions::txt(kNothingToCrush)};
  return {.way = goal.way,
          .kind = goal.place,
          .product = goal.way == GoalWay::HandOut ? goal.countsID
                     : goal.way == GoalWay::Visit ? goal.countsType
                                                  : 0,
          .spot = goal.hasPos ? std::optional(Vec3{goal.PosX, 0, goal.PosZ}) : std::nullopt,
          .count = goal.achieveCount,
          .words = goal.tutorial};
}

const AchievementFixData* RowOf(int goal) {
  return StaticData::Current().StaticFix<AchievementFixData>(goal);
}

// InHand is what the player is led to instead of the current goal: a wish or another goal. Once the player has
// arrived, no way leads on from there until the player leaves the building.
struct InHand {
  std::optional<Wanted> wish{};
  int goal = 0;  // its id
  std::function<bool()> holds{};
  Ref<BuildCell> arrivedAt{};
};

const InHand& WhatIsInHand() {
  auto& inHand = PerWorld<InHand>();
  if (const auto holds = inHand.holds; holds && !holds()) {
    const GoalStep last = inHand.wish ? NextStepOf(*inHand.wish) : NextStepOf(RowOf(inHand.goal));
    inHand = {.arrivedAt = last.building && IsAvatarThere(last) ? BuildCell::Of(*last.building) : nullptr};
  }
  const Yard* motel = Yard::Current();
  if (!motel || motel->OfferedBuilding() != inHand.arrivedAt.Get()) inHand.arrivedAt = nullptr;
  return inHand;
}

// NamedLast is what GoalBeside has chosen last. It stays until it cannot be begun any more, so that the main screen
// does not waver between two goals.
struct NamedLast {
  int goal = 0;  // its id
};

// RewardFor returns the reached goal whose reward brings what this goal lacks, besides what is kept for another one.
std::shared_ptr<const AchievementFixData> RewardFor(const AchievementFixData& goal,
                                                    const std::vector<ItemInfo>& kept = {}) {
  const AchievementInfo& records = model::Achievements();
  for (const auto& [id, reached] : StaticData::Current().AllStaticFix<AchievementFixData>())
    if (records.IsRewardReady(id) && CanGetOnWith(WantedBy(goal), {RewardOf(*reached), kept})) return reached;
  return nullptr;
}

// IsOpen is false for what would lead the player to a locked button. The build list is always open, because it also
// plans what the player cannot pay for yet.
bool IsOpen(const AchievementFixData& goal) {
  const GoalStep step = NextStepOf(&goal);
  if (step.building && LacksHero(goal.way, *step.building)) return false;
  return step.toBuild != 0 || CanGetOnWith(WantedBy(goal));
}

// StepsLeftTo counts a building that must be built first as a step.
int StepsLeftTo(const AchievementFixData& goal) {
  const bool lacksItsPlace = goal.way != GoalWay::Build && goal.place != 0 &&
                             model::Buildings().GetBuildingsWithType(BuildType(goal.place)).empty();
  return goal.achieveCount - model::Achievements().allAchievement.Get(goal.achieveID).progress + lacksItsPlace;
}

// CanBegin is false while the goal's next step is being taken, or waits for a hero or for a place to be free.
bool CanBegin(const AchievementFixData& goal) {
  const GoalStep step = NextStepOf(&goal);
  if (goal.way == GoalWay::GoOut) return step.button && !model::Heroes().GetFreeHeros().empty();
  if (!step.building) return true;
  const BuildingNet& place = *step.building;
  if (LacksHero(goal.way, place)) return false;
  BuildingCheck& check = BuildingCheck::Instance();
  if (goal.way == GoalWay::Raise || goal.way == GoalWay::Repair) return check.IsIdleCheck(place) == 0;
  const bool isKept = goal.way == GoalWay::Work && rules::SessionAt(place.Kind()) && !place.progressDict.Empty();
  return !isKept && check.IsResumeCheck(place) == 0;  // who has paused a session keeps the place
}

// IsForTheMeantime leaves out what cannot be begun at will, what is reached by the same deeds as the current goal, and
// the tower, because the monsters grow with it.
bool IsForTheMeantime(const AchievementFixData& goal, const AchievementFixData& current) {
  if (goal.order <= current.order || model::Achievements().allAchievement.Get(goal.achieveID).achieved == 1)
    return false;
  if (goal.way == current.way && goal.place == current.place) return false;
  switch (goal.way) {
    case GoalWay::Wait:
      return false;
    case GoalWay::Raise: {
      const auto raised = NextStepOf(&goal).building;
      return !raised || raised->Kind() != BuildType::SignalTower;
    }
    case GoalWay::GoOut:
      return HasEverSentHeroOut();
    default:
      return true;
  }
}

}  // namespace

const AchievementFixData* CurrentGoal() {
  const AchievementInfo& goals = model::Achievements();
  const AchievementFixData* goal = RowOf(goals.currAchieveID);
  return goal && !goals.allAchievement.Get(goal->achieveID).achieved ? goal : nullptr;
}

bool HasEverSentHeroOut() {
  const auto& reached = model::Achievements().allAchievement;
  return std::ranges::any_of(StaticData::Current().AllStaticFix<AchievementFixData>().Values(), [&](const auto& goal) {
    return goal->way == GoalWay::GoOut && reached.Get(goal->achieveID).progress > 0;
  });
}

bool IsSettingOut() {
  return model::Heroes().HasRoleOutingTask();
}

void ShowWish(const Wanted& wish, std::function<bool()> holds) {
  PerWorld<InHand>() = {.wish = wish, .holds = std::move(holds)};
  MsgCenter::SendMsgEasy(GoalWayNews::Asked);
}

void ShowCurrentGoal() {
  LeadTo(model::Achievements().currAchieveID);
}

void LeadTo(int goal) {
  const auto progress = [goal] { return model::Achievements().allAchievement.Get(goal).progress; };
  const auto holds = [=, before = progress()] {
    return progress() == before && !IsAvatarThere(NextStepOf(RowOf(goal)));
  };
  PerWorld<InHand>() = {.goal = goal, .holds = holds};
  MsgCenter::SendMsgEasy(GoalWayNews::Asked);
}

// A wish to build something is for one more than there are.
Wanted WishFor(GoalWay way, int kind) {
  const int existing = int(model::Buildings().GetBuildingsWithType(BuildType(kind)).size());
  return {.way = way, .kind = kind, .count = existing + 1};
}

bool IsAvatarThere(const GoalStep& step) {
  constexpr float kNear = 2.5f;
  const Yard* motel = Yard::Current();
  if (!step.spot || !motel || !motel->oldMan) return false;
  const BuildCell* building = step.building ? BuildCell::Of(*step.building) : nullptr;
  if (building) return motel->OfferedBuilding() == building;  // on whichever side
  return Distance(step.spot->Flat(), motel->oldMan->Position().Flat()) < kNear;
}

const AchievementFixData* GoalInHand() {
  const InHand& inHand = WhatIsInHand();
  if (inHand.wish || inHand.goal || inHand.arrivedAt) return RowOf(inHand.goal);
  const AchievementFixData* goal = CurrentGoal();
  if (!goal || IsOpen(*goal)) return goal;
  const auto beside = GoalBeside(*goal);
  return beside && !model::Achievements().IsRewardReady(beside->achieveID) ? beside.get() : nullptr;
}

std::shared_ptr<const AchievementFixData> GoalBeside(const AchievementFixData& goal) {
  const auto& records = model::Achievements().allAchievement;
  if (CanGetOnWith(WantedBy(goal))) {
    // A goal to raise a building counts levels, so it begins at 1 or more.
    if (records.Get(goal.achieveID).progress == 0 || (goal.way == GoalWay::Raise && CanBegin(goal))) return nullptr;
  } else if (const auto reward = RewardFor(goal)) {
    return reward;
  }
  int& last = PerWorld<NamedLast>().goal;
  std::map<std::tuple<bool, bool, int, int>, std::shared_ptr<const AchievementFixData>> others;  // the soonest first
  for (const auto& [id, other] : StaticData::Current().AllStaticFix<AchievementFixData>()) {
    if (!IsForTheMeantime(*other, goal)) continue;
    const int left = StepsLeftTo(*other);
    const bool takesLong = other->way == GoalWay::Raise && left > 1;
    others.emplace(std::tuple(id != last, takesLong, left, other->order), other);
  }
  const std::vector<ItemInfo> kept = PriceOfNextStep(WantedBy(goal));
  for (const auto& [rank, other] : others) {
    if (!CanBegin(*other)) continue;
    const auto named = CanGetOnWith(WantedBy(*other), {.kept = kept}) ? other : RewardFor(*other, kept);
    if (!named) continue;
    last = other->achieveID;
    return named;
  }
  return nullptr;
}

GoalStep NextStep() {
  const std::optional<Wanted> wish = WhatIsInHand().wish;
  return wish ? NextStepOf(*wish) : NextStepOf(GoalInHand());
}

int NextToBuild() {
  if (const int inHand = NextStep().toBuild) return inHand;
  const AchievementFixData* goal = CurrentGoal();
  if (const int current = NextStepOf(goal).toBuild) return current;
  return goal ? NextStepOf(GoalBeside(*goal).get()).toBuild : 0;
}

GoalStep NextStepOf(const Wanted& wanted) {
  switch (wanted.way) {
    case GoalWay::FeedDog:
      return ToTheDog(wanted);
    case GoalWay::GoOut:
      return ToGoOut(wanted);
    case GoalWay::RaiseEmblems:
      return {.button = MainBtnType::AvoidPerson, .words = wanted.words};
    case GoalWay::Raise:
      return ToRaise(wanted);
    case GoalWay::Repair:
      return ToRepair(wanted);
    case GoalWay::HandOut:
      if (DepotDataHelper::GetItemCount(ItemType::DIYPill, wanted.product) > 0)
        return {.button = MainBtnType::BigWareHouse, .words = wanted.words};
      return ToABuilding(wanted);
    case GoalWay::Visit:
    case GoalWay::Work:
    case GoalWay::Build:
    case GoalWay::Strengthen:
    case GoalWay::Hire:
    case GoalWay::Crush:
    case GoalWay::Wait:
      return wanted.kind != 0 ? ToABuilding(wanted) : GoalStep{.spot = wanted.spot, .words = wanted.words};
  }
  return {};
}

GoalStep NextStepOf(const AchievementFixData* goal) {
  return goal ? NextStepOf(WantedBy(*goal)) : GoalStep{};
}

}  // namespace game
