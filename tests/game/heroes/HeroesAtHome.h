// HeroesAtHome is the fixture of a motel with all three care buildings, one irradiated hero, and the resources for all
// courses.
#pragma once

#include "engine/ui/Rectangle.h"
#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Items.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/kit/Items.h"
#include "services/motel/Heroes.h"
#include "services/motel/NewAccount.h"
#include "tests/support/NightTest.h"
#include "tests/support/engine/Player.h"

namespace game {

// Prepares the account on the server and then signs in again, so that the client starts from the
// changed state. ComeBack does this and also serves tests as a restart in mid-story. OfferPill
// works through the warehouse by clicks alone and leaves the pill's window open for the test to
// press a hero's button.
class HeroesAtHome : public NightTest {
 protected:
  static constexpr int kDot = 1001, kWren = 1002, kAmos = 1003;
  static constexpr int kIodine = 1001, kTonic = 1011, kSerum = 10001;

  HeroesAtHome() {
    OnServer([](services::Player& player) {
      // The ground point has two coordinates, and its y becomes the building's z. Both are set
      // before the desk is copied into the account.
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

  // OfferPill leaves the warehouse open beneath the pill's window.
  void OfferPill(int id) {
    if (UIWindows::IsVisible(WindowID::UsePill)) ui::Player::Click("UsePillPanel/btn_Close");
    if (!UIWindows::IsVisible(WindowID::WarehousePanel)) ui::Player::Click("BigWareHouseBtn");
    ui::Player::Click("PhillsTog");
    const std::string name = StaticData::Current().StaticFix<Item_22DIYPiFix>(id)->itemName;
    for (const kit::ItemSlot* slot : Ref<Object>(ui::Player::Find("WarehousePanel"))->GetAllBelow<kit::ItemSlot>()) {
      // Inactive slots are passed over, since a click at their place would not reach them.
      if (!slot->Owner().IsActive()) continue;
      ui::Player::ClickAt(slot->Owner().Get<ui::Rectangle>()->ScreenArea().Center());
      // A slot is recognised only after the click, by the headline it brings up, so slots are
      // tried until the name fits.
      if (ui::Player::Read("Headline1_c/txt_Name").find(name) != std::string::npos)
        return ui::Player::Click("ExpendBtn");
    }
    throw std::runtime_error("the warehouse has no " + name);
  }
};

}  // namespace game
