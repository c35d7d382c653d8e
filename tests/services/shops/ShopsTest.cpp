// Buying from the shops by their own routes.
#include <set>

#include "game/data/depot/ShopItemNet.h"
#include "game/data/tables/rows/Arms.h"
#include "game/data/tables/rows/Shops.h"
#include "game/net/requests/ShopRequests.h"
#include "services/motel/DayClock.h"
#include "services/production/Armoury.h"
#include "tests/services/ServicesTest.h"

namespace services {
namespace {

constexpr Code kSoldOut{23900};

class ShopsTest : public ServicesTest {
 protected:
  ShopsTest() {
    Edit([](Player& player) { player.account.resource.pb = 1000; });
    Enter();
  }

  json::object Buy(int shop, int trade, int count = 1) {
    return Ask("logic.shopHandler.trade", {{"shopID", shop}, {"tradeID", trade}, {"count", count}});
  }

  int LeftOf(int shop, int trade) {
    const json::object stock = Ask("logic.shopHandler.getShopItems", {{"shopID", shop}});
    for (const json::value& slot : stock.at("shopItems").as_array())
      if (slot.at("tradeID").to_number<int>() == trade) return slot.at("leftCount").to_number<int>();
    throw std::runtime_error("the shop does not have it");
  }

  static constexpr int kSupper = 1001;
};

TEST_F(ShopsTest, AShelfIsEmptiedForItsPriceAndFullAgainInTheMorning) {
  const auto& supper = design.Get<game::ShopItemFix>(kSupper);
  const Resources before = Stored().resource;
  ASSERT_EQ(LeftOf(1, kSupper), supper.TradeCount);
  for (int left = supper.TradeCount - 1; left >= 0; --left)
    EXPECT_EQ(IntAt(Buy(1, kSupper), "/shopItem/leftCount"), left);
  EXPECT_EQ(CodeOf(Buy(1, kSupper)), kSoldOut);
  EXPECT_EQ(Stored().resource.food, before.food + supper.TradeCount * supper.GetItemCount);
  EXPECT_EQ(Stored().resource.pb, before.pb - supper.TradeCount * supper.YitemCount);

  Edit([](Player& player) { BeginDay(player, 2); });
  EXPECT_EQ(LeftOf(1, kSupper), supper.TradeCount);
}

TEST_F(ShopsTest, WhatIsNotOnSaleOrCannotBePaidChangesNothing) {
  const Account before = Stored();
  const std::tuple<int, int, int> lies[] = {{2, kSupper, 1}, {1, kSupper, 0}, {1, kSupper, -3}, {1, 4711, 1}};
  for (const auto& [shop, trade, count] : lies) EXPECT_EQ(CodeOf(Buy(shop, trade, count)), Code::BadRequest);
  EXPECT_EQ(CodeOf(Buy(1, kSupper, INT_MAX)), kSoldOut);
  EXPECT_EQ(CodeOf(Buy(2, 2001)), Code::NotEnoughScore);
  EXPECT_EQ(CodeOf(Ask("logic.shopHandler.getShopItems", {{"shopID", 9}})), Code::BadRequest);
  EXPECT_EQ(CodeOf(Ask("logic.shopHandler.tradeTemp")), Code::NotEnoughScore);
  EXPECT_TRUE(Stored() == before);

  Edit([&](Player& player) { player.account.resource.pb = -design.Value(Config::PBOverdraftNum); });
  EXPECT_EQ(CodeOf(Buy(1, kSupper)), Code::NotEnoughPb);
}

TEST_F(ShopsTest, AThousandScoreBuysTheBestArmThatAHeroCanCarry) {
  constexpr int kTries = 30;
  for (const int best : {1, 3}) {
    Edit([=](Player& player) {
      player.account.resource.score = kTries * game::ScoreExchangeRequest::kScore;
      player.account.heroes.front().level = best;
    });
    std::set<int> levels;
    for (int i = 0; i < kTries; ++i) {
      const json::object won = Ask("logic.shopHandler.tradeTemp");
      const auto type = game::ArmWeaponType(IntAt(won, "/weapon/weaponType"));
      levels.insert(int(ArmRow(design, type, IntAt(won, "/weapon/weaponID"))->Level));
    }
    EXPECT_EQ(levels, std::set{best});
  }
}

TEST_F(ShopsTest, WhatDidNotComeInIsNotToldAsSoldOut) {
  const auto& rare = *design.Last<game::ShopItemFix>([](const auto& trade) { return trade.RandomRatio < 100; });
  const auto stock = [&] {
    const json::object answer = Ask("logic.shopHandler.getShopItems", {{"shopID", rare.ShopID}});
    for (const json::value& slot : answer.at("shopItems").as_array())
      if (slot.at("tradeID").to_number<int>() == rare.TradeID) return FromJson<game::ShopItemNet>(slot);
    throw std::runtime_error("the shop does not list it");
  };
  std::set<bool> seen;
  for (int day = 2; seen.size() < 2 && day < 60; ++day) {
    Edit([=](Player& player) { BeginDay(player, day); });
    seen.insert(stock().isAbsent);
    EXPECT_EQ(stock().leftCount, stock().isAbsent ? 0 : rare.TradeCount);
    if (!stock().isAbsent) {
      EXPECT_FALSE(FromJson<game::ShopItemNet>(Buy(rare.ShopID, rare.TradeID).at("shopItem")).isAbsent);
    }
  }
  EXPECT_EQ(seen.size(), 2u);
}

TEST_F(ShopsTest, ArmsComeAsTheShopDescribesThemAndForAThousandScoreGoodOnes) {
  const game::ShopWeaponFix* make = design.Last<game::ShopWeaponFix>([](const auto&) { return true; });
  Edit([](Player& player) {
    BeginDay(player, 2);
    player.account.resource.score = 1000;
    player.account.states.Drop("Shelves");  // so that all goods have been delivered
  });
  const json::object bought = Buy(1, make->TradeID);
  EXPECT_EQ(IntAt(bought, "/weapons/0/weaponID"), make->WeaponID);
  EXPECT_EQ(IntAt(bought, "/weapons/0/value1Percent"), make->AbilityCount1Percent);

  const json::object won = Ask("logic.shopHandler.tradeTemp");
  EXPECT_GE(IntAt(won, "/weapon/quality"), int(game::ArmRareType::Blue));
  EXPECT_EQ(IntAt(won, "/resource/score"), 0);
  EXPECT_EQ(Stored().states.Of<Armoury>().arms.size(), 2u);
}

TEST_F(ShopsTest, ATicketThatNoPlaceTakesIsPaidBackInScore) {
  Edit([](Player& player) { player.Give({ItemType::Other, 3001, 2}); });
  const int score = Stored().resource.score;
  Restart();
  EXPECT_EQ(Owned({ItemType::Other, 3001}), 0);
  EXPECT_EQ(Stored().resource.score, score + 200);
}

}  // namespace
}  // namespace services
