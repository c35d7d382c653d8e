// Single tasks and short trees in the arena. The robot is the second of four players; the first is the local one.
#include "game/battle/geometry/ToolsUtil.h"
#include "game/battle/map/PVPSceneMap.h"
#include "tests/game/battle/BattleTest.h"

namespace game {
namespace {

// Runs behaviour trees on one robot for a number of ticks and checks what came of it: whom it
// noticed, where it walked, what it took, whom it hit. A test places the players, writes goals
// into the memories that hang on `mind`, and starts a tree from JSON text through `Run`. The tests
// of the opponent skip `Run` and enable the tree that the constructor installed. A run that stops
// at its limit leaves its tree enabled, so later ticks carry it on.
class RobotTasks : public BattleTest {
 protected:
  RobotTasks() {
    MakeRobot(bob->role());
    bob->Add(BehaviorComponent{mind = BehaviorTree_Lockstep::ForRobot(*bob)});
    // The robot must stand still while a test is placing players and setting goals.
    mind->DisableBehavior();
  }

  // Run runs a tree once; `root` has ' for ". The result is Running if the tree takes more than `ticks`.
  TaskStatus Run(std::string root, int ticks = 300) {
    std::ranges::replace(root, '\'', '"');
    mind->RestartWhenComplete = false;
    mind->SetExternalBehavior(std::make_shared<tree::TreeAsset>("{\"root\": " + root + "}"));
    mind->EnableBehavior();
    // The status is read before each tick, so a tree that ends in its third tick leaves ticksTaken
    // at 3.
    for (ticksTaken = 0; ticksTaken < ticks && mind->ExecutionStatus == TaskStatus::Running; ++ticksTaken) Tick();
    return mind->ExecutionStatus;
  }
  // False stands for a failure and also for a tree that still runs after 300 ticks.
  bool Holds(const std::string& root) { return Run(root) == TaskStatus::Success; }
  PVPGridNodeT& TypeAt(FPVec3 position) { return battle->map->GetNodeGridOnMap(position)->type; }

  std::shared_ptr<BehaviorTree_Lockstep> mind;
  int ticksTaken = 0;
};

// The arena's wall runs from x = 5 to 9 at z = 5.
TEST_F(RobotTasks, ARobotSeesWhatNoWallHidesAndHearsWhatMakesANoise) {
  Put(bob, {7, 0, 4});
  Put(ada, {7, 0, 6});
  Put(cy, {11, 0, 4});
  Put(di, {20, 0, 9});
  // ada is 2 away but behind the wall, and cy is 4 away, right at the edge of sarDis 4; neither
  // may count. The type picks the memory that is written: Escape, below, fills mind->escape and
  // leaves mind->chase empty.
  EXPECT_FALSE(Holds("{'CanSeeHated': {'type': 'Chase', 'sarDis': 4}}"));
  EXPECT_FALSE(Holds("{'CanHearHated': {'sarDis': 8}}"));
  EXPECT_FALSE(mind->chase->hatedPlayer);
  EXPECT_TRUE(Holds("{'CanSeeHated': {'type': 'Escape', 'sarDis': 20}}"));
  EXPECT_EQ(mind->escape->hatedPlayer, cy) << "the nearest in sight";
  EXPECT_FALSE(mind->chase->hatedPlayer);

  Walk(ada, kEast, 3, CmdKey::Sneak);
  EXPECT_FALSE(Holds("{'CanHearHated': {'sarDis': 8}}"));
  Walk(ada, kWest, 2);
  EXPECT_TRUE(Holds("{'CanHearHated': {'sarDis': 8}}"));
  EXPECT_EQ(mind->chase->hatedPlayer, ada);
}

TEST_F(RobotTasks, ARobotWalksRoundAWallAndRestsAfterEverySearch) {
  Put(bob, {7, 0, 4});
  mind->explore->target = {7, 0, 7};
  EXPECT_TRUE(Holds("{'MoveToTarget': {'type': 'Explore'}}"));
  EXPECT_TRUE(ToolsUtil::ContainDistance(bob->position(), {7, 0, 7}, 1));
  const int there = ticksTaken;

  const FPVec3 start = bob->position();
  mind->explore->target = {7, 0, 3};
  // Run gives up here with the tree still enabled, which is what lets the later Tick finish the
  // walk. The time of the first walk, plus the ten refused ticks, is the allowance for it.
  EXPECT_EQ(Run("{'MoveToTarget': {'type': 'Explore'}}", 11), TaskStatus::Running);
  EXPECT_EQ(bob->position(), start) << "ten refusals, and the search";
  Tick(there + 10);
  EXPECT_EQ(mind->ExecutionStatus, TaskStatus::Success);

  mind->explore->target = {42, 0, 2};
  EXPECT_EQ(Run("{'MoveToTarget': {'type': 'Explore'}}"), TaskStatus::Failure) << "no path leads into the cellar";
}

TEST_F(RobotTasks, ARobotSlidesRoundACornerAndLeavesNoCellClaimed) {
  Put(bob, {4, 0, 5});
  mind->explore->target = {5, 0, 6};
  Put(bob, FPVec3::FromFloat({4.3f, 0, 4.8f}));
  EXPECT_TRUE(Holds("{'MoveToTarget': {'type': 'Explore'}}"));

  // The robot is stunned just before it enters the next cell. It must give up its claim on that cell.
  Put(bob, FPVec3::FromFloat({12.4f, 0, 9}));
  bob->Request(State::Stun);
  mind->explore->target = {16, 0, 9};
  Run("{'MoveToTarget': {'type': 'Explore'}}", 2);
  // Cells are centred on whole numbers, so the border to cell 13 is at x = 12.5, only 0.1 away.
  // Without this assertion the last check would pass even if no claim had been made.
  ASSERT_EQ(TypeAt({13, 0, 9}), PVPGridNodeT::PreMove);
  mind->DisableBehavior();
  Tick();
  EXPECT_EQ(TypeAt({13, 0, 9}), PVPGridNodeT::Normal);
}

TEST_F(RobotTasks, ARobotDoesNotSwayOnTheBorderOfTwoCells) {
  // The targets, x = 11.7 and x = 13.3, lie in cells 12 and 13, on either side of the start. A
  // robot that kept changing its mind would still be Running after 15 ticks.
  for (const float side : {-0.8f, 0.8f}) {
    Put(bob, FPVec3::FromFloat({12.5f, 0, 9.1f}));
    mind->explore->target = FPVec3::FromFloat({12.5f + side, 0, 9.3f});
    EXPECT_EQ(Run("{'MoveToTarget': {'type': 'Explore'}}", 15), TaskStatus::Success) << side;
  }
}

TEST_F(RobotTasks, ARobotEmptiesAContainerAndClosesOneAtWhichItIsCutOff) {
  const std::string search =
      "{'Sequence': [{'SearchThing': {'sarDis': 1}}, {'ApproachThing': {'IsInstant': false}}, 'CollectThing']}";
  const Ref<ThingStatePVPSearchList> box = &GoTo<ThingStatePVPSearchList>(bob);
  ASSERT_TRUE(Holds("{'SearchThing': {'sarDis': 0}}"));
  ASSERT_EQ(mind->explore->thing, box.Get());
  EXPECT_FALSE(Holds("{'SearchThing': {'sarDis': 0, 'sarRate': 0}}")) << "its bag is as full as it wants it";

  // Five ticks are enough to open the box but not to empty it, so disabling the tree cuts the
  // robot off with the list open. The same box must still serve the full search further down.
  Run(search, 5);
  ASSERT_EQ(bob->state(), State::SearchItem);
  mind->DisableBehavior();
  Tick(100);
  EXPECT_EQ(bob->state(), State::Idle_Normal) << "an open list would hold it for ever";

  EXPECT_TRUE(Holds(search));
  EXPECT_FALSE(box);
  EXPECT_GT(bob->truth().currItemWeight, 0);
}

TEST_F(RobotTasks, ARobotTakesOnlyArmsAndArmourThatItLacks) {
  const std::string take =
      "{'Sequence': [{'SearchThing': {'sarDis': 0}}, {'ApproachThing': {'IsInstant': false}}, 'CollectThing']}";
  Put(bob, {12, 0, 9});
  const auto offer = [&](GoodsType kind, int id) {
    // The SID is read before the tree runs, since a thing that is taken may be gone afterwards.
    // One that is refused is removed, or the next search could find it again.
    const int SID = battle->goods->AddThingStatePVP(id, kind, bob->position(), kNorth)->goods.SID;
    const bool taken = Holds(take);
    if (!taken) battle->goods->RemoveThingState(SID);
    return taken;
  };
  EXPECT_TRUE(offer(GoodsType::ThingArms, 3001));
  for (const int axeOrBat : {2001, 1002}) EXPECT_FALSE(offer(GoodsType::ThingArms, axeOrBat)) << "no better";
  constexpr int kButterKnife = 3006;
  EXPECT_EQ(bob->weaponInHand(), kButterKnife);
  for (const bool wanted : {true, false}) EXPECT_EQ(offer(GoodsType::ThingEquip, 2001), wanted);
  // What the robot took earlier counts, so the order of the offers matters: the same arms are
  // taken three times and refused the fourth.
  for (const bool wanted : {true, true, true, false}) EXPECT_EQ(offer(GoodsType::ThingArms, 1001), wanted);
}

TEST_F(RobotTasks, ARobotHealsAndMakesAWeaponFromWhatItCarries) {
  mind->SetEnabled(false);
  bob->truth().currHp = 40;
  Give(bob, ItemType::Pills, 4001, 1);
  for (const int material : {1001, 1002, 1003}) Give(bob, ItemType::Material_Battle, material, 2);
  Put(bob, {12, 0, 8});
  // A Repeater without a count has no end of its own, so 150 is the length of the run and the
  // returned status says nothing.
  Run("{'Repeater': [{'TreeReference': {'trees': ['Behavior/Role/Parts/Upkeep']}}]}", 150);
  EXPECT_GT(Hp(bob), 60);
  EXPECT_NE(bob->weaponInHand(), RelayRoleNet::kBareHands);
}

TEST_F(RobotTasks, TheOpponentHitsBackAndLeavesTimeForAnAnswer) {
  Put(bob, {12, 0, 8});
  Put(ada, bob->position() - kNorth / 2);
  mind->EnableBehavior();
  Order(ada).Set(CmdKey::Attack_Light);
  Tick(3);
  ASSERT_EQ(mind->chase->hatedPlayer, ada);
  EXPECT_EQ(Hp(ada), 100);
  Tick(45);
  EXPECT_LT(Hp(ada), 100);
  EXPECT_GT(Hp(ada), 40);
  Tick(400);
  EXPECT_EQ(ada->truth().playerMurder, bob);
  EXPECT_FALSE(mind->chase->hatedPlayer);
}

// A blow makes a robot flinch for more than half of the time until the next one.
TEST_F(RobotTasks, TheOpponentStrikesBetweenTheBlowsOfOneWhoNeverStops) {
  SetValue(ada, Prop_PVP::ATTACK_SPPED, 1);
  SetValue(bob, Prop_PVP::HURT, FP(6) / 10);
  Put(bob, {12, 0, 8});
  Put(ada, bob->position() - kNorth);
  mind->EnableBehavior();
  int blows = 0;
  for (int tick = 0; tick < 15 * 30; ++tick) {
    // Refilled each tick, so that bob does not die and ada does not tire. ada's health is reset
    // after the count too, so a blow counts once; 8 to 20 blows in 450 ticks are one in every 56
    // to 22 ticks.
    bob->truth().currHp = ada->sync().motionData.currVit = 100;
    Order(ada).Set(CmdKey::Attack_Light);
    Tick();
    blows += Hp(ada) < 100;
    ada->truth().currHp = 100;
  }
  EXPECT_GE(blows, 8);
  EXPECT_LE(blows, 20) << "no opening is left";
}

TEST_F(RobotTasks, TheOpponentComesForWhoHasThrownAStone) {
  Put(bob, {12, 0, 8});
  Put(ada, {8, 0, 8}, kEast);
  ada->role().bioLevel = 3;
  ada->truth().currArmsNum = 1;
  Order(ada).Use(UseType::ThrowStone);
  Tick(4);
  mind->EnableBehavior();  // now, so that it does not walk out of the stone's way
  Tick(8);
  ASSERT_LT(Hp(bob), 100);
  EXPECT_EQ(mind->chase->hatedPlayer, ada);
  Tick(150);
  EXPECT_LT(Hp(ada), 100);
}

}  // namespace
}  // namespace game
