#include "game/base/goal/GoalStep.h"

#include <gmock/gmock.h>

#include "game/base/work/BuildHelper.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/UIWindows.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using testing::AllOf;
using testing::AnyOf;
using testing::HasSubstr;
using testing::Not;

class GoalStepTest : public MotelTest {
 protected:
  static GoalStep StepOf(int goal) { return NextStepOf(StaticData::Current().StaticFix<AchievementFixData>(goal)); }
  static std::string WordsOf(int goal) { return StepOf(goal).words; }

  // The type of the building that the goal leads to; 0 if it leads to none.
  static int LedTo(int goal) {
    const GoalStep step = StepOf(goal);
    return step.building && step.spot ? step.building->buildingID : 0;
  }

  static void RemoveAllOf(int type) {
    for (const auto& building : model::Buildings().GetBuildingsWithType(BuildType(type)))
      model::Buildings().allBuildings.Remove(building->buildingGUID);
  }
  static void Begin(int type) {
    const auto site = std::make_shared<BuildingNet>();
    site->buildingGUID = "site", site->buildingID = type, site->status = int(BuildState::Building);
    model::Buildings().allBuildings.Set(site->buildingGUID, site);
  }
  static void SetLevel(BuildingNet& building, int level) {
    for (const auto& [id, row] : StaticData::Current().AllStaticFix<BuildingLvFix>())
      if (row->BuildingId == building.buildingID && row->BuildingLv == level) building.buildingLvID = id;
  }
  static void SetLevel(BuildType type, int level) { SetLevel(*Building(type), level); }
  static void SetLevelOfAllBut(BuildType type, int level) {
    for (const auto& building : model::Buildings().allBuildings.Values())
      if (building->Kind() != type) SetLevel(*building, level);
  }
  static void Own(ItemType type, int id, int count) { model::Depot().UpdateItemDic({int(type), id, count}); }
  static void SetFree(const std::vector<int>& freeHeroes) {
    for (const auto& [id, hero] : model::Heroes().allHeroNet) {
      const bool isFree = std::ranges::count(freeHeroes, id) > 0;
      hero->currNpcState = isFree ? NpcAiState::Think : NpcAiState::Train;
    }
  }
};

TEST_F(GoalStepTest, EachGoalLeadsToItsBuildingOrToTheBuildListOrWaitsForTheSite) {
  for (const auto& [id, goal] : StaticData::Current().AllStaticFix<AchievementFixData>()) {
    if (goal->place == 0) continue;
    const auto before = model::Buildings().allBuildings;
    RemoveAllOf(goal->place);
    if (goal->way != GoalWay::Strengthen && goal->way != GoalWay::Hire) {  // other buildings serve these as well
      const GoalStep missing = StepOf(id);
      EXPECT_EQ(missing.button, MainBtnType::BaseBuild) << goal->desc;
      EXPECT_EQ(missing.toBuild, goal->place) << goal->desc;

      Begin(goal->place);
      const GoalStep site = StepOf(id);
      EXPECT_FALSE(site.button || site.toBuild) << goal->desc << ": the player would pay for a second one";
      EXPECT_THAT(site.words, HasSubstr("being built")) << goal->desc;
    }
    model::Buildings().allBuildings = before;
    if (model::Buildings().GetBuildingsWithType(BuildType(goal->place)).empty()) continue;
    EXPECT_THAT(WordsOf(id), Not(AnyOf(HasSubstr("has none"), HasSubstr("being built")))) << goal->desc;
  }
}

TEST_F(GoalStepTest, AGoalOfALevelSaysWhatTheNextLevelLacks) {
  constexpr int kTowerAtLevel3 = 1024, kIron = 1002, kBricks = 1002, kCable = 1004;
  SetLevel(BuildType::SignalTower, 2);
  Own(ItemType::RawMaterial, kBricks, 16);
  Own(ItemType::Material_Chip, kIron, 46);
  Own(ItemType::Components, kCable, 10);
  SetLevelOfAllBut(BuildType::SignalTower, 1);
  const int points = Building(BuildType::SignalTower)->Level()->NeedBuildPoint - BuildHelper::GetBuildPoint();
  ASSERT_GT(points, 0);
  EXPECT_THAT(WordsOf(kTowerAtLevel3), HasSubstr(fmt::format("Signal tower 3 still needs Build points\u00A0X{}, "
                                                             "Iron\u00A0X2.",
                                                             points)));
  MsgCenter::SendMsgEasy(UIMainPanel::OpenAchievementTips, kTowerAtLevel3);
  RunSeconds(1);
  KeepShot("goal-of-a-level");

  SetLevelOfAllBut(BuildType::SignalTower, 5);
  EXPECT_THAT(WordsOf(kTowerAtLevel3), HasSubstr("Signal tower 3 still needs Iron\u00A0X2."));
  const auto upgrade = std::make_shared<BuildingProcessNet>(BuildingProcessNet{.processID = 1, .status = 2});
  Building(BuildType::SignalTower)->progressDict.Set(1, upgrade);
  EXPECT_THAT(WordsOf(kTowerAtLevel3), Not(HasSubstr("still needs"))) << "it has been paid for";
  Building(BuildType::SignalTower)->progressDict.Clear();
  Own(ItemType::Material_Chip, kIron, 48);
  EXPECT_THAT(WordsOf(kTowerAtLevel3), HasSubstr("choose Upgrade"));
  SetFree({});
  EXPECT_THAT(WordsOf(kTowerAtLevel3), HasSubstr("Nobody is free"));
}

TEST_F(GoalStepTest, WhoHasHadTheDaysTurnIsNotCalledBusy) {
  constexpr int kTrainTwice = 1016;
  const std::vector<int> all = model::Heroes().GetFreeHeros();
  SetFree({});
  EXPECT_THAT(WordsOf(kTrainTwice), HasSubstr("Nobody is free"));
  SetFree(all);
  for (const auto& [id, hero] : model::Heroes().allHeroNet)
    hero->UpdateActivityCout(ActivityType::Train, hero->GetActivityCout(ActivityType::Train));
  EXPECT_THAT(WordsOf(kTrainTwice), HasSubstr("send somebody in"));
}

TEST_F(GoalStepTest, AGoalAtTheWeaponWorksSaysWhatIsMissing) {
  constexpr int kBuildWeaponWorks = 1022, kMakeAnArm = 1023, kIron = 1002, kNutsAndBolts = 1002;
  for (const ItemType type : {ItemType::Material_Chip, ItemType::Components})
    for (int id = 1001; id <= 1006; ++id) Own(type, id, 200);
  for (const auto& [goal, missing] : {std::pair{kBuildWeaponWorks, "Iron\u00A0X10"}, {kMakeAnArm, "bolts\u00A0X1"}}) {
    RemoveAllOf(int(BuildType::WeaponFactory));
    if (goal == kMakeAnArm) Conjure(BuildType::WeaponFactory, kOpenGround);
    for (const int owned : {0, 200}) {
      Own(ItemType::Material_Chip, kIron, owned);
      Own(ItemType::Components, kNutsAndBolts, owned);
      EXPECT_EQ(WordsOf(goal).find(missing) != std::string::npos, owned == 0) << WordsOf(goal);
    }
  }
}

TEST_F(GoalStepTest, WhatIsLackingIsCalledOneOfSeveralIfOthersWouldDo) {
  constexpr int kMakeParts = 1003, kSow = 1005, kFitACore = 1033, kPlenty = 1000;
  Conjure(BuildType::VegetationPool, kOpenGround);
  for (const ItemType type : {ItemType::Seed, ItemType::TowerCore})
    for (auto& [id, count] : model::Depot().depotItemDic[type]) count = 0;
  for (int id = 1001; id <= 1006; ++id) Own(ItemType::Material_Chip, id, kPlenty);
  model::Player().currAssestsData.Set(IdentityValueType::Water, 0);
  EXPECT_THAT(WordsOf(kSow), HasSubstr("still needs Seed potatoes\u00A0X1 or the like."));
  EXPECT_THAT(WordsOf(kFitACore), HasSubstr("still needs Humming core\u00A0X1 or the like."));
  EXPECT_THAT(WordsOf(kMakeParts), AllOf(HasSubstr("still needs Water"), Not(HasSubstr("or the like"))));
}

TEST_F(GoalStepTest, WhatIsAsHighAsTheTowerLeadsToTheTower) {
  constexpr int kDoorAtLevel4 = 1034;
  SetLevel(BuildType::SignalTower, 3);
  for (const auto& [level, leadsTo] : {std::pair{2, BuildType::DefenseDoor}, {3, BuildType::SignalTower}}) {
    SetLevel(BuildType::DefenseDoor, level);
    EXPECT_EQ(LedTo(kDoorAtLevel4), int(leadsTo)) << level;
  }
  EXPECT_THAT(WordsOf(kDoorAtLevel4), HasSubstr("Signal tower 4 still needs"));
}

TEST_F(GoalStepTest, AWholeDoorIsNotToBeRepaired) {
  constexpr int kMendTheDoor = 1009;
  BuildingNet& door = *Building(BuildType::DefenseDoor);
  for (const bool isWhole : {true, false}) {
    door.curHp = door.MaxHP() - !isWhole;
    EXPECT_EQ(LedTo(kMendTheDoor) == 0, isWhole);
    EXPECT_THAT(WordsOf(kMendTheDoor), HasSubstr(isWhole ? "nothing to repair" : "choose Repair"));
  }
}

TEST_F(GoalStepTest, WorkForHireIsShownWhereItsHeroIsFree) {
  constexpr int kHonestWork = 1012, kOfTheWorkshop = 1001, kOfTheCrusher = 1003, kOfTheLaboratory = 1002;
  const struct {
    std::vector<int> free;
    BuildType place;
  } cases[] = {{{kOfTheWorkshop, kOfTheCrusher}, BuildType::CraftsmanTable},
               {{kOfTheCrusher}, BuildType::CrushMachine},
               {{kOfTheLaboratory}, BuildType::CraftsmanTable}};  // there is no laboratory
  for (const auto& heroes : cases) {
    SetFree(heroes.free);
    EXPECT_EQ(LedTo(kHonestWork), int(heroes.place));
  }
  EXPECT_THAT(WordsOf(kHonestWork), HasSubstr("Nobody is free"));
  SetFree({kOfTheWorkshop, kOfTheCrusher});
  for (const BuildType place : {BuildType::CraftsmanTable, BuildType::CrushMachine}) Building(place)->inTaskWork = true;
  EXPECT_THAT(WordsOf(kHonestWork), Not(HasSubstr("Nobody is free")));
}

class GoalInHandTest : public GoalStepTest {
 protected:
  static constexpr int kTowerAtLevel3 = 1024, kStrengthen = 1025, kBuildLaboratory = 1026, kMakeMedicine = 1027;
  static constexpr int kPlayADisc = 1030;

  // Begin leaves this goal and the later ones to be reached, but for the disc, which could be played at any time.
  static void Begin(int goal) {
    const auto& goals = StaticData::Current().AllStaticFix<AchievementFixData>();
    for (const auto& [id, row] : goals) {
      const bool isReached = row->order < goals.Get(goal)->order || id == kPlayADisc;
      model::Achievements().UpdateAchievementInfo({id, isReached ? row->achieveCount : 0, isReached, isReached});
    }
    MsgCenter::SendMsgEasy(BuildAchievement::UpdateAchievementPanel);
  }
  static void BeginTheTowersThirdLevelWithoutHerbs() {
    SetLevel(BuildType::SignalTower, 2);
    Conjure(BuildType::BiochemicalTable, kOpenGround);
    for (auto& [id, count] : model::Depot().depotItemDic[ItemType::OringinalMatOfPill]) count = 0;
    Begin(kTowerAtLevel3);
    model::Achievements().UpdateAchievementInfo({kTowerAtLevel3, 2, 0, 0});
  }
  static int InHand() {
    const AchievementFixData* goal = GoalInHand();
    return goal ? goal->achieveID : 0;
  }
};

TEST_F(GoalInHandTest, TheWayLeadsToAnotherGoalWhileTheTowerCannotBeRaisedUnlessThePlayerAsks) {
  constexpr int kIron = 1002, kBricks = 1002, kCable = 1004;
  BeginTheTowersThirdLevelWithoutHerbs();
  EXPECT_EQ(InHand(), kStrengthen);
  ShowCurrentGoal();
  EXPECT_EQ(InHand(), kTowerAtLevel3);
  ShowWish({}, [] { return false; });
  EXPECT_EQ(InHand(), kStrengthen);

  SetLevelOfAllBut(BuildType::SignalTower, 5);
  Own(ItemType::RawMaterial, kBricks, 100);
  Own(ItemType::Material_Chip, kIron, 100);
  Own(ItemType::Components, kCable, 100);
  EXPECT_EQ(InHand(), kTowerAtLevel3);
  SetFree({});
  EXPECT_EQ(InHand(), kStrengthen) << "it takes no hero";
}

TEST_F(GoalInHandTest, NoWayLeadsOnFromWhereThePlayerWasLedUntilThePlayerLeaves) {
  BeginTheTowersThirdLevelWithoutHerbs();
  const Vec3 start = OldMan().Position();
  ShowCurrentGoal();
  OldMan().SetPosition(*NextStep().spot);
  OldMan().LookAt(CellOf(BuildType::SignalTower).Owner().Position().Flat());
  RunSeconds(2, 0.1);
  EXPECT_EQ(InHand(), 0);
  OldMan().SetPosition(start);
  RunSeconds(0.2, 0.05);
  EXPECT_EQ(InHand(), kStrengthen);
}

TEST_F(GoalInHandTest, MedicineIsNamedForTheMeantimeOnceThereAreHerbsAndAfterTheRewardThatBringsThem) {
  constexpr int kHerb = 1001;
  BeginTheTowersThirdLevelWithoutHerbs();
  const auto named = [] {
    return GoalBeside(*StaticData::Current().StaticFix<AchievementFixData>(kTowerAtLevel3))->achieveID;
  };
  EXPECT_EQ(named(), kStrengthen);
  model::Achievements().UpdateAchievementInfo({kStrengthen, 3, 1, 1});
  model::Achievements().UpdateAchievementInfo({kBuildLaboratory, 1, 1, 0});
  EXPECT_EQ(named(), kBuildLaboratory);
  RunSeconds(1.1, 0.1);
  KeepShot("reward-that-helps");
  ui::Player::Click("Meanwhile_n");
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::AchievementPanel));
  Own(ItemType::OringinalMatOfPill, kHerb, 4);
  EXPECT_EQ(named(), kMakeMedicine);
}

TEST_F(GoalInHandTest, NothingIsNamedForTheMeantimeThatTakesTheIronWhichTheDoorNeeds) {
  constexpr int kBetterDoor = 1017, kBuildWeaponWorks = 1022, kIron = 1002, kHinge = 1002;
  const auto& goals = StaticData::Current().AllStaticFix<AchievementFixData>();
  Begin(kBetterDoor);
  for (const auto& [id, goal] : goals)
    if (goal->order > goals.Get(kBetterDoor)->order && id != kBuildWeaponWorks && goal->way != GoalWay::Strengthen)
      model::Achievements().UpdateAchievementInfo({id, goal->achieveCount, 1, 1});
  SetLevel(BuildType::SignalTower, 2);
  SetLevel(BuildType::DefenseDoor, 1);
  RemoveAllOf(int(BuildType::WeaponFactory));
  for (const ItemType type : {ItemType::Material_Chip, ItemType::Components, ItemType::RawMaterial})
    for (int id = 1001; id <= 1006; ++id) Own(type, id, 200);
  Own(ItemType::Components, kHinge, 0);
  model::Achievements().UpdateAchievementInfo({kBetterDoor, 1, 0, 0});
  for (const auto& [iron, named] : {std::pair{200, kBuildWeaponWorks},
                                    {36, kStrengthen},
                                    {30, kStrengthen},
                                    {10, kStrengthen},
                                    {200, kStrengthen}}) {  // it stays until it cannot be begun any more
    Own(ItemType::Material_Chip, kIron, iron);
    const auto beside = GoalBeside(*goals.Get(kBetterDoor));
    ASSERT_TRUE(beside) << iron;
    EXPECT_EQ(beside->achieveID, named) << iron;
  }
  Own(ItemType::Components, kHinge, 200);
  EXPECT_FALSE(GoalBeside(*goals.Get(kBetterDoor))) << "the door can be raised now";
}

TEST_F(GoalInHandTest, WhatIsNamedForTheMeantimeCanBeBegunAndStaysUntilItCannot) {
  constexpr int kBuildWeaponWorks = 1022, kReadTwice = 1021, kTrainTwice = 1016, kHarvest = 1028;
  Begin(kBuildWeaponWorks);
  for (const auto& [id, goal] : StaticData::Current().AllStaticFix<AchievementFixData>())
    if (id != kBuildWeaponWorks) model::Achievements().UpdateAchievementInfo({id, goal->achieveCount, 1, 1});
  for (const auto& [goal, progress] : {std::pair{kReadTwice, 1}, {kTrainTwice, 0}, {kHarvest, 24}})
    model::Achievements().UpdateAchievementInfo({goal, progress, 0, 0});
  RemoveAllOf(int(BuildType::WeaponFactory));
  for (auto& [id, count] : model::Depot().depotItemDic[ItemType::Material_Chip]) count = 0;
  Conjure(BuildType::Desk, kOpenGround);

  using enum BuildType;
  const std::vector<int> all = model::Heroes().GetFreeHeros();
  const struct {
    std::vector<BuildType> atWork;
    std::vector<int> freeHeroes;
    const char* named;
  } cases[] = {{{}, all, "Let heroes read twice. 1/2"},
               {{Desk}, all, "Let heroes train twice. 0/2"},
               {{}, all, "Let heroes train twice. 0/2"},
               {{Training}, all, "Let heroes read twice. 1/2"},
               {{}, {}, "Harvest sixty potatoes, beans or ears of grain. 24/60"},
               {{VegetationPool}, {}, nullptr},
               {{VegetationPool}, all, "Let heroes read twice. 1/2"}};
  for (const auto& now : cases) {
    for (const BuildType type : {Desk, Training, VegetationPool}) {
      BuildingNet& building = *Building(type);
      building.progressDict.Clear();
      const auto job = std::make_shared<BuildingProcessNet>(
          BuildingProcessNet{.buildingGUID = building.buildingGUID, .buildLeftTime = 100, .processID = 1, .status = 2});
      if (std::ranges::count(now.atWork, type) > 0) building.progressDict.Set(1, job);
    }
    SetFree(now.freeHeroes);
    RunSeconds(1.1, 0.1);
    EXPECT_EQ(ui::Player::Sees("Meanwhile: "), now.named != nullptr);
    if (now.named) {
      EXPECT_TRUE(ui::Player::Sees(std::string("Meanwhile: ") + now.named)) << now.named;
    }
  }
}

TEST_F(GoalInHandTest, WorkIsNamedForTheMeantimeOnlyIfThereIsWaterOrFuelForIt) {
  constexpr int kTowerAtLevel2 = 1014, kMakeParts = 1040, kFillThePump = 1011, kPlenty = 1000;
  const auto& goals = StaticData::Current().AllStaticFix<AchievementFixData>();
  for (const ItemType type : {ItemType::Material_Chip, ItemType::Components})
    for (int id = 1001; id <= 1006; ++id) Own(type, id, kPlenty);
  for (const auto& [named, takes] :
       {std::pair{kMakeParts, IdentityValueType::Water}, {kFillThePump, IdentityValueType::Energy}}) {
    for (const auto& [id, goal] : goals)
      if (id != kTowerAtLevel2 && id != named)
        model::Achievements().UpdateAchievementInfo({id, goal->achieveCount, 1, 1});
    model::Achievements().UpdateAchievementInfo({kTowerAtLevel2, 1, 0, 0});
    model::Achievements().UpdateAchievementInfo({named, 0, 0, 0});
    for (const int held : {0, kPlenty}) {
      model::Player().currAssestsData.Set(takes, held);
      const auto beside = GoalBeside(*goals.Get(kTowerAtLevel2));
      EXPECT_EQ(beside ? beside->achieveID : 0, held > 0 ? named : 0);
    }
  }
}

TEST_F(GoalInHandTest, ASerumIsLeftInTheWarehouseWhileNobodyMayTakeIt) {
  constexpr int kGiveSerum = 1036, kSerum = 10001;
  Begin(kGiveSerum);
  Own(ItemType::DIYPill, kSerum, 1);
  for (const int towerLevel : {1, 2}) {
    SetLevel(BuildType::SignalTower, towerLevel);
    EXPECT_EQ(InHand(), towerLevel == 1 ? kStrengthen : kGiveSerum);
  }
}

TEST_F(GoalInHandTest, TheRingAndTheTipsGoOnceAHeroSetsOut) {
  constexpr int kOverTheFence = 1013;
  Begin(kOverTheFence);
  MsgCenter::SendMsgEasy(UIMainPanel::OpenAchievementTips, kOverTheFence);
  for (const bool isSettingOut : {false, true}) {
    if (isSettingOut) model::Heroes().allHeroNet.Values().front()->currNpcState = NpcAiState::GoPVE;
    RunSeconds(2.5, 0.1);
    EXPECT_EQ(ui::Player::Find("AchievementFocusImg") == nullptr, isSettingOut);
    EXPECT_EQ(ui::Player::Sees("Press Go out"), !isSettingOut);
    EXPECT_EQ(InHand(), kOverTheFence) << "no other way is shown meanwhile";
  }
}

TEST_F(GoalInHandTest, TheRingLeavesTheWayOutWhenItIsTooLateToGo) {
  constexpr int kOverTheFence = 1013;
  Begin(kOverTheFence);
  for (const bool isLate : {false, true}) {
    if (isLate) model::Player().currTime = model::Player().endTime - 60;
    RunSeconds(2.5, 0.1);
    EXPECT_EQ(ui::Player::Find("AchievementFocusImg") == nullptr, isLate);
    EXPECT_EQ(StepOf(kOverTheFence).button.has_value(), !isLate);
  }
}

}  // namespace
}  // namespace game
