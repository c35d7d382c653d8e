// The shops' part of an account's story: each shop sells, and each refuses.
#include <gmock/gmock.h>

#include "engine/ui/controls/Button.h"
#include "game/data/buildings/BuildingPlan.h"
#include "game/data/depot/Stock.h"
#include "game/data/local/LocalStorage.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Shops.h"
#include "game/framework/ui/kit/Focus.h"
#include "game/input/KeyInput.h"
#include "game/net/requests/ShopRequests.h"
#include "tests/game/account/Market.h"

namespace game {
namespace {

using ui::Player;

class AccountStoryShops : public Market {
 protected:
  static void Confirm() { Player::Click("MsgTipPanel/OKBtn"); }

  // Buy clicks the row of a trade, which must be in view.
  bool Buy(const std::string& row, const ItemInfo& goods) {
    const int before = Stock::Count(goods.itemType, goods.itemID);
    Player::Click(row);
    Confirm();
    const auto arrived = [&] { return Stock::Count(goods.itemType, goods.itemID) == before + goods.itemCount; };
    const bool bought = WaitUntil(arrived);
    RunFrames(2);  // until the row is unlocked
    return bought;
  }

  void Purse(int pb, int score) {
    OnServer(Own(), [=](services::Player& player) {
      player.account.resource.pb = pb;
      player.account.resource.score = score;
    });
    ASSERT_TRUE(WaitUntil(
        [=] { return Stock::Count(IdentityValueType::PB) == pb && Stock::Count(IdentityValueType::Score) == score; }));
  }
};

TEST_F(AccountStoryShops, TheStoreSellsForPbUntilTheShelfOrThePurseIsEmpty) {
  Player::Click("StoreBtn");
  ASSERT_TRUE(WaitUntil([] { return UIWindows::IsVisible(WindowID::Store); }));
  for (int left = 3; left > 0; --left) {
    ASSERT_TRUE(Buy("'Food +50'/BuyButton", {ItemType::Resource, 1001, 50}));
  }
  EXPECT_FALSE(Player::Find("'Food +50'/BuyButton")->Get<ui::Button>()->interactable);

  Purse(-1000, 0);
  Player::Click("'Water +50'/BuyButton");
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Not enough PB"); }));
  EXPECT_FALSE(Player::Find("ChargeBtn")) << "no store stands behind these servers";
  EXPECT_TRUE(InStep());
}

TEST_F(AccountStoryShops, ALateAnswerOpensNoStoreBehindWhatHasBeenOpenedSince) {
  servers->Faults().AnswerLate(GetShopItemsRequest::kRoute.route, std::chrono::milliseconds(300));
  Player::Click("StoreBtn");
  Player::Click("BigWareHouseBtn");
  AwaitQuietLine();
  RunFrames(2);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::Store));
}

TEST_F(AccountStoryShops, TheStoreCanBeUsedWithoutAMouse) {
  KeyInput::KI().Btns.Find(KeyBtn::Squat)->Key = Key::Tab;  // Tab is the key for sneaking, which the motel does not use
  const int before = Stock::Count(IdentityValueType::Water);
  const auto name = [] { return kit::Focus() ? kit::Focus()->name : ""; };
  for (int steps = 0; name() != "StoreBtn"; ++steps) {
    ASSERT_LT(steps, 60);
    Player::Press(Key::Tab);
  }
  for (int times = 1; times <= 2; ++times) {
    Player::Press(Key::Return);
    ASSERT_TRUE(WaitUntil([] { return UIWindows::IsVisible(WindowID::Store) && kit::Focus(); }));
    for (const Key key : {Key::DownArrow, Key::RightArrow, Key::Return}) Player::Press(key);
    ASSERT_TRUE(Player::Sees("Water"));
    for (int presses = 0; presses < 2; ++presses) {  // the second press confirms the spending
      RunSeconds(0.4);                               // an earlier press would not count as an answer
      Player::Press(Key::Return);
    }
    EXPECT_TRUE(WaitUntil([=] { return Stock::Count(IdentityValueType::Water) == before + 50 * times; }));
    EXPECT_EQ(name(), "BuyButton");
    Player::Press(Key::Escape);
    EXPECT_EQ(name(), "StoreBtn");
  }
  EXPECT_TRUE(InStep());
}

TEST_F(AccountStoryShops, TestersTryTheShopForRealMoney) {
  Quit();
  Launch();
  SignIn("Tess");
  const int pb = Stock::Count(IdentityValueType::PB);
  Player::Click("MoneyBtn");
  Player::Click("ChargeBtn");
  ASSERT_TRUE(WaitUntil([] { return UIWindows::IsVisible(WindowID::ChargeShop); }));
  Player::Click("'A jarful'/btn_confirm");
  EXPECT_TRUE(WaitUntil([=] { return Stock::Count(IdentityValueType::PB) == pb + 330; }));
  EXPECT_TRUE(InStep());
}

TEST_F(AccountStoryShops, ScoreBuysOnItsOwnShelfAndAThousandAGoodArm) {
  Player::Click("StoreBtn");
  ASSERT_TRUE(WaitUntil([] { return UIWindows::IsVisible(WindowID::Store); }));
  Player::Click("IntegralTgl");
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Microchip"); }));
  ASSERT_TRUE(Buy("'Microchip'", {ItemType::Material_Chip, 1006, 1}));
  EXPECT_TRUE(Player::Sees("Microchip")) << "the buyer stays at this shelf";

  const int score = Stock::Count(IdentityValueType::Score);
  Player::Click("ExchangeBtn");
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Spend 1,000 score"); }));
  Player::Click("CancelBtn");
  RunSeconds(0.5);
  EXPECT_EQ(Stock::Count(IdentityValueType::Score), score);
  servers->Faults().AnswerLate(ScoreExchangeRequest::kRoute.route, std::chrono::milliseconds(500));
  Player::Click("ExchangeBtn");
  Confirm();
  EXPECT_EQ(Stock::Spendable(IdentityValueType::Score), score - ScoreExchangeRequest::kScore) << "until the answer";
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Yours now"); }));
  Player::Click("ShowStringCloseBtn");
  EXPECT_LT(Stock::Count(IdentityValueType::Score), 1000);
  EXPECT_TRUE(WaitUntil([] { return !Player::CanPress("ExchangeBtn"); }));
  EXPECT_TRUE(InStep());
}

TEST_F(AccountStoryShops, ALateAnswerToAPurchaseDoesNotReopenTheScoresShelf) {
  const auto buyIron = [this](const char* thenClicks) {
    const auto iron = [] { return Stock::Count(ItemType::Material_Chip, 1002); };
    const int before = iron();
    Player::Click("IntegralTgl");
    ASSERT_TRUE(WaitUntil([] { return Player::Sees("Microchip"); }));
    servers->Faults().AnswerLate(TradItemRequest::kRoute.route, std::chrono::milliseconds(500));
    Player::Click("'Iron'");
    Confirm();
    Player::Click(thenClicks);
    ASSERT_TRUE(WaitUntil([=] { return iron() > before; }));
    RunSeconds(0.5);
  };
  Player::Click("StoreBtn");
  ASSERT_TRUE(WaitUntil([] { return UIWindows::IsVisible(WindowID::Store); }));
  buyIron("CashTgl");
  EXPECT_TRUE(Player::Sees("Food +50"));
  EXPECT_FALSE(Player::Sees("Microchip"));
  buyIron("StoreView/CloseBtn");
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::Store));
  EXPECT_TRUE(InStep());
}

TEST_F(AccountStoryShops, ANotedBuildingPlanThatCannotBeReadIsNone) {
  const std::string key = "PlanOf" + model::Login().UserID;
  for (const char* damaged : {"{", "[[]]", R"({"buildings": 7})"}) {
    LocalStorage::GetInstance().SetValue(key, damaged);
    EXPECT_FALSE(BuildingPlan::Noted()) << damaged;
    EXPECT_FALSE(TakeErrors().empty());
    EXPECT_FALSE(BuildingPlan::Noted()) << "it is dropped, and reported only once";
  }
}

TEST_F(AccountStoryShops, TheBuildingPlanLeadsToTheBuildersYard) {
  BuildingPlan::Note({BuildMakeItemListType::LevelUp, int(BuildType::Cook)});
  Player::Click("BuildItemListBtn");
  Player::Click("YardBtn");
  ASSERT_TRUE(WaitUntil([] { return UIWindows::IsVisible(WindowID::Shop); }));
  EXPECT_TRUE(Player::Find("'Plank'/Plan_n"));
  EXPECT_FALSE(Player::Find("'Brick'/Plan_n")) << "the kitchen takes none";
  const int pb = Stock::Count(IdentityValueType::PB);
  EXPECT_EQ(Player::Read("ShopPanel/txt_CurrPBCount"), std::to_string(pb));
  EXPECT_TRUE(Buy("'Plank'/BuyButton", {ItemType::RawMaterial, 1001, 6}));
  EXPECT_EQ(Player::Read("ShopPanel/txt_CurrPBCount"), std::to_string(pb - 45));
  EXPECT_FALSE(Player::Find("'Plank'/Plan_n")) << "the plan has enough of them now";
  EXPECT_TRUE(InStep());
}

}  // namespace
}  // namespace game
