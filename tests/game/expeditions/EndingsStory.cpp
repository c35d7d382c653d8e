// However an outing ends, what the hero has brought out of it is the player's, once, and he is home.
#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/rules/HpService.h"
#include "game/data/player/PlayerInfo.h"
#include "game/expeditions/island/PVEScene.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/NetBehaviour.h"
#include "tests/game/expeditions/ExpeditionStory.h"

namespace game {
namespace {

// The order matters: BringsHisBag tests for the range from CutLine to RestartBeforeTheReport, so a
// new ending has to be put inside or outside it accordingly.
enum class Ending { Death, GivingUp, CutLine, LostReport, LostAnswer, ServerError, RestartBeforeTheReport, Restart };
// Repeats the names so that EnumName can turn an ending into a test's name; both lists must be
// kept alike.
ENUM(Ending, Death, GivingUp, CutLine, LostReport, LostAnswer, ServerError, RestartBeforeTheReport, Restart)

constexpr int kInTheBag = 2;

class EndingsStory : public ExpeditionStory, public testing::WithParamInterface<Ending> {
 protected:
  // Death and giving up forfeit the bag, and Restart quits without ever calling `leave`.
  static bool BringsHisBag() { return GetParam() >= Ending::CutLine && GetParam() <= Ending::RestartBeforeTheReport; }

  // `leave` takes him out with his bag, which `report` tells the server of.
  void End(const char* report, FunctionRef<void()> die, FunctionRef<void()> leave) {
    services::Faults& faults = servers->Faults();
    switch (GetParam()) {
      case Ending::Death:
        return die();
      case Ending::GivingUp:
        return GiveUp();
      case Ending::CutLine:
        servers->DropLines();
        RunSeconds(0.5, 0.1);
        return leave();
      case Ending::LostReport:
        // DropAt loses the report before the server has acted on it; DropAfter below loses only
        // the answer, so a repeated report must not be counted twice.
        faults.DropAt(report);
        return leave();
      case Ending::LostAnswer:
        faults.DropAfter(report);
        return leave();
      case Ending::ServerError:
        faults.AnswerWith(report, 500);
        return leave();
      case Ending::RestartBeforeTheReport:
        // The report is tried for three seconds in vain, and then the game restarts. The goods can
        // arrive only if the unsent report outlives the restart.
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

  void GiveUp() {
    Player::Press(Key::Escape);
    RunSeconds(0.5);
    Player::Click("btn_Back");
    RunSeconds(0.5);
    Player::Click("LeftOKBtn");
  }

  void DieAtTheStop() {
    Hero().BeHurt(World::Current().FindByType<offline::NPCOfflineView>(), 10000, offline::HurtSendType::Hurt, false);
  }
};

TEST_P(EndingsStory, OfAStop) {
  const int owned = Owned();
  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  Find(kInTheBag);
  End(
      "logic.dungeonHandler.singleFinish", [this] { DieAtTheStop(); }, [this] { LeaveByTheExit(); });
  ComeHome();
  // With two pieces in the bag, a report counted twice would give owned + 4 instead of owned + 2.
  EXPECT_EQ(Owned(), owned + (BringsHisBag() ? kInTheBag : 0));
}

TEST_P(EndingsStory, OfTheIsland) {
  const int owned = Owned();
  SetOut("The island");
  RunSeconds(11, 0.1);
  WaitForScene(GameSceneID::PVE_Fuel_Beh);
  auto& island = *GameScene::Scene<PVEScene>();
  // The scene may be current before it is ready, and the bag can be filled only once there is a
  // player.
  ASSERT_TRUE(RunUntil([&] { return island.sceneReady && island.player; }, 20));
  RunSeconds(1, 0.05);
  island.player->role().currItemBag[kRubbish].Set(1001, {kRubbish, 1001, kInTheBag});
  const auto die = [&] {
    BattleWorld::Scope scope(island.world());
    Service<HpService>().AddPlayerCurrHp(*island.player, -island.player->MaxHp());
    Service<HpService>().PerishIfSpent(*island.player);
  };
  End("logic.islandHandler.finish", die, [&] { island.DirectBackScene(); });
  ComeHome();
  // Unlike a stop, the island lets him keep the bag when he gives up.
  EXPECT_EQ(Owned(), owned + (BringsHisBag() || GetParam() == Ending::GivingUp ? kInTheBag : 0));
}

// What is in the boot comes home in any case.
TEST_P(EndingsStory, OfADriveAtItsSecondStop) {
  const int owned = Owned();
  DriveOnceAndFindSomething();
  DriveOn();
  Find(kInTheBag);
  End(
      "logic.dungeonHandler.finishFight", [this] { DieAtTheStop(); }, [this] { LeaveByTheExit(); });
  // After death, giving up or either restart he is not back at the map, so only the other four
  // endings have a drive home to make.
  if (BringsHisBag() && GetParam() != Ending::RestartBeforeTheReport) {
    AwaitMap();
    DriveHome();
  }
  ComeHome();
  // The one piece from the first stop counts for each ending; the two in the bag come on top,
  // giving owned + 3 or owned + 1.
  EXPECT_EQ(Owned(), owned + 1 + (BringsHisBag() ? kInTheBag : 0));
}

// A fixture of its own, so that it can be given a shorter list of endings than EndingsStory.
struct WayHomeStory : EndingsStory {};

TEST_P(WayHomeStory, OfADriveFromTheMap) {
  const int owned = Owned();
  DriveOnceAndFindSomething();
  // On the map there is nothing to die of, so the first function is empty and Death is not among
  // this story's endings.
  End(
      "logic.dungeonHandler.finish", [] {}, [this] { DriveHome(); });
  const auto isHome = [] { return GameScene::CurrentGSID() == GameSceneID::Main_Motel; };
  // Up to ten attempts: a notice means that the request failed. He reads it, gets two seconds to
  // arrive after all, and only then asks again.
  for (int attempt = 0; attempt < 10 && !isHome(); ++attempt) {
    if (!WaitUntil([&] { return isHome() || MsgBoxTipView::IsUp(); }, 6) || isHome()) continue;
    ReadNotice();  // it did not work, so he asks again after a while
    if (!WaitUntil(isHome, 2)) DriveHome();
  }
  ComeHome();
  EXPECT_EQ(Owned(), owned + 1);
}

std::string NameOf(const testing::TestParamInfo<Ending>& ending) {
  return std::string(EnumName(ending.param));
}

struct Departure {
  const char* mission;
  const char* route;
  GameSceneID scene;
};

struct LostDepartureStory : ExpeditionStory, testing::WithParamInterface<Departure> {};

TEST_P(LostDepartureStory, HeTurnsRoundAndMayGoAgainAtNoCost) {
  const auto& [mission, route, scene] = GetParam();
  const int fuel = Stock::Count(IdentityValueType::Energy);
  // The server has granted the departure but the client never hears of it, so any fuel spent has
  // to be back by the time he is home.
  servers->Faults().DropAfter(route);
  SetOut(mission);
  RunSeconds(12, 0.1);
  ComeHome();
  EXPECT_EQ(Stock::Count(IdentityValueType::Energy), fuel);
  SetOut(mission);
  ArriveAt(scene);
}

INSTANTIATE_TEST_SUITE_P(
    To, LostDepartureStory,
    testing::Values(Departure{"The picnic place", "logic.dungeonHandler.singleStart", GameSceneID::OffLine_PVE},
                    Departure{"A drive", "logic.dungeonHandler.start", GameSceneID::MainBuild_OffLineMap},
                    Departure{"The island", "logic.islandHandler.start", GameSceneID::PVE_Fuel_Beh}),
    [](const auto& departure) { return std::string(EnumName(departure.param.scene)); });

TEST_F(ExpeditionStory, ALegWhoseAnswerIsLostBurnsItsPetrolOnce) {
  SetOut("A drive");
  ArriveAt(GameSceneID::MainBuild_OffLineMap);
  RunSeconds(2, 0.05);
  const float tank = model::Dungeon().currGas;
  servers->Faults().DropAfter("logic.dungeonHandler.startFight");
  ChooseAPin();
  Player::Click("ToNext");
  // A rising retry shows that the loss was noticed; back at zero, the repeating is over.
  ASSERT_TRUE(WaitUntil([] { return NetBehaviour::Instance()->retry > 0; }));
  ASSERT_TRUE(RunUntil([] { return NetBehaviour::Instance()->retry == 0; }, 30));
  ReadNotice();
  DriveOn();
  const DungeonInfo& trip = model::Dungeon();
  // 0.14 is burnt per unit of distance: over 50 the tank loses 7, and a leg charged twice would
  // lose 14.
  EXPECT_NEAR(trip.currGas, tank - 0.14f * float(trip.pointData.distance), 0.01f);
  EXPECT_TRUE(InStep());
}

// He may stand at the portal already, and nothing may be left of the order the next day.
struct DuskStory : ExpeditionStory, testing::WithParamInterface<const char*> {};

TEST_P(DuskStory, WhoHasNotLeftByDuskStaysAtHome) {
  SetOut(GetParam());
  RunSeconds(3, 0.1);
  servers->SkipTime(model::Player().endTime);
  ASSERT_TRUE(RunUntil([] { return UIWindows::IsVisible(WindowID::NightBeginePanel); }, 20));
  // Long enough for a leftover order to send him off after all, if one had been kept.
  RunSeconds(15, 0.1);
  ComeHome();
  const DungeonInfo& trip = model::Dungeon();
  EXPECT_FALSE(trip.recordOfflineMapCancel || trip.isMap || trip.isSingle);
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::NightBeginePanel));
}

INSTANTIATE_TEST_SUITE_P(To, DuskStory, testing::Values("The picnic place", "A drive", "The island", "The station"),
                         [](const auto& mission) {
                           // Test names may not contain blanks: "A drive" becomes "Adrive".
                           std::string name = mission.param;
                           std::erase(name, ' ');
                           return name;
                         });

TEST_F(ExpeditionStory, DuskFallsOnTheRoadAndTheBootIsHomeBeforeTheNight) {
  const int owned = Owned();
  DriveOnceAndFindSomething();
  DriveOn();
  servers->SkipTime(model::Player().endTime);
  RunSeconds(2, 0.1);
  servers->Faults().AnswerLate("logic.dungeonHandler.finish", std::chrono::seconds(2));  // the evening does not wait
  // He dies at the second stop, so what counts is the single piece already in the boot.
  OffLineScene::Current()->CloseScene(OffLineScene::kDied);
  ComeHome();
  EXPECT_EQ(Owned(), owned + 1);
  EXPECT_TRUE(RunUntil([] { return UIWindows::IsVisible(WindowID::NightBeginePanel); }, 20));
}

using enum Ending;
INSTANTIATE_TEST_SUITE_P(By, EndingsStory,
                         testing::Values(Death, GivingUp, CutLine, LostReport, LostAnswer, ServerError,
                                         RestartBeforeTheReport, Restart),
                         NameOf);
INSTANTIATE_TEST_SUITE_P(By, WayHomeStory,
                         testing::Values(GivingUp, CutLine, LostReport, LostAnswer, ServerError, Restart), NameOf);

}  // namespace
}  // namespace game
