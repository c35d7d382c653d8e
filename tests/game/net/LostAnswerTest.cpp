// The server has carried out a request, and the line broke before its answer: the yard must still come to show the
// result.
#include <gmock/gmock.h>

#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/ArmInfo.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/net/NetBehaviour.h"
#include "game/net/requests/BuildingRequests.h"
#include "services/motel/NewAccount.h"
#include "services/motel/Placement.h"
#include "services/production/Armoury.h"
#include "tests/support/MotelTest.h"

namespace game {
namespace {

// The account is changed directly on the server, and the game learns of it when it comes back
// after a broken line. The shared steps are in LoseTheAnswer.
class LostAnswerTest : public MotelTest {
 protected:
  LostAnswerTest() {
    OnServer([](services::Player& player) {
      // The old stacks of types 14 to 17 go first, so that none of these items ends up in two
      // stacks when 1000 of each are added.
      std::erase_if(player.account.items,
                    [](const auto& stack) { return stack.itemType >= 14 && stack.itemType <= 17; });
      for (const int type : {14, 15, 16, 17})
        for (int id = 1001; id < 1040; ++id) player.account.items.push_back({type, id, 1000});
      player.account.resource.water = 1000;
    });
  }

  // Takes the place of the base class's OnServer within this class. It only lends the account to
  // the function and tells no listeners itself, so a change made here needs a new connection to
  // reach the game.
  void OnServer(const std::function<void(services::Player&)>& readOrChange) {
    servers->WithAccount(model::Login().UserID, [&](services::Account& account) {
      services::Player player(account, design_, noOtherAccounts_);
      readOrChange(player);
    });
  }

  // AtAFreePlace fills in a place where the server accepts a new building of that type.
  template <class Request>
  Request AtAFreePlace(BuildType type) {
    // The last fitting place wins, since the loops run to their end. If nothing fits, the request
    // keeps its default position.
    Request request;
    OnServer([&](services::Player& player) {
      services::Building building{.buildingID = int(type)};
      for (building.posX = 0; building.posX < 100; ++building.posX)
        for (building.posZ = 0; building.posZ < 100; ++building.posZ)
          if (services::Fits(player, building)) std::tie(request.posX, request.posZ) = {building.posX, building.posZ};
    });
    return request;
  }

  // Arranges the fault before sending, since it must be in place when the server handles the
  // action. The name is the last part of the route, as in logic.buildHandler.move.
  void LoseTheAnswer(const std::string& action, FunctionRef<bool()> send) {
    servers->Faults().DropAfter("logic.buildHandler." + action);
    ASSERT_TRUE(send());
    // Shows that the request is out and has no answer. Waiting for a quiet line straight away
    // could end before anything had broken.
    ASSERT_TRUE(WaitUntil([] { return !NetBehaviour::Instance()->Unanswered().empty(); }));
    AwaitQuietLine();
    RunFrames(2);
    // One figure for each building: a figure left over from a torn one, or a second one for the
    // same building, would upset the count.
    EXPECT_EQ(world.FindAllByType<BuildCell>().size(), model::Buildings().allBuildings.Size());
    EXPECT_TRUE(InStep());
    EXPECT_THAT(TakeErrors(), testing::IsEmpty());
  }

 private:
  const services::Design design_{content};
  const services::AccountStore noOtherAccounts_{home / "nobody.jsonl"};
};

TEST_F(LostAnswerTest, ABuildingRisesMovesAndGoes) {
  constexpr BuildType kType = BuildType::Cook;
  const auto kitchen = Building(kType);
  AppointedPersonRequest job;
  job.buildingGUID = kitchen->buildingGUID;

  const int level = kitchen->BuildingLv();
  // This reference turns false when the figure is destroyed, which shows below that the upgrade
  // has replaced the figure.
  const Ref<BuildCell> oldFigure = &CellOf(kType);
  LoseTheAnswer("upgrade", [&] { return job.Request(BuildState::LevelUping); });
  EXPECT_EQ(kitchen->BuildingLv(), level + 1);
  EXPECT_EQ(kitchen->curHp, kitchen->maxHP);
  EXPECT_FALSE(oldFigure);

  // The place is searched only now, after the upgrade, so it fits the yard as it stands at the
  // move.
  auto move = AtAFreePlace<MoveConstructionRequest>(kType);
  move.buildingGUID = kitchen->buildingGUID;
  LoseTheAnswer("move", [&] { return move.Request(); });
  EXPECT_EQ(CellOf(kType).node, (Int2{move.posX, move.posZ}));

  LoseTheAnswer("tear", [&] { return job.Request(BuildState::Tearing); });
  // The kitchen object is still held here, so its GUID can be read although the building has left
  // the model.
  EXPECT_FALSE(model::Buildings().Find(kitchen->buildingGUID));
}

TEST_F(LostAnswerTest, ANewBuildingAppearsAndIsFinishedInItsTime) {
  auto build = AtAFreePlace<BuildConstructionRequest>(BuildType::Desk);
  build.buildingID = int(BuildType::Desk);
  LoseTheAnswer("build", [&] { return build.Request(); });
  EXPECT_EQ(CellOf(BuildType::Desk).State(), BuildState::Building);

  const int seconds = CellOf(BuildType::Desk).LeftTime();
  // The server is moved 60 seconds beyond the end of the job, so it has finished there by the time
  // the game's own countdown runs out.
  servers->SkipTime(seconds + 60);
  RunSeconds(seconds + 1, 0.25);
  EXPECT_TRUE(WaitUntil([] { return CellOf(BuildType::Desk).State() == BuildState::Normal; }));
}

TEST_F(LostAnswerTest, AnArmThatWearsOutWhileTheLineIsDownIsGoneOnceItIsBack) {
  std::string bat;
  // The bat is given on the server only. The first dropped line makes the game load it, and the
  // second makes the game notice that it is gone.
  OnServer([&bat](services::Player& player) {
    bat = services::GiveArm(player, ArmWeaponType::Weapon, 1001, ArmRareType::White).weaponGUID;
  });
  DropLines();
  ASSERT_TRUE(WaitUntil([&bat] { return model::Arms().Owns(bat); }));
  OnServer([](services::Player& player) { player.State<services::Armoury>().arms.clear(); });
  DropLines();
  EXPECT_TRUE(WaitUntil([&bat] { return !model::Arms().Owns(bat); }));
}

}  // namespace
}  // namespace game
