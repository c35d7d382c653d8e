// The sensor-driven units and the tree of way points, which no stop uses.
#include <gmock/gmock.h>

#include "engine/core/Json.h"
#include "game/offline/scene/SceneTriggers.h"
#include "game/offline/scripted/BaseNpcUnit.h"
#include "game/offline/scripted/DazeUnit.h"
#include "game/offline/scripted/HouseMapWayPoints.h"
#include "game/offline/scripted/NpcEvents.h"
#include "game/offline/scripted/PatorlBaseUnit.h"
#include "game/offline/scripted/Walkers.h"
#include "game/offline/units/CharactorUnit.h"
#include "tests/support/PostedMessages.h"
#include "tests/support/StopTest.h"

namespace game::offline {
namespace {

// The test takes place on the empty road below the picnic place.
struct SensorUnitsTest : StopTest {
  static constexpr Vec3 kStart{20, 0, 4}, kA{28, 0, 4}, kB{14, 0, 4};

  SensorUnitsTest() {
    Enter("Forest_01");
    SendAway();
  }

  static Object& Point(Vec3 place) {
    Object& point = Object::Create("Point");
    point.SetPosition(place);
    return point;
  }

  static Object& Walker(Vec3 place) {
    Object& walker = Point(place);
    walker.Add<NavAgent>();
    return walker;
  }

  static Object& Npc(Vec3 place) {
    return Build(json::object{{"use", "Scene/Road/People/Person"},
                              {"position", {place.x, place.y, place.z}},
                              {"keepsOff", 1},
                              {"camp", 3000},
                              {"NPCAiUnit", nullptr},
                              {"PatrolNormalComponent", nullptr}});
  }

  bool Reaches(const Component& unit, Vec3 place) {
    return RunUntil([&] { return Distance(unit.Owner().Position(), place) < 2.3f; }, 20);
  }
};

TEST_F(SensorUnitsTest, ABaseUnitSearchesOnItsRoundFightsAndDiesOnce) {
  BoxCollectionUnit& box = *Copy(*LoadTemplate("BoxCollect"), {26, 0, 3}, {}).Get<BoxCollectionUnit>();
  box.Init(1007);
  const Ref<BaseNpcUnit> unit = &Npc(kStart).Add<BaseNpcUnit>();
  unit->patrolType = NpcPatrolType::Cycle;
  unit->patrolPoints = {&Point(kA), &Point(kB)};
  unit->openSearchCollect = true;
  ASSERT_TRUE(RunUntil([&] { return box.isEmpty; }, 20));
  unit->openSearchCollect = false;
  for (const Vec3 point : {kA, kB, kA}) ASSERT_TRUE(Reaches(*unit, point));

  unit->enemyCamp = {Hero().Owner().Get<PlayerUnit>()->camp};
  unit->openSearchMonster = true;
  PutHero(kStart);
  ASSERT_TRUE(RunUntil([] { return Hero().Numbers().hp < 100; }));
  EXPECT_FALSE(unit->ChangeNpcState(NpcStateEnum::Collect));

  Hero().Numbers().dmg = 60.9f;
  unit->BeHurt(Hero().Owner().Get<PlayerUnit>(), {});
  EXPECT_EQ(unit->HP(), 40);
  unit->BeHurt(Hero().Owner().Get<PlayerUnit>(), {});
  RunFrames(2);
  EXPECT_FALSE(unit->ChangeNpcState(NpcStateEnum::Patrol));
  EXPECT_TRUE(RunUntil([&] { return !unit; }, 6));
}

TEST_F(SensorUnitsTest, APatrolUnitWaitsForTheHeroStaysAtItsPointsAndEndsIdle) {
  auto& unit = Npc(kStart).Add<PatorlBaseUnit>();
  unit.patrolType = NpcPatrolType::Once;
  unit.patrolInfos = {{&Point(kA), 2}, {&Point(kB), 0}};
  RunSeconds(1);
  EXPECT_EQ(unit.currNpcState, NpcStateEnum::Idle);
  PutHero(kStart + Vec3{0, 0, 2});
  ASSERT_TRUE(RunUntil([&] { return unit.currNpcState == NpcStateEnum::Stay; }));
  RunSeconds(1.8);
  EXPECT_LT(Distance(unit.Owner().Position(), kA), 2.3f);
  ASSERT_TRUE(RunUntil([&] { return unit.currNpcState == NpcStateEnum::Idle; }));
  EXPECT_LT(Distance(unit.Owner().Position(), kB), 2.3f);
}

TEST_F(SensorUnitsTest, WalkersGoRoundFollowTheirCommanderAndWearATargetDown) {
  auto& round = Walker(kStart).Add<FixedPatrolUnit>();
  round.patrolPoints = {&Point(kA), &Point(kB)};
  for (const Vec3 point : {kA, kB, kA}) ASSERT_TRUE(Reaches(round, point));
  Destroy(&round.Owner());

  auto& commander = Walker(kStart).Add<FixedOncePatrolUnit>();
  commander.patrolPoints = {&Point(kA), &Point(kB)};
  auto& follower = Walker(kStart + Vec3{0, 0, 1}).Add<FixedOncePatrolPassiveUnit>();
  follower.commander = &commander;
  RunSeconds(1);
  commander.EnterTrigger(nullptr);
  for (const Vec3 point : {kA, kB}) ASSERT_TRUE(Reaches(follower, point));

  auto& chaser = Walker(kStart).Add<BattlePatrolUnit>();
  chaser.patrolPoints = {&Point({45, 0, 4})};
  RunFrames(3);
  chaser.battleTarget = Hero().Owner().Get<PlayerUnit>();
  Hero().Numbers().hp = 3;
  ASSERT_TRUE(RunUntil([&] { return !chaser.battleTarget; }));
  EXPECT_EQ(Hero().Numbers().hp, -1);
  EXPECT_TRUE(Reaches(chaser, {45, 0, 4}));
}

TEST_F(SensorUnitsTest, ARandomPatrolNeverStopsAndKeepsToItsCircle) {
  const Ref<RandomPatrolUnit> rambler = &Walker(kStart).Add<RandomPatrolUnit>();
  rambler->radius = 3;
  Vec3 last = kStart;
  float walked = 0, farthest = 0;
  for (int second = 0; second < 20; ++second) {
    RunSeconds(1);
    const Vec3 here = rambler->Owner().Position();
    walked += Distance(here, std::exchange(last, here));
    farthest = std::max(farthest, Distance(here, kStart));
  }
  EXPECT_GT(walked, 10);
  EXPECT_LT(farthest, 3.5f);
}

TEST_F(SensorUnitsTest, TriggersHintOnceAndRemoveCharactersThatAreToLeave) {
  const auto spot = [](Vec3 place, const char* what, json::object settings) {
    Build(json::object{{"position", {place.x, place.y, place.z}},
                       {"SphereCollider", json::object{{"isTrigger", true}, {"radius", 1}}},
                       {what, std::move(settings)}});
  };
  PostedMessages hints({TeachLogPanel::ShowOff});
  spot(kA, "OffLineLogTrigger", {{"showTxtId", 2101}});
  spot(kB, "OffLineLogTrigger", {{"type", "Time"}, {"time", 2}});
  spot(kB, "OffLineDesTrigger", {});
  const Ref<Object> stays = &Npc(kB + Vec3{0, 0, 3}), leaves = &Npc(kB + Vec3{0, 0, -3});
  leaves->Get<NPCOfflineView>()->needDesInTrigger = true;
  RunSeconds(1);
  EXPECT_EQ(hints.all.size(), 0u);
  RunSeconds(2);
  EXPECT_EQ(hints.all.size(), 1u) << "the one that waits for its time";

  for (const Ref<Object>& npc : {stays, leaves}) npc->SetPosition(kB);
  RunSeconds(0.5);
  EXPECT_TRUE(stays);
  EXPECT_FALSE(leaves);
  for (const Vec3 place : {kA, kStart, kA}) {
    PutHero(place);
    RunSeconds(0.5);
    EXPECT_EQ(hints.all.size(), 2u);
  }
}

TEST_F(SensorUnitsTest, ADazedUnitShowsItsPictureAndTurnsWhileTheHeroIsNear) {
  Object::Create("Cases").Add<CaseUIManager>();
  Object& picture = Build(json::object{{"use", "Icon"}, {"icon", "search"}, {"DazeUI", json::object()}});
  auto& unit = Npc(kStart).Add<DazeUnit>();
  unit.player = &Hero().Owner();
  RunFrames(2);
  EXPECT_FALSE(picture.IsActive());
  PutHero(kStart + Vec3{3, 0, 0});
  RunSeconds(1);
  EXPECT_TRUE(picture.IsActive());
  EXPECT_GT(unit.Owner().Forward().x, 0.99f);
  PutHero(kB);
  EXPECT_FALSE(picture.IsActive());
}

TEST_F(SensorUnitsTest, EventsReachTheChosenUnitsOnceEach) {
  auto &first = Point({}).Add<SensorUnit>(), &second = Point({}).Add<SensorUnit>();
  auto& centre = NpcEasyMsgEventCenter::Instance();
  std::string heard;
  const auto listen = [&](SensorUnit& unit, char name) {
    centre.AddNpcEvent(NpcEventType::ObjBeHurt, &unit,
                       INpcOnEvent(&unit, [&heard, name](NpcEventType, const script::Value&) { heard += name; }));
  };
  listen(first, 'a');
  listen(second, 'b');
  EXPECT_THROW(listen(first, 'c'), std::invalid_argument);
  centre.DispachNpcEvent(NpcEventType::ObjHPLessThanHalf, {});
  centre.DispachNpcEvent(NpcEventType::ObjBeHurt, {});
  centre.DispachNpcEventWithPassCheck(NpcEventType::ObjBeHurt, {}, {&second});
  centre.RemoveNpcEvent(NpcEventType::ObjBeHurt, &second);
  centre.DispachNpcEvent(NpcEventType::ObjBeHurt, {});
  EXPECT_EQ(heard, "abba");
}

TEST_F(SensorUnitsTest, TheIconWalksTheTreeDownAcrossAndUp) {
  const auto point = [](const char* name, int x, int y, json::array children = {}) {
    return json::object{{"name", name},
                        {"Rectangle", {{"x", x}, {"y", y}, {"width", 0}, {"height", 0}}},
                        {"HouseMapWayPoint", json::object()},
                        {"children", children}};
  };
  json::object node =
      point("Map", 0, 0,
            {point("StartPoint", 0, 0, {point("hall", 0, 50, {point("west", -80, 0), point("east", 80, 0)})}),
             point("Icon", 0, 0)});
  node["HouseMapWayPointMap"] = json::object();
  auto& map = *Build(node, world.FindByTag("MainCanvas")).Get<HouseMapWayPointMap>();
  RunFrames(2);
  map.ShowMap(map.Owner().FindChild("Icon")->Get<ui::Rectangle>());
  const std::pair<const char*, std::vector<std::string>> walks[] = {
      {"west", {"StartPoint", "hall", "west"}}, {"east", {"west", "hall", "east"}}, {"hall", {"east", "hall"}}};
  for (const auto& [goal, expected] : walks) {
    HouseMapWayPoint& end = *map.GetHouseMapWayPoint(goal);
    end.FindPath(nullptr);
    map.startPoint->FindPath(nullptr);  // dropped: it is walking
    std::vector<std::string> passed;
    for (const Ref<HouseMapWayPoint>& each : map.path) passed.push_back(each->Owner().name);
    EXPECT_EQ(passed, expected);
    ASSERT_TRUE(RunUntil([&] { return !map.isMove; }));
    EXPECT_LE((map.playerIcon->AnchoredPosition() - end.recttransform()->AnchoredPosition()).Length(), 5);
  }
}

}  // namespace
}  // namespace game::offline
