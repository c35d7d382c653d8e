// The kinds of conditions for advice, judged in a motel that has been played for a while; and whether the player can do
// what the table suggests.
#include <gmock/gmock.h>

#include "game/advice/panel/Advices_Model.h"
#include "game/base/work/BuildingCheck.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Items.h"
#include "game/data/tables/rows/Recipes.h"
#include "tests/support/MotelTest.h"

namespace game {
namespace {

// Rewrites one row of the advice table per case and asks the model about it, so every case shares
// the motel's state but has its own conditions.
class AdviceConditions : public MotelTest {
 protected:
  static constexpr int kRow = 1001, kHero = 1002;

  // Holds judges the table's row with this text in its cell.
  static bool Holds(const char* cell, int hero = 0, int needWorker = 0) {
    // The row belongs to the shared table, so an edit lasts until the next call overwrites it.
    // Both columns are set each time, and a needWorker from an earlier case cannot leak into a
    // later one.
    AdviceFix& row = **StaticData::Current().GetAdiveFix().Find(kRow);
    row.configValue = cell;
    row.needWorker = needWorker;
    // The model judges the parsed adviceList and not the text, so the table must be parsed again
    // after the cell has changed.
    StaticData::Current().InitAdvice();
    auto& model = Face::facade().ModifyModel<Advices_Model>();
    // Hero 0 means that no hero is asked for, which selects the overload without one.
    return hero ? model.AcvanceCheck(kRow, hero) : model.AcvanceCheck(kRow);
  }
};

TEST_F(AdviceConditions, AreJudgedByTheModel) {
  // The values lie at the limits that the cases probe: 300 seconds against 300 and 301, 60 food
  // against 60, four of item 1001 against 3 and 4, and an attack of 9.9 against 9 and 10.
  PlayerInfo& player = model::Player();
  player.leftTime = 300;
  player.gas = 2.5f;
  player.currAssestsData.Set(IdentityValueType::Food, 60);
  model::Depot().UpdateItemDic({15, 1001, 4});
  Building(BuildType::Cook)->curHp = int(float(Building(BuildType::Cook)->MaxHP()) * 0.509f);
  HeroAttribute& hero = *model::Heroes().Find(kHero);
  hero.heroAttributePoint.Set(HeroPROP::ATTACK, 9.9f);
  // A cell joins its conditions with commas and all must hold: DayCheck-2-301 holds alone, but not
  // together with DayCheck-0-1. The two results differ where a condition speaks of a hero, as
  // RoleTrainCheck does, since it fails when no hero is given. Some cells begin with a number
  // where others have a name, so both spellings are judged.
  const struct {
    const char* cell;
    bool holds;
    bool holdsForHero;
  } cases[] = {
      {"", true, true},
      {"PASS", false, false},
      {"39-1-2", true, true},
      {"BuildStateCheck_HP-1020-1", true, true},
      {"DayCheck-2-301", true, true},
      {"DayCheck-1-300", false, false},
      {"DayCheck-0-1,DayCheck-2-301", false, false},
      {"ResourceCheck-1-3-60,ResourceCheck-1-4-60", true, true},
      {"ResourceCheck-1-5-60", false, false},
      {"ResourceCheck-8-1-2", true, true},
      {"ItemCheck_Id-15-1001-3-4", true, true},
      {"4-15-1001-1-4", false, false},
      {"ItemCheck_Id-15-9999-2-5", false, false},  // the item does not exist, so there are not "few" of it
      {"ItemCheck_TypeAll-99-2-5", false, false},
      {"BuildNumCheck-1020-3-1,BuildNumCheck-1020-2-2", true, true},
      {"BuildValueCheck_Hp-1020-1-50", false, false},  // 50.9 percent count as 50
      {"BuildValueCheck_Hp-1020-3-50", true, true},
      {"BuildStateCheck_Work-1020-2", true, true},
      {"SignalTowerBuildingLvCheck-3-1", true, true},
      {"DogStateCheck-1", true, true},
      {"QueueCheck-2,ReadingCheck-2,AssistCdCheck-2,AssistDoCheck-2", true, true},
      {"QueueCheck-3", false, false},
      {"RoleValueCheck_-4-3-9", false, true},
      {"RoleValueCheck_-4-3-10", false, false},
      {"RoleTrainCheck", false, true},
      {"HavestCheck", false, false},
  };
  // Each cell is judged twice, without a hero and for hero 1002, and the cell is printed on
  // failure because all cases share these two lines.
  for (const auto& [cell, holds, holdsForHero] : cases) {
    EXPECT_EQ(Holds(cell), holds) << cell;
    EXPECT_EQ(Holds(cell, kHero), holdsForHero) << cell << " for a hero";
  }
}

TEST_F(AdviceConditions, NeedIdleHeroesUnlessOneIsAway) {
  // The same condition holds throughout, so only needWorker decides: three heroes can be found and
  // four cannot.
  EXPECT_TRUE(Holds("DogStateCheck-1", 0, 3));
  EXPECT_FALSE(Holds("DogStateCheck-1", 0, 4));
  // With role_pvpe set, the demand for four no longer blocks the advice, although no hero has
  // become idle.
  model::Relay().role_pvpe = true;
  EXPECT_TRUE(Holds("DogStateCheck-1", 0, 4));
}

TEST_F(AdviceConditions, ThatCannotBeJudgedDoNotHold) {
  // Without a tower even a comparison with level 0 must fail, so a missing building does not pass
  // for one of level 0. It is an ordinary state and must not be logged as an error.
  model::Buildings().allBuildings.Remove(Building(BuildType::SignalTower)->buildingGUID);
  EXPECT_FALSE(Holds("SignalTowerBuildingLvCheck-3-0"));
  EXPECT_TRUE(TakeErrors().empty());
  // The condition is judged three times but may be reported only once, or it would flood the log.
  // The single message names hero 1002 and row 1001.
  for (int frame = 0; frame < 3; ++frame) EXPECT_FALSE(Holds("RecipeCheck_BioLv", kHero));
  EXPECT_THAT(TakeErrors(), testing::ElementsAre("人物:1002,出错建议ID:1001"));
}

TEST_F(AdviceConditions, TellOfATowerThatNoLongerWorks) {
  constexpr int kMendTheTower = 1008;
  auto& advice = Face::facade().ModifyModel<Advices_Model>();
  BuildingNet& tower = *Building(BuildType::SignalTower);
  model::Depot().UpdateItemDic({50, 1002, 1});
  model::Player().leftTime = 600;  // the day's list says so
  // Even with no hit points left the tower is not mentioned at 600 seconds; the advice may come
  // only later in the day.
  tower.curHp = 0;
  EXPECT_FALSE(advice.AcvanceCheck(kMendTheTower));
  model::Player().leftTime = 200;
  // Each level has its own LeastWorkHP, so the tower is switched through all its levels by
  // replacing buildingLvID.
  for (const auto& [id, level] : StaticData::Current().AllStaticFix<BuildingLvFix>()) {
    if (level->BuildingId != int(BuildType::SignalTower)) continue;
    tower.buildingLvID = id;
    // Probes both sides of the limit: for a LeastWorkHP of 100 these would be 99 and 100. The
    // expectation comes from IsSound, so the advice and the building must share one rule.
    for (const int left : {level->LeastWorkHP - 1, level->LeastWorkHP}) {
      tower.curHp = left;
      EXPECT_EQ(advice.AcvanceCheck(kMendTheTower), !tower.IsSound()) << left << " at level " << level->BuildingLv;
    }
  }
}

// No condition mentions the day's allowance, but the advice must respect it.
TEST_F(AdviceConditions, DoNotOutlastTheDaysAllowance) {
  constexpr int kTrain = 5001, kFeedTheDog = 4001;
  auto& advice = Face::facade().ModifyModel<Advices_Model>();
  // Both rows get a condition that holds in this motel, so a later refusal can only come from the
  // allowance.
  for (const int id : {kTrain, kFeedTheDog})
    (*StaticData::Current().GetAdiveFix().Find(id))->configValue = "DogStateCheck-1";
  StaticData::Current().InitAdvice();
  EXPECT_TRUE(advice.AcvanceCheck(kTrain, kHero) && advice.AcvanceCheck(kFeedTheDog));
  HeroAttribute& hero = *model::Heroes().Find(kHero);
  // Passing the hero's own current count uses up the whole allowance, whatever number the tables
  // grant.
  hero.UpdateActivityCout(ActivityType::Train, hero.GetActivityCout(ActivityType::Train));
  model::Missions().isFed = true;
  // The disjunction demands that both rows are refused, just as the conjunction above demanded
  // that both hold.
  EXPECT_FALSE(advice.AcvanceCheck(kTrain, kHero) || advice.AcvanceCheck(kFeedTheDog));
  // The allowance is counted per hero, so the next one, 1003, may still be advised to train.
  EXPECT_TRUE(advice.AcvanceCheck(kTrain, kHero + 1));
}

TEST_F(AdviceConditions, OfTheTableAllowWhatItSuggests) {
  StaticData& tables = StaticData::Current();
  // This is an implication: a cell without the first text passes, and one with it must also
  // contain the second. A cell with RecipeCheck_Food but no BuildStateCheck_Work-1020-2 fails.
  const auto hasBoth = [](const std::string& cell, const std::string& first, const std::string& second) {
    return cell.find(first) == cell.npos || cell.find(second) != cell.npos;
  };
  // Where a row's cell contains the left text, it must also contain the right one.
  const std::pair<const char*, const char*> workplaces[] = {{"RecipeCheck_Food", "BuildStateCheck_Work-1020-2"},
                                                            {"RecipeCheck_Pill", "BuildStateCheck_Work-1022-2"},
                                                            {"RecipeCheck_Weapon", "BuildStateCheck_Work-1027-2"},
                                                            {"RecipeCheck_Component", "BuildStateCheck_Work-1015-2"},
                                                            {"RoleReadCheck", "BuildStateCheck_Work-1026-2"},
                                                            // While a building rises, nobody advises to raise it.
                                                            {"TargetBuildUpdate-1020", "BuildStateCheck_Work-1020-2"},
                                                            {"TargetBuildUpdate-1024", "BuildStateCheck_Work-1024-2"}};
  // The recipes' conditions leave out the water. So a row must ask for the water of the most expensive recipe that it
  // could mean.
  const auto dearest = [&tables](const auto& recipes) {
    // Only the largest WorkPoint counts, which relies on WaterFor not falling as the work grows.
    int work = 0;
    for (const auto& [id, recipe] : recipes) work = std::max(work, recipe->WorkPoint);
    return rules::WaterFor(work, tables.AllStaticFix<ConfigFix>());
  };
  const std::pair<const char*, int> water[] = {
      {"RecipeCheck_Food", dearest(tables.AllStaticFix<Item_20CoFoFix>())},
      {"RecipeCheck_Pill", dearest(tables.AllStaticFix<Item_22DIYPiFix>())},
      {"RecipeCheck_Weapon", dearest(tables.AllStaticFix<WeaponFactoryFixedData>())},
      {"RecipeCheck_Component", dearest(tables.AllStaticFix<Item_17CoFix>())}};
  for (const auto& [id, row] : tables.GetAdiveFix()) {
    // Stays 0 if the row has no condition on water, so a row that mentions a recipe but forgets
    // the water fails below. If there are several, the last one counts.
    int asked = 0;
    for (const auto& data : row->adviceList) {
      // The cast yields null for every other kind of condition, and those are skipped.
      const auto* resource = dynamic_cast<const ResourceCheckAdviceData*>(data.get());
      if (resource && resource->resourceType == IdentityValueType::Water) asked = resource->judgeValue;
    }
    for (const auto& [work, needed] : water)
      if (row->configValue.find(work) != row->configValue.npos) {
        EXPECT_GE(asked, needed) << id;
      }
    for (const auto& [work, place] : workplaces) EXPECT_TRUE(hasBoth(row->configValue, work, place)) << id;
    for (const auto& data : row->adviceList) {
      if (data->type == AdviceType::RecipeCheck_Build) {
        // The type compared just above is what vouches for this unchecked cast, so type and class
        // must stay paired.
        const int type = static_cast<const RecipeCheck_BuildAdviceData&>(*data).buildType;
        // With a limit of 1 for building 1020, the cell must contain BuildNumCheck-1020-2-1;
        // otherwise the row could still hold once the limit is reached.
        const int limit = tables.StaticFix<BuildingFix>(type)->NumLimit;
        EXPECT_TRUE(hasBoth(row->configValue, "RecipeCheck_Build", fmt::format("BuildNumCheck-{}-2-{}", type, limit)))
            << id << " may suggest one too many";
      }
      // A building's fourth material is not judged, so the row must exclude levels that need one: all above the second.
      if (data->type == AdviceType::RecipeCheck_BuildUpdate) {
        EXPECT_TRUE(hasBoth(row->configValue, "RecipeCheck_BuildUpdate", "SignalTowerBuildingLvCheck-4-3")) << id;
      }
    }
  }
  // The other half of the check on the fourth material: the rows keep out the higher levels, and
  // this shows that levels up to the second do not need it.
  for (const auto& [id, level] : tables.AllStaticFix<BuildingLvFix>()) {
    EXPECT_TRUE(level->BuildingLv > 2 || level->LvUPMat4 == 0) << id;
  }

  // The building windows have checks of their own, which must agree.
  constexpr int kImproveSomething = 1019;
  // Row 1019 must hold in this motel first, or the count below would prove nothing about it.
  ASSERT_TRUE(Face::facade().ModifyModel<Advices_Model>().AcvanceCheck(kImproveSomething));
  int improvable = 0;
  // IsCanLevelUpCheck answers 0 for a building that can be raised, so the sum counts those. One is
  // enough to bear out the advice.
  for (const auto& [guid, building] : model::Buildings().allBuildings)
    improvable += BuildingCheck::Instance().IsCanLevelUpCheck(*building) == 0;
  EXPECT_GT(improvable, 0);
}

}  // namespace
}  // namespace game
