// A day and a night leave the game in step with the server. If a script breaks the game, the comparison names the
// difference.
#include <gmock/gmock.h>

#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/net/NetClient.h"
#include "game/net/requests/BuildingRequests.h"
#include "services/motel/Placement.h"
#include "tests/support/MotelTest.h"

namespace game {
namespace {

using testing::HasSubstr;

// Each step changes the server's account and waits until the game has heard of it, after which
// InStep compares the two sides. The last test disables parts of the game by script to prove that
// the comparison can fail.
class InStepTest : public MotelTest {
 protected:
  InStepTest() { asksItself = true; }

  // Gives just what one desk costs, and 7 water on top. Materials with a count of zero are
  // skipped.
  void GiveMaterials() {
    OnServer([](services::Player& player) {
      for (const ItemInfo& material : player.design.Get<BuildingFix>(int(BuildType::Desk)).BuildMaterials())
        if (material.itemCount > 0) player.Give(material);
      player.Give(services::Water(7));
    });
  }

  void BuildADesk() {
    BuildConstructionRequest request;
    request.buildingID = int(BuildType::Desk);
    // The server's own rule chooses the place. The loops do not stop at the first fit, so the last
    // one found is used.
    OnServer([&](services::Player& player) {
      services::Building desk{.buildingID = request.buildingID};
      for (desk.posX = 0; desk.posX < 100; ++desk.posX)
        for (desk.posZ = 0; desk.posZ < 100; ++desk.posZ)
          if (services::Fits(player, desk)) std::tie(request.posX, request.posZ) = {desk.posX, desk.posZ};
    });
    ASSERT_TRUE(request.Request());
    ASSERT_TRUE(WaitUntil([] { return !model::Buildings().GetBuildingsWithType(BuildType::Desk).empty(); }));
  }

  void LoseTheDoorInTheNight() {
    // The server is put into the night before the report of the night's result is sent. A health
    // of 0 in that report is the loss of the door.
    OnServer([](services::Player& player) { player.account.day.dayOrNight = int(DayType::Night); });
    const json::object door{{"buildingGUID", model::Buildings().GetDefenseDoor()->buildingGUID}, {"curHp", 0}};
    ASSERT_TRUE(NetClient::GetInstance(NetClientType::GameServer)
                    .Request("logic.nightHandler.result", JsonObject(json::object{{"buildings", json::array(1, door)}}),
                             "SendDefenceModuleResultResponse"));
    ASSERT_TRUE(WaitUntil([] { return model::Player().dayType == DayType::Night; }));
  }

  // InStep returns an assertion result, and its message lists what differs.
  std::string Differences() { return InStep(0).message(); }
};

TEST_F(InStepTest, BuildingAndANightLeaveTheGameInStep) {
  GiveMaterials();
  EXPECT_TRUE(InStep());
  BuildADesk();
  EXPECT_TRUE(InStep());
  LoseTheDoorInTheNight();
  EXPECT_TRUE(InStep());
}

TEST_F(InStepTest, ASiteThatTheNightReportsFinishedKeepsNoJob) {
  GiveMaterials();
  BuildADesk();
  // This object is kept across the night, so the state checked below is that of the same desk.
  const auto desk = model::Buildings().GetBuildingsWithType(BuildType::Desk).front();
  ASSERT_TRUE(desk->FindProgress(1));
  servers->SkipTime(desk->FindProgress(1)->buildLeftTime);  // the server's job ends before the game's countdown
  LoseTheDoorInTheNight();
  EXPECT_EQ(desk->State(), BuildState::Normal);
  EXPECT_TRUE(InStep());
}

TEST_F(InStepTest, WhatTheGameMissesIsNamed) {
  // Stops the panel from being filled, while the model still receives the water. Only the display
  // falls behind.
  Lua("replace(MainPanelView, 'InitPanel_Ctrl', function() end)");
  const int water = model::Player().currAssestsData.Get(IdentityValueType::Water);
  GiveMaterials();
  // Without this wait the water might still be on its way, and the difference would not be the
  // panel's alone.
  ASSERT_TRUE(WaitUntil([&] { return model::Player().currAssestsData.Get(IdentityValueType::Water) > water; }));
  EXPECT_THAT(Differences(), HasSubstr("WaterVal"));
  EXPECT_THAT(Differences(), testing::Not(HasSubstr("item")));

  // Now the model misses changes too: first the materials spent on the desk, then the health that
  // the door lost.
  Lua("replace(NetBehaviour, {AnalysisItems = function() end, Analysis_NightBuildings = function() end})");
  BuildADesk();
  EXPECT_THAT(Differences(), HasSubstr("item"));
  LoseTheDoorInTheNight();
  EXPECT_THAT(Differences(), HasSubstr("curHp"));
}

}  // namespace
}  // namespace game
