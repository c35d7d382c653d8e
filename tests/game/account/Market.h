// Market is the fixture of a motel with money to spend, short of food, and with a neighbour.
#pragma once

#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/requests/AccountRequests.h"
#include "services/motel/Feature.h"
#include "services/neighbours/MatchTally.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"

namespace game {

class Market : public MotelTest {
 public:
  static void StepUpToTheTower() {
    BuildCell& tower = CellOf(BuildType::SignalTower);
    OldMan().SetPosition(tower.GetWorkPoint(1).position);
    OldMan().LookAt(tower.Owner().Position().Flat());
  }

  static void ClickThroughToRelief() {
    for (const MsgId passerBy : {UIMainPanel::HideFeedingDogBtn, UIMainPanel::HideSamllTalkBtn})
      MsgCenter::SendMsgEasy(passerBy);
    ui::Player::Click("Touch_Btn");
    ui::Player::Click("ReliefBtn");
  }

 protected:
  Market() {
    OnServer(Own(), [](services::Player& player) {
      player.account.resource.pb = 100;
      player.account.resource.score = 1100;
      player.account.resource.food = 10;
      services::CountMatch(player, true, 2, 140);
    });
    OnServer(eve.userID, [](services::Player& player) { services::CountMatch(player, false, 1, 75); });
    RunFrames(5);
  }

  static std::string Own() { return model::Login().UserID; }

  void OnServer(const std::string& userID, const std::function<void(services::Player&)>& step) {
    servers->WithPlayer(userID, step);
  }

  void EveCallsForRelief() {
    OnServer(eve.userID, [](services::Player& player) {
      player.account.resource.food = 0;
      const auto& call = services::Features::All().routes.at(SeekSalvationRequest::kRoute.route);
      EXPECT_EQ(call(player, {{"food", 1}, {"water", 0}, {"fuel", 0}, {"message", ""}}).code, services::Code::Ok);
    });
  }

  // OpenRelief opens the calls for relief from the signal tower's window, as a player does.
  void OpenRelief() {
    StepUpToTheTower();
    RunSeconds(0.5, 0.05);
    ClickThroughToRelief();
    RunSeconds(1.2, 0.1);  // until the game has asked for the others' calls
  }

  const services::Login eve = servers->SignIn("Eve");
};

}  // namespace game
