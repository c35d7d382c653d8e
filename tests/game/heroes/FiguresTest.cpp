// The heroes' figures and the dog in the real motel.
#include "game/base/heroes/DogMoveAI.h"
#include "game/base/heroes/NpcView.h"
#include "game/data/Model.h"
#include "game/data/depot/EmblemInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/tables/rows/BuildType.h"
#include "tests/support/MotelTest.h"
#include "tests/support/PostedMessages.h"

namespace game {
namespace {

// Drives the motel's own figure manager with orders, nights and mornings, and reads the outcome
// off the figures after letting game time pass. Orders go in as NpcEvent messages, through
// NpcMgr::Order or as a request run on a component. The manager moves the figure, and the tests
// look at its position, its animation, the pump's inTaskWork flag and the count of finished
// requests. The helpers look the figure up afresh on every call, so they also follow one that was
// removed and added again. Expectations made without running frames in between check what an order
// does at once.
class FiguresTest : public MotelTest {
 protected:
  static constexpr int kDot = 1001;

  static NpcMgr& Figures() { return *Motel().npcMgr; }
  static NpcView& Figure(int heroId = kDot) { return *Figures().currActiveNpc.Get(heroId); }
  // A figure can be hidden in two ways, by being inactive or by having a scale of zero, so both
  // have to be ruled out.
  static bool IsSeen(int heroId = kDot) {
    return Figure(heroId).Owner().IsActive() && Figure(heroId).Owner().LocalScale() != Vec3{};
  }
  static std::string Playing() { return Figure().ctrl->anim->CurrentState().tag; }
  // Sends the bare message with no callback attached, so the place may be any point and not just a
  // building's work point. The seat is where the hero ends up after reaching the place, such as
  // the bed beside its use point.
  static void Tell(NpcAiState state, Vec3 place, Vec3 seat = {}) {
    const NpcMsgBase order{kDot, state, place, {}, seat, {}};
    MsgCenter::SendMsgEasy(NpcEvent::SetNpcWork, order);
  }
  // Asks for exactly one entry, so a hero who was put on the free list twice fails as well as one
  // who is missing.
  static bool IsFree(int heroId = kDot) { return std::ranges::count(model::Heroes().GetFreeHeros(), heroId) == 1; }
  [[nodiscard]] bool Arrives() {
    return RunUntil([] { return !Figure().IsOnTheWay(); }, 30);
  }
};

TEST_F(FiguresTest, HeroesWithoutOrdersWanderOnFreeGroundSleepAndGetUp) {
  // Keyed by the figure's place in Values(), not by hero id. Adding up sixty one-second distances
  // also credits a hero who wanders in a circle and ends where the walk began.
  Dictionary<int, float> walked;
  for (int look = 0; look < 60; ++look) {
    const auto figures = Figures().currActiveNpc.Values();
    std::vector<Vec3> before;
    for (const auto& figure : figures) before.push_back(figure->Owner().Position());
    RunSeconds(1, 0.05);
    for (size_t i = 0; i < figures.size(); ++i) walked[int(i)] += Distance(before[i], figures[i]->Owner().Position());
  }
  for (const auto& [hero, metres] : walked) EXPECT_GT(metres, 3) << hero;

  // Taken before the order to sleep, because LastSeenAt must still give this very point when the
  // figure has been out of sight for seconds.
  const Vec3 bedtime = Figure().Owner().Position();
  Figures().NpcToSleep();
  MsgCenter::SendMsgEasy(NpcEvent::StopNpcWork, kDot);  // as when a job ends at night
  RunSeconds(8, 0.05);
  EXPECT_FALSE(IsSeen());
  EXPECT_FALSE(Figures().dogAI);
  EXPECT_EQ(Figure().LastSeenAt(), bedtime);

  Figures().NpcToBorn();
  // Getting up takes time: nobody may be seen after 2.5 seconds, and everybody must be after 6.5
  // in all.
  RunSeconds(2.5, 0.05);
  EXPECT_FALSE(IsSeen());
  RunSeconds(4, 0.05);
  for (const auto& [id, figure] : Figures().currActiveNpc) EXPECT_TRUE(IsSeen(id)) << id;
  EXPECT_TRUE(Figures().dogAI);
  EXPECT_EQ(TakeErrors(), std::vector<std::string>());
}

TEST_F(FiguresTest, AnOrderedHeroRunsToTheBuildingHammersAndThenTheRequestLeaves) {
  const auto pump = Building(BuildType::WaterPump);
  int sent = 0;
  NpcMgr::Order(NpcAiState::WorkRepair, kDot, *pump, [&sent] { ++sent; });
  EXPECT_TRUE(pump->inTaskWork);
  EXPECT_FALSE(IsFree());
  ASSERT_TRUE(Arrives());
  // One second after arrival the hammer is out and the request is still held back. At 2.5 seconds
  // it has left, once, and the hammer is put away.
  RunSeconds(1);
  EXPECT_LE(Distance(Figure().Owner().Position(), CellOf(BuildType::WaterPump).GetWorkPoint(1).position), 0.11f);
  EXPECT_EQ(Playing(), "Repair");
  EXPECT_TRUE(Figure().hammerObj->IsActive());
  EXPECT_EQ(sent, 0);
  RunSeconds(1.5);
  EXPECT_EQ(sent, 1);
  EXPECT_FALSE(Figure().hammerObj->IsActive());
}

TEST_F(FiguresTest, AHeroWhoseGoalIsBuiltOverDoesNotRunOnTheSpotBesideIt) {
  // The goal is the building's own position, which its walls cover, so the hero can only end up
  // near it.
  Tell(NpcAiState::WorkRepair, CellOf(BuildType::WaterPump).Owner().Position());
  int framesOnTheSpot = 0;
  Vec3 last = Figure().Owner().Position();
  const auto arrives = [&] {
    const Vec3 here = Figure().Owner().Position();
    // Adds one for each frame that ends exactly where the frame before it did. The exchange stores
    // the new position in the same step, so `last` also holds the final position for the distance
    // check below.
    framesOnTheSpot += here == std::exchange(last, here);
    return !Figure().IsOnTheWay();
  };
  ASSERT_TRUE(RunUntil(arrives, 30));
  EXPECT_LT(framesOnTheSpot, 10);
  EXPECT_LT(Distance(last, CellOf(BuildType::WaterPump).Owner().Position()), 5);
}

TEST_F(FiguresTest, AHeroWhosePlaceIsTakenWorksBesideIt) {
  const FigurePoint work = CellOf(BuildType::WaterPump).GetWorkPoint(1);
  // Occupies the work point before anyone is sent there. The first hero then finds the old man in
  // the way, and the second finds both of them.
  OldMan().SetPosition(work.position);
  for (const int hero : {kDot, kDot + 1}) {
    MsgCenter::SendMsgEasy(NpcEvent::SetNpcWork, NpcMsgBase{hero, NpcAiState::WorkRepair, work.position, work.lookAt});
    ASSERT_TRUE(RunUntil([&] { return !Figure(hero).IsOnTheWay(); }, 30));
  }
  RunSeconds(2, 0.05);
  const Vec3 places[] = {OldMan().Position(), Figure(kDot).Owner().Position(), Figure(kDot + 1).Owner().Position()};
  for (const auto& [one, other] : {std::pair{0, 1}, {0, 2}, {1, 2}})
    EXPECT_GT(Distance(places[one].Flat(), places[other].Flat()), 0.8f) << one << " and " << other;
  EXPECT_LT(Distance(places[0], work.position), 0.1f) << "the player alone moves the old man";
  EXPECT_EQ(Playing(), "Repair");
}

TEST_F(FiguresTest, AnEmblemMakesTheWorkQuicker) {
  constexpr int kBestBuilder = 11010;
  // Placed directly in the model before the order is given. The request then leaves between 1 and
  // 1.6 seconds after arrival, ahead of the usual two.
  model::Emblems().emblemDic[kDot].Set(EmblemType::Build_BuildAbility, kBestBuilder);
  int sent = 0;
  NpcMgr::Order(NpcAiState::WorkRepair, kDot, *Building(BuildType::WaterPump), [&sent] { ++sent; });
  ASSERT_TRUE(Arrives());
  RunSeconds(1);
  EXPECT_EQ(sent, 0);
  RunSeconds(0.6);
  EXPECT_EQ(sent, 1) << "without it, two seconds";
}

TEST_F(FiguresTest, AnOrderEndsWhateverHappens) {
  const auto pump = Building(BuildType::WaterPump);
  Object& point = *CellOf(BuildType::WaterPump).Owner().FindChild("WorkPoint1");
  const Vec3 proper = point.Position();
  Object& window = Object::Create("Window");
  auto& caller = window.Add<Component>();
  // `before` runs ahead of the request, and `onTheWay` three frames after it, when the hero has
  // already been sent.
  struct Mishap {
    const char* name;
    std::function<void()> before, onTheWay;
  };
  // The rows share one motel and run in this order. "no figure" takes no step of its own, so it
  // has to stay right behind the row that removes the figure.
  const Mishap mishaps[] = {
      {"a point on the roof",
       [&] {
         point.SetPosition(proper + Vec3{0, 3, 0});
       },
       [] {}},
      {"a point inside the walls", [&] { point.SetLocalPosition({}); }, [] {}},
      {"a point beyond the fence",
       [&] {
         point.SetPosition({200, 0, 200});
       },
       [] {}},
      {"asleep", [] { Figures().NpcToSleep(); }, [] {}},
      {"not up yet", [] { Figures().NpcToBorn(); }, [] {}},
      {"nightfall", [] {}, [] { Figures().NpcToSleep(); }},
      {"legs that a script has stopped", [] {}, [] { Figure().ctrl->move->speed = 0.001f; }},
      {"the window goes", [] {}, [&] { window.SetActive(false); }},
      {"the figure goes", [] {}, [] { Figures().RemoveNpc(kDot); }},
      {"no figure", [] {}, [] {}},
  };
  for (const Mishap& mishap : mishaps) {
    SCOPED_TRACE(mishap.name);
    int sent = 0;
    // Undoes what an earlier row may have changed: the window was switched off, or the work point
    // was moved.
    window.SetActive(true);
    point.SetPosition(proper);
    mishap.before();
    // Run on the window's component and not on the motel, so that a row can switch off the very
    // object that carries the request.
    caller.Run(Figures().InvokeRequest(NpcAiState::WorkMake, kDot, BuildCell::Of(*pump), [&sent] { ++sent; }));
    RunFrames(3);
    mishap.onTheWay();
    // Allows up to 35 seconds but stops after the second in which the callback came. The assertion
    // asks for exactly one call, so two within that second would fail.
    for (int second = 0; second < 35 && sent == 0; ++second) RunSeconds(1, 0.05);
    ASSERT_EQ(sent, 1);
    EXPECT_FALSE(pump->inTaskWork);
    EXPECT_TRUE(IsFree());
    // Gets everybody up again after the rows that put the heroes to bed; 6.5 seconds is the time
    // the first test allows for it.
    Figures().NpcToBorn();
    RunSeconds(6.5, 0.05);
  }

  int sent = 0;
  NpcMgr::Order(NpcAiState::WorkMake, 1002, *pump, [&sent] { ++sent; });
  // No frame runs after this, so leaving the scene must itself send the request, clear the pump's
  // flag and free the hero.
  Motel().ToScene(GameSceneID::Login);
  EXPECT_EQ(sent, 1);
  EXPECT_FALSE(pump->inTaskWork);
  EXPECT_TRUE(IsFree(1002));
}

TEST_F(FiguresTest, AHeroWhoGetsOffTheBedWalksFromItsSideToTheNextOrder) {
  BuildCell& room = CellOf(BuildType::TreatMent);
  const Vec3 side = room.GetUsePoint(0).position, bed = room.GetActPoint(0).position;
  Tell(NpcAiState::Treat, side, bed);
  ASSERT_TRUE(Arrives());
  RunSeconds(1);
  // The hero walked to the side of the bed but is compared exactly with the bed, so arriving
  // includes being put on the seat.
  EXPECT_EQ(Figure().Owner().Position(), bed);
  EXPECT_EQ(Playing(), "Treatment");

  Figures().RemoveNpc(kDot);
  Figures().AddNewNpc(kDot);
  EXPECT_EQ(Figure().Owner().Position(), bed) << "a new figure takes up the order";

  Tell(NpcAiState::WorkMake, CellOf(BuildType::WaterPump).GetWorkPoint(0).position);
  // Checked before any frame runs: the new order first puts the hero back at the side of the bed,
  // from where the walk starts.
  EXPECT_LE(Distance(Figure().Owner().Position(), side), 0.11f);
  ASSERT_TRUE(Arrives());
  EXPECT_LE(Distance(Figure().Owner().Position(), Figure().currNpcData->currPos), 0.11f);
}

TEST_F(FiguresTest, AHeroWhoWasOutOverNightIsSeenAgainOnComingHome) {
  for (const NpcAiState outing : {NpcAiState::GoPVP, NpcAiState::GoPVE}) {
    // Created anew for each outing, so the count of one portal message covers this outing alone.
    PostedMessages portal({BuildObj::SetPortalMove});
    Tell(outing, OldMan().Position());
    ASSERT_TRUE(Arrives());
    EXPECT_EQ(portal.all.size(), 1u);
    Figures().NpcToSleep();
    Figures().NpcToBorn();
    // Seven seconds is longer than the others need to get up, so a hero still unseen by then is
    // away and not merely asleep.
    RunSeconds(7, 0.05);
    EXPECT_FALSE(IsSeen());
    MsgCenter::SendMsgEasy(NpcEvent::StopNpcWork, kDot);
    EXPECT_TRUE(IsSeen());
    const Vec3 door = Figure().Owner().Position();
    // The hero must reappear on ground that the path search accepts, or could never walk away from
    // the door.
    EXPECT_TRUE(Motel().CheckAStarPos(door));
    EXPECT_TRUE(RunUntil([door] { return Figure().Owner().Position() != door; }, 60));
  }
}

TEST_F(FiguresTest, TheDogWaitsForTheOldManEatsLeavesAndComesRunningBack) {
  // The Ref turns false once the dog is destroyed, which is how the wait below notices that it has
  // left.
  const Ref<DogMoveAI> dog = Figures().dogAI;
  ASSERT_EQ(dog->Owner().name, "GermanShepherdLP(Clone)");
  OldMan().SetPosition(CellOf(BuildType::Cook).GetWorkPoint(1).position);  // away from the dog
  RunSeconds(20, 0.05);
  PostedMessages hud({UIMainPanel::ShowFeedingDogBtn});
  OldMan().SetPosition(dog->Owner().Position() + Vec3{0, 0, -0.5f});
  RunSeconds(0.5);
  const Vec3 beside = dog->Owner().Position();
  RunSeconds(1);
  EXPECT_EQ(dog->Owner().Position(), beside);
  EXPECT_EQ(hud.all.size(), 1u);

  dog->FeedingDog();
  // This flag makes the difference to the morning in the first test, where NpcToBorn brought the
  // dog back.
  model::Missions().dogAtHome = false;
  RunSeconds(4);
  EXPECT_EQ(dog->anim->CurrentState().name, "Eat");
  RunSeconds(2);
  EXPECT_EQ(dog->anim->CurrentState().name, "Run");
  ASSERT_TRUE(RunUntil([dog] { return !dog; }, 30));
  Figures().NpcToBorn();
  EXPECT_FALSE(Figures().dogAI) << "a morning does not end the dog's errand";

  model::Missions().dogAtHome = true;
  Figures().DogToBorn();
  // The argument sets how long the dog runs: it still runs after one second and walks after four.
  Motel().Run(Figures().DogReturnTimeRun2Wake(3));
  RunSeconds(1);
  EXPECT_EQ(Figures().dogAI->anim->CurrentState().name, "Run");
  RunSeconds(3);
  EXPECT_EQ(Figures().dogAI->anim->CurrentState().name, "Walk");
  EXPECT_EQ(TakeErrors(), std::vector<std::string>());
}

}  // namespace
}  // namespace game
