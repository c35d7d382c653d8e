// However an outing ends, its haul reaches the player once, and the hero is home.
#include "game/data/player/PlayerInfo.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/NetBehaviour.h"
#include "tests/game/outings/OutingStory.h"

namespace game {
namespace {

// The order carries meaning. BringsBagHome takes everything from CutLine on as an ending that
// keeps the bag, and the drive story treats everything from RestartBeforeTheReport on as a
// restart. A new ending must stand on the right side of both borders, and must be added to the
// ENUM line and to the lists at the end as well.
enum class Ending { Death, GivingUp, CutLine, LostReport, LostAnswer, ServerError, RestartBeforeTheReport, Restart };
ENUM(Ending, Death, GivingUp, CutLine, LostReport, LostAnswer, ServerError, RestartBeforeTheReport, Restart)

class EndingsStory : public OutingStory, public testing::WithParamInterface<Ending> {
 protected:
  static bool BringsBagHome() { return GetParam() >= Ending::CutLine; }

  // `leave` takes the hero home with the bag, which `report` tells the server of.
  void End(const char* report, FunctionRef<void()> die, FunctionRef<void()> leave) {
    // The faults are set before the hero leaves, because `leave` is what sends the report. DropAt
    // loses the report itself. DropAfter loses the answer, so the server may have booked the haul
    // already, and a repeated report must not book it again.
    services::Faults& faults = servers->Faults();
    switch (GetParam()) {
      case Ending::Death:
        return die();
      case Ending::GivingUp:
        return GiveUp();
      case Ending::CutLine:
        // The line is cut half a second before the departure, not in the middle of the report.
        DropLines();
        RunSeconds(0.5, 0.1);
        return leave();
      case Ending::LostReport:
        faults.DropAt(report);
        return leave();
      case Ending::LostAnswer:
        faults.DropAfter(report);
        return leave();
      case Ending::ServerError:
        faults.AnswerWith(report, 500);
        return leave();
      // Here the hero has left and the report has been lost when the game is started anew. Plain
      // Restart shares the last three steps but never calls `leave`, so the game ends while the
      // hero is still out, and the bag is due all the same.
      case Ending::RestartBeforeTheReport:
        faults.DropAt(report);
        leave();
        RunSeconds(3, 0.1);
        [[fallthrough]];
      case Ending::Restart:
        Quit();
        Launch();
        SignIn();
    }
  }
};

TEST_P(EndingsStory, OfAStop) {
  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  FindSomething();
  // Reckoned before the ending, while the bag can still be read. Death and GivingUp leave the
  // player with what was owned before; every other ending adds the bag.
  const Goods due = BringsBagHome() ? Sum(Owned(), InBag()) : Owned();
  End(
      "logic.dungeonHandler.singleFinish", [] { ASSERT_TRUE(LetHeroDie()); }, [this] { LeaveByTheExit(); });
  ComeHome();
  EXPECT_EQ(Owned(), due);
}

TEST_P(EndingsStory, OfTheIsland) {
  EnterIsland();
  ASSERT_TRUE(IslandPlayer::TakeSomeLoot());
  ASSERT_FALSE(InIslandBag().empty());
  Goods due = Owned();
  // On the island giving up is the ordinary way to leave, as the `leave` below shows, so it keeps
  // the bag too. Death alone loses it.
  if (BringsBagHome() || GetParam() == Ending::GivingUp) due = Sum(due, InIslandBag());
  const auto die = [] {
    // LetHeroDie fails when there are no monsters, so the hero first crosses from island 0 to the
    // next.
    ASSERT_TRUE(IslandPlayer::Cross(0)) << "there are no monsters on the first island";
    ASSERT_TRUE(IslandPlayer::LetHeroDie());
  };
  End("logic.islandHandler.finish", die, [] { GiveUp(); });
  ComeHome();
  EXPECT_EQ(Owned(), due);
}

// What is in the boot comes home in every case.
TEST_P(EndingsStory, OfADriveAtItsSecondStop) {
  DriveOnceAndFindSomething();
  DriveOn();
  FindSomething();
  // The finds of the first stop lie in the boot and count in all eight endings. Those of the
  // second are still in the bag, and count from CutLine on.
  Goods due = Sum(Owned(), InTheBoot());
  if (BringsBagHome()) due = Sum(due, InBag());
  End(
      "logic.dungeonHandler.finishFight", [] { ASSERT_TRUE(LetHeroDie()); }, [this] { LeaveByTheExit(); });
  // From CutLine to ServerError the hero leaves the stop by its exit and is back on the map, with
  // the drive home still to come. The other endings go straight to ComeHome.
  if (BringsBagHome() && GetParam() < Ending::RestartBeforeTheReport) {
    AwaitMap();
    DriveHome();
  }
  ComeHome();
  EXPECT_EQ(Owned(), due);
}

// A suite of its own, so that it can run with fewer endings than the stories above.
struct WayHomeStory : EndingsStory {};

TEST_P(WayHomeStory, OfADriveFromTheMap) {
  DriveOnceAndFindSomething();
  const Goods due = Sum(Owned(), InTheBoot());
  // Nothing can kill the hero on the map. `die` may be empty because Death is not among the
  // endings this suite runs with.
  End(
      "logic.dungeonHandler.finish", [] {}, [this] { DriveHome(); });
  const auto isHome = [] { return GameScene::CurrentGSID() == GameSceneID::Main_Motel; };
  // Each of the ten rounds waits for the motel or a message. If neither comes, the round is spent
  // and the next one waits again. After a message the hero gets a moment to arrive unaided before
  // DriveHome is called again, since by then there may be no map to leave.
  for (int attempt = 0; attempt < 10 && !isHome(); ++attempt) {
    if (!WaitUntil([&] { return isHome() || MsgBoxTipView::IsUp(); }, 6) || isHome()) continue;
    ReadNotice();  // the report has failed, so the player tries again later
    if (!WaitUntil(isHome, 2)) DriveHome();
  }
  ComeHome();
  EXPECT_EQ(Owned(), due);
}

std::string NameOf(const testing::TestParamInfo<Ending>& ending) {
  return std::string(EnumName(ending.param));
}

// `mission` is what SetOut asks for, `route` the call whose answer gets lost, and `scene` where
// the second try must arrive. The scene also names the test.
struct Departure {
  const char* mission;
  const char* route;
  GameSceneID scene;
};

struct LostDepartureStory : OutingStory, testing::WithParamInterface<Departure> {};

TEST_P(LostDepartureStory, TheHeroTurnsRoundAndMayGoAgainAtNoCost) {
  const auto& [mission, route, scene] = GetParam();
  // Taken before the first try, so petrol paid for the failed departure would show as a difference
  // after ComeHome.
  const int fuel = Stock::Count(IdentityValueType::Energy);
  servers->Faults().DropAfter(route);
  SetOut(mission);
  RunSeconds(12, 0.1);
  ComeHome();
  EXPECT_EQ(Stock::Count(IdentityValueType::Energy), fuel);
  // The same route is called again and must get through this time, so the fault is relied on to
  // strike a single call.
  SetOut(mission);
  ArriveAt(scene);
}

INSTANTIATE_TEST_SUITE_P(
    To, LostDepartureStory,
    testing::Values(Departure{"The picnic place", "logic.dungeonHandler.singleStart", GameSceneID::OffLine_PVE},
                    Departure{"A drive", "logic.dungeonHandler.start", GameSceneID::MainBuild_OffLineMap},
                    Departure{"The island", "logic.islandHandler.start", GameSceneID::PVE_Fuel_Beh}),
    [](const auto& departure) { return std::string(EnumName(departure.param.scene)); });

TEST_F(OutingStory, ALegWhoseAnswerIsLostBurnsItsPetrolOnce) {
  SetOut("A drive");
  ArriveAt(GameSceneID::MainBuild_OffLineMap);
  RunSeconds(2, 0.05);
  // Read on the map before the leg is ordered, as the starting point for the sum at the end.
  const float tank = model::Dungeon().currGas;
  servers->Faults().DropAfter("logic.dungeonHandler.startFight");
  ChooseAPin();
  Player::Click("ToNext");
  // The count of retries shows that the answer was really lost. Without this wait the story could
  // pass on a leg that went smoothly.
  ASSERT_TRUE(WaitUntil([] { return NetBehaviour::Instance()->retry > 0; }));
  AwaitQuietLine();
  ReadNotice();
  DriveOn();
  const DungeonInfo& drive = model::Dungeon();
  // A leg of distance 50 burns 0.14 * 50 = 7. Burnt twice it would be 14, far outside the
  // tolerance of 0.01.
  EXPECT_NEAR(drive.currGas, tank - 0.14f * float(drive.pointData.distance), 0.01f);
  EXPECT_TRUE(InStep());
}

// The hero may stand at the portal already. The next day nothing may be left of the order.
struct DuskStory : OutingStory, testing::WithParamInterface<const char*> {};

TEST_P(DuskStory, AHeroWhoHasNotLeftByDuskStaysAtHome) {
  SetOut(GetParam());
  RunSeconds(3, 0.1);
  servers->SkipTime(model::Player().endTime);
  Await("word of the night", [] { return UIWindows::IsVisible(WindowID::NightBeginePanel); });
  RunSeconds(15, 0.1);
  ComeHome();
  const DungeonInfo& outing = model::Dungeon();
  // None of the three marks of an outing may remain, whichever of the four missions was ordered.
  EXPECT_FALSE(outing.recordOfflineMapCancel || outing.isMap || outing.isSingle);
  // Spendable equals the count when no petrol is held back for the cancelled outing.
  EXPECT_EQ(Stock::Spendable(IdentityValueType::Energy), Stock::Count(IdentityValueType::Energy));
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::NightBeginePanel));
}

INSTANTIATE_TEST_SUITE_P(To, DuskStory, testing::Values("The picnic place", "A drive", "The island", "The station"),
                         [](const auto& mission) {
                           // GoogleTest accepts no spaces in the name of a parameter, so "The
                           // picnic place" becomes "Thepicnicplace".
                           std::string name = mission.param;
                           std::erase(name, ' ');
                           return name;
                         });

TEST_F(OutingStory, DuskFallsOnTheRoadAndTheBootIsHomeBeforeTheNight) {
  DriveOnceAndFindSomething();
  DriveOn();
  // The bag is left out: nothing was picked up at the second stop, and giving up would lose it
  // anyway.
  const Goods due = Sum(Owned(), InTheBoot());
  servers->SkipTime(model::Player().endTime);
  RunSeconds(2, 0.1);
  servers->Faults().AnswerLate("logic.dungeonHandler.finish", std::chrono::seconds(2));  // the evening does not wait
  GiveUp();
  ComeHome();
  EXPECT_EQ(Owned(), due);
  Await("word of the night", [] { return UIWindows::IsVisible(WindowID::NightBeginePanel); });
}

using enum Ending;
INSTANTIATE_TEST_SUITE_P(By, EndingsStory,
                         testing::Values(Death, GivingUp, CutLine, LostReport, LostAnswer, ServerError,
                                         RestartBeforeTheReport, Restart),
                         NameOf);
// Death is missing because this story has no way to die, and its `die` does nothing.
INSTANTIATE_TEST_SUITE_P(By, WayHomeStory,
                         testing::Values(GivingUp, CutLine, LostReport, LostAnswer, ServerError, Restart), NameOf);

}  // namespace
}  // namespace game
