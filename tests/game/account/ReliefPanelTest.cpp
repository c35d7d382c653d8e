// The window of the calls for relief, on a model that the test sets.
#include "engine/ui/events/Surprise.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/BuildType.h"
#include "tests/support/WindowTest.h"

namespace game {
namespace {

using ui::Player;

class ReliefPanelTest : public WindowTest {
 protected:
  // Open shows the window in a motel with that tower level, food and fuel.
  void Open(int tower, int food, int fuel) {
    auto building = std::make_shared<BuildingNet>();
    building->buildingGUID = "tower";
    building->buildingID = int(BuildType::SignalTower);
    building->buildingLvID = 2400 + tower;
    building->status = int(BuildState::Normal);
    model::Buildings().allBuildings.Set("tower", building);
    model::Player().currAssestsData.Set(IdentityValueType::Food, food);
    model::Player().currAssestsData.Set(IdentityValueType::Energy, fuel);
    UIWindows::CloseWindow(WindowID::BuildReliefPanel);
    UIWindows::OpenWindow(WindowID::BuildReliefPanel);
    RunFrames(2);
  }

  static std::string Row() {
    return Player::Read("txt_FoodNeedNum") + '|' + Player::Read("txt_MoreFood") + '|' +
           Player::Read("txt_EnergyNeedNum") + '|' + Player::Read("txt_MoreEnergy");
  }
  static bool CanCall() { return Player::Find("salvationBtn")->Get<ui::Button>()->interactable; }
};

TEST_F(ReliefPanelTest, OnlyASmallMotelThatIsShortMayCall) {
  const auto& terms = *StaticData::Current().StaticFix<AssistFix>(1);
  Open(1, terms.foodNeed - 1, terms.energyNeed + 30);
  EXPECT_EQ(Row(), fmt::format("{}|--|Not asked for|30", terms.foodNeed));
  EXPECT_TRUE(CanCall());

  Open(1, terms.foodNeed, terms.energyNeed);
  EXPECT_FALSE(CanCall());
  EXPECT_FALSE(Player::Sees("outgrown"));
  Open(4, 0, 0);
  EXPECT_FALSE(CanCall());
  EXPECT_TRUE(Player::Sees("Your signal tower has outgrown it"));
}

TEST_F(ReliefPanelTest, ACallWaitsIsAnsweredAndRunsOut) {
  model::Player().UpdateSalvation({.food = 1});
  model::Player().UpdateSalvationTime({.eventGUID = "call", .leftTime = 3723});
  Open(1, 0, 0);
  EXPECT_EQ(Row(), "40|--|Not asked for|--");
  EXPECT_TRUE(Player::Sees("Waiting for an answer"));
  EXPECT_FALSE(CanCall());

  model::Player().UpdateSalvation({.food = 1, .status = 1, .salvorNickname = "<b>Eve</b>"});
  MsgCenter::SendMsgEasy(ReliefPanel::InitButtonData);
  EXPECT_EQ(Row(), "Received|--|Enough|--");
  RunSeconds(2.5);
  EXPECT_TRUE(Player::Sees("<b>Eve</b>")) << "a name is no markup";
  EXPECT_TRUE(Player::Sees("01:02:0"));

  model::Player().RemoveSalvationTime("call");
  MsgCenter::SendMsgEasy(ReliefPanel::Complete);
  EXPECT_TRUE(CanCall());
}

TEST_F(ReliefPanelTest, ACallThatWaitsStillSaysWhatItAsksForOnceTheStoresHaveFilledUp) {
  const auto& terms = *StaticData::Current().StaticFix<AssistFix>(2);
  model::Player().UpdateSalvation({.level = 2, .food = 1});
  model::Player().UpdateSalvationTime({.eventGUID = "call", .leftTime = 100});
  Open(2, terms.foodNeed, 0);
  EXPECT_EQ(Row(), fmt::format("{}|--|Not asked for|--", terms.foodNeed));
  Open(3, 0, 0);
  EXPECT_EQ(Row(), fmt::format("{}|--|Not asked for|--", terms.foodNeed)) << "the tower has grown since";
}

TEST_F(ReliefPanelTest, NeighboursCallsNameTheirPriceAndOneWithoutAPriceIsLeftOut) {
  const auto& terms = *StaticData::Current().StaticFix<AssistFix>(2);
  Open(1, 1000, 0);
  MsgCenter::SendMsgEasy(ReliefPanel::ShowList, std::vector<SalvationNet>{{.nickname = "Odd", .level = 99, .food = 1},
                                                                          {.nickname = "Bob", .level = 2, .fuel = 1}});
  RunFrames(2);
  EXPECT_EQ(TakeComplaints().size(), 1u);
  EXPECT_FALSE(Player::Sees("Odd"));
  EXPECT_TRUE(Player::Sees("Bob"));
  EXPECT_EQ(Player::Read("'Bob'/txt_EnergyNum"), std::to_string(terms.energyNeed));
  EXPECT_EQ(Player::Read("'Bob'/txt_RenownNum"), fmt::format("+{}", terms.energyBonus));
  EXPECT_FALSE(Player::CanPress("'Bob'/FundingBtn")) << "there is no fuel to send";
}

TEST_F(ReliefPanelTest, APressWhileTheCallsMoveUpHelpsNoOtherNeighbour) {
  const SalvationNet bob{.salvationGUID = "1", .level = 1}, eve{.salvationGUID = "2", .level = 1};
  const struct {
    std::vector<SalvationNet> calls;
    bool haveMoved;
  } news[] = {{{bob}, false}, {{bob, eve}, false}, {{bob, eve}, false}, {{eve}, true}, {{}, true}};
  Open(1, 1000, 1000);
  for (const auto& [calls, haveMoved] : news) {
    RunSeconds(1);
    MsgCenter::SendMsgEasy(ReliefPanel::ShowList, calls);
    EXPECT_EQ(ui::IgnoresPresses(Player::Find("salvationBtn")), haveMoved) << calls.size();
  }
}

}  // namespace
}  // namespace game
