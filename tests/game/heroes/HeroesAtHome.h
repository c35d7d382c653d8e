// A motel with all three care buildings, one irradiated hero, and something to spend on them all.
#pragma once

#include "game/base/heroes/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Items.h"
#include "game/framework/ui/UIWindows.h"
#include "services/motel/Heroes.h"
#include "services/motel/NewAccount.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"

namespace game {

class HeroesAtHome : public MotelTest {
 protected:
  static constexpr int kDot = 1001, kWren = 1002;
  static constexpr int kIodine = 1001, kTonic = 1011, kSerum = 10001;

  HeroesAtHome() {
    servers->WithPlayer(model::Login().UserID, [](services::Player& player) {
      auto desk = services::NewBuilding(player, player.design.Get<BuildingFix>(int(BuildType::Desk)));
      desk.posX = kOpenGround.x;
      desk.posZ = kOpenGround.y;
      player.account.buildings.push_back(desk);
      services::GrowthOf(player, *player.FindHero(heroes::Record(kWren).heroGUID)).radiation = 60;
      for (const int pill : {kIodine, kTonic, kSerum}) player.Give({ItemType::DIYPill, pill, 2});
      player.Give(services::Score(1000));
      player.Give(services::Pb(200));
    });
    ComeBack();
  }

  void ComeBack() {
    Quit();
    Launch();
    SignIn();
  }

  void Visit(BuildType type, std::initializer_list<const char*> clicks = {}) {
    OldMan().SetPosition(CellOf(type).GetWorkPoint(1).position);
    OldMan().LookAt(CellOf(type).Owner().Position().Flat());
    RunSeconds(0.5, 0.05);
    MsgCenter::SendMsgEasy(UIMainPanel::HideFeedingDogBtn);  // the button takes up a passer-by's offer too
    MsgCenter::SendMsgEasy(UIMainPanel::HideSamllTalkBtn);
    ui::Player::Click("Touch_Btn");
    for (const char* widget : clicks) ui::Player::Click(widget);
  }

  void OfferPill(int id) {
    const std::shared_ptr<Item_Fix> pill = StaticData::Current().AllStaticFix<Item_22DIYPiFix>().Get(id);
    UIWindows::OpenWindow(WindowID::UsePill, {pill});
    RunFrames();
  }
};

}  // namespace game
