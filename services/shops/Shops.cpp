// The shops: what is on their shelves, renewed every morning, and what the player pays for it.
#include "game/data/tables/rows/Shops.h"
#include "game/data/depot/ShopItemNet.h"
#include "game/data/rules/Fighting.h"
#include "game/data/tables/rows/Arms.h"
#include "game/data/tables/rows/Outings.h"
#include "game/data/tables/rows/Recipes.h"
#include "game/net/requests/ShopRequests.h"
#include "services/motel/Feature.h"
#include "services/production/Armoury.h"

namespace services {
namespace {

using game::ShopItemNet;

constexpr Code kSoldOut{23900};
enum GoodsType { kAnItem = 1, kAnArm, kAResource };

// What has happened to one trade since the morning. The stock itself stays in the design's table;
// only the difference is kept with the player.
struct Sale {
  int tradeID = 0, count = 0;
  bool isAbsent = false;  // today's delivery lacks it; `count` says that none is left
  FIELDS(Sale, tradeID, count, isAbsent)
};

struct Shelves {
  std::vector<Sale> gone{};  // sold since the morning, or not delivered
  FIELDS(Shelves, gone)
};

// A trade without a record gets one with a count of 0, so even looking at an offer adds to the
// list. The reference points into a vector that the next call may enlarge, so it must not be held
// across another SaleOf.
Sale& SaleOf(const Player& player, const game::ShopItemFix& trade) {
  std::vector<Sale>& gone = player.State<Shelves>().gone;
  Sale* sale = FindIn(gone, [&](const Sale& known) { return known.tradeID == trade.TradeID; });
  return sale ? *sale : gone.emplace_back(Sale{trade.TradeID});
}

ShopItemNet OfferOf(const Player& player, const game::ShopItemFix& trade) {
  const Sale& sale = SaleOf(player, trade);
  // The lower bound matters if the table's count shrinks during the day: with 7 sold and a
  // TradeCount of 5 the offer shows 0, not -2.
  return {trade.TradeID, std::max(0, trade.TradeCount - sale.count), sale.isAbsent};
}

json::object StockOf(const Player& player, int shopID) {
  std::vector<ShopItemNet> offers;
  for (const auto& [id, trade] : player.design.All<game::ShopItemFix>())
    if (trade->ShopID == shopID) offers.push_back(OfferOf(player, *trade));
  return {{"shopID", shopID}, {"shopItems", WriteNested(offers)}};
}

// PushStore sends the motel's store unasked: the evening's window offers its fuel, even if the player has not opened
// the store today.
void PushStore(Player& player) {
  player.Push("OnUpdateShop", StockOf(player, game::GetShopItemsRequest::kMotelStore));
}

void FillShelves(Player& player) {
  player.State<Shelves>().gone.clear();
  for (const auto& [id, trade] : player.design.All<game::ShopItemFix>()) {
    // With a RandomRatio of 30, a roll of 29 delivers the goods and a roll of 30 does not. An
    // absent trade is recorded as fully sold, so Trade refuses it through the ordinary count
    // without looking at isAbsent.
    if (player.Roll(0, 100) >= trade->RandomRatio) SaleOf(player, *trade) = {trade->TradeID, trade->TradeCount, true};
  }
}

Answer TellStock(Player& player, const game::GetShopItemsRequest& request) {
  if (!player.design.Find<game::ShopFix>(request.shopID)) return Code::BadRequest;
  return StockOf(player, request.shopID);
}

const OwnedArm& HandOver(Player& player, const game::ShopWeaponFix& make) {
  GiveArm(player, game::ArmWeaponType(make.ArmType), make.WeaponID, game::ArmRareType(make.QualityType));
  // Relies on GiveArm putting the new arm at the end of the armoury. The shop's duration and
  // percentages then replace what the arm was given with.
  OwnedArm& arm = player.State<Armoury>().arms.back();
  arm.leftTime = make.QualityDur;
  arm.value1Percent = make.AbilityCount1Percent;
  arm.value2Percent = make.AbilityCount2Percent;
  return arm;
}

Answer Trade(Player& player, const game::TradItemRequest& order) {
  const auto* trade = player.design.Find<game::ShopItemFix>(order.tradeID);
  // The trade must belong to the shop that the order names. A count below 1 is refused too, since
  // a negative one would turn the price around and put goods back on the shelf.
  if (!trade || trade->ShopID != order.shopID || order.count < 1) return Code::BadRequest;
  if (order.count > OfferOf(player, *trade).leftCount) return kSoldOut;
  const ItemInfo price{ItemType(trade->YitemType), trade->YitemID, trade->YitemCount * order.count};
  // Payment comes before anything is changed, so a player who cannot pay loses neither stock nor
  // goods.
  if (const Code code = player.Pay(price); code != Code::Ok) return code;

  // Counted before the answer is built, because OfferOf reads this record: of 5 pieces, an order
  // for 2 must answer with 3 left.
  SaleOf(player, *trade).count += order.count;
  json::object answer{{"shopID", order.shopID}, {"shopItem", WriteNested(OfferOf(player, *trade))}};
  if (trade->GoodsType == kAnArm) {
    json::array arms;
    // Each arm is made singly, as every piece is an object of its own in the armoury. Its make is
    // found under the trade's own number.
    for (int i = 0; i < order.count; ++i)
      arms.push_back(WriteNested(HandOver(player, player.design.Get<game::ShopWeaponFix>(order.tradeID))));
    answer["weapons"] = arms;
  } else {
    // The table's amount is for one purchase: a trade that gives 10, ordered 3 times, gives 30.
    player.Give({ItemType(trade->GetItemType), trade->GetItemID, trade->GetItemCount * order.count});
  }
  return player.WithStock(std::move(answer));
}

// ExchangeScore gives an arm of the highest level that any of the heroes can carry, blue or purple.
Answer ExchangeScore(Player& player, const game::ScoreExchangeRequest&) {
  if (const Code code = player.Pay(Score(game::ScoreExchangeRequest::kScore)); code != Code::Ok) return code;
  std::vector<const game::WeaponFactoryFixedData*> makes;
  int highest = 0;
  for (const auto& [id, make] : player.design.All<game::WeaponFactoryFixedData>()) {
    const game::ArmCommonFix& arm = *ArmRow(player.design, game::ArmWeaponType(make->ArmType), make->EquipID);
    const auto carries = [&arm](const Hero& hero) {
      return game::rules::MayCarry(arm, hero.level) == game::rules::Refusal::None;
    };
    // A make is passed over if its level is below the best found so far or if none of the heroes
    // may carry it. One hero who can is enough.
    if (int(arm.Level) < highest || std::ranges::none_of(player.account.heroes, carries)) continue;
    if (std::exchange(highest, int(arm.Level)) < highest) makes.clear();
    makes.push_back(make.get());
  }
  const auto& make = *makes.at(size_t(player.Roll(0, int(makes.size()))));
  // The rarity is rolled apart from the make, so it does not depend on the arm's level.
  const auto rarity = player.Roll(0, 3) == 0 ? game::ArmRareType::Murazaki : game::ArmRareType::Blue;
  const OwnedArm& arm = GiveArm(player, game::ArmWeaponType(make.ArmType), make.EquipID, rarity);
  return json::object{{"weapon", WriteNested(arm)}, {"resource", player.ResourceRecord()}};
}

// TakeTicketsBack pays for tickets, which earlier versions sold and handed out. It does nothing if a place takes them.
bool TakeTicketsBack(Player& player) {
  constexpr int kTicket = 3001, kPrice = 100;
  const int count = player.Count({ItemType::Other, kTicket});
  const auto* place = player.design.Last<game::MarchMissionFix>([](const auto& row) { return row.UseTicketCheck; });
  // Tickets stay with the player as long as any mission in the design still checks for them.
  // Otherwise all of them go at once: 3 tickets become a score of 300, and the next call finds
  // none and returns false.
  if (count < 1 || place) return false;
  player.Pay({ItemType::Other, kTicket, count});
  player.Give(Score(count * kPrice));
  return true;
}

}  // namespace

FEATURE(Shops) {
  // A player without shelves gets them filled by the same function that renews them each morning,
  // so the first day follows the same rules as any other.
  feature.Keeps<Shelves>(FillShelves);
  feature.EachMorning(FillShelves);
  feature.EachMorning(PushStore);
  feature.AtLogin(PushStore);
  feature.Serves(TellStock);
  feature.Serves(Trade);
  feature.Serves(ExchangeScore);
  feature.Mends(TakeTicketsBack);
}

}  // namespace services
