// How monsters find their way and their prey, and how each of the three kinds must be fought.
#include "game/battle/rules/AttackService.h"
#include "game/battle/rules/MonsterService.h"
#include "tests/game/battle/ground/GroundTest.h"

namespace game {
namespace {

class MonstersTest : public GroundTest {
 protected:
  // Meet draws one monster in a wide field, with both players far away.
  void Meet(char kind) {
    std::string rows = "\n@...................................@";
    for (int row = 0; row < 30; ++row)
      rows.insert(0, "\n" + std::string(18, '.') + (row == 19 ? kind : '.') + std::string(18, '.'));
    Draw(rows);
  }

  MonsterEntity& It() { return *Monsters().at(0); }
  FPVec3 Where() { return It().body->quadTrans.position; }
  MonsterState Doing() { return It().body->animFsms.currentState; }

  void Provoke(PlayerEntity* player) {
    player->truth().atkDamage = 1;
    Service<AttackService>().Attack_PlayerToMonster(*player, It());
  }

  void LetTame(PlayerEntity* player) {
    TicksUntil([&] { return Doing() == MonsterState::Eat; }, 300);
    Put(player, Where() - kNorth);
    ASSERT_GT(TicksUntil([&] { return It().monsState().master == player; }, 300), 0);
  }
};

TEST_F(MonstersTest, EachKindIsDodgedInItsOwnWay) {
  enum Answer { kStand, kAside, kBack };
  const struct {
    char kind;
    Answer answer;
    int lost;
  } fights[] = {{'m', kStand, 4},  {'l', kStand, 12}, {'l', kAside, 0}, {'l', kBack, 12},
                {'r', kStand, 28}, {'r', kAside, 28}, {'r', kBack, 0}};
  for (const auto& fight : fights) {
    SCOPED_TRACE(&fight - fights);
    Meet(fight.kind);
    Put(ada, Where() + FPVec3{0, 0, -3});
    ASSERT_GT(TicksUntil([&] { return Doing() == MonsterState::Attack; }, 100), 0);
    const TSTransformQuad& pose = It().body->quadTrans;
    if (fight.answer != kStand) Walk(ada, fight.answer == kAside ? pose.right() : pose.forward(), 4);
    TicksUntil([&] { return Doing() != MonsterState::Attack; });
    EXPECT_EQ(100 - Hp(ada), fight.lost);
  }
}

TEST_F(MonstersTest, ABlowLandsOnTimeAndOnlyDeathCutsItShort) {
  Meet('l');
  Put(ada, Where() + FPVec3{0, 0, -1});
  TicksUntil([&] { return Doing() == MonsterState::Attack; });
  Provoke(ada);
  EXPECT_EQ(TicksUntil([&] { return Hp(ada) < 100; }), 11);  // 0.66 of 1.1 seconds
  EXPECT_EQ(TicksUntil([&] { return Doing() == MonsterState::Idle; }), 6);
  Provoke(ada);
  EXPECT_EQ(Doing(), MonsterState::Hurt);

  TicksUntil([&] { return Doing() == MonsterState::Attack; });
  const GridNodePVP& cell = *battle->map->GetNodeGridOnMap(Where());
  Service<AttackService>().MonsterGetDamage(It(), -1000);
  Tick(20);
  EXPECT_EQ(Hp(ada), 88);
  EXPECT_TRUE(Monsters().empty());
  EXPECT_EQ(cell.type, PVPGridNodeT::Normal);
  EXPECT_EQ(cell.colliders.size(), 1u);  // Ada's collider
  EXPECT_EQ(cell.thingOthers.size(), 1u);
}

TEST_F(MonstersTest, OnlyASkitterCannotBeOutrunAndTheOthersGoHome) {
  for (const char kind : {'m', 'l', 'r'}) {
    Meet(kind);
    const FPVec3 home = Where();
    Put(ada, home + FPVec3{0, 0, -3});
    TicksUntil([&] { return It().monsState().nowState == MonsterAI::GetTarget; });
    FP closest = 100;
    for (int tick = 0; tick < 65; ++tick) {
      Walk(ada, {0, 0, -1}, 1);
      closest = std::min(closest, ToolsUtil::GetDistance(Where(), ada->position()));
    }
    EXPECT_EQ(closest < 1, kind == 'm') << kind;
    Put(ada, {0, 0, 29});
    EXPECT_GT(TicksUntil([&] { return It().body->IsWithin(home, 6); }, 600), 0) << kind;
  }
}

TEST_F(MonstersTest, AMonsterThatWasHitAndOutrunGoesHomeAndHuntsAgain) {
  Meet('l');
  const FPVec3 home = Where();
  Put(ada, home + FPVec3{0, 0, -3});
  Provoke(ada);
  TicksUntil([&] { return !It().body->IsWithin(home, 1); });
  Put(ada, {0, 0, 29});
  EXPECT_GT(TicksUntil([&] { return It().monsState().nowState == MonsterAI::Search; }, 10), 0);
  Provoke(ada);  // from a place that the monster cannot reach
  Put(bob, Where() + FPVec3{0, 0, -3});
  EXPECT_GT(TicksUntil([&] { return Hp(bob) < 100; }, 600), 0);
}

TEST_F(MonstersTest, AMonsterEatsThePreyThatHasFallenAndLeavesOthersAloneUntilItIsHit) {
  for (const char kind : {'m', 'l', 'r'}) {
    SCOPED_TRACE(kind);
    Meet(kind);
    Put(bob, Where() + FPVec3{0, 0, -3});
    ASSERT_GT(TicksUntil([&] { return Hp(bob) < 100; }, 600), 0);
    bob->truth().currHp = 1;
    ASSERT_GT(TicksUntil([&] { return bob->isDead() && Doing() == MonsterState::Eat; }, 600), 0);
    Put(ada, Where() + FPVec3{0, 0, -1});
    Tick(100);
    EXPECT_EQ(Doing(), MonsterState::Eat);
    EXPECT_EQ(Hp(ada), 100);
    Provoke(ada);
    EXPECT_GT(TicksUntil([&] { return Hp(ada) < 100; }, 600), 0);
  }
}

TEST_F(MonstersTest, AMonsterThatIsHitFindsItsWayRoundWallsFromEverySide) {
  const FPVec3 hideouts[] = {{2, 0, 3}, {8, 0, 6}, {1, 0, 0}, {8, 0, 0}, {4, 0, 1}};
  for (const FPVec3 hideout : hideouts) {
    Draw(
        "\n.....m...@"
        "\n.#######.#"
        "\n.#...#..c."
        "\n.#.#.#.#.."
        "\n.###.#.#.."
        "\n.....#.#.."
        "\n#..#...#.@");
    It().monsData().maxFollow = 15;
    bob->truth().isDead = true;
    Put(ada, hideout);
    Provoke(ada);
    EXPECT_GT(TicksUntil([&] { return Hp(ada) < 100; }, 200), 0) << hideout.x.ToInt() << " " << hideout.z.ToInt();
  }
}

TEST_F(MonstersTest, ALoomerBesideTheLoopWalksItInOrder) {
  Draw(
      "\n..........#...........@"
      "\n.l........#............"
      "\n..######..#............"
      "\n..........#...........@",
      "loop 1,0 9,0 9,3 1,3");
  for (const FPVec3 corner : {FPVec3{9, 0, 3}, {9, 0, 0}, {1, 0, 0}, {1, 0, 3}})
    EXPECT_GT(TicksUntil([&] { return It().body->IsWithin(corner, FP(1) / 2); }, 170), 0);
}

TEST_F(MonstersTest, OneFarFromHomeWalksBackOrStandsWhereNoWayLeadsOut) {
  for (const char* route : {"loop 1,0 9,0 9,3 1,3", ""}) {
    SCOPED_TRACE(route);
    Draw(
        "\n............#..........................#.............................@"
        "\n.l..........#..........................#.............................."
        "\n..######....#..........................#.............................."
        "\n............#..........................#.............................@"
        "\n.......................................#..............................",
        route);
    It().body->quadTrans.position = {45, 0, 3};
    Tick(3);
    for (int tick = 0; tick < 100; ++tick, Tick()) ASSERT_EQ(Doing(), MonsterState::Idle) << tick;
    It().body->quadTrans.position = {36, 0, 3};
    EXPECT_GT(TicksUntil([&] { return It().body->IsWithin({4, 0, 3}, 6); }, 900), 0);
  }
}

TEST_F(MonstersTest, AMonsterAtABaitLeavesPlayersAloneUntilItIsHitOrTheBaitIsGone) {
  Draw("\n.m..!....\n.........\n@.......@");
  ASSERT_GT(TicksUntil([&] { return Doing() == MonsterState::Eat; }, 300), 0);
  Put(ada, Where() - kNorth);
  Tick(50);
  EXPECT_EQ(Hp(ada), 100);
  EXPECT_THAT(ada->Get<PlayTameComponent>().tameMonsters, testing::ElementsAre(&It()));

  dynamic_cast<TSPVP_TrapMeat&>(*Things().Find<ThingStatePVPSpecial>(1)->tspvp).meatLife = 1;
  EXPECT_EQ(TicksUntil([&] { return !Things().GetThingState(1); }), 17);
  Tick();
  EXPECT_TRUE(ada->Get<PlayTameComponent>().tameMonsters.empty());
  Provoke(ada);
  EXPECT_GT(TicksUntil([&] { return Hp(ada) < 100; }, 60), 0);
}

TEST_F(MonstersTest, AnEatingMonsterFollowsWhoeverKeepsStillBesideItForLongEnough) {
  Draw("\n.m..!....\n.........\n.........\n.........\n@.......@");
  ASSERT_GT(TicksUntil([&] { return Doing() == MonsterState::Eat; }, 300), 0);
  Put(ada, Where() - kNorth);
  Tick(100);
  Walk(ada, kNorth * -1, 1);  // a step of less than its reach, but it has to begin anew
  EXPECT_EQ(TicksUntil([&] { return It().monsState().master == ada; }, 300), 153);  // 10 s

  Put(ada, Where() + FPVec3{3, 0, 0});
  TicksUntil([&] { return It().body->IsWithin(ada->position(), 1); }, 100);
  EXPECT_EQ(It().monsState().nowState, MonsterAI::Tame);
  Service<AttackService>().Attack_PlayerToMonster(*ada, It());
  Tick(10);
  EXPECT_EQ(Hp(ada), 100);
  EXPECT_GT(TicksUntil([&] { return !It().monsState().master; }, 1000), 800) << "it stays for a minute";
}

TEST_F(MonstersTest, ATamedMonsterTakesNeitherItselfNorItsNewMasterForAFoe) {
  Draw("\n.m..!....\n.........\n.........\n.........\n@.......@");
  Service<AttackService>().Attack_MonsterToPlayer(It(), *ada);
  LetTame(ada);
  Put(ada, Where() + FPVec3{3, 0, 0});
  EXPECT_GT(TicksUntil([&] { return It().body->IsWithin(ada->position(), 1); }, 100), 0);

  Put(bob, Where() + kNorth);
  ada->truth().isDead = true;
  LetTame(bob);
  EXPECT_FALSE(It().monsState().enemyPlayer);
}

TEST_F(MonstersTest, ATamedMonsterStaysWithItsMasterInsteadOfSeekingDistantFoes) {
  Draw(
      "\n.m..!....................l"
      "\n@...........@.............");
  Service<AttackService>().Attack_MonsterToPlayer(*Monsters().at(1), *ada);
  LetTame(ada);
  const FPVec3 refuge = bob->position();
  Put(bob, Where() + FPVec3{1, 0, 0});
  Put(bob, refuge);
  Put(ada, Where() - FPVec3{3, 0, 0});
  EXPECT_GT(TicksUntil([&] { return It().body->IsWithin(ada->position(), 1); }, 100), 0);
}

// The loomer has bitten Ada, so the monster takes it for a foe as soon as she is back.
TEST_F(MonstersTest, ATamedMonsterFollowsThroughAPortalToWhereAFoeWaitsAndSettlesThere) {
  Draw(
      "\n.m..!....#########......."
      "\n.........#########......l"
      "\n@.......@#########.......");
  MonsterEntity& foe = *Monsters().at(1);
  Service<AttackService>().Attack_MonsterToPlayer(foe, *ada);
  LetTame(ada);
  MonsterService& monsters = Service<MonsterService>();
  monsters.spawnNumbers.Add(1, {It().number()});
  monsters.DestroySpawnMonster(1);  // as on the islands
  Put(ada, {20, 0, 1});
  ASSERT_EQ(Monsters().size(), 2u);
  ASSERT_TRUE(It().body->IsWithin(ada->position(), 3));

  foe.monsState().isDead = true;
  It().monsState().keepTameTime = 0;
  ASSERT_GT(TicksUntil([&] { return !It().monsState().master; }, 100), 0);
  const FPVec3 arrival = Where();
  EXPECT_GT(TicksUntil([&] { return !It().body->IsWithin(arrival, 1); }, 300), 0);
}

TEST_F(MonstersTest, ATamedMonsterGoesFreeOnTimeThoughAFoeStaysOutOfItsReach) {
  Draw("\n.m..!....#.\n.........#.\n.........#.\n@........#@");
  LetTame(ada);
  Put(ada, {6, 0, 1});
  Put(bob, {10, 0, 1});
  ASSERT_GT(TicksUntil([&] { return It().monsState().enemyPlayer == bob; }, 100), 0);
  EXPECT_GT(TicksUntil([&] { return !It().monsState().master; }, 1000), 0);
}

TEST_F(MonstersTest, ATamedMonsterFightsWhatItsMasterHitsAndThenGoesFree) {
  Meet('l');
  MonsterEntity& pet = *Service<MonsterService>().CreateMonster(10001, MonsterType::Tame, {12, 0, 20}, kNorth, 0, 0,
                                                                PatrolType::Random, {});
  Tick();
  pet.monsData().attack = 30;
  pet.monsState().master = ada;
  pet.monsState().keepTameTime = 1;
  pet.monsState().nextState = MonsterAI::Tame;
  Put(ada, {12, 0, 18});
  Provoke(ada);
  ASSERT_GT(TicksUntil([&] { return Monsters().size() == 1; }, 200), 0);
  EXPECT_EQ(Monsters()[0], &pet);
  Tick(3);
  EXPECT_EQ(pet.monsState().nowState, MonsterAI::Search);
  EXPECT_FALSE(pet.monsState().master);
}

}  // namespace
}  // namespace game
