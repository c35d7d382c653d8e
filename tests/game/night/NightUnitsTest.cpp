// The rules of the fighters themselves, and the earlier generation of the night's classes.
#include <numbers>
#include <set>

#include "engine/scene/Template.h"
#include "game/base/day/scripted/DayPointOfTimeEventCenter.h"
#include "game/base/night/DefenseUnit.h"
#include "game/base/night/MonsterGenerateFactory.h"
#include "game/base/night/MonsterUnit.h"
#include "game/base/night/scripted/DefenceModuleProcessJudgment.h"
#include "game/base/night/scripted/DefenceUnit.h"
#include "game/base/night/scripted/EarlierRobots.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/debug/cheats/MonsterDrill.h"
#include "tests/support/NightTest.h"

namespace game {
namespace {

class NightUnitsTest : public NightTest {
 protected:
  // The name is built from x alone, so dummies that differ only in y or z share one. The unit
  // lives in the created object, and the caller merely borrows it.
  static UnitBase& Dummy(Vec3 position, int health) {
    Object& object = Object::Create(fmt::format("dummy at {}", position.x));
    object.SetPosition(position);
    auto& unit = object.Add<UnitBase>();
    unit.type = UnitType::Monster;
    unit.health = health;
    return unit;
  }

  // Starts the night through DefenceModuleProcessJudgment: time is moved to the day's end, and
  // startUI becoming set marks dusk. NightBeginUI is hidden before the click, so the start comes
  // from the process's own button.
  void BeginByEarlierProcess() {
    asksItself = true;  // the night begins without a supper in a window
    auto& process = Object::Create("process").Add<DefenceModuleProcessJudgment>();
    servers->SkipTime(model::Player().endTime);
    Await("dusk", [&] { return bool(process.startUI); });
    MsgCenter::SendMsgEasy(NightBeginUI::Hide);
    ui::Player::Click("StartBtn");
  }
};

// Two seconds burn 3 drops, so 7 drops run 3, 6, 7: the third span takes the last one, and the
// fourth shows that nothing more is burnt. The tough dummy loses 20, two blows of 10. The weak one
// stops at 0 instead of going negative, and the one at distance 3 is out of reach.
TEST_F(NightUnitsTest, TheTurretHitsAllInReachUntilItsLastDropOfFuel) {
  const UnitBase &tough = Dummy({1, 0, 0}, 1000), &weak = Dummy({2, 0, 0}, 5), &beyond = Dummy({3, 0, 0}, 1000);
  auto& turret = Object::Create("turret").Add<DefenseUnit>();
  turret.attackPoint = &turret.Owner();
  turret.currentFuel = 7;
  turret.fuelConsumeRate = turret.defenceAttackSpeed = 2;
  turret.fuelConsumeSpeed = 3;
  turret.defenceAttackPower = 10;
  for (const int burnt : {3, 6, 7, 7}) {
    // A step of 1/32 is exact in binary, so 64 of them make 2 seconds without rounding drift that
    // could shift a burn into the next span.
    RunSeconds(2, 1.0 / 32);
    EXPECT_EQ(model::Player().useFuel, burnt);
  }
  EXPECT_FALSE(turret.isAttacking);
  EXPECT_EQ(tough.health, 980);
  EXPECT_EQ(weak.health, 0);
  EXPECT_EQ(beyond.health, 1000);
}

TEST_F(NightUnitsTest, EveryBuildingCanBeReachedAndStruckOnceTheDoorIsDown) {
  OnServer([](services::Player& player) { player.account.day.dayCount = 30; });
  BeginFight();
  Units().Owner().Get<MonsterGenerateFactory>()->sumTimer = 1000;
  Units().Standing(BuildType::DefenseDoor)->health = 0;
  for (const auto& [name, building] : Units().allBuildingUnit) {
    // Nothing is held back and at most 1 health is left, so a single point of harm finishes a
    // building. The minimum keeps the door at the 0 set above, where a plain 1 would raise it
    // again.
    building->spared = 0;
    building->health = std::min(building->health, 1);
  }
  // Guards the last check, which an empty collection would pass without any building having been
  // struck.
  EXPECT_GT(Units().allBuildingUnit.Size(), 10u);
  EXPECT_TRUE(RunUntil([] { return !Units().generateMonsterModelState; }, 120));
  EXPECT_EQ(Units().allBuildingUnit.Keys(), std::vector<std::string>{});
}

TEST_F(NightUnitsTest, NoMonsterWaitsBeforeADoorThatHasFallen) {
  OnServer([](services::Player& player) { player.account.day.dayCount = 30; });
  BeginFight();
  Units().Owner().Get<MonsterGenerateFactory>()->sumTimer = 1000;
  BuildingUnit& door = *Units().Standing(BuildType::DefenseDoor);
  const float gate = door.Owner().Position().z;
  // Must come before the pump and door are changed: spared then keeps the pump's old health, and
  // raising its health afterwards leaves a huge margin to strike at. In the other order the pump
  // would be spared entirely.
  for (const auto& [name, building] : Units().allBuildingUnit) building->spared = building->health;
  BuildingUnit& pump = *Units().Standing(BuildType::WaterPump);  // several monsters have room at the pump
  pump.health = 1'000'000;
  door.health = 0;
  const auto inTheYard = [gate] {
    return std::ranges::count_if(Units().monsterUnit.Values(),
                                 [gate](const Ref<UnitBase>& monster) { return monster->Owner().Position().z < gate; });
  };
  // More monsters than twice the pump's room must be past the gate. With room for 3, for example,
  // the seventh one inside would satisfy this.
  EXPECT_TRUE(RunUntil([&] { return inTheYard() > 2 * pump.monsterMaxCount; }, 60));
}

TEST_F(NightUnitsTest, AnAttackByDayDoesHarmAfterANightAndEndsWhenThereIsNoMoreToDo) {
  BeginFight();
  GreetTheMorning();
  // Held as a Ref because the test later asks whether the drill still exists; it is expected to
  // vanish by itself once the buildings have nothing left to lose.
  const Ref<MonsterDrill> drill = &Units().Owner().Add<MonsterDrill>();
  const Ref<BuildingUnit> door = Units().Standing(BuildType::DefenseDoor);
  const int health = door->health;
  // A real blow has to land before the buildings are emptied, otherwise the drill could end
  // without having done harm.
  Await("a blow", [&] { return door->health < health; });
  for (const auto& [name, building] : Units().allBuildingUnit) building->Hurt(building->Exposed());
  EXPECT_TRUE(RunUntil([&] { return !drill; }, 5));
  EXPECT_TRUE(InStep());
}

// The first check shows that a building under construction is left out, so its presence afterwards
// is due to the change of state. Two frames are allowed for each step.
TEST_F(NightUnitsTest, ABuildingFinishedWhilePlayingTakesPartAtOnce) {
  BuildCell& tower = Conjure(BuildType::SignalTower, kOpenGround, BuildState::Building);
  RunFrames(2);
  EXPECT_FALSE(Units().allBuildingUnit.Contains(tower.Owner().name));
  tower.SetState(BuildState::Normal);
  RunFrames(2);
  EXPECT_TRUE(Units().allBuildingUnit.Contains(tower.Owner().name));
}

TEST_F(NightUnitsTest, EveryLevelOfTheDoorHasItsTurret) {
  for (int level = 1; level <= 5; ++level) {
    const Object* door = CopyTemplate(fmt::format("Scene/Build/DefenseDoor/Nightmode{}", level));
    // Stops the test at a missing template, since the next line dereferences the pointer; the
    // level is printed to tell which one.
    ASSERT_TRUE(door) << level;
    EXPECT_TRUE(door->GetBelow<DefenseUnit>()->attackPoint);
  }
}

// Many copies strike at once so that both ways get a chance to occur, and the set merges equal
// poses. One way would leave a size of 1, a third would make it 3.
TEST_F(NightUnitsTest, MonstersHaveTwoWaysToStrike) {
  std::vector<const Object*> monsters;
  for (int number = 0; number < 20; ++number) {
    Object* monster = CopyTemplate("Character/Monster/Attacker");
    monster->Add<AnimatorMonsterBaseModel>().Attack();
    monsters.push_back(monster);
  }
  RunSeconds(0.95, 0.05);
  std::set<int> poses;  // just before the blow, in degrees
  for (const Object* monster : monsters) {
    const Vec3 chest = monster->FindBelow("body")->Forward();
    // With x before z, facing along +z gives 0 degrees and along +x gives 90. Rounding to whole
    // degrees keeps tiny float differences from counting as further poses.
    poses.insert(RoundToInt(std::atan2(chest.x, chest.z) * 180 / std::numbers::pi_v<float>));
  }
  EXPECT_EQ(poses.size(), 2u);
}

// Three drops make three shells, and 100 - 3 * 10 leaves 70. The 5 seconds also give a fourth
// shell time to show itself, if one were fired without fuel.
TEST_F(NightUnitsTest, TheEarlierTurretFiresOneShellForEachDropOfFuel) {
  const UnitBase& monster = Dummy({0, 0, 4}, 100);
  auto& turret = Object::Create("turret").Add<DefenceUnit>();
  turret.ammunitionLaunchPoint = &turret.Owner();
  turret.fuelMax = 3;
  RunSeconds(5);
  EXPECT_EQ(monster.health, 70);
}

// Robot and goal stand at opposite corners, so the straight line between them crosses the desk's
// centre. The way round has to pass a point 2.5 out on both axes, which is only an intermediate
// target, hence the check on each step instead of at the end.
TEST_F(NightUnitsTest, TheEarlierRobotGoesRoundABuildingsNearCorner) {
  const Vec3 desk = Conjure(BuildType::Desk, kOpenGround).Owner().Position();
  Object &robot = Object::Create("robot"), &goal = Object::Create("goal");
  robot.SetPosition(desk + Vec3{-4, 0, 4});
  goal.SetPosition(desk + Vec3{4, 0, -4});
  auto& mind = robot.Add<RobotPathFindingAI>();
  mind.target = &goal;
  EXPECT_TRUE(RunUntil([&] { return mind.pathFindingTarget == desk + Vec3{2.5f, 0, 2.5f}; }));
}

TEST_F(NightUnitsTest, TheEarlierProcessLeadsThroughANight) {
  BeginByEarlierProcess();
  // Set after the night has been started, so that the click on SkipBtn brings up the refusal
  // panel. Once that is closed the night goes on and has to be ended by emptying the buildings.
  model::Player().allowSkipDefenceModule = false;  // as after a refused skip
  ui::Player::Click("SkipBtn");
  ui::Player::Click("DefenceModuleNotAllowSkip(Clone)/CloseBtn");
  for (const auto& [name, building] : Units().allBuildingUnit) building->Hurt(building->Exposed());
  EXPECT_TRUE(RunUntil([] { return !Units().generateMonsterModelState; }, 5)) << "they have what they came for";
  AwaitResult();
  ui::Player::Click("FinishBtn");
  Await("the day", [] { return model::Player().currDays == 2; });
  EXPECT_TRUE(InStep());
}

TEST_F(NightUnitsTest, TheEarlierProcessCanSkipTheNight) {
  BeginByEarlierProcess();
  // The skip is pressed only when the model has turned to night. Unlike in the test above, no
  // refusal may appear.
  Await("the night", [] { return model::Player().dayType == DayType::Night; });
  ui::Player::Click("SkipBtn");
  EXPECT_FALSE(ui::Player::Find("DefenceModuleNotAllowSkip(Clone)"));
  RunSeconds(1);  // once the monsters are gone, the panel is made anew
  ui::Player::Click("FinishBtn");
  Await("the day", [] { return model::Player().currDays == 2; });
  EXPECT_TRUE(InStep());
}

TEST_F(NightUnitsTest, TheTimetableRunsEachActionBetweenItsPoints) {
  auto& timetable = Object::Create("timetable").Add<DayPointOfTimeEventCenter>();
  int once = 0, eachSecond = 0, never = 0;
  // Kept in a variable because removal is given the same action again; a second lambda with the
  // same text would be a different object.
  const Action<> withdrawn = [&] { ++never; };
  timetable.AddPoTAction(
      ExecuteMode::Once, [&] { ++once; }, 0, 0);
  timetable.AddPoTAction(
      ExecuteMode::OnSecondUpdate, [&] { ++eachSecond; }, 2, 5);
  timetable.AddPoTAction(
      ExecuteMode::OnSecondUpdate, [&] { ++never; }, 3, 3);
  timetable.AddPoTAction(ExecuteMode::OnUpdate, withdrawn, 4, 6);
  timetable.RemovePoTAction(ExecuteMode::OnUpdate, withdrawn);
  RunSeconds(9, 0.125);
  // Once runs a single time even though its points coincide. From 2 to 5 there are 3 runs, not 4,
  // so one end is excluded, and for the same reason 3 to 3 yields none. The withdrawn action would
  // have added to never.
  EXPECT_EQ(std::tuple(once, eachSecond, never), std::tuple(1, 3, 0));
}

}  // namespace
}  // namespace game
