// Whole matches of robots alone, at every place. For tuning a tree: ROBOTS=1 prints how each match went, and ROBOTS=2
// also what every robot does, second by second.
#include <gmock/gmock.h>

#include "engine/navigation/WalkMap.h"
#include "game/battle/geometry/ToolsUtil.h"
#include "game/battle/monsters/Monster.h"
#include "game/battle/places/BattlePlace.h"
#include "game/battle/robots/Walking.h"
#include "game/battle/rules/LiveService.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/rules/PlayerService.h"
#include "tests/support/Battles.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

int Verbosity() {
  const char* wanted = std::getenv("ROBOTS");
  return wanted ? std::atoi(wanted) : 0;
}

// Audience is a client without a player of its own.
struct Audience {
  Audience(const std::shared_ptr<const BattlePlace>& place, GameSceneID scene, int seed) : battle(scene, match) {
    FillMatch(match, scene, int(place->sceneData.playerPositions.size()), 0, seed);
    for (const auto& role : match.roleNets) MakeRobot(*role);
    battle.LoadPlace(place);
    battle.Start();
  }

  void Tick() { battle.Reconcile({.frameNum = ++ticks}); }
  float Seconds() const { return float(ticks) * kTick.ToFloat(); }
  const std::vector<PlayerEntity*>& Robots() const { return battle.contexts.player.GetEntities(); }

  // A match without a clock is over when one player is left.
  bool IsOver() const {
    return battle.services.GetService<LiveService>()->gameOver || match.currRoleNum <= (match.limitedTime > 0 ? 0 : 1);
  }

  RelayInfo match;
  BattleWorld battle;
  int ticks = 0;
};

// Career sums up one robot's match.
struct Career {
  void Follow(PlayerEntity& robot, float now) {
    using enum PlayerBehaviorState;
    if (robot.isDead()) return;
    lived = now;
    armed |= robot.weaponInHand() != RelayRoleNet::kBareHands;
    const bool busy = BelongTo(robot.state(), Attack | Passive | Collect | UseItem | UseThings);
    weight = robot.truth().currItemWeight;
    if (busy || !ToolsUtil::ContainDistance(spot, robot.position(), 1))
      std::tie(spot, since) = std::pair(robot.position(), now);
    if (now - since > longestStand) std::tie(longestStand, stoodAt, stoodUntil) = std::tuple(now - since, spot, now);
  }

  FPVec3 spot, stoodAt;
  FP weight;
  float since = 0, longestStand = 0, stoodUntil = 0, lived = 0;
  bool armed = false;
};

// Treadmill measures for how long a monster has been walking on the spot.
struct Treadmill {
  float Follow(const Monster& monster, float now) {
    const MonsterState state = monster.animFsms.currentState;
    const bool walks = state == MonsterState::Move || state == MonsterState::Walk || state == MonsterState::Run;
    if (!walks || !monster.IsWithin(spot, FP(3) / 10))
      std::tie(spot, since) = std::pair(monster.quadTrans.position, now);
    return now - since;
  }

  FPVec3 spot;
  float since = 0;
};

std::string Where(FPVec3 position) {
  return fmt::format("{:.1f},{:.1f}", position.x.ToFloat(), position.z.ToFloat());
}

void PrintDoings(Audience& audience) {
  for (PlayerEntity* robot : audience.Robots()) {
    if (robot->isDead()) continue;
    std::string doings;
    for (const auto& task : robot->Get<BehaviorComponent>().value->GetActiveTasks())
      doings += fmt::format(" {}", task->Title());
    fmt::print("{:5.1f} #{} at {} hp {} {}:{}\n", audience.Seconds(), robot->role().index, Where(robot->position()),
               robot->truth().currHp.ToInt(), EnumName(robot->state()), doings);
  }
}

void PrintCareer(PlayerEntity& robot, const Career& career) {
  const char* fate = !robot.isDead()                         ? "alive"
                     : robot.truth().playerMurder            ? "killed"
                     : robot.Value(Prop_PVP::RADIATION) > 10 ? "irradiated"
                                                             : "eaten";
  fmt::print("  #{:<2} {:10} {:4.0f} s at {:11} kills {} {} {:5} g, stood {:4.1f} s at {} until {:.0f}\n",
             robot.role().index, fate, career.lived, Where(robot.position()), robot.role().kill,
             career.armed ? "armed" : "BARE ", career.weight.ToInt(), career.longestStand, Where(career.stoodAt),
             career.stoodUntil);
}

struct Tally {
  int robots = 0, armed = 0, kills = 0, looters = 0;
  int sawTheZone = 0;    // robots that were alive when the zone began to move
  int endedByCells = 0;  // matches that ended because the lighthouse was empty
  Dictionary<int, int> winsBySpawn;
};

class RobotMatch : public WorldTest, public testing::WithParamInterface<GameSceneID> {
 protected:
  static constexpr int kSeeds = 8;
  static constexpr float kLongestMatch = 1100;

  // Play compares two clients by their hashes. A hash costs more than a tick, so only the first seed compares every two
  // seconds.
  void Play(int seed) {
    Audience audience(place, GetParam(), seed), other(place, GetParam(), seed);
    const int ticksBetweenHashes = seed == 1 ? 32 : 1024;
    std::vector<Career> careers(audience.Robots().size());
    std::map<int, Treadmill> treadmills;
    while (!audience.IsOver() && audience.Seconds() < kLongestMatch) {
      audience.Tick();
      other.Tick();
      if (audience.ticks % ticksBetweenHashes == 0 || audience.IsOver()) {
        ASSERT_EQ(audience.battle.Hash().FirstDifference(other.battle.Hash()), "")
            << "seed " << seed << ", by tick " << audience.ticks;
      }
      for (PlayerEntity* robot : audience.Robots()) careers[robot->role().index].Follow(*robot, audience.Seconds());
      for (MonsterEntity* monster : audience.battle.contexts.monster.GetEntities()) {
        const float onTheSpot = treadmills[monster->number()].Follow(*monster->body, audience.Seconds());
        ASSERT_LT(onTheSpot, 2) << "seed " << seed << ": monster " << monster->number() << " at "
                                << Where(monster->body->quadTrans.position);
      }
      if (Verbosity() > 1 && audience.ticks % 15 == 0) PrintDoings(audience);
    }
    if (Verbosity() > 0)
      fmt::print("{} seed {}: {:.0f} s, {} batteries left\n", place->name, seed, audience.Seconds(),
                 audience.match.currBatteryNum);
    EXPECT_TRUE(audience.IsOver()) << "seed " << seed;
    tally.endedByCells += audience.match.currBatteryNum < 1;
    for (PlayerEntity* robot : audience.Robots()) Judge(*robot, careers[robot->role().index], seed);
  }

  void Judge(PlayerEntity& robot, const Career& career, int seed) {
    if (Verbosity() > 0) PrintCareer(robot, career);
    EXPECT_LT(career.longestStand, 10) << "seed " << seed << ": #" << robot.role().index << " is stuck at "
                                       << Where(career.stoodAt);
    ++tally.robots;
    tally.armed += career.armed;
    tally.looters += career.weight > 0;
    tally.sawTheZone += career.lived >= place->sceneData.firstCd.ToFloat();
    tally.kills += robot.role().kill;
    const std::optional<AcccountData>& result = robot.truth().scoreData;
    if (!result || result->rank == 1) ++tally.winsBySpawn[robot.role().posIndex];
  }

  std::shared_ptr<const BattlePlace> place = BattlePlace::Load(GetParam());
  Tally tally;
};

TEST_P(RobotMatch, RunsToItsEndAlikeOnTwoClientsAndIsWorthWatching) {
  for (int seed = 1; seed <= kSeeds; ++seed) ASSERT_NO_FATAL_FAILURE(Play(seed));
  EXPECT_GE(tally.armed, tally.robots * 9 / 10);
  EXPECT_GE(tally.looters, tally.robots * 9 / 10);
  EXPECT_GE(tally.sawTheZone, tally.robots / 2) << "the place is empty before it begins";
  EXPECT_GE(tally.kills, 2);
  EXPECT_GT(tally.winsBySpawn.Size(), 1u) << "one spawn point always wins";
  EXPECT_LE(tally.endedByCells, kSeeds / 4) << "the lighthouse is emptied before the zone can decide";
  EXPECT_THAT(TakeComplaints(), testing::IsEmpty());
}

// A robot has nothing but the lines to keep it out of the zone. There are no monsters here, because they would end the
// walk.
TEST_P(RobotMatch, FromEverywhereInTheOpenTheLinesLeadToTheLoop) {
  AddContent("Behavior/Role/Robot_new.json",
             R"({"root": {"Repeater": [{"TreeReference": {"trees": ["Behavior/Role/Parts/FollowLines"]}}]}})");
  RelayInfo match;
  FillMatch(match, GetParam(), 1, 0);
  MakeRobot(*match.roleNets[0]);
  match.surplusTime = 1'000'000;
  BattleWorld battle(GameSceneID::PVP_Plumbum_Pak, match);
  battle.LoadPlace(place);
  StartWithoutMonsters(battle);

  PlayerEntity& robot = *AllPlayers()[0];
  const auto hasArrived = [&] {
    return robot.Get<BehaviorComponent>().value->explore->point->line->lineType == WaypointLineType::Loop;
  };
  const WalkMap open = OpenGround(*battle.map);
  const Int2 start = battle.map->GetNodeOnMap(robot.position());
  int frame = 0;
  for (int x = 0; x < open.Width(); x += 3) {
    for (int y = x % 4; y < open.Depth(); y += 4) {
      if (!open.IsWalkable({x, y}) || open.FindPath(start, {x, y}).empty()) continue;
      const FPVec3 from = battle.map->GetNodeGrid(Int2{x, y})->nodeTSPosition;
      PutPlayer(robot, from);
      robot.Get<BehaviorComponent>().value->ctrl->RestartBehavior(*robot.Get<BehaviorComponent>().value);
      const int limit = frame + 90 * 15;
      do battle.Reconcile({.frameNum = ++frame});
      while (frame < limit && !hasArrived());
      EXPECT_TRUE(hasArrived()) << "from " << Where(from) << " it is stuck at " << Where(robot.position());
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Places, RobotMatch, testing::ValuesIn(MatchPlaces()),
                         [](const auto& each) { return EnumName(each.param); });

}  // namespace
}  // namespace game
