#include "game/data/buildings/BuildingPlan.h"
#include "tests/game/account/Market.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(Store, Market) {
  ui::Player::Click("StoreBtn");
  ASSERT_TRUE(WaitUntil([] { return UIWindows::IsVisible(WindowID::Store); }));
  RunSeconds(0.5);
  Look("for_pb");
  ui::Player::Click("IntegralTgl");
  ASSERT_TRUE(WaitUntil([] { return ui::Player::Find("ExchangeBtn") != nullptr; }));
  RunSeconds(0.5);
}

SWEEP(Shop, Market) {
  BuildingPlan::Note({BuildMakeItemListType::LevelUp, int(BuildType::Cook)});
  ui::Player::Click("BuildItemListBtn");
  ui::Player::Click("YardBtn");
  ASSERT_TRUE(WaitUntil([] { return UIWindows::IsVisible(WindowID::Shop); }));
  RunSeconds(0.5);
}

SWEEP(ChargeShop, Market) {
  model::Player().sellsPb = true;
  ui::Player::Click("MoneyBtn");
  ui::Player::Click("ChargeBtn");
  RunSeconds(0.5);
}

}  // namespace
}  // namespace game
